/*
 * Shows the gem worn in one slot with its level, experience and up to two attributes, and leads on
 * to taking it off, swapping it or raising it. DoData draws the gem as it is and ends with
 * refreshAdding(0) to clear the preview. refreshAdding can then be called by itself; it looks up
 * hero and gem anew instead of keeping them.
 */
#include "game/Ui/MainCity/Hero/CGemInfo.h"

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ItemFace.h"
#include "game/Ui/MainCity/Hero/CGemChange.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
/// The gem that one becomes with that much experience inside its level; the last one takes no more.
const data::ItemConfig& grown(const data::CTreasure& gem, int64_t inside) {
  // Each step pays for one level and moves to the next. With needs of 100 and 200, 250 inside
  // leaves 150 after the first step and stops there; exactly 100 is enough to rise.
  const data::ItemConfig* config = gem.config;
  // Without the check for a next level, a last one that needs 0 would pass the comparison and look
  // up entry 0.
  while (config->gem.num("lvNeedExp") <= inside && config->gem.num("nextGemLevelEntId")) {
    inside -= config->gem.num("lvNeedExp");
    config = &data::ItemConfig::of(config->gem.num("nextGemLevelEntId"));
  }
  return *config;
}
}  // namespace

bool CGemInfo::DoData() {
  const auto hero = windows().hero();
  const int pos = windows().pos();
  const auto gem = hero ? data::wornAt(hero->heroGems, pos) : nullptr;
  if (!gem) return false;
  const Row& level = gem->config->gem;
  auto& info = ui.infoPanel;
  showItem(info.item, *info.title, gem->config->item);
  info.type->setText(pos > 6 ? "徽章" : "宝石");

  // gemExp is a total, and `exp` is where the level begins: 350 in a level that begins at 300 and
  // needs 200 shows as 50/200.
  const int64_t need = level.num("lvNeedExp"), inside = gem->gemExp - level.num("exp");
  const std::string exp = std::to_string(level.num("exp"));
  info.levelPanel.level->setText(std::to_string(gem->level));
  info.levelPanel.lvfull->setVisible(need == 0);
  info.levelPanel.formerexp->setText(need ? std::to_string(inside) + "/" + std::to_string(need) : exp + "/" + exp);
  info.levelPanel.formerEXPLoadingBar->setPercent(percentOf(double(inside), double(need)));

  const auto& values = level ? gem->config->gem.values : std::vector<data::Attribute>();
  for (size_t i = 0; i < 2; i++) {
    auto& row = info.attr(int(i) + 1);
    if (showAttribute(row, values, i)) row.info->setText(values[i].text(values[i].base));
  }
  refreshAdding(0);

  // The buttons work only in the Info state, not while a replacement or a level-up is under way.
  const bool alone = windows().state() == SideWindows::Info;
  info.takeoff_btn->setEnabled(alone);
  info.change_btn->setEnabled(alone);
  info.uplevel_btn->setEnabled(alone);
  info.uplevel_btn.redpoint->setVisible(KingData->BagData->checkGemUpLevelRedPoint(gem, hero->heroGems, pos));
  return true;
}

void CGemInfo::refreshAdding(int64_t addExp) {
  const auto hero = windows().hero();
  const auto gem = hero ? data::wornAt(hero->heroGems, windows().pos()) : nullptr;
  if (!gem) return;
  // The added experience counts on top of what the level already holds, so the second bar reaches
  // from zero to the new total.
  const int64_t inside = gem->gemExp - gem->config->gem.num("exp") + addExp;
  auto& panel = ui.infoPanel.levelPanel;
  panel.formerexp_0->setVisible(addExp > 0);
  panel.formerexp_0->setText("+" + std::to_string(addExp));
  panel.addEXPLoadingBar_0->setVisible(addExp > 0);
  panel.addEXPLoadingBar_0->setPercent(percentOf(double(inside), double(gem->config->gem.num("lvNeedExp"))));
  const auto &now = gem->config->gem.values, &then = grown(*gem, inside).gem.values;
  for (size_t i = 0; i < 2; i++) {
    // Attributes are compared by index; one that either level lacks counts as no gain and its
    // label is hidden.
    const double gain = addExp > 0 && i < now.size() && i < then.size() ? then[i].base - now[i].base : 0;
    ui.infoPanel.attr(int(i) + 1).info_add->setVisible(gain > 0);
    if (gain > 0) ui.infoPanel.attr(int(i) + 1).info_add->setText("+" + now[i].text(gain));
  }
}

void CGemInfo::OnBtnClick(Button& sender) {
  const auto hero = windows().hero();
  const int pos = windows().pos();
  const auto gem = data::wornAt(hero->heroGems, pos);
  if (!gem) return;
  if (ui.infoPanel.takeoff_btn == &sender) {
    pay(sender, "TakeOffGem", {{"heroId", int64_t(hero->heroId)}, {"pos", pos}}, [pos] { CSystemTips::create(pos > 6 ? "徽章卸下成功！" : "宝石卸下成功！"); });
  } else if (ui.infoPanel.change_btn == &sender) {
    // The same filter that fills the replacement list is asked first, so that the list isn't
    // opened with nothing in it.
    if (!CGemChange::fitting(*hero, pos).empty()) windows().go(SideWindows::Replace);
    else CSystemTips::create("背包中没有可换宝石");
  } else if (ui.infoPanel.uplevel_btn == &sender) {
    if (!gem->config->gem.num("lvNeedExp")) {
      CSystemTips::create("已满级");
      return;
    }
    KingData->BagData->checkGemUpLevel(gem, hero->heroGems, pos, true);  // says what is missing
    windows().go(SideWindows::LevelUp);
  }
}
}  // namespace qel::ui
