#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/MainCityUI.h"

namespace qel::ui {
/// The main city.
class CMainCity : public Screen<Layer, config::layers::MainCityUI> {
 public:
  CMainCity();
  void enter() override;
};
}  // namespace qel::ui
