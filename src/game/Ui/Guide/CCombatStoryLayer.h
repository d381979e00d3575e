#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/freshGuide/UI_NPCstory_Layer.h"

namespace qel::ui {
/// The plain way to tell a story of the table Scene: each touch shows the next line. Fights use `guide::story`.
class CCombatStoryLayer : public Screen<Layer, config::ui::freshGuide::UI_NPCstory_Layer> {
 public:
  explicit CCombatStoryLayer(const Value& first);
  bool onTouch(TouchPhase phase, const Touch& touch) override;

 private:
  void show(const Value& line);
  Value next_;
};
}  // namespace qel::ui
