#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Shade.h"

namespace qel::ui {
/// A card of two faces that turns over when touched, with a button on its back that counts while held. Whoever makes it places
/// it; nothing in the game does.
class CFlip : public Node {
 public:
  CFlip();

  Ref<Shade> layerF, layerB;
  /// What the button has counted so far, and by how much it went on last.
  static inline int count = 0, step = 0;

 private:
  Ref<Shade> addFace(Color color, const char* picture);
  static void turn(const Ref<Shade>& from, const Ref<Shade>& to);
  static void hold(Button& button, TouchPhase phase);
};
}  // namespace qel::ui
