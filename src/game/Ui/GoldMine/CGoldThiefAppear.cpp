/*
 * Shows one window for two states of a brigand: an arriving one gets the panel without a button,
 * otherwise the chest panel with its button appears. Both count down to the next change of state
 * and close the window then. The constructor also marks the brigand's range on the map, and the
 * button checks that same range before it offers the choice of an army.
 */
#include "game/Ui/GoldMine/CGoldThiefAppear.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/GoldRules.h"

namespace qel::ui {
using namespace GOLD;

namespace {
Row kindOf(const CGoldPlayer& thief) { return Tools->takeConfig("config/Data/battle/GoldBrigandNpc", int64_t(thief.data->goldNpcId)); }
}  // namespace

// Name, point and radius are copied, so a later tap doesn't need the CGoldPlayer any more.
CGoldThiefAppear::CGoldThiefAppear(const CGoldPlayer& thief, Vec2 touch)
    : name_(thief.data->userName), point_(thief.data->pointId), radius_(kindOf(thief).num("radius")) {
  goldMap->showRange(point_, radius_, MAP_GID::FRAME_CONFLICT);
  const auto& user = *thief.data;
  const bool arrives = user.sts == BRIGAND_STS::ARRIVING;
  ui.bkgPanel.noBtnPanel->setVisible(arrives);
  ui.bkgPanel.btnPanel->setVisible(!arrives);
  const auto fill = [&](auto& panel, const std::string& title, const std::string& text) {
    panel.name->setText(title);
    panel.desc->setText(text);
    countDown(*panel.CD.info, user.nextStsTime, [this] { remove(); });
  };
  if (arrives) fill(ui.bkgPanel.noBtnPanel, kindOf(thief).text("lv") + "级" + name_, name_ + "来袭！剿灭" + name_ + "，掉落神秘宝箱！");
  else fill(ui.bkgPanel.btnPanel, name_ + "宝箱", name_ + "逃跑时遗留的宝藏，获取之后可获得丰富的奖励。");
  ui.bkgPanel.btnPanel.btn1_Panel.cost.info->setText(gold::settings().text("armyOutCost"));
  goldWindows::besideTouch(*ui.bkgPanel, touch);
}

void CGoldThiefAppear::OnBtnClick(Button&) {
  // Out of range, the user gets just a tip; the window closes either way.
  if (goldMap->isWithinThief(point_, radius_)) goldWindows::selectArmy(goldMineWar->getTileManager().getTileData(point_));
  else CSystemTips::create("请迁到" + name_ + "范围内，再去领取!");
  remove();
}
}  // namespace qel::ui
