/*
 * Loads fonts by name through FreeType and sets texts in lines without drawing them. A `Font`
 * looks up glyphs and widths when first asked and remembers them. `TextLines` turns characters
 * into letters with widths, has them split into lines, and then places each visible glyph. The
 * remembered values change in const methods without a lock, so one font mustn't be used by several
 * threads at once.
 */
#include "engine/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <filesystem>
#include <list>
#include <map>

#include "engine/Files.h"
#include "engine/LineBreak.h"
#include "engine/Log.h"
#include "engine/TextFile.h"
#include "engine/Utf8.h"

namespace {
constexpr const char* kSystemFonts = "/usr/share/fonts";

/// The fonts that had each name, the newest first. Texts keep the one they were set in, so all live as long as the program.
std::map<std::string, std::list<Font>, std::less<>>& fonts() {
  static std::map<std::string, std::list<Font>, std::less<>> all;
  return all;
}

// Each name is tried in the search paths and then among the system's fonts before the next name
// gets its turn. The system's fonts are compared by bare file name, so a name with a folder in it
// can't match there.
std::string findFile(const std::string& names) {
  for (auto name : TextLine::split(names, ',')) {
    if (auto path = Files::fullPath(std::string(name)); !path.empty()) return path;
    std::error_code error;
    for (auto& entry : std::filesystem::recursive_directory_iterator(kSystemFonts, error))
      if (entry.path().filename() == name) return entry.path();
  }
  return "";
}
}  // namespace

FT_LibraryRec_* Font::library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

bool Font::add(const std::string& name, const std::string& file, int face) {
  FT_Face loaded = nullptr;
  const auto path = findFile(file);
  if (path.empty() || FT_New_Face(library(), path.c_str(), face, &loaded) != 0) {
    cclog("error:font:" + file + " not found");
    return false;
  }
  // A list never moves its elements, so references to older fonts of this name stay valid.
  fonts()[name].emplace_front().face_ = loaded;
  return true;
}

const Font& Font::get(std::string_view name) {
  auto& all = fonts();
  // An unknown name gets the font whose name sorts first. With no fonts at all, the empty one
  // gives glyph 0 and width 1 for each character.
  if (auto font = all.find(name); font != all.end()) return font->second.front();
  static const Font none;
  return all.empty() ? none : all.begin()->second.front();
}

uint32_t Font::glyph(char32_t character) const {
  auto [known, fresh] = glyphs_.try_emplace(character);
  if (fresh && face_) known->second = FT_Get_Char_Index(face_, character);
  return known->second;
}

float Font::advance(uint32_t glyph) const {
  auto [known, fresh] = advances_.try_emplace(glyph, 1.f);
  // Unscaled metrics come in font units: 500 of 1000 units for each em give 0.5, or 20 at size 40.
  // A glyph that can't be loaded keeps the width 1.
  if (fresh && face_ && FT_Load_Glyph(face_, glyph, FT_LOAD_NO_SCALE | FT_LOAD_NO_BITMAP) == 0)
    known->second = float(face_->glyph->metrics.horiAdvance) / float(face_->units_per_EM);
  return known->second;
}

TextLines::TextLines(std::string_view text, const TextLook& look, float width, Align align) : look_(look), font_(&Font::get(look.font)) {
  std::vector<Letter> letters;
  letters.reserve(text.size());
  while (const char32_t c = takeCharacter(text)) {
    // Other control characters, such as tabs, are dropped and take no room.
    if (c < ' ' && c != '\n') continue;
    const uint32_t glyph = c == '\n' ? 0 : font_->glyph(c);
    letters.push_back({c, glyph, c == '\n' ? 0 : font_->advance(glyph) * look.size});
  }
  auto starts = lineStarts(letters, width);
  lineCount_ = starts.size();
  // The added end lets the last line be read as `starts[line]` to `starts[line + 1]` like the
  // others.
  starts.push_back(letters.size());
  std::vector<float> widths;
  for (size_t line = 0; line < lineCount_; line++) {
    float sum = 0, seen = 0;  // blanks at the end hang over
    for (size_t i = starts[line]; i < starts[line + 1]; i++) {
      sum += letters[i].advance;
      if (letters[i].character > ' ') seen = sum;
    }
    widths.push_back(seen);
    size_.w = std::max(size_.w, seen);
  }
  // The middle of a Chinese character lies 0.38 of its size above its base line.
  float base = (kLineHeight / 2 + 0.38f) * look.size;
  for (size_t line = 0; line < lineCount_; line++) {
    // Lines are aligned within the widest one, not within `width`. In a text 100 wide, a line of
    // 60 starts at 20 for Middle and at 40 for Right.
    float x = align == Align::Left ? 0 : (size_.w - widths[line]) / (align == Align::Middle ? 2 : 1);
    for (size_t i = starts[line]; i < starts[line + 1]; i++) {
      // Blanks give no glyph but still move the next letter on.
      if (letters[i].character > ' ') glyphs_.push_back({letters[i].glyph, {x, base}});
      x += letters[i].advance;
    }
    base += kLineHeight * look.size;
  }
  size_.h = float(lineCount_) * kLineHeight * look.size;
}
