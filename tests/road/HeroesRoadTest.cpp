#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Data/CBagData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/MainCity/Bag/CBag.h"
#include "game/Ui/MainCity/Hero/CFormation.h"
#include "game/Ui/MainCity/Hero/CHeroBag.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/CHeroStarUp.h"
#include "game/Ui/MainCity/Hero/CSoldierUp.h"
#include "game/Ui/MainCity/Jumps.h"
#include "game/Ui/MainCity/Missions/MissionLayer.h"
#include "game/Ui/MainCity/Pub/CPubNew.h"
#include "game/config/EntityName.h"
#include "road/Road.h"

namespace qel::ui {
namespace ent = config::EntityName;

/// What the screens of heroes promise is what the server does.
struct HeroesRoadTest : Road {
  // Waits for no condition, unlike until: a frame moves the game's clock by 22 ms, so the default
  // 40 frames are 880 ms.
  void rest(int frames = 40) {
    while (frames-- > 0) frame();
  }
  // The city must already be showing. The wait is checked with EXPECT because ASSERT can't be used
  // in a function that returns a value.
  template <class T> T& openOnCity(const char* name) {
    shown<CMainCityLayer>()->show(name);
    EXPECT_TRUE(until(isShown<T>));
    rest(60);
    return *shown<T>();
  }
  // The result is compared with the node itself, so the check also fails when the touch ends at
  // another node, such as a window lying on top.
  template <class Screen, class... Names> void tap(const Screen& screen, Names... names) {
    Node& node = named(screen, names...);
    EXPECT_TRUE(Director::get().touches().tap(node) == &node) << node.name();
    rest();
  }
  static int64_t has(int64_t entId) { return KingData->BagData->getItemNumByEntId(entId); }
  // The hero must be among the player's, as the result is dereferenced at once.
  static data::CHeroInfo& hero(int64_t id) { return *KingData->heroSets->getHeroDataByHeroId(id); }
};

TEST_F(HeroesRoadTest, HeroesAreRaisedEquippedRebornAndHired) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  rest(100);
  auto& hub = openOnCity<CHeroInfo>("HeroInfo");
  hub.changeSelHeroIndex(103);
  rest();

  // Three numbers are kept because a book may show its effect in either the level or the
  // experience.
  const int64_t books = has(ent::jingyanshu2), level = hero(103).level, exp = hero(103).exp;
  tap(hub, "item_Panel", "item2", "icon");
  EXPECT_EQ(has(ent::jingyanshu2), books - 1);
  // A book adds 500 to exp, but when it lifts the level that sum need not hold, so either outcome
  // passes.
  EXPECT_TRUE(hero(103).level > level || hero(103).exp == exp + 500);
  EXPECT_EQ(dynamic_cast<Text&>(named(hub, "item2", "num")).text(), std::to_string(books - 1));

  // Compared only after both the equipment and the gems are on, so the rise is that of the two
  // together.
  const int64_t power = hero(103).fightPower;
  hub.setRightTagState("equip");
  rest();
  tap(hub, "rightPanel_equip", "btn_dress");
  tap(hub, "btn_uplv");
  hub.setRightTagState("diamond");
  rest();
  tap(hub, "rightPanel_diamond", "btn_dress");
  EXPECT_GT(hero(103).heroEquips.size(), 1u);
  EXPECT_GT(hero(103).heroGems.size(), 0u);
  EXPECT_GT(hero(103).fightPower, power);

  hub.changeSelHeroIndex(102);  // all his stars are lit
  hub.setRightTagState("up");
  rest();
  const int64_t star = hero(102).star;
  tap(hub, "hero_up");
  ASSERT_TRUE(until(isShown<CHeroStarUp>));
  // This window is closed first because the taps on light_up below have to reach the hub.
  shown<CHeroStarUp>()->remove();
  rest();
  EXPECT_EQ(hero(102).star, star + 1);
  EXPECT_EQ(hub.heroId(), 102);
  // The old value is read again in each round, so every tap must add its own 5; ten taps make 50.
  for (int i = 1; i <= 10; i++) {
    const int64_t growing = hero(102).growing;
    tap(hub, "light_up");
    EXPECT_EQ(hero(102).growing, growing + 5) << i;
  }
  hub.remove();
  rest();

  auto& bag = *shown<CMainCityLayer>()->add(make<CHeroBag>(CHeroBag::Reborn), 2);
  rest();
  tap(bag, "rebornPanel", "ALL_CheckBox");
  std::map<std::string, int64_t> promised;
  const auto rows = Ref<Node>(bag.find("getItemListView")).as<ListView>();
  // The rows are known only by their texts, so the shown name is the key that later matches the
  // itemName of the bag's stacks.
  for (auto& row : rows->rows()) promised[dynamic_cast<Text&>(named(*row, "name")).text()] = std::stoll(dynamic_cast<Text&>(named(*row, "num")).text());
  EXPECT_GT(promised.size(), 2u);
  std::map<std::string, int64_t> before;
  // One item may lie in several stacks, hence the sum by name.
  for (auto& stack : KingData->BagData->allItems) before[stack->config->item.text("itemName")] += stack->itemCount;
  tap(bag, "rebornPanel", "OKbtn");
  walk::tap<CConfirmDialog>("YESbtn");
  rest(60);
  // Taking the new sums from the old ones leaves a gain negative: 3 before and 10 after give -7,
  // which matches a promise of 7. An item the bag didn't have starts from 0, as the map makes its
  // entry.
  for (auto& stack : KingData->BagData->allItems) before[stack->config->item.text("itemName")] -= stack->itemCount;
  for (auto& [name, count] : promised) EXPECT_EQ(-before[name], count) << name;
  bag.remove();
  rest();

