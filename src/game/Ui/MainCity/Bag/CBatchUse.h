#pragma once
#include "game/Data/CBagData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/bag_batchUse_Layer.h"

namespace qel::ui {
class CBag;

/// Uses many of one thing of the bag; begins with all there are.
class CBatchUse : public Screen<PopWnd, config::layers::bag_batchUse_Layer> {
 public:
  CBatchUse(CBag& bag, data::CBagData::Item treasure);
  void OnBtnClick(Button& sender) override;

  // For the keypad
  std::string getInputTextField() const { return std::to_string(number_); }
  void setInputTextField(std::optional<int64_t> number);

 private:
  /// From one to all there are.
  void setNumber(int64_t number);
  CBag& bag_;
  const data::CBagData::Item treasure_;
  int64_t number_ = 0;
};
}  // namespace qel::ui
