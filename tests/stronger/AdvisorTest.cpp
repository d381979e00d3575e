/*
 * Drives the TipsManLayer and CHeroDetail screens through their own buttons, with hand-made
 * replies in place of a server. Each test opens a screen, taps, answers the request that was sent,
 * lets the screen settle and then reads its nodes.
 */
#include "game/Data/CModelData.h"
#include "game/Data/COnLineGiftData.h"
#include "game/Ui/MainCity/Sys/CHeroDetail.h"
#include "game/Ui/MainCity/Sys/TipsManLayer.h"
#include "heroes/Heroes.h"
#include "walk/Shown.h"

namespace qel::ui {
using AdvisorTest = HeroesTest;

TEST_F(AdvisorTest, TheAtlasLightsWhatThePlayerHas) {
  const auto advisor = open(::make<TipsManLayer>());
  EXPECT_TRUE(named(*advisor, "strategy_Panel").visible());
  tap(*advisor, "btn_hero");
  EXPECT_FALSE(named(*advisor, "Illustrations_Panel").visible());
  EXPECT_EQ(sent("GetUserAtlas")["type"].num(), 1);
  reply("GetUserAtlas", {{"type", 1}, {"infoList", Value::list({Value{{"type", 1}, {"color", 6}, {"endIdList", Value::list({80005001, 80005002})}}})}});
  settle();
  EXPECT_TRUE(named(*advisor, "Illustrations_Panel").shown());
  // The 2 counts the two ids in endIdList of the reply; the type and color of that entry decide
  // which button shows it.
  EXPECT_EQ(text(advisor, {"color_6", "num"}), "2/8");
  EXPECT_FALSE(named(*advisor, "color_7").visible());
  EXPECT_TRUE(advisor->find("effect_got_cell"));
  auto& list = dynamic_cast<ListView&>(named(*advisor, "itemList"));
  const auto lit = [&](const char* color) { return dynamic_cast<Button&>(named(*advisor, color)).highlighted(); };
  EXPECT_TRUE(lit("color_6"));
  // Scrolling alone moves the light: at the end of the list color_4 is lit without a tap.
  list.jumpTo(100);
  tick();
  EXPECT_TRUE(lit("color_4"));
  tap(*advisor, "color_5");
  tick();
  EXPECT_TRUE(lit("color_5"));
  EXPECT_GT(list.offset().y, 0);
  // The tap on color_5 left the list scrolled down, so it goes back to its start before a cell is
  // tapped.
  list.jumpTo(0);
  tick();
  tap(list, "item1");
  settle();
  EXPECT_TRUE(walk::isShown<CHeroDetail>());
}

TEST_F(AdvisorTest, AGiftThatWaitsComesFirstAndIsClaimed) {
  // The award time is already past, so the gift can be claimed at once; the later reply puts it
  // ahead of now, which hides the button.
  ModelData->OnLineGiftData->parse({{"level", 2}, {"nextAwdTime", now - 1000}}, 10916);
  const auto advisor = open(::make<TipsManLayer>());
  EXPECT_TRUE(named(*advisor, "online_Panel").visible());
  tap(*advisor, "CD_ListView", "get_btn");
  EXPECT_TRUE(hasSent("RewardOnlineGift"));
  reply("RewardOnlineGift", {{"level", 3}, {"nextAwdTime", now + 600000}});
  settle();
  EXPECT_EQ(text(advisor, {"CD_ListView", "title"}), "在线 15 分钟");
  EXPECT_FALSE(named(*advisor, "CD_ListView", "get_btn").visible());
}

TEST_F(AdvisorTest, ACardRefusesTabsWithoutContent) {
  const auto card = open(::make<CHeroDetail>(80001001));
  tap(*card, "btn_skill");
  EXPECT_TRUE(named(*card, "rightPanel_skill").visible());
  EXPECT_FALSE(named(*card, "skill2_Panel").visible());
  const auto nobody = open(::make<CHeroDetail>(1));
  tap(*nobody, "btn_group");
  EXPECT_EQ(toast(), "该武将没有情缘");
}
}  // namespace qel::ui
