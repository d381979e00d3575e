/*
 * Fills a popup with awards and fits its box to them. The constructor sets the title and hands the
 * awards to `show`, which rebuilds the list and may be called again with others. The line of text,
 * mark and button below the list are switched on apart from that.
 */
#include "game/Ui/Comm/GiftList.h"

#include <algorithm>

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Gains.h"

namespace qel::ui {
GiftList::GiftList(const Awards& awards, const std::string& title) {
  setTitle(title);
  show(awards);
}

void GiftList::show(const Awards& awards) {
  auto& panel = ui.bkgPanel;
  auto& well = panel.well;
  well.ListView->clear();
  for (auto& award : awards) Tools->loadItemAndTips(*well.ListView->append(well.ListViewcell).item1, award.entId, award.count);
  // The window grows to three lines of five; less than a line stands in its middle, and without things there is no box.
  constexpr size_t kLine = 5;
  // Rounds up to whole lines: 7 awards give 2 lines of 5 columns, 3 give 1 line of 3, and 16 or
  // more stay at 3 lines.
  const size_t lines = std::min<size_t>((awards.size() + kLine - 1) / kLine, 3), columns = std::clamp<size_t>(awards.size(), 1, kLine);
  const auto cell = well.ListViewcell->size();
  const float gap = well.ListView->margin(), height = lines ? (cell.h + gap) * float(lines) + 2 * gap : 0;
  well->setVisible(lines > 0);
  // Must come before the well is resized: the panel changes by the difference to the well's old
  // height, so repeated calls don't add up.
  panel->setSize({panel->size().w, panel->size().h + height - well->size().h});
  well->setSize({(cell.w + gap) * float(columns) + 2 * gap, height});
  well.ListView->setColumns(int(columns));
  offersGains(*this);
}

void GiftList::tell(const std::string& text) {
  ui.bkgPanel.get_tip->setText(text);
  ui.bkgPanel.get_tip->setVisible(true);
}

void GiftList::showTaken() {
  ui.bkgPanel.got_frame->setVisible(true);
  ui.bkgPanel.get_item->setVisible(false);
}

void GiftList::offer(const std::string& text, std::function<void(Button&)> press) {
  auto& button = ui.bkgPanel.get_item;
  button->setVisible(true);
  button.title->setText(text);
  button->onClick([this, press = std::move(press)] { press ? press(*ui.bkgPanel.get_item) : remove(); });
}
}  // namespace qel::ui
