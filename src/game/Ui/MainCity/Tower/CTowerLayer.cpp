/*
 * Runs the tower's outside view and keeps the tower's state, which it also passes on to the inside
 * view. Replies from the server replace towerInfo, and both views are redrawn from it; the number
 * of tokens is also refreshed by itself when the bag or the treasures change. A press on start
 * leads through doChallenge either straight to startClimb or first to a question about tokens, and
 * the inside opens from the answer to that request.
 */
#include "game/Ui/MainCity/Tower/CTowerLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Prices.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/MainCity/Tower/CTowerChallengeLayer.h"
#include "game/Ui/MainCity/Tower/CTowerFloor.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { addScreen("TowerLayer", CTowerLayer::create); });

// Doesn't go below 0: with 5 used of 3 it says "0/3".
std::string attemptsLeft(const Value& total, const Value& used) {
  return std::to_string(std::max<int64_t>(0, total.num() - used.num())) + "/" + std::to_string(total.num());
}

Created<Layer> CTowerLayer::create(const Value&) {
  if (!dataCenter->isBuildingOpen(ent::zhenwuge)) return Created<Layer>::shutFeature();
  return Created<Layer>(std::unique_ptr<Layer>(::make<CTowerLayer>()));
}

CTowerLayer::CTowerLayer() {
  SceneManager->doTextrueByTypeAndModuleName(DoTextureType::Load, ModuleName::Main_Tower);
  const auto show = [this](bool on) {
    for (auto& panel : {Ref<Node>(ui.infoPanel.leftPanel), Ref<Node>(ui.infoPanel.rightPanel), Ref<Node>(ui.infoPanel.titlePanel)}) panel->setVisible(on);
  };
  // There is no state to show before the first answer, so the panels stay hidden until then; if
  // the request fails, the window goes. A joinStatus of 1 leads straight on to the inside.
  show(false);
  const auto known = [this, show](const CSockMessage& reply) {
    show(true);
    if (reply.body["joinStatus"].num() == 1) goInside();
  };
  sendProtocol("ShowTower", {}, MessageHandler(known, [this] { remove(); }));
  // Needs no handler of its own: enter() registers for ShowTowerRes, which takes the new state and
  // redraws.
  eachDay([this] { sendProtocol("ShowTower"); });
  sendProtocol("GetFriends", {}, [this](const CSockMessage& reply) { friendList_ = reply.body["friendList"]; });
  guide::done();
}

void CTowerLayer::onCleanup() { SceneManager->doTextrueByTypeAndModuleName(DoTextureType::Remove, ModuleName::Main_Tower); }

void CTowerLayer::enter() {
  // These run before the handler that a request brings along, which so sees the state of its own reply.
  const auto take = [this](const CSockMessage& reply) {
    // The state is replaced as a whole, so nothing of the former one is left over.
    towerInfo = reply.body["tower"];
    updateViewOutsideTowerInfo();
  };
  for (auto name : {"ShowTowerRes", "EnterRes", "PkCombatRes", "FastCombatRes", "ExitRes"}) registerCmd(name, take);
  listen("BagDataUpdate", [this] { updateToken(); });
  dataCenter->takeTreasureList(life(), [this](auto&) { updateToken(); });
}

int64_t CTowerLayer::totalStage() const { return int64_t(dataCenter->takeTowerFloors().size()); }
int64_t CTowerLayer::tokens() const { return dataCenter->takeTotalTreasure(ent::zhenwuling); }

void CTowerLayer::updateViewOutsideTowerInfo() {
  if (towerInfo.isNothing()) return;
  auto& count = ui.infoPanel.rightPanel.countPanel;
  count.item_count->setText(attemptsLeft(towerInfo["totalItem"], towerInfo["useItem"]));
  count.free_count->setText(attemptsLeft(towerInfo["totalFree"], towerInfo["useFree"]));
  updateToken();
  if (challenge_layer) challenge_layer->updateViewInsideTowerInfo();
}

