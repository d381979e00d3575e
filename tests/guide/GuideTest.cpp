/*
 * Checks the guide layer alone, over a bare scene with buttons that bear the node names its steps
 * look for. Touches go through the real dispatcher, so a test sees whether the layer lets them
 * pass, by the counters collected and others. The game's part is played by hand: guide::done(),
 * guide::ready(), refusals and network events are what move the layer on or end it. Tests begin at
 * step 102 for the most part, whose button sends GainBronze.
 */
#include "engine/widgets/Button.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "support/Stage.h"

namespace qel::ui {
/// The guide over a screen of two buttons, one of which the step "collect the wood" lights.
struct GuideTest : Stage {
  static constexpr int kWood = 102, kCopper = 103, kOffice = 104;
  Ref<Button> wood, copper, other;
  // Turns false once the layer has gone from the scene, which is how the tests see that the guide
  // has ended.
  Ref<CTutorialLayer> guide;
  int collected = 0, others = 0;

  GuideTest() {
    // Both outlive a test, and a remembered failure would change how the next one ends.
    TutorialGuideID = CTutorialLayer::failed = 0;
    // With 0 to collect, the step is skipped. Any other amount keeps steps 102 and 103 in the way.
    KingData->BaseInfoData->casBronze = KingData->BaseInfoData->casMoney = 5;
    wood = bubble("sawmill_Panel", {200, 300});
    copper = bubble("market_Panel", {400, 300});
    wood->onClick([this] {
      collected++;
      messageManager->sendProtocol("GainBronze");
    });
    other = scene().add(make<Button>());
    other->setPosition({700, 300});
    other->onClick([this] { others++; });
  }
  Ref<Button> bubble(const char* building, Vec2 place) {
    // The step finds its control by the building's panel and the bubble inside it, so both names
    // matter.
    const auto panel = scene().add(make<Node>(), 0, building);
    const auto button = panel->add(make<Button>(), 0, "bubble_Panel");
    button->setPosition(place);
    return button;
  }
  void begin(int step) {
    // Lies at 30, above the buttons at 0, so that touches come to the guide first. A test that
    // wants to cover the guide has to go higher.
    guide = scene().add(make<CTutorialLayer>(step), 30, "tutorialLayer");
    tick(10);
  }
  void touch(Vec2 from, Vec2 to) {
    auto& touches = Director::get().touches();
    touches.began(1, from);
    touches.moved(1, to);
    touches.ended(1, to);
    tick(10);
  }
  void touch(Vec2 place) { touch(place, place); }
  int step() const { return guide ? guide->protectID() : 0; }
};

TEST_F(GuideTest, OnlyTheLitControlIsTouched) {
  begin(kWood);
  EXPECT_EQ(sent("UserGuideSmallSetp")["step"].num(), kWood);
  EXPECT_TRUE(guide->lit() == wood.get());
  touch({700, 300});
  touch({200, 300}, {600, 500});  // slides off
  EXPECT_EQ(collected + others, 0);
  EXPECT_TRUE(guide->lit() == wood.get());
  touch({200, 300});
  // The light went out with the first press, so this second one is swallowed and collected stays
  // 1.
  touch({200, 300});
  EXPECT_EQ(collected, 1);
  EXPECT_FALSE(guide->lit());
  guide::done();
  tick(10);
  EXPECT_EQ(step(), kCopper);
  // The first ready() leaves the step as it is, and only the second moves it on to 104.
  guide::ready();
  EXPECT_EQ(step(), kCopper) << "opened, but without data";
  guide::ready();
  tick(10);
  EXPECT_EQ(step(), kOffice);
  touch({700, 300});
  EXPECT_TRUE(step() != kOffice && others == 0) << "somebody speaks: a touch anywhere goes on";
}

TEST_F(GuideTest, WithNothingToCollectTheStepIsLeftOut) {
  KingData->BaseInfoData->casBronze = 0;
  begin(kWood);
  EXPECT_EQ(step(), kCopper);
}

TEST_F(GuideTest, AnOpenMenuIsNotUnrolledAgain) {
  const auto bar = scene().add(make<Node>(), 0, "topBar");
  bar->add(make<Button>(), 0, "btn_open");
  begin(351);
  EXPECT_EQ(step(), 352);
}

TEST_F(GuideTest, APressThatLeadsElsewhereIsLitOnceMoreThenThePlayerIsFree) {
  begin(kWood);
  touch({200, 300});
  // At 40 it is above the guide's 30, like a dialog that the press has opened instead of what was
  // expected.
  const auto shortage = scene().add(make<Button>(), 40);  // lies over the control
  shortage->setPosition({200, 300});
  // The 135 frames would be enough to light the control again, but not while something covers it.
  tick(3 * 45);
  EXPECT_FALSE(guide->lit());
  shortage->remove();
  tick(2);
  EXPECT_TRUE(guide->lit() == wood.get());
  touch({200, 300});
  EXPECT_EQ(collected, 2);
  // After the second vain press the light stays out and touches pass, though the layer itself
  // remains and listens for done().
  tick(3 * 45);
  EXPECT_FALSE(guide->lit());
  touch({700, 300});
  EXPECT_EQ(others, 1);
  guide::done();
  tick(10);
  EXPECT_TRUE(guide->lit() == copper.get()) << "what it waits for may still come";
  touch({700, 300});
  EXPECT_EQ(others, 1);
}

TEST_F(GuideTest, AStepThatFailedIsKeptForOneMoreTry) {
  // Both rounds run on one fixture, so the failure of the first is remembered in the second: first
  // 102 is kept for another try, then 0, and the guide gives the step up.
  for (const int kept : {kWood, 0}) {
    begin(kWood);
    touch({200, 300});
    refuse("GainBronze", 1000);
    tick(10);
    EXPECT_FALSE(guide);
    EXPECT_EQ(TutorialGuideID, kept);
  }
}

TEST_F(GuideTest, ThePlayerIsFreeAgainWhateverGoesWrong) {
  const auto pressed = [this] { touch({200, 300}); };
  const std::map<std::string, std::function<void()>> troubles{
      {"the control is gone", [this] { wood->setVisible(false), tick(3 * 45); }},
      {"nothing comes of two presses", [&] { pressed(), tick(3 * 45), pressed(), tick(16 * 45); }},
      {"refused", [&] { pressed(), refuse("GainBronze", 1000); }},
      {"no answer", [&] { pressed(), eventManager->sendEvent("NET_MSG_TIMEOUT"); }}};
  for (auto& [name, happen] : troubles) {
    // One of the troubles hides the button, and each round needs it whatever the order of the map.
    wood->setVisible(true);
    begin(kWood);
    happen();
    tick(10);
    EXPECT_FALSE(guide) << name;
    EXPECT_FALSE(BFreshGuide) << name;
    others = 0;
    touch({700, 300});
    EXPECT_EQ(others, 1) << name;
  }
}

TEST_F(GuideTest, AStoryIsToldLineByLineAndTheFightGoesOnAfterwards) {
  int over = 0;
  const auto tell = [&](int stage, bool after) { guide::story(scene(), stage, after, [&] { over++; }); };
  // Stage 105 before the fight and 109 after it have no lines, so the callback has run by the time
  // story() returns.
  tell(105, false);
  tell(109, true);
  EXPECT_EQ(over, 2) << "there is nothing to tell";
  tell(109, false);
  tick();
  // The story before stage 109 takes two touches: the first brings the next line, the second calls
  // back.
  touch({300, 300});
  EXPECT_EQ(over, 2);
  touch({300, 300});
  EXPECT_EQ(over, 3);
  tell(109, false);
  tick();
  // A lost connection in the middle of the story also calls back, and just once, or the fight
  // would never start.
  eventManager->sendEvent("NET_MSG_TIMEOUT");
  EXPECT_EQ(over, 4);
}
}  // namespace qel::ui
