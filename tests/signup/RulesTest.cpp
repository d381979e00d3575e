/*
 * Checks the rules of the sign-up as plain functions, without windows or a server. placeIn()
 * decides in what role and on which side a player may fight, borders() which cities can be
 * attacked, comesBefore() the order of a list, and rapidChoice() picks a war and a side from the
 * places found. Groups are 1 for the attack and 2 for the defence.
 */
#include "game/Data/SignUpRules.h"

#include <gmock/gmock.h>

#include "game/Tools/Tools.h"

namespace qel::signup {
namespace {
constexpr int64_t kLuoyang = 19, kJianye = 3, kXiangyang = 20;
// The leading true marks a side that is there, in contrast to kNobody.
Side side(int64_t country, const char* guild, int64_t players = 0, int64_t power = 0) { return {true, country, players, power, guild}; }
const Side kNobody;

struct SignUpRules : testing::Test {
  // The tables of the game are read through Tools, so it has to exist before a rule or a test asks
  // for one.
  SignUpRules() { Tools = std::make_shared<CTools>(); }
};

/// He is of country 1 and of guild "吴".
TEST_F(SignUpRules, TellWhereAPlayerMayFight) {
  const Player guildless{1, ""};
  // The unled sides belong to a country but name no guild.
  const Side own = side(1, "吴"), mates = side(1, "江东"), foe = side(2, "魏"), other = side(3, "蜀"), unled = side(1, ""), unledFoe = side(2, "");
  // A third party has no group yet, as he picks his side himself.
  const Place nowhere, attacker{Role::Member, 1}, defender{Role::Member, 2}, helpsAttack{Role::OwnHelper, 1}, helpsDefence{Role::OwnHelper, 2},
      chooses{Role::ThirdHelper};
  struct Case {
    const char* what;
    Side atk, def;
    Place near, far, open;
  };
  // The three places are for a city that borders his country, one that doesn't, and one where the
  // last argument of placeIn() is set. Attacking needs a border and defending doesn't, so with
  // mates on both sides he helps the attack nearby but the defence far away.
  const Case cases[] = {
      {"his guild attacks", own, foe, attacker, nowhere, attacker},
      {"his guild defends", foe, own, defender, defender, defender},
      {"mates attack", mates, foe, helpsAttack, nowhere, helpsAttack},
      {"mates defend", foe, mates, helpsDefence, helpsDefence, helpsDefence},
      {"his guild before mates", mates, own, defender, defender, defender},
      {"mates on both sides", mates, mates, helpsAttack, helpsDefence, helpsAttack},
      {"foreigners", foe, other, chooses, nowhere, chooses},
      {"one side only", foe, kNobody, nowhere, nowhere, chooses},
      {"his country without a guild", unled, foe, nowhere, nowhere, chooses},
  };
  for (auto& war : cases) {
    EXPECT_EQ(placeIn({kLuoyang, war.atk, war.def}, {1, "吴"}, true, false), war.near) << war.what;
    EXPECT_EQ(placeIn({kLuoyang, war.atk, war.def}, {1, "吴"}, false, false), war.far) << war.what;
    EXPECT_EQ(placeIn({kLuoyang, war.atk, war.def}, {1, "吴"}, false, true), war.open) << war.what;
  }
  // Both names are empty here. Comparing them alone would make him a member.
  EXPECT_EQ(placeIn({kLuoyang, unledFoe, unled}, guildless, true, false), nowhere) << "no guild isn't the same guild";
  EXPECT_EQ(placeIn({kLuoyang, foe, mates}, guildless, true, false), helpsDefence);
}

TEST_F(SignUpRules, NeighboursCountBothWays) {
  const Table& rela = Tools->requireConfig("config/Data/battle/WarCityRela");
  // The pair is asked in both orders, as a border that the table lists for one city must hold for
  // the other too.
  EXPECT_TRUE(borders(7, {kJianye}, rela) && borders(kJianye, {7}, rela));
  EXPECT_FALSE(borders(13, {kJianye, kXiangyang}, rela) || borders(kPass, {kPass}, rela));
}

TEST_F(SignUpRules, ListsBeginWhereManyFight) {
  const auto war = [](int64_t city, int64_t defenders, bool attacks = false) {
    return attacks ? War{city, side(1, "吴", defenders), side(2, "魏")} : War{city, side(2, "魏"), side(1, "吴", defenders)};
  };
  const War few = war(7, 9), fewer = war(9, 5, true), crowded = war(11, 12), eleven = war(kLuoyang, 11), capital = war(kJianye, 3);
  std::vector<War> wars{few, capital, eleven, fewer, crowded};
  std::sort(wars.begin(), wars.end(), [](auto& a, auto& b) { return comesBefore(a, b, 1); });
  std::vector<int64_t> order;
  for (auto& each : wars) order.push_back(each.cityId);
  // The wars with 12 and 11 of his countrymen come first. kJianye follows with three, ahead of
  // cities with five and nine, so the number doesn't decide among the less crowded.
  EXPECT_THAT(order, testing::ElementsAre(11, kLuoyang, kJianye, 9, 7));
}

TEST_F(SignUpRules, TheRapidChoiceSendsHimWhereHeIsNeeded) {
  constexpr int64_t kFull = 80;
  const Place attacker{Role::Member, 1}, chooses{Role::ThirdHelper};
  const auto choose = [](Side atk, Side def, Place place) { return rapidChoice({{kLuoyang, atk, def}}, {place}, 1).group; };
  const auto is = [](int64_t players, int64_t power) { return side(2, "魏", players, power); };
  EXPECT_EQ(choose(is(20, 5), is(20, 9), attacker), 1);
  // Group 0 means that no side is chosen.
  EXPECT_EQ(choose(is(20, 9), is(20, 5), attacker), 0) << "his side is strong enough";
  EXPECT_EQ(choose(is(kFull, 9), is(20, 5), attacker), 2) << "against his guild, since that is full";
  // At equal numbers and power he is sent to the defence.
  EXPECT_EQ(choose(is(20, 5), is(20, 5), chooses), 2);
  // The attackers are stronger, 9 against 5, but have four players against five, and he goes to
  // them.
  EXPECT_EQ(choose(is(4, 9), is(5, 5), chooses), 1);
  EXPECT_EQ(choose(is(kFull, 9), is(kFull, 5), chooses), 0);
  // The two failures must be told apart: in the first he may fight nowhere, in the second he may
  // but finds no room, so anyAllowed is set and cityId stays 0.
  const Rapid none = rapidChoice({{kLuoyang, is(1, 1), is(1, 1)}}, {{}}, 1), full = rapidChoice({{kLuoyang, is(kFull, 1), is(kFull, 1)}}, {chooses}, 1);
  EXPECT_FALSE(none.anyAllowed);
  EXPECT_TRUE(full.anyAllowed && !full.cityId);
}
}  // namespace
}  // namespace qel::signup
