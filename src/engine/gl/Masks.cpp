/*
 * Draws shapes on the CPU as masks of one coverage byte a pixel. Corners come from a signed
 * distance to the edge, letters and filled areas from FreeType, strokes from the distance to their
 * middle line, and grain from a fixed sequence of pseudo-random numbers. Where parts of an
 * ornament overlap, the larger coverage wins, so their order doesn't matter.
 */
#include "engine/gl/Masks.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>

namespace {
uint8_t toCover(float share) { return uint8_t(std::lround(std::clamp(share, 0.f, 1.f) * 255)); }

/// How far outside of the box a point is, by its distances from the two edges that meet in the corner.
float outside(BoxLook::Shape shape, float radius, float x, float y) {
  // The result is negative inside. With radius 10, the point (2, 2) gives hypot(8, 8) - 10, about
  // 1.3 outside; (12, 3) gives -3, its distance from the nearer edge.
  const float beyondX = radius - x, beyondY = radius - y;
  if (shape == BoxLook::Shape::Round) return std::min(std::max(beyondX, beyondY), 0.f) + std::hypot(std::max(beyondX, 0.f), std::max(beyondY, 0.f)) - radius;
  const float box = -std::min(x, y);
  // Hollow cuts a circle around the corner point out of the box; otherwise the corner is cut along
  // x + y = radius, and the factor turns that sum into a distance at right angles.
  return std::max(box, shape == BoxLook::Shape::Hollow ? radius - std::hypot(x, y) : (radius - x - y) * float(M_SQRT1_2));
}

float smoothStep(float t) {
  t = std::clamp(t, 0.f, 1.f);
  return t * t * (3 - 2 * t);
}

/// Adds what the font library drew.
void add(Mask& mask, const FT_Bitmap& bitmap) {
  // The bitmap must be at least as large as the mask; its rows may be longer, hence `pitch`.
  for (int y = 0; y < mask.height; y++)
    for (int x = 0; x < mask.width; x++) {
      auto& cover = mask.cover[size_t(y * mask.width + x)];
      cover = std::max(cover, bitmap.buffer[y * bitmap.pitch + x]);
    }
}

void fillArea(Mask& mask, const std::vector<Ornament::Point>& area, float scale) {
  FT_Outline outline;
  if (FT_Outline_New(Font::library(), unsigned(area.size()), 1, &outline)) return;
  for (size_t i = 0; i < area.size(); i++) {
    // FreeType counts in 64ths of a pixel: 1.5 becomes 96.
    outline.points[i] = {FT_Pos(area[i].at.x * scale * 64), FT_Pos(area[i].at.y * scale * 64)};
    outline.tags[i] = FT_CURVE_TAG_ON;
  }
  outline.contours[0] = short(area.size() - 1);
  // Each area gets its own buffer, so that `add` can merge it by maximum. The positive pitch puts
  // the top row first, though y goes up in the outline.
  std::vector<uint8_t> pixels(mask.cover.size());
  FT_Bitmap bitmap{};
  bitmap.rows = unsigned(mask.height);
  bitmap.width = unsigned(mask.width);
  bitmap.pitch = mask.width;
  bitmap.buffer = pixels.data();
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  if (FT_Outline_Get_Bitmap(Font::library(), &outline, &bitmap) == 0) add(mask, bitmap);
  FT_Outline_Done(Font::library(), &outline);
}

void drawStroke(Mask& mask, const Ornament::Point& a, const Ornament::Point& b, float scale) {
  const Vec2 from = a.at * scale, along = b.at * scale - from;
  // Half the wider end, and a pixel more for the soft rim.
  const float length2 = along.x * along.x + along.y * along.y, reach = std::max(a.width, b.width) * scale / 2 + 1;
  const auto clampTo = [](float v, int most) { return std::clamp(int(v), 0, most); };
  const int left = clampTo(std::min(from.x, from.x + along.x) - reach, mask.width), right = clampTo(std::max(from.x, from.x + along.x) + reach + 1, mask.width);
  const int low = clampTo(std::min(from.y, from.y + along.y) - reach, mask.height), high = clampTo(std::max(from.y, from.y + along.y) + reach + 1, mask.height);
  for (int y = low; y < high; y++)
    for (int x = left; x < right; x++) {
      const Vec2 p = Vec2{float(x) + 0.5f, float(y) + 0.5f} - from;
      // The nearest point of the line, 0 to 1 along it; a stroke without length becomes a dot.
      const float t = length2 > 0 ? std::clamp((p.x * along.x + p.y * along.y) / length2, 0.f, 1.f) : 0;
      const float width = (a.width + (b.width - a.width) * t) * scale;
      auto& cover = mask.cover[size_t((mask.height - 1 - y) * mask.width + x)];
      // A width of 4 covers fully up to 1.5 from the middle, half at 2 and nothing from 2.5. Below
      // one pixel the stroke gets fainter too: 0.5 gives 0.375 at its middle.
      cover = std::max(cover, toCover(std::min(width, 1.f) * (width / 2 + 0.5f - (p - along * t).length())));
    }
}
}  // namespace

