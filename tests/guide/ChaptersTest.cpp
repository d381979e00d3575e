/*
 * Plays the guide from login onwards against a game server run inside the test, one drawn frame at
 * a time. A test starts a role at a chosen stepId and won stage, then lets follow() touch its way
 * through, and follow() notes each new step in steps for the test to compare. Fights that come
 * between are sped up and their results closed on the way. TutorialGuideID is global, so it is set
 * back before a role enters.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Activities/PageWindow.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "game/Ui/Load/CLoading.h"
#include "game/Ui/MainCity/Builders/CBuilder.h"
#include "game/Ui/MainCity/Hero/CFormation.h"
#include "game/Ui/MainCity/Risk/CRisk.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatResult.h"
#include "game/Ui/War/CCombatResultLose.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "road/Road.h"

namespace qel::ui {
/// Plays as the guide says, with the stand-in server at the other end: touches what is lit, and anything while somebody speaks.
struct ChaptersTest : Road {
  // Steps in the order they came. Each call of follow() starts from step 0, so a step that is
  // still up from the call before is noted a second time.
  std::vector<int> steps;
  int reads = 0;  // frames for which he looks at what somebody says
  bool cheered = false;  // others have commented on his fight

  // A layer that is shown but not running counts as no guide, so callers need only test for null.
  static CTutorialLayer* guide() {
    auto* layer = shown<CTutorialLayer>();
    return layer && layer->running() ? layer : nullptr;
  }
  void begin(const Value& choices) {
    // A step left over from an earlier run in the same process would otherwise be taken up by the
    // new role.
    TutorialGuideID = 0;
    game.begin(choices);
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough()) << toast();
  }
  void wait(int frames = 60) {
    while (frames-- > 0) frame();
  }
  void touch(Vec2 place) {
    auto& touches = Director::get().touches();
    // Press and release lie a frame apart, so the game gets to react to the press before the
    // finger leaves.
    touches.began(1, place);
    frame();
    touches.ended(1, place);
    frame();
  }
  /// Follows the guide until that step has come, or until it ends for 0.
  testing::AssertionResult follow(int last) {
    int step = 0, frames = 0;
    // The patience is 1800 frames for one step, not for the whole way: a new step or a running
    // fight sets the count back to 0. Frames spent in wait() and touch() aren't counted.
    for (int waited = 0; waited < 40 * 45; waited++) {
      frame();
      auto* layer = guide();
      if (!layer) {
        const bool away = shown<CCombat>() || shown<CLoading>();
        if (shown<CCombat>()) cheered = cheered || !Logic->beNoBarrage(), endFight(), waited = 0;
        // The guide may be away for a moment between two steps, so its end is believed only after
        // 91 frames without it. Frames of a fight or of loading don't count, and a guide that
        // comes back starts the count anew.
        if (last == 0 && !away && ++frames > 90) return testing::AssertionSuccess();
        continue;
      }
      frames = 0;
      if (layer->protectID() != step) {
        steps.push_back(step = layer->protectID());
        waited = 0;
      }
      // Returns before the step is touched, so the next call finds it still waiting.
      if (step && step == last) return testing::AssertionSuccess();
      // At this step the formation's own button is pressed, whatever the guide lights.
      if (step == 412) walk::tap<CFormation>("ok_btn");
      else if (layer->speaks()) wait(reads), touch({30, 600});
      else if (layer->lit()) touch(layer->lit()->worldBox().middle());
    }
    return testing::AssertionFailure() << "nothing goes on after step " << step << "; toast: " << toast();
  }
  /// Speeds the replay up and closes its result.
  static void endFight() {
    Director::get().speed = 20;
    // Both buttons are tried on whichever result is up, next_btn first. A result that isn't shown
    // gives null and is passed over.
    for (const char* button : {"next_btn", "back_btn"})
      for (Layer* result :
           {static_cast<Layer*>(shown<CCombatResult>()), static_cast<Layer*>(shown<CCombatResultPVP>()), static_cast<Layer*>(shown<CCombatResultLose>())})
        if (Node* way = result ? result->find(button) : nullptr; way && way->shown()) Director::get().touches().tap(*way);
  }
};

TEST_F(ChaptersTest, ANewRoleGoesFromTheMapOverTheMineToTheFirstStageWon) {
  TutorialGuideID = 0;
  game.begin({{"as", "newcomer"}, {"quiet", 1}});
  comeToServerChoice();
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  ASSERT_TRUE(reach<CCreateUser>("OK_btn"));
  ASSERT_TRUE(until([] { return guide(); }));
  // Each time somebody speaks he now waits 360 frames before he touches, long enough for other
  // things to happen behind the talk.
  reads = 8 * 45;  // meanwhile armies arrive
  EXPECT_TRUE(follow(102));
  reads = 0;
  EXPECT_TRUE(follow(201));
  EXPECT_EQ(KingData->BaseInfoData->maxSceneId_1, 101);
  EXPECT_TRUE(cheered && Logic->beNoBarrage()) << "his first fight, and nothing else, has the others' comments";
  // A superset, because other steps come in between and 102 is noted by both calls of follow().
  EXPECT_THAT(steps, testing::IsSupersetOf({15, 21, 23, 28, 34, 36, 37, 101}));
}

TEST_F(ChaptersTest, EachChapterLeadsToItsEnd) {
  struct Chapter {
    int stepId, won, first, last;
  };
  const Chapter chapters[] = {
                                // the first three follow upon each other
      {1, 0, 101, 314},   {4, 110, 401, 412}, {5, 203, 501, 508}, {6, 206, 550, 558},
      {7, 209, 580, 591}, {8, 302, 701, 704}, {9, 307, 801, 806}, {10, 310, 901, 906}};
  for (auto& chapter : chapters) {
    steps.clear();
    // Only the chapter that ends with 412 is played without quiet, and only there is signView
    // expected at the end.
    const bool gifts = chapter.last == 412;
    begin({{"as", "newcomer"}, {"quiet", !gifts}, {"stepId", chapter.stepId}, {"maxSceneId_1", chapter.won}});
    if (auto& me = game.players().back(); chapter.won) {  // he has to win what comes then
      // The stages won are merely claimed by the choice above, so the heroes haven't grown with
      // them. A chapter that starts with nothing won keeps the heroes it is given.
      for (auto& [id, hero] : me.heroes) hero.set("level", 60);
      me.tell();
    }
    EXPECT_TRUE(follow(0)) << testing::PrintToString(steps);
    EXPECT_GT(game.players().back().user["stepId"].num(), chapter.stepId) << "the server counts it";
    EXPECT_TRUE(!steps.empty() && steps.front() == chapter.first && steps.back() == chapter.last)
        << "is there no \"" << (steps.empty() ? "" : GuideStep::of(steps.back()).lit) << "\"? " << testing::PrintToString(steps);
    EXPECT_EQ(bool(shown<signView>()), gifts) << "the gifts of the first days";
  }
}

TEST_F(ChaptersTest, TheDrillGroundAndWeakHeroesHaveStepsOfTheirOwn) {
  begin({{"as", "newcomer"}, {"quiet", 1}, {"stepId", 100}, {"maxSceneId_1", 310}});
  // This step is set by hand and check() is asked to take it up.
  TutorialGuideID = 601;
  guide::check(*shown<CMainCityLayer>());
  EXPECT_TRUE(follow(0));
  EXPECT_THAT(steps, testing::ElementsAre(601, 602, 603, 604));

  // The second role must not inherit the steps of the first, as the whole list is compared.
  steps.clear();
  begin({{"as", "newcomer"}, {"quiet", 1}, {"stepId", 100}, {"maxSceneId_1", 109}});
  shown<CMainCityLayer>()->show("Risk");
  ASSERT_TRUE(reach<CRisk>());
  eventManager->sendEvent("COMBAT_RISK_FINISH");
  EXPECT_TRUE(follow(0));
  EXPECT_THAT(steps, testing::ElementsAre(350, 351, 352, 353, 355, 356));
}

TEST_F(ChaptersTest, ANobleWhoHasHisBuilderIsOfferedNoTrial) {
  begin({{"as", "newcomer"}, {"quiet", 1}, {"stepId", 1}, {"vipLv", 5}});
  // Stopping at 113 means that the place where 110 would have come is already passed.
  EXPECT_TRUE(follow(113));
  EXPECT_THAT(steps, testing::Not(testing::Contains(110)));
}

TEST_F(ChaptersTest, TheServerMaySayThatNobodyIsLed) {
  begin({{"as", "newcomer"}, {"quiet", 1}, {"guideStepOpen", 1}});
  wait();
  EXPECT_FALSE(guide());
  EXPECT_EQ(game.players().back().user["stepId"].num(), 2);
}

TEST_F(ChaptersTest, ARequestThatFailsFreesThePlayer) {
  for (const auto& [request, step] : {std::pair{"GainBronze", 102}, {"FreeUseBuilder", 110}})
    for (const char* fault : {"error 1000", "silence"}) {
      begin({{"as", "newcomer"}, {"quiet", 1}, {"stepId", 100}});
      // What step 110 lights is on the builder's screen, so that has to be open before the guide
      // looks for it.
      if (step == 110) shown<CMainCityLayer>()->show("Builder"), reach<CBuilder>();
      TutorialGuideID = step;
      guide::check(*shown<CMainCityLayer>());
      ASSERT_TRUE(until([] { return guide() && guide()->lit(); })) << request;
      wait();
      // Spoiled only now, right before the press that sends it, so that the way up to here is
      // undisturbed.
      game.spoil(request, fault);
      touch(guide()->lit()->worldBox().middle());
      const int64_t from = now;
      // The city has to be there still: a guide that vanished because the player was thrown out
      // wouldn't do.
      EXPECT_TRUE(until([] { return shown<CMainCityLayer>() && !guide(); })) << request << " " << fault;
      EXPECT_LT(now - from, 16000) << request << " " << fault;
    }
}
}  // namespace qel::ui
