/*
 * Plays the server to the windows of the gold contest: a test enters the area, opens a window,
 * answers its request with made-up data and reads the texts, bars and rows that come of it. A
 * request is taken out when sent reads it, so a hasSent after it speaks only of a further one. The
 * last two tests put a user in by addUser before they open the window, which shows him without a
 * reply.
 */
#include "game/Ui/GoldMine/CGoldContestLayer.h"
#include "game/Ui/GoldMine/CGoldMinePersonalRank.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldThiefInfoLayer.h"
#include "game/Ui/GoldMine/CGoldenHouseInfoLayer.h"
#include "game/Ui/GoldMine/GoldShop.h"
#include "support/GoldStage.h"

namespace qel::ui {
struct GoldContest : GoldStage {
  static ListView& list(Node& window, const char* name) { return dynamic_cast<ListView&>(named(window, name)); }
  static Value side(int64_t country, int64_t gold) { return {{"countryId", country}, {"totalGoldNum", gold}}; }
};

// The bar shows country 1's part of both amounts, so 30000 against 10000 gives 75. A tie shows 50
// and goes to country 1; 0 against 0 shows 50 too, where there is no sum to divide by. While the
// end lies ahead the title speaks of the time left instead of a winner.
TEST_F(GoldContest, TheScoreboardNamesTheWinnerAndShares) {
  struct Case {
    int64_t gold1, gold2, left;
    const char* title;
    float share;
  };
  enter(1);
  for (auto& each :
       {Case{30000, 10000, -1, "吴国胜利", 75}, Case{5, 5, -1, "吴国胜利", 50}, Case{1, 3, -1, "魏国胜利", 25}, Case{0, 0, 5000, "距竞赛结束", 50}}) {
    const auto window = open(make<CGoldContestLayer>());
    reply("GetGoldActView", {{"endTime", now + each.left}, {"goldCountry1", side(1, each.gold1)}, {"goldCountry2", side(2, each.gold2)}});
    EXPECT_EQ(textOf(*window, "timebkg", "title"), each.title);
    EXPECT_EQ(dynamic_cast<Bar&>(named(*window, "LoadingBar_1")).percent(), each.share);
    EXPECT_EQ(textOf(*window, "ListPanel_1", "kill", "name"), "----");
    window->remove();
    tick();
  }
}

// The unit starts above 10000, and what follows the second place is cut, not rounded: 123456 is
// 12.3456 and becomes 12.34. Zeros at the end go too, so 10050 is 1.00 and is written as 1.
TEST_F(GoldContest, AmountsAreCutAfterTwoPlaces) {
  for (auto [number, text] : {std::pair(10000, "10000"), {10050, "1万"}, {11000, "1.1万"}, {120000, "12万"}, {123456, "12.34万"}})
    EXPECT_EQ(gold::amount(number), text);
}

TEST_F(GoldContest, APersonalRankingIsAskedForOnceAndReadOn) {
  enter(1);
  const auto window = open(make<CGoldMinePersonalRank>());
  EXPECT_EQ(sent("GetGoldActRank")["type"].num(), 1);
  Value ranks = Value::list();
  for (int rank = 1; rank <= 25; rank++) ranks.push(Value{{"rankId", rank}, {"userName", "u" + std::to_string(rank)}});
  reply("GetGoldActRank", {{"rankds", ranks}});
  auto& rows = list(*window, "playerListview");
  EXPECT_EQ(rows.count(), 10u);
  toBottom(rows);
  toBottom(rows);
  toBottom(rows);
  EXPECT_EQ(rows.count(), 25u);
  tap(*window, "QiXie");
  EXPECT_EQ(sent("GetGoldActRank")["type"].num(), 3);
  reply("GetGoldActRank");
  EXPECT_EQ(rows.count(), 0u);
  // The first ranking was kept, so going back to it asks nothing and begins again at ten rows.
  tap(*window, "XianZhen");
  EXPECT_FALSE(hasSent("GetGoldActRank"));
  EXPECT_EQ(rows.count(), 10u);
}

TEST_F(GoldContest, TasksThatAreDoneComeFirstAndAreTakenOnce) {
  enter(0);
  GoldTasks tasks;
  const auto window = open(make<GoldShop>(tasks));
  Value items = Value::list();
  // Tasks 2 and 9 have reached their count and wait for the reward, so they lead; task 1 has had
  // its reward and goes to the end.
  for (int id = 1; id <= 15; id++) items.push(Value{{"id", id}, {"curNum", id == 9 ? 2 : id <= 2 ? 800 : 0}, {"rwd", id == 1}});
  reply("GetGoldShop", {{"items", items}, {"endTime", now + 60000}});
  std::vector<int64_t> order;
  for (auto& task : tasks.list) order.push_back(task.id());
  EXPECT_EQ(order, (std::vector<int64_t>{2, 9, 3, 4, 5, 6, 7, 8, 10, 11, 12, 13, 14, 15, 1}));
  auto& rows = list(*window, "collect_ListView");
  EXPECT_EQ(rows.count(), 11u) << "ten, and the one that leads on";
  Node& take = named(*rows.row(0), "get_btn");
  tap(take);
  EXPECT_EQ(sent("GainGoldItem")["id"].num(), 2);
  Director::get().touches().tap(take);
  EXPECT_FALSE(hasSent("GainGoldItem")) << "a second tap before the answer";
  reply("GainGoldItem");
  EXPECT_EQ(tasks.list.front().id(), 9);
  EXPECT_EQ(tasks.ready(), 1);
}

TEST_F(GoldContest, TheTasksAreThereOnlyForTheTwoCountries) {
  GoldTasks tasks;
  for (const int64_t country : {1, 3}) {
    KingData->BaseInfoData->countryId = country;
    enter(0);
    const auto window = open(make<GoldShop>(tasks));
    EXPECT_EQ(named(*window, "task_btn").visible(), country == 1);
    EXPECT_EQ(named(*window, "dailyRank_Panel").visible(), country != 1);
    window->remove();
    tick();
  }
}

TEST_F(GoldContest, TheDailyRankingFindsThePlayerAndPagesBothWays) {
  enter(-1);
  GoldTasks tasks;
  const auto window = open(make<GoldShop>(tasks));
  // Page n holds the ranks from 10n - 9 to 10n, cut at 45, so page 5 has only five rows. The
  // player's 37 is the seventh on page 4, which is row 6 counted from zero.
  const auto page = [](int number) {
    Value rows = Value::list();
    for (int rank = number * 10 - 9; rank <= std::min(number * 10, 45); rank++)
      rows.push(Value{{"rankId", rank}, {"userName", "u" + std::to_string(rank)}, {"countryId", 1}});
    return Value{{"rankList", rows}, {"curPageNo", number}, {"maxNum", 45}, {"myRankId", 37}};
  };
  reply("GetGoldRank", page(1));
  EXPECT_EQ(textOf(*window, "now_rank", "info"), "37");
  tap(*window, "MYself_btn");
  EXPECT_EQ(sent("SearchGoldRank")["name"].text(), "u7");
  reply("SearchGoldRank", {{"res", page(4)}});
  tick(60);
  auto& rows = list(*window, "myListView");
  EXPECT_TRUE(rows.row(6)->child("select_frame")->visible());
  toBottom(rows);
  reply("GetGoldRank", page(5));
  EXPECT_EQ(rows.count(), 15u);
  // From the top the list grows upwards: page 3 joins the 15 rows of pages 4 and 5 and makes 25.
  rows.jumpTo(0);
  tick(2);
  reply("GetGoldRank", page(3));
  EXPECT_EQ(rows.count(), 25u);
}

TEST_F(GoldContest, ABaseShowsWhatAVictoryBringsByTheLevels) {
  // kDigs is among the points of mine 101 and kAway is not, so the last case brings no experience
  // even at level 46.
  constexpr int64_t kDigs = 10910, kAway = 10303;
  struct Case {
    int64_t point, level;
    const char* tip;
    bool experience;
  };
  enter();
  build();
  GoldMineWarData->goldPoints.make(101)->fill({{"points", Value::list({Value{{"pointId", kDigs}, {"userId", 20}}})}}, 0);
  for (auto& each : {Case{kDigs, 46, "越级+35%", true}, Case{kDigs, 40, "", true}, Case{kDigs, 38, "降级-12%", true}, Case{kDigs, 32, "无经验", false},
                     Case{kAway, 46, "", false}}) {
    addUser({{"userId", 20}, {"pointId", each.point}, {"userLv", each.level}, {"countryId", 1}, {"guildId", 4}, {"killNum", 12}});
    // Made after addUser, so that the war is built from data which hold the user, and dropped
    // again at the end of the round.
    goldMineWar = std::make_unique<CGoldMineWar>(GoldMineWarData);
    const auto window = open(make<CGoldenHouseInfoLayer>(gold::user(20)));
    EXPECT_EQ(textOf(*window, "gift2", "num1") != "0", each.experience) << each.level;
    EXPECT_FALSE(named(*window, "union_btn").visible()) << "the player has a guild";
    EXPECT_EQ(textOf(*window, "tip1"), each.tip);
    window->remove();
    tick();
    goldMineWar = nullptr;
  }
}

// Army 1 was due to recover a second ago and counts at once, army 2 follows after two seconds, and
// army 3 is still hurt when the test ends. Army 4 has no atkType and counts among those inside.
TEST_F(GoldContest, ABrigandsArmiesRecoverOneByOne) {
  enter();
  const auto hurt = [&](int64_t id, int64_t seconds) {
    Value army = GoldStage::army(id, 30, 1, 3);
    army.set("atkType", 1);
    army.set("zhongShangTime", now + seconds * 1000);
    return army;
  };
  addUser({{"userId", 30},
           {"userType", 1},
           {"userName", "流寇"},
           {"goldNpcId", 1},
           {"nextStsTime", now + 3910000},
           {"armyList", Value::list({hurt(1, -1), hurt(2, 2), hurt(3, 60), GoldStage::army(4, 30, 1)})}});
  const auto window = open(make<CGoldThiefInfoLayer>(gold::user(30)));
  EXPECT_EQ(textOf(*window, "out_live", "info"), "1/10");
  EXPECT_EQ(textOf(*window, "inside_live", "info"), "1/20");
  tick(120);
  EXPECT_EQ(textOf(*window, "out_live", "info"), "2/10");
  EXPECT_TRUE(named(*window, "info_0").visible());
}
}  // namespace qel::ui
