#include "engine/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Utf8.h"

namespace {
constexpr const char* kSystemFonts = "/usr/share/fonts";

std::map<std::string, Font, std::less<>>& fonts() {
  static std::map<std::string, Font, std::less<>> all;
  return all;
}

std::string findFile(const std::string& name) {
  if (auto path = Files::fullPath(name); !path.empty()) return path;
  std::error_code error;
  for (auto& entry : std::filesystem::recursive_directory_iterator(kSystemFonts, error))
    if (entry.path().filename() == name) return entry.path();
  return "";
}

bool isIn(const char32_t* set, char32_t c) { return std::u32string_view(set).find(c) != std::u32string_view::npos; }
bool neverFirst(char32_t c) { return isIn(U"，。、；：？！）》」』】〉〕”’…—·％,.;:?!)]}%～", c); }
bool neverLast(char32_t c) { return isIn(U"（《「『【〈〔“‘([{￥$", c); }
/// Characters that stand for themselves: a line may break on either side.
bool standsAlone(char32_t c) { return (c >= 0x2e80 && c < 0xfb00) || (c >= 0xfe30 && c < 0xfff0) || c >= 0x20000; }

bool mayBreak(char32_t before, char32_t after) {
  if (before == ' ') return after != ' ';
  return !neverFirst(after) && !neverLast(before) && after != ' ' && (standsAlone(before) || standsAlone(after));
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
  fonts()[name] = {};  // fonts are few and live as long as the program, so an older face of this name may stay open
  fonts()[name].face_ = loaded;
  return true;
}

const Font& Font::get(std::string_view name) {
  auto& all = fonts();
  if (auto font = all.find(name); font != all.end()) return font->second;
  static const Font none;
  return all.empty() ? none : all.begin()->second;
}

uint32_t Font::glyph(char32_t character) const {
  auto [known, fresh] = glyphs_.try_emplace(character);
  if (fresh && face_) known->second = FT_Get_Char_Index(face_, character);
  return known->second;
}

float Font::advance(uint32_t glyph) const {
  auto [known, fresh] = advances_.try_emplace(glyph, 1.f);
  if (fresh && face_ && FT_Load_Glyph(face_, glyph, FT_LOAD_NO_SCALE | FT_LOAD_NO_BITMAP) == 0)
    known->second = float(face_->glyph->metrics.horiAdvance) / float(face_->units_per_EM);
  return known->second;
}

TextLines::TextLines(std::string_view text, const TextLook& look, float width, Align align, float lineGap)
    : look_(look), font_(&Font::get(look.font)) {
  struct Letter {
    char32_t character;
    uint32_t glyph;
    float advance;
  };
  struct Line {
    std::vector<Letter> letters;
    float width = 0;
  };
  std::vector<Line> lines(1);
  const auto widthOf = [](const std::vector<Letter>& letters) {  // blanks at the end hang over
    float sum = 0, seen = 0;
    for (auto& letter : letters) {
      sum += letter.advance;
      if (letter.character != ' ') seen = sum;
    }
    return seen;
  };
  float end = 0;
  while (const char32_t c = takeCharacter(text)) {
    if (c == '\n') {
      lines.emplace_back();
      end = 0;
      continue;
    }
    if (c < ' ') continue;
    const uint32_t glyph = font_->glyph(c);
    auto& letters = lines.back().letters;
    letters.push_back({c, glyph, font_->advance(glyph) * look.size});
    end += letters.back().advance;
    if (width <= 0 || c == ' ' || letters.size() < 2 || end <= width + 0.01f) continue;
    size_t cut = letters.size() - 1;
    while (cut > 0 && !mayBreak(letters[cut - 1].character, letters[cut].character)) cut--;
    if (cut == 0) cut = letters.size() - 1;  // one word longer than the line
    Line next{{letters.begin() + long(cut), letters.end()}};
    letters.resize(cut);
    end = 0;
    for (auto& letter : next.letters) end += letter.advance;
    lines.push_back(std::move(next));
  }
  for (auto& line : lines) {
    line.width = widthOf(line.letters);
    size_.w = std::max(size_.w, line.width);
  }
  // The middle of a Chinese character lies 0.38 of its size above its base line.
  float base = (kLineHeight / 2 + 0.38f) * look.size;
  for (auto& line : lines) {
    float x = align == Align::Left ? 0 : (size_.w - line.width) / (align == Align::Middle ? 2 : 1);
    for (auto& letter : line.letters) {
      if (letter.character != ' ') glyphs_.push_back({letter.glyph, {x, base}});
      x += letter.advance;
    }
    base += kLineHeight * look.size + lineGap;
  }
  lineCount_ = lines.size();
  size_.h = float(lineCount_) * kLineHeight * look.size + float(lineCount_ - 1) * lineGap;
}
