#pragma once
#include <optional>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/touch_Layer.h"

namespace qel::ui {
/// A mark that shrinks away where something was touched.
class CTouchAniLayer : public Screen<Layer, config::ui::common::touch_Layer> {
 public:
  /// Shows it at a point of the parent; an action for its panel takes the place of the shrinking and of its end.
  static Ref<CTouchAniLayer> create(Node& parent, Vec2 at, std::optional<Action> action = {});
  CTouchAniLayer(Vec2 at, std::optional<Action> action);
};
}  // namespace qel::ui