  const size_t heroes = KingData->heroSets->heros.size();
  auto& hall = openOnCity<CPub>("Pub");
  tap(hall, "btn_10");
  // Showing the screen isn't enough: its buttons come into view later, and the heroes are counted
  // after that.
  ASSERT_TRUE(until([] { return isShown<CPubNew>() && named(shown<CPubNew>(), "buttons").shown(); }));
  EXPECT_GT(KingData->heroSets->heros.size(), heroes);
}

TEST_F(HeroesRoadTest, ATroopIsSavedOnlyWhenItHasChanged) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  rest(100);
  const int64_t power = KingData->heroSets->getTotalFightPower();
  auto& formation = openOnCity<CFormation>("Formation");
  formation.OnHeroClick(105);
  formation.OnHeroClick(107);
  rest();
  tap(formation, "ok_btn");
  EXPECT_FALSE(isShown<CFormation>());
  // Only a difference is asked for, since a changed troop may be stronger or weaker than the old
  // one.
  EXPECT_NE(KingData->heroSets->getTotalFightPower(), power);
  EXPECT_TRUE(hero(107).bInFormation);
}

TEST_F(HeroesRoadTest, WhatLeadsToAHeroOpensHisTabAndAnotherSceneKeepsIt) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  rest(100);
  // Each pair is a tab of the bag and the tab the hero screen must then open on.
  for (auto [tab, expected] : {std::pair{"btn_equip", "equip"}, {"btn_diamon", "diamond"}}) {
    auto& bag = openOnCity<CBag>("Bag");
    tap(bag, tab);
    tap(bag, "btnsPanel", "btn1");
    ASSERT_TRUE(until(isShown<CHeroInfo>));
    EXPECT_FALSE(isShown<CBag>());
    EXPECT_EQ(shown<CHeroInfo>()->tagType(), expected);
    shown<CHeroInfo>()->remove();
    rest();
  }
  auto& missions = openOnCity<MissionLayer>("Mission");
  EXPECT_TRUE(goThere(1004, &missions));
  rest();
  EXPECT_FALSE(isShown<MissionLayer>());
  auto& hub = *shown<CHeroInfo>();
  EXPECT_EQ(hub.tagType(), "up");
  hub.changeSelHeroIndex(106);
  // try_emplace leaves a maker that is already registered as it is.
  CSceneManager::makers.try_emplace(qel::SceneId::World_Map, CTools::createScene);
  // These answers are set before the scene is pushed, so they are in place when it asks.
  for (const char* request : {"GetGlobalCity", "GetGoldMine"}) game.answer(request, Value::table());
  SceneManager->pushSceneWithLoading(qel::SceneId::World_Map);
  ASSERT_TRUE(until([] { return SceneManager->getCurRunningSceneId() == qel::SceneId::World_Map; }));
  rest();
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(until(isShown<CMainCityLayer>));
  rest(60);
  // The screen is looked up again instead of using hub, so the check holds whether the city kept
  // it or built another.
  ASSERT_TRUE(isShown<CHeroInfo>());
  EXPECT_EQ(shown<CHeroInfo>()->heroId(), 106);
  EXPECT_EQ(shown<CHeroInfo>()->tagType(), "up");
}

TEST_F(HeroesRoadTest, ABasicArmyBecomesEitherKindAndMissingTokensAreBought) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  rest(100);
  constexpr int kToken = 30010087;
  auto& me = game.players().back();
  auto& hub = openOnCity<CHeroInfo>("HeroInfo");
  // Each row holds the hero, the number in the name of the soldier button, and the army he must
  // end up with.
  for (auto [id, step, army] : {std::tuple{103, 2, 10110531}, {104, 3, 10110545}}) {
    // Paying away all he has and then gaining 2 gives exactly 2 tokens in both rounds, whatever
    // was there before.
    me.pay(kToken, me.count(kToken));
    me.gain(kToken, 2);
    me.tell();
    hub.changeSelHeroIndex(id);
    rest();
    tap(hub, "soldiersPanel", "btn");
    auto& window = *shown<CSoldierUp>();
    tap(window, "soldier_btn" + std::to_string(step));
    tap(window, "use_btn");
    ASSERT_TRUE(isShown<CFastBuyLayer>());
    tap(shown<CFastBuyLayer>(), "buy_use_btn");
    rest(60);
    EXPECT_FALSE(isShown<CFastBuyLayer>());
    EXPECT_EQ(hero(id).armyEntId, army);
    // None left means that the window bought just what was missing beyond the 2 he held.
    EXPECT_EQ(has(kToken), 0);
    window.remove();
    rest();
  }
}

TEST_F(HeroesRoadTest, HeroesAreSoldForWhatTheWindowSays) {
  comeToServerChoice();
  ASSERT_TRUE(playerGetsThrough());
  rest(100);
  auto& hall = openOnCity<CPub>("Pub");
  tap(hall, "hero_sell");
  auto& bag = *shown<CHeroBag>();
  const int64_t souls = has(ent::jianghun);
  const size_t heroes = KingData->heroSets->heros.size();
  tap(bag, "sellPanel", "ALL_CheckBox");
  // Read before the sale, while the window still shows its offer.
  const int64_t promised = std::stoll(dynamic_cast<Text&>(named(bag, "sellPanel", "info", "num")).text());
  EXPECT_GT(promised, 0);
  tap(bag, "sellPanel", "OKbtn");
  walk::tap<CConfirmDialog>("YESbtn");
  rest(60);
  EXPECT_EQ(has(ent::jianghun), souls + promised);
  EXPECT_EQ(KingData->heroSets->heros.size(), heroes - 2);
}
}  // namespace qel::ui
