/*
 * Draws a star chest by its state and claims it. showState turns the state into a button or a tip;
 * gain pays through the server, and its callback sets the state to Taken, tells the other screens
 * and draws again. A first chest without items becomes a plea for stamina, with its own texts in
 * each state.
 */
#include "game/Ui/MainCity/Risk/CStarAward.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
namespace {
constexpr char kAsk[] = "如果已加入公会，可向工会好友求赠体力。";

Awards chestOf(const Row& chapter, int number) {
  Awards things = awardsOf(chapter.num("award" + std::to_string(number)));
  // Awards missing from the item table are dropped, so a first chest holding nothing else counts
  // as empty and asks friends.
  std::erase_if(things, [](const Award& award) { return !Tools->takeConfig("config/Data/goods/Item", award.entId); });
  return things;
}
}  // namespace

CStarAward::CStarAward(const Row& chapter, int number, State state)
    : GiftList(chestOf(chapter, number), "星级宝箱"), chapter(chapter), number(number), state_(state),
      asksFriends_(number == 1 && chestOf(chapter, 1).empty()) {
  showState();
  if (state_ == Ready && asksFriends_) CSystemTips::create(kAsk);
}

void CStarAward::popActionCallBack() { guide::done(); }

void CStarAward::showState() {
  auto& panel = ui.bkgPanel;
  if (state_ == Ready) {
    if (asksFriends_) tell(kAsk);
    return offer(asksFriends_ ? "求 赠" : "领 取", [this](Button& button) { gain(button); });
  }
  panel.get_item->setVisible(false);
  panel.get_tip->setVisible(false);
  if (state_ == Taken && !asksFriends_) return showTaken();
  if (state_ == Taken) {
    panel.PVE5star_got_tip->setText("已向公会好友求赠体力");
    return panel.PVE5star_got_tip->setVisible(true);
  }
  tell(asksFriends_ ? "达成星级后可向公会好友求赠体力" : "关卡战斗总星数达到" + chapter.text("star" + std::to_string(number)) + "颗即可领取");
}

void CStarAward::gain(Button& button) {
  pay(button, "GainStarAward", {{"pid", chapter.num("id")}, {"index", number}}, [this] {
    state_ = Taken;
    if (asksFriends_) CSystemTips::create("已向公会发出求增体力申请。");
    // CNodeSelect and CRisk redraw their chests and marks on this event.
    eventManager->sendEvent("GainStarAwardSuccess", number);
    showState();
    guide::done();
  });
}
}  // namespace qel::ui
