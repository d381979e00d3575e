#include "game/Data/CHeroSets.h"

#include "World.h"

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace data {
namespace {
struct Heroes : World {
  CHeroSets& heroes = *qel::KingData->heroSets;

  /// A kind of hero of that grade, leading that army if one is named.
  static Row kind(int evaluate, int army = 0) {
    for (auto row : qel::Tools->takeConfig("config/Data/hero/SysHero"))
      if (row.num("evaluate") == evaluate && (!army || row.num("armyEntId") == army)) return row;
    ADD_FAILURE() << "no hero of grade " << evaluate;
    return {};
  }
  static Value hero(int id, Row kind, int star = 0, int level = 1) {
    return {{"heroId", id}, {"sysHeroId", kind["entId"]}, {"star", star}, {"level", level}, {"fightPower", id * 10}};
  }
  std::vector<int64_t> order() const {
    std::vector<int64_t> ids;
    for (auto& hero : heroes.heros) ids.push_back(hero->heroId);
    return ids;
  }
  void troop(Value::List ids) { qel::WarData->TroopInfoData->parse({{"troop", {{"heroIds", Value::list(ids)}}}}, 10252); }
};
}  // namespace

TEST_F(Heroes, StandInOrderTheTroopFirst) {
  heroes.parse({{"heroList", Value::list({hero(1, kind(3), 1), hero(2, kind(3), 2), hero(3, kind(3), 2, 9), hero(4, kind(5)), hero(5, kind(2))})}}, 10070);
  EXPECT_THAT(order(), ElementsAre(4, 3, 2, 1, 5));
  troop({5, 0, 1});
  EXPECT_THAT(order(), ElementsAre(1, 5, 4, 3, 2));
  EXPECT_EQ(heroes.getTotalFightPower(), 60);
  EXPECT_TRUE(heroes.checkSoulInTroopByEntId(kind(2).num("entId")) && heroes.checkChipInTroopByEntId(kind(2).num("soulEntId")));
  EXPECT_FALSE(heroes.checkSoulInTroopByEntId(kind(5).num("entId")) || heroes.checkChipInTroopByEntId(kind(5).num("soulEntId")));
  heroes.parse({{"heroList", Value::list({hero(4, kind(5))})}}, 10070);
  heroes.remove({1, 99});
  EXPECT_THAT(order(), ElementsAre(5, 4, 3, 2)) << "others than the removed stay";
}

TEST_F(Heroes, KnowTheirRowsFromTheFirstMessage) {
  const auto rider = kind(3, 10110501), archer = kind(3, 10110503);
  heroes.parse({{"heroList", Value::list({hero(1, rider), hero(2, archer)})}}, 10092);
  EXPECT_TRUE(heroes.heroList.get(1)->bFront && !heroes.heroList.get(2)->bFront);
  EXPECT_THAT(heroes.cavalrys, ElementsAre(heroes.heroList.get(1)));
  EXPECT_THAT(heroes.archers, ElementsAre(heroes.heroList.get(2)));
  EXPECT_THAT(heroes.heroList.get(1)->AllFates, ElementsAreArray(qel::Tools->takeConfig("config/Data/hero/HeroFate", rider.ids("heroFateIds"))));
}

TEST_F(Heroes, ShowWhatTheyGained) {
  CHeroInfo hero;
  std::vector<int64_t> before;
  hear({"HeroInfoUpdate"});
  qel::eventManager->listen("HeroInfoUpdate", [&] { before.push_back(hero.lastAbility.viewPower); });
  for (int power : {100, 130}) hero.parse({{"heroId", 7}, {"relifeNum", 2}, {"skillIds", Value::list({10010001, 1})}, {"viewPower", power}});
  EXPECT_THAT(before, ElementsAre(0, 100));
  EXPECT_THAT(heard(), testing::Each(testing::Pair("HeroInfoUpdate", Value(7))));
  EXPECT_EQ(hero.skills.size(), 1u);
  hero.parse({{"heroId", 7}});
  EXPECT_TRUE(!hero.viewPower.given() && hero.skills.empty() && hero.relifeNum == 2);
}

TEST_F(Heroes, KeepGodEquipmentOfSlotsThatAreNotMentioned) {
  CHeroInfo hero;
  const auto piece = [](int pos, int entId) { return Value{{"pos", pos}, {"entId", entId}, {"lv", 1}}; };
  hero.parse({{"heroArmPieceList", Value::list({piece(1, 35101001), piece(2, 35101002)})}});
  hero.parse({{"heroArmPieceList", Value::list({piece(1, 0)})}});
  EXPECT_THAT(hero.heroGodEquips, ElementsAre(testing::Key(2)));
  EXPECT_EQ(hero.heroGodEquips[2]->level, 1);
}
}  // namespace data
