#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/select_country_Layer.h"

namespace qel::ui {
/// Lets the player choose whose ranking he sees, and hands over the country's id; 0 stands for all.
class CCountrySelectLayer : public Screen<PopWndTouchRemove, config::layers::select_country_Layer> {
 public:
  /// `all` tells whether all countries together can be chosen.
  explicit CCountrySelectLayer(std::function<void(int64_t countryId)> chosen, bool all = true);
  void OnBtnClick(Button& sender) override;

 private:
  const std::function<void(int64_t)> chosen_;
};
}  // namespace qel::ui
