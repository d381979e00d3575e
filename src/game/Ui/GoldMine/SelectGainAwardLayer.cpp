/*
 * Offers the things of a pack as cells and hands the chosen one to the callback. Cells and drops
 * share their index, which select() keeps in chosen_; the window neither sends a request nor
 * closes on the button.
 */
#include "game/Ui/GoldMine/SelectGainAwardLayer.h"

#include "game/Tools/Tools.h"

namespace qel::ui {
SelectGainAwardLayer::SelectGainAwardLayer(int64_t packId, Take take) : drops_(Tools->takeDrokPack(packId)), take_(std::move(take)) {
  for (size_t i = 0; i < drops_.size(); i++) {
    cells_.push_back(ui.bkgPanel.itemListView->append(ui.bkgPanel.itemcell));
    Tools->loadItemAndTips(*cells_[i].item, drops_[i]["dropentId"], drops_[i].num("minValue"));
    cells_[i]->onClick([this, i] { select(i); });
  }
  select(0);
}

/// Only the chosen thing takes touches itself, for its tooltip.
void SelectGainAwardLayer::select(size_t index) {
  chosen_ = index;
  for (size_t i = 0; i < cells_.size(); i++) {
    cells_[i].select_frame->setVisible(i == chosen_);
    cells_[i].item->setTouchEnabled(i == chosen_);
  }
}

void SelectGainAwardLayer::OnBtnClick(Button& sender) {
  // The range check matters for an empty pack, where chosen_ is 0 but there is nothing to take.
  if (ui.bkgPanel.get_item == &sender && chosen_ < drops_.size()) take_(*this, sender, drops_[chosen_]["dropentId"]);
}
}  // namespace qel::ui
