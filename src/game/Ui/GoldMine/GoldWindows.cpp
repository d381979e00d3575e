/*
 * Places a panel near a touch and keeps it on the screen.
 */
#include "game/Ui/GoldMine/GoldWindows.h"

#include "engine/Director.h"
#include "engine/LayoutBox.h"

namespace qel::ui {
void goldWindows::placeAt(Node& panel, Vec2 at) {
  arrange(*panel.parent());
  const Size screen = Director::get().visibleSize(), half{panel.size().w / 2, panel.size().h / 2};
  // On a width of 800 a panel 200 wide, wanted at 750, is put at 700. If it is larger than the
  // screen, the lower bound wins.
  const auto within = [](float at, float half, float size) { return std::max(half, std::min(at, size - half)); };
  panel.setPosition({within(at.x, half.w, screen.w), within(at.y, half.h, screen.h)});
}

void goldWindows::besideTouch(Node& panel, Vec2 touch) {
  constexpr float kAside = 120, kUp = 170;
  const Size screen = Director::get().visibleSize();
  // With a room of 120 on 800, a touch at 50 gives 170, one at 750 gives 630, and 400 stays.
  const auto drawnIn = [](float at, float room, float size) { return at < room ? at + room : at > size - room ? at - room : at; };
  placeAt(panel, {drawnIn(touch.x, kAside, screen.w), drawnIn(touch.y, kUp, screen.h)});
}
}  // namespace qel::ui
