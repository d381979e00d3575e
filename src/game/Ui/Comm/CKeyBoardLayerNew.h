#pragma once
#include <optional>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/numberKeyLayer.h"

namespace qel::ui {
/// A keypad that hands over the number typed on it.
class CKeyBoardLayerNew : public Screen<PopWndTouchRemove, config::layers::numberKeyLayer> {
 public:
  /// Gets the number; nothing if the display was empty.
  using Typed = std::function<void(std::optional<int64_t> number)>;
  static constexpr size_t kMaxDigits = 10;

  /// Starts with a number and takes one that is up to `leftMaxNum` greater; below 0 there is no limit.
  static std::unique_ptr<CKeyBoardLayerNew> create(int64_t initNum, int64_t leftMaxNum, Typed callbackFuc);
  /// `most` is the greatest number it takes; below 0 there is none.
  CKeyBoardLayerNew(const std::string& start, int64_t most, Typed typed);
  void OnBtnClick(Button& sender) override;

 private:
  void show(std::string digits);
  void finish();

  std::string digits_;
  const int64_t most_;
  const Typed typed_;
};
}  // namespace qel::ui
