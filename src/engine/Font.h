#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Skin.h"

enum class Align { Left, Middle, Right };

/// A text set in lines: known sizes without a GPU, drawn by the canvas.
class TextLines {
 public:
  struct Glyph {
    uint32_t id;  // of the font
    Vec2 at;      // of its base point, from the upper left corner, y down
  };
  /// Sets the text; width 0 breaks at "\n" only, otherwise lines also break where a reader of Chinese or Latin expects it.
  TextLines(std::string_view text, const TextLook& look, float width = 0, Align align = Align::Left, float lineGap = 0);
  Size size() const { return size_; }
  size_t lineCount() const { return lineCount_; }
  const TextLook& look() const { return look_; }
  const std::vector<Glyph>& glyphs() const { return glyphs_; }

 private:
  TextLook look_;
  std::vector<Glyph> glyphs_;
  Size size_;
  size_t lineCount_ = 0;
};
