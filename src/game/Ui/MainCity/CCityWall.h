#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/CityWall.h"

namespace qel::ui {
/// The city wall's level and how far the next one is.
class CCityWall : public Screen<PopWnd, config::layers::CityWall> {
 public:
  CCityWall();
};
}  // namespace qel::ui
