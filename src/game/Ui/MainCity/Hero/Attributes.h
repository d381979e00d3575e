#pragma once
#include <string>

#include "engine/Format.h"
#include "game/Tools/ResHelper.h"

namespace qel::ui {
/// A value as players read it: "163.8", or "5%" for one of the type "P".
inline std::string attributeText(double value, std::string_view addType = "A") { return format("%.14g", value) + (addType == "P" ? "%" : ""); }

/// The colour of a quality for a name on paper, where the bright ones can't be read.
inline Color onPaper(int64_t quality) {
  const Color bright = resHelper->getFontRgbByEvaluate(quality);
  const auto deep = [](uint8_t part) { return uint8_t(part * 7 / 10); };
  return {deep(bright.r), deep(bright.g), deep(bright.b)};
}
}  // namespace qel::ui
