/*
 * Draws small scenes into an offscreen window and compares single pixels with the expected
 * colours. Each test puts nodes into the running scene, calls draw, which copies the finished
 * picture, and then reads it with at. Skins, pictures and logs are written to a temporary
 * directory that is first added to the search paths. Besides the look, some tests count draws,
 * uploads or drawing calls, because the canvas is meant to merge, reuse and leave out work.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Programs.h"
#include "engine/Window.h"
#include "engine/gl/GlCanvas.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Unseen.h"
#include "support/TempDir.h"
#include "support/Wait.h"

namespace {
constexpr Color kRed{255, 0, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0}, kWhite{255, 255, 255};

/// Draws offscreen and reads pixels; a world unit is a pixel.
struct CanvasTest : testing::Test {
  // Made at the first use and kept for the whole run, so the tests share one window and its
  // canvas, while the scene is new for each.
  static Window& window() {
    static Window window("", {960, 640}, true);
    return window;
  }

  TempDir dir;
  Pixels picture;
  // The search paths come first, as test.skin is found through them, and the scene must be running
  // before put can add to it.
  CanvasTest() {
    Files::addSearchPath(dir.path);
    Files::addSearchPath("src/game");
    Files::write(
        dir.path + "test.skin",
        "font text NotoSansCJK-Regular.ttc 2\n"
        "text white size=100 color=#ffffff\n"
        "text small size=30\n"
        "box red\n  fill #ff0000\n"
        "box blue\n  fill #0000ff\n"
        "box rounded\n  fill #ff0000 round=20\n  edge #0000ff round=20 width=4\n"
        "box falling\n  fill #ffffff #000000\n");
    EXPECT_TRUE(skin::load("test.skin"));
    Director::get().replace(make<Scene>());
    Director::get().frame(0);
  }
  ~CanvasTest() override {
    Director::get().reset();
    // Otherwise the next test would still look for its files in this one's directory.
    Files::clearSearchPaths();
  }

  // Takes a place by its lower left corner, though a node is positioned by its middle: {100, 100,
  // 200, 100} puts it at (200, 150).
  template <class T> Ref<T> put(std::unique_ptr<T> node, Rect place) {
    node->setSize({place.w, place.h});
    node->setPosition(place.middle());
    return Director::get().running()->add(std::move(node));
  }
  void draw() { picture = window().picture(); }
  /// The colour at a place of the world.
  Color at(float x, float y) const {
    // The picture's rows begin at the top while y counts upwards, so y 0 is row 639. With four
    // bytes a pixel, (0, 0) starts at byte 639 * 960 * 4 = 2453760.
    const auto* p = &picture.rgba[(size_t(639 - y) * 960 + size_t(x)) * 4];
    return {p[0], p[1], p[2]};
  }
};
}  // namespace

// Stands outside the unnamed namespace because GoogleTest looks for it in the namespace of Color;
// failed checks then show the three numbers.
void PrintTo(Color c, std::ostream* out) { *out << "(" << int(c.r) << ", " << int(c.g) << ", " << int(c.b) << ")"; }

TEST_F(CanvasTest, BoxesHaveRoundCornersEdgesAndGradients) {
  put(make<Panel>("rounded"), {100, 100, 200, 100});
  put(make<Panel>("falling"), {400, 100, 100, 100});
  draw();
  EXPECT_EQ(at(200, 150), kRed);
  // Less than 2 in from the left side, so within the edge of width 4; (200, 199) is the same at
  // the top.
  EXPECT_EQ(at(101, 150), kBlue);
  EXPECT_EQ(at(200, 199), kBlue);
  EXPECT_EQ(at(99, 150), kBlack);
  // The corner's circle has its middle at (120, 120) and a radius of 20, and this pixel is about
  // 25 away from it.
  EXPECT_EQ(at(102, 102), kBlack) << "outside of the round corner";
  EXPECT_EQ(at(298, 198), kBlack);
  // White at the top falls to black over 100 units, so the pixel at 190 has about 231 and the one
  // at 110 about 27.
  EXPECT_GT(at(450, 190).r, 220);
  EXPECT_NEAR(at(450, 150).r, 127, 4);
  EXPECT_LT(at(450, 110).r, 35);
}

TEST_F(CanvasTest, OpacityAndTintAreHandedDown) {
  auto group = put(make<Node>(), {0, 0, 960, 640});
  group->setOpacity(128);
  auto panel = group->add(make<Panel>("red"));
  panel->setSize({100, 100});
  panel->setPosition({50, 50});
  draw();
  EXPECT_NEAR(at(50, 50).r, 128, 1);
  // Colours are multiplied: the group lets no red through and the panel has nothing else, so black
  // is left.
  group->setColor({0, 255, 255});
  draw();
  EXPECT_EQ(at(50, 50), kBlack);
}

TEST_F(CanvasTest, ClippingCutsAlsoWhatIsTurned) {
  auto hole = put(make<Node>(), {100, 100, 100, 100});
  hole->setClipping(true);
  auto panel = hole->add(make<Panel>("red"));
  // Far larger than the hole and covering it in every position below, so the edges seen are those
  // of the clipping.
  panel->setSize({400, 400});
  draw();
  EXPECT_EQ(at(101, 101), kRed);
  EXPECT_EQ(at(199, 199), kRed);
  EXPECT_EQ(at(99, 150), kBlack);
  EXPECT_EQ(at(150, 201), kBlack);
  // The hole becomes a diamond reaching about 70.7 from (150, 150) along the axes. (150, 215) is
  // 65 above the middle and inside; (110, 190) is off by 40 + 40 = 80 and outside.
  hole->setRotation(45);
  draw();
  EXPECT_EQ(at(150, 215), kRed);
  EXPECT_EQ(at(110, 190), kBlack);
  // Mirroring reverses the order in which the corners go round, but the diamond looks the same, so
  // the same pixels must hold.
  hole->setScale(-1, 1);
  draw();
  EXPECT_EQ(at(150, 215), kRed);
  EXPECT_EQ(at(110, 190), kBlack);
}

TEST_F(CanvasTest, PicturesTurnAndMirrorAndLeaveWithTheirSheet) {
  Pixels pixels{2, 2, {}};  // red and blue above, white and black below
  for (Color c : {kRed, kBlue, kWhite, kBlack}) pixels.rgba.insert(pixels.rgba.end(), {c.r, c.g, c.b, 255});
  pixels.writePng(dir.path + "four.png");
  Files::write(dir.path + "four.frames", "part four 0 0 2 2\npart lying 0 0 2 2 turned\n");
  ASSERT_TRUE(frames::load("four"));
  // Upper left, upper right, lower left, lower right, the order in which the pixels were written.
  const auto corners = [this] { return std::vector<Color>{at(110, 190), at(190, 190), at(110, 110), at(190, 110)}; };
  auto image = put(make<Image>("four"), {100, 100, 100, 100});
  draw();
  EXPECT_EQ(corners(), (std::vector<Color>{kRed, kBlue, kWhite, kBlack}));
  image->setScale(-1, 1);
  draw();
  EXPECT_EQ(corners(), (std::vector<Color>{kBlue, kRed, kBlack, kWhite}));
  image->setScale(1);
  // A positive angle turns clockwise: white from the lower left arrives at the upper left.
  image->setRotation(90);
  draw();
  EXPECT_EQ(corners(), (std::vector<Color>{kWhite, kRed, kBlack, kBlue}));
  image->setRotation(0);
  // The same four pixels, but marked as stored turned, so they are shown a quarter turn
  // anticlockwise, with blue moving from the upper right to the upper left.
  image->setPicture("lying");
  draw();
  EXPECT_EQ(corners(), (std::vector<Color>{kBlue, kBlack, kRed, kWhite}));
  image->remove();
  // The texture's share on the GPU is not freed at once: it waits in the leftovers, and the next
  // draw clears them.
  frames::unload("four");
  Director::get().frame(0);
  EXPECT_EQ(Texture::gpuLeftovers().size(), 1u);
  draw();
  EXPECT_TRUE(Texture::gpuLeftovers().empty());
}

TEST_F(CanvasTest, ProgramsChangeTheLookOfEverything) {
  // Swaps red and blue and scales the new blue by share, so pure red at 0.5 becomes a blue of
  // about 127.
  programs::add("swap", "uniform float share; vec4 look() { vec4 c = at(spot) * tint; return vec4(c.b, c.g, c.r * share, c.a); }");
  programs::find("swap")->values["share"] = {0.5f};
  auto panel = put(make<Panel>("red"), {100, 100, 100, 100});
  panel->setProgram("swap");
  put(make<Panel>("red"), {300, 100, 100, 100});
  draw();
  EXPECT_NEAR(at(150, 150).b, 127, 1);
  EXPECT_EQ(at(350, 150), kRed);
  // An unknown program falls back to the usual look.
  panel->setProgram("missing");
  draw();
  EXPECT_EQ(at(150, 150), kRed);
}

TEST_F(CanvasTest, AWholeScreenTakesFewDraws) {
  Pixels pixels{1, 1, {0, 255, 0, 255}};
  pixels.writePng(dir.path + "dot.png");
  for (int i = 0; i < 100; i++) {
    // Cells are 96 by 64 apart and their contents 80 by 50, so they do not overlap. That leaves
    // the canvas free to gather boxes, pictures and letters across cells, although they are added
    // in turn: 300 nodes in at most 3 draws.
    const Rect row{float(i % 10) * 96, float(i / 10) * 64, 80, 50};
    put(make<Panel>("blue"), row);
    put(make<Image>("dot.png"), {row.x + 4, row.y + 4, 40, 40});
    put(make<Text>("字", "small"), {row.x, row.y, 80, 50});
  }
  draw();
  EXPECT_LE(window().canvas().draws(), 3);
  EXPECT_EQ(at(42, 42), (Color{0, 255, 0}));
  EXPECT_EQ(at(2, 2), kBlue);
}

TEST_F(CanvasTest, AFontThatTakesANameDrawsItsOwnLetters) {
  // Adds up the brightness of a field of 130 by 130; with white letters on black this measures how
  // thick the strokes are.
  const auto ink = [&](float left) {
    int sum = 0;
    for (float x = left; x < left + 130; x++)
      for (float y = 100; y < 230; y++) sum += at(x, y).r;
    return sum;
  };
  put(make<Text>("永", "white"), {100, 100, 130, 130});
  draw();
  const int thin = ink(100);
  // Registers the bold file under the name already in use; only texts made from here on may take
  // it.
  ASSERT_TRUE(Font::add("text", "NotoSansCJK-Bold.ttc", 2));
  put(make<Text>("永", "white"), {400, 100, 130, 130});
  draw();
  EXPECT_EQ(ink(100), thin) << "a text keeps the font it was set in";
  EXPECT_GT(ink(400), thin * 11 / 10);
}

TEST_F(CanvasTest, MoreLettersThanTheAtlasHoldsAreStillDrawn) {
  std::string many;
  for (int i = 0; i < 700; i++) many += {char(0xe4 + i / 4096), char(0xb8 + i / 64), char(0x80 + i % 64)};
  auto text = put(make<Text>(many, "white"), {0, 0, 100, 100});
  auto last = put(make<Text>("一", "white"), {800, 500, 100, 130});
  draw();
  bool seen = false;
  // The sign is a single level stroke, so one column through its middle meets it at whatever
  // height it sits.
  for (float y = 500; y < 630; y++) seen |= at(850, y) == kWhite;
  EXPECT_TRUE(seen);
}

TEST_F(CanvasTest, OfALongTextOnlyWhatIsSeenNeedsRoom) {
  std::string all;
  std::vector<std::string> lines;
  for (int i = 0; i < 7000; i++) {
    if (i % 10 == 0) lines.emplace_back();
    // Writes the letter U+4E00 + i as three UTF-8 bytes. For i = 0 they are e4 b8 80, and for i =
    // 6999 they are e6 a5 97, which is U+6957. Ten letters make a line, so there are 700 lines.
    lines.back() += {char(0xe4 + (0xe00 + i) / 4096), char(0x80 + (0xe00 + i) / 64 % 64), char(0x80 + i % 64)};
  }
  for (auto& line : lines) all += line + "\n";
  put(make<Panel>("blue"), {0, 0, 960, 640});
  const auto hole = put(make<Node>(), {100, 100, 300, 300});
  hole->setClipping(true);
  const auto shown = [&](const std::string& words, float top) {  // with its upper edge so far above the hole's
    hole->removeChildren();
    const auto text = hole->add(make<Text>(words, "small"));
    // Anchored at its upper left, so a larger top pushes the text up and later lines come into the
    // hole.
    text->setAnchor({0, 1});
    text->setPosition({0, 300 + top});
    // Drawn twice, so that the picture and the number of draws are taken when the letters have
    // already been used once.
    draw();
    draw();
    return picture.rgba;
  };
  const float height = Text("字", "small").size().h;
  for (const size_t first : {0u, 123u, 690u}) {
    std::string some;
    for (size_t i = first; i < std::min(first + 12, lines.size()); i++) some += lines[i] + "\n";
    const auto expected = shown(some, 7);
    // The whole text, moved up by the height of the skipped lines, must give exactly the pixels of
    // the short one.
    EXPECT_TRUE(shown(all, 7 + height * float(first)) == expected) << first;
    EXPECT_EQ(window().canvas().draws(), 1) << "the letters have room beside each other";
  }
}

TEST_F(CanvasTest, WhatStandsManyTimesIsDrawnOnceAndThenMirroredAndTinted) {
  struct Figure : Node {
    std::shared_ptr<int> drawn;
    bool mirrored = false;
    void draw(Canvas& canvas) override {
      // The three figures share the pointer in the key, so one recording serves them all, and the
      // counter inside it tells how often the shapes were really made.
      canvas.kept({drawn, 1}, mirrored, [&] {
        ++*drawn;
        const auto box = [](float x, Color c) { return std::vector<Vertex>{{{x, 0}, {}, c}, {{x + 20, 0}, {}, c}, {{x + 20, 40}, {}, c}, {{x, 40}, {}, c}}; };
        canvas.quads(box(0, kRed));
        // Only the blue box is drawn as light, and the switch is set back so that it does not
        // reach what is drawn later.
        canvas.setLight(true);
        canvas.quads(box(20, kBlue));
        canvas.setLight(false);
      });
    }
  };
  const auto drawn = std::make_shared<int>(0);
  put(make<Panel>("red"), {80, 280, 100, 100});
  Ref<Figure> figures[3];
  for (int i = 0; i < 3; i++) {
    // Without a size the middle of the place is the place itself, so the figures' own origins are
    // at x 100, 300 and 500.
    figures[i] = put(make<Figure>(), {100 + 200 * float(i), 300, 0, 0});
    figures[i]->drawn = drawn;
  }
  // The red box now covers x 280 to 300 and the blue one 260 to 280.
  figures[1]->mirrored = true;
  figures[2]->setOpacity(128);
  draw();
  draw();
  EXPECT_EQ(*drawn, 1);
  EXPECT_EQ(at(110, 320), kRed);
  EXPECT_EQ(at(130, 320), (Color{255, 0, 255})) << "light adds to what lies below";
  EXPECT_EQ(at(130, 350), kRed);
  EXPECT_EQ(at(290, 320), kRed);
  EXPECT_EQ(at(270, 320), kBlue);
  EXPECT_NEAR(at(510, 320).r, 128, 1);
  figures[0]->setScale(2);
  draw();
  EXPECT_EQ(*drawn, 2) << "anew for its own pixels";
  EXPECT_EQ(at(130, 370), kRed);
}

TEST_F(CanvasTest, ALargePictureIsSmoothWhenDrawnSmallWhicheverWayItWasSent) {
  constexpr int kWidth = 1031, kHeight = 701;  // more than goes in one frame, and odd at each half
  Pixels pixels{kWidth, kHeight, {}};          // red above; below it columns of white and black
  for (int y = 0; y < kHeight; y++)
    for (int x = 0; x < kWidth; x++) {
      // The upper 350 rows are red; below them the columns alternate, so any fair reduction gives
      // a middle grey, while picking single pixels would give black or white.
      const Color c = y < kHeight / 2 ? kRed : x % 2 ? kWhite : kBlack;
      pixels.rgba.insert(pixels.rgba.end(), {c.r, c.g, c.b, 255});
    }
  for (const std::string name : {"whole", "parts"}) {
    ASSERT_TRUE(pixels.writePng(dir.path + name + ".png"));
    Files::write(dir.path + name + ".frames", "part " + name + " 0 0 1031 701\n");
    ASSERT_TRUE(frames::load(name));
  }
  // Only "parts" is read ahead; "whole" is first asked for when it is drawn, which is why
  // latePictures names it alone.
  frames::readAhead({"parts"});
  const auto texture = frames::find("parts")->texture;
  int sent = 0;
  // Each try draws a frame, since sending goes on while drawing, and counts the frames in which
  // the texture was read but not yet complete on the GPU.
  ASSERT_TRUE(waitUntil([&] { return draw(), sent += texture->isRead(), texture->gpuName; }));
  EXPECT_GT(sent, 2) << "in parts";
  put(make<Image>("whole"), {100, 100, 100, 70});
  put(make<Image>("parts"), {300, 100, 100, 70});
  draw();
  EXPECT_EQ(window().canvas().latePictures(), std::vector<std::string>{"whole.png"});
  for (const float left : {100.f, 300.f})
    for (const float x : {5.f, 50.f, 94.f}) {
      EXPECT_EQ(at(left + x, 160), kRed) << left + x;
      // About ten columns fall on one pixel, so white and black average to 127.
      EXPECT_NEAR(at(left + x, 110).g, 127, 6) << left + x;
    }
  for (const char* name : {"whole", "parts"}) frames::unload(name);
}

TEST_F(CanvasTest, ChildrenOutOfViewAreNotWalkedWhereAsked) {
  struct Counter : Node {
    int drawn = 0;
    void draw(Canvas&) override { drawn++; }
  };
  const auto map = put(make<Node>(), {0, 0, 3000, 3000});
  Unseen::leaveOut(*map, 20);
  Ref<Counter> spots[3];
  // The map's lower left corner is at the world's origin, so these are world places too: 950 is in
  // view, 970 is within 960 + 20, and 990 is beyond it.
  for (int i = 0; i < 3; i++) (spots[i] = map->add(make<Counter>()))->setPosition({950 + 20 * float(i), 100});
  draw();
  EXPECT_EQ(spots[0]->drawn, 1);
  EXPECT_EQ(spots[1]->drawn, 1) << "within the margin";
  EXPECT_EQ(spots[2]->drawn, 0);
  // Moves the map 100 to the left, which brings the last spot to 890 and into view.
  map->setPosition({1400, 1500});
  draw();
  EXPECT_EQ(spots[2]->drawn, 1);
}

TEST_F(CanvasTest, APictureIsMissedWhenDrawnNotBefore) {
  setLogging(true, dir.path + "log");
  put(make<Image>("late.png"), {100, 100, 100, 100});
  put(make<Image>("never.png"), {300, 100, 100, 100});
  // Written after the image was made but before it is drawn, which must be early enough.
  Files::write(dir.path + "late.frames", "tile late.png 100 100 red #ffffff\n");
  draw();
  draw();
  setLogging(false);
  EXPECT_EQ(at(150, 150), kRed);
  // Two draws, but one line for the missing picture and none for the late one.
  EXPECT_EQ(Files::read(dir.path + "log"), "error:texture:never.png not found\n");
}
