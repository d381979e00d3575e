/*
 * Acts as a newcomer through the client's requests and checks that the lists of daily points,
 * missions and first days' tasks take notice. Where a goal would be long in coming, the player's
 * rows are written directly, but the outcome is still read through requests. Each list is asked
 * for anew at each check, as the server may have changed it in between.
 */
#include "Wire.h"
#include "game/Tools/Tables.h"
#include "standin/Requests.h"

namespace {
/// What a newcomer does is seen by all that ask for it.
struct Deeds : Wire {
  Deeds() {
    server.begin({{"as", "newcomer"}, {"usrLv", 14}});
    createKing(2);
  }
  Player& me() { return server.players().front(); }

  // A refused request is no table and fails the test; the last error is read only then, so an
  // empty list of errors does no harm.
  void does(const char* request, const Value& body = {}, int times = 1) {
    while (times-- > 0) EXPECT_TRUE(ask(request, body).isTable()) << request << ": " << session.errors.back().body["errDesc"].text();
  }
  // The view counts how often each thing was done, and the table says what one time is worth: 2
  // times at 5 points would add 10.
  int64_t points() {
    int64_t sum = 0;
    const Value view = ask("GetDailyActivityView");
    for (auto& one : view["numberList"].items()) sum += one["num"].num() * tables.takeConfig("config/Data/main/DailyActivity", one["activityId"]).num("point");
    return sum;
  }
  bool waits(int64_t firstDaysTask) {
    const Value view = ask("GetSevenDayAwardView");
    const auto& ids = view["canGainList"].items();
    return std::count(ids.begin(), ids.end(), Value(firstDaysTask));
  }
};

TEST_F(Deeds, OneRoundBringsThePointsForTheThirdChestAndTomorrowBeginsAnew) {
  EXPECT_EQ(points(), 0);
  does("ApplyFriend", {{"targetUserId", 2007}});
  // The friendship isn't there at once after the request, so the list is asked until it shows one
  // friend.
  EXPECT_TRUE(until([&] { return ask("GetFriendList")["friendNum"].num() == 1; }));
  // What the requests below use up or put on is laid into the bag beforehand.
  for (auto [thing, num] :
       {std::pair<int64_t, int64_t>{ent::xiaotiliyao, 2}, {ent::jingyanshu1, 1}, {ent::jianghun, 1000}, {ent::jinglianshi, 1000}, {31113001, 1}})
    me().gain(thing, num);
  // PutOnEquip wants the id of this very piece in the bag, not the id of its kind.
  const Value worn = (*me().bag.find("entId", 31113001))["id"];

  does("GainMoney");
  does("GainBronze");
  me().user.set("moneyNum", 1000000);
  does("RiskCombat", {{"guanQiaId", 101}}, 2);
  does("Enter");
  const Value rivals = ask("GetArenaView");
  for (int i = 0; i < 5; i++) does("ArenaCombat", {{"targetUserId", rivals["enemy"].at(size_t(i))["userId"]}});
  does("UseItem", {{"entId", int64_t(ent::xiaotiliyao)}, {"num", 2}});
  does("GiftToFriend", {{"targetUserId", 2007}});
  does("LvHero", {{"heroId", 101}, {"entId", int64_t(ent::jingyanshu1)}, {"num", 1}});
  does("StrengthHero", {{"heroId", 101}, {"streng", 1}});
  does("PutOnEquip", {{"heroId", 101}, {"treasuryId", worn}});
  EXPECT_FALSE(ask("LvEquip", {{"heroId", 101}, {"pos", 6}}).isTable()) << "what is refused is no deed";
  // The refused LvEquip has added nothing; the successful one below brings the 5 points up to 79.
  EXPECT_EQ(points(), 74);
  does("LvEquip", {{"heroId", 101}, {"pos", 1}});
  EXPECT_EQ(points(), 79);

  does("GetDailyActAward", {{"awardId", 3}});
  EXPECT_FALSE(ask("GetDailyActAward", {{"awardId", 3}}).isTable()) << "had";
  EXPECT_FALSE(ask("GetDailyActAward", {{"awardId", 4}}).isTable()) << "not reached";
  // One day in milliseconds.
  now += 86400000;
  working();
  EXPECT_EQ(points(), 0);
}

TEST_F(Deeds, AMissionAndAFirstDaysTaskAreDoneOnceTheirGoalIsReached) {
  constexpr int64_t kFirstStage = 10100001, kUseAThing = 10300008, kThreeHeroes = 1303;
  // Gives the mission's row as it is now, or an empty value if the list doesn't have it.
  const auto mission = [&](int64_t id) {
    for (auto& one : ask("GetMissionView")["missionList"].items())
      if (one["missionId"].num() == id) return one;
    return Value();
  };
  for (const Row first : tables.takeConfigByProperty("config/Data/main/Mission", "parentMissionId", 0))
    EXPECT_TRUE(mission(first.num("Id")).isTable()) << first.text("missionName");
  EXPECT_EQ(mission(kFirstStage)["status"].num(), 0);
  EXPECT_FALSE(waits(kThreeHeroes));
  // The goals are reached by writing to the player, without a request; GetUser then follows as an
  // ordinary one before the lists are looked at.
  me().user.set("maxSceneId_1", 101);
  for (int64_t kind : {80001001, 80001002}) me().gain(kind);
  does("GetUser");
  EXPECT_EQ(mission(kFirstStage)["status"].num(), 1);
  EXPECT_TRUE(waits(kThreeHeroes));
  does("GainSevenDayActivityAward", {{"id", kThreeHeroes}});
  EXPECT_FALSE(waits(kThreeHeroes));

  // The id to submit is that of the player's own row, which isn't the missionId it was found by.
  does("SubmitMission", {{"id", mission(kFirstStage)["id"]}});
  EXPECT_EQ(mission(kUseAThing)["status"].num(), 0);
  me().gain(ent::xiaotiliyao);
  does("UseItem", {{"entId", int64_t(ent::xiaotiliyao)}});
  EXPECT_EQ(mission(kUseAThing)["status"].num(), 1);
}
}  // namespace
