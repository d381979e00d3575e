/*
 * Checks that skin files become named looks for boxes and texts, and that frame sheets and picture
 * files become frames found by name. Each test writes small files into a temporary folder on the
 * search path, loads them by name and compares what the lookups return; complaints are looked up
 * in a log kept in the same folder. Looks and frames live outside the fixture, so a later load
 * changes what an earlier one left, and the tests unload the sheets they load.
 */
#include <gmock/gmock.h>

#include "engine/Files.h"
#include "engine/Frames.h"
#include "engine/Log.h"
#include "engine/Skin.h"
#include "engine/widgets/Image.h"
#include "support/TempDir.h"
#include "support/Wait.h"

using testing::HasSubstr;

namespace {
// The destructor's body runs before `dir` is destroyed, so logging ends and the search path is
// cleared while the folder object still lives.
struct SkinTest : testing::Test {
  TempDir dir;
  SkinTest() {
    Files::addSearchPath(dir.path);
    setLogging(true, dir.path + "/log");
  }
  ~SkinTest() override {
    setLogging(false);
    Files::clearSearchPaths();
  }
  void write(const std::string& name, const std::string& text) { Files::write(dir.path + "/" + name, text); }
  std::string log() { return Files::read(dir.path + "/log").value_or(""); }
};
}  // namespace

TEST_F(SkinTest, LooksAreReadAndOverridden) {
  write("a.skin",
        "color jade #2f7d6b # the colour of the house\n"
        "box window\n"
        "  fill #000000@50 fade=12 at=0,-4\n"
        "  fill jade@50 #000000 hollow=9 inset=2 own\n"
        "box window:pressed like=window\n"
        "  edge jade width=2\n"
        "box jade like=window own=#ff0000\n"
        "text small size=12 color=jade outline=#ffffff,1.5\n");
  ASSERT_TRUE(skin::load("a.skin")) << log();
  const BoxLook& look = skin::box("window");
  ASSERT_EQ(look.layers.size(), 2u);
  EXPECT_EQ(look.layers[0].offset, (Vec2{0, -4}));
  // `@50` is an opacity in percent: half of 255 is 127.5, cut to 127.
  EXPECT_EQ(look.layers[1].top, (Color{0x2f, 0x7d, 0x6b, 127}));
  EXPECT_EQ(look.layers[1].radius, 9);
  EXPECT_TRUE(look.layers[1].own);
  // `like=window` starts with the two layers of window and the edge is added behind them, which
  // makes three.
  EXPECT_EQ(skin::box("window", "pressed").layers.size(), 3u);
  EXPECT_EQ(&skin::box("window", "disabled"), &look) << "no look of its own";
  // Only the layer marked `own` takes the box's own colour, multiplied channel by channel: 2f7d6b
  // times ff0000 leaves 2f0000, and the opacity stays 127. A box may bear the name of a colour.
  EXPECT_EQ(skin::box("jade").layers[1].top, (Color{0x2f, 0, 0, 127}));
  EXPECT_EQ(skin::text("small").outlineWidth, 1.5f);

  write("b.skin", "box window\n  fill #ffffff\n");
  // `look` was taken before this load. The new definition replaces the layers in place, so
  // references held elsewhere stay valid and show one layer instead of two.
  ASSERT_TRUE(skin::load("b.skin"));
  EXPECT_EQ(look.layers.size(), 1u) << "whoever holds the look has the new one";
}

TEST_F(SkinTest, WrongLinesAreNamedAndTheOthersHold) {
  write("bad.skin", "box bad\n  fill nocolor\n  fill #ffffff\nbox b\n  edge #ffffff wide=2\ntext t size=big\nfont f nofile.ttf\nwindow w\n");
  EXPECT_FALSE(skin::load("bad.skin"));
  EXPECT_EQ(skin::box("bad").layers.size(), 1u);
  EXPECT_TRUE(skin::box("nowhere").layers.empty());
  EXPECT_FALSE(skin::hasBox("nowhere")) << "it was only asked for";
  for (auto line : {"bad.skin:2: there is no \"nocolor\"", "bad.skin:5: \"wide\"", "bad.skin:6: \"big\" is no number", "bad.skin:7:", "bad.skin:8:"})
    EXPECT_THAT(log(), HasSubstr(line));
  EXPECT_FALSE(skin::load("none.skin"));
  EXPECT_THAT(log(), HasSubstr("none.skin"));
}

