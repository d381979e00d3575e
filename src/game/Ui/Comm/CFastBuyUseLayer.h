#pragma once
#include "game/Ui/Comm/FastBuyWindow.h"
#include "layouts/ui/common/fastBuyLayer_1.h"

namespace qel::ui {
/// Buys one of an item and uses it at once.
class CFastBuyUseLayer : public FastBuyWindow<config::ui::common::fastBuyLayer_1> {
 public:
  /// Opens on the running scene.
  static Ref<CFastBuyUseLayer> create(int64_t entId, Bought callback = {});
  CFastBuyUseLayer(int64_t entId, Bought callback) : FastBuyWindow(entId, std::move(callback)) {}
  void OnBtnClick(Button& sender) override;
};
}  // namespace qel::ui
