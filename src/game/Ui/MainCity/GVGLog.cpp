/*
 * Writes the events of a city into a list by startTime, one row each, and then moves the list to
 * its end.
 */
#include "game/Ui/MainCity/GVGLog.h"

#include "game/Tools/TimeTexts.h"
#include "game/Ui/Comm/ColorText.h"

namespace qel::ui {
CGVGLog::CGVGLog(std::vector<std::shared_ptr<data::CCityEvent>> cityEvents) {
  // Events with the same startTime keep the order they came in.
  std::stable_sort(cityEvents.begin(), cityEvents.end(), [](auto& a, auto& b) { return a->startTime < b->startTime; });
  for (auto& event : cityEvents) {
    const auto row = ui.logPanel.logListView->append(ui.logPanel.logListViewcell);
    row.time->setText(TimeTexts::date("%H:%M:%S", double(event->startTime / 1000)));
    ColorText::create(*row.info)->setString(event->context);
  }
  doLater(10, [this] { ui.logPanel.logListView->jumpTo(100); });
}
}  // namespace qel::ui
