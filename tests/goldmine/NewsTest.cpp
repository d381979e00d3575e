/*
 * Checks the news window with its battle reports and the window for calls to the guild. Reports
 * reach the news window from the server, as the answer to GetMyCombatReport, or from a GoldReports
 * that outlives the window and keeps what is known between two openings. announce brings in bare
 * ids, and the window asks for their reports with GetCombatReportById.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/GoldMine/CGoldenPKnewsLayer.h"
#include "game/Ui/GoldMine/GoldenUnionInviteLayer.h"
#include "support/GoldStage.h"

namespace qel::ui {
/// A battle of the player (7) or of others of his guild (9).
static Value report(int64_t id, int64_t atk, int64_t def, bool win, Value more = Value::table()) {
  // Users below 10 are of the player's guild 9, the others of guild 4, so the ids alone tell
  // friend from enemy.
  const auto side = [](int64_t userId) {
    return Value{
        {"userId", userId}, {"userName", "u" + std::to_string(userId)}, {"countryId", 1}, {"guildId", userId < 10 ? 9 : 4}, {"power", 1000}, {"armyType", 2}};
  };
  more.set("id", id), more.set("goldMineId", 2), more.set("startTime", 1699999000000), more.set("win", win);
  more.set("atk", side(atk)), more.set("def", side(def));
  return more;
}

struct GoldNewsTest : GoldStage {
  /// The rows of a list, the newest first.
  static std::vector<Node*> rows(Layer& window, const char* list) {
    std::vector<Node*> found;
    for (auto& row : dynamic_cast<ListView&>(named(window, list)).rows()) found.push_back(row.get());
    return found;
  }
  static bool shows(Node& row, const char* part) { return named(row, part).visible(); }
};

TEST_F(GoldNewsTest, ShowsReportsInPagesOfSixWithTheNewestFirst) {
  const auto window = open(make<CGoldenPKnewsLayer>(Value::list({Value(), "main"})));
  Value reports = Value::list();
  for (int id = 1; id <= 13; id++) reports.push(report(id, 7, 20 + id, true));
  reply("GetMyCombatReport", {{"reports", reports}});
  settle();
  EXPECT_TRUE(KingData->isOutGold);
  EXPECT_EQ(rows(*window, "myListView").size(), 7u) << "six and the row that leads on";
  EXPECT_EQ(textOf(named(*rows(*window, "myListView")[0], "right_btn"), "namebkg"), "u33");
  toBottom(named(*window, "myListView"));
  EXPECT_EQ(rows(*window, "myListView").size(), 13u);
  toBottom(named(*window, "myListView"));
  // The same number made otherwise: before it was 12 reports and the row that leads on, now it is
  // the 13 reports alone. Only a further pull at the bottom says that there are no more.
  EXPECT_EQ(rows(*window, "myListView").size(), 13u);
  EXPECT_EQ(toast(), "");
  toBottom(named(*window, "myListView"));
  EXPECT_EQ(toast(), "没有更多的战报了~");
}

TEST_F(GoldNewsTest, AReportTellsWhoWonAndWhatCanBeDone) {
  struct Case {
    const char* what;
    Value report;
    bool won, replay, revenge, damage;
  };
  const Value replay{{"combatId", "C1"}, {"combatExpireTime", now + 60000}};
  // win is told from the attacker's side, so a defender holds his base when it is false. Revenge
  // is offered to a beaten defender only, and where a replay can be seen it takes the place of
  // revenge and damage.
  const Case cases[] = {
      {"beat somebody", report(1, 7, 20, true), true, false, false, true},
      {"was beaten off", report(2, 7, 20, false), false, false, false, false},
      {"held his base", report(3, 20, 7, false), true, false, false, false},
      {"was beaten", report(4, 20, 7, true), false, false, true, true},
      {"was beaten, can be seen", report(5, 20, 7, true, replay), false, true, false, false},
  };
  enter();
  GoldReports reports(*scene().add(make<PopWnd>()));
  for (auto& each : cases) {
    reports.me.list = {each.report};
    const auto window = open(make<CGoldenPKnewsLayer>(reports));
    Node& row = *rows(*window, "myListView").at(0);
    EXPECT_EQ(shows(row, "state_mark_win"), each.won) << each.what;
    EXPECT_EQ(shows(row, "playback_btn"), each.replay) << each.what;
    EXPECT_EQ(shows(row, "revenge_btn"), each.revenge) << each.what;
    EXPECT_EQ(shows(row, "cityBooom"), each.damage) << each.what;
    window->remove();
    tick();
  }
}

/// They are asked for again at each opening, with what was told since; the guild's list never names the player.
TEST_F(GoldNewsTest, FightsThatGoOnAreFetchedAnew) {
  enter();
  GoldReports reports(*scene().add(make<PopWnd>()));
  // An endTime ahead marks a fight that goes on. So 2 is asked for again together with 5, which
  // was only announced, while 1 is finished and stays as it is. Report 4 has the player in it and
  // is left out of the guild's list.
  reports.me.list = {report(1, 7, 20, true), report(2, 20, 7, true, {{"endTime", now + 3000}})};
  reports.announce({{"userId", 7}, {"id", Value::list({5})}});
  reports.guild.list = {report(3, 8, 20, true), report(4, 7, 20, true)};
  auto window = open(make<CGoldenPKnewsLayer>(reports));
  EXPECT_EQ(rows(*window, "guildListView").size(), 1u);
  EXPECT_EQ(sent("GetCombatReportById")["ids"], Value::list({2, 5}));
  EXPECT_EQ(rows(*window, "myListView").size(), 2u) << "what is known shows at once";
  refuse("GetCombatReportById", 1000);
  EXPECT_EQ(rows(*window, "myListView").size(), 2u);
  window->remove();
  window = open(make<CGoldenPKnewsLayer>(reports));
  reports.announce({{"userId", 7}, {"id", Value::list({6})}});
  // The answer renews 2 and strikes out 5, which leaves reports 1 and 2. Report 2 now ends in 1.5
  // seconds, and the ticks below take it past that.
  reply("GetCombatReportById", {{"report", Value::list({report(2, 20, 7, true, {{"endTime", now + 1500}}), Value{{"id", 5}, {"del", 1}}})}});
  EXPECT_EQ(rows(*window, "myListView").size(), 2u);
  EXPECT_THAT(reports.me.told, testing::ElementsAre(6)) << "it came after the question";
  tick(90);
  EXPECT_EQ(rows(*window, "myListView").size(), 1u) << "it has ended";
}

TEST_F(GoldNewsTest, RevengeLeadsToTheEnemyWhereverHeIs) {
  enter();
  GoldReports reports(*scene().add(make<PopWnd>()));
  reports.me.list = {report(1, 20, 7, true)};
  auto window = open(make<CGoldenPKnewsLayer>(reports));
  Node& revenge = named(*window, "revenge_btn");
  tap(revenge);
  EXPECT_EQ(sent("CheckUserInGold")["userId"].num(), 20);
  refuse("CheckUserInGold", 1000);
  tap(revenge);
  reply("CheckUserInGold", {{"isIn", 0}});
  EXPECT_EQ(toast(), "敌人已离开此矿区！");
  // Now the enemy is known in this area, so the tap jumps to his point with no answer from the
  // server and closes the window.
  addUser({{"userId", 20}, {"pointId", 11010}});
  tap(revenge);
  EXPECT_EQ(jumpedTo, 11010);
  EXPECT_FALSE(window);
}

TEST_F(GoldNewsTest, CallsStandInTheirTabsTheNewestFirst) {
  const auto call = [](int64_t kind, int64_t id) {
    return Value{{"inviteType", kind}, {"id", 2}, {"targetId", id}, {"context", "来"}, {"invoter", Value{{"name", "u" + std::to_string(id)}}}};
  };
  const auto window = open(make<GoldenUnionInviteLayer>(Value(2)));
  // Kinds 1 and 2 belong to the first tab, 3 to the second, and 9 is shown in neither. The answer
  // has the oldest first, so both tabs turn the order round.
  reply("GetGoldInvotes", {{"invotes", Value::list({call(1, 1), call(3, 2), call(2, 3), call(3, 4), call(9, 5)})}});
  const auto names = [&](const char* list) {
    std::vector<std::string> found;
    for (Node* row : rows(*window, list)) found.push_back(textOf(*row, "namebkg"));
    return found;
  };
  EXPECT_THAT(names("PKPanel"), testing::ElementsAre("u3", "u1"));
  EXPECT_THAT(names("CollectPanel"), testing::ElementsAre("u4", "u2"));
  tap(*window, "btn_collect");
  tap(*window, "ok_btn");
  EXPECT_EQ(sent("GoldInvoteGuild")["inviteType"].num(), 3);
  // Once the call is accepted the window asks for the calls anew, and the new answer replaces the
  // old rows instead of joining them.
  reply("GoldInvoteGuild");
  reply("GetGoldInvotes", {{"invotes", Value::list({call(3, 6)})}});
  EXPECT_THAT(names("CollectPanel"), testing::ElementsAre("u6"));
}
}  // namespace qel::ui
