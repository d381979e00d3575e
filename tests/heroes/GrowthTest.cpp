/*
 * Plays through training a hero, raising his star and changing his army, with the test acting as
 * the server. Each case pushes hero data, opens a screen, taps it, then looks at the request that
 * went out and at what the screen shows after a reply or refusal. Reading a request with sent also
 * takes it away, so a later hasSent sees just what came after it.
 */
#include "Heroes.h"
#include "engine/Format.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Hero/Armies.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/CHeroStarUp.h"
#include "game/Ui/MainCity/Hero/CSoldierUp.h"
#include "game/Ui/MainCity/Hero/CSoldierUpInfo.h"
#include "walk/Shown.h"

namespace qel::ui {
using walk::shown;

/// Training, stars and armies.
struct GrowthTest : HeroesTest {
  Ref<CHeroInfo> hub;
  static constexpr int kToken = 30010087;
  /// Shows hero 1, who has no star yet, on the tab for training.
  void openTraining(int64_t growing) {
    // The push comes before the screen is made, so a first call already opens on the new values;
    // later calls keep the same hub and need the tick to refresh it.
    change(1, {{"star", 0}, {"growing", growing}});
    if (!hub) hub = open(make<CHeroInfo>(1, "up"));
    tick();
  }
  int litStars() {
    // A light counts as lit at full opacity, 255; each comparison adds 0 or 1.
    int lit = 0;
    for (int i = 1; i <= 10; i++) lit += named(*hub, "patternPanel", "light" + std::to_string(i)).opacity() == 255;
    return lit;
  }
  std::string growth(const char* when) { return text(Ref<Node>(named(*hub, "up").find("attr1")), {when}); }
};

TEST_F(GrowthTest, EachTrainingLightsAStarUntilTheNextStar) {
  const int64_t limit =
      Tools->takeConfig("config/Data/battle/RelifeGrowingLimit", "1_" + KingData->heroSets->getHeroDataByHeroId(1)->config.sysHero.text("evaluate"))
          .num("growing");
  // A training is worth 5 points and so is a light: 25 points short of the limit leaves 10 - 25 /
  // 5 = 5 lit, and "after" reads limit - 20. Both texts show a tenth of the value.
  openTraining(limit - 25);
  EXPECT_EQ(litStars(), 5);
  EXPECT_EQ(growth("before"), format("%.1f", double(limit - 25) / 10));
  EXPECT_EQ(growth("after"), format("%.1f", double(limit - 20) / 10));
  tap(*hub, "light_up");
  Director::get().touches().tap(named(*hub, "light_up"));
  EXPECT_TRUE(sent("StrengthHero")["streng"].truthy());
  EXPECT_FALSE(hasSent("StrengthHero")) << "two quick taps pay once";
  refuse("StrengthHero", 65536);
  EXPECT_TRUE(shown<CItemFromDialog>());
  shown<CItemFromDialog>()->remove();
  openTraining(limit);
  EXPECT_EQ(litStars(), 10);
  EXPECT_FALSE(named(*hub, "light_up").shown());
  EXPECT_TRUE(named(*hub, "hero_up").shown());
}

TEST_F(GrowthTest, AStarIsComparedForTheHeroWhoGotIt) {
  const int64_t limit =
      Tools->takeConfig("config/Data/battle/RelifeGrowingLimit", "1_" + KingData->heroSets->getHeroDataByHeroId(1)->config.sysHero.text("evaluate"))
          .num("growing");
  openTraining(limit);
  tap(*hub, "hero_up");
  ASSERT_TRUE(shown<CItemFromDialog>()) << "the stones are short, but the server decides";
  shown<CItemFromDialog>()->remove();
  // The choice moves to hero 2 while the answer for hero 1 is still out. The reply names nobody,
  // so the window has to remember whom the request was for; 777 belongs to hero 1 alone.
  hub->changeSelHeroIndex(2);
  change(1, {{"star", 1}, {"growing", limit + 50}, {"viewPower", 777}});
  reply("StarHero");
  ASSERT_TRUE(shown<CHeroStarUp>());
  EXPECT_EQ(text(Ref<Node>(shown<CHeroStarUp>()->find("before")), {"attr1", "num"}), "100");
  EXPECT_EQ(text(Ref<Node>(shown<CHeroStarUp>()->find("after")), {"attr1", "num"}), "777");
  EXPECT_EQ(hub->heroId(), 2);
}

TEST_F(GrowthTest, AtTheTopNothingIsSent) {
  change(4, {{"star", 4}, {"growing", 700}});
  hub = open(make<CHeroInfo>(4, "up"));
  EXPECT_EQ(litStars(), 10);
  tap(*hub, "light_up");
  EXPECT_EQ(toast(), "已达培养上限");
  EXPECT_FALSE(hasSent("StrengthHero"));
}

TEST_F(GrowthTest, ABasicArmyBecomesOneOfTwoAndRises) {
  change(1, {{"level", 30}});
  const auto window = open(make<CSoldierUp>(1));
  Node& convert = named(*window, "use_btn");
  EXPECT_TRUE(named(*window, "tip").visible());
  tap(*window, "soldier_btn3");
  EXPECT_FALSE(convert.visible());
  EXPECT_EQ(text(window, {"tip_1"}), "转换至该兵种需要武将40级");
  // Level 45 passes the 40 asked for, which leaves the tokens as the sole obstacle: 2 of 3.
  change(1, {{"level", 45}});
  give(kToken, 2);
  EXPECT_EQ(Ref<Node>(named(*window, "rightPanel").child("num")).as<Text>()->text(), "2/3");
  tap(convert);
  EXPECT_FALSE(hasSent("LevelHeroArmy"));
  ASSERT_TRUE(shown<CFastBuyLayer>()) << "the shop comes first";
  shown<CFastBuyLayer>()->remove();
  give(kToken, 3);
  tap(convert);
  EXPECT_EQ(sent("LevelHeroArmy"), (Value{{"heroId", 1}, {"nextArmyId", 10110515}}));
  give(kToken, 10);
  // Level and army go in one change, since a second change would put the level back to its
  // default.
  change(1, {{"level", 60}, {"armyEntId", 10110515}});
  reply("LevelHeroArmy", {{"heroId", 1}, {"nextArmyId", 10110515}});
  tap(*window, "soldier_btn2");
  EXPECT_TRUE(named(*window, "unchoose_tip").visible());
  tap(*window, "soldier_btn3");
  tap(*window, "unlock_btn");
  settle();
  ASSERT_TRUE(shown<CSoldierUpInfo>());
  tap(shown<CSoldierUpInfo>(), "use_btn");
  // The second rise is compared with the table row of the army he now has, not with a fixed id.
  EXPECT_EQ(sent("LevelHeroArmy")["nextArmyId"], armyRow(10110515)["nextArmyIds"]);
}

TEST_F(GrowthTest, AnArmyBeyondTheTablesStandsInItsHerosLine) {
  // No row exists for this id, so the name comes from 10110501 and the window shows the end of the
  // line.
  change(1, {{"armyEntId", 10119999}});
  const auto window = open(make<CSoldierUp>(1));
  EXPECT_EQ(text(window, {"namebkg", "name"}), armyRow(10110501).text("armyName"));
  EXPECT_TRUE(named(*window, "up_endtip").visible());
}
}  // namespace qel::ui
