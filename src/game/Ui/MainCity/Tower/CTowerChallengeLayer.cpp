/*
 * Runs the inside of the tower climb: it shows the next floors, starts fights and sweeps, and ends
 * a climb. The state comes from towerInfo on the outer layer, which the methods here read afresh
 * each time. The COMBAT_RISK_FINISH event frees the fight button and calls checkFailed; a climb
 * without lives, or one given up, ends in doEscape, which hides this view and has the outer layer
 * remove it.
 */
#include "game/Ui/MainCity/Tower/CTowerChallengeLayer.h"

#include "engine/Storage.h"
#include "game/Data/CDataCenter.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CBeforeFight.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Tower/CTowerCleanResult.h"
#include "game/Ui/MainCity/Tower/CTowerEndWnd.h"
#include "game/Ui/MainCity/Tower/CTowerHeadView.h"
#include "game/Ui/MainCity/Tower/CTowerLayer.h"
#include "game/Ui/MainCity/Tower/CTowerNPCLayer.h"

namespace qel::ui {
namespace {
constexpr int64_t kSweepAhead = 5;  // so many floors below the best one are fought, not swept
constexpr float kGuardScale = 0.8f;
}  // namespace

CTowerChallengeLayer::CTowerChallengeLayer(CTowerLayer& layer) : layer(&layer) {
  addEffectBehind(*ui.infoPanel.rightPanel.chanllenge_btn, "effect_plist/UI_tiaozhan", "fire");
  auto& skip = ui.infoPanel.leftPanel.jumpPanel.titlebkg.CheckBox_1;
  // Any text in storage counts as ticked, and the handler writes an empty one for off.
  skip->setOn(!storage().text(UD_JUMP_FIGHT_ANIMI_TOWER).empty());
  skip->setTickHandler([](bool on) { storage().set(UD_JUMP_FIGHT_ANIMI_TOWER, on ? "yes" : ""); });
  listen("COMBAT_RISK_FINISH", [this] {
    lockFight(false);
    checkFailed();
  });
}

void CTowerChallengeLayer::enter() {
  lockFight(false);
  checkFailed();
}

void CTowerChallengeLayer::exit() { CTowerHeadView::contractOpenedHeadView(); }
// The current floor was beaten before if it is not above the best: a best of 30 covers floor 30,
// but not 31.
bool CTowerChallengeLayer::everWon() const { return challenging() <= layer->towerInfo["topStageId"].num(); }
int64_t CTowerChallengeLayer::challenging() const { return layer->towerInfo["curStageId"].num(); }

void CTowerChallengeLayer::turnOnOff(bool on) {
  // Visibility is set first, since checkFailed returns at once on a hidden layer.
  setVisible(on);
  layer->setOutsideVisible(!on);
  if (on) layer->updateViewOutsideTowerInfo();
  checkFailed();
}

void CTowerChallengeLayer::updateViewInsideToken() {
  ui.infoPanel.titlePanel.topbkg.countPanel.itemPanel.num->setText("真武令:" + std::to_string(layer->tokens()));
}

void CTowerChallengeLayer::updateViewInsideTowerInfo() {
  const Value& tower = layer->towerInfo;
  const int64_t floor = tower.has("curStageId") ? challenging() : 1, best = tower["topStageId"].num();
  auto& left = ui.infoPanel.leftPanel;
  // Rounds up to a multiple of ten: 1 gives 10, 10 stays 10, 11 gives 20.
  const int64_t next = (floor + 9) / 10 * 10, pack = Tools->takeConfig("config/Data/main/Tower", next).num("dropPackEntId");
  left.titlebkg->setVisible(pack != 0);
  if (pack) {
    const auto drops = Tools->takeDrokPack(pack);
    left.titlebkg.title->setText("第" + std::to_string(next) + "层奖励");
    // Without drops in the pack, the pack's own id serves as the key.
    Tools->loadItemAndTips(*left.titlebkg.gift_bkg, drops.empty() ? Key(pack) : Key(drops[0].num("dropentId")), {}, true);
  }
  auto& count = ui.infoPanel.titlePanel.topbkg.countPanel;
  count.item_count->setText(attemptsLeft(tower["totalItem"], tower["useItem"]));
  count.free_count->setText(attemptsLeft(tower["totalFree"], tower["useFree"]));
  left.record->setText(std::to_string(best));
  for (int i = 1; i <= 3; i++) left.relive.count(i)->setVisible(i <= tower["reliveTimes"].num());
  // With a best of 30, floor 25 is fought and floor 24 is swept. The two buttons are never shown
  // together.
  const bool fights = best - floor <= kSweepAhead;
  ui.infoPanel.rightPanel.chanllenge_btn->setVisible(fights);
  ui.infoPanel.rightPanel.ALL_clean_inside_btn->setVisible(!fights);
  updateViewInsideStageInfo();
}

/// The next three floors; at the top the last three.
void CTowerChallengeLayer::updateViewInsideStageInfo() {
  auto& panel = ui.infoPanel.rightPanel;
  // With 100 floors, a current floor of 40 shows 40 to 42, while 98 or more shows 98 to 100.
  const int64_t total = layer->totalStage(), current = challenging(), first = std::min(current, total - 2);
  const std::array floors{&panel.floorPanel_1, &panel.floorPanel_2, &panel.floorPanel_3};
  const std::array boxes{&ui.infoPanel.box1, &ui.infoPanel.box2, &ui.infoPanel.box3};
  const std::array heads{&panel.playerPanel1, &panel.playerPanel2, &panel.playerPanel3};
  for (int i = 0; i < 3; i++) {
    auto& place = *floors[size_t(i)];
    const int64_t floor = first + i;
    const Row row = Tools->takeConfig("config/Data/main/Tower", floor);
    place->setVisible(bool(row));
    (*heads[size_t(i)])->setVisible(bool(row));
    (*boxes[size_t(i)])->setVisible(row && floor % 10 == 0);
    if (row && floor == current) panel.MYself_floor_mark->setPosition(place->position() + Vec2{0, -56});
    // exchange stores the floor and tells whether it was there already, in which case the model
    // and the heads are kept. Friends are therefore asked for only when a place changes floor.
    // OnBtnClick later takes the pressed floor from shown_.
    if (!row || std::exchange(shown_[size_t(i)], floor) == floor) continue;
    place.floorbkg.num->setText(std::to_string(floor) + "层");
    place.model->removeChildren();
    place.model->add(CHeroModelNode::createWithAtlas(row.text("model"), kGuardScale, 2), 0, "model");
    auto& head = *heads[size_t(i)];
    head->removeChildren();
    const auto friends = layer->getFriends(floor);
    if (!friends.empty()) head->add(make<CTowerHeadView>(friends, Vec2{i == 1 ? 1.f : -1.f, i == 2 ? -1.f : 1.f}));
  }
}

void CTowerChallengeLayer::lockFight(bool locked) { ui.infoPanel.rightPanel.chanllenge_btn->setTouchEnabled(!locked); }

void CTowerChallengeLayer::showTowerEndWnd() {
  if (!opened<CTowerEndWnd>(*this)) add(make<CTowerEndWnd>(*this), 2);
}

void CTowerChallengeLayer::doChallenge() {
  // Past the last floor there is nothing to fight, only the closing window.
  if (challenging() > layer->totalStage()) return showTowerEndWnd();
  fightFloor(*this, *ui.infoPanel.rightPanel.chanllenge_btn, everWon(), [this](const Value&) { lockFight(skipsFloors()); });  // until its result is closed
}

void CTowerChallengeLayer::doEscape(const Ref<Button>& button) {
  // The climb is left only once the request has gone through. The layer is hidden first, so that
  // checkFailed inside turnOnOff opens no new dialog, and removed last.
  pay(std::vector{button}, "Exit", {}, [this] {
    turnOnOff(false);
    layer->removeChallengeLayer();
  });
}

/// A climb without lives is over; the check comes a frame later, when all that told of it has been shown.
void CTowerChallengeLayer::checkFailed() {
  // An empty towerInfo means that nothing is known yet, not that the lives are used up.
  if (!visible() || layer->towerInfo.size() == 0 || layer->towerInfo["reliveTimes"].num() > 0) return;
  doLater(1, [this] {
    // Asked again because a frame has passed: lives may be back, the layer hidden, or the dialog
    // opened by another check.
    if (escapeDialog || !visible() || layer->towerInfo["reliveTimes"].num() > 0) return;
    // The callback ignores its argument, so whatever the answer, the climb is given up.
    escapeDialog = CConfirmDialog::create(
        {.text = "本次挑战失败,请重新开始挑战", .callback = [this](bool) { doEscape(ui.infoPanel.rightPanel.quit_btn); }, .parent = this, .hideCancel = true});
  });
}

void CTowerChallengeLayer::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel.rightPanel;
  CTowerHeadView::contractOpenedHeadView();
  // Returns at once, as the outer layer is going away with this view.
  if (ui.back_btn == &sender) return layer->remove();
  if (panel.chanllenge_btn == &sender) {
    guide::done();
    return doChallenge();
  }
  if (panel.ALL_clean_inside_btn == &sender) {
    Logic->setRiskSweepPreUsrLv();
    pay(sender, "FastCombat", {}, [this](const CSockMessage& reply) { add(make<CTowerCleanResult>(reply.body["rwd"]), 2); });
  } else if (panel.quit_btn == &sender) {
    // Unlike after a lost climb, leaving takes a yes here.
    CConfirmDialog::create({.text = "是否放弃本次挑战?", .callback = [this](bool yes) {
      if (yes) doEscape(ui.infoPanel.rightPanel.quit_btn);
    }, .parent = this});
  } else if (panel.changeFormation_btn == &sender) {
    challenging() > layer->totalStage() ? showTowerEndWnd() : void(add(beforeFloor(challenging(), everWon()), 2));
  }
  const std::array floors{&panel.floorPanel_1, &panel.floorPanel_2, &panel.floorPanel_3};
  for (size_t i = 0; i < 3; i++)
    if (*floors[i] == &sender) add(make<CTowerNPCLayer>(shown_[i]), 2);
}
}  // namespace qel::ui
