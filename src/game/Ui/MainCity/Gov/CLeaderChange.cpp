/*
 * Shows the country's cities and one panel for the phase of the vote, both drawn from the last
 * reply to "GetWarOpenAct". refresh() works out the phase from the end times that still lie ahead.
 * Countdowns, vote events and a started vote all ask again, which moves the window on to the next
 * phase. Ticks are free only while an official picks cities for a new vote; in the running phases
 * they show the server's choice.
 */
#include "game/Ui/MainCity/Gov/CLeaderChange.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/Hearts.h"
#include "game/Ui/MainCity/Gov/CVoting.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
CLeaderChange::CLeaderChange() : cities_(ui.bkgPanel.infoPanel.ListView, ui.bkgPanel.infoPanel.ListViewcell) {
  ui.bkgPanel.infoPanel->setVisible(false);
  for (const char* event : {"VoteWarOpen", "VoteFail"}) listen(event, [this] { ask(); });
  ask();
}

void CLeaderChange::ask() {
  sendProtocol("GetWarOpenAct", {}, [this](const CSockMessage& reply) {
    view_ = reply.body;
    refresh();
  });
}

void CLeaderChange::refresh() {
  auto& state = ui.bkgPanel.infoPanel.statePanel;
  const auto runs = [&](const char* time) { return view_[time].num() > Tools->getTime(); };
  ui.bkgPanel.infoPanel->setVisible(true);
  // Ticks that the player has set but not sent give way to those of the reply.
  chosen_.clear();
  for (auto& id : view_["openCityIds"].items()) chosen_.insert(id.num());

  // The order of the tests decides when several times lie ahead: the vote comes first, then the
  // cool-down, then the activity. With both "coldTime" and "endTime" ahead, the panel counts down
  // to "coldTime".
  if (runs("voteEndTime")) {
    showState(*state.Panel_3);
    count(*state.Panel_3.time, view_["voteEndTime"].num());
    openVotingOnce();
  } else if (runs("coldTime") || runs("endTime")) {
    const bool cooling = runs("coldTime");
    showState(*state.Panel_4);
    state.Panel_4.title->setText(cooling ? "下次投票:" : "剩余时间:");
    state.Panel_4.vote_ing_btn.title->setText(!cooling ? "活动进行中" : view_["suc"].truthy() ? "投票通过，活动结束" : "投票未通过");
    count(*state.Panel_4.time, view_[cooling ? "coldTime" : "endTime"].num());
    if (!cooling) openVotingOnce();
  } else {
    showState(*state.Panel_1);
    bool official = false;
    // One id from 1 to 3 is enough: 4 and 2 together show the button, 4 alone doesn't.
    for (auto& id : view_["officeIds"].items()) official |= id.num() >= 1 && id.num() <= 3;
    state.Panel_1.admin_btn->setVisible(official);
    return showCities(Ticks::None);
  }
  showCities(Ticks::Fixed);
}

void CLeaderChange::showState(Node& panel) {
  for (auto& child : ui.bkgPanel.infoPanel.statePanel->children()) child->setVisible(child.get() == &panel);
}

void CLeaderChange::showCities(Ticks ticks) {
  const auto& citys = view_["citys"].items();
  ui.bkgPanel.infoPanel.none_tip->setVisible(citys.empty());
  cities_.fill(citys.size(), [&](auto& row, size_t i) {
    const Value& city = citys[i];
    const int64_t id = city["cityId"].num();
    const Row known = Tools->takeConfig("config/Data/battle/WarCity", id);
    row.city_name->setText(known.text("cityName"));
    row.city_type->setText(known.text("citytype"));
    row.union_name->setText(city["guildName"].text().empty() ? "暂无" : city["guildName"].text());
    row.CheckBox_1->setVisible(ticks != Ticks::None);
    row.CheckBox_1->setOn(chosen_.count(id));
    // The handler below is set for all kinds of ticks, so it is this line that keeps fixed ones
    // from being changed.
    row->setTouchEnabled(ticks == Ticks::Free);
    row->onClick([this, box = row.CheckBox_1, id] {
      if (!chosen_.insert(id).second) chosen_.erase(id);
      box->setOn(chosen_.count(id));
    });
    showHearts(row.hearts, city["defense"].num(), city["maxDefense"].num());
  });
}

void CLeaderChange::count(Text& label, int64_t end) {
  countDown(label, end, [this] { ask(); });
}

void CLeaderChange::openVoting() { putOver(this, ::make<CVoting>(view_)); }

/// While something is going on, the officials and their votes show by themselves the first time.
void CLeaderChange::openVotingOnce() {
  // refresh() comes here after each reply of a running phase. exchange() sets the flag and returns
  // its old value, so only the first call opens the window.
  if (!std::exchange(opened_, true)) once([this] { openVoting(); }, 20);
}

void CLeaderChange::startVote(Button& sender) {
  if (chosen_.empty()) {
    CSystemTips::create("请选择需要更换占据公会的城池");
    return;
  }
  Value ids;
  for (const auto id : chosen_) ids.push(id);
  pay(sender, "StartWarOpenAct", {{"voteCityIds", ids}}, [this] { ask(); });
}

void CLeaderChange::OnBtnClick(Button& sender) {
  auto& state = ui.bkgPanel.infoPanel.statePanel;
  if (state.Panel_1.admin_btn == &sender) {
    // Picking cities is a step of this window alone: nothing is sent yet, and refresh() never
    // shows Panel_2. A reply that arrives meanwhile leads back to one of the other panels.
    showState(*state.Panel_2);
    showCities(Ticks::Free);
  } else if (state.Panel_2.vote_start_btn == &sender) {
    startVote(sender);
  } else if (state.Panel_3.vote_ing_btn == &sender || state.Panel_4.vote_ing_btn == &sender) {
    openVoting();
  }
}
}  // namespace qel::ui
