#pragma once
#include "game/Tools/ResHelper.h"

/// Colours that can be read on paper, where the bright ones can't.
namespace qel::ui {
inline constexpr Color kEnough{35, 106, 90};
/// A name in the colour of its quality.
inline Color onPaper(int64_t quality) {
  const Color bright = resHelper->getFontRgbByEvaluate(quality);
  const auto deep = [](uint8_t part) { return uint8_t(part * 7 / 10); };
  return {deep(bright.r), deep(bright.g), deep(bright.b)};
}
}  // namespace qel::ui
