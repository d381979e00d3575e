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
  EXPECT_TRUE(advisor->find("strategy_Panel")->visible());
  tap(*advisor->find("btn_hero"));
  EXPECT_FALSE(advisor->find("Illustrations_Panel")->visible());
  EXPECT_EQ(sent("GetUserAtlas")["type"].num(), 1);
  reply("GetUserAtlas", {{"type", 1}, {"infoList", Value::list({Value{{"type", 1}, {"color", 6}, {"endIdList", Value::list({80005001, 80005002})}}})}});
  settle();
  EXPECT_TRUE(advisor->find("Illustrations_Panel")->shown());
  EXPECT_EQ(text(advisor, {"color_6", "num"}), "2/8");
  EXPECT_FALSE(advisor->find("color_7")->visible());
  EXPECT_TRUE(advisor->find("effect_got_cell"));
  auto& list = dynamic_cast<ListView&>(*advisor->find("itemList"));
  const auto lit = [&](const char* color) { return dynamic_cast<Button&>(*advisor->find(color)).highlighted(); };
  EXPECT_TRUE(lit("color_6"));
  list.jumpTo(100);
  tick();
  EXPECT_TRUE(lit("color_4"));
  tap(*advisor->find("color_5"));
  tick();
  EXPECT_TRUE(lit("color_5"));
  EXPECT_GT(list.offset().y, 0);
  list.jumpTo(0);
  tick();
  tap(*list.find("item1"));
  settle();
  EXPECT_TRUE(walk::isShown<CHeroDetail>());
}

TEST_F(AdvisorTest, AGiftThatWaitsComesFirstAndIsClaimed) {
  ModelData->OnLineGiftData->parse({{"level", 2}, {"nextAwdTime", now - 1000}}, 10916);
  const auto advisor = open(::make<TipsManLayer>());
  EXPECT_TRUE(advisor->find("online_Panel")->visible());
  tap(*advisor->find("CD_ListView")->find("get_btn"));
  EXPECT_TRUE(hasSent("RewardOnlineGift"));
  reply("RewardOnlineGift", {{"level", 3}, {"nextAwdTime", now + 600000}});
  settle();
  EXPECT_EQ(text(advisor, {"CD_ListView", "title"}), "在线 15 分钟");
  EXPECT_FALSE(advisor->find("CD_ListView")->find("get_btn")->visible());
}

TEST_F(AdvisorTest, ACardRefusesTabsWithoutContent) {
  const auto card = open(::make<CHeroDetail>(80001001));
  tap(*card->find("btn_skill"));
  EXPECT_TRUE(card->find("rightPanel_skill")->visible());
  EXPECT_FALSE(card->find("skill2_Panel")->visible());
  const auto nobody = open(::make<CHeroDetail>(1));
  tap(*nobody->find("btn_group"));
  EXPECT_EQ(toast(), "该武将没有情缘");
}
}  // namespace qel::ui
