// What a player has earned waits for him, however many midnights pass.
#include "standin/Activities.h"
#include "standin/Letters.h"
#include "standin/Requests.h"
#include "tests/net/Wire.h"

namespace {
struct EarnedTest : Wire {
  static constexpr int64_t kDay = 86400000;
  void SetUp() override {
    server.begin({{"as", "newcomer"}, {"quiet", 1}});
    createKing();
  }
  Player& me() { return server.players().back(); }
  // Moves the clock by several days but steps once, so that the midnights between fall due
  // together.
  void sleep(int64_t days) {
    now += days * kDay;
    step();
  }
  size_t letters() { return ask("GetMessages", {{"type", 1}})["mails"].size(); }
};

TEST_F(EarnedTest, TheFirstDaysGoalsCanBeTakenAfterwardsAndNoMoreAreReached) {
  const auto waiting = [&] { return ask("GetSevenDayAwardView")["canGainList"].items(); };
  const auto status = [&] { return ask("GetActivityStatus")["sevenDayActivity"].num(); };
  sleep(6);
  const auto last = waiting();
  EXPECT_GE(last.size(), 7u);
  sleep(3);
  // The level is raised after the nine days are over, so a goal that it reached would show as a
  // new entry in the list.
  me().user.set("usrLv", 60);
  EXPECT_EQ(waiting(), last);
  EXPECT_EQ(status(), 2);
  for (auto& id : last) EXPECT_FALSE(ask("GainSevenDayActivityAward", {{"id", id}}).isNothing());
  EXPECT_EQ(status(), 0);
}

TEST_F(EarnedTest, LettersBringWhatIsLeftOfAnActivityThatEnds) {
  noteRecharge(me(), 600);
  ask("GainTotalRechargeAward", {{"needNum", 100}});
  // Read after the award for 100 was taken, so that the 475 from the letter alone make the
  // difference.
  const int64_t before = me().user["cash"].num();
  sleep(4);
  EXPECT_EQ(letters(), 0u);
  sleep(1);
  EXPECT_EQ(letters(), 1u);
  ask("ChargedAllRwd");
  EXPECT_EQ(me().user["cash"].num(), before + 75 + 75 + 325) << "for 500 in all, for the first day, and a pack to choose";
  sleep(5);
  EXPECT_EQ(letters(), 1u);
}

TEST_F(EarnedTest, LettersGoWhenTheirTimeIsOverUnlessSomethingIsLeftInThem) {
  const auto titles = [&](int64_t type = 1) {
    std::set<std::string> all;
    for (const Value box = ask("GetMessages", {{"type", type}}); auto& mail : box["mails"].items()) all.insert(mail["title"].text());
    return all;
  };
  const Value thing = Value::list({{{"itemId", 30010001}, {"itemNum", 1}}});
  sendGift(me(), "taken", "", thing);
  ask("ChargedAllRwd");
  for (auto title : {"words", "saved"}) sendGift(me(), title, "", {});
  // "saved" was the third letter sent, after "taken" and "words", hence msgId 3.
  ask("SaveMail", {{"msgId", 3}});
  sendGift(me(), "left", "", thing);
  sleep(6);
  EXPECT_EQ(titles().size(), 4u);
  // After eight days "words" goes, as it had nothing to take and wasn't saved. "left" still holds
  // its thing and outlasts even the 38 days, while "taken" is gone by then.
  sleep(2);
  EXPECT_EQ(titles(), (std::set<std::string>{"taken", "saved", "left"}));
  sleep(30);
  EXPECT_EQ(titles(), (std::set<std::string>{"saved", "left"}));
  EXPECT_EQ(titles(2), std::set<std::string>{"saved"});
}

TEST_F(EarnedTest, SignInsAreOfOneMonthOfOneYear) {
  const auto signs = [](Player& who) { return handlers().at("GetSignData")(who, {}).body["signNum"].num(); };
  ask("GainSignAward");
  auto kept = server.records();
  // A bare month without its year must still count for the running month.
  kept["player 28 guest1 FirstDays"].set("month", 11);  // as an older game has it
  GameServer later;
  later.restore(kept);
  EXPECT_EQ(signs(later.players().back()), 1);
  // From mid-November, 366 days lead to the same month a year later, so a count that went by the
  // month alone would still give 1.
  const AsOf nextYear(now + 366 * kDay);
  EXPECT_EQ(signs(me()), 0);
}
}  // namespace
