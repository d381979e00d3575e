#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Skin.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;

enum class Align { Left, Middle, Right };

/// A font file at work: how wide letters are, and their outlines for whoever draws them.
class Font {
 public:
  /// Gives a font a name, from a file in the search paths or among the system's fonts, or from the first of several, as in "a.ttf,b.ttf";
  /// false and a log line if it can't be used.
  static bool add(const std::string& name, const std::string& file, int face = 0);
  /// The font of that name; another one when there is none.
  static const Font& get(std::string_view name);

  /// The font library, for those who draw with it.
  static FT_LibraryRec_* library();

  uint32_t glyph(char32_t character) const;
  /// How far the next letter stands from this one, as a share of the font's size.
  float advance(uint32_t glyph) const;
  /// The font library's face; nothing when no font was found.
  FT_FaceRec_* face() const { return face_; }

 private:
  FT_FaceRec_* face_ = nullptr;
  mutable std::unordered_map<char32_t, uint32_t> glyphs_;
  mutable std::unordered_map<uint32_t, float> advances_;
};

/// A text set in lines: known sizes without a GPU, drawn by the canvas.
class TextLines {
 public:
  struct Glyph {
    uint32_t id;  // of the font
    Vec2 at;      // of its base point, from the upper left corner, y down
  };
  /// Sets the text; width 0 breaks at "\n" only, otherwise lines also break where a reader of Chinese or Latin expects it.
  TextLines(std::string_view text, const TextLook& look, float width = 0, Align align = Align::Left);
  Size size() const { return size_; }
  size_t lineCount() const { return lineCount_; }
  const TextLook& look() const { return look_; }
  const Font& font() const { return *font_; }
  const std::vector<Glyph>& glyphs() const { return glyphs_; }
  /// What the canvas notes for the next time.
  mutable std::shared_ptr<void> drawn;

  /// The height of one line, as a share of the font's size.
  static constexpr float kLineHeight = 1.3f;

 private:
  TextLook look_;
  const Font* font_;
  std::vector<Glyph> glyphs_;
  Size size_;
  size_t lineCount_ = 0;
};
