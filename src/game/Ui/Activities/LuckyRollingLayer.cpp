/*
 * Runs a prize wheel on which the server's answer decides the prize and the turn only reveals it.
 * A tap goes through drawLots to the server; drawn queues the records and adds up the ingots, roll
 * turns the wheel, and stopped shows the rewards. While rolling_ is set, pool changes and the
 * player's own records are held back; setRolling(false) releases them, so every way out of a draw
 * has to pass through it. Both record lists are filled through insert, which keeps map and rows in
 * step.
 */
#include "game/Ui/Activities/LuckyRollingLayer.h"

#include <random>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/MainCity/CTopBar.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart joined([] {
  // The second check holds while luckDraw is 2; drawLots lowers it to 1 when the last free draw is
  // spent.
  ChallengeActivities::tabs().push_back({20, "幸运转盘", [] { return runs(Logic->luckDraw); }, [] { return Logic->luckDraw == 2; }, page<LuckyRollingLayer>});
});

namespace {
constexpr float kRoll = 3.5f;
enum { Item = 1, Pool };

std::mt19937& chance() {
  static std::mt19937 some(std::random_device{}());
  return some;
}
// Both ends are included: between(0, 31) can give 0 as well as 31.
int between(int from, int to) { return std::uniform_int_distribution(from, to)(chance()); }

std::string price(const char* name) { return Tools->takeConfig("config/Data/main/SysPara", name)["paraValue"].toText(); }

// A record without an itemId is a win of ingots. For items the colour is clamped to 0..6 so that
// it can index kMarks. Below 2 the name stays bare, from 2 on it gets brackets and a mark: colour
// 3, name X and num 2 give "[*X*2]". From colour 5 on the wording is the stronger one.
std::string tell(const Value& record) {
  constexpr const char* kMarks[] = {"", "", "~", "*", "&", "#", "%"};
  const std::string who = "[~" + record["userName"].text() + "]", num = std::to_string(record["num"].num());
  if (!record["itemId"].num()) return who + "运气爆棚,抽取获得: [%" + num + "元宝]";
  const Row item = Tools->getItemConfig(record["itemId"].num());
  const int64_t color = std::clamp<int64_t>(item.num("color"), 0, 6);
  return who + (color < 5 ? "幸运连连" : "运气爆棚") +
         ",抽取获得: " + (color < 2 ? item.text("itemName") + "*" + num : "[" + (kMarks[color] + item.text("itemName")) + "*" + num + "]");
}

/// What was won. A touch beside it drops the lines that tell of each thing once more.
struct getRewardView : GiftList {
  explicit getRewardView(const Awards& won) : GiftList(won, "恭喜获得") {
    offer("确定", [this](Button&) {
      Logic->doItemListCache();
      remove();
    });
  }
  void onTouchRemove() override { Logic->clearItemListCache(); }
};
}  // namespace

// Both panels stay hidden until takeView has something to put into them. The handlers keep
// pointers to mine_ and all_, so these two must stay members of the layer.
LuckyRollingLayer::LuckyRollingLayer(ActivityWindow& window) : window_(window), mine_{1, ui.infoPanel.personalListView}, all_{2, ui.infoPanel.ALLListView} {
  ui.bkgPanel->setVisible(false);
  ui.infoPanel->setVisible(false);
  for (Records* records : {&mine_, &all_})
    records->list->setScrollHandler([this, records](ScrollEvent event) {
      if (event == ScrollEvent::Bottom) askOlder(*records);
    });
  // A new day changes the free draws and with them the shown price; the rest of the reply is
  // ignored here.
  eachDay([this] {
    sendProtocol("GetLuckDrawView", {}, [this](const CSockMessage& reply) {
      leftFreeNum_ = reply.body["leftFreeNum"].num();
      showPrices();
    });
  });
  registerCmd("FlushCashAndRecord", [this](const CSockMessage& push) {
    // The new total is stored at once but shown only if no draw is running; otherwise
    // setRolling(false) shows it later.
    pool_ = push.body["totalCash"].num();
    if (!rolling_) showPool();
    for (auto& record : push.body["serverList"].items()) {
      // Only the player's own win would give the result away, so other players' records go into
      // the list even during a turn.
      if (rolling_ && record["useId"].num() == KingData->BaseInfoData->userId) waiting_.push_back({&all_, record});
      else insert(all_, record);
    }
  });
}

void LuckyRollingLayer::enter() {
  Logic->setBanItemSysTips(true);
  sendProtocol("GetLuckDrawView", {}, [this](const CSockMessage& reply) { takeView(reply.body); });
  // From drawn until stopped the buttons are disabled, so this check leaves a turning wheel alone.
  // If rolling_ is set while the button can be pressed, no turn is coming, and the held pool,
  // records and top bar have to be released.
  continue_([this] {
    if (rolling_ && ui.bkgPanel.roll_1_btn->enabled()) setRolling(false);  // the answer was given up
  }, CUpdater::framePerSec());
}

