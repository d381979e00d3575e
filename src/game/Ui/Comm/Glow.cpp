/*
 * Hangs animations on nodes as children. `setEffect` keeps no record of its own: a named child
 * tells whether the effect is playing, so repeated calls with the same `on` change nothing.
 */
#include "game/Ui/Comm/Glow.h"

#include "engine/Frames.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Tools/NodeTools.h"

namespace qel::ui {
void setEffect(Node& place, bool on, const std::string& effect, const std::string& animation, float scale) {
  // Only the animation makes the name, so effects that share one, such as "fire", count as the
  // same on a node.
  const std::string name = "effect:" + animation;
  Node* playing = place.child(name);
  if (playing && !on) playing->remove();
  if (playing || !on) return;
  const auto added = place.add(NodeTools::getAnimation(effect + ".json", effect + ".atlas", animation), 1, name);
  added->setPositionFraction({0.5f, 0.5f});
  added->setScale(scale);
}

void setButtonGlow(Node& button, bool on, const std::string& effect) {
  constexpr Size kDrawn{140, 52};
  setEffect(button, on, effect, "fire");
  // Set at each call, also when the lights already play: a button of 210 by 52 stretches them by
  // 1.5 and 1.
  if (Node* lights = button.child("effect:fire")) lights->setScale(button.size().w / kDrawn.w, button.size().h / kDrawn.h);
}

void addEffectBehind(Node& button, const std::string& effect, const std::string& animation) {
  button.add(NodeTools::getAnimation(effect + ".json", effect + ".atlas", animation), -1)->setPositionFraction({0.5f, 0.5f});
}

void shine(Node& light, float size) {
  if (!frames::loaded("hero_card_frames")) frames::load("hero_card_frames");  // has the picture of the rays
  // Ends an earlier endless turn, so that calling again doesn't add a second one.
  light.stopActions();
  light.setScale(size / 2);
  light.run(act::sequence({act::scaleTo(0.2f, size), act::forever(act::rotateBy(4, 360))}));
}

void setGlow(Node& cell, bool on, float scale) { setEffect(cell, on, "effect_plist/UI_huanraoguang", "fire", scale); }
}  // namespace qel::ui
