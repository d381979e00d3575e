/*
 * Runs the battle scene, from picking and scaling the map to the skip and speed buttons. The
 * constructor hides what is not needed yet, `enter` places the map, and once the transition is
 * over a commander is made that plays the fight and calls back here for panels, walls and
 * scrolling. It lives until `exit`; outside that span `commander_` is null. The speed is set on
 * the whole Director, so it goes back to 1 on leaving.
 */
#include "game/Ui/War/CCombat.h"

#include <random>

#include "engine/Frames.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/SceneOf.h"

namespace qel::ui {
namespace {
const AtStart built([] { CSceneManager::makers[SceneId::Combat] = [] { return sceneWithMusic<CCombat>("bg_battle"); }; });
constexpr float kSmallestMap = 0.6f;  // both line-ups are in view then
constexpr int kBeginner = 3;          // up to this level others' comments drift by
}  // namespace

CCombat::CCombat(bool replay) : isReplayState_(replay) {
  auto& panel = ui.UIPanel;
  ui.mapScrollView.field.land.map.left_WallPanel_single->setVisible(false);
  ui.mapScrollView.field.land.map.right_WallPanel_single->setVisible(false);
  panel.otherPanel.jump_btn.jump->setVisible(false);
  panel.otherPanel.jump_btn.time->setVisible(false);
  chooseMap();
}

/// The map fills the window, whatever its shape.
void CCombat::onLayout() {
  const auto& field = ui.mapScrollView.field;
  const Size view = Director::get().visibleSize(), land = field.land->size();
  // The largest of the three wins, so no edge stays bare. A land of 2000 x 1500 in a view of 1000
  // x 1200 gives 0.5 and 0.8, so 0.8; in a view of 1000 x 600 it gives 0.5 and 0.4, and the
  // minimum of 0.6 applies.
  const float scale = std::max({kSmallestMap, view.w / land.w, view.h / land.h});
  if (field.land->scaleX() == scale) return;
  field.land->setScale(scale);
  field->setSize({land.w * scale, land.h * scale});
}

void CCombat::chooseMap() {
  const Value& stage = WarData->CombatResData->combatData["risksceneitem"];
  static std::mt19937 dice{std::random_device()()};
  // Both ends count, so a fight without a stage draws one of the maps 1 to 7.
  const auto map = stage.isTable() ? stage["map"].num() : std::uniform_int_distribution<int64_t>(1, 7)(dice);
  const std::string file = "fighting_Map_jpg/fighting_map" + std::to_string(map) + ".jpg";
  frames::load(file, true);
  ui.mapScrollView.field.land.map.map_bkg->setPicture(file);
}

void CCombat::enter() {
  onLayout(), arrange(*this);  // the map fills the window from the first frame on
  ui.mapScrollView->jumpTo({0, 100});
  updateSpeed(Tools->getCombatSpeed());
  if (!isReplayState_ && KingData->BaseInfoData->usrLv <= kBeginner) Logic->showBarrage();
}

void CCombat::enterTransitionFinish() {
  commander_ = std::make_unique<CCommander>(*this);
  // Kept out of the commander's constructor because it calls `refreshJumpFighting`, which reads
  // `commander_`; that has to be set by then.
  commander_->initRefresh();
  if (soundLoader) soundLoader->playByKey("effect_gong");
}

void CCombat::exit() {
  // Its destructor takes its updaters off this node, so it has to go while the node still lives.
  commander_ = nullptr;
  if (Logic) Logic->stopBarrage();
  Director::get().speed = 1;
}

SidePanel CCombat::sidePanel(bool attackers) const {
  const auto of = [](auto& side) {
    return SidePanel{side.namebkg.name,        side.namebkg.power.info,     side.hpPanel.HPsum.HP_molecular,
                     side.hpPanel.HPsum.total, side.hpPanel.HPBarbkg.HPBar, side.hpPanel.HPBarbkg.bar_effect};
  };
  return attackers ? of(ui.UIPanel.topPanel.leftPanel) : of(ui.UIPanel.topPanel.rightPanel);
}

const config::parts::fightingWall& CCombat::showWall(bool attackers) {
  // Returns by reference; a plain `auto` would copy the wall and leave the caller with a dangling
  // reference.
  const auto show = [](auto& panel) -> auto& {
    panel->setVisible(true);
    return panel.wall1;
  };
  auto& map = ui.mapScrollView.field.land.map;
  return attackers ? show(map.left_WallPanel_single) : show(map.right_WallPanel_single);
}

void CCombat::refreshJumpFighting(bool everWon) {
  const auto type = commander_->getCombatType();
  const bool waits = !isReplayState_ && !everWon && (type == combatType::RISK || type == combatType::TOWER);
  if (waits) countDown(int(Tools->getSysParaValue(type == combatType::RISK ? "RISK_TIME_Countdown" : "TOWER_TIME_Countdown").num()));
  else ui.UIPanel.otherPanel.jump_btn.jump->setVisible(true);
}

void CCombat::countDown(int seconds) {
  auto& button = ui.UIPanel.otherPanel.jump_btn;
  button.time->setVisible(true);
  const auto end = Tools->getTime() + seconds * 1000;
  // The updater has to remove itself, but its handle is known only after `continue_` returns, so
  // both share it through this pointer.
  const auto ticker = std::make_shared<Ticker>();
  *ticker = continue_([=, this, &button](int64_t now) {
    // Whole seconds, rounded down: 2500 ms left shows 2, and the last second shows 0.
    button.time->setText(std::to_string(std::max<int64_t>(0, end - now) / 1000));
    if (now < end) return;
    button.time->setVisible(false);
    button.jump->setVisible(true);
    removeUpdater(*ticker);
  }, 20);
}

void CCombat::OnBtnClick(Button& sender) {
  auto& buttons = ui.UIPanel.otherPanel;
  // Goes round from 1 to 2 to 3 and back to 1.
  if (buttons.speed_up_btn == &sender) updateSpeed(Tools->getCombatSpeed() % 3 + 1);
  if (buttons.jump_btn != &sender || !buttons.jump_btn.jump->visible() || !commander_) return;
  // A stage never won before can be skipped only from vipLv 2 on, even when the countdown is over.
  const bool mayNot =
      commander_->getCombatType() == combatType::RISK && !WarData->CombatResData->combatData["bEverWin"].truthy() && KingData->BaseInfoData->vipLv < 2;
  if (mayNot) showTips("贵族2开启跳过战斗功能");
  else commander_->combatFinish();
}

void CCombat::updateSpeed(int speed) {
  Tools->setCombatSpeed(speed);
  ui.UIPanel.otherPanel.speed_up_btn.num->setText("X" + std::to_string(speed));
  Director::get().speed = float(speed);
}
}  // namespace qel::ui
