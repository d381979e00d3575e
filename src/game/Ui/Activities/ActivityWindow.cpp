/*
 * Builds the tabs of an activity window and swaps the page below them. The order is settled once,
 * in showTabs(); later status events only switch red points on and off, so tabs don't move under
 * the player. Leaving the window sends those events again for whoever else shows the statuses.
 */
#include "game/Ui/Activities/ActivityWindow.h"

#include <algorithm>

#include "game/Logic/Logic.h"
#include "game/Tools/GameTime.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
int64_t endOfWeek(int64_t begin) {
  constexpr int64_t kDay = 86400000;
  return GameTime(begin).midnight() + 6 * kDay;
}

void tellActivities() {
  eventManager->sendEvent("ActiveStatusEventMessge", Logic->getActiviStatus());
  eventManager->sendEvent("CashStatusEventMessge");
}

ActivityWindow::ActivityWindow(const std::string& title) {
  ui.bkgPanel.titlePanel.title->setText(title);
  listen("ActiveStatusEventMessge", [this] { checkRedPoints(); });
}

void ActivityWindow::exit() { tellActivities(); }

void ActivityWindow::showTabs(std::vector<ActivityTab> tabs) {
  std::erase_if(tabs, [](auto& tab) { return tab.there && !tab.there(); });
  // False sorts before true, hence the negation: if tabs 2 and 3 of three wait, the order is 2, 3,
  // 1.
  const auto key = [](const ActivityTab& tab) { return std::pair(!(tab.waits && tab.waits()), tab.number); };
  std::sort(tabs.begin(), tabs.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
  auto& panel = ui.bkgPanel.tagPanel;
  for (auto& tab : tabs) {
    tabs_.push_back({tab, panel.tagListView->append(panel.tagListView_cell)});
    tabs_.back().cell.title->setText(tab.title);
    // The index is captured, not a reference, because tabs_ may move its elements as it grows.
    tabs_.back().cell->onClick([this, index = tabs_.size() - 1] { choose(index); });
  }
  checkRedPoints();
  ui.bkgPanel.pagePanel.none_tip->setVisible(tabs_.empty());
  if (!tabs_.empty()) choose(0);
}

void ActivityWindow::choose(size_t index) {
  std::vector<Ref<Button>> cells;
  for (auto& tab : tabs_) cells.push_back(tab.cell);
  chooseTab(cells, index);
  // There is no page yet at the first choice.
  if (page_) page_->remove();
  page_ = ui.bkgPanel.pagePanel->add(tabs_[index].activity.make(*this));
}

void ActivityWindow::checkRedPoints() {
  for (auto& tab : tabs_) tab.cell.redPoint->setVisible(tab.activity.waits && tab.activity.waits());
}
}  // namespace qel::ui
