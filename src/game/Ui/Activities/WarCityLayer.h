#pragma once
#include "game/Ui/Activities/ActivityWindow.h"
#include "layouts/layers/activities_3.h"

namespace qel::ui {
/// The cities that the officials have opened to other guilds, with the three guilds that lead in each.
class WarCityLayer : public Screen<Layer, config::layers::activities_3> {
 public:
  explicit WarCityLayer(ActivityWindow& window);
  void enter() override;

 private:
  void refresh(const Value& view);
  void addCity(const Value& city);
};
}  // namespace qel::ui