TEST_F(SkinTest, WhatAnUpdateLacksStays) {
  const TempDir update;
  // With `true` the update's folder is searched before the fixture's.
  Files::addSearchPath(update.path, true);
  write("own.skin", "color ink #102030\nbox sheet\n  fill ink\nbox cell\n  fill ink\n");
  Files::write(update.path + "own.skin", "nonsense\nbox cell\n  edge ink\n");
  // Both files called own.skin are read, the update's on top: `sheet` is only in the first and
  // stays, `cell` gets the edge in place of its fill, and `ink` is still known from the first. The
  // line "nonsense" alone makes the result false.
  EXPECT_FALSE(skin::load("own.skin"));
  EXPECT_EQ(skin::box("sheet").layers.size(), 1u);
  EXPECT_EQ(skin::box("cell").layers.at(0).kind, BoxLook::Kind::Edge);
}

TEST_F(SkinTest, SheetsHoldPartsOfPicturesAndDrawnTiles) {
  // A part gives its place and then its size within the sheet's picture. Turned parts are shown
  // with width and height swapped, so 30 by 40 becomes 40 by 30. The last line lacks two numbers:
  // it is logged and left out, yet the load succeeds.
  write("comm.frames",
        "part star.png 10 20 30 40\n"
        "part flag.png 0 0 30 40 turned\n"
        "tile icon_1.png 64 64 plain #ff0000 剑\n"
        "part broken.png 1 2\n");
  EXPECT_EQ(frames::find("star.png"), nullptr);
  EXPECT_TRUE(frames::load("comm.png"));
  EXPECT_THAT(log(), HasSubstr("comm.frames:4:"));
  EXPECT_EQ(frames::find("star.png")->size, (Size{30, 40}));
  EXPECT_EQ(frames::find("flag.png")->size, (Size{40, 30}));
  EXPECT_EQ(frames::find("broken.png"), nullptr);

  Image image("icon_1.png");
  EXPECT_EQ(image.size(), (Size{64, 64}));
  EXPECT_FALSE(image.setPicture("nothing.png"));
  EXPECT_EQ(image.picture(), "icon_1.png") << "it stays as it was";
  // Until now the image took its size from its picture; from here on a new picture no longer
  // changes it.
  image.setSize({20, 20});
  image.setPicture("star.png");
  EXPECT_EQ(image.size(), (Size{20, 20})) << "a size of its own holds";

  // The ending doesn't matter: comm.png and comm.pvr.ccz both mean the sheet comm.
  frames::unload("comm.pvr.ccz");
  EXPECT_EQ(frames::find("star.png"), nullptr);
  EXPECT_EQ(image.picture(), "star.png") << "what is shown stays";
  EXPECT_FALSE(frames::load("comm2.png"));
}

TEST_F(SkinTest, ASheetThatGoesGivesItsNamesBack) {
  write("always.frames", "tile mark.png 10 10 plain #ff0000\n");
  write("war.frames", "tile mark.png 20 20 plain #00ff00\n");
  // Gives 0 when no loaded sheet has the name.
  const auto width = [] { return frames::find("mark.png") ? frames::find("mark.png")->size.w : 0; };
  ASSERT_TRUE(frames::load("always") && frames::load("war"));
  // Both sheets offer mark.png and the one loaded last wins. Unloading it brings back the 10 of
  // the other, while unloading the lower one leaves the 20 in place.
  EXPECT_EQ(width(), 20);
  frames::unload("war");
  EXPECT_EQ(width(), 10);
  ASSERT_TRUE(frames::load("war"));
  frames::unload("always");
  EXPECT_EQ(width(), 20);
  frames::unload("war");
  EXPECT_EQ(width(), 0);
}

