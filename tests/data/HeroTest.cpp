/*
 * Checks the player's heroes: their order, their rows in battle, what they wear and when a red
 * point shows. The fixture takes hero kinds out of the config table and sends them as messages.
 * The answers also draw on the troop, the bag and the king's level, all of them shared data, so
 * the tests fill those as well. The last test walks one hero through levelling, growing and
 * gaining a star, each step resting on the state left by the one before.
 */
#include "game/Data/CHeroSets.h"

#include "World.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CGodEquipBagData.h"
#include "game/config/EntityName.h"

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
    // A fatal assertion can't be used in a function that returns a value, so the failure is noted
    // and an empty row goes back.
    ADD_FAILURE() << "no hero of grade " << evaluate;
    return {};
  }
  // The fight power is ten times the id, so a sum shows which heroes were counted.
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
  // Grade comes first, then star, then level: 4 has grade 5, 3 and 2 share grade and star but 3
  // has level 9, 1 has one star, and 5 has the lowest grade.
  heroes.parse({{"heroList", Value::list({hero(1, kind(3), 1), hero(2, kind(3), 2), hero(3, kind(3), 2, 9), hero(4, kind(5)), hero(5, kind(2))})}}, 10070);
  EXPECT_THAT(order(), ElementsAre(4, 3, 2, 1, 5));
  // The 0 is an empty place. The new troop alone reorders the heroes, and within it the usual
  // rules hold, so 1 comes before 5. Their power is 10 + 50 = 60.
  troop({5, 0, 1});
  EXPECT_THAT(order(), ElementsAre(1, 5, 4, 3, 2));
  EXPECT_EQ(heroes.getTotalFightPower(), 60);
  EXPECT_TRUE(heroes.checkSoulInTroopByEntId(kind(2).num("entId")) && heroes.checkChipInTroopByEntId(kind(2).num("soulEntId")));
  EXPECT_FALSE(heroes.checkSoulInTroopByEntId(kind(5).num("entId")) || heroes.checkChipInTroopByEntId(kind(5).num("soulEntId")));
  // A list with one hero in it doesn't drop the others, and removing the unknown id 99 changes
  // nothing.
  heroes.parse({{"heroList", Value::list({hero(4, kind(5))})}}, 10070);
  heroes.remove({1, 99});
  EXPECT_THAT(order(), ElementsAre(5, 4, 3, 2)) << "others than the removed stay";
}

TEST_F(Heroes, KnowTheirRowsFromTheFirstMessage) {
  const auto rider = kind(3, 10110501), archer = kind(3, 10110503);
  // The rider belongs in front and the archer behind, and both are sorted into their lists by this
  // first message.
  heroes.parse({{"heroList", Value::list({hero(1, rider), hero(2, archer)})}}, 10092);
  EXPECT_TRUE(heroes.heroList.get(1)->bFront && !heroes.heroList.get(2)->bFront);
  EXPECT_THAT(heroes.cavalrys, ElementsAre(heroes.heroList.get(1)));
  EXPECT_THAT(heroes.archers, ElementsAre(heroes.heroList.get(2)));
  EXPECT_THAT(heroes.heroList.get(1)->AllFates, ElementsAreArray(qel::Tools->takeConfig("config/Data/hero/HeroFate", rider.ids("heroFateIds"))));
  heroes.heroList.get(1)->parse({{"heroId", 1}, {"level", 9}}, 10090);
  EXPECT_EQ(heroes.heroList.get(1)->config.sysHero["entId"], rider["entId"]) << "a change may leave out his kind";
}

TEST_F(Heroes, ShowWhatTheyGained) {
  CHeroInfo hero;
  std::vector<int64_t> before;
  hear({"HeroInfoUpdate"});
  // The listener runs while the event is raised and sees the power from before the fill: 0 the
  // first time, then 100.
  qel::eventManager->listen("HeroInfoUpdate", [&] { before.push_back(hero.lastAbility.viewPower); });
  // Of the two skill ids, 1 leads to no skill, so one remains.
  for (int power : {100, 130}) hero.parse({{"heroId", 7}, {"relifeNum", 2}, {"skillIds", Value::list({10010001, 1})}, {"viewPower", power}});
  EXPECT_THAT(before, ElementsAre(0, 100));
  EXPECT_THAT(heard(), testing::Each(testing::Pair("HeroInfoUpdate", Value(7))));
  EXPECT_EQ(hero.skills.size(), 1u);
  // Power and skills are cleared when a message leaves them out, but relifeNum keeps its 2.
  hero.parse({{"heroId", 7}});
  EXPECT_TRUE(!hero.viewPower.given() && hero.skills.empty() && hero.relifeNum == 2);
}

