/*
 * Checks where texts break into lines, how large a text widget is, and how UTF-8 is read character
 * by character. The fixture loads the game's real skin by a relative path, so the tests must run
 * from the folder that holds src/game, and the sizes expected here depend on that skin.
 */
#include <gmock/gmock.h>

#include "engine/Files.h"
#include "engine/Utf8.h"
#include "engine/widgets/Text.h"

namespace {
struct TextTest : testing::Test {
  TextTest() {
    Files::addSearchPath("src/game");
    skin::load("config/game.skin");
  }
  ~TextTest() override { Files::clearSearchPaths(); }
};

/// How the text is broken, told by the place of each letter: "|" stands between two lines.
std::string broken(std::string_view text, float width) {
  TextLook look = skin::text("text");
  // At this size a Chinese character is 10 wide, so a width of 40 holds four.
  look.size = 10;
  const TextLines lines(text, look, width);
  std::string result;
  // Throws when there is no glyph, so the text needs at least one visible letter.
  float y = lines.glyphs().at(0).at.y;
  size_t next = 0;
  while (!text.empty()) {
    const auto before = text;
    const char32_t c = takeCharacter(text);
    // Blanks and line ends have no glyph; counting them would shift all later letters. That's why
    // "Lord of" is expected as "Lordof".
    if (c == ' ' || c == '\n') continue;
    const auto& glyph = lines.glyphs().at(next++);
    if (glyph.at.y != y) result += "|";
    y = glyph.at.y;
    result += before.substr(0, before.size() - text.size());
  }
  return result;
}
}  // namespace

TEST_F(TextTest, LinesBreakWhereAReaderExpectsIt) {
  const struct {
    const char* text;
    float width;
    const char* lines;
  } cases[] = {
      {"天下大势分久必合", 40, "天下大势|分久必合"},
      {"天下大势，分久必合", 40, "天下大|势，分久|必合"},           // no line begins with a comma
      {"他说：“来人”", 45, "他说：|“来人”"},                         // or ends with an opening quote
      {"战力 12,500 以上", 42, "战力|12,500|以上"},                  // numbers stay whole
      {"Lord of the city", 50, "Lordof|thecity"},                    // words too
      {"WWWWWWWWWW", 50, "WWWWW|WWWWW"},                             // unless one is longer than the line
      {"一\n二", 0, "一|二"},
  };
  // A width of 0 means no limit, so only the line end breaks the last case.
  for (auto& c : cases) EXPECT_EQ(broken(c.text, c.width), c.lines) << c.text;
}

TEST_F(TextTest, ASizeIsRightAtOnce) {
  Text text("攻城");
  EXPECT_EQ(text.size(), (Size{40, 26}));
  text.setText("攻城略地");
  EXPECT_EQ(text.size().w, 80);
  text.setWrap(50);
  // Only two letters of 20 fit into 50, which gives two lines of 26. At size 10 all four fit into
  // one line of 13.
  EXPECT_EQ(text.size(), (Size{40, 52}));
  EXPECT_EQ(text.lineCount(), 2u);
  text.setFontSize(10);
  EXPECT_EQ(text.size(), (Size{40, 13}));
}

TEST(Utf8, BrokenTextsEndAndSayWhereTheyAreBroken) {
  const struct {
    std::string text;
    std::u32string characters;
  } cases[] = {{"a字😀", U"a字😀"},
               {"\xe5\xad", U"\ufffd\ufffd"},
               {"\xff"
                "a",
                U"\ufffda"},
               {"\xc0\xaf", U"\ufffd\ufffd"}};
  for (auto& c : cases) {
    std::u32string read;
    // Each call must take at least one byte, even a broken one, or this would never end. A broken
    // byte becomes one U+FFFD and reading goes on behind it.
    for (std::string_view rest = c.text; !rest.empty();) read += takeCharacter(rest);
    EXPECT_EQ(read, c.characters);
  }
}
