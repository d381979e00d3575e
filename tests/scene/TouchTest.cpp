#include <gmock/gmock.h>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/LayoutBox.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct TouchTest : testing::Test {
  Director& director = Director::get();
  Touches& touches = director.touches();
  std::vector<std::string> log;
  Scene* scene = nullptr;
  TouchTest() {
    director.reset();
    director.push(make<Scene>());
    director.frame(0);
    scene = director.running();
  }
  ~TouchTest() override { director.reset(); }

  Ref<Node> target(Node& parent, const std::string& who, Rect place, bool claims = true) {
    auto node = parent.add(make<Node>(), 0, who);
    node->setAnchor({0, 0});
    node->setPosition({place.x, place.y});
    node->setSize({place.w, place.h});
    node->setTouchHandler([this, who, claims](TouchPhase phase, const Touch&) {
      static const char* const names[] = {" began", " moved", " ended", " canceled"};
      log.push_back(who + names[int(phase)]);
      return claims;
    });
    return node;
  }
  /// What a hand's tap there did.
  std::vector<std::string> handTaps(Vec2 place) {
    log.clear();
    touches.began(0, place);
    touches.ended(0, place);
    return std::exchange(log, {});
  }
  void frames(int count) {
    while (count-- > 0) director.frame(0);
  }
};
const std::vector<std::string> kNothing;
}  // namespace

TEST_F(TouchTest, WhatOpenedSinceTheLastFrameCoversAtOnce) {
  target(*scene, "button", {700, 500, 100, 100});
  auto window = scene->add(make<Node>());
  window->box().full = true;
  window->setTouchEnabled(true);
  EXPECT_EQ(handTaps({750, 550}), kNothing);
}

TEST_F(TouchTest, ASecondQuickTapReachesOnlyWhatLayThereAtTheFirst) {
  int onMap = 0;
  const auto pressed = [](const std::string& who) { return std::vector{who + " began", who + " ended"}; };
  const Rect place{100, 100, 50, 50};
  const Vec2 at{120, 120};
  // What the first tap does to the scene, and what the second then finds.
  const std::pair<std::function<void(Node & first)>, std::vector<std::string>> cases[] = {
      {[](Node&) {}, pressed("first")},
      {[&](Node&) { target(*scene, "opened", place); }, kNothing},
      {[](Node& first) { first.parent()->remove(); }, kNothing},                   // neither what lay below nor the map
      {[](Node& first) { first.parent()->setPosition({0, 50}); }, kNothing},       // the next row has moved up
      {[&](Node& first) { touches.renew(*first.parent()); }, kNothing},            // the rows stay, but show others
      {[&](Node& first) { touches.rest(first, 20); }, kNothing},
  };
  for (auto& [change, second] : cases) {
    scene->add(make<Node>())->setFingersHandler([&](TouchPhase, auto&) { onMap++; });
    auto below = target(*scene, "below", {0, 0, 300, 300});
    below->setTouch({.on = true, .swallow = false});
    auto window = scene->add(make<Node>());
    window->setAnchor({0, 0});
    target(*window, "next", {100, 50, 50, 50});
    auto first = target(*window, "first", place);
    EXPECT_EQ(handTaps(at), pressed("first"));
    change(*first);
    EXPECT_EQ(handTaps(at), second);
    EXPECT_EQ(onMap, 0);
    frames(21);
    EXPECT_NE(handTaps(at), kNothing) << "later it is meant";
    frames(21);
    onMap = 0;
    scene->removeChildren();
  }
}

TEST_F(TouchTest, OnASlowPhoneTheMomentOfASecondTapEndsWithItsTime) {
  struct Case {
    std::vector<int> frames;  // milliseconds
    bool meant;
  } cases[] = {
      {std::vector(14, 22), false},
      {std::vector(15, 22), true},
      {{83, 83, 83}, false},
      {{83, 83, 83, 83}, true},
      {{2000}, false},  // the program was held
      {{22, 22, 22, 22, 2000}, false},
      {{2000, 2000, 2000, 2000}, true},
  };
  int64_t now = 1000;
  for (auto& [lengths, meant] : cases) {
    holdClock(now);
    auto first = target(*scene, "first", {0, 0, 50, 50});
    handTaps({20, 20});
    first->remove();
    target(*scene, "next", {0, 0, 50, 50});
    for (const int length : lengths) {
      frames(1);
      holdClock(now += length);
    }
    EXPECT_EQ(handTaps({20, 20}).empty(), !meant) << lengths.size() << " frames, the last of " << lengths.back() << " ms";
    frames(16);
    scene->removeChildren();
  }
  releaseClock();
}

