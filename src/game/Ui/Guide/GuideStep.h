#pragma once
#include <optional>
#include <string_view>

#include "engine/Node.h"

namespace qel::ui {
class CTutorialLayer;

/// A hero of the troop who has fallen behind, but not this one; 0 for none.
int64_t weakHero(int64_t besides = 0);

/// What a step of the guide does beyond its row of the table GuideStep. Most only name the control that is to be pressed.
struct GuideStep {
  int id = 0;
  std::string_view lit = {};     // names on the way down to the control, by "/"; "topBar" is the header bar in front
  int resume = 0;                // the step with which the next scene goes on, once the control was pressed
  std::string_view closes = {};  // a screen that goes first
  std::string_view needs = {};   // a screen without which the guide ends here
  bool begins = false;           // a chapter, which counts as done from here on
  bool clears = false;           // the activities of the city's display make room
  int (*instead)() = nullptr;    // the step to show in its place, 0 for none
  Ref<Node> (*find)(Node& scene) = nullptr;  // the control, where names don't tell which
  void (*shown)(CTutorialLayer&) = nullptr;
  void (*pressed)(CTutorialLayer&) = nullptr;  // what a press does in place of the control's own answer

  /// The control that is to be pressed, if it is there.
  Ref<Node> control(Node& scene) const;
  /// The step of that id; an ordinary one where it does nothing special.
  static const GuideStep& of(int id);
  /// The scene to which a step belongs.
  static int sceneOf(int id);
};
}  // namespace qel::ui
