/*
 * Covers the screens for god pieces: wearing, exchanging, feeding, the suit effect, the bag list
 * and the search through chapters. The tests play the server by hand: pushes change the shared
 * player data, and a reply or a refusal then ends the request that a tap has sent. Where a request
 * succeeds, the pushed data comes before the reply, so a screen that goes on after the reply
 * already finds the new state.
 */
#include "game/Data/CGodEquipBagData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/MainCity/GodEquip/CDivineTroops.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipChange.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipInfo.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipPK.h"
#include "game/Ui/MainCity/GodEquip/CSearchConfirmDialog.h"
#include "game/Ui/MainCity/GodEquip/GoeUp.h"
#include "heroes/Heroes.h"
#include "walk/Shown.h"

namespace qel::ui {
using walk::isShown, walk::shown;

struct GodEquipTest : HeroesTest {
  static constexpr int kHeaven = 35101001, kWind = 35101002, kWater = 35101003;  // for the slots 1 to 3
  static Value piece(int id, int entId, int count = 1) { return {{"id", id}, {"entId", entId}, {"level", 0}, {"exp", 0}, {"count", count}}; }
  void tell(Value::List pieces) { push("ArmPieceListEvent", {{"infoList", Value::list(std::move(pieces))}}); }
  void wear(Value::List slots) {
    push("HeroListEvent", {{"heroList", Value::list({hero(1, 80004003, {{"heroArmPieceList", Value::list(std::move(slots))}})})}});
  }
  // The ids start above 900, so slot(1, kHeaven) has the id 901 and never meets the small ids of
  // the bag pieces. A worn piece tells its level as "lv", one in the bag as "level".
  static Value slot(int pos, int entId, int level = 0) { return {{"id", 900 + pos}, {"pos", pos}, {"entId", entId}, {"exp", 0}, {"lv", level}, {"count", 1}}; }
};

TEST_F(GodEquipTest, APieceIsPutOnFedAndTakenOff) {
  // No other bag list is pushed in this test, so piece 1 is still there as material after it has
  // been put on.
  tell({piece(1, kHeaven, 2)});
  const auto hub = open(::make<CDivineTroops>());
  settle();
  // The bag holds only a piece for slot 1, so the empty slot 3 has nothing to offer.
  tap(*hub, "item_Panel_3");
  EXPECT_EQ(toast(), "该部位没有可穿神兵");
  tap(*hub, "item_Panel_1");
  settle();
  tap(shown<CGodEquipChange>(), "EquipListcell");
  EXPECT_EQ(sent("PutOnArmPiece")["armpieceId"].num(), 1);
  wear({slot(1, kHeaven)});
  reply("PutOnArmPiece");
  settle();
  EXPECT_FALSE(isShown<CGodEquipChange>());

  tap(*hub, "item_Panel_1");
  settle();
  tap(shown<CGodEquipInfo>(), "uplevel_btn");
  tick(40);
  tap(shown<GoeUp>(), "upbtn");
  EXPECT_EQ(toast(), "您没有选择升级材料");
  tap(shown<GoeUp>(), "materialListcell");
  // One chosen piece of material is enough to set the price.
  EXPECT_EQ(text(hub, {"coin_Panel", "num"}), "5000");
  tap(shown<GoeUp>(), "upbtn");
  EXPECT_EQ(sent("LvArmPiece")["costList"].at(0)["armpieceId"].num(), 1);
  // After the refusal the hero data is unchanged, and the way back to taking the piece off has to
  // stay open.
  refuse("LvArmPiece", 1000);
  tap(shown<GoeUp>(), "backbtn");
  tick(40);
  tap(shown<CGodEquipInfo>(), "takeoff_btn");
  EXPECT_EQ(sent("TakeOffArmPiece")["pos"].num(), 1);
  // A slot is emptied by an entry with entId 0, not by leaving it out of the list.
  wear({Value{{"pos", 1}, {"entId", 0}}});
  reply("TakeOffArmPiece");
  settle();
  EXPECT_FALSE(isShown<CGodEquipInfo>());
}

TEST_F(GodEquipTest, AWornPieceIsExchanged) {
  wear({slot(1, kHeaven)});
  const auto hub = open(::make<CDivineTroops>());
  settle();
  tap(*hub, "item_Panel_1");
  settle();
  tap(shown<CGodEquipInfo>(), "change_btn");
  EXPECT_EQ(toast(), "背包中没有可换神兵");
  // The bag changes under the open info screen, which has to offer the exchange without being
  // opened again.
  tell({piece(7, kHeaven)});
  settle();
  tap(shown<CGodEquipInfo>(), "change_btn");
  tick(40);
  // The worn piece can't be taken off while its replacement is being chosen; the button comes back
  // once that choice is over.
  EXPECT_FALSE(dynamic_cast<Button&>(named(shown<CGodEquipInfo>(), "takeoff_btn")).enabled());
  tap(shown<CGodEquipChange>(), "EquipListcell");
  refuse("PutOnArmPiece", 1000);
  tap(shown<CGodEquipChange>(), "EquipListcell");
  EXPECT_EQ(sent("PutOnArmPiece")["armpieceId"].num(), 7);
  // The result of an exchange: the slot has a piece of level 3, piece 7 is used up with count 0,
  // and piece 8 is new in the bag.
  wear({slot(1, kHeaven, 3)});
  tell({piece(7, kHeaven, 0), piece(8, kHeaven)});
  tick();
  reply("PutOnArmPiece");
  tick(40);
  EXPECT_FALSE(isShown<CGodEquipChange>());
  EXPECT_EQ(text(shown<CGodEquipInfo>(), {"info", "level"}), "+3");
  EXPECT_TRUE(dynamic_cast<Button&>(named(shown<CGodEquipInfo>(), "takeoff_btn")).enabled());
}

TEST_F(GodEquipTest, ASuitLightsOnceWhenItIsComplete) {
  wear({slot(1, kHeaven), slot(2, kWind)});
  const auto hub = open(::make<CDivineTroops>());
  settle();
  const auto& ring = named(*hub, "EquipPanel");
  // The effect is made of extra children of the ring, so counting them tells whether it runs.
  const size_t before = ring.children().size();
  wear({slot(1, kHeaven), slot(2, kWind), slot(3, kWater)});
  settle();
  EXPECT_EQ(text(hub, {"equip_info"}), "破军3件：攻击+5%");
  EXPECT_EQ(ring.children().size(), before + 4);  // three trigrams and their light
  // The effect has ended and removed its nodes by then. The same three slots are pushed again to
  // show that an already complete suit doesn't light a second time.
  tick(160);
  wear({slot(1, kHeaven), slot(2, kWind), slot(3, kWater)});
  settle();
  EXPECT_EQ(ring.children().size(), before);
}

TEST_F(GodEquipTest, TheBagShowsMoreAtItsEnd) {
  Value::List pieces;
  // Forty different entity ids make forty cells: 36 are there at first, and reaching the end of
  // the list adds the other 4.
  for (int i = 0; i < 40; i++) pieces.push_back(piece(i + 1, kHeaven + i));
  tell(std::move(pieces));
  const auto hub = open(::make<CDivineTroops>());
  settle();
  auto& list = dynamic_cast<ListView&>(named(*hub, "itemList"));
  EXPECT_EQ(list.count(), 36u);
  list.jumpTo(100);
  settle();
  EXPECT_EQ(list.count(), 40u);
  EXPECT_FALSE(named(*hub, "more_tips").visible());
}

TEST_F(GodEquipTest, ASearchAsksForWhatItNeeds) {
  const auto chapter = open(::make<CGodEquipPK>());
  // Status 1 is a reward still to be fetched, which blocks a new search. With usedFree 1 out of
  // maxFreeNum 1 the free search is spent, and the next one costs a token.
  const auto view = [&](int status, int usedFree) -> Value {
    return {{"maxParentId", 2}, {"currentParentId", 2},    {"riskInfoList", Value::list({Value{{"riskId", 201}, {"status", status}}})},
            {"maxFreeNum", 1},  {"usedFreeNum", usedFree}, {"maxItemNum", 5},
            {"usedItemNum", 0}};
  };
  // The first request names no chapter; currentParentId in the reply tells which one is shown.
  EXPECT_EQ(sent("GetArmPieceParentView")["parentId"].num(), -1);
  reply("GetArmPieceParentView", view(1, 0));
  settle();
  tap(*chapter, "look_for_btn");
  EXPECT_EQ(toast(), "您有未领完的奖励，全部领取后再来寻访吧！");
  tap(*chapter, "get_btn");
  // The request names the only entry by its place, counted from 1, and not by its riskId 201.
  EXPECT_EQ(sent("ArmPieceRiskSweep")["pos"].num(), 1);
  refuse("ArmPieceRiskSweep", 1000);
  settle();

  // Entering again brings a fresh view, now with status 0, so the search is no longer held up by a
  // reward.
  chapter->enter();
  reply("GetArmPieceParentView", view(0, 0));
  settle();
  tap(*chapter, "look_for_btn");
  settle();
  tap(shown<CSearchConfirmDialog>(), "keep_btn");
  EXPECT_EQ(sent("ArmPieceRiskSearch")["keep"].num(), 1);
  tap(*chapter->find("PK_btn"));
  EXPECT_FALSE(hasSent("GetTroop")) << "it would be a fight against whoever is found";
  reply("ArmPieceRiskSearch", view(0, 1));
  tick(60);  // he appears
  tap(*chapter, "look_for_btn");
  settle();
  EXPECT_TRUE(isShown<CConfirmDialog>());  // for a token
  tap(shown<CConfirmDialog>(), "YESbtn");
  settle();
  push("ResourceEvent", {{"cash", 5000}});
  tap(shown<CFastBuyLayer>(), "buy_use_btn");
  // The token is in the bag before the reply to the purchase. After that reply the search dialog
  // comes by itself, without another tap on look_for_btn.
  give(ent::pozhenling, 1);
  reply("BuyItem");
  settle();
  EXPECT_FALSE(isShown<CFastBuyLayer>());
  tap(shown<CSearchConfirmDialog>(), "update_all_btn");
  EXPECT_EQ(sent("ArmPieceRiskSearch")["keep"].num(), 0);
}

TEST_F(GodEquipTest, ChaptersAreTurnedOneAtATime) {
  const auto view = [](int chapter) -> Value { return {{"maxParentId", 3}, {"currentParentId", chapter}, {"maxFreeNum", 1}}; };
  const auto chapter = open(::make<CGodEquipPK>());
  // Chapter 3 of 3 is the last one, so there is nothing to the right.
  reply("GetArmPieceParentView", view(3));
  settle();
  EXPECT_FALSE(named(*chapter, "arrow_R").visible());
  tap(*chapter, "arrow_L");
  EXPECT_EQ(sent("GetArmPieceParentView")["parentId"].num(), 2);
  tap(*chapter, "look_for_btn");
  EXPECT_FALSE(hasSent("ArmPieceRiskSearch"));  // it would be for the chapter that is left
  // A refused turn leaves the screen on chapter 3, so the same arrow has to work again and lead to
  // 2, not to 1.
  refuse("GetArmPieceParentView", 1000);
  tap(*chapter, "arrow_L");
  reply("GetArmPieceParentView", view(2));
  settle();
  EXPECT_TRUE(named(*chapter, "arrow_R").visible());
  EXPECT_EQ(text(chapter, {"top_Panel", "title"}), "第二章");
  tap(*chapter, "look_for_btn");
  EXPECT_EQ(sent("ArmPieceRiskSearch")["parentId"].num(), 2);
}
}  // namespace qel::ui
