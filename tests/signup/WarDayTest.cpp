#include "standin/WarDay.h"

#include <gmock/gmock.h>

#include "net/Wire.h"

/// The stand-in's country war: its day, and what it lets a player do.
struct WarDayTest : Wire {
  void login(Value choices) {
    choices.set("as", "starter");
    choices.set("quiet", 1);
    server.begin(choices);
    ASSERT_TRUE(working());
    ask("Login", {{"aid", "1"}, {"serverId", 1}});
    ask("CreateUser", {{"userName", "关兴"}, {"countryId", 3}, {"sex", 0}, {"icon", "1"}});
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