TEST_F(TouchTest, ItsNeighbourAndWhatIsRapidTakeEveryTap) {
  target(*scene, "neighbour", {50, 0, 50, 50});
  auto upgrade = target(*scene, "upgrade", {0, 0, 50, 50});
  upgrade->setTouch({.on = true, .rapid = true});
  EXPECT_THAT(handTaps({45, 20}), ElementsAre("upgrade began", "upgrade ended"));
  EXPECT_THAT(handTaps({55, 20}), ElementsAre("neighbour began", "neighbour ended"));
  upgrade->remove();
  target(*scene, "anew", {0, 10, 50, 50})->setTouch({.on = true, .rapid = true});
  EXPECT_THAT(handTaps({45, 20}), ElementsAre("anew began", "anew ended"));
}

TEST_F(TouchTest, TheFrontmostThatClaimsGetsTheTouchAlone) {
  auto back = target(*scene, "back", {0, 0, 100, 100});
  auto shy = target(*scene, "shy", {0, 0, 100, 100}, false);
  auto front = target(*scene, "front", {0, 0, 50, 50});
  touches.began(0, {60, 60});
  touches.moved(0, {70, 60});
  touches.ended(0, {200, 60});
  EXPECT_THAT(log, ElementsAre("shy began", "back began", "back moved", "back canceled"));
  log.clear();
  front->setVisible(false);
  shy->remove();
  touches.began(0, {10, 10});
  touches.ended(0, {11, 10});
  EXPECT_THAT(log, ElementsAre("back began", "back ended"));
}

TEST_F(TouchTest, ObserversSeeTouchesThatOthersTake) {
  auto button = target(*scene, "button", {0, 0, 100, 100});
  auto observer = target(*scene, "observer", {0, 0, 0, 0});
  observer->setTouch({.on = true, .swallow = false, .anywhere = true});
  EXPECT_EQ(touches.tap(*button), button);
  EXPECT_THAT(log, ElementsAre("observer began", "button began", "observer ended", "button ended"));
}

TEST_F(TouchTest, ANodeThatGoesIsToldFirst) {
  for (const bool hide : {true, false}) {
    auto panel = scene->add(make<Node>());
    auto button = target(*panel, "button", {0, 0, 100, 100});
    touches.began(0, {10, 10});
    hide ? panel->setVisible(false) : panel->remove();
    touches.moved(0, {20, 10});
    touches.ended(0, {20, 10});
    EXPECT_THAT(log, ElementsAre("button began", "button canceled"));
    log.clear();
    frames(16);
  }
}

TEST_F(TouchTest, ClippedPartsTakeNoTouches) {
  auto window = scene->add(make<Node>());
  window->setAnchor({0, 0});
  window->setSize({50, 50});
  window->setClipping(true);
  auto row = target(*window, "row", {0, 40, 50, 100});
  touches.began(0, {10, 60});
  touches.ended(0, {10, 60});
  EXPECT_THAT(log, IsEmpty());
  EXPECT_TRUE(touches.tap(*row)) << "the visible part can be tapped";
  row->setPosition({0, 60});
  EXPECT_FALSE(touches.tap(*row));
}

TEST_F(TouchTest, FreeFingersReachTheMapWhereverTheyLie) {
  auto frame = scene->add(make<Node>());  // it lies away from where coordinates begin
  frame->setPosition({500, 400});
  frame->setSize({100, 100});
  frame->setClipping(true);
  auto map = frame->add(make<Node>());
  std::vector<size_t> down;
  map->setFingersHandler([&](TouchPhase, const std::vector<Touch>& fingers) { down.push_back(fingers.size()); });
  target(*scene, "button", {0, 0, 100, 100});
  touches.began(0, {10, 10});
  touches.began(1, {300, 300});
  touches.began(2, {400, 300});
  touches.moved(2, {500, 300});
  touches.ended(1, {300, 300});
  EXPECT_THAT(down, ElementsAre(1, 2, 2, 2));
}

TEST_F(TouchTest, AListThatScrollsTakesTheTouchFromItsRow) {
  auto list = target(*scene, "list", {0, 0, 100, 100});
  auto row = target(*list, "row", {0, 0, 100, 20});
  touches.began(0, {10, 10});
  touches.steal(0, *list);
  touches.ended(0, {10, 50});
  EXPECT_THAT(log, ElementsAre("row began", "row canceled", "list ended"));
}
