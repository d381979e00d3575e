#include "standin/WarDay.h"

#include <gmock/gmock.h>

#include "net/Wire.h"
#include "standin/Realm.h"

/// The stand-in's country war: its day, and what it lets a player do.
struct WarDayTest : Wire {
  void login(Value choices) {
    choices.set("as", "starter");
    choices.set("quiet", 1);
    server.begin(choices);
    createKing();
    ASSERT_TRUE(until([this] { return day().period != 0; }));
  }
  WarDay& day() { return server.players().back().of<WarDay>(); }
  Value city(int64_t id) { return ask("GetCityList", {{"cityIds", Value::list({id})}})["citys"].at(0); }
};

TEST_F(WarDayTest, RunsThroughItsPeriodsAndForgetsSignUps) {
  std::vector<int64_t> periods;
  qel::messageManager->registerCmd("WarShortcutEvent", [&](const CSockMessage& message) { periods.push_back(message.body["currPeriod"].num()); });
  login({{"warPeriod", 2}});
  EXPECT_EQ(ask("DoUserApply", {{"cityId", 20}, {"group", 2}})["cityId"].num(), 20);
  EXPECT_EQ(ask("GetGlobalCity")["userApplyId"].num(), 20);
  EXPECT_EQ(ask("ReadyWar", {{"cityId", 20}})["users"].size(), 65u) << "sixty members, four helpers and he";
  EXPECT_TRUE(ask("WarEnter", {{"cityId", 20}}).isNothing()) << "too early";
  for (const int64_t next : {3, 6, 4, 5, 1}) {
    now = day().end;
    until([&] { return day().period == next; });
  }
  until([&] { return periods.size() >= 6; });
  EXPECT_THAT(periods, testing::ElementsAre(2, 3, 6, 4, 5, 1));
  EXPECT_FALSE(ask("GetGlobalCity").has("userApplyId"));
}

TEST_F(WarDayTest, ALeadingBidTakesTheAttack) {
  login({{"guildPost", 1}});
  const Value before = city(19);
  EXPECT_TRUE(ask("DoGuildApply", {{"cityId", 19}, {"food", before["guildApply"]["food"]}}).isNothing()) << "too low";
  const Value bid = ask("DoGuildApply", {{"cityId", 19}, {"food", 9000}});
  EXPECT_EQ(bid["remainFood"].num(), before["food"].num() - 9000);
  EXPECT_EQ(city(19)["guildApply"]["atkGuildName"], server.players().back().user["guildName"]);
  day().begin(WarDay::SignUp);
  EXPECT_EQ(ask("GetCountryWarList")["cityApplys"].at(1)["userApply"]["atk"]["applyFood"].num(), 9000);
  EXPECT_TRUE(ask("DoUserApply", {{"cityId", 13}, {"group", 1}}).isNothing()) << "too far";
  EXPECT_TRUE(ask("DoUserApply", {{"cityId", 4}, {"group", 1}}).isNothing()) << "full";
}

/// From the sign-up to the awards, the battle left to those who are there.
TEST_F(WarDayTest, WhoWinsACityHoldsItWhenTheAwardsBegin) {
  constexpr int64_t kLuoyang = 19;
  login({{"warPeriod", 2}});
  Player& me = server.players().back();
  EXPECT_EQ(ask("DoUserApply", {{"cityId", kLuoyang}, {"group", 1}})["cityId"].num(), kLuoyang);
  for (auto& [id, user] : day().camp(kLuoyang, 1)->users) user.set("power", 1'000'000);
  const int64_t ingots = me.user["cash"].num(), defence = city(kLuoyang)["defense"].num();
  now = day().end, until([&] { return day().period == WarDay::Battle; });
  now = day().end, until([&] { return day().period == WarDay::Rewards; });
  const Value result = ask("WarEnter", {{"cityId", kLuoyang}}), record = result["record"];
  EXPECT_TRUE(result["win"].truthy() && result["isAtk"].truthy());
  EXPECT_EQ(record["remainDefense"].num() + record["atkDefense"].num(), defence);
  EXPECT_EQ(ask("GetWarRank", {{"cityId", kLuoyang}, {"type", 1}})["ranks"].at(0)["userName"], record["winKillRank"]["userName"]);
  const auto holder = [&] {
    const Value reply = ask("GetGlobalCity");
    for (auto& one : reply["globalCitys"].items())
      if (one["cityId"].num() == kLuoyang) return std::pair(one["countryId"].num(), one["defense"].num());
    return std::pair<int64_t, int64_t>();
  };
  EXPECT_NE(holder().first, 3) << "not yet";
  EXPECT_EQ(me.user["cash"].num(), ingots);
  now = day().end, until([&] { return day().period == WarDay::Settling; });
  EXPECT_EQ(holder(), std::pair(int64_t(3), record["remainDefense"].num()));
  EXPECT_EQ(me.user["cash"].num(), ingots + result["my"]["extraRwd"].num() + record["winAward"].num());

  GameServer later;
  later.restore(server.records());
  EXPECT_EQ(later.players().back().of<Realm>().cities[kLuoyang]["countryId"].num(), 3) << "also for a later program";

  day().begin(WarDay::Bid);
  bool bordering = false;  // he has something else to attack
  for (auto& [id, group] : day().open()) bordering |= group == 1 && id != kLuoyang;
  EXPECT_TRUE(bordering);
}

/// Though its holder loses his other city the same day.
TEST_F(WarDayTest, TheCityThatHeHasWonIsHisCountrys) {
  Player me(server, {{"as", "newcomer"}, {"countryId", 3}, {"userId", 7}});
  WarDay& day = me.of<WarDay>();
  day.begin(WarDay::Bid);
  constexpr int64_t kXuchang = 5, kPuyang = 7, kJianye = 3;
  for (const int64_t id : {kJianye, kXuchang, kPuyang}) ASSERT_EQ(me.of<Realm>().cities[id]["countryId"].num(), id == kJianye ? 1 : 2);
  const Value::List he{{{"userId", 7}, {"countryId", 3}, {"group", 1}, {"troopType", 1}, {"win", 2}}};
  day.close(kPuyang, {1, {}, 180});
  day.close(kXuchang, {1, he, 180});
  day.close(kJianye, {1, {}, 180});
  day.begin(WarDay::Settling);
  EXPECT_EQ(me.of<Realm>().cities[kXuchang]["countryId"].num(), 3);
  EXPECT_EQ(me.of<Realm>().cities[kPuyang]["countryId"].num(), 1) << "the holder has got another one";
  EXPECT_EQ(me.of<Realm>().cities[kJianye]["countryId"].num(), 2);
}

/// Whichever country, and however long ago the server began.
TEST_F(WarDayTest, EachDayHasAWarForHim) {
  for (const int64_t country : {1, 2, 3}) {
    Player me(server, {{"as", "newcomer"}, {"countryId", country}});
    WarDay& day = me.of<WarDay>();
    for (int days = 0; days < 4; days++) {
      day.begin(WarDay::Bid);
      const auto wars = day.open();
      EXPECT_GE(wars.size(), 4u) << country;
      for (auto& [cityId, group] : wars)
        if (group == 1) day.close(cityId, {1, {}, 180});
      day.begin(WarDay::Settling);
      for (const int64_t each : {1, 2, 3}) EXPECT_FALSE(me.of<Realm>().citiesOf(each).empty());
    }
  }
}
