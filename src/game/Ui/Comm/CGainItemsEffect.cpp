/*
 * Sends seven copies of a resource's picture from a point to its counter in the header bar, each
 * on its own random curve. The bar is searched for below the parent, and without bar, counter or
 * icon nothing happens, not even the sound.
 */
#include "game/Ui/Comm/CGainItemsEffect.h"

#include <algorithm>
#include <random>

#include "engine/widgets/Image.h"
#include "game/Tools/SoundService.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
namespace {
struct Flight {
  const char *picture, *counter;
  float scale;
  int turned;  // degrees at the start, at most
  float turn;  // and on the way
};
const Flight kFlights[] = {{"comm_resource_tongqian_i.png", "coinPanel", 0.8f, 70, 360},
                           {"comm_resource_mucai_i.png", "woodPanel", 0.8f, 70, 360},
                           {"comm_resource_yuanbao_i.png", "money_btn", 1, 100, 0}};

// Searches depth first, the node itself included, and returns the first bar found or null.
TopBar* barIn(Node& node) {
  if (auto* bar = dynamic_cast<TopBar*>(&node)) return bar;
  for (auto& child : node.children())
    if (auto* bar = barIn(*child)) return bar;
  return nullptr;
}

// Draws whole numbers, both ends included, and takes the bounds in either order.
float random(float from, float to) {
  static std::mt19937 engine{std::random_device{}()};
  return float(std::uniform_int_distribution(int(std::min(from, to)), int(std::max(from, to)))(engine));
}
}  // namespace

void CGainItemsEffect::createSysEffect(Node& parent, Vec2 start, int kind) {
  // Kinds count from 1; one out of range gets the nearest entry, so 0 flies as copper and 7 as
  // ingots.
  const Flight& flight = kFlights[std::clamp(kind, 1, 3) - 1];
  TopBar* bar = barIn(parent);
  Node* counter = bar ? bar->find(flight.counter) : nullptr;
  Node* icon = counter ? counter->child("pic") : nullptr;
  if (!icon) return;
  if (soundLoader) soundLoader->playByKey("effect_coins");
  const Vec2 target = parent.nodeFromWorld(icon->worldBox().middle());
  for (int i = 0; i < 7; i++) {
    const auto picture = parent.add(make<Image>(flight.picture));
    const float turned = random(0, float(flight.turned));
    picture->setPosition(start);
    picture->setScale(flight.scale);
    picture->setRotation(turned);
    const float aside = random(50, 300);
    // From y 100 to 500 the bend lies between 100 and 300: the middle, 300, less up to half the
    // distance. Sideways it leans towards the target.
    const Vec2 bend{start.x + (target.x > start.x ? aside : -aside), (start.y + target.y) / 2 + random(-std::abs(target.y - start.y) / 2, 0)};
    picture->run(act::sequence({act::expoOut(act::curveTo(1.5f, bend, bend, target)), act::removeSelf()}));
    // Ends upright: a coin that starts at 40 degrees turns by 320 to 360, an ingot by -40 to 0.
    picture->run(act::rotateBy(0.9f, flight.turn - turned));
  }
}
}  // namespace qel::ui
