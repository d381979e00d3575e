/*
 * Plays queued banners one at a time: show() appends, and the layer's visibility tells whether
 * playback must be started. doData() slides the front banner in and passes to goOn(), which either
 * counts up on the same banner or calls leave(); that hides the layer and starts over if more
 * wait. goOn() is called only from the end of an action, so no two steps move the banner at once.
 */
#include "game/Ui/War/CGVGBroadcastMsg.h"

#include "game/Logic/Constants.h"
#include "game/Tools/ResHelper.h"

namespace qel::ui {
namespace {
constexpr float moveTime = 0.3f, delayTime = 1, delayTime2 = 1, deltaX = 1050, continueAddDeltaY = 300, continueAddScale = 4, continueAddTime = 0.3f,
                continueAddDelayTime = 0.07f;
/// The nodes of the kinds, in their order.
constexpr const char* UiConfig[] = {"kill_3to10", "kill_50",  "kill_100",        "kill_150",         "kill_200",        "kill_250",  "kill_300",
                                    "revenge",    "end_kill", "firstFood_house", "firstFood_GuanAi", "firstFood_BiLei", "firstReach"};
}  // namespace

void CGVGBroadcastMsg::show(const Value& banner) {
  if (!banner["type"].truthy()) return;
  queue_.push_back(banner);
  if (!visible()) doData();
}

void CGVGBroadcastMsg::doData() {
  data_ = queue_.front();
  queue_.pop_front();
  refresh();
  constexpr float kHeight = 0.66f;  // of the screen
  auto& panel = ui.bkgPanel;
  // Set anew for each banner, since the last one ended 1050 to the left of the middle: in from
  // +1050, to 0, out to -1050.
  panel->setPosition({size().w / 2 + deltaX, size().h * kHeight});
  panel->run(act::sequence({act::easeOut(act::moveBy(moveTime, {-deltaX, 0}), 0.3f), act::delay(delayTime), act::call([this] { goOn(); })}));
}

void CGVGBroadcastMsg::refresh() {
  setVisible(true);
  for (size_t i = 0; i < std::size(UiConfig); i++) {
    Node* kind = ui.bkgPanel->child(UiConfig[i]);
    // Types count from 1, so type 8 shows index 7, revenge.
    kind->setVisible(data_["type"].num() == int64_t(i) + 1);
    if (!kind->visible()) continue;
    const auto text = [&](const char* node, const Value& value) {
      if (const auto found = Ref<Node>(kind->child(node)).as<Text>()) found->setText(value.toText());
    };
    const auto flag = [&](const char* node, const Value& country) {
      if (const auto found = Ref<Node>(kind->child(node)).as<Image>()) found->setPicture(resHelper->getCountryIconById(country.num()));
    };
    flag("country", data_["countryId"]);
    text("name", data_["userName"]);
    flag("killer_country", data_["winCountryId"]);
    text("killer_name", data_["winUserName"]);
    flag("killed_country", data_["loserCountryId"]);
    text("killed_name", data_["loserUserName"]);
    text("count", data_["winNum"]);
  }
}

/// On with the next win of the same player in a row, or away.
void CGVGBroadcastMsg::goOn() {
  const auto isRow = [](const Value& banner) { return banner["type"].num() == GVG::BroadCastType::KILL3TO10; };
  // Only the front is looked at: another player's banner in between ends the row.
  if (!queue_.empty() && isRow(data_) && isRow(queue_.front()) && queue_.front()["userName"] == data_["userName"]) countUp();
  else leave();
}

void CGVGBroadcastMsg::countUp() {
  auto& count = ui.bkgPanel.kill_3to10.count;
  count->setText(queue_.front()["winNum"].toText());
  queue_.pop_front();
  // The number starts 300 higher at four times its size, and the action takes it back by just as
  // much, so repeated wins don't shift it.
  count->setPosition(count->position() + Vec2{0, continueAddDeltaY});
  count->setScale(continueAddScale);
  count->run(act::sequence({act::together({act::moveBy(continueAddTime, {0, -continueAddDeltaY}), act::scaleTo(continueAddTime, 1)}),
                            act::delay(continueAddDelayTime), act::call([this] { goOn(); })}));
}

void CGVGBroadcastMsg::leave() {
  ui.bkgPanel->run(act::sequence({act::delay(delayTime2), act::easeIn(act::moveBy(moveTime, {-deltaX, 0}), 0.3f), act::call([this] {
    // Wins that arrived while it slid out were queued, as the layer was still visible; they get a
    // banner of their own.
    setVisible(false);
    if (!queue_.empty()) doData();
  })}));
}
}  // namespace qel::ui
