#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/ChangeCountryLayer.h"

namespace qel::ui {
class CKingLayer;

/// Moves the king to another country: free the first time, for a token later.
class ChangeCountryLayer : public Screen<PopWndTouchRemove, config::layers::ChangeCountryLayer> {
 public:
  explicit ChangeCountryLayer(CKingLayer& profile);
  void OnBtnClick(Button& sender) override;

 private:
  void choose(size_t index);
  void confirm();
  void change();

  CKingLayer& kinglayer_;
  std::vector<int64_t> countryIdCanBe_;
  int64_t countryId_ = 0;  // the target, 0 for none yet
};
}  // namespace qel::ui
