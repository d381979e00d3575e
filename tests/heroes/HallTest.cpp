/*
 * Drives the hall where heroes are hired, the window that reveals the results, and the bag where
 * heroes are sold or reborn. The test answers each request itself: the list of bars fills the
 * hall, a hire reply opens or refills the result window, and hero events change the shared hero
 * store that the screens read. The order of event and reply matters, because a result can be
 * looked up just when its hero is already in the store.
 */
#include "game/Ui/MainCity/Pub/CPub.h"

#include "Heroes.h"
#include "game/Data/CTrainningData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/Hero/CHeroBag.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Pub/CPubNew.h"
#include "walk/Shown.h"

namespace qel::ui {
using walk::shown;

struct HallTest : HeroesTest {
  // The Ref doesn't keep the hall alive: it turns false once the hall is gone, which a case below
  // relies on.
  Ref<CPub> hall;
  void openHall(Value token = {{"type", 1}, {"freeNum", 2}}, Value ingots = {{"type", 3}, {"luck", 9}, {"appeartype", 1}}) {
    hall = open(make<CPub>());
    // The panels get their numbers from this reply, so the hall can't be read before it.
    reply("GetHeroPub", {{"barList", Value::list({token, ingots})}});
    settle();
  }
  bool sees(const char* panel, const char* node) { return named(*hall, panel, node).visible(); }
  std::string reads(const char* panel, std::initializer_list<const char*> path) { return text(Ref<Node>(hall->find(panel)), path); }
  static Value result(int64_t entId, int type, int num = 1) { return {{"entId", entId}, {"num", num}, {"type", type}}; }
  void hired(bool ten, Value::List chips) {
    reply("HireHero", {{"ten", ten}, {"luck", 8}, {"chips", Value::list(std::move(chips))}});
    settle();
  }
};

TEST_F(HallTest, TellsWhatIsFreeAndWhatIsSure) {
  openHall();
  // Two free hires left of five read as 3/5, and while one is left the cost is 0.
  EXPECT_EQ(reads("Panel1", {"free_count", "info"}), "3/5");
  EXPECT_EQ(reads("Panel1", {"cost", "num"}), "0");
  give(CPub::kToken, 12);
  EXPECT_EQ(reads("Panel1", {"cost", "sum"}), "(12)") << "from a chest in the bag over it";
  EXPECT_EQ(reads("Panel3", {"count", "info"}), "10");
  hall->requestShowBar();
  // A freeNum of 7 lies beyond the five and brings the tip and a cost of 1. The cd lies 2000 ahead
  // of now, so the ingot bar costs 200 until it has passed; the 150 ticks below outlast it without
  // another reply.
  reply("GetHeroPub", {{"barList", Value::list({Value{{"type", 1}, {"freeNum", 7}}, Value{{"type", 3}, {"luck", 0}, {"appeartype", 2}, {"cd", now + 2000}}})}});
  EXPECT_TRUE(sees("Panel1", "free_tip"));
  EXPECT_EQ(reads("Panel1", {"cost", "num"}), "1");
  EXPECT_EQ(reads("Panel3", {"count_over", "info"}), "橙");
  EXPECT_EQ(reads("Panel3", {"cost_1", "num"}), "200");
  EXPECT_TRUE(sees("Panel3", "CD"));
  tick(150);
  EXPECT_FALSE(sees("Panel3", "CD")) << "the next free one has come";
  EXPECT_EQ(reads("Panel3", {"cost_1", "num"}), "0");
}

TEST_F(HallTest, TwoQuickTapsHireOnceAndARefusalFreesTheButton) {
  openHall();
  Node& button = named(*hall, "btn_10");
  tap(button);
  // Goes straight to the touches, so that the second tap meets a request still unanswered.
  Director::get().touches().tap(button);
  const Value ask = sent("HireHero");
  EXPECT_EQ(ask["type"].num(), 3);
  EXPECT_TRUE(ask["ten"].truthy() && ask.has("countryId"));
  EXPECT_FALSE(hasSent("HireHero"));
  // The flag sits in the shared bag data and is off while a hire is out. It has to come back by
  // reply, refusal or the hall's removal, or it would stay off for other screens too.
  EXPECT_FALSE(KingData->BagData->showFragmentTips);
  refuse("HireHero", 1000);
  EXPECT_TRUE(KingData->BagData->showFragmentTips);
  tap(button);
  EXPECT_TRUE(hasSent("HireHero"));
  hall->remove();
  tick();
  EXPECT_TRUE(KingData->BagData->showFragmentTips) << "at the latest when the hall goes";
}

TEST_F(HallTest, TenResultsAreRevealedThenHiredAgain) {
  openHall();
  tap(*hall, "btn_10");
  // The player owns no 80002002 yet, so the first is a new hero and the second of the same kind
  // turns into fragments.
  hired(true, {result(80002002, 1), result(80002002, 1), result(32011001, 2, 3)});
  const Ref<CPubNew> window = shown<CPubNew>();
  ASSERT_TRUE(window);
  // A touch in the corner during the reveal must not close the window.
  Director::get().touches().began(0, {5, 5});
  Director::get().touches().ended(0, {5, 5});
  ASSERT_TRUE(window) << "not before all is revealed";
  EXPECT_THAT(toast(), testing::HasSubstr("自动转为碎片")) << "the second of the same";
  tick(100);
  Node& again = named(*window, "btn_more1_again");
  tap(again);
  // A single result takes over the same window. Kind 80004007 is that of hero 2, hence the toast
  // about owning him already.
  hired(false, {result(80004007, 1)});
  EXPECT_TRUE(named(*window, "Panel_1").visible());
  EXPECT_THAT(toast(), testing::StartsWith("已拥有"));
  push("HeroListEvent", {{"heroList", Value::list({hero(9, 80004007)})}});
}

TEST_F(HallTest, TheNewHeroTakesTheHallsPlace) {
  openHall();
  tap(*hall, "btn_1");
  // The hero arrives ahead of the hire reply, so btn_check finds him in the store and can open him
  // as hero 9.
  push("HeroListEvent", {{"heroList", Value::list({hero(9, 80002002)})}});
  hired(false, {result(80002002, 1)});
  tap(shown<CPubNew>(), "btn_check");
  settle();
  EXPECT_FALSE(hall);
  ASSERT_TRUE(shown<CHeroInfo>());
  EXPECT_EQ(shown<CHeroInfo>()->heroId(), 9);
}

/// Heroes 5 and 6 are as they came, 4 was raised.
struct HeroBagTest : HeroesTest {
  Ref<CHeroBag> bag;
  void openBag(CHeroBag::Tab tab) {
    const Value fresh{{"level", 1}, {"star", 0}};
    push("HeroListEvent", {{"heroList", Value::list({hero(5, 80002002, fresh), hero(6, 80003002, fresh)})}});
    bag = open(make<CHeroBag>(tab));
  }
  Node& node(const char* panel, const char* name) { return named(*bag, panel, name); }
};

TEST_F(HeroBagTest, SellsWhoWasNeverRaisedAndAsksForRareOnes) {
  openBag(CHeroBag::Sell);
  const auto list = Ref<Node>(&node("sellPanel", "heroList")).as<ListView>();
  // Heroes 1 to 4 have level 20 and a star, which keeps them off the list; the two fresh ones
  // remain.
  ASSERT_EQ(list->count(), 2u);
  tap(node("sellPanel", "ALL_CheckBox"));
  const auto souls = [](int kind) { return Tools->takeConfig("config/Data/hero/SysHero", kind).num("jianghun"); };
  EXPECT_EQ(text(Ref<Node>(&node("sellPanel", "info")), {"num"}), std::to_string(souls(80002002) + souls(80003002)));
  tap(node("sellPanel", "OKbtn"));
  tick(10);
  tap(scene(), "YESbtn");
  tick(20);
  EXPECT_EQ(sent("SellHeros")["heroIds"].size(), 2u);
  reply("SellHeros", {{"heroIds", Value::list({5, 6})}});
  EXPECT_EQ(list->count(), 0u);
  EXPECT_FALSE(KingData->heroSets->getHeroDataByHeroId(5));
}

TEST_F(HeroBagTest, SumsUpWhatTheChosenGiveBack) {
  push("HeroListEvent", {{"heroList", Value::list({hero(7, 80002001)})}});
  openBag(CHeroBag::Reborn);
  tap(node("rebornPanel", "ALL_CheckBox"));
  const Value items = Value::list({Value{{"entId", 30010003}, {"num", 2}}});
  // Two raised heroes stand outside the troop, 4 and 7, and each gets an answer of its own. The
  // rows add them up: money 100 + 50 = 150, and the shared item 2 + 2 = 4 in one row.
  reply("GetRebirthView", {{"resource", {{"money", 100}, {"items", items}}}});
  reply("GetRebirthView", {{"resource", {{"money", 50}, {"items", items}}}});
  const auto rows = Ref<Node>(&node("rebornPanel", "getItemListView")).as<ListView>();
  ASSERT_EQ(rows->count(), 2u);
  EXPECT_EQ(text(rows->row(0), {"name"}) + text(rows->row(0), {"num"}), "铜币150");
  EXPECT_EQ(text(rows->row(1), {"num"}), "4");
  tap(node("rebornPanel", "ALL_CheckBox"));
  EXPECT_EQ(rows->count(), 0u);
}
}  // namespace qel::ui