void LuckyRollingLayer::exit() {
  setRolling(false);
  Logic->setBanItemSysTips(false);
  Logic->doItemListCache();  // whoever leaves while it turns learns now what he has won
  tellIngots();
}

void LuckyRollingLayer::takeView(const Value& view) {
  ui.bkgPanel->setVisible(true);
  ui.infoPanel->setVisible(true);
  for (auto& entry : view["itemList"].items()) {
    const int64_t pos = entry["pos"].num();
    // Slots are looked up as "item_1" to "item_8", so other positions are skipped.
    if (pos < 1 || pos > 8) continue;
    slots_[pos] = entry;
    // The pool's prize has no fixed amount, so its slot shows a single ingot icon; stopped takes
    // the real amount from the result.
    const bool pool = entry["type"].num() == Pool;
    Tools->loadItemAndTips(*slot(pos), pool ? kIngots : entry["itemId"].num(), pool ? 1 : entry["itemNum"].num());
  }
  leftFreeNum_ = view["leftFreeNum"].num();
  showPrices();
  pool_ = view["totalCash"].num();
  showPool();
  // The view is requested at each enter; insert ignores ids it already has, so records don't
  // double.
  for (auto& record : view["myList"].items()) insert(mine_, record);
  for (auto& record : view["serverList"].items()) insert(all_, record);
  // Keeps the list that was visible before, but starts it from its top again.
  chooseList(all_.list->visible());
  countDown(*ui.infoPanel.CD, view["endDttm"].num(), {}, [](double seconds) { return "剩余 " + timeLeft::dhms(seconds); });
}

void LuckyRollingLayer::showPool() { ui.bkgPanel.YuanBao_count.num->setText(std::to_string(pool_)); }

// Free draws count for the single draw only; the price of ten doesn't depend on leftFreeNum_.
void LuckyRollingLayer::showPrices() {
  ui.bkgPanel.roll_1_btn.cost->setText(leftFreeNum_ > 0 ? "0" : price("LUCKDRAW_ONE_CASH"));
  ui.bkgPanel.roll_10_btn.cost->setText(price("LUCKDRAW_TEN_CASH"));
}

void LuckyRollingLayer::chooseList(bool all) {
  mine_.list->setVisible(!all);
  all_.list->setVisible(all);
  // The order matters: `all` is the index, so the personal tab must be 0 and the common one 1.
  const Ref<Button> tabs[] = {ui.infoPanel.personal_page_btn, ui.infoPanel.ALL_page_btn};
  chooseTab(tabs, size_t(all));
  (all ? all_ : mine_).list->jumpTo(0);
  showNone();
}

void LuckyRollingLayer::showNone() { ui.infoPanel.none_tip->setVisible((all_.list->visible() ? all_ : mine_).byId.empty()); }

// byId is sorted by falling id, so a record's distance from its beginning is also its row. With
// ids 9, 7 and 4 present, a new 8 becomes row 1. A known id adds no row, or map and list would
// drift apart.
void LuckyRollingLayer::insert(Records& records, const Value& record) {
  const auto [place, isNew] = records.byId.emplace(record["id"].num(), record);
  if (!isNew) return;
  // The offset must be read before the row goes in. Somebody who has scrolled down to read is not
  // pulled back to the top.
  const bool newest = place == records.byId.begin(), atTop = records.list->offset().y < 1;
  const auto row = records.list->insert(size_t(std::distance(records.byId.begin(), place)), ui.infoPanel.ListView_cell);
  ColorText::create(*row.info)->setString(tell(record));
  if (newest && atTop) records.list->jumpTo(0);  // the list keeps what is visible in its place
  showNone();
}

// The last key is the smallest id, hence the oldest record, and the server is asked from there.
// `asking` blocks a second request while one is under way.
void LuckyRollingLayer::askOlder(Records& records) {
  if (records.byId.empty() || std::exchange(records.asking, true)) return;
  sendProtocol(
      "GetLuckDrawRecordById", {{"type", records.type}, {"id", records.byId.rbegin()->first}}, MessageHandler([this, &records](const CSockMessage& reply) {
    // After an empty reply the flag stays set, which ends the asking for good; a failed request
    // clears it so that scrolling can try again.
    records.asking = !reply.body["recordList"].size();
    for (auto& record : reply.body["recordList"].items()) insert(records, record);
  }, [&records] { records.asking = false; }));
}

/// From the tap until the wheel stands, neither header bar nor pool nor records may tell the prize.
void LuckyRollingLayer::setRolling(bool on) {
  rolling_ = on;
  // The top bar may be of another type; then there is nothing to hold.
  if (const auto bar = window_.topBar().as<CTopBar>()) bar->hold(on);
  if (on) return;
  showPool();
  // waiting_ is emptied before the inserts, so a second call with false finds nothing left to add.
  for (auto& [records, record] : std::exchange(waiting_, {})) insert(*records, record);
}