TEST_F(Heroes, KeepWhatTheyWearInSlotsThatAreNotMentioned) {
  CHeroInfo hero;
  const auto slot = [](int pos, int entId) { return Value{{"pos", pos}, {"entId", entId}, {"lv", 1}, {"gemExp", 5}}; };
  const auto told = [&](int pos, int piece, int equip, int gem) {
    return Value{{"heroArmPieceList", Value::list({slot(pos, piece)})},
                 {"heroEquipList", Value::list({slot(pos, equip)})},
                 {"heroGemList", Value::list({slot(pos, gem)})}};
  };
  // The second message speaks of slot 2 alone, and slot 1 must not be lost by it. Only the entity
  // id 0 sent next empties slot 1.
  for (int pos : {1, 2}) hero.parse(told(pos, 35101001, 31112001, 33010102));
  hero.parse(told(1, 0, 0, 0));
  const auto second = ElementsAre(testing::Key(2));
  EXPECT_THAT(hero.heroGodEquips, second);
  EXPECT_THAT(hero.heroEquips, second);
  EXPECT_THAT(hero.heroGems, second);
  EXPECT_TRUE(hero.heroGodEquips[2]->level == 1 && hero.heroEquips[2]->level == 1 && hero.heroGems[2]->gemExp == 5);
}

TEST_F(Heroes, ShowARedPointWhenSomethingCanBeDone) {
  using namespace qel::config::EntityName;
  const auto sys = [](const char* name) { return qel::Tools->getSysParaValue(name).num(); };
  // The kind is also the stack's id, so holding the same thing again sets its count instead of
  // adding a stack.
  const auto hold = [](int64_t entId, int64_t count) { qel::KingData->BagData->updateParse({{"id", entId}, {"entId", entId}, {"itemCount", count}}, 10094); };
  auto& king = *qel::KingData->BaseInfoData;
  king.parse({{"usrLv", 12}, {"maxSceneId_1", 101}});
  const auto kind = Heroes::kind(3);
  heroes.parse({{"heroList", Value::list({hero(1, kind, 0, 12)})}}, 10070);
  auto& it = *heroes.heroList.get(1);
  // Growth starts at the kind's own value, which the cost below is counted from.
  it.growing = kind.num("growing");

  hold(jingyanshu2, 1);
  EXPECT_FALSE(heroes.heroUpAble(it)) << "no hero is above his king";
  // King and hero both stand at 12; one level more for the king makes room, and the book in the
  // bag does the rest.
  king.usrLv = 13;
  EXPECT_TRUE(heroes.heroUpAble(it) && heroes.heroRedPointVisible());
  hold(jingyanshu2, 0);
  EXPECT_FALSE(heroes.heroRedPointVisible());

  const auto limit = qel::Tools->takeConfig("config/Data/battle/RelifeGrowingLimit", "1_3").num("growing");
  // Ten points below the limit the hero can still grow, and a star has to wait.
  it.growing = limit - 10;
  const auto cost = heroes.getSoulConsume(it);
  // The price is a base plus an increment for every ten points grown so far.
  EXPECT_EQ(cost, double(limit - 10 - kind.num("growing")) * double(sys("HERO_GROWING_CONSUME_INCR")) / 10 + double(sys("HERO_GROWING_CONSUME_BASE")));
  // The cost may be a fraction, and the cast cuts it off. One less is then surely too little and
  // one more surely enough, whatever the tables say.
  hold(sys("HERO_GROWING_CONSUME_ITEM"), int64_t(cost) - 1);
  EXPECT_FALSE(heroes.heroDevAble(it));
  hold(sys("HERO_GROWING_CONSUME_ITEM"), int64_t(cost) + 1);
  EXPECT_TRUE(heroes.heroDevAble(it) && heroes.heroRedPoint(it) && !heroes.heroStarAble(it));

  // At the limit growing ends and the star opens, which takes both the item and the hero's soul
  // cards.
  it.growing = limit;
  const auto star = qel::Tools->takeConfig("config/Data/battle/RelifeLimit", kind.text("entId") + "_1");
  hold(star.num("entId"), star.num("entNum"));
  hold(kind.num("soulEntId"), star.num("heroCardNum"));
  EXPECT_TRUE(heroes.heroStarAble(it) && !heroes.heroDevAble(it));

  EXPECT_FALSE(heroes.goeHeroRedPoint(it));
  // The hero wears nothing, so a single piece that fits is enough for the point.
  qel::KingData->GodEquipBagData->parse({{"infoList", Value::list({{{"id", 1}, {"entId", 35101001}, {"count", 1}}})}});
  EXPECT_TRUE(heroes.goeHeroRedPoint(it));
}
}  // namespace data
