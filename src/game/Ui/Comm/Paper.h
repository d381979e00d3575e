#pragma once
#include "game/Tools/ResHelper.h"

/// Colours that can be read on paper, where the bright ones can't.
namespace qel::ui {
inline constexpr Color kEnough{35, 106, 90};
/// How bright a colour looks, up to 255.
inline int brightness(Color c) { return (2 * c.r + 7 * c.g + c.b) / 10; }
inline Color onPaper(Color bright) {
  const int share = brightness(bright) > 150 ? 55 : 70;  // yellow and green need more
  const auto deep = [share](uint8_t part) { return uint8_t(part * share / 100); };
  return {deep(bright.r), deep(bright.g), deep(bright.b)};
}
/// A name in the colour of its quality.
inline Color onPaper(int64_t quality) { return onPaper(resHelper->getFontRgbByEvaluate(quality)); }
}  // namespace qel::ui
