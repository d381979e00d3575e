#pragma once
#include "game/Tools/ResHelper.h"

/// Colours that can be read on paper, where the bright ones can't.
namespace qel::ui {
inline constexpr Color kEnough{35, 106, 90};
inline Color onPaper(Color bright) {
  const auto deep = [](uint8_t part) { return uint8_t(part * 7 / 10); };
  return {deep(bright.r), deep(bright.g), deep(bright.b)};
}
/// A name in the colour of its quality.
inline Color onPaper(int64_t quality) { return onPaper(resHelper->getFontRgbByEvaluate(quality)); }
}  // namespace qel::ui
