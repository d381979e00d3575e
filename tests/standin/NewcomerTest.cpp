// What a newcomer is given, told and allowed follows from what he has done.
#include "standin/GoldNews.h"
#include "tests/net/Wire.h"

namespace {
struct NewcomerTest : Wire {
  void SetUp() override {
    server.begin({{"as", "newcomer"}, {"quiet", 1}, {"cash", 100000}});
    createKing();
  }
  Player& me() { return server.players().back(); }
};

TEST_F(NewcomerTest, WhoFoundsAGuildHasNoOfficeYet) {
  ASSERT_FALSE(ask("CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}}).isNothing());
  ASSERT_EQ(me().user["guildPost"].num(), 1);
  const Value offices = ask("GetCountryOffice", {{"countryId", 3}});
  EXPECT_GT(offices["userOfficeList"].size(), 0u);
  EXPECT_FALSE(offices.has("myOfficeId") && offices["myOfficeId"].num());
  EXPECT_NE(offices["chengXiangGuildId"], me().user["guildId"]);
}

TEST_F(NewcomerTest, TheIntroductionsAwardComesOnce) {
  ask("GainGuideItem", {{"type", 1}});
  const auto books = me().count(ent::jingyanshu1);
  EXPECT_GT(books, 0);
  EXPECT_FALSE(ask("GainGuideItem", {{"type", 1}}).isNothing());  // the introduction was shown again
  EXPECT_EQ(me().count(ent::jingyanshu1), books);
}

TEST_F(NewcomerTest, NewsOfTheWorldBeginWithTheServer) {
  EXPECT_EQ(ask("GetWorldEventFirstList", {{"pageNo", 1}})["eventList"].size(), 1u);
  now += 3 * 86400000LL;
  step();
  EXPECT_EQ(ask("GetWorldEventFirstList", {{"pageNo", 1}})["eventList"].size(), 4u);
}

TEST_F(NewcomerTest, TheMinesContestGoesOnInTheNextRun) {
  me().of<GoldNews>().enter(me(), 3);
  holdClock(now += 30000);
  server.step();
  const auto& before = me().of<GoldNews>();
  ASSERT_EQ(before.contest, 0);
  GameServer later;
  later.restore(server.records());
  const auto& after = later.players().back().of<GoldNews>();
  holdClock(now += 30000);
  later.step();
  EXPECT_GT(after.gold[0], before.gold[0]);
  holdClock(now += 180000);
  later.step();
  EXPECT_EQ(after.contest, 1);
  const auto last = after.gold[0];
  holdClock(now += 30000);
  later.step();
  EXPECT_EQ(after.gold[0], last);
}

TEST_F(Wire, OnlyAnInstanceThatWasWonIsSwept) {
  server.begin({{"as", "starter"}, {"quiet", 1}});
  ASSERT_TRUE(working());
  ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
  struct Case {
    int64_t type, stage;
    bool swept;
  };
  for (const Case& c : {Case{1, 10003, true}, {1, 10004, false}, {2, 20001, false}, {2, 10003, false}, {1, 0, false}})
    EXPECT_EQ(!ask("AutoActRiskCombat", {{"actTypeRiskId", c.type}, {"actRiskId", c.stage}}).isNothing(), c.swept) << c.type << " " << c.stage;
}
}  // namespace