void CTowerLayer::updateToken() {
  ui.infoPanel.rightPanel.countPanel.itemPanel.num->setText("真武令:" + std::to_string(tokens()));
  if (challenge_layer) challenge_layer->updateViewInsideToken();
}

CTowerChallengeLayer& CTowerLayer::challengeLayer() {
  if (!challenge_layer) {
    // Made at the first need and hidden until turnOnOff shows it. Order 1 puts it below the help,
    // which is added at 2.
    challenge_layer = add(make<CTowerChallengeLayer>(*this), 1);
    challenge_layer->setVisible(false);
  }
  return *challenge_layer;
}

void CTowerLayer::goInside() { challengeLayer().turnOnOff(true); }

void CTowerLayer::removeChallengeLayer() {
  if (challenge_layer) challenge_layer->remove();
}

void CTowerLayer::doChallenge() {
  if (towerInfo.isNothing()) return;
  // Free attempts go first. Those for tokens count only when useFree has reached totalFree, and
  // when both kinds are used up a tip is all that happens.
  if (towerInfo["useFree"].num() < towerInfo["totalFree"].num()) return startClimb();
  if (towerInfo["useItem"].num() >= towerInfo["totalItem"].num()) {
    CSystemTips::create("今日挑战次数已用尽,请明天再来");
    return;
  }
  askForTokens();
}

void CTowerLayer::askForTokens() {
  // The price depends on how many token climbs are done: with 2 done, the question is about the
  // 3rd.
  const int64_t done = towerInfo["useItem"].num(), price = nextPrice(dataCenter->takeConfigSysParam("TOWER_ITEM_FACTOR").ids("paraValue"), done, 1);
  const auto answered = [this, price](bool yes) {
    if (!yes) return;
    // The tokens are counted at the time of the answer, against the price that the question named.
    if (tokens() >= price) return startClimb();
    // The window may be gone when the purchase ends, hence the check of self. If the tokens still
    // don't reach, the question comes again with a price worked out anew; otherwise the climb
    // starts without another question.
    CFastBuyLayer::create(ent::zhenwuling, [self = Ref<CTowerLayer>(this), price](int64_t) {
      if (self) self->tokens() < price ? self->askForTokens() : self->startClimb();
    });
  };
  CConfirmDialog::create({.text = "免费挑战次数已用尽,进行第" + std::to_string(done + 1) + "次道具挑战需要" + std::to_string(price) + "个真武令,是否继续?",
                          .callback = answered,
                          .parent = this});
}

void CTowerLayer::startClimb() {
  pay(*ui.infoPanel.rightPanel.start_btn, "Enter", {}, [this] {
    goInside();
    guide::done();
  });
}

void CTowerLayer::OnBtnClick(Button& sender) {
  if (ui.infoPanel.back_btn == &sender) remove();
  if (ui.infoPanel.rightPanel.start_btn == &sender) doChallenge();
  if (ui.infoPanel.rightPanel.countPanel.itemPanel.addBTN == &sender) CFastBuyLayer::create(ent::zhenwuling);
  if (ui.infoPanel.leftPanel.help_btn == &sender) add(make<CHelp>("rule_tower"), 2);
}

void CTowerLayer::showFloors() {
  auto& panel = ui.infoPanel.leftPanel;
  // Has to come before the rows are made: getFriends finds nobody while the list is hidden.
  panel.floorListView->setVisible(true);
  // Rows go in from the highest to the lowest, rounded up: 12 floors make three rows, added as 3,
  // 2, 1.
  for (int row = int((totalStage() + 4) / CTowerFloor::kFloors); row >= 1; row--)
    CTowerFloor(*this, panel.floorListView->append(panel.floorListViewcell), row, panel.MYself_floor_mark);
}

std::vector<Value> CTowerLayer::getFriends(int64_t floor) const {
  std::vector<Value> there;
  for (auto& user : friendList_.items())
    if (ui.infoPanel.leftPanel.floorListView->visible() && user["towerId"].num() == floor) there.push_back(user);
  return there;
}
}  // namespace qel::ui
