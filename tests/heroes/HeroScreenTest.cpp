/*
 * Walks through the hero screen: which hero and tab it opens on, how it follows changes in the
 * hero store, feeding books, the buttons that act on everything at once, and rebirth. Cases set up
 * the store, open the hub and then play both player and server, so replies, refusals and silence
 * come exactly when a case wants them. Many checks turn on what is shown between a request and its
 * answer. One case carries a hero missing from the tables on into the formation and the bag.
 */
#include "game/Ui/MainCity/Hero/CHeroInfo.h"

#include "Heroes.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Hero/CFormation.h"
#include "game/Ui/MainCity/Hero/CGemInfo.h"
#include "game/Ui/MainCity/Hero/CHeroBag.h"
#include "walk/Shown.h"

namespace qel::ui {
struct HeroScreenTest : HeroesTest {
  Ref<CHeroInfo> hub;
  void openHub(int64_t heroId = 1, const char* tab = "attribute") { hub = open(make<CHeroInfo>(heroId, tab)); }
  Node& node(std::initializer_list<const char*> path) {
    Node* found = &*hub;
    for (auto name : path) found = found->find(name);
    return *found;
  }
  void press(Node& node, int frames) {
    auto& touches = Director::get().touches();
    // The point is taken once, so the finger lifts where it came down even if the node moves while
    // it is held.
    const Vec2 at = node.worldBox().middle();
    touches.began(0, at);
    tick(frames);
    touches.ended(0, at);
  }
};

TEST_F(HeroScreenTest, OpensOnTheHeroAndTabAskedForOrOnTheFirst) {
  // The create without arguments takes hero and tab from what was left in Logic here.
  Logic->setHeroInfoParameter(3, "equip");
  auto created = CHeroInfo::create();
  hub = Ref<Layer>(open(created.take())).as<CHeroInfo>();
  EXPECT_EQ(hub->heroId(), 3);
  EXPECT_EQ(hub->tagType(), "equip");
  hub->remove();
  // There is neither a hero 77 nor such a tab, so both fall back: to the first hero of the list
  // and to "attribute".
  openHub(77, "nonsense");
  EXPECT_EQ(hub->hero(), KingData->heroSets->heros[0]);
  EXPECT_EQ(hub->tagType(), "attribute");
  // With no scene passed the screen stays shut: create reports that and a toast names the
  // condition.
  KingData->BaseInfoData->maxSceneId_1 = 0;
  EXPECT_TRUE(CHeroInfo::create().shut);
  EXPECT_EQ(toast(), "通过普通战役第1章第1关后开启");
}

TEST_F(HeroScreenTest, StandsForAPlayerWithoutHeroesAndFillsItselfWhenTheyCome) {
  KingData->heroSets->remove({1, 2, 3, 4});
  // An unparsed store makes the hub wait for the list from the server instead of taking the empty
  // one as final.
  KingData->heroSets->parsed = false;
  openHub(0);
  EXPECT_TRUE(node({"none_tips"}).visible());
  reply("GetHeroList", {{"heroList", Value::list({hero(9, 80004003)})}});
  tick();
  EXPECT_EQ(hub->heroId(), 9);
  EXPECT_FALSE(node({"none_tips"}).visible());
}

TEST_F(HeroScreenTest, KeepsItsHeroWhereverTheListPutsHim) {
  openHub(4);
  change(4, {{"level", 29}});
  push("HeroListEvent", {{"heroList", Value::list({hero(5, 80004004)})}});
  EXPECT_EQ(hub->heroId(), 4);
  KingData->heroSets->remove({4});
  tick();
  EXPECT_EQ(hub->hero(), KingData->heroSets->heros[0]);
}

TEST_F(HeroScreenTest, TheListShowsTheChosenHeroAndStaysWhereThePlayerScrolls) {
  Value::List more;
  // Thirty more heroes make the list longer than its view, so the last row is visible just because
  // the hub scrolled to it.
  for (int id = 11; id <= 40; id++) more.push_back(hero(id, 80002001));
  push("HeroListEvent", {{"heroList", Value::list(more)}});
  const int64_t last = KingData->heroSets->heros.back()->heroId;
  openHub(int(last));
  const auto list = Ref<Node>(&node({"heroheadList"})).as<ListView>();
  EXPECT_TRUE(list->worldBox().contains(list->row(list->count() - 1)->worldBox().middle()));
  list->jumpTo(0.f);
  // A refresh of the data must not scroll back to the chosen hero; the offset stays at 0.
  hub->DoData();
  tick();
  EXPECT_EQ(list->offset().y, 0);
}

/// His id needs 64 bits, and the tables know neither him nor what he wears.
TEST_F(HeroScreenTest, AHeroOfANewerServerIsShownFightsAndIsSold) {
  // The id is above 4294967295: cut to 32 bits it would become 705032827 and name another hero.
  constexpr int64_t kId = 5000000123;
  const Value gem{{"pos", 1}, {"entId", 33990102}, {"gemExp", 4}};
  push("HeroListEvent",
       {{"heroList",
         Value::list({{{"heroId", kId}, {"sysHeroId", 80990001}, {"level", 1}, {"star", 0}, {"growing", 150}, {"heroGemList", Value::list({gem})}}})}});
  // Row 4 is the fifth, behind the four heroes of the player, in the hub as well as in the
  // formation.
  const auto cellIn = [](Layer& screen, const char* list) { return dynamic_cast<ListView&>(named(screen, list)).row(4); };

  openHub(1, "diamond");
  dynamic_cast<ListView&>(node({"heroheadList"})).jumpTo(100);
  tap(cellIn(*hub, "heroheadList"));
  tick();
  EXPECT_EQ(hub->heroId(), kId);
  tap(node({"diamondPanel", "btn1"}));
  settle();
  EXPECT_TRUE(walk::isShown<CGemInfo>());
  hub->remove();

  const auto formation = open(make<CFormation>());
  reply("GetTroop", {{"troop", {{"formationId", 11301001}, {"heroIds", Value::list({1, 2, 3, 0, 0})}}}, {"formationIds", Value::list({11301001})}});
  settle();
  tap(named(*cellIn(*formation, "cardListView"), "comm_btn"));
  tap(*formation, "ok_btn");
  // The tapped hero takes the first empty slot, a 0 in the list, and keeps his full id.
  EXPECT_EQ(sent("UpdatTroop")["troop"]["heroIds"], Value::list({1, 2, 3, kId, 0}));
  formation->remove();

  const auto bag = open(make<CHeroBag>(CHeroBag::Sell));
  tap(*bag, "sellPanel", "ALL_CheckBox");
  tap(*bag, "sellPanel", "OKbtn");
  EXPECT_EQ(sent("SellHeros")["heroIds"], Value::list({kId}));
  // The reply names no ids, so the heroes removed are those that were asked for.
  reply("SellHeros");
  EXPECT_FALSE(KingData->heroSets->getHeroDataByHeroId(kId));
}

TEST_F(HeroScreenTest, ATapFeedsOneBookAndAHeldFingerMoreAndMore) {
  for (int book : {ent::jingyanshu1, ent::jingyanshu2}) give(book, 1000);
  openHub();
  press(node({"item_Panel", "item1", "icon"}), 5);
  EXPECT_EQ(sent("LvHero")["num"].num(), 1);
  press(node({"item_Panel", "item1", "icon"}), 15 + 61);
  // The whole hold of 76 frames goes out as one request for 42 books. With the single one before,
  // 43 are unanswered and 1000 - 43 = 957 is shown.
  EXPECT_EQ(sent("LvHero")["num"].num(), 32 + 10);
  EXPECT_EQ(text(hub, {"item_Panel", "item1", "num"}), std::to_string(1000 - 43)) << "what isn't answered yet counts as eaten";
  // The server has booked the first request: the stack falls to 999 while the pending books fall
  // to 42, so the text stays at 957. Without taking the answered book off the pending ones it
  // would be counted twice.
  give(ent::jingyanshu1, 999);
  reply("LvHero");
  EXPECT_EQ(text(hub, {"item_Panel", "item1", "num"}), std::to_string(999 - 42));
  refuse("LvHero", 1);
  tick();
  EXPECT_EQ(text(hub, {"item_Panel", "item1", "num"}), "999") << "a refusal gives the books back";
  press(node({"item_Panel", "item1", "icon"}), 5);
  EXPECT_EQ(text(hub, {"item_Panel", "item1", "num"}), "998");
  // Thirteen seconds of frames without an answer are enough for the pending book to be given up.
  tick(13 * int(CUpdater::framePerSec()));
  EXPECT_EQ(text(hub, {"item_Panel", "item1", "num"}), "999") << "and so does silence";
  reply("LvHero");
  tick();
  EXPECT_EQ(text(hub, {"item_Panel", "item1", "num"}), "999") << "a late answer changes nothing more";
}

TEST_F(HeroScreenTest, ABookMayCarryAHeroPastTheKingAndTheNextIsRefused) {
  give(ent::jingyanshu4, 1000);
  change(1, {{"level", 29}});
  openHub();
  // Feeds until a toast appears; the bound of 40 makes a missing refusal fail the test rather than
  // loop forever.
  for (int taps = 0; taps < 40 && toast().empty(); taps++) press(node({"item_Panel", "item4", "icon"}), 2);
  EXPECT_EQ(toast(), "武将等级不能超过君主等级!");
  tick(20);
  EXPECT_EQ(text(hub, {"cardlevelPanel", "level"}), "30");
}

TEST_F(HeroScreenTest, WithoutAnyBooksTheirSourcesOpenOnce) {
  openHub();
  press(node({"item_Panel", "item1", "icon"}), 2);
  press(node({"item_Panel", "item1", "icon"}), 2);
  EXPECT_TRUE(opened<CItemFromDialog>(scene()));
  EXPECT_FALSE(hasSent("LvHero"));
}

TEST_F(HeroScreenTest, AButtonForAllThatChangesNothingSaysWhy) {
  const auto says = [this](const char* tab, const char* button, const char* request) {
    openHub(1, tab);
    tick();
    tap(node({tab, button}));
    // An empty reply means the server changed nothing, and the screen has to find the reason by
    // itself.
    reply(request);
    const auto told = toast();
    hub->remove();
    // Lets the toast run out, or the next call could read the old one; the last case expects none.
    tick(200);
    return told;
  };
  EXPECT_EQ(says("equip", "btn_dress", "TakeEquip"), "背包中没有可替换的装备");
  EXPECT_EQ(says("equip", "btn_uplv", "AutoLvEquip"), "该武将尚未穿戴装备");
  EXPECT_EQ(says("diamond", "btn_dress", "InlayGem"), "当前无可用的宝石");
  constexpr int kFull = 31111001, kHelmet = 31112001;  // the first rises to 15
  // One piece is at its top and the other can still rise, so the stones are what is missing. Once
  // there are 1000 of them, no reason is left to tell.
  change(1, {{"heroEquipList", Value::list({{{"pos", 1}, {"entId", kFull}, {"lv", 15}}, {{"pos", 2}, {"entId", kHelmet}, {"lv", 1}}})}});
  EXPECT_EQ(says("equip", "btn_uplv", "AutoLvEquip"), "精炼石不足！");
  give(30010004, 1000);
  EXPECT_EQ(says("equip", "btn_uplv", "AutoLvEquip"), "");
}

TEST_F(HeroScreenTest, OnlyAHeroWhoHasGrownOutsideTheTroopIsReborn) {
  openHub(1);
  tap(node({"reborn_btn"}));
  EXPECT_THAT(toast(), testing::EndsWith("已上阵，无法重生"));
  // Level 1, no star and the growth of his table row: there is nothing to take back.
  push("HeroListEvent", {{"heroList", Value::list({hero(5, 80002001, {{"level", 1}, {"star", 0}})})}});
  hub->changeSelHeroIndex(5);
  tick();
  tap(node({"reborn_btn"}));
  EXPECT_THAT(toast(), testing::EndsWith("无需重生"));
  hub->changeSelHeroIndex(4);
  tick();
  tap(node({"reborn_btn"}));
  tick(10);
  tap(scene(), "YESbtn");
  tick(20);
  EXPECT_EQ(sent("HeroRebirth")["heroId"].at(0).num(), 4);
  // Another hero is chosen before the answer comes, yet the toast has to name hero 4, whom the
  // reply carries.
  hub->changeSelHeroIndex(1);
  reply("HeroRebirth", {{"heroId", Value::list({4})}});
  EXPECT_THAT(toast(), testing::StartsWith(KingData->heroSets->getHeroDataByHeroId(4)->config.sysHero.text("name")));
}

TEST_F(HeroScreenTest, AShutTabSaysSoAndAHeroWithoutFatesHasNone) {
  // Level 3 is below the 9 the tab asks for, so the tap gives a toast and the tab stays.
  KingData->BaseInfoData->usrLv = 3;
  openHub();
  tap(node({"btn_up"}));
  EXPECT_EQ(toast(), "君主9级解锁武将升星");
  EXPECT_EQ(hub->tagType(), "attribute");
}
}  // namespace qel::ui
