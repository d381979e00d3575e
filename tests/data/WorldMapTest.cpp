/*
 * Checks the world map, a single city, the global city data and the gold war on records made
 * locally, without the shared services. The main question is what a second message does to the
 * first one's fields: whether entries are made anew, nested records are reset, and values set by
 * the client itself survive.
 */
#include "game/Data/CWorldMapData.h"

#include <gmock/gmock.h>

#include "game/Data/CGoldWarData.h"

using testing::ElementsAre;
using testing::Key;

namespace data {
namespace {
Value cities(int a, int b) { return {{"citys", Value::list({{{"cityId", a}, {"guildName", "蜀"}}, {{"cityId", b}}})}}; }
}  // namespace

TEST(WorldMap, HoldsTheCitiesLastAskedFor) {
  CWorldMapData world;
  world.parse(cities(1, 3), 10718);
  const auto old = world.citys.get(3);
  world.parse(cities(3, 5), 10718);
  EXPECT_THAT(world.citys, ElementsAre(Key(3), Key(5)));
  // City 3 is in both answers and still has to be a new entry.
  EXPECT_NE(world.citys.get(3), old);
}

TEST(WorldMap, CitiesTakeSignUpsOver) {
  CCountryCityData city;
  city.parse({{"userApply", {{"atk", {{"curNum", 4}}}, {"def", {{"curNum", 5}}}}}, {"builds", Value::list({{{"buildId", 7}}, {{"buildId", 2}}})}});
  // Sent as 7 and 2, but buildings() hands them out by rising buildId.
  EXPECT_EQ(city.buildings()[0]->buildId, 2);
  city.update({{"atk", {{"atkGuildId", 9}}}}, 10478);
  EXPECT_TRUE(city.guildApply->parsed && city.guildApply->atkGuildId == 9);
  // Keeps the old attack side, to show that the update puts a new one in its place: this one still
  // says 4 when the city says 6.
  const auto before = city.userApply->atk.ptr();
  city.update({{"userApply", {{"atk", {{"curNum", 6}}}}}}, 10488);
  EXPECT_TRUE(city.userApply->atk->curNum == 6 && before->curNum == 4);
  // The update brought no "def", so the 5 of the first message must not linger.
  EXPECT_FALSE(city.userApply->def->parsed || city.userApply->def->curNum.given());
}

TEST(WorldMap, LocalSignUpLastsUntilTheNextMessage) {
  CGlobalCityData world;
  world.userApplyId = 12;
  world.groupId = 1;
  world.parse({{"myCityId", 3}}, 10548);
  EXPECT_FALSE(world.userApplyId.given() || world.groupId.given());
}

TEST(GoldWar, EachAreaStartsAfresh) {
  CGoldWarData gold;
  gold.parse({{"sts", 1},
              {"failCountryId", 2},
              {"foodP1", {{"countryId", 1}}},
              {"goldUsers", Value::list({{{"userId", 8}, {"armyList", Value::list({{{"id", 9}}, {{"id", 4}}})}}})}});
  // Set by the test and in none of the bodies, so neither clear nor the next parse may reset it.
  gold.moveNum = 2;
  EXPECT_THAT(gold.goldUsers.get(8)->armyList, ElementsAre(Key(4), Key(9)));
  // Drops the users but leaves sts and parsed alone; only the next parse clears the fields it does
  // not bring.
  gold.clear();
  EXPECT_TRUE(gold.goldUsers.empty() && gold.sts == 1 && gold.parsed);
  gold.parse({{"goldMineId", 3}});
  EXPECT_FALSE(gold.sts.given() || gold.failCountryId.given() || gold.foodP1->parsed);
  EXPECT_EQ(gold.moveNum, 2);
}
}  // namespace data
