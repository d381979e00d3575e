/*
 * Sends made-up touches to buttons, a check box and a shade and checks who hears of them. The
 * fixture builds a fresh scene on the shared Director, with a screen that logs presses and a
 * button at (200, 200) below it. Tests tap, then compare the log or a handler's own counter; an
 * unchanged log means that the touch was swallowed or refused.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Pixels.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Shade.h"
#include "support/TempDir.h"

using testing::ElementsAre;

namespace {
/// A screen that writes down the presses of its buttons.
struct Screen : Node, PressTarget {
  std::vector<std::string> log;
  void onPress(Button& sender, TouchPhase phase) override {
    // Indexed by the phase's number, so the texts must stand in the order of TouchPhase.
    static const char* const names[] = {" began", " moved", " ended", " canceled"};
    log.push_back(sender.name() + names[int(phase)]);
  }
};

struct ButtonTest : testing::Test {
  TempDir dir;
  Director& director = Director::get();
  Ref<Screen> screen;
  Ref<Button> button;
  ButtonTest() {
    Files::addSearchPath(dir.path);
    // Its right half can be looked through.
    Pixels half{40, 20, std::vector<uint8_t>(40 * 20 * 4)};
    // i / 4 is the pixel and % 40 its column. Byte 79 belongs to column 19 and becomes 255, byte
    // 80 to column 20 and becomes 0, alpha included.
    for (size_t i = 0; i < half.rgba.size(); i++) half.rgba[i] = i / 4 % 40 < 20 ? 255 : 0;
    half.writePng(dir.path + "/half.png");
    director.reset();
    director.push(make<Scene>());
    director.frame(0);
    screen = director.running()->add(make<Screen>());
    // The plain node in between makes a press climb past a parent that is no PressTarget.
    button = screen->add(make<Node>())->add(make<Button>(), 0, "ok");
    button->setPosition({200, 200});
  }
  ~ButtonTest() override {
    Files::clearSearchPaths();
    director.reset();
  }
  void tap(Node& node) { director.touches().tap(node); }
};
}  // namespace

TEST_F(ButtonTest, PressesGoToTheScreenUnlessTheButtonHasAHandler) {
  tap(*button);
  EXPECT_THAT(screen->log, ElementsAre("ok began", "ok ended"));
  int clicks = 0;
  button->onClick([&] { clicks++; });
  tap(*button);
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(screen->log.size(), 2u);
  // Moved away, as it would otherwise lie over the original and share its place.
  static_cast<Button&>(*screen->add(button->copy(), 0, "copy")).setPosition({400, 400});
  tap(*screen->child("copy"));
  EXPECT_EQ(clicks, 1) << "copies have no handlers";
  EXPECT_EQ(screen->log.back(), "copy ended");
}

TEST_F(ButtonTest, TouchableEnabledAndHighlightedAreIndependent) {
  button->setEnabled(false);
  button->setHighlighted(true);
  // Disabling leaves the touch switch on, and the tap is still not told.
  EXPECT_TRUE(button->touch().on);
  tap(*button);
  button->setEnabled(true);
  button->setTouchEnabled(false);
  tap(*button);
  EXPECT_TRUE(screen->log.empty());
  EXPECT_TRUE(button->highlighted());
}

TEST_F(ButtonTest, ItShrinksOnlyWhileAFingerIsOnIt) {
  button->setScale(2, -1);
  button->setZoom(-0.1f);
  director.touches().began(0, {200, 200});
  // The zoom is a share of the scale: 2 * (1 - 0.1) = 1.8 and -1 * 0.9 = -0.9, so a mirrored
  // button stays mirrored.
  EXPECT_FLOAT_EQ(button->scaleX(), 1.8f);
  EXPECT_FLOAT_EQ(button->scaleY(), -0.9f);
  // A copy made during a press takes the scale at rest, or it would stay shrunken.
  EXPECT_EQ(static_cast<Button&>(*button->copy()).scaleX(), 2);
  director.touches().canceled(0);
  EXPECT_EQ(button->scaleX(), 2);
  EXPECT_THAT(screen->log, ElementsAre("ok began", "ok canceled"));
}

TEST_F(ButtonTest, PicturesSetTheSizeUnlessItIsKept) {
  button->setPictures("half.png");
  EXPECT_EQ(button->size(), (Size{40, 20}));
  // A picture that can't be found leaves the size as it was.
  button->setPictures("nothing.png");
  EXPECT_EQ(button->size(), (Size{40, 20}));
  button->setKeepSize(true);
  button->setSize({10, 10});
  button->setPictures("half.png");
  EXPECT_EQ(button->size(), (Size{10, 10}));
}

TEST_F(ButtonTest, AnExactButtonAnswersOnlyWhereItsPictureIs) {
  button->setPictures("half.png");
  button->setExact(true);
  EXPECT_TRUE(button->hit({10, 10}));
  EXPECT_FALSE(button->hit({30, 10}));
}

TEST_F(ButtonTest, ACheckBoxTellsOnlyThePlayersTick) {
  auto box = screen->add(make<CheckBox>(), 0, "box");
  box->setPosition({500, 500});
  std::vector<bool> ticks;
  box->setTickHandler([&](bool on) { ticks.push_back(on); });
  // Set by code, so no tick is told. The two taps then switch it off and on again.
  box->setOn(true);
  tap(*box);
  tap(*box);
  EXPECT_THAT(ticks, ElementsAre(false, true));
}

TEST_F(ButtonTest, AShadeLetsTouchesThroughItsHoleOnly) {
  auto shade = screen->add(make<Shade>());
  shade->setAnchor({0, 0});
  shade->setSize(director.visibleSize());
  tap(*button);
  EXPECT_TRUE(screen->log.empty());
  // The hole lies over the button, so the tap reaches it and logs a beginning and an end.
  shade->setHole("half.png", {200, 200});
  tap(*button);
  EXPECT_EQ(screen->log.size(), 2u);
  shade->closeHole();
  tap(*button);
  EXPECT_EQ(screen->log.size(), 2u);
}
