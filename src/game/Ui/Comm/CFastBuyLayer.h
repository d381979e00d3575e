#pragma once
#include "game/Ui/Comm/FastBuyWindow.h"
#include "layouts/ui/common/fastBuyLayer.h"

namespace qel::ui {
/// Buys any number of a missing item on the spot.
class CFastBuyLayer : public FastBuyWindow<config::ui::common::fastBuyLayer> {
 public:
  /// Opens on the running scene.
  static Ref<CFastBuyLayer> create(int64_t entId, Bought callback = {});
  CFastBuyLayer(int64_t entId, Bought callback);
  void OnBtnClick(Button& sender) override;

 private:
  /// Sets the count as near to that as the limits allow.
  void setCount(int64_t count);
  void openKeypad();
  int64_t count_ = 1;
};
}  // namespace qel::ui
