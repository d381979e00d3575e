#include "game/Ui/Comm/GiftList.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Gains.h"

namespace qel::ui {
GiftList::GiftList(const Awards& awards, const std::string& title) {
  setTitle(title);
  show(awards);
}

void GiftList::show(const Awards& awards) {
  auto& panel = ui.bkgPanel;
  panel.ListView->clear();
  for (auto& award : awards) Tools->loadItemAndTips(*panel.ListView->append(panel.ListViewcell).item1, award.entId, award.count);
  tellsGains(*this);
}

void GiftList::tell(const std::string& text) {
  ui.bkgPanel.get_tip->setText(text);
  ui.bkgPanel.get_tip->setVisible(true);
}

void GiftList::showTaken() {
  ui.bkgPanel.got_frame->setVisible(true);
  ui.bkgPanel.get_item->setVisible(false);
  tellsGains(*this);
}

void GiftList::offer(const std::string& text, std::function<void(Button&)> press) {
  auto& button = ui.bkgPanel.get_item;
  button->setVisible(true);
  button.title->setText(text);
  button->onClick([this, press = std::move(press)] { press ? press(*ui.bkgPanel.get_item) : remove(); });
}
}  // namespace qel::ui
