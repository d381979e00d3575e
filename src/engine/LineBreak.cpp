/*
 * Breaks text into lines in one pass: it adds up advances and, once a line is too wide, walks back
 * to the nearest place where the two neighbouring characters allow a break.
 */
#include "engine/LineBreak.h"

#include <string_view>

namespace {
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

// Empty text gives one line, and a "\n" at the end gives a last empty one, whose start equals the
// number of letters.
std::vector<size_t> lineStarts(const std::vector<Letter>& letters, float width) {
  std::vector<size_t> starts{0};
  float end = 0;
  for (size_t i = 0; i < letters.size(); i++) {
    const size_t first = starts.back();
    if (letters[i].character == '\n') {
      starts.push_back(i + 1);
      end = 0;
      continue;
    }
    end += letters[i].advance;
    // Spaces may hang over the edge, and a line keeps at least one letter however narrow it is.
    // The 0.01 absorbs rounding.
    if (width <= 0 || letters[i].character == ' ' || i == first || end <= width + 0.01f) continue;
    size_t cut = i;
    while (cut > first && !mayBreak(letters[cut - 1].character, letters[cut].character)) cut--;
    if (cut == first) cut = i;  // one word longer than the line
    starts.push_back(cut);
    end = 0;
    // The letters from the cut up to this one already belong to the new line. With advances of 10
    // and width 30, "ab cd" breaks at index 3, and `end` restarts at 10.
    for (size_t j = cut; j <= i; j++) end += letters[j].advance;
  }
  return starts;
}
