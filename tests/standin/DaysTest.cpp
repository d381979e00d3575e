// What the days bring comes, and what is lent for a time goes back.
#include <algorithm>

#include "standin/Deeds.h"
#include "tests/net/Wire.h"

namespace {
constexpr int64_t kDay = 86400000;

// Starts a quiet game with one player and lets time leap. Unlike a request through ask(), pass()
// only moves the clock and makes one step, so a test sees what time alone has done.
struct DaysTest : Wire {
  void begin(Value choices = {{"as", "newcomer"}}) {
    choices.set("quiet", 1);
    server.begin(choices);
    createKing();
  }
  Player& me() { return server.players().back(); }
  void pass(int64_t ms) { now += ms, step(); }
  int64_t has(const char* number) { return me().user[number].num(); }
};

TEST_F(DaysTest, AHiredBuilderLeavesAfterADayAlsoInAnOlderGame) {
  begin();
  // Working means that the entry exists and has status 3; a missing entry counts as not working.
  const auto builds = [&] {
    const auto* hired = me().builders.find("builderType", 2);
    return hired && (*hired)["status"].num() == 3;
  };
  ask("HireFriendBuilder", {{"userId", 11600004}});
  EXPECT_TRUE(builds());
  // Twenty-five hours, an hour more than the builder is hired for.
  pass(kDay + kDay / 24);
  EXPECT_FALSE(builds());
  // Brings back the state of a game in which he never left. The next request must put it right,
  // and he can then be hired again.
  me().builders.find("builderType", 2)->set("status", 3);  // as it was left before
  ask("GetUser");
  EXPECT_FALSE(builds());
  EXPECT_TRUE(ask("HireFriendBuilder", {{"userId", 11600004}}).isTable());
}

TEST_F(DaysTest, WhoseDayIsOverEndsHisBuildingAndBeginsNoOther) {
  begin();
  const auto trial = [&] { return me().builders.get(3); };
  ask("FreeUseBuilder");
  const Value end = trial()["expire"];
  // Two seconds before the trial ends, so that a building begun now must outlast it.
  pass(kDay - 2000);
  Value all = Value::list();
  for (auto& [id, building] : me().buildings) all.push(id);
  me().buildings[1].set("level", 20);  // as high as the others may rise
  // Ample stocks, so that a lack of means cannot be why no further building is begun later.
  for (auto stock : {"moneyNum", "bronzeNum"}) me().user.set(stock, 100000000);
  ask("OpenAutoBuild", {{"casBuiList", all}});
  ASSERT_TRUE(trial().has("buiId"));
  pass(3000);
  // About a second past the end: the work in hand goes on, yet the expiry is not moved to allow
  // for it.
  EXPECT_TRUE(trial().has("buiId"));
  EXPECT_EQ(trial()["expire"], end);
  // Leaps to the moment the building is finished. The others are still on the automatic list, but
  // with his time over he takes none and gets status 4.
  now = trial()["finishTime"].num(), step();
  EXPECT_FALSE(trial().has("buiId"));
  EXPECT_EQ(trial()["status"].num(), 4);
}

TEST_F(DaysTest, TheBuildersHallHasSomethingElseEachDay) {
  begin();
  std::set<int64_t> kinds;
  for (int day = 0; day < 4; ++day) {
    EXPECT_GT(has("casRes"), 0) << day;
    kinds.insert(has("resType"));
    ask("GainBuilderResource");
    EXPECT_EQ(has("casRes"), 0) << day;
    pass(kDay);
  }
  // Four kinds in four days means that none came twice.
  EXPECT_EQ(kinds, (std::set<int64_t>{1, 2, 3, 6}));
}

TEST_F(DaysTest, AllThatWasMadeIsTakenWhateverHeHas) {
  begin();
  // Twice the capacity, so the store is already overfull; what was made must still be added in
  // full and not cut off.
  const auto had = 2 * has("moneyCapacity"), made = has("casMoney");
  ASSERT_GT(made, 0);
  me().user.set("moneyNum", had);
  ask("GainMoney");
  EXPECT_EQ(has("moneyNum"), had + made);
  EXPECT_EQ(has("casMoney"), 0);
}

TEST_F(DaysTest, AChestWithinReachCallsAtOnceAndAtEachLogin) {
  int calls = 0;
  qel::messageManager->registerCmd("NotifyEvent", [&](const CSockMessage& message) { calls += message.body["notifyType"].text() == "NewDailyAct"; });
  const auto callsAfter = [&](const char* request, const Value& body = {}) {
    calls = 0;
    ask(request, body);
    // The loop has no increment because step() itself moves now; it runs for two minutes so that a
    // delayed notice is counted too.
    for (const auto end = now + 2 * 60000; now < end;) step();
    return calls;
  };
  const Value login{{"aid", "guest1"}, {"serverId", 28}};
  begin();
  EXPECT_EQ(callsAfter("Login", login), 0);
  // Counts the deeds directly instead of fighting; together they are enough for the first chest.
  me().of<Deeds>().count("ArenaCombat", 5), me().of<Deeds>().count("GiftAll");  // 25 points
  EXPECT_EQ(callsAfter("GetUser"), 1);
  // The same chest does not call again on further requests, only at a new login, and no more once
  // its award is taken.
  EXPECT_EQ(callsAfter("GetUser"), 0);
  EXPECT_EQ(callsAfter("Login", login), 1);
  EXPECT_TRUE(ask("GetDailyActAward", {{"awardId", 1}}).isTable());
  EXPECT_EQ(callsAfter("Login", login), 0);
}

TEST_F(DaysTest, WhatShinesInTheFirstWeekLeadsToSomethingAndGoesOut) {
  begin({{"as", "newcomer"}, {"usrLv", 12}});
  const auto flag = [&](int64_t place) {
    const Value told = ask("GetRedDotList")["flags"];
    return std::ranges::count(told.items(), Value(place)) > 0;
  };
  // The number that means something is waiting differs by activity: 1 for signing in and levels, 2
  // for the wheel and the first days.
  const auto status = [&](const char* activity, int64_t waits) { return ask("GetActivityStatus")[activity].num() == waits; };
  struct {
    const char* name;
    std::function<bool()> shines;
    std::function<Value()> take;
    int taken = 0;
  } calls[] = {{"arena", [&] { return flag(1); }, [&] { return ask("GainArenaAward"); }},
               {"sign-in", [&] { return status("signStatus", 1); }, [&] { return ask("GainSignAward"); }},
               {"wheel", [&] { return status("luckDraw", 2); }, [&] { return ask("GainLuckDrawAward", {{"gainNum", 1}}); }},
               {"first days", [&] { return status("sevenDayActivity", 2); },
                [&] { return ask("GainSevenDayActivityAward", {{"id", ask("GetSevenDayAwardView")["canGainList"].at(0)}}); }},
               {"levels", [&] { return status("levelAwardStatus", 1); }, [&] { return ask("GainLevelAward", {{"level", 10}}); }}};
  for (int day = 1; day <= 7; ++day, pass(kDay))
    for (auto& call : calls) {
      // Takes until the light goes out. The limit of 20 ends the loop if taking never puts it out,
      // and the check after it then fails.
      for (int times = 0; times < 20 && call.shines(); ++times, ++call.taken) EXPECT_TRUE(call.take().isTable()) << call.name << " on day " << day;
      EXPECT_FALSE(call.shines()) << call.name << " on day " << day;
    }
  // An activity that never shone would pass the checks above, so each must have given something at
  // least once in the week.
  for (auto& call : calls) EXPECT_GT(call.taken, 0) << call.name;
}

TEST_F(DaysTest, HalfAnHourOnlineBringsAllItsGifts) {
  begin();
  ask("GetOnlineGift");
  // Half an hour in one leap must make the four gifts available one after another without further
  // waiting.
  pass(30 * 60000);
  for (int gift = 1; gift <= 4; ++gift) EXPECT_TRUE(ask("RewardOnlineGift").isTable()) << gift;
}

TEST_F(DaysTest, AnotherFaceLastsAsLongAsItsPill) {
  constexpr int64_t kPill = 30010009, kFace = 13;
  begin();
  me().user.set("icon", "5");
  me().gain(kPill);
  ask("UseItem", {{"entId", kPill}});
  EXPECT_TRUE(ask("ChangeUserIcon", {{"id", kFace}}).isTable());
  // Eleven hours, when the face still holds; two more make thirteen, and the earlier face 5 is
  // back without a request to change it.
  pass(11 * kDay / 24);
  EXPECT_EQ(me().user["icon"].text(), "13");
  pass(kDay / 12);
  EXPECT_EQ(me().user["icon"].text(), "5");
}

TEST_F(DaysTest, TheArenaOffersOthersEachTimeAndEachDaySomebodyTriesForHisPlace) {
  begin();
  // A copy of the hero as he was, needed to make him lose on the last day.
  const Value weak = me().heroes[101];
  for (auto value : {"level", "growing"}) me().heroes[101].set(value, 1000000);
  ask("GetHeroList");
  ask("ArenaCombat", {{"targetUserId", 700030}});
  std::set<int64_t> ranks;
  bool guilds = false;
  for (int draws = 0; draws < 20; ++draws)
    for (const Value view = ask("GetArenaView", {{"refresh", 1}}); auto& one : view["enemy"].items())
      ranks.insert(one["rankId"].num()), guilds |= one.has("guildName");
  // Twenty draws must show ten different ranks with 29 as the highest, which fits a player who
  // stands at 30.
  EXPECT_EQ(ranks.size(), 10u) << "of the ten above him";
  EXPECT_EQ(*ranks.rbegin(), 29);
  EXPECT_TRUE(guilds);

  for (int day = 0; day < 6; ++day) {
    // For five days he holds his place with the strengthened hero; on the sixth he is weak before
    // the day passes, so that attack takes it.
    if (day == 5) me().heroes[101] = weak;
    pass(kDay);
  }
  EXPECT_GT(ask("GetArenaView")["myRankId"].num(), 30);
  const Value reports = ask("GetCombatReport")["report"];
  EXPECT_GE(reports.size(), 3u);
  EXPECT_LE(reports.size(), 4u) << "older ones can't be watched any more";
  for (size_t i = 0; auto& report : reports.items()) {
    // The counter rises before it is compared: with four reports the first three must be 3, held,
    // and the fourth 4, lost.
    EXPECT_EQ(report["winType"].num(), ++i < reports.size() ? 3 : 4) << "held, and lost at last";
    EXPECT_TRUE(ask("GetCombat", {{"combatId", report["combatId"]}}).isTable());
  }
}

TEST_F(DaysTest, WhoPaysMostPaysMoreUntilTheRoundEndsAndOthersLeadTheNext) {
  begin();
  // Asks afresh each time and returns the leader of the recharge ranking.
  const auto first = [&] { return ask("GetRechargeRankAct", {{"pageNo", 0}})["info"]["rankList"].at(0); };
  const Value before = first();
  pass(4 * kDay);
  const Value then = first();
  EXPECT_EQ(then["userName"], before["userName"]);
  EXPECT_GT(then["cashNum"].num(), 2 * before["cashNum"].num());
  // The fifth day ends the round, so the sums start low again and another name leads.
  pass(kDay);
  EXPECT_LT(first()["cashNum"].num(), then["cashNum"].num());
  EXPECT_NE(first()["userName"], then["userName"]);
}

TEST_F(DaysTest, AFullBlessingBringsItsHeroesOnce) {
  begin();
  // Sets the luck just short of full, so that a single refresh fills it.
  me().read({{"HeroSoulShop", {{"luck", 9990}}}});
  ASSERT_TRUE(ask("FreashShopIems")["shop"]["isFullLuck"].truthy());
  me().user.set("cash", 100000), me().gain(ent::jianghun, 100000);
  ask("BuyShopIem", {{"pos", 0}});
  const Value shop = ask("GetShopItemView")["shop"];
  EXPECT_EQ(shop["shopItemList"].at(0)["status"].num(), 1);
  pass(kDay);
  // The offer, including the mark on what was bought, must outlast the change of day; the next
  // refresh is an ordinary one again.
  EXPECT_EQ(ask("GetShopItemView")["shop"]["shopItemList"], shop["shopItemList"]);
  EXPECT_FALSE(ask("FreashShopIems")["shop"].has("isFullLuck"));
}
}  // namespace