TEST_F(SkinTest, APictureIsReadBesideTheMainThread) {
  // 4 by 2 pixels of four bytes each make the 32 bytes.
  ASSERT_TRUE((Pixels{4, 2, std::vector<uint8_t>(32, 255)}.writePng(dir.path + "/land.png")));
  write("broken.png", "this is no picture");
  int ready = 0;
  // This callback must not run: the count of 3 further down would be 103 otherwise.
  frames::loadBeside("broken.png", true, [&] { ready += 100; });
  // Two requests for the same picture must each get their callback.
  for (int i = 0; i < 2; i++) frames::loadBeside("land.png", true, [&] { ready++; });
  EXPECT_FALSE(frames::loaded("land"));
  // The failure may be logged before or after the good picture is ready, so both are awaited.
  ASSERT_TRUE(waitUntil([&] { return ready >= 2 && log().find("broken.png") != std::string::npos; }));
  EXPECT_EQ(frames::find("land.png")->size, (Size{4, 2}));
  EXPECT_EQ(frames::takeAhead(), frames::find("land.png")->texture) << "it reaches the GPU in parts";
  frames::loadBeside("land.png", true, [&] { ready++; });
  EXPECT_EQ(ready, 3) << "at once when it's loaded";
  frames::unload("land");
}

TEST_F(SkinTest, SheetsAreReadAheadOneAfterTheOther) {
  for (auto* name : {"one", "two"}) {
    ASSERT_TRUE((Pixels{1, 1, {9, 9, 9, 255}}.writePng(dir.path + "/" + name + ".png")));
    // Both parts lie on the same picture, which must still be handed out only once.
    write(std::string(name) + ".frames", "part left_" + std::string(name) + " 0 0 1 1\npart right_" + std::string(name) + " 0 0 1 1\n");
    ASSERT_TRUE(frames::load(name));
  }
  // "none" has no sheet; it is passed over and doesn't hold up "two".
  frames::readAhead({"one", "none", "two"});
  std::vector<std::string> taken;
  ASSERT_TRUE(waitUntil([&] {
    // Gives nothing as long as no picture is ready, hence the repeated asking.
    if (const auto next = frames::takeAhead()) {
      EXPECT_TRUE(next->isRead());
      taken.push_back(next->file);
    }
    return taken.size() == 2;
  }));
  EXPECT_EQ(taken, (std::vector<std::string>{"one.png", "two.png"}));
  EXPECT_FALSE(frames::takeAhead());
  for (auto* name : {"one", "two"}) frames::unload(name);
}

TEST_F(SkinTest, PicturesKnowTheirSizeAndWhatTheyCover) {
  // The left half is red, the right half empty.
  Pixels pixels{4, 2, {}};
  // The empty half is red as well and differs only in its alpha, so that alone decides what is
  // covered.
  for (int i = 0; i < 8; i++) pixels.rgba.insert(pixels.rgba.end(), {255, 0, 0, uint8_t(i % 4 < 2 ? 255 : 0)});
  ASSERT_TRUE(pixels.writePng(dir.path + "/half.png"));
  write("sheet.frames", "picture half.png\npart left.png 0 0 2 2\npart side.png 0 0 4 2 turned\n");
  write("broken.png", "this is no picture");
  // No sheet is loaded yet: a name can also be found as a picture file.
  const auto half = frames::find("half.png");
  ASSERT_TRUE(half);
  EXPECT_EQ(half->size, (Size{4, 2}));
  // Places are fractions of the size: 0.2 of 4 pixels falls into the first column, 0.8 into the
  // last.
  EXPECT_TRUE(half->covers({0.2f, 0.5f}));
  EXPECT_FALSE(half->covers({0.8f, 0.5f}));
  ASSERT_TRUE(frames::load("sheet"));
  // Turned, the picture's left half lies at the top, so now the second coordinate decides.
  EXPECT_TRUE(frames::find("side.png")->covers({0.5f, 0.2f}));
  EXPECT_FALSE(frames::find("side.png")->covers({0.5f, 0.8f}));
  EXPECT_EQ(frames::find("broken.png"), nullptr);
  EXPECT_THAT(log(), HasSubstr("broken.png"));
  frames::unload("sheet");
}
