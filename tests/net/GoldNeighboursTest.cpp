/*
 * Checks the other people in the gold mine: who digs, marches, calls for help or raids, and what
 * that does to the player. The tests act through requests, but also write straight into the rows
 * of the field to set up a meeting that chance would rarely bring. Time moves only when a test
 * passes it, in small steps where marches and arrivals matter and in large ones where only the sum
 * does. Rows that are compared later are copied first, because the field changes under them.
 */
#include "GoldWire.h"
#include "standin/Crowd.h"
#include "standin/Guild.h"

namespace {
/// The others in the mine.
struct GoldNeighbours : GoldWire {
  // Goes second by second, so that what falls due in between is handled in its turn and not in one
  // leap.
  void passSeconds(int seconds) {
    while (seconds--) pass(1000);
  }
  int64_t dug() { return me().of<Deeds>().today("GoldDug"); }
  /// Has somebody's army on its way to a point, where it arrives in a second.
  void sends(int64_t userId, int64_t point) {
    // An army's key is its owner's id times ten plus its place: the first one of user 2007 is
    // 20071. Status 2 means marching, and the caller must pass more than a second to see it
    // arrive.
    setAll(field().armies[userId * 10 + 1],
           {{"status", 2},
            {"armyPercent", 100},
            {"sourcePointid", field().users[userId]["pointId"]},
            {"pointId", point},
            {"startTime", now},
            {"endime", now + 1000}});
  }
  Value lastReport() { return ask("GetMyCombatReport")["reports"].items().back(); }
  // The guild is written to the player directly; entering again comes after it, so that the mine
  // is built up with him as a member.
  void join(const Value& someone) {
    for (auto field : {"guildId", "guildName"}) me().user.set(field, someone[field]);
    enter();
  }
};

/// As a player of each country, with the small mine that is open to it.
struct GoldOfACountry : GoldNeighbours, testing::WithParamInterface<std::pair<int64_t, int64_t>> {};
// Each pair is a country and the area of its small mine.
INSTANTIATE_TEST_SUITE_P(Countries, GoldOfACountry, testing::Values(std::pair(1, 9), std::pair(2, 10), std::pair(3, 8)));

TEST_P(GoldOfACountry, HeDigsAmongHisCountrymenForAnHour) {
  const auto [country, area] = GetParam();
  begin({{"as", "starter"}}, country, area, 20807);
  for (const Value map = ask("GetGoldMine"); auto& mine : map["mines"].items())
    if (mine["goldMineId"].num() == area) EXPECT_LT(mine["curPersonNum"].num(), mine["maxPersonNum"].num());
  // Ten minutes by seconds and fifty by minutes make the hour.
  passSeconds(600);
  for (int minutes = 0; minutes < 50; minutes++) pass(kMinute);
  EXPECT_GE(dug(), 720 * 70 / 100) << "an hour's yield, though others dig beside him";
  int others = 0;
  for (auto& [userId, user] : field().users) {
    // Only players count as countrymen; brigands and others have a userType other than 0.
    if (user["userType"].num() || userId == id()) continue;
    others++;
    EXPECT_EQ(user["countryId"].num(), country);
    EXPECT_EQ(user["guildId"].num(), GoldField::person(me(), userId)["guildId"].num()) << "everybody keeps his guild";
    EXPECT_EQ(ask("GetCommonUser", {{"userId", userId}})["goldMineId"].num(), area);
  }
  EXPECT_GT(others, 10);
  // The rows are listed beforehand, because the loop removes from the table that it would
  // otherwise walk through. Each one's armies go with him.
  for (const Value all = field().users.list(); auto& user : all.items()) {
    if (user["userId"].num() == id()) continue;
    for (int64_t pos = 1; pos <= 3; pos++) field().armies.remove(user["userId"].num() * 10 + pos);
    field().users.remove(user["userId"]);
  }
  passSeconds(120);
  EXPECT_GT(field().users.size(), 10u) << "others come in their place";
}

TEST_F(GoldNeighbours, WhomHisArmyMarchesOnIsThereWhenItComes) {
  begin({{"as", "starter"}, {"actionPoint", 1000}}, 3, 8, 20807);
  for (int marches = 0; marches < 5; marches++) {
    const Value somebody = std::next(field().users.begin(), marches)->second;
    const int64_t point = somebody["pointId"].num();
    if (somebody["userId"].num() == id()) continue;
    // Status 1 is an army at home. The one sent out in the round before is called back this way,
    // or it couldn't be sent again.
    army().set("status", 1);
    ASSERT_TRUE(send(point));
    while (now + 1000 < army()["endime"].num()) pass(1000);
    // At most a second is left before the army arrives, and the same person must still live there.
    ASSERT_TRUE(at(point)) << marches;
    EXPECT_EQ((*at(point))["userId"], somebody["userId"]) << marches;
  }
}

TEST_F(GoldNeighbours, OnlyRivalsRightBesideHimCostGold) {
  constexpr int64_t kDiagonal = 11414, kGuild = 103;
  enum { Player, Brigand };
  begin();
  me().user.set("guildId", kGuild);
  Value somebody = *at(kRival);
  // The first three differ from a true rival in one thing each: a diagonal place, a brigand, the
  // same guild. Only the last one, a player of another guild right beside him, takes 30 of every
  // 100: 200 becomes 140.
  const struct {
    int64_t point, type, guild, gold;
  } cases[] = {{kDiagonal, Player, 0, 200}, {kRival, Brigand, 0, 200}, {kRival, Player, kGuild, 200}, {kRival, Player, 0, 140}};
  for (auto& each : cases) {
    // The field is cut down to the two of them in each round, so that neither old neighbours nor
    // those who moved in meanwhile spoil the sum.
    Rows alone("userId");
    alone.add(field().users[id()]);
    setAll(somebody, {{"pointId", each.point}, {"userType", each.type}, {"guildId", each.guild}});
    alone.add(somebody);
    field().users = alone;
    const int64_t before = dug();
    pass(10 * kMinute);
    EXPECT_EQ(dug() - before, each.gold) << each.point << " " << each.type << " " << each.guild;
  }
}

TEST_F(GoldNeighbours, WhoeverGuardsABaseFightsFirst) {
  begin();
  const Value host = *at(kRival), foe = *at(kRival - 1);
  join(host);
  march(kRival);
  // The flag marks an army that stands guard in somebody else's base; without it the attacker
  // would meet the host.
  ASSERT_EQ(army()["flag"].num(), 1);
  sends(foe["userId"].num(), kRival);
  pass(2000);
  EXPECT_EQ(lastReport()["atk"]["userId"], foe["userId"]);
  EXPECT_EQ(lastReport()["def"]["userId"].num(), id());
  EXPECT_TRUE(lastReport()["def"].has("isXieFang"));

  // All armies are at home and free, so that somebody is able to follow the call.
  for (auto& [number, army] : field().armies) army.set("status", 1);
  ASSERT_TRUE(ask("GoldInvoteGuild", {{"inviteType", 2}, {"goldMineId", kArea}, {"targetId", host["userId"]}}).isTable());
  const Value calls = ask("GetGoldInvotes", {{"inviteTypes", Value::list({2})}})["invotes"];
  EXPECT_NE(calls.items().back()["context"].text().find(host["userName"].text()), std::string::npos);
  pass(10 * kMinute);
  // armyUserId is whose base is guarded, userId whose army it is; his own from above doesn't
  // count.
  EXPECT_TRUE(std::ranges::any_of(field().armies, [&](auto& army) {
    return army.second["flag"].num() && army.second["armyUserId"] == host["userId"] && army.second["userId"].num() != id();
  })) << "somebody has followed his call";
}

TEST_F(GoldNeighbours, OnlyHisOwnGuildReportsAndCalls) {
  begin();
  const auto reports = [&] { return ask("GetGuildCombatReport")["reports"]; };
  const auto calls = [&] { return ask("GetGoldInvotes", {{"inviteTypes", Value::list({1, 2, 3})}})["invotes"]; };
  const auto digs = [&](int64_t area) { return ask("GoldInvoteGuild", {{"inviteType", 3}, {"goldMineId", area}}).isTable(); };
  const Value mate = *at(kRival);
  EXPECT_EQ(reports().size() + calls().size(), 0u) << "he has none";
  EXPECT_FALSE(digs(kArea));
  me().gain("cash", 10000);
  ASSERT_TRUE(ask("CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}}).isTable());
  EXPECT_EQ(reports().size() + calls().size(), 0u) << "his is a minute old";

  join(mate);
  me().of<Guild>().founded = false;
  // Looks the guild up among the people of the world, not in the report or call that is being
  // checked.
  const auto isMate = [&](const Value& userId) { return me().world.of<Crowd>().people.get(userId.num())["guildId"] == mate["guildId"]; };
  EXPECT_GT(reports().size(), 0u);
  // Two truth values that differ: exactly one side of each fight belongs to the guild.
  for (const Value all = reports(); auto& report : all.items()) EXPECT_NE(isMate(report["atk"]["userId"]), isMate(report["def"]["userId"]));
  const auto before = calls().size();
  EXPECT_GT(before, 0u);
  for (const Value all = calls(); auto& call : all.items()) {
    EXPECT_TRUE(isMate(call["invoter"]["userId"]));
    // A call carries the mine in id and the base's owner in targetId, and both must still fit
    // together.
    EXPECT_TRUE(ask("CheckUserInGold", {{"goldMineId", call["id"]}, {"userId", call["targetId"]}})["isIn"].truthy()) << "it leads to him";
  }
  EXPECT_FALSE(digs(2)) << "his base isn't there";
  ASSERT_TRUE(digs(kArea));
  ASSERT_EQ(calls().size(), before + 1);
  EXPECT_NE(calls().items().back()["context"].text().find(me().user["userName"].text()), std::string::npos);
  // A whole day later only the calls of his mates may be left, and his own must be gone.
  pass(24 * 60 * kMinute);
  for (const Value all = calls(); auto& call : all.items()) EXPECT_TRUE(isMate(call["invoter"]["userId"])) << "his was yesterday's";
}

TEST_F(GoldNeighbours, ABrigandStandsUntilAllHisArmiesAreHurt) {
  begin();
  for (auto& [id, hero] : me().heroes) hero.set("level", 100), hero.set("star", 5);
  // A brigand doesn't stand there from the start, so up to a minute is given for one to come.
  for (int i = 0; i < 6 && !thief(0); i++) pass(10000);
  const int64_t camp = thief(0);
  const Value him = *at(camp), row = tables.takeConfig("config/Data/battle/GoldBrigandNpc", him["goldNpcId"].num())["armyNum"];
  // Counts the brigand's armies that can still fight, the outer ones with 1 and the inner ones
  // with 0.
  const auto fit = [&](int64_t outer) {
    return std::ranges::count_if(field().armies, [&](auto& army) {
      return army.second["userId"] == him["userId"] && army.second["atkType"].num() == outer && army.second["status"].num() == 1;
    });
  };
  EXPECT_EQ(fit(0) + fit(1), row.num());
  // The first victory already uses up the outer armies, and the inner ones last until the third.
  // Only then does the camp turn into a chest, which is state 3.
  for (int victories = 1; victories <= 3; victories++) {
    EXPECT_GT(fit(0), 0);
    march(camp);
    EXPECT_EQ(fit(1), 0) << "the outer ones fight first";
  }
  EXPECT_EQ(fit(0), 0);
  EXPECT_EQ(thief(3), camp);
  // A stranger's army reaches the chest a second later and must leave it where it is.
  sends((*at(kRival))["userId"].num(), camp);
  pass(2000);
  EXPECT_EQ(thief(3), camp) << "the chest is his";
}

TEST_F(GoldNeighbours, MoreBrigandsComeOnTheDaysOfTheirRaids) {
  server.begin({{"as", "starter"}, {"quiet", 1}});
  createKing(3);
  std::map<std::string, int> days;
  for (int day = 0; day < 7; day++) {
    enter(2 + day % 2);
    passSeconds(5);
    // The names are strung together in the order of the field, so a day with two kinds of brigands
    // gives one longer key.
    std::string names;
    for (auto& [id, user] : field().users)
      if (user["userType"].num() == 1) names += user["userName"].text();
    days[names]++;
    pass(24 * 60 * kMinute);
  }
  // Seven days in a row hold each weekday once, so the counts are the same whichever day the clock
  // starts on.
  EXPECT_EQ(days, (std::map<std::string, int>{{"贼寇", 5}, {"贼寇流寇", 2}}));
}

TEST_F(GoldNeighbours, TheMineNeverClosesAndCountriesDigAllDay) {
  begin();
  // The start of the day in UTC plus 16 hours is midnight in China, which is 8 hours ahead.
  const int64_t midnight = now / 86400000 * 86400000 + 16 * 60 * kMinute;
  pass(midnight - now);
  // Below zero, so that even a count of 0 passes in the first hour; after that each hour must add
  // something.
  int64_t before = -1;
  for (int hour = 0; hour < 24; hour++) {
    const Value phase = ask("LookGoldMine"), side = ask("GetGoldActView", {{"goldMineId", kArea}})["goldCountry2"];
    EXPECT_TRUE(phase["goldStatus"].num() == 1 || phase["goldStatus"].num() == 3) << hour;
    EXPECT_GT(phase["goldArriveTime"].num(), now) << hour;
    EXPECT_GT(side["atkNum"].num(), before) << hour;
    before = side["atkNum"].num();
    pass(60 * kMinute);
  }
  pass(12 * 60 * kMinute);
  me().of<Deeds>().count("GoldAttack", 1000);
  const Value board = ask("GetGoldActView", {{"goldMineId", kArea}}), best = ask("GetGoldActRank", {{"type", 1}})["rankds"];
  EXPECT_GE(board["goldCountry2"]["atkNum"].num(), 1000) << "his are among them";
  // The list of the best names no country, so each one is looked up by name. Their victories are a
  // part of the country's, and these a part of its attacks, so the three numbers can only grow in
  // this order.
  for (auto& side : {board["goldCountry1"], board["goldCountry2"]}) {
    int64_t victories = 0;
    for (auto& row : best.items())
      if (me().world.of<Crowd>().find({}, row["userName"])["countryId"] == side["countryId"]) victories += row["num"].num();
    EXPECT_GT(victories, 0);
    EXPECT_GE(side["atkWinNum"].num(), victories) << "as many as its best have in all";
    EXPECT_GE(side["atkNum"].num(), side["atkWinNum"].num());
  }
}

TEST_F(GoldNeighbours, OnlyTwoCountriesContend) {
  begin({{"as", "starter"}, {"quiet", 1}}, 3, 8, 20807);
  for (int seconds = 0; seconds < 60; seconds += 10) pass(10000);
  // 0 stands for a contest that is running around him: not in the small mine, but in kArea after
  // he has moved there.
  EXPECT_NE(me().of<GoldNews>().contest, 0);
  enter(kArea);
  for (int seconds = 0; seconds < 60; seconds += 10) pass(10000);
  EXPECT_EQ(me().of<GoldNews>().contest, 0);
}
}  // namespace
