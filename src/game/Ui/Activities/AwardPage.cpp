/*
 * Draws the awards that a derived page reads from its record, and claims them. enter() fetches the
 * record if view() names a request, and show() then sorts the steps, fills the rows and notes the
 * award ids in order_. A press finds its row, takes the id from order_ and sends what claim()
 * returns; claimed() then redraws and passes the new status on.
 */
#include "game/Ui/Activities/AwardPage.h"

#include <algorithm>

#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
// A page without parts still counts as one, part 0, so its steps and red point are worked out the
// same way. Buttons beyond the given parts are hidden.
AwardPage::AwardPage(ActivityWindow& window, const std::vector<std::string>& parts)
    : window_(window), parts_(std::max(1, int(parts.size()))), rows_(ui.infoListView, ui.infoListView_cell) {
  ui.pagePanel->setVisible(!parts.empty());
  for (size_t i = 0; i < 3; i++) {
    auto& button = ui.pagePanel.btn(int(i) + 1);
    button->setVisible(i < parts.size());
    if (i < parts.size()) button.title->setText(parts[i]);
    button->onClick([this, i] {
      choosePart(int(i));
      show(true);
    });
  }
  choosePart(0);
  eachDay([this] { enter(); });
  registerCmd("VipEvent", [this] { enter(); });
}

void AwardPage::enter() {
  const auto [request, body] = view();
  const auto draw = [this] { show(true); };
  if (request.empty()) draw();
  else sendProtocol(request, body, MessageHandler(draw, draw));  // refused, it shows what is known
}

void AwardPage::choosePart(int part) {
  part_ = part;
  chooseTab(std::vector{ui.pagePanel.btn(1), ui.pagePanel.btn(2), ui.pagePanel.btn(3)}, size_t(part));
}

// A locked step doesn't count although its state is Ready, just as its button stays disabled in
// fill().
bool AwardPage::waits(int part) const {
  const auto all = steps(part);
  return std::any_of(all.begin(), all.end(), [](auto& step) { return step.state == AwardState::Ready && !step.locked; });
}

void AwardPage::show(bool sort) {
  auto all = steps(part_);
  const auto key = [&](const Step& step) {
    // The row where the award stood at the last drawing. With order_ 7, 3, 5 the award 3 gets
    // place 1, and an unknown one gets 3, behind the rest.
    const long place = std::find(order_.begin(), order_.end(), step.id) - order_.begin();
    // When sorting, higher states come first because of the minus; otherwise the former places are
    // kept. The id decides between equals, so the order is the same at each drawing.
    return std::tuple(sort ? -long(step.state) : place, step.id);
  };
  std::sort(all.begin(), all.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
  // Emptied only after the sort, whose keys read the old places.
  order_.clear();
  for (auto& step : all) order_.push_back(step.id);
  rows_.fill(all.size(), [&](auto& row, size_t i) { fill(row, all[i]); });
  if (sort) ui.infoListView->jumpTo(0);
  ui.none_tip->setVisible(all.empty());
  // Parts that aren't shown get their red points too, so the player sees where else something
  // waits.
  for (int part = 0; part < parts_; part++) ui.pagePanel.btn(part + 1).redpoint->setVisible(waits(part));
  showTop();
}

void AwardPage::fill(const config::parts::awardRow& row, const Step& step) {
  showAward(row, step.title, step.awards, step.state, leads());
  row.num->setVisible(!step.progress.empty());
  row.num->setText(step.progress);
  for (const Ref<Node>& cell : {Ref<Node>(row.btn1), Ref<Node>(row.btn2), Ref<Node>(row.btn3), Ref<Node>(row.btn4)})
    setGlow(*cell, cell->visible() && shines(step));
  const bool open = step.state == AwardState::Ready && !step.locked;
  row.get_btn->setEnabled(open);
  row.get_btn.title->setText(step.state == AwardState::NotYet ? "未达成" : "领取");
  setButtonGlow(*row.get_btn, open);
}

void AwardPage::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < rows_.size(); i++) {
    if (rows_[i].goto_btn == &sender) return go();
    if (rows_[i].get_btn != &sender) continue;
    // Row i belongs to order_[i], as show() filled both from the same sorted steps.
    const auto [request, body] = claim(part_, order_[i]);
    pay(sender, request, body, [this] { claimed(); });
  }
}

void AwardPage::claimed() {
  // No new sorting here: the claimed row stays where the player pressed it, and moves only at the
  // next sorted drawing.
  show(false);
  // Has to precede tellActivities(), whose listeners read the status that is set here.
  settle();
  tellActivities();
}

void AwardPage::fact(int place, const std::string& caption, int64_t number) {
  auto& shown = ui.topPanel.fact(place);
  shown->setVisible(true);
  shown.title->setText(caption);
  shown.num->setText(std::to_string(number));
}

void AwardPage::showEnd(int64_t endDttm) {
  ui.topPanel.CD_time->setVisible(true);
  countDown(*ui.topPanel.CD_time, endDttm, {}, [](double seconds) { return "剩余 " + timeLeft::words(seconds); });
}

void AwardPage::offer(const std::string& title, std::function<void()> press) {
  auto& button = ui.topPanel.main_btn;
  button->setVisible(true);
  button.title->setText(title);
  button->onClick(std::move(press));
}

void AwardPage::goToRecharge() { goOnTo(window_, "Recharge"); }
}  // namespace qel::ui
