/*
 * Shows up to three officials and their votes from a copy of the "GetWarOpenAct" reply. The copy
 * comes from the window that opens this one and is replaced whenever another such reply arrives. A
 * vote cast here updates the officials in the copy and then sends an event; CLeaderChange hears it
 * and asks again, and that reply reaches this window too.
 */
#include "game/Ui/MainCity/Gov/CVoting.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"

namespace qel::ui {
namespace {
enum Status { Waiting = 0, Agreed = 1, Refused = 2 };
// Any id other than 1 and 2 gets the third badge.
const char* badgeOf(int64_t officeId) { return officeId == 1 ? "gz_dajiangjun_002.png" : officeId == 2 ? "gz_chengxiang_002.png" : "gz_taiwei.png"; }
}  // namespace

CVoting::CVoting(const Value& view) {
  registerCmd("GetWarOpenActRes", [this](const CSockMessage& reply) { show(reply.body); });  // the window below asks on
  show(view);
}

void CVoting::show(const Value& view) {
  view_ = view;
  refreshTitle();
  refresh();
}

void CVoting::refreshTitle() {
  auto& panel = ui.bkgPanel.titlePanel;
  const auto runs = [&](const char* time) { return view_[time].num() > Tools->getTime(); };
  panel.time->setVisible(runs("voteEndTime"));
  // While the vote runs, only the time is touched; the title gets its text from a later reply. The
  // cool-down is tested before the activity, the same order as in CLeaderChange.
  if (runs("voteEndTime")) countDown(*panel.time, view_["voteEndTime"].num(), [label = panel.time] { label->setVisible(false); });
  else panel.title->setText(runs("coldTime") ? view_["suc"].truthy() ? "通过，活动冷却中" : "未通过，活动冷却中" : runs("endTime") ? "通过，活动进行中" : "");
}

/// Who began the vote comes first.
void CVoting::refresh() {
  const Value& users = view_["ofiUsers"];
  // Only a vote that passed and lists no officials shows the notice. One that failed keeps the
  // panel, even with nobody in it.
  const bool over = view_["suc"].truthy() && users.size() == 0;
  ui.bkgPanel.userPanel->setVisible(!over);
  ui.bkgPanel.notice->setVisible(over);
  // Stays nothing if no official matches, and slot 1 is then hidden. If B of A, B and C began the
  // vote, the slots show B, A, C. Slots 2 and 3 take the first two of the others.
  Value creator;
  Value::List others;
  for (auto& one : users.items())
    if (one["userId"] == view_["createUserId"]) creator = one;
    else others.push_back(one);
  showOfficial(1, creator);
  for (size_t i = 0; i < 2; i++) showOfficial(int(i) + 2, i < others.size() ? others[i] : Value());
}

void CVoting::showOfficial(int slot, const Value& official) {
  auto& panel = ui.bkgPanel.userPanel.user(slot);
  const int64_t status = official["sts"].num();
  panel->setVisible(!official.isNothing());
  if (official.isNothing()) return;
  panel.frame.pic->setPicture(badgeOf(official["officeId"].num()));
  panel.picbkg.pic->setPicture(resHelper->getHeadPic(official["icon"].text()));
  panel.name->setText(official["userName"].text());
  panel.result->setText(status == Agreed ? "赞成" : status == Refused ? "反对" : "未表决");
  panel.result->setTextColor(status == Refused ? Color{200, 69, 47} : status == Agreed ? Color{35, 106, 90} : Color{107, 88, 70});
  // The buttons stand in for the result only on the player's own entry and only until he has
  // voted. Others who haven't voted show that as text.
  const bool mayVote = status == Waiting && dataCenter->isMe(official["userId"].num());
  panel.result->setVisible(!mayVote);
  panel.btnPanel->setVisible(mayVote);
  panel.btnPanel.agree_btn->onClick([this, slot] { vote(slot, true); });
  panel.btnPanel.refuse_btn->onClick([this, slot] { vote(slot, false); });
}

void CVoting::vote(int slot, bool agree) {
  auto& buttons = ui.bkgPanel.userPanel.user(slot).btnPanel;
  pay({buttons.agree_btn, buttons.refuse_btn}, agree ? "VoteWarOpen" : "RefuseWarOpen", {}, [this, agree](const CSockMessage& reply) {
    CSystemTips::create(agree ? "您已投票同意" : "您已投票反对");
    // The new list must be in view_ before refresh() reads it. The event goes last, when this
    // window is already up to date.
    view_.set("ofiUsers", reply.body["ofiUsers"]);
    refresh();
    eventManager->sendEvent(agree ? "VoteWarOpen" : "VoteFail", reply.body);
  });
}
}  // namespace qel::ui
