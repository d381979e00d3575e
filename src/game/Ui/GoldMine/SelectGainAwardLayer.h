#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/choose_item_Layer.h"

namespace qel::ui {
/// Lets the player take one of the things of a pack. The first is chosen until he taps another; a touch on the chosen one tells
/// about it.
class SelectGainAwardLayer : public Screen<PopWndTouchRemove, config::ui::common::choose_item_Layer> {
 public:
  /// Called by the button with the thing chosen; who opened the window sends the request and ends it.
  using Take = std::function<void(SelectGainAwardLayer& window, Button& button, const Value& entId)>;
  SelectGainAwardLayer(int64_t packId, Take take);
  void OnBtnClick(Button& sender) override;

 private:
  void select(size_t index);
  std::vector<Row> drops_;
  size_t chosen_ = 0;
  std::vector<decltype(ui.bkgPanel.itemcell)> cells_;
  const Take take_;
};
}  // namespace qel::ui
