/*
 * Launches a comment beyond the right edge and has the feed remember where each lane's last one
 * ends.
 */
#include "game/Ui/Comm/textBarrage.h"

#include "engine/widgets/Text.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
namespace {
constexpr float kSpeed = 100, kLaneHeight = 100;
constexpr Color kYellow{255, 255, 0}, kWhite{255, 255, 255}, kOutline{110, 110, 110};
}  // namespace

Ref<textBarrage> textBarrage::create(BarrageFeed& feed, const Options& options) {
  const auto comment = options.parent->add(make<textBarrage>(), Level::Notice);
  const auto words = comment->add(make<Text>(options.content, "light"));
  words->setFontSize(options.size);
  words->setTextColor(options.color ? *options.color : Tools->random(1, 4) < 4 ? kYellow : kWhite);
  words->setOutline(kOutline, 1);
  words->setShadow({0, 0, 0});  // to be read on any ground
  words->setAnchor({0, 0.5f});

  const int lane = Tools->random(3, 5);
  // With offset 90 and width 200 the lane's end becomes 290, and the next comment starts there or
  // further out. Equal speed keeps them apart.
  const float offset = std::max(20.f * float(Tools->random(1, 5)) + 50, feed.getBarrageLastInitPosOfHeight(lane).value_or(0));
  // Measured after the font size is set, since the width depends on it.
  const float width = words->size().w, edge = options.parent->size().w;
  feed.setBarrageLastInitPosOfHeight(lane, offset + width);
  comment->setPosition({edge + offset, float(lane) * kLaneHeight});

  // On a parent 960 wide this is 960 + 200 + 90 = 1250, or 12.5 seconds, and ends at x -200 with
  // the text just outside. The feed must outlive the flight.
  const float distance = edge + width + offset;
  comment->run(
      act::sequence({act::moveBy(distance / kSpeed, {-distance, 0}), act::call([&feed, id = options.id] { feed.baDisCached(id, true); }), act::removeSelf()}));
  return comment;
}
}  // namespace qel::ui
