/*
 * Shows the heroes, the six slots of the chosen one and the details of one worn piece, and
 * strengthens that piece by 1 or 10 levels. The choice is heroId_ and slot_; showHero may correct
 * the slot, so it has to run before showPiece, which draws it. showPiece also leaves the price in
 * cost_, from where a press on the strengthen buttons takes it.
 */
#include "game/Ui/MainCity/Smithy/StrengthenTab.h"

#include "game/Data/CBagData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/HeroCard.h"
#include "game/Ui/Comm/ItemFace.h"
#include "game/Ui/MainCity/Hero/Strengthening.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
constexpr int kSlots = 6;

// The worn check comes first, so an empty slot is never offered for a rise.
bool canRise(const data::CHeroInfo& hero, int slot) { return wornAt(hero.heroEquips, slot) && KingData->BagData->checkEquipUpLevel(slot, hero.heroEquips); }

bool anyCanRise(const data::CHeroInfo& hero) {
  for (int slot = 1; slot <= kSlots; slot++)
    if (canRise(hero, slot)) return true;
  return false;
}
}  // namespace

StrengthenTab::StrengthenTab(CSmithyLayer& smithy, const config::parts::strenthenPanel& panel)
    : SmithyTab(smithy), ui(panel), heads_(ui.herotagPanel.heroListView, ui.herotagPanel.heroheadListcell) {}

// Looks the hero up anew each time by his id, so no pointer to one who has gone is kept. It is
// null for such a hero.
data::CHeroSets::Hero StrengthenTab::hero() const { return KingData->heroSets->heroList.get(heroId_); }

void StrengthenTab::refresh() {
  const auto& heros = KingData->heroSets->heros;
  // Keeps the chosen hero while he exists, otherwise takes the first, or 0 when there are none,
  // which hides the hero panel.
  if (!hero()) heroId_ = heros.empty() ? 0 : int64_t(heros[0]->heroId);
  heads_.show(heroId_, anyCanRise);
  ui.heroinfoPanel->setVisible(heroId_);
  if (heroId_) showHero(*hero());
  showPiece();
  showCaps();
}

void StrengthenTab::choose(int64_t heroId) {
  if (!KingData->heroSets->heroList.get(heroId)) return;  // he has just gone
  heroId_ = heroId;
  // Slots run from 1 to 6, so 0 makes showHero look for the first piece that this hero wears.
  slot_ = 0;
  heads_.choose(heroId);
  showHero(*hero());
  showPiece();
}

void StrengthenTab::showHero(const data::CHeroInfo& hero) {
  auto& panel = ui.heroinfoPanel;
  panel.name->setText(hero.config.sysHero.text("name"));
  panel.name->setTextColor(onPaper(hero.config.sysHero.num("evaluate")));
  panel.level->setText(std::to_string(hero.level) + "级");
  panel.power->setText("战力 " + std::to_string(hero.fightPower));
  showHeroCard(panel.clothPanel.card, hero);
  // A slot that still holds a piece stays chosen, so a refresh after strengthening doesn't jump to
  // another one.
  if (!wornAt(hero.heroEquips, slot_)) slot_ = KingData->BagData->getFirstHeroEquipIndex(hero.heroEquips);
  for (int slot = 1; slot <= kSlots; slot++) {
    auto& button = panel.clothPanel.btn(slot);
    const auto worn = wornAt(hero.heroEquips, slot);
    // An empty slot can't be pressed and shows the default picture of its place.
    button->setEnabled(bool(worn));
    button->setPictures(worn ? resHelper->getItemColorPic72(worn->config->item.num("color")) : resHelper->getEquipDefaultBkgIconByPos(slot));
    button.icon->setVisible(bool(worn));
    button.level->setVisible(bool(worn));
    button.isadd->setVisible(false);
    button.isup->setVisible(canRise(hero, slot));
    if (!worn) continue;
    button.icon->setPicture(resHelper->getItemByEntityId(worn->entId));
    button.level->setText(std::to_string(worn->level));
  }
}

void StrengthenTab::showPiece() {
  const auto shown = hero();
  const auto worn = shown ? wornAt(shown->heroEquips, slot_) : nullptr;
  auto& panel = ui.infoPanel.detailPanel;
  panel->setVisible(bool(worn));
  ui.infoPanel.none_tips->setVisible(!worn);
  for (int slot = 1; slot <= kSlots; slot++) ui.heroinfoPanel.clothPanel.btn(slot).select_frame->setVisible(worn && slot == slot_);
  // cost_ keeps its last value here, while the panel with the strengthen buttons is hidden.
  if (!worn) return;
  const auto& config = *worn->config;
  const bool full = worn->level >= config.equip.num("maxStrengLv");
  showItem(panel.picPanel.iconbkg, *panel.picPanel.name, config.item);
  panel.picPanel.level->setText(std::to_string(worn->level) + "级");
  panel.picPanel.level->setVisible(!full);
  panel.picPanel.lvfull->setVisible(full);
  for (size_t i = 0; i < 2; i++) {
    auto& line = panel.AttributePanel.attr(int(i) + 1);
    if (!showAttribute(line, config.equip.values, i)) continue;
    const auto& value = config.equip.values[i];
    // The bonus grows evenly with the level: an add of 2.5 at level 4 shows +10 beside the base
    // value, and at level 0 the bonus is hidden.
    const double gain = value.add * double(worn->level);
    line.info->setText(value.text(value.base));
    line.info_add->setVisible(gain != 0);
    line.info_add->setText("+" + value.text(gain));
  }
  // The price of the next level only. An empty one hides the costs and both buttons.
  cost_ = strengthenCost(*worn, worn->level + 1);
  showCost({panel.costPanel.item1, panel.costPanel.item2}, cost_);
  panel.costPanel->setVisible(!cost_.empty());
  panel.btn_1->setVisible(!cost_.empty());
  panel.btn_10->setVisible(!cost_.empty());
}

void StrengthenTab::showCaps() {
  constexpr int kSmithy = config::EntityName::tiejiangpu;
  const auto smithy = dataCenter->takeBuildingByEnt(kSmithy);
  const auto cap = [&](int64_t level) { return dataCenter->takeEffect(kSmithy, level, "EQUIP_LVUP_MAX"); };
  // Without the building both rows are empty and the panel is hidden. At its highest level no next
  // row is found, and the present cap is shown twice.
  const Row now = smithy ? cap(smithy->level) : Row(), next = smithy ? cap(smithy->level + 1) : Row();
  ui.infoPanel.describePanel->setVisible(bool(now));
  ui.infoPanel.describePanel.describeinfo2->setText("当前装备锻造等级上限：" + now.text("para2"));
  ui.infoPanel.describePanel.describeinfo3->setText("下一级装备锻造等级上限：" + (next ? next : now).text("para2"));
}

// Heads are tried first, then slots. Any other button strengthens, by 10 levels for btn_10 and
// otherwise by 1.
void StrengthenTab::OnBtnClick(Button& sender) {
  if (const auto heroId = heads_.heroOf(sender)) return choose(heroId);
  for (int slot = 1; slot <= kSlots; slot++) {
    if (ui.heroinfoPanel.clothPanel.btn(slot) != &sender) continue;
    slot_ = slot;
    return showPiece();
  }
  auto& panel = ui.infoPanel.detailPanel;
  strengthen(smithy, {panel.btn_1, panel.btn_10}, heroId_, slot_, panel.btn_10 == &sender ? 10 : 1, cost_, "CSmithyLayer");
}
}  // namespace qel::ui
