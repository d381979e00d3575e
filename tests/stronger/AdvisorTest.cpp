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
  tap(*advisor->find("itemList")->find("item1"));
  settle();
  EXPECT_TRUE(walk::isShown<CHeroDetail>());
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
