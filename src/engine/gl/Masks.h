#pragma once
#include <cstdint>
#include <vector>

#include "engine/Font.h"
#include "engine/Skin.h"

/// How much of each pixel a shape covers, upper row first. All sizes are in pixels of the window.
struct Mask {
  int width = 0, height = 0;
  std::vector<uint8_t> cover;
  int left = 0, top = 0;  // of a letter: from its base point to the upper left pixel, y up
};

/// The shapes that looks and texts are made of, drawn once and kept in the mask atlas.
namespace masks {
/// The upper left corner of a box, up to the pixel that repeats along its sides. An edge of width 0 means a filled box; `fade` reaches as far
/// out as in.
Mask corner(BoxLook::Shape shape, float radius, float edgeWidth, float fade);
Mask ornament(const Ornament& ornament, float scale);
/// A letter, or the wider shape behind an outlined one; `shift` is the part of a pixel that it stands to the right.
Mask letter(const Font& font, uint32_t glyph, float size, float outline, float shift);
/// Paper: a square of grain and fibres that can be laid side by side.
Mask grain(int size);
}  // namespace masks
