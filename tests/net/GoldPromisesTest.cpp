/*
 * Checks what the gold mine promises the player: what charms, orders, victories and contests
 * bring, and what becomes of armies and bases while he is elsewhere. The usual course is to enter
 * the mine, bring a row into the wanted state, march or let time pass, and compare with what was
 * noted before. Writing to the rows replaces long play, while the action in question goes through
 * a request. Two tests carry the saved records over to a second server, which they call directly.
 */
#include "GoldWire.h"
#include "standin/Crowd.h"

namespace {
struct GoldPromises : GoldWire {};

TEST_F(GoldPromises, EachCharmChangesWhatItNames) {
  begin();
  const auto dug = [&] {
    const int64_t before = me().of<Deeds>().today("GoldDug");
    pass(10 * kMinute);
    return me().of<Deeds>().today("GoldDug") - before;
  };
  const auto men = [&] { return army(2)["armyPercent"].num(); };
  // The army is called back at once, as only the times of its march are needed. They are negated
  // so that, as with the other measures, more is better: 50 seconds instead of 60 gives -50000
  // against -60000.
  const auto speed = [&] {
    send(kRival, 3);
    const int64_t time = army(3)["endime"].num() - army(3)["startTime"].num();
    ask("FastArmyOut", {{"type", 2}, {"pos", 3}});
    return -time;
  };
  // Fights twice, so that one of the two can be watched, and takes the number of men from that
  // one. The damage is cleared before each fight, which keeps the base standing.
  const auto strength = [&] {
    int64_t men = 0;
    for (int i = 0; i < 2; i++) {  // every other fight can be watched
      at(kRival)->set("heartNum", 0);
      march(kRival);
      pass(kMinute);
      const Value report = ask("GetMyCombatReport")["reports"].items().back();
      if (report.has("combatId")) men = ask("GetCombat", {{"combatId", report["combatId"]}})["attacker"]["initArmyNum"].num();
    }
    return men;
  };
  // The keys are the types in the table of charms; a type without a measure makes at() throw.
  const std::map<int64_t, std::function<int64_t()>> measures = {{1, dug}, {2, men}, {3, speed}, {4, strength}};
  const Value points = enter()["buffPoints"];
  for (const Row charm : tables.requireConfig("config/Data/main/GoldBuff")) {
    // Well below full, so that a charm which brings men has something to fill up.
    army(2).set("armyPercent", 40);
    // Measured under the charms that earlier rounds have won, so only the gain from this one
    // counts.
    const int64_t before = measures.at(charm.num("type"))();
    for (auto& point : points.items())
      if (point["resId"] == charm["goldBuffId"]) march(point["pointId"].num());
    EXPECT_GT(measures.at(charm.num("type"))(), before) << charm.text("name1");
  }
}

TEST_F(GoldPromises, WhatIsUnderWayStaysWhileHeLooksAtAnotherMine) {
  begin();
  for (int i = 0; i < 6 && !thief(0); i++) pass(10000);
  const int64_t camp = thief(0);
  ASSERT_TRUE(camp);
  // Three victories use up the brigand and leave his chest.
  for (int i = 0; i < 3; i++) march(camp);
  ASSERT_EQ(thief(3), camp) << "a chest lies there";
  army(2).set("armyPercent", 40);
  const int64_t orders = me().user["actionPoint"].num();
  ASSERT_TRUE(send(camp));
  EXPECT_EQ(me().user["actionPoint"].num(), orders - 10);
  // The whole row is kept, with its target and times, and must come back unchanged after the look
  // at the other mine.
  const Value marching = army();
  enter(2);
  enter();
  EXPECT_EQ(army(), marching);
  EXPECT_EQ(thief(3), camp);
  EXPECT_EQ(army(2)["armyPercent"].num(), 40);

  enter(2);
  // From here he looks at area 2, yet the march to the chest, the way home and the digging go on
  // where he left them.
  const auto had = me().bag;
  const int64_t gold = me().of<Deeds>().today("GoldDug");
  pass(5 * kMinute);
  EXPECT_FALSE(had.list() == me().bag.list()) << "the chest is his";
  EXPECT_GT(me().of<Deeds>().today("GoldDug"), gold);
  enter();
  EXPECT_EQ(army()["status"].num(), 1) << "it is home";
  EXPECT_FALSE(thief(3));

  me().gain("cash", 1000);
  const int64_t ingots = me().user["cash"].num();
  EXPECT_EQ(enter(2)["buildNum"].num(), 1) << "it has its price there, too";
  settle(2, 11010);
  EXPECT_EQ(me().user["cash"].num(), ingots - 100);
  enter();
  EXPECT_TRUE(field().users.get(id()).isNothing()) << "he has only one base";
  EXPECT_FALSE(ask("BuildBase", {{"pointId", kHome}}).isTable()) << "nor may it move again at once";
  // The first move of a day makes him wait a minute, and then he may go back.
  pass(kMinute);
  settle(kArea, kHome);
  EXPECT_EQ(enter()["moveNum"].num(), 2);
}

TEST_F(GoldPromises, AnArmyThatHasLostMarchesAgainThoughHeWasAway) {
  begin();
  // One man in a hundred is sure to lose; status 3 below is an army that is hurt.
  army().set("armyPercent", 1);
  ASSERT_TRUE(send(kRival));
  while (army()["status"].num() == 2) pass(10000);
  ASSERT_EQ(army()["status"].num(), 3) << "it has lost";
  ask("ExitGoldMine");
  pass(5 * kMinute);
  enter();
  EXPECT_EQ(army()["armyPercent"].num(), 50);
  EXPECT_TRUE(send(kRival));
}

TEST_F(GoldPromises, AnArmyComesHomeFromABaseThatItCanNoLongerGuard) {
  begin();
  constexpr int64_t kOwnCamp = 11616;
  const Value host = *at(kRival);
  // Three ways to lose the right to guard: another country, another guild, a host who is gone. The
  // last one must stay last, because nothing brings the host back.
  const struct {
    int64_t point;
    std::function<void()> end;
  } cases[] = {{kOwnCamp, [&] { me().user.set("countryId", 2); }}, {kRival, [&] { me().user.set("guildId", 0); }}, {kRival, [&] {
    field().users.remove(host["userId"]);
  }}};
  for (auto& each : cases) {
    // Undoes what the round before has changed, so that the army is allowed to stand guard first.
    me().user.set("countryId", 3), me().user.set("guildId", host["guildId"]);
    enter();
    march(each.point);
    ASSERT_EQ(army()["flag"].num(), 1) << each.point;
    ask("ExitGoldMine");
    each.end();
    enter();
    // Only an army that has come home can be sent. It is called back right after, to be ready for
    // the next round.
    EXPECT_TRUE(send(kCamp)) << each.point;
    ask("FastArmyOut", {{"type", 2}, {"pos", 1}});
  }
}

TEST_F(GoldPromises, ABaseThatWasLeftInNoAreaIsForgotten) {
  begin();
  EXPECT_TRUE(enter(0).isNothing());
  ASSERT_TRUE(send(kCamp));
  field().area = 0, me().user.set("goldId", 0);  // as older games let him
  enter();
  pass(kMinute);
  EXPECT_TRUE(ask("BuildBase", {{"pointId", kHome}}).isTable());
}

TEST_F(GoldPromises, EachDayCountsHisMovesAnewAndRepairsHisBase) {
  begin();
  me().gain(ent::qianchengling, 9);
  // Clears the wait, then tries places downwards from kHome until one is accepted. Half a minute
  // is added before dividing, so that the result is rounded and not cut: 59 seconds left give (59
  // + 30) / 60 = 1.
  const auto move = [&] {  // the minutes until the next one
    ask("ClearMoveCityCD");
    for (int64_t point = kHome; !ask("BuildBase", {{"pointId", point}}).isTable();) point--;
    return (field().users[id()]["moveCityCD"].num() - now + kMinute / 2) / kMinute;
  };
  EXPECT_EQ(move(), 1);
  EXPECT_EQ(move(), 5);
  // heartNum counts the damage, so a repaired base has 0.
  field().users[id()].set("heartNum", 3);
  pass(24 * 60 * kMinute);
  EXPECT_EQ(field().users[id()]["heartNum"].num(), 0);
  EXPECT_EQ(move(), 1);
}

TEST_F(GoldPromises, TheFirstTenDefencesOfADayPay) {
  begin();
  for (auto& [id, hero] : me().heroes) hero.set("level", 100), hero.set("star", 5);
  const int64_t rival = (*at(kRival))["userId"].num();
  // Earlier reports are thrown away, since all that are left are counted below.
  me().of<GoldNews>().mine = Rows();
  int held = 0, paid = 0;
  for (int minutes = 0; minutes < 30; minutes++) {
    // A beaten army would need time to recover. It is made fit again each minute, or there
    // wouldn't be more than ten attacks.
    if (Value& attacker = field().armies[rival * 10 + 1]; attacker["status"].num() == 3) attacker.set("status", 1);
    pass(kMinute);
  }
  for (const Value all = ask("GetMyCombatReport"); auto& report : all["reports"].items())
    if (report["def"]["userId"].num() == id() && report["atk"]["userId"].num() == rival) held++, paid += report.has("goldNum");
  // More than ten must have been held, or the limit of ten paid ones would prove nothing.
  EXPECT_GT(held, 10);
  EXPECT_EQ(paid, 10);
}

TEST_F(GoldPromises, WhoseLinkBrokeInTheMineIsCalledWhenHisBaseIsAttacked) {
  begin();
  bool called = false;
  qel::messageManager->registerCmd("NotifyEvent", [&](const CSockMessage& message) { called |= message.body["notifyType"].text() == "GoldAlarm"; });
  // A second login without entering the mine, as after a broken link.
  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
  field().armies[(*at(kRival))["userId"].num() * 10 + 1].set("status", 1);
  for (int minutes = 0; minutes < 3; minutes++) pass(kMinute);
  EXPECT_TRUE(called);
}

TEST_F(GoldPromises, HisBaseIsAttackedInTheNextRunThoughHeHasntComeThere) {
  begin();
  for (auto& [number, army] : field().armies) army.set("status", 1);
  GameServer later;
  later.restore(server.records());
  Player& he = later.players().back();
  // The second server has no client, so its handler is called directly, and below its clock and
  // steps are moved by hand.
  handlers().at("Login")(he, {{"aid", "guest1"}});
  const auto before = he.of<GoldNews>().mine.size();
  for (int minutes = 0; minutes < 3; minutes++) holdClock(now += kMinute), later.step();
  EXPECT_GT(he.of<GoldNews>().mine.size(), before);
}

TEST_F(GoldPromises, AWaitingRewardCallsHim) {
  constexpr int64_t kMine = 6;
  begin({{"as", "newcomer"}, {"quiet", 1}});
  const auto calls = [&] {
    const Value all = ask("GetRedDotList")["flags"];
    return std::ranges::any_of(all.items(), [](auto& flag) { return flag.num() == kMine; });
  };
  EXPECT_FALSE(calls());
  me().of<Deeds>().count("GoldHelp", 2);
  EXPECT_TRUE(calls());
  // The reward is still waiting; only the kind of mine has changed, and with it the sign goes out.
  me().user.set("goldId", 8);
  EXPECT_FALSE(calls()) << "a small mine has no tasks";
  me().user.set("goldId", kArea);
  EXPECT_TRUE(ask("GainGoldItem", {{"id", 9}}).isTable());
  EXPECT_FALSE(calls());
}

TEST_F(GoldPromises, HeMayBuildWithinHisOwnCountrysWalls) {
  constexpr int64_t kOwn = 11919, kForeign = 10202;
  begin();
  me().gain(ent::qianchengling, 2);
  // The refused place comes first: after a successful move he would have to wait, and the refusal
  // would no longer be due to the wall.
  EXPECT_FALSE(ask("BuildBase", {{"pointId", kForeign}}).isTable());
  EXPECT_TRUE(ask("BuildBase", {{"pointId", kOwn}}).isTable());
}

TEST_F(GoldPromises, OnlyTheNewestReportsStay) {
  begin();
  // Ids 1000 to 1299, a hundred more than are kept. Each march adds one report, so the newest id
  // goes 1299, 1300, 1301 while the size stays at 200.
  for (int i = 0; i < 300; i++) me().of<GoldNews>().mine.add({{"id", 1000 + i}});
  for (int battles = 0; battles < 3; battles++) {
    const Value reports = ask("GetMyCombatReport")["reports"];
    EXPECT_EQ(reports.size(), 200u);
    EXPECT_EQ(reports.items().back()["id"].num(), 1299 + battles);
    at(kRival)->set("heartNum", 0);
    march(kRival);
  }
}

TEST_F(GoldPromises, AGameFromBeforeAreasWerePutAsideStillHasItsBase) {
  begin();
  enter(2);
  auto records = server.records();
  // Takes away what was put aside, so only the area he looked at last is in the record itself; his
  // base in kArea must be found all the same.
  for (auto& [name, record] : records)
    if (name.ends_with("GoldField")) record.remove("aside");
  GameServer later;
  later.restore(records);
  Player& he = later.players().back();
  handlers().at("EnterGoldMine")(he, {{"goldMineId", kArea}});
  EXPECT_FALSE(he.of<GoldField>().users.get(id()).isNothing());
}

TEST_F(GoldPromises, AVictoryPaysWhatTheWindowOfTheBaseNames) {
  begin();
  const int64_t level = me().user["usrLv"].num();
  const auto exp = [&](const char* column, int64_t higher) {
    return tables.takeConfig("config/Data/main/GoldExp", level + higher).num(ColumnName(std::string(column)));
  };
  // killNum goes in as the row of victories and raises the gold; the difference in level chooses
  // the column and the share of the experience. Somebody of his own country, 3, brings half of it,
  // and one eight levels below brings none.
  const struct {
    int64_t higher, country, row, gold, exp;
  } cases[] = {{0, 1, 0, 150, exp("baseExpLow", 0)},
               {0, 3, 2, 150, exp("baseExpLow", 0) / 2},
               {2, 1, 3, 250, exp("baseExpHigh", 2) * 112 / 100},
               {-3, 1, 5, 450, exp("baseExpLow", -3) * 81 / 100},
               {-8, 1, 12, 750, 0}};
  for (auto& each : cases) {
    setAll(*at(kRival), {{"userLv", level + each.higher}, {"countryId", each.country}, {"killNum", each.row}, {"heartNum", 0}});
    const auto has = [&] {
      // What was dug today is taken off, because digging goes on during the march and would be
      // mixed with the prize.
      return std::array{me().user["userGoldNum"].num() - me().of<Deeds>().today("GoldDug"), me().user["honor"].num(), me().count(ent::jingyanshu1)};
    };
    const auto before = has();
    march(kRival);
    pass(30000);
    const auto now = has();
    EXPECT_EQ(now[0] - before[0], each.gold) << each.higher;
    EXPECT_EQ(now[1] - before[1], each.exp) << each.higher;
    // A tenth of the experience, rounded up: 101 gives (505 + 49) / 50 = 11.
    EXPECT_EQ(now[2] - before[2], (each.exp * 5 + 49) / 50) << each.higher;
  }
}

TEST_F(GoldPromises, AnOrderReachesTheArmiesInTheBase) {
  begin();
  enum { Rests = 1, Marches, Hurt };
  // The small order adds 50, the large one fills up, and a hurt army is healed completely even by
  // the small one. An army on the march gets nothing.
  const struct {
    int64_t item, status, before, after;
  } cases[] = {{ent::xiaozhengbingling, Rests, 20, 70},
               {ent::dazhengbingling, Rests, 20, 100},
               {ent::dazhengbingling, Marches, 20, 20},
               {ent::xiaozhengbingling, Hurt, 0, 100}};
  for (auto& each : cases) {
    me().gain(each.item);
    // The end of the march lies a minute ahead and the wound is fresh, so neither an arrival nor a
    // recovery changes the army by itself.
    army().set("status", each.status), army().set("armyPercent", each.before), army().set("endime", now + kMinute), army().set("zhongShangTime", now);
    // Gives the order something to do in each round; it is refused if no army in the base can use
    // it.
    army(2).set("armyPercent", 50);
    EXPECT_TRUE(ask("UseItem", {{"entId", each.item}, {"num", 1}}).isTable());
    ask("GetGoldArmy", {{"myPos", 1}});
    EXPECT_EQ(army()["armyPercent"].num(), each.after) << each.status;
  }
  const auto orders = me().count(ent::dazhengbingling);
  // Some must be left, or the refusals below could come from an empty bag.
  EXPECT_GT(orders, 0);
  // First all armies rest and are full, then all are short of men but away; in both cases the
  // order must be refused and not used up.
  for (const bool away : {false, true}) {
    for (int type = 1; type <= 3; type++)
      army(type).set("status", away ? Marches : Rests), army(type).set("endime", now + kMinute), army(type).set("armyPercent", away ? 50 : 100);
    EXPECT_FALSE(ask("UseItem", {{"entId", ent::dazhengbingling}, {"num", 1}}).isTable()) << away;
    EXPECT_EQ(me().count(ent::dazhengbingling), orders) << away;
  }
}

TEST_F(GoldPromises, ACampFightsAndIsRebuilt) {
  begin();
  for (int hearts : {3, 1}) {
    for (auto& [id, hero] : me().heroes) hero.set("level", 100), hero.set("star", 5);  // strong enough
    // A camp bears 20: with 17 it has three left, with 19 the next victory brings it down. Then
    // sts turns to 1 and the damage is cleared, until a new day sets it up again.
    at(kCamp)->set("heartNum", 20 - hearts);
    march(kCamp);
    EXPECT_EQ(army()["status"].num(), 1) << "it has won";
  }
  EXPECT_EQ(ask("GetMyCombatReport")["reports"].items().back()["def"]["userName"].text(), "国家军队");
  EXPECT_EQ((*at(kCamp))["heartNum"].num(), 0);
  EXPECT_EQ((*at(kCamp))["sts"].num(), 1);
  ask("ExitGoldMine");
  pass(24 * 60 * kMinute);
  EXPECT_EQ((*at(kCamp))["sts"].num(), 0);
}

TEST_F(GoldPromises, TheContestRunsInItsHoursAndPaysWhatItsListsName) {
  const int64_t midnight = now / 86400000 * 86400000 + 16 * 60 * kMinute;  // in China
  // Takes a time of the day and passes only what is missing until then, so the calls must go
  // forward through the day.
  const auto at = [&](int64_t hour, int64_t minute) { pass(midnight + (hour * 60 + minute) * kMinute - now); };
  const auto letters = [&] { return ask("GetMessages", {{"type", 1}})["mails"]; };
  begin({{"as", "newcomer"}, {"quiet", 1}});
  at(12, 50);
  EXPECT_EQ(enter()["sts"].num(), 1) << "the day's first one is over";
  // He has been inside since 12:50, so the contest has to begin without his entering anew.
  at(13, 1);
  EXPECT_EQ(me().of<GoldNews>().contest, 0) << "it has begun around him";
  ask("ExitGoldMine");
  at(14, 1);
  EXPECT_EQ(enter()["sts"].num(), 1);
  ask("ExitGoldMine");
  at(20, 1);
  EXPECT_EQ(enter()["sts"].num(), 0);
  EXPECT_EQ(ask("GetGoldActView", {{"goldMineId", kArea}})["endTime"].num(), midnight + 21 * 60 * kMinute);
  me().of<Deeds>().count("GoldVictory", 20);
  me().of<Deeds>().count("GoldRuin", 2);
  // The last minute of the contest: what the three lists promise him now is what the letter has to
  // pay.
  at(20, 59);
  int64_t sum = 0;
  for (int type = 1; type <= 3; type++)
    for (auto& row : ask("GetGoldActRank", {{"type", type}})["rankds"].items())
      if (row["userName"] == me().user["userName"]) sum += row["award"].num();
  EXPECT_GT(sum, 0);
  const auto before = letters().size();
  // A minute after the end exactly one letter has come, and the gold arrives only when its item is
  // taken.
  at(21, 1);
  ASSERT_EQ(letters().size(), before + 1);
  EXPECT_FALSE(ask("GetGoldActView", {{"goldMineId", kArea}}).has("endTime")) << "the board names the winner";
  const int64_t gold = me().user["userGoldNum"].num();
  ask("GetMailItem", {{"msgId", letters().at(0)["msgId"]}});
  EXPECT_EQ(me().user["userGoldNum"].num(), gold + sum);
}

TEST_F(GoldPromises, ContestsThatADeviceHasSleptThroughArentTold) {
  begin();
  int told = 0;
  qel::messageManager->registerCmd("GoldWinStateMsg", [&](const CSockMessage&) { told++; });
  pass(20000);
  ASSERT_TRUE(until([&] { return told > 0; }));
  told = 0;
  // Thirty days in one leap, with several contests each day; telling them all would give far more
  // than 20 messages.
  pass(30 * 24 * 60 * kMinute);
  // One more exchange with the server, so that messages still under way can come in before they
  // are counted.
  ask("GetTime");
  EXPECT_LT(told, 20) << "but those of its first minute";
}

TEST_F(GoldPromises, WhoeverHasABaseThereHasACardWithHisMine) {
  begin();
  Value somebody;
  for (const int64_t area : {kArea, int64_t(10)}) {
    enter(area);
    for (auto& [userId, user] : field().users) {
      if (user["userType"].num() || userId == id()) continue;
      EXPECT_EQ(ask("GetCommonUser", {{"userId", userId}})["goldMineId"].num(), area) << userId;
      // Keeps a copy of the last one met, because he must still be known by name and id after the
      // tables have moved on.
      somebody = user;
    }
  }
  const Value name = somebody["userName"];
  EXPECT_EQ(ask("GetChatUser", {{"userName", name}})["userId"], somebody["userId"]);
  EXPECT_TRUE(ask("SendMail", {{"userNames", Value::list({name})}, {"title", "久仰"}, {"content", "幸会"}}).isTable());
  ask("ApplyFriend", {{"targetUserId", somebody["userId"]}});
  // The request for friendship is answered only after a while.
  pass(kMinute);
  EXPECT_TRUE(isFriend(me(), somebody["userId"]));
}

TEST_F(GoldPromises, TheMapShowsWhoHeIsAndOtherNeighboursElsewhere) {
  begin();
  const Value neighbour = (*at(kRival))["userId"];
  // Changed after he has entered, so the map must take these from the player and not from the row
  // made for his base.
  me().user.set("userName", "关平"), me().user.set("icon", "7"), me().user.set("usrLv", 61);
  const Value map = enter();
  for (auto& user : map["goldUsers"].items())
    if (user["userId"].num() == id()) {
      EXPECT_EQ(user["userName"].text(), "关平");
      EXPECT_EQ(user["icon"].text(), "7");
      EXPECT_EQ(user["userLv"].num(), 61);
    }
  enter(2);
  // The people of the other mine must not simply be those of the first one again.
  EXPECT_FALSE((*at(11011))["userId"] == neighbour);
}
}  // namespace
