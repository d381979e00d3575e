#include "Wire.h"
#include "game/Data/CBagData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"

namespace {
/// The stand-in does what the client's windows promise.
struct Growing : Wire {
  Growing() {
    qel::dataCenter = std::make_shared<CDataCenter>();
    working();
    ask("Login", {{"aid", "liubei"}, {"serverId", "1"}});
    ask("GetUser");
    ask("GetTreasuryList");
    ask("GetHeroList");
  }
  // The data center is global, so it is dropped here and no test inherits the data of the one
  // before.
  ~Growing() override { qel::dataCenter = nullptr; }
  Player& me() { return server.players().front(); }

  /// Copper under 0.
  static std::map<int64_t, int64_t> promised(const std::vector<ItemQueries::Return>& items) {
    // Each part counts times the number of its item: a stack of 3 and a single one that give 50
    // apiece promise 200.
    std::map<int64_t, int64_t> gains;
    for (auto& one : items)
      for (auto& part : one.splitFor) gains[part.entId] += part.val * one.item->itemCount;
    return gains;
  }
  // The counts are noted before the request because gains are checked as differences. An empty
  // promise fails, otherwise a list without items would pass with nothing compared.
  void expectGains(const char* request, const Value& ids, const std::map<int64_t, int64_t>& gains) {
    std::map<int64_t, int64_t> before;
    for (auto& [entId, num] : gains) before[entId] = me().count(entId ? entId : int64_t(ent::tongbi));
    EXPECT_TRUE(ask(request, {{"ids", ids}}).isTable());
    EXPECT_FALSE(gains.empty());
    for (auto& [entId, num] : gains) EXPECT_EQ(me().count(entId ? entId : int64_t(ent::tongbi)), before[entId] + num) << entId;
  }
};

TEST_F(Growing, EquipmentGivesBackWhatTheSmithyShows) {
  Value melted = Value::list(), destroyed = Value::list();
  const auto strengthened = qel::dataCenter->takeEquipMeltList();
  for (auto& one : strengthened) melted.push(int64_t(one.item->id));
  expectGains("EquipRebirth", melted, promised(strengthened));
  // Asked for after the rebirth, so that it shows the equipment as that left it. A list taken
  // earlier could still promise materials that have just been paid back.
  const auto all = qel::dataCenter->takeSplitEquipList();
  for (auto& one : all) destroyed.push({{"id", int64_t(one.item->id)}, {"num", int64_t(one.item->itemCount)}});
  expectGains("EquipDestroy", destroyed, promised(all));
  // The whole list was handed in with full counts, so the client must have nothing left to offer.
  EXPECT_TRUE(qel::dataCenter->takeSplitEquipList().empty());
}

TEST_F(Growing, JadeIsEnoughForOneSkillLevel) {
  const Value skill{{"heroId", 101}, {"heroskillId", 10040003}}, next{{"heroId", 101}, {"heroskillId", 10040004}};
  EXPECT_TRUE(ask("LevelHeroSkill", skill).isTable());
  EXPECT_EQ(qel::KingData->heroSets->getHeroDataByHeroId(101)->skills[0].num("entId"), 10040004);
  // Nine stars are meant to rule out his rank as the obstacle, so that the refusal has to be the
  // shortage checked below.
  me().heroes[101].set("star", 9);
  EXPECT_FALSE(ask("LevelHeroSkill", next).isTable());
  EXPECT_EQ(session.errors.back().body["errCode"].num(), Refusal::kShortage);
}

TEST_F(Growing, GemsOfAChestAreWorthSomethingToTheOneThatIsWorn) {
  constexpr int64_t kCasket = 30020003, kHero = 101;
  // The bag is emptied so that it holds just what the ten caskets yield, and the loop below can
  // take each stack for gems.
  me().bag = Rows("id");
  me().gain(kCasket, 10);
  ask("UseItem", {{"entId", kCasket}, {"num", 10}});
  // Reads the client's hero and not the server's, so the last check also fails if the reply
  // doesn't reach the client.
  const auto worn = [&] { return qel::KingData->heroSets->getHeroDataByHeroId(kHero)->heroGems.at(1)->gemExp; };
  int64_t worth = worn(), num = 0;
  Value gems = Value::list();
  for (auto& [id, gem] : me().bag) {
    // Starts from what the worn gem has already and adds the table's exp for each gem: a stack of
    // 3 with 10 each adds 30.
    worth += gem["itemCount"].num() * tables.takeConfig("config/Data/goods/Gem", gem["entId"]).num("exp");
    num += gem["itemCount"].num();
    gems.push({{"treasuryGemId", id}, {"num", gem["itemCount"]}});
  }
  EXPECT_EQ(num, 10);
  ask("LvGem", {{"heroId", kHero}, {"gemIds", gems}, {"pos", 1}});
  EXPECT_EQ(worn(), worth);
}

TEST_F(Growing, ARebirthGivesBackEachPiece) {
  constexpr int64_t kHero = 109, kStarStones = 30010003, kArmyOrders = 30010087;
  // A high level and plenty of each material, so that none of the steps below fails for want of
  // something.
  me().user.set("usrLv", 100);
  me().bag = Rows("id");
  const auto fragments = tables.takeConfig("config/Data/hero/SysHero", me().heroes[kHero]["sysHeroId"]).num("soulEntId");
  for (const int64_t thing : {int64_t(ent::jingyanshu4), int64_t(ent::jianghun), int64_t(ent::duanyu), kStarStones, kArmyOrders, fragments})
    me().gain(thing, 100000);
  // Sums by kind over the stacks, so it doesn't matter if the returned things come back in other
  // stacks or another order.
  const auto has = [&] {
    std::map<int64_t, int64_t> things;
    for (auto& [id, stack] : me().bag) things[stack["entId"].num()] += stack["itemCount"].num();
    return things;
  };
  const auto before = has();
  const Value young = me().heroes[kHero];

  ask("LvHero", {{"heroId", kHero}, {"entId", int(ent::jingyanshu4)}, {"num", 300}});
  for (auto request : {"StrengthHero", "StarHero", "StrengthHero", "StarHero", "StrengthHero"}) EXPECT_TRUE(ask(request, {{"heroId", kHero}}).isTable());
  for (auto levels : {1, 2, 3}) {
    // Read anew in each round, because a level replaces the army and the skill by their
    // successors, and the requests must name the present ones.
    const auto& hero = me().heroes[kHero];
    const auto next = tables.takeConfig("config/Data/battle/Army", hero["armyEntId"]).ids("nextArmyIds").back();
    EXPECT_TRUE(ask("LevelHeroArmy", {{"heroId", kHero}, {"nextArmyId", next}}).isTable()) << levels;
    EXPECT_TRUE(ask("LevelHeroSkill", {{"heroId", kHero}, {"heroskillId", hero["skillIds"].at(0)}}).isTable()) << levels;
  }
  // Without this the comparison after the rebirth would also hold if nothing had been spent.
  EXPECT_NE(has(), before);
  ask("HeroRebirth", {{"heroId", Value::list({kHero})}});
  EXPECT_EQ(has(), before);
  EXPECT_EQ(me().heroes[kHero], young);
}

TEST_F(Growing, WhoSellsAHeroKeepsWhatHeWoreAndWasGiven) {
  constexpr int64_t kHero = 101;
  const Value hero = me().heroes[kHero];
  // A thing may be found by count or lie among the pieces, so both are added up.
  const auto has = [&](const Value& thing) {
    int64_t num = me().count(thing);
    for (auto& [id, piece] : me().pieces) num += piece["entId"] == thing ? piece["count"].num() : 0;
    return num;
  };
  // What he wears should come back once each. The numbers are assigned, not added, which fits only
  // if he wears no kind twice, and nine different keys are expected.
  std::map<int64_t, int64_t> then;
  for (auto list : {"heroEquipList", "heroGemList", "heroArmPieceList"})
    for (auto& worn : hero[list].items()) then[worn["entId"].num()] = has(worn["entId"]) + 1;
  EXPECT_EQ(then.size(), 9u);
  for (const Value spent = ask("GetRebirthView", {{"heroId", kHero}})["resource"]["items"]; auto& thing : spent.items())
    then[thing["entId"].num()] = has(thing["entId"]) + thing["num"].num();
  // Added to the entry that the view has set above. Were jianghun missing from the view, the entry
  // would start from 0 and not from what the king owns.
  then[ent::jianghun] += tables.takeConfig("config/Data/hero/SysHero", hero["sysHeroId"]).num("jianghun");  // his price
  ask("SellHeros", {{"heroIds", Value::list({kHero})}});
  EXPECT_TRUE(me().heroes.get(kHero).isNothing());
  for (auto [entId, num] : then) EXPECT_EQ(has(entId), num) << entId;
}

TEST_F(Growing, AStudyTakesItsTimeAndOneAtATime) {
  constexpr int kRunning = 10901018, kFormation = 10901083;
  // Another study is already running, so this one is refused until that one is cancelled, which
  // also gives copper back.
  EXPECT_FALSE(ask("LvTech", {{"entId", kFormation}}).isTable());
  const auto copper = me().count(ent::tongbi);
  EXPECT_TRUE(ask("CancelLvTech", {{"entId", kRunning}}).isTable());
  EXPECT_GT(me().count(ent::tongbi), copper);
  EXPECT_TRUE(ask("LvTech", {{"entId", kFormation}})["tech"].has("finishTime"));
  EXPECT_TRUE(ask("FastLvTech", {{"entId", kFormation}}).isTable());
  // The study was finished at once, so its formation must be listed without any waiting.
  const auto formations = ask("GetTroop")["formationIds"].items();
  EXPECT_NE(std::find(formations.begin(), formations.end(), Value(11303001)), formations.end());
}

TEST_F(Growing, GodPiecesAreWornFedAndWon) {
  ask("GetArmPieceInBag");
  EXPECT_TRUE(ask("PutOnArmPiece", {{"heroId", 101}, {"armpieceId", 903}}).isTable());
  // Kept across the feeding below, so the reply has to change this same hero on the client's side
  // and not put another in his place.
  const auto hero = qel::KingData->heroSets->getHeroDataByHeroId(101);
  EXPECT_EQ(hero->heroGodEquips.size(), 3u);
  // The entries name their things differently: costType 1 goes with the number of a single piece,
  // costType 2 with a kind of item and how many of it.
  const auto cost =
      Value::list({Value{{"armpieceId", 904}, {"num", 1}, {"costType", 1}}, Value{{"armpieceId", int(ent::baguatu3)}, {"num", 2}, {"costType", 2}}});
  EXPECT_TRUE(ask("LvArmPiece", {{"heroId", 101}, {"pos", 1}, {"costList", cost}}).isTable());
  EXPECT_EQ(hero->heroGodEquips.at(1)->level, 2);  // 4500 experience: 2250 for the second level, and 3000 for the third aren't there
  EXPECT_EQ(hero->heroGodEquips.at(1)->exp, 2250);

  EXPECT_FALSE(ask("ArmPieceRiskSweep", {{"parentId", 5}, {"pos", 3}}).isTable());
  EXPECT_EQ(ask("ArmPieceRiskSweep", {{"parentId", 5}})["posAwardList"].size(), 1u);
  EXPECT_EQ(ask("ArmPieceRiskSearch", {{"parentId", 5}, {"keep", 0}})["riskInfoList"].size(), 8u);
  const auto tokens = me().count(ent::pozhenling);
  // The second search has to name one token as its price, and the count must fall by just that
  // one.
  EXPECT_EQ(ask("ArmPieceRiskSearch", {{"parentId", 5}, {"keep", 0}})["usedItemNum"].num(), 1);
  EXPECT_EQ(me().count(ent::pozhenling), tokens - 1);

  // The fight may go either way, so the checks tie the report, the status of the place and the
  // award to its result and don't expect a victory.
  const auto fought = ask("ArmPieceParentRiskPk", {{"parentId", 5}, {"pos", 1}});
  EXPECT_EQ(ask("GetCombat", {{"combatId", fought["combatId"]}})["winType"].num() == 1, fought["win"].num() == 1);
  const auto found = ask("GetArmPieceParentView", {{"parentId", 5}})["riskInfoList"].at(0);
  EXPECT_EQ(found["status"].num(), fought["win"].num() ? 3 : 0);
  EXPECT_EQ(fought["rwd"]["awardList"].size() > 0, fought["win"].num() == 1);
}

TEST_F(Growing, WhatIsOfNoUseAtTheLastLevelStaysInTheBag) {
  constexpr int64_t kHero = 101, kPiece = 35101001, kTreatise = 30021001;
  me().heroes[kHero].set("heroArmPieceList", Value::list({{{"pos", 1}, {"entId", kPiece}, {"lv", 8}, {"exp", 1000}}}));
  me().gain(ent::baguatu3, 9999);
  const auto charts = me().count(ent::baguatu3), copper = me().count(ent::tongbi);
  // He offers far more than the piece can take. Three charts give 6000 of the 6500 that are
  // missing, the fourth covers the rest, and the others must stay.
  const Value all = Value::list({{{"armpieceId", int(ent::baguatu3)}, {"num", charts}, {"costType", 2}}});
  EXPECT_TRUE(ask("LvArmPiece", {{"heroId", kHero}, {"pos", 1}, {"costList", all}}).isTable());
  EXPECT_EQ(me().heroes[kHero]["heroArmPieceList"].at(0)["lv"].num(), 9);
  EXPECT_EQ(charts - me().count(ent::baguatu3), 4);  // of 2000 experience each for the 6500 that it lacks
  // Ten copper for each point of experience in the charts used, 80000 in all, and nothing for
  // those that stay.
  EXPECT_EQ(copper - me().count(ent::tongbi), 4 * 2000 * 10);

  // At level 100 a treatise has nothing left to raise, so its use must be refused without
  // consuming it.
  me().user.set("usrLv", 100);
  me().gain(kTreatise);
  me().tell();
  const auto treatises = me().count(kTreatise);
  EXPECT_FALSE(ask("UseItem", {{"entId", kTreatise}, {"num", 1}}).isTable());
  EXPECT_EQ(me().count(kTreatise), treatises);
}
}  // namespace
