/*
 * Drives the war's result window and its two ranking screens with made-up server data and checks
 * the texts, marks and requests that follow. A result is parsed from a whole default record into
 * which a test mixes its own fields, then opened as a window. A ranking is opened first, asks the
 * server by itself, and gets its rows through reply; a test looks at the request with sent.
 * Replies answer the questions in the order in which they were put, which the tests of late
 * answers depend on. Nodes are reached by their names along a path.
 */
#include "city/CityStage.h"
#include "engine/widgets/ListView.h"
#include "game/Data/CGVGWarRecordResData.h"
#include "game/Ui/War/CGVGPersonalRank.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/War/CGVGWarSeasonRank.h"

namespace qel::ui {
/// 赵云 (7) has fought for a city; the attackers are 魏, the defenders 吴 or whoever is said.
struct WarResultTest : CityStage {
  WarResultTest() { king().parse(Value{{"userId", 7}, {"userName", "赵云"}}); }
  static Value best(const char* name, const char* deed, int64_t count, int64_t extra) { return {{"userName", name}, {deed, count}, {"extraRwd", extra}}; }
  // By default the player attacked and won. Fields in change replace those of the reply's body,
  // fields in record those of the war inside it. Thus {"win", 0} in change makes him a loser, and
  // {"winCountryId", 8} in record names another winner, while the remaining defaults stay.
  Ref<CGVGWarResult> openResult(int64_t cityId, const Value& change = Value::table(), const Value& record = Value::table()) {
    Value war{
        {"winCountryId", 2},
        {"failCountryId", 1},
        {"winFortressNum", 8},
        {"winAward", 200},
        {"failAward", 80},
        {"winKillNum", 90},
        {"remainDefense", 60},
        {"atkDefense", 40},
        {"defDefense", 10},
        {"winKillRank", best("赵云", "win", 12, 30)},
        {"winFoodRank", best("赵云", "food", 900, 0)},
        {"failKillRank", best("周瑜", "win", 5, 0)}};
    // These come before the body is put together, so that it is built from the finished record.
    for (auto& [field, value] : record.fields()) war.set(field.text(), value);
    Value body{{"win", 1}, {"isAtk", 1}, {"my", Value{{"userId", 7}, {"hp", 0}, {"win", 12}, {"extraRwd", 30}}}, {"record", war}};
    for (auto& [field, value] : change.fields()) body.set(field.text(), value);
    data::CGVGWarRecordResData result;
    result.parse(body);
    return open(::make<CGVGWarResult>(result, cityId));
  }
  static bool marked(Node& screen, const char* list, const char* row) { return at(screen, {list, row, "ME_mark"}).visible(); }
  // A direct child goes before a deeper node of the same name; find is the fallback that lets a
  // path leave out the panels between. Names such as "kill" occur in both lists, so a path has to
  // begin with the list. The names must exist, since the last node is dereferenced.
  static Node& at(Node& screen, std::initializer_list<const char*> path) {
    Node* node = &screen;
    for (auto name : path) node = node->child(name) ? node->child(name) : node->find(name);
    return *node;
  }
  // The cast is to a reference, so a path that ends at something other than a Text throws and
  // fails the test.
  static std::string text(Node& screen, std::initializer_list<const char*> path) { return dynamic_cast<Text&>(at(screen, path)).text(); }
};

TEST_F(WarResultTest, TellsBothSidesAndWhatThePlayerHasOfIt) {
  const auto won = openResult(19);
  // remainDefense 60 + atkDefense 40 = 100.
  EXPECT_EQ(text(*won, {"cityDefence", "before"}), "100");
  EXPECT_EQ(text(*won, {"leftListPanel", "leftDataPanel", "kill", "info"}), "90");
  // The record has no failKillNum, and what is not told is shown as dashes instead of 0.
  EXPECT_EQ(text(*won, {"rightListPanel", "leftDataPanel", "kill", "info"}), "----");
  EXPECT_EQ(text(*won, {"rightListPanel", "leftDataPanel", "get", "title"}), "剩余：");
  EXPECT_TRUE(at(*won, {"leftListPanel", "honorPanel"}).visible());
  EXPECT_FALSE(at(*won, {"rightListPanel", "honorPanel"}).visible());
  EXPECT_TRUE(marked(*won, "leftListPanel", "kill"));
  EXPECT_FALSE(marked(*won, "leftListPanel", "food")) << "one mark is enough";
  EXPECT_TRUE(at(*won, {"leftListPanel", "food", "gift_0"}).visible());
  EXPECT_EQ(text(*won, {"rightListPanel", "hitCity", "name"}), "----");
  EXPECT_EQ(text(*won, {"result", "info"}), "占据据点达成: 8/8");
  EXPECT_EQ(text(*won, {"MYscore", "info"}), "杀敌12");
  // winAward 200 + the player's own extraRwd 30.
  EXPECT_EQ(text(*won, {"sumGift", "info"}), "230");
  tap(*won, "back_btn");
  // The reference turns false once the button has closed the window, which is how a closed screen
  // is recognized here.
  EXPECT_FALSE(won);
}

TEST_F(WarResultTest, TheLosersStandOnTheOtherSideWhenTheyAttacked) {
  const auto lost = openResult(19, {{"win", 0}, {"isAtk", 0}}, {{"winCountryId", 8}, {"daBenYing", 1}});
  EXPECT_TRUE(named(*lost, "npcWin").visible());
  EXPECT_FALSE(named(*lost, "winCountry").visible());
  EXPECT_EQ(text(*lost, {"cityDefence", "before"}), "50");
  // The left list now holds the losers' best, from failKillRank; in the test before it held the
  // winners'.
  EXPECT_EQ(text(*lost, {"leftListPanel", "kill", "name"}), "周瑜");
  EXPECT_FALSE(marked(*lost, "rightListPanel", "kill")) << "the winners' best is another of his name";
  EXPECT_EQ(text(*lost, {"result", "info"}), "己方大本营被攻破");
  // failAward 80 + extraRwd 30. The player's own extra is paid to a loser too.
  EXPECT_EQ(text(*lost, {"sumGift", "info"}), "110");
}

TEST_F(WarResultTest, ThePassIsFoughtForSilverAndOthersOnlyRead) {
  const auto pass = openResult(22, {{"currJoinNum", 3}, {"maxAwdNum", 10}});
  EXPECT_EQ(text(*pass, {"MYgift_other", "title"}), "获得银币：");
  EXPECT_EQ(text(*pass, {"MYgift_other", "gift_0", "info"}), "230");
  EXPECT_EQ(text(*pass, {"MYgift_other", "count"}), "(本日已获取奖励：3/10)");
  for (auto hidden : {"sumGift", "tip", "cityDefence"}) EXPECT_FALSE(named(*pass, hidden).visible()) << hidden;
  // The first window goes before the second opens, so that the two don't lie over each other.
  pass->remove();
  // An empty "my" stands for a reader who took no part: the panel with his own results goes, the
  // button to the full data stays.
  const auto read = openResult(19, {{"my", Value::table()}});
  EXPECT_FALSE(named(*read, "bottomPanel").visible());
  EXPECT_TRUE(named(*read, "ALLdata_btn").visible());
}

TEST_F(WarResultTest, ThePersonalRankingSlidesAsideForTheDetailsOfAFighter) {
  const auto ranking = open(::make<CGVGPersonalRank>(19));
  EXPECT_EQ(sent("GetWarRank"), (Value{{"type", 1}, {"cityId", 19}}));
  // The first fighter has a win count, the second just hp. Both must fill the same column, as 12
  // and 7.
  reply("GetWarRank", {{"type", 1}, {"ranks", Value::list({{{"userName", "赵云"}, {"win", 12}, {"food", 3}}, {{"userName", "马超"}, {"hp", 7}}})}});
  auto& troops = dynamic_cast<ListView&>(at(*ranking, {"Four_Panel", "playerListview"}));
  EXPECT_EQ(text(*troops.row(0), {"count"}), "12");
  EXPECT_EQ(text(*troops.row(1), {"count"}), "7");

  const Value active{
      {"type", 5},
      {"ranks", Value::list({{{"userName", "赵云"}, {"activeSorce", 9}, {"actNums", Value::list({{{"id", 1}, {"num", 3}}})}},
                             {{"userName", "马超"}, {"activeSorce", 2}, {"actNums", Value::list({{{"id", 2}, {"num", 1}}, {{"id", 3}, {"num", 2}}})}}})}};
  Node& window = named(*ranking, "bkgPanel");
  auto& details = dynamic_cast<ListView&>(named(*ranking, "infoListView"));
  // Kept to see the window slide away and, at the end, come back to exactly this place.
  const float home = window.position().x;
  tap(*ranking, "Active");
  reply("GetWarRank", active);
  tick(40);
  EXPECT_LT(window.position().x, home - 100);
  // The first fighter's details are there without a tap on his row.
  EXPECT_EQ(text(*details.row(0), {"title"}), "杀敌");
  tap(*dynamic_cast<ListView&>(at(*ranking, {"Active_Panel", "playerListview"})).row(1));
  EXPECT_EQ(details.count(), 2u);

  // A reply in the middle of a slide
  tap(*ranking, "ZiZhong");
  reply("GetWarRank", {{"type", 3}});
  tick(5);
  // The window has been sliding back for 5 frames. Two tabs are now chosen before either is
  // answered, so the reply of type 5 arrives for a tab that the player has already left. It must
  // not bring the details back or leave the window halfway.
  tap(*ranking, "Active");
  tap(*ranking, "QiXie");
  reply("GetWarRank", active);
  tick(5);
  reply("GetWarRank", {{"type", 2}});
  tick(40);
  EXPECT_FALSE(named(*ranking, "activeInfoPanel").visible());
  EXPECT_EQ(window.position().x, home);
  EXPECT_EQ(text(*ranking, {"Four_Panel", "Text_10"}), "攻城数");
}

TEST_F(WarResultTest, TheSeasonRankingGoesBackFourSeasons) {
  const auto ranking = open(::make<CGVGWarSeasonRank>());
  EXPECT_EQ(sent("GetSeasonRank"), (Value{{"rankType", 1}}));
  reply("GetSeasonRank", {{"rankType", 1},
                          {"currSeason", 2},
                          {"currYear", 2026},
                          {"countryRanks", Value::list({{{"countryId", 1}, {"jiangJunName", "周瑜"}, {"win", 5}, {"fail", 2}}})}});
  EXPECT_EQ(text(*ranking, {"countryPanel", "ListView", "point"}), "5胜2败");
  EXPECT_EQ(text(*ranking, {"now_btn", "info"}), "2026年夏");

  tap(*ranking, "now_btn");
  settle();
  const char* const seasons[] = {"2025年秋", "2025年冬", "2026年春", "2026年夏"};
  // The temporary string lives until the whole expression is done, so its c_str() holds while the
  // path is walked.
  for (int i = 0; i < 4; i++) EXPECT_EQ(text(*ranking, {("btn_" + std::to_string(i + 1)).c_str(), "info"}), seasons[i]);
  tap(*ranking, "btn_2");
  // Seasons count on backwards through the year: currSeason 2 of 2026 is 夏, 1 is 春, 0 is 冬 of 2025
  // and -1 is 秋. The second button therefore asks for 0.
  EXPECT_EQ(sent("GetSeasonRank"), (Value{{"rankType", 1}, {"season", 0}}));
  EXPECT_EQ(dynamic_cast<ListView&>(at(*ranking, {"countryPanel", "ListView"})).count(), 0u) << "those were of another season";
  // The reply still names the current season; the label must keep to the chosen one.
  reply("GetSeasonRank", {{"rankType", 1}, {"currSeason", 2}, {"currYear", 2026}});
  EXPECT_EQ(text(*ranking, {"now_btn", "info"}), "2025年冬");

  tap(*ranking, "player_btn");
  tap(*ranking, "zizhong_btn");
  // Both taps ask, and the season chosen before goes along with the question.
  EXPECT_EQ(sent("GetSeasonRank"), (Value{{"rankType", 3}, {"type", 3}, {"season", 0}}));
  // win and food differ so that the number shown tells which of the two was taken.
  const auto users = [](const char* name, int count) {
    Value::List list;
    for (int i = 0; i < count; i++) list.push_back(Value{{"userName", name}, {"win", 4}, {"food", 9}});
    return Value{{"rankType", 3}, {"userRanks", Value::list(list)}};
  };
  reply("GetSeasonRank", users("先", 3));
  auto& list = dynamic_cast<ListView&>(at(*ranking, {"playerPanel", "ListView"}));
  EXPECT_EQ(list.count(), 0u) << "the answer to the first question came after the second";
  reply("GetSeasonRank", users("后", 25));
  EXPECT_EQ(list.count(), 10u);
  EXPECT_EQ(text(*ranking, {"playerPanel", "ListView", "point"}), "9") << "what counts for the troop";
  // Rows come ten at a time: 10, 20, then the last 5 of 25. A further pull at the end adds
  // nothing.
  for (const size_t count : {20u, 25u, 25u}) {
    // A jump that moves nothing tells no end, so the list must leave the end before it can reach
    // it again.
    list.jumpTo(50);
    list.jumpTo(100);
    tick(2);
    EXPECT_EQ(list.count(), count);
  }
}
}  // namespace qel::ui
