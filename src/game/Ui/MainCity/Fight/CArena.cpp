/*
 * Runs the arena screen from view_, the body of the latest GetArenaView reply. Entering, a new
 * day, the end of the reward's countdown and a claimed reward ask with refresh 0; the change
 * button asks with refresh 1 to draw other opponents. Both replies go through take(), which stores
 * the view and redraws counts, reward and podium from it. Touching an opponent opens CPlayerInfo,
 * which is given this screen as well.
 */
#include "game/Ui/MainCity/Fight/CArena.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tips.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Fight/ArenaWindows.h"
#include "game/Ui/MainCity/Fight/CPlayerInfo.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
constexpr float kFigure = 0.85f;
// Reached by counting back from midnight: 24 - 21 leaves 3 hours, or 10,800,000 ms.
constexpr int kSettlement = 21;      // o'clock
constexpr int64_t kCoolDown = 2000;  // between two draws of opponents

const AtStart built([] {
  addScreen("Arena", [](const Value& args) -> Created<Layer> {
    // Tested whenever the screen is asked for, not once at registration, so the arena becomes
    // available as soon as the building opens.
    if (!dataCenter->isBuildingOpen(config::EntityName::jiaochang)) return Created<Layer>::shutFeature();
    return plain<CArena>(args);
  });
});

/// When the ladder is settled today.
int64_t settlement() { return GameTime().midnight() - (24 - kSettlement) * 3600 * 1000; }

// The server counts what is used, the label shows what remains: 2 used of 5 reads "3/5".
std::string left(int64_t most, int64_t used) { return std::to_string(most - used) + "/" + std::to_string(most); }
}  // namespace

CArena::CArena() {
  SceneManager->doTextrueByTypeAndModuleName(DoTextureType::Load, "main_jjc");
  eachDay([this] { request(); });
  // The body is copied, since the window is made after the push has been handled.
  registerCmd("ArenaPersonalBest", [this](const CSockMessage& push) { doLater(60, [this, best = push.body] { add(make<CHighestGiftLayer>(best)); }); });
}

void CArena::enter() {
  ui.infoPanel->setVisible(false);
  auto& bottom = ui.infoPanel.bottomPanel;
  // exit() stops the cool-down before its end could enable the button, so a fresh entry has to do
  // it.
  bottom.change_btn->setEnabled(true);
  bottom.change_btn.changeCD->setVisible(false);
  // The guide goes on once the reply is shown, not when the request is sent.
  request(guide::done);
}

void CArena::exit() { stopCountDown(*ui.infoPanel.bottomPanel.change_btn.changeCD); }

void CArena::request(std::function<void()> then) {
  sendProtocol("GetArenaView", {{"refresh", 0}}, [this, then](const CSockMessage& reply) {
    take(reply);
    if (then) then();
  });
}

void CArena::take(const CSockMessage& reply) {
  view_ = reply.body;
  ui.infoPanel->setVisible(true);
  refresh();
}

void CArena::refresh() {
  auto& counts = ui.infoPanel.bottomPanel.countPanel;
  counts.free_num->setText(left(Tools->getSysParaValue("ARENA_MAX_TIMES").num(), view_["freeNum"].num()));
  counts.fee_num->setText(left(Tools->getSysParaValue("ARENA_MAX_CASH_TIMES").num(), view_["feeNum"].num()));
  refreshReward();
  refreshPodium();
}

// Both ends of a band belong to it, and the first band that fits wins. A rank outside all bands
// gives an empty list, which makes the callers hide their panel.
Awards CArena::getGiftData(int64_t rank) {
  for (Row row : Tools->requireConfig("config/Data/ArenaAward"))
    if (row.num("minRankId") <= rank && rank <= row.num("maxRankId")) {
      auto drops = awardsOf(row.num("itemId1"), true);
      std::stable_sort(drops.begin(), drops.end(), [](auto& a, auto& b) { return a.entId.num < b.entId.num; });
      return drops;
    }
  return {};
}

void CArena::refreshReward() {
  auto& panel = ui.infoPanel.bottomPanel.rewardPanel;
  // While a reward waits, the panel shows the gift for oldRankId and the button to take it. Once
  // taken, it shows what myRankId would bring and the time until the settlement.
  const bool waits = !view_["award"].truthy();  // the reward of the last settlement
  const auto gift = getGiftData(view_[waits ? "oldRankId" : "myRankId"].num());
  panel->setVisible(!gift.empty());
  showAwards({panel.item1, panel.item2, panel.item3}, gift);
  panel.get_btn->setVisible(waits);
  panel.time->setVisible(!waits);
  // A countdown left from an earlier view would write over the text set below.
  stopCountDown(*panel.time);
  // At the settlement the view is asked for again, so the new reward comes from the server. After
  // that hour the plain text stands instead of a countdown.
  if (!waits && Tools->getTime() < settlement()) countDown(*panel.time, settlement(), [this] { request(); });
  else panel.time->setText("今日奖励已领取!");
}

