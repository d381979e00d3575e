/*
 * Fills the window after a win with stars, rewards and the king's experience, then runs the
 * experience bar from its old state to the new one. The constructor ends in `refreshKing`, which
 * draws the bar in steps through `updateExp` and calls `rise` at the last step if the level
 * changed. The state before the fight comes from preUserLv and preHonor in the fight's data;
 * `rise` moves both on, and so the same fight shows its rise once.
 */
#include "game/Ui/War/CCombatResult.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/Ui/War/CCombat.h"

namespace qel::ui {
namespace {
constexpr int kSteps = 15, kHighest = 100;  // of the running bar, and the king's level
constexpr int kSpecialStage = 2;            // where stars are won

/// A level that there is.
int64_t knownLevel(int64_t level) { return std::clamp<int64_t>(level, 0, kHighest); }
// The honor that fills the bar at this level; what is over counts towards the next one.
int64_t honorOf(int64_t level) { return Tools->takeConfig("config/Data/main/LvParaLimit", level).num("honor"); }

/// What the king has more than before the fight.
int64_t gainedSince(const Value& context) {
  // Honor starts again at each level, so this can be negative until the levels left behind are
  // added. From level 4 with 80 to level 5 with 30, where level 4 takes 100: 30 - 80 + 100 = 50.
  int64_t gained = KingData->BaseInfoData->honor - context["preHonor"].num();
  for (int64_t level = knownLevel(context["preUserLv"].num()); level < knownLevel(KingData->BaseInfoData->usrLv); ++level) gained += honorOf(level);
  return gained;
}
}  // namespace

CCombatResult::CCombatResult(const EndedCombat& ended) : Screen([](Screen& window) { window.setTouchRemove(false); }), ended_(ended) {
  Value context = ended_.context();
  if (context.has("preUserLv") && !context.has("rewardData")) {  // not every reply names what the fight brought
    context.set("rewardData", Value{{"usrExp", gainedSince(context)}});
    // Stored with the fight because `rise` changes preUserLv and preHonor; worked out again after
    // that, the gain would come to 0.
    ended_.data->combatData = context;
  }
  const auto type = ended_.data->combatType;
  if (type == combatType::RISK) eventManager->sendEvent("GuanQiaWin");

  auto& stars = ui.infoPanel.bkgPanel.flagbkg.starPanel;
  // Only a won special stage carries its number of stars in infoData. Other fights count as 0,
  // which hides the whole star panel.
  const int64_t won = type == combatType::RISK && context["normalOrSpecial"].num() == kSpecialStage ? ended_.data->infoData.num() : 0;
  stars->setVisible(won > 0);
  for (int i = 1; i <= 3; ++i) stars.star(i)->setVisible(i <= won);

  auto& panel = ui.infoPanel.rightPanel;
  panel.kingPanel.kinghead.pic->setPicture(resHelper->getMyHeadPic());
  panel.kingPanel.added_kingexp->setText("+" + std::to_string(context["rewardData"]["usrExp"].num()));
  for (auto& reward : context["rewardData"]["items"].items())
    Tools->loadItemAndTips(*panel.added_itemListView->append(panel.added_itemListViewcell).item1, reward["entId"], reward["num"].num());
  const bool things = context["rewardData"]["items"].size() > 0;
  panel.added_itemListView->setVisible(things);
  things ? tellsGains(*this) : delaysGains(*this);
  refreshKing(context);
}

/// The bar runs from what the king had before the fight to what he has now.
void CCombatResult::refreshKing(const Value& context) {
  const auto& king = *KingData->BaseInfoData;
  auto& panel = ui.infoPanel.rightPanel.kingPanel;
  panel.kinglv.levelup->setVisible(false);
  // Without the state before the fight there is nothing to run from, so the bar goes straight to
  // its present value.
  if (!context.has("preUserLv")) return updateExp(king.usrLv, king.honor);
  const int64_t from = context["preUserLv"].num(), honor = context["preHonor"].num(), gained = context["rewardData"]["usrExp"].num();
  updateExp(from, honor);
  if (from == king.usrLv && honor == king.honor) return;
  // Stays on while the bar runs; `rise` takes it off at the last step.
  if (from != king.usrLv) NodeTools::addLayerShield();
  counter([=, this, step = 0]() mutable {
    const auto& king = *KingData->BaseInfoData;
    if (++step == kSteps) {
      // The last step takes the king's real values, so rounding in the steps before leaves no
      // trace.
      updateExp(king.usrLv, king.honor);
      if (from != king.usrLv) rise(from);
      return;
    }
    // With 80 honor at level 4, 50 gained and 100 needed, step 3 gives 80 + 10 = 90, still level
    // 4; step 9 gives 80 + 30 = 110, which the loop turns into level 5 with 10. It stops at the
    // king's present level, however much is left.
    int64_t level = knownLevel(from), exp = honor + gained * step / kSteps;
    while (level < knownLevel(king.usrLv) && exp >= honorOf(level)) exp -= honorOf(level++);
    updateExp(level, exp);
  }, 1, kSteps);
}

void CCombatResult::updateExp(int64_t level, int64_t honor) {
  auto& panel = ui.infoPanel.rightPanel.kingPanel;
  panel.kinglv.kinglv_0->setText(std::to_string(level));
  panel.king_expBarbkg.LoadingBar_30->setPercent(percentOf(double(honor), double(honorOf(level))));
}

void CCombatResult::rise(int64_t from) {
  // Has to come before the return at the highest level, or the shield would stay on.
  NodeTools::removeLayerShield();
  const auto& king = *KingData->BaseInfoData;
  if (king.usrLv == kHighest) return;
  // Whoever looks at this result again has risen already.
  ended_.data->combatData.set("preUserLv", int64_t(king.usrLv));
  ended_.data->combatData.set("preHonor", int64_t(king.honor));
  ui.infoPanel.rightPanel.kingPanel.kinglv.levelup->setVisible(true);
  Logic->reportLevel(king.usrLv.value());
  Logic->setRiskSweepPreUsrLv(from);
  tellKingsRise();
}

void CCombatResult::enter() {
  if (soundLoader) soundLoader->playByKey("bg_win", true);
}

void CCombatResult::exit() {
  if (soundLoader) soundLoader->stopMusic();
  // Without a combat scene behind it, the window lies over another screen, whose music has to
  // start again after the winning tune.
  if (!ended_.combat) playSceneMusic();
}

void CCombatResult::OnBtnClick(Button& sender) {
  auto& buttons = ui.infoPanel.btn_Panel;
  ended_.press(*this, sender, {buttons.info_btn, buttons.replay_btn, buttons.next_btn});
}
}  // namespace qel::ui
