/*
 * Tests what windows share: opening and closing, listening while covered, paying, and sending the
 * city's head-up display away. The fixture plays the city by answering cityHud and the HideTop and
 * ShowTop events with its own `hud` value. A test decides itself when the slide ends and when
 * another scene covers the city.
 */
#include "game/Ui/UiBase/Windows.h"

#include "engine/widgets/Input.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "layouts/ui/common/bombTips.h"
#include "support/Stage.h"

namespace qel {
namespace {
template <class Kind> struct Window : Screen<Kind, config::ui::common::bombTips> {
  int pops = 0;
  // Counts the calls, so a test can tell that opening finished exactly once.
  void popActionCallBack() override { pops++; }
};

struct LayerTest : Stage {
  Hud hud = Hud::There;
  // The function set in comeToCity() holds this fixture, so it must be replaced before the fixture
  // is gone.
  ~LayerTest() override {
    cityHud = [] { return Hud::None; };
  }
  /// A city whose display slides away until `slideEnds`.
  void comeToCity() {
    // Gives the display's state only while this scene is the running one; under another scene the
    // answer is None.
    cityHud = [this, city = &scene()] { return Director::get().running() == city ? hud : Hud::None; };
    eventManager->listen("HideTop", Listener([this] { hud = Hud::Leaving; }));
    eventManager->listen("ShowTop", Listener([this] { hud = Hud::There; }));
  }
  void slideEnds() {
    hud = Hud::Away;
    eventManager->sendEvent("HideTopEnd");
  }
  void handTaps(Vec2 place) {
    Director::get().touches().began(0, place);
    Director::get().touches().ended(0, place);
  }
  void cover() {
    Director::get().push(make<Scene>());
    tick();
  }
  void uncover() {
    Director::get().pop();
    tick();
  }
};
}  // namespace

TEST_F(LayerTest, AWindowSpringsOpenAndItsMaskCloses) {
  const auto window = open(make<Window<PopWnd>>());
  EXPECT_EQ(window->pops, 1);
  EXPECT_FLOAT_EQ(window->scaleX(), 1);
  handTaps({5, 5});
  EXPECT_FALSE(window);
}

TEST_F(LayerTest, AScreenHearsAgainWhatItHeardBeforeItWasCovered) {
  struct Hearing : Layer {
    int born = 0, entered = 0, events = 0;
    // One connection is made here and one in enter(), which runs again on the way back. The first
    // must be restored after the cover, the second must not, or `entered` would be 2.
    Hearing() {
      KingData->BaseInfoData->connect(10018, [this] { born++; }, sigPairs);
    }
    void enter() override {
      KingData->BaseInfoData->connect(10018, [this] { entered++; }, sigPairs);
      listen("BagDataUpdate", [this] { events++; });
    }
  };
  const auto screen = open(make<Hearing>());
  const auto fill = [] { KingData->BaseInfoData->parse({{"cash", 1}}, 10018); };
  cover();
  fill();
  EXPECT_EQ(screen->born, 0);
  uncover();
  fill();
  eventManager->sendEvent("BagDataUpdate");
  EXPECT_EQ(screen->born, 1);
  EXPECT_EQ(screen->entered, 1);
  EXPECT_EQ(screen->events, 1) << "what the first enter registered has ended";
}

TEST_F(LayerTest, TheHeadUpDisplayIsThereWhenNoOpenScreenWantsItAway) {
  comeToCity();
  const auto first = scene().add(make<Window<HideMainUIPopWnd>>());
  // The window waits unseen while the display is still leaving.
  EXPECT_FALSE(first->visible());
  slideEnds();
  EXPECT_TRUE(first->visible());
  const auto second = scene().add(make<Window<HideMainUILayer>>());
  EXPECT_TRUE(second->visible()) << "the display is away already";
  first->remove();
  // The second screen still wants it away.
  EXPECT_EQ(hud, Hud::Away);
  cover();
  const auto elsewhere = open(make<Window<HideMainUILayer>>());
  EXPECT_TRUE(elsewhere->visible());
  second->remove();
  EXPECT_EQ(hud, Hud::Away) << "nobody sees it";
  uncover();
  askHud();  // as the city does when it comes back
  EXPECT_EQ(hud, Hud::There);
}

TEST_F(LayerTest, WhatPaysIsFreeAgainAfterAnAnswerOrWhenItIsGivenUp) {
  const auto screen = open(make<Window<PopWnd>>());
  const auto yes = screen->find("YESbtn"), no = screen->find("NObtn");
  const std::vector<Ref<Button>> both{Ref<Node>(yes).as<Button>(), Ref<Node>(no).as<Button>()};
  const auto free = [&] { return both[0]->enabled() && both[1]->enabled(); };
  // Four ways for a payment to end: an answer, a refusal, a timeout event, and 540 ticks without
  // any word.
  for (const std::function<void()>& end :
       {std::function<void()>([&] { reply("SellItem"); }), {[&] { refuse("SellItem", 1); }}, {[&] { eventManager->sendEvent("NET_MSG_TIMEOUT"); }}, {[&] {
    tick(12 * 45);
  }}}) {
    screen->pay(both, "SellItem", {{"id", 1}});
    EXPECT_FALSE(both[0]->enabled() || both[1]->enabled());
    end();
    EXPECT_TRUE(free());
  }
}

TEST_F(LayerTest, AnAnswerBetweenTwoQuickTapsDoesNotPayTwice) {
  const auto screen = open(make<Window<PopWnd>>());
  const auto button = Ref<Node>(screen->find("YESbtn")).as<Button>();
  int paid = 0;
  button->onClick([&] {
    paid++;
    screen->pay(*button, "SellItem", {{"id", 1}});
  });
  const auto tapTwice = [&] {
    paid = 0;
    for (int i = 0; i < 2; i++) {
      handTaps(button->worldBox().middle());
      // The answer frees the button before the second tap, so being disabled isn't what stops that
      // tap.
      if (i == 0) reply("SellItem");
    }
    // Leaves a pause, so the first tap of the next round doesn't count as a quick one.
    tick(23);
    return paid;
  };
  EXPECT_EQ(tapTwice(), 1);
  button->setTouch({.on = true, .rapid = true});
  EXPECT_EQ(tapTwice(), 2);
}

TEST_F(LayerTest, ATouchOnTheMaskThatEndsTypingLeavesTheWindowOpen) {
  const auto window = open(make<Window<PopWnd>>());
  const auto field = window->add(make<Input>());
  field->setPosition({300, 300});
  field->attach();
  // The first touch ends the typing and the second closes the window.
  handTaps({5, 5});
  ASSERT_TRUE(window);
  EXPECT_FALSE(field->attached());
  handTaps({5, 5});
  EXPECT_FALSE(window);
}

TEST_F(LayerTest, ASilentSlideHoldsNoScreenForEver) {
  comeToCity();
  const auto window = scene().add(make<Window<HideMainUIPopWnd>>());
  // HideTopEnd is never sent here; the window gives up waiting between 30 and 60 ticks.
  tick(30);
  EXPECT_FALSE(window->visible());
  tick(30);
  EXPECT_TRUE(window->visible());
  EXPECT_EQ(window->pops, 1);
  window->remove();
}
}  // namespace qel