void CArena::refreshPodium() {
  auto& panel = ui.infoPanel;
  std::vector<Value> enemies = view_["enemy"].items();
  std::stable_sort(enemies.begin(), enemies.end(), [](auto& a, auto& b) { return a["rankId"].num() < b["rankId"].num(); });
  const auto& king = *KingData->BaseInfoData;
  // Uses the same keys as the server's opponents, so show() can draw the player and his opponents
  // alike.
  const Value me{{"userName", king.userName.text()}, {"countryId", int64_t(king.countryId)}, {"rankId", view_["myRankId"]}};
  const bool first = view_["myRankId"].num() == 1;
  const auto figure = [&](int pose) { return CHeroModelNode::createWithIcon(king.icon.text(), kFigure, pose); };

  panel.MYself->setVisible(!first);
  // A player at rank 1 takes the top place himself, and his usual spot is hidden.
  first ? show(panel.num_1, me, figure(2)) : show(panel.MYself, me, figure(1));
  // Listed from the best place down, to match the opponents sorted by rank. If the player holds
  // num_1, the first opponent moves on to player4. Spots without an opponent are hidden.
  std::vector spots{&panel.num_1, &panel.player4, &panel.player3, &panel.player2, &panel.player1};
  if (first) spots.erase(spots.begin());
  for (size_t i = 0; i < spots.size(); i++) {
    (*spots[i])->setVisible(i < enemies.size());
    if (i >= enemies.size()) continue;
    // show() turns touch off, so it has to come before touch is enabled for an opponent.
    show(*spots[i], enemies[i], CHeroModelNode::createWithRandom(kFigure, 2));
    (*spots[i])->setTouchEnabled(true);
    (*spots[i])->onClick([this, enemy = enemies[i]] { challenge(enemy); });
  }
}

void CArena::show(const config::parts::arenaSpot& spot, const Value& player, std::unique_ptr<Node> figure) {
  // A spot is used again with each view. On num_1 this keeps an old opponent's handler from
  // answering once the player stands there himself.
  spot->setTouchEnabled(false);
  // The figure of the previous view would otherwise stay behind the new one.
  spot.model->removeChildren();
  figure->setPosition({spot.model->size().w / 2, 0});
  spot.model->add(std::move(figure));
  spot.name->setText(player["userName"].text());
  spot.rank->setText("第" + player["rankId"].toText() + "名");
  spot.country->setPicture(resHelper->getCountryIconById(player["countryId"].num()));
}

void CArena::challenge(const Value& opponent) {
  // A second touch while the window is open adds no other.
  if (!opened<CPlayerInfo>(*this)) add(make<CPlayerInfo>(opponent, *this), Level::Window, "vsLayer");
}

void CArena::coolDown() {
  auto& button = ui.infoPanel.bottomPanel.change_btn;
  button->setEnabled(false);
  button.changeCD->setVisible(true);
  const auto ended = [this] {
    auto& button = ui.infoPanel.bottomPanel.change_btn;
    button->setEnabled(true);
    button.changeCD->setVisible(false);
  };
  countDown(*button.changeCD, Tools->getTime() + kCoolDown, ended, [](double seconds) { return "冷却时间" + std::to_string(int(seconds)) + "s"; });
}

void CArena::OnBtnClick(Button& sender) {
  auto& bottom = ui.infoPanel.bottomPanel;
  if (bottom.change_btn == &sender)
    pay(sender, "GetArenaView", {{"refresh", 1}}, [this](const CSockMessage& reply) {
      // The cool-down starts with the reply, not with the press, so a slow answer doesn't use it
      // up.
      take(reply);
      coolDown();
    });
  if (bottom.report_btn == &sender) add(make<CReport>(), Level::Window);
  if (bottom.gift_btn == &sender) add(make<CGift>(view_["myRankId"].num()), Level::Window);
  // What follows belongs to the button that takes the reward.
  if (bottom.rewardPanel.get_btn != &sender) return;
  pay(sender, "GainArenaAward", {}, [this] {
    showTips("奖励领取成功");
    // The view is fetched anew so that the panel changes to its countdown; the building's red
    // point goes out after that.
    request([] { eventManager->sendEvent("refreshRedPoint", {{"flag", false}, {"name", "jiaochang"}}); });
  });
}
}  // namespace qel::ui
