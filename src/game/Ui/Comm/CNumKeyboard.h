#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/numberKeyLayer.h"

namespace qel::ui {
/// The quick purchase's keypad: a number, refused with a text while it is above one of the limits.
class CNumKeyboard : public Screen<PopWnd, config::ui::common::numberKeyLayer> {
 public:
  struct Limit {
    int64_t value;
    std::string tips;
  };
  static constexpr size_t MaxBits = 10;

  static std::unique_ptr<CNumKeyboard> createLayer(int64_t value, std::vector<Limit> limits, std::function<void(int64_t)> finishCb);
  CNumKeyboard(int64_t value, std::vector<Limit> limits, std::function<void(int64_t)> finishCb);
  void OnBtnClick(Button& sender) override;

 private:
  void setValue(int64_t value);
  void finish();

  int64_t value_ = 0;
  const std::vector<Limit> limits_;
  const std::function<void(int64_t)> finishCb_;
};
}  // namespace qel::ui
