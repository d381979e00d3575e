#pragma once
#include "game/Ui/UiBase/Layer.h"
#include "layouts/ui/worldMap/WW_OnAirList_Layer.h"

namespace qel::ui {
/// What is shown between the wars: how the last ones ended, how the cities stand, and which of them the player's guild may bid for.
class WarPreview {
 public:
  using Nodes = config::ui::worldMap::WW_OnAirList_Layer::bkgPanel_t::WW_preview_Panel_t;
  /// `told` is called with each answer.
  WarPreview(Layer& owner, const Nodes& nodes, std::function<void()> told) : owner_(owner), ui(nodes), told_(std::move(told)) {}
  void GetCountryWarInfo();

 private:
  void refreshUI(const Value& info);

  Layer& owner_;
  Nodes ui;
  const std::function<void()> told_;
};
}  // namespace qel::ui