void LuckyRollingLayer::freeButtons(bool on) {
  ui.bkgPanel.roll_1_btn->setEnabled(on);
  ui.bkgPanel.roll_10_btn->setEnabled(on);
}

void LuckyRollingLayer::drawLots(int64_t count) {
  // Must come before the request: a push can arrive ahead of the reply and would show the win too
  // early.
  setRolling(true);
  pay({ui.bkgPanel.roll_1_btn, ui.bkgPanel.roll_10_btn}, "GainLuckDrawAward", {{"gainNum", count}}, MessageHandler([this, count](const CSockMessage& reply) {
    // Going from 2 free draws to 1 changes only the count; from 1 to 0 also lowers the status and
    // tells the activities.
    if (count == 1 && leftFreeNum_ > 0 && --leftFreeNum_ == 0) {
      Logic->luckDraw = 1;
      tellActivities();
    }
    showPrices();
    drawn(reply.body);
  }, [this] { setRolling(false); }));
}

void LuckyRollingLayer::drawn(const Value& reply) {
  const auto results = reply["resultList"].items();
  if (results.empty()) return setRolling(false);
  setRolling(true);  // also when the answer had been given up
  freeButtons(false);
  for (auto& record : reply["myList"].items()) waiting_.push_back({&mine_, record});
  // Summed over all results and kept until tellIngots, which runs when the wheel stands or the
  // player leaves.
  for (auto& result : results) ingots_ += result["cashNum"].num();
  roll(results);
}

void LuckyRollingLayer::roll(const Value::List& results) {
  // Ten draws bring several results but the wheel stops once, so one of them is picked at random
  // as the place to stop.
  const int64_t pos = std::clamp<int64_t>(results[size_t(between(0, int(results.size()) - 1))]["pos"].num(), 1, 8);
  // Six full turns, then 45 degrees less for each further slot. Position 3 gives 2160 + 345 - 90 =
  // 2415, plus 0 to 31, which is 255 to 286 degrees past the full turns. The random part varies
  // the stop by less than a slot's 45 degrees.
  const auto angle = float(6 * 360 + 345 - 45 * (pos - 1) + between(0, 31));
  auto& wheel = ui.bkgPanel.wheelPanel.wheel;
  wheel->stopActions();
  // rotateBy is relative, so without the reset the last stop would be added to the new angle.
  wheel->setRotation(0);
  for (int i = 1; i <= 8; i++) {
    slot(i)->stopActions();
    slot(i)->setRotation(0);
    // Same duration and same easing as the wheel, or the icons would tilt during the turn.
    slot(i)->run(act::expoInOut(act::rotateBy(kRoll, -angle)));  // it stays upright
  }
  // The results are captured by copy, because the call comes only after kRoll seconds.
  wheel->run(act::sequence({act::expoInOut(act::rotateBy(kRoll, angle)), act::call([this, results, pos] { stopped(results, pos); })}));
}

void LuckyRollingLayer::stopped(const Value::List& results, int64_t pos) {
  // Read before the pulse, so that the slot returns to the scale it had.
  const float size = slot(pos)->scaleX();
  slot(pos)->run(act::sequence({act::scaleTo(0.2f, size * 1.3f), act::scaleTo(0.2f, size), act::call([this, results] {
    freeButtons(true);
    setRolling(false);
    Awards won;
    for (auto& result : results) {
      const Value& entry = slots_[result["pos"].num()];
      // The slot knows what an item prize is and how many; for the pool only the result knows the
      // amount.
      if (entry["type"].num() == Pool) won.push_back({kIngots, result["cashNum"].num()});
      else won.push_back({entry["itemId"].num(), entry["itemNum"].num()});
    }
    tellIngots();
    putOver(this, ::make<getRewardView>(won));
  })}));
}

void LuckyRollingLayer::tellIngots() {
  // Setting the sum to zero while reading it keeps the same ingots from being announced twice, and
  // a sum of zero says nothing.
  if (const auto ingots = std::exchange(ingots_, 0)) CSystemTips::create("您在连连抽奖中获得了" + std::to_string(ingots) + "元宝!");
}

void LuckyRollingLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.roll_1_btn == &sender) drawLots(1);
  else if (ui.bkgPanel.roll_10_btn == &sender) drawLots(10);
  else if (ui.infoPanel.personal_page_btn == &sender) chooseList(false);
  else if (ui.infoPanel.ALL_page_btn == &sender) chooseList(true);
  else if (ui.infoPanel.help_btn == &sender) putOver(this, ::make<CHelp>("rule_luckdraw"));
  else if (ui.infoPanel.recharge_btn == &sender) goOnTo(window_, "Recharge");
}
}  // namespace qel::ui
