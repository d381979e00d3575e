#pragma once
#include "engine/Node.h"

namespace qel::ui {
/// The spark where the player touches the screen. Each touch has its own.
class CTouchFrameAni {
 public:
  explicit CTouchFrameAni(Node& parent) : parent_(&parent) {}
  /// Shows it at a point of the parent.
  void show(Vec2 at);

 private:
  Ref<Node> parent_;
};
}  // namespace qel::ui
