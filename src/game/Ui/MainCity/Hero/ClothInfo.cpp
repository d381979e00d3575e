/*
 * Fills a side window with the piece a hero wears at one place and offers to take it off, replace
 * it or raise it. Hero and place are read from windows() on each call, so the window holds no copy
 * of its own. Replacing and raising move the shared window state on to another window, while
 * taking off is a request to the server.
 */
#include "game/Ui/MainCity/Hero/ClothInfo.h"

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ItemFace.h"

namespace qel::ui {
bool ClothInfo::DoData() {
  const auto hero = windows().hero();
  const int pos = windows().pos();
  const auto worn = hero ? data::wornAt(hero->heroEquips, pos) : nullptr;
  // worn is null without a hero too, so past this return both pointers can be dereferenced. No
  // widget has been touched yet.
  if (!worn) return false;
  const auto& piece = *worn;
  const Row& equip = piece.config->equip;
  auto& info = ui.infoPanel;

  showItem(info.item, *info.title, piece.config->item);
  info.type->setText(Tools->getEquipTypeByPos(pos));
  const Row army = Tools->takeConfig("config/Data/battle/Army", equip.num("armylimit"));
  info.armylimit->setVisible(bool(army));
  info.armylimit.info->setText(army.text("armyName"));

  const bool full = piece.level >= equip.num("maxStrengLv");
  info.level->setText(std::to_string(piece.level) + "/" + std::to_string(equip.num("maxStrengLv")));
  info.lvfull->setVisible(full);

  const auto& values = piece.config->equip.values;
  for (size_t i = 0; i < 2; i++) {
    auto& row = info.attr(int(i) + 1);
    if (!showAttribute(row, values, i)) continue;
    // The bonus grows linearly with the level and stands beside the base: base 100, add 5 and
    // level 10 show 100 and +50. At level 0 the gain is 0 and its label is hidden.
    const double gain = values[i].add * double(piece.level);
    row.info->setText(values[i].text(values[i].base));
    row.info_add->setVisible(gain != 0);
    row.info_add->setText("+" + values[i].text(gain));
  }

  const Row skill = Tools->takeConfig("config/Data/hero/HeroSkill", equip.num("skillId"));
  info.skillPanel->setVisible(bool(skill));
  if (skill) info.skillPanel.icon->setPicture(resHelper->getSkillIconById(equip.num("skillId")));
  info.skillPanel.name->setText(skill.text("skillName"));
  info.skillPanel.desc->setText(skill.text("skillDesc"));

  const auto& bag = *KingData->BagData;
  // The buttons work just in the Info state; once the replace or level-up state is entered they
  // are disabled. Raising also needs a piece below its last level.
  const bool alone = windows().state() == SideWindows::Info;
  info.takeoff_btn->setEnabled(alone);
  info.change_btn->setEnabled(alone);
  info.uplevel_btn->setEnabled(alone && !full);
  info.change_btn.redpoint->setVisible(bag.checkBetterEquipByPos(pos, piece, *hero));
  info.uplevel_btn.redpoint->setVisible(bag.checkEquipUpLevel(pos, hero->heroEquips));
  return true;
}

void ClothInfo::OnBtnClick(Button& sender) {
  const auto hero = windows().hero();
  const int pos = windows().pos();
  if (ui.infoPanel.takeoff_btn == &sender) {
    pay(sender, "TakeOffEquip", {{"heroId", int64_t(hero->heroId)}, {"pos", pos}}, [] { CSystemTips::create("装备成功卸下！"); });
  } else if (ui.infoPanel.change_btn == &sender) {
    // This asks for any fitting piece, whereas the red point asks for a better one, so the button
    // can lead on without a red point.
    if (KingData->BagData->checkEquipByPos(pos, *hero)) windows().go(SideWindows::Replace);
    else CSystemTips::create("背包中没有可替换的装备");
  } else if (ui.infoPanel.uplevel_btn == &sender) {
    // The result is ignored: the level-up window opens whether or not something is missing.
    KingData->BagData->checkEquipUpLevel(pos, hero->heroEquips, true);  // says what is missing
    windows().go(SideWindows::LevelUp);
  }
}
}  // namespace qel::ui
