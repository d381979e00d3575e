/*
 * Checks that what a game keeps survives being written and read again, and that a server does what
 * falls due at its own time, whether it ran on, slept through a long jump or was restored from
 * records. The first tests use a Keeper alone with the small structs below. The later ones log in
 * through the Wire fixture, move `now` together with the held clock, step the server and compare
 * its answers with those from before. Several hand `server.records()` to a second GameServer and
 * expect it to go on from there. The `harbour` area adds callbacks that note in the globals
 * `heard` and `powerThen` what came and when.
 */
#include <gmock/gmock.h>

#include "engine/Clock.h"
#include "engine/Json.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"
#include "tests/net/Wire.h"

namespace {
struct Ship {
  int64_t sails = 3;
  std::string name;
  KEPT(sails, name)
};
struct Harbour {
  bool open = false;
  double tide = 1.5;
  std::vector<int> berths{1, 2};
  Rows crews{"crewId"};
  Value news;
  std::map<int64_t, Rows> stores;
  // A map with such keys is kept as a list of key and value pairs; the second test writes one by
  // hand, with the key as the list 1, 1.
  std::map<std::pair<int64_t, int>, Ship> ships;
  std::set<std::string> flags;
  std::vector<Value> log;
  int64_t opens = 0;
  KEPT(open, tide, berths, crews, news, stores, ships, flags, log, opens)
};
// Being a MayBeLost, it doesn't come back from the record: depth is set to 5 before, and reads as
// the beginner's 1 afterwards.
struct Fog : MayBeLost {
  int depth = 1;
};

TEST(Keeper, WritesAllKindsOfFieldsAndReadsThemAgain) {
  int port = 0;
  Keeper before, after;
  auto& harbour = before.keep<Harbour>(port);
  harbour = {
      true,
      2.25,
      {5, 6},
      Rows("crewId", Value::list({{{"crewId", 7}, {"num", 9}}})),
      {{"text", "船到"}},
      {{4, Rows("place", Value::list({{{"place", 2}}}))}},
      {{{3, 1}, {8, "凤翔"}}},
      {"red", "blue"},
      {1, "two"},
      1234567890123};
  before.keep<Fog>(port).depth = 5;
  const Value written = before.written();
  // Goes through JSON text and not straight from Value to Value, so that the text has to carry the
  // pair keys and the Chinese name too.
  after.read(fromJson(toJson(written), "harbour"));
  // What was read must be written again even if nobody has called keep() for it, or a part that
  // isn't used in one run would be gone in the next.
  EXPECT_EQ(after.written(), written);  // not asked for yet
  const auto& again = after.keep<Harbour>(port);
  EXPECT_EQ(after.written(), written);
  EXPECT_EQ(again.ships.at({3, 1}).name, "凤翔");
  EXPECT_EQ(again.stores.at(4).key(), "place");
  EXPECT_EQ(after.keep<Fog>(port).depth, 1);
}

TEST(Keeper, ABeginnersValuesStandForWhatAnOlderRecordLacks) {
  int port = 0;
  Keeper keeper;
  // "gone" matches no field and is passed over, while "open" comes as the number 1 and is read as
  // a bool. The ship lacks its sails, so the default of 3 stands also inside a map.
  keeper.read({{"Harbour", {{"open", 1}, {"gone", 3}, {"ships", Value::list({Value::list({Value::list({1, 1}), {{"name", "old"}}})})}}}});
  const auto& harbour = keeper.keep<Harbour>(port);
  EXPECT_TRUE(harbour.open);
  EXPECT_EQ(harbour.tide, 1.5);
  EXPECT_EQ(harbour.ships.at({1, 1}).sails, 3);
}

/// What the areas below have heard, with the hour in which it came.
std::vector<std::string> heard;
// Counts whole hours from the moment at which the test's clock starts, so "crew 2 2" means that
// crew 2 left two hours later.
void hear(const std::string& what) { heard.push_back(what + " " + std::to_string((deviceTime() - 1700000000000) / 3600000)); }
int64_t powerOf(Player& me) { return me.heroes.begin()->second["fightPower"].num(); }
int64_t powerThen = 0;  // as the last crew left

const Area harbour([] {
  atTime(&Harbour::opens, [](Player& me) {
    hear("opens");
    // deviceTime() is here the moment at which the event was due, not the end of the jump. Opened
    // at hour 1, this crew leaves at hour 3, and that must still happen within the same step.
    me.of<Harbour>().crews.add({{"crewId", 1}, {"leaves", deviceTime() + 7200000}});
  });
  atTime(&Harbour::crews, "leaves", [](Player& me, Value& crew) {
    hear("crew " + crew["crewId"].toText());
    powerThen = powerOf(me);
  });
  atMidnight([](Player& me) {
    // find() doesn't create a Harbour as of() does, so players without one leave no line in
    // `heard`.
    if (me.find<Harbour>()) hear("midnight");
  });
});

TEST_F(Wire, WhatIsDueHappensAtItsOwnTimeAndInOrder) {
  server.begin({{"userId", 7}});
  ASSERT_TRUE(working());
  ask("Login", {{"aid", 1}});
  Player& me = server.players().back();
  const auto power = powerOf(me);
  auto& mine = me.of<Harbour>();
  mine.crews.add({{"crewId", 2}, {"leaves", now + 2 * 3600000}});
  mine.opens = now + 3600000;
  // From 6:13 the next midnights are 17 h 47 min and 41 h 47 min away, which are noted as 17 and
  // 41. The third, in hour 65, lies beyond the 49.
  holdClock(now += 49 * 3600000);
  server.step();
  // The first midnight is near: the clock stands at 6:13 in the morning of China.
  EXPECT_THAT(heard, testing::ElementsAre("opens 1", "crew 2 2", "crew 1 3", "midnight 17", "midnight 41"));
  EXPECT_GT(powerThen, power) << "a technology was finished by then";
}

TEST_F(Wire, WhatCameOfAMonthIsToldInOneGo) {
  ASSERT_TRUE(working());
  ask("Login", {{"aid", 1}});
  pushes.clear();
  now += 30 * 86400000LL;
  until([this] { return !pushes.empty(); });
  // One more request and its answer give further pushes time to arrive before they are counted.
  ask("GetTime");
  EXPECT_LT(pushes.size(), 10u);
}

// Calls the handler directly, without the connection, so a Refusal is thrown right into the test.
// It also serves for players of a second server, to which `ask` isn't connected.
Value answer(Player& me, const std::string& request, const Value& ask = {}) { return handlers().at(request)(me, ask).body; }

TEST_F(Wire, AtMidnightAllThatIsCountedByTheDayBeginsAnew) {
  server.begin({{"as", "newcomer"}, {"maxSceneId_1", 110}, {"stepId", 9}, {"userId", 7}});
  ASSERT_TRUE(working());
  ask("Login", {{"aid", 1}});
  Player& me = server.players().back();
  me.user.set("cash", 1000000);
  const auto stage = [&] { return answer(me, "GetGuanQiaView", {{"pid", 1}})["guanQiaList"].at(0)["leftNum"].num(); };
  // Pairs a request that uses up something of the day with a way to read the count. Some counts
  // rise with use and others fall, which is why they are compared for being different and not for
  // being greater.
  const struct {
    const char* request;
    Value body;
    std::function<int64_t()> count;
  } cases[] = {
      {"RiskAutoCombat", {{"guanQiaId", 101}, {"sweepNum", 1}}, stage},
      {"BuyResource", {{"type", 2}, {"percent", 100}}, [&] { return me.user["moneyBuyNum"].num(); }},
      {"Enter", {}, [&] { return answer(me, "ShowTower")["tower"]["useFree"].num(); }},
      {"HireHero", {{"type", 1}}, [&] { return answer(me, "GetHeroPub")["barList"].at(0)["freeNum"].num(); }},
      {"BuyItem",
       {{"shopId", 1102001}, {"num", 1}},
       [&] {
    int64_t bought = 0;
    for (const Value shop = answer(me, "GetUserShopItem"); auto& item : shop["items"].items()) bought += item["num"].num();
    return bought;
  }},
      {"GainLuckDrawAward", {{"gainNum", 1}}, [&] { return answer(me, "GetLuckDrawView")["leftFreeNum"].num(); }},
      {"ArmPieceRiskSearch", {{"parentId", 1}}, [&] { return answer(me, "GetArmPieceParentView")["usedFreeNum"].num(); }},
  };
  const auto sleep = [&] {
    holdClock(now += 24 * 3600000);
    server.step();
  };
  const auto counts = [&] {
    std::vector<int64_t> all;
    for (auto& one : cases) all.push_back(one.count());
    return all;
  };
  counts();  // he has seen all, and then a new day began
  sleep();
  // `fresh` and `next` are both taken just after a new day began, so they must agree however the
  // counts stood at login.
  const auto fresh = counts();
  for (auto& one : cases) answer(me, one.request, one.body);
  const auto used = counts();
  sleep();
  const auto next = counts();
  for (size_t i = 0; i < std::size(cases); i++) {
    // Without this a request that counts nothing would pass the check below.
    EXPECT_NE(used[i], fresh[i]) << cases[i].request;
    EXPECT_EQ(next[i], fresh[i]) << cases[i].request;
  }
}

TEST_F(Wire, TheWheelOfFortuneTurnsOnInTheNextRun) {
  server.begin({{"userId", 7}});
  ASSERT_TRUE(working());
  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
  const auto newest = [](Player& me) { return answer(me, "GetLuckDrawView")["serverList"].at(0)["id"].num(); };
  newest(server.players().back());
  GameServer later;
  later.restore(server.records());
  const auto first = newest(later.players().back());
  holdClock(now += 6000);
  later.step();
  EXPECT_GT(newest(later.players().back()), first);
}

TEST_F(Wire, FriendsAreStillAroundSomeDaysLaterAndTheGuildIsAsHeHasLeftIt) {
  server.begin({{"userId", 7}, {"guildPost", 1}});
  ASSERT_TRUE(working());
  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
  Player& me = server.players().back();
  const auto around = [&](Player& me) {
    const Value friends = answer(me, "GetFriendList")["friendList"];
    // `now` is taken by reference and so moves with the clock. Three days later, the login times
    // from the record are too old to count, and the friends must have come again since.
    return std::count_if(friends.items().begin(), friends.items().end(), [&](auto& one) { return one["lastLoginTime"].num() > now - 2 * 86400000; });
  };
  const auto members = [](Player& me) {
    std::map<int64_t, int64_t> posts;
    for (int page = 1; page < 8; ++page)
      for (auto& one : answer(me, "GetGuildMember", {{"pageNo", page}})["guildMemberList"].items()) posts[one["userId"].num()] = one["guildPost"].num();
    return posts;
  };
  const auto friends = around(me);
  const auto others = members(me);
  // Takes the member with the highest id to be kicked and the next one to be raised, so the two
  // are different people.
  const auto gone = others.rbegin()->first, raised = std::next(others.rbegin())->first;
  answer(me, "KickGuildMember", {{"targetUserId", Value::list({gone})}});
  answer(me, "SetGuildPost", {{"userId", raised}, {"postId", 3}});
  const auto left = members(me);
  EXPECT_EQ(left.size(), others.size() - 1);
  const auto kept = server.records();
  holdClock(now += 3 * 86400000);
  GameServer later;
  later.restore(kept);
  later.step();
  EXPECT_GE(around(later.players().back()), friends / 2);
  EXPECT_EQ(members(later.players().back()), left);
}

TEST_F(Wire, WhoComesBackFindsAllAsIfTheServerHadRun) {
  server.begin({{"userId", 7}});
  ASSERT_TRUE(working());
  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
  Player& me = server.players().back();
  me.user.set("hpPoint", 3);
  for (auto number : {"moneyNum", "bronzeNum"}) me.user.set(number, 100000000);
  Value some = Value::list();
  for (auto& [id, building] : me.buildings) some.push(id);
  answer(me, "OpenAutoBuild", {{"casBuiList", some}});
  int64_t before = 0, after = 0;
  for (auto& [id, building] : me.buildings) before += building["level"].num();

  GameServer later;
  later.restore(server.records());
  // The first server steps every five minutes, while the second has its single step after the
  // loop. Fifty times five minutes make 250, in which ten points come back, and both servers must
  // arrive at the same.
  for (int i = 0; i < 50; ++i) holdClock(now += 300000), server.step();
  later.step();
  const Player& he = later.players().back();
  for (auto& [id, building] : he.buildings) after += building["level"].num();
  EXPECT_GT(after, before + 5);
  EXPECT_EQ(he.buildings.list(), me.buildings.list());
  EXPECT_EQ(he.user["hpPoint"].num(), 3 + 10);
  EXPECT_EQ(he.user["hpPoint"], me.user["hpPoint"]);
  EXPECT_EQ(later.serversOf("guest1"), "28");
  EXPECT_EQ(later.serversOf("guest2"), "0");
}

TEST_F(Wire, AFightCanBeWatchedForSomeDaysIfAReportNamesIt) {
  ASSERT_TRUE(working());
  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
  // Both fights are kept in the first server, but just the one made by keepReported can be watched
  // in the second. After four days that one is refused as well.
  const auto told = keepReported(server, {{"winType", 2}}, 90), passing = keepFight(server, {{"winType", 1}}, 40);
  GameServer later;
  later.restore(server.records());
  Player& he = later.players().back();
  const auto watch = [&](const std::string& id) { return answer(he, "GetCombat", {{"combatId", id}}); };
  EXPECT_NE(keepFight(later, {{"winType", 1}}, 40), passing);  // or an older report would show this one
  EXPECT_EQ(watch(told)["winType"].num(), 2);
  EXPECT_THROW(watch(passing), Refusal);
  holdClock(now += 4 * 86400000LL);
  EXPECT_THROW(watch(told), Refusal);
}
}  // namespace