Mask masks::corner(BoxLook::Shape shape, float radius, float edgeWidth, float fade) {
  // `out` leaves room for the fade outside of the box. Radius 4, edge 2 and fade 3 give 3 + 5 + 2
  // = 10 pixels.
  const int out = int(std::ceil(fade)), size = out + int(std::ceil(std::max(radius, edgeWidth + fade))) + 2;
  Mask mask{size, size, {}};
  for (int y = 0; y < size; y++)
    for (int x = 0; x < size; x++) {
      const float d = outside(shape, radius, float(x - out) + 0.5f, float(y - out) + 0.5f);
      // How much of the pixel lies inside of an edge, a soft one or a sharp one
      const auto inside = [fade](float beyond) { return fade > 0 ? 1 - smoothStep((beyond / fade + 1) / 2) : std::clamp(0.5f - beyond, 0.f, 1.f); };
      // A soft edge glows around the middle of its line, where `inside(0)` is a half, hence the
      // doubling. A sharp one is the shape less the same shape shrunk by the edge's width: for
      // width 2, d = -1 gives 1 - 0 and d = -3 gives 1 - 1.
      mask.cover.push_back(
          toCover(edgeWidth > 0 && fade > 0 ? 2 * inside(std::abs(d + edgeWidth / 2)) : inside(d) - (edgeWidth > 0 ? inside(d + edgeWidth) : 0)));
    }
  return mask;
}

Mask masks::ornament(const Ornament& ornament, float scale) {
  Mask mask{std::max(1, int(std::lround(ornament.size.w * scale))), std::max(1, int(std::lround(ornament.size.h * scale))), {}};
  mask.cover.resize(size_t(mask.width) * size_t(mask.height));
  for (auto& area : ornament.areas) fillArea(mask, area, scale);
  for (auto& stroke : ornament.strokes)
    for (size_t i = 0; i + 1 < stroke.size(); i++) drawStroke(mask, stroke[i], stroke[i + 1], scale);
  return mask;
}

Mask masks::letter(const Font& font, uint32_t glyph, float size, float outline, float shift) {
  Mask mask;
  FT_Face face = font.face();
  FT_Glyph shape = nullptr;
  // At 72 dpi a point is a pixel. The size stays set on the font's face, so it is set anew for
  // each letter. Any failure gives an empty mask.
  if (!face || FT_Set_Char_Size(face, 0, FT_F26Dot6(size * 64), 72, 72) != 0 || FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0 ||
      FT_Get_Glyph(face->glyph, &shape) != 0)
    return mask;
  if (FT_Stroker stroker = nullptr; outline > 0 && FT_Stroker_New(Font::library(), &stroker) == 0) {
    FT_Stroker_Set(stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // Swaps the glyph for its outer border, grown by `outline` pixels, and frees the old one.
    FT_Glyph_StrokeBorder(&shape, stroker, false, true);
    FT_Stroker_Done(stroker);
  }
  FT_Vector origin{FT_Pos(shift * 64), 0};
  // On success this frees the outline and puts the bitmap into `shape`; on failure `shape` stays
  // as it was. Either way one `FT_Done_Glyph` is right.
  if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, &origin, true) == 0) {
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
    mask = {int(drawn->bitmap.width), int(drawn->bitmap.rows), {}, drawn->left, drawn->top};
    mask.cover.resize(size_t(mask.width) * size_t(mask.height));
    add(mask, drawn->bitmap);
  }
  FT_Done_Glyph(shape);
  return mask;
}

Mask masks::grain(int size) {
  Mask mask{size, size, std::vector<uint8_t>(size_t(size) * size_t(size))};
  // The fixed seed makes the same grain every time; another order of the calls to `random` would
  // change it.
  uint32_t seed = 1;
  const auto random = [&seed](int below) {
    seed = seed * 1664525 + 1013904223;
    return int((seed >> 8) % uint32_t(below));
  };
  // Wraps around the borders, so that the grain can be tiled without seams. Fibres take at most 49
  // steps of up to one pixel, so the index can't turn negative if `size` is at least 49.
  const auto spot = [&](int x, int y) -> uint8_t& { return mask.cover[size_t((y + size) % size * size + (x + size) % size)]; };
  for (auto& cover : mask.cover) cover = uint8_t(random(90));
  for (int fibre = 0; fibre < size / 3; fibre++) {
    float x = float(random(size)), y = float(random(size)), turn = float(random(628)) / 100;
    const int length = 10 + random(40), strength = 20 + random(80);
    for (int step = 0; step < length; step++, turn += float(random(41) - 20) / 100) {
      // Halving the vertical step makes the fibres lie rather flat.
      auto& cover = spot(int(x += std::cos(turn)), int(y += std::sin(turn) * 0.5f));
      cover = uint8_t(std::min(255, cover + strength));
    }
  }
  return mask;
}
