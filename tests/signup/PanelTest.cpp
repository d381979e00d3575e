/*
 * Checks the panel that gathers the wars of the day under the tab "WW" and the battle for the pass
 * under "HLG", together with the invitations and the ranking. A WarShortcutEvent brings a new
 * period, after which the panel asks for the data of its open tab, and the test answers with
 * list() or told(). Taps then lead through dialogs to a sign-up, a battle or a report. The open
 * tab and the period decide together which of the panel's bodies is visible, and a sign-up counts
 * when the answer names a city.
 */
#include "game/Ui/SignUp/CGvGShortCut.h"

#include "SignUp.h"
#include "game/Ui/SignUp/CHLGRanking.h"
#include "game/Ui/SignUp/CWarInvite.h"
#include "game/Ui/War/CGVGWarResult.h"

namespace qel::ui {
using walk::shown;

struct WarPanel : SignUpStage {
  static constexpr int64_t kJianye = 3, kRunan = 21, kChengdu = 4;
  Value list(int64_t period, int64_t signedUp = 0, int64_t over = 0) {
    const auto war = [=](int64_t id, const Value& atk, const Value& def) {
      // A war is running in period 3 unless it is the one named by over, so a test can end a
      // single battle while the others go on.
      return Value{{"cityId", id}, {"userApply", {{"atk", atk}, {"def", def}}}, {"defense", 250}, {"warSts", period == 3 && id != over}};
    };
    Value body{{"currPeriod", period},
               {"endTime", now + 60000},
               {"myCityIds", Value::list({3, 20})},
               {"cityApplys", Value::list({war(kJianye, side(2, "虎豹"), side(3, "桃园")), war(kRunan, side(1, "江东"), side(2, "虎豹")),
                                           war(kChengdu, side(1, "江东", 65), side(3, "白马", 65))})}};
    if (signedUp) body.set("userApplyId", signedUp);
    return body;
  }
  Ref<CGvGShortCut> openPanel(const char* tab, int64_t period) {
    // The period has to be known before the panel is built, since it decides with which body the
    // panel starts.
    Logic->doWarShortcutEvent({{"currPeriod", period}});
    return open(make<CGvGShortCut>(tab));
  }
  static Node* row(CGvGShortCut& panel, int64_t cityId) {
    for (auto& row : dynamic_cast<ListView&>(named(panel, "infoPanel", "ListView")).rows())
      if (row->tag == cityId) return row.get();
    // Nothing is returned for a city without a row, which the tests use to show that a war isn't
    // listed.
    return nullptr;
  }
  static std::string body(CGvGShortCut& panel) {
    // The first visible body is named, or "" if all three are hidden.
    for (auto name : {"WW_OnAir_Panel", "WW_preview_Panel", "HLG_Panel"})
      if (named(panel, name).visible()) return name;
    return "";
  }
};

TEST_F(WarPanel, ShowsWhatItsTabNamesWhateverHappens) {
  const auto panel = openPanel("WW", 1);
  EXPECT_EQ(body(*panel), "WW_preview_Panel");
  reply("GetCountryWarInfo", Value::table());
  push("WarShortcutEvent", {{"currPeriod", 2}});
  // The period alone turns the preview into the list of wars, without a tap.
  EXPECT_EQ(body(*panel), "WW_OnAir_Panel");
  reply("GetCountryWarList", list(2));
  tap(*panel, "HLG_btn");
  reply("GetRealTimeWar", {{"currSts", 2}, {"nextTime", now + 60000}});
  push("WarShortcutEvent", {{"currPeriod", 3}});
  // The new period belongs to the other tab, so it mustn't pull him away from this one.
  EXPECT_EQ(body(*panel), "HLG_Panel");
  tap(*panel, "WW_btn");
  EXPECT_EQ(body(*panel), "WW_OnAir_Panel");
}

TEST_F(WarPanel, SignsUpForACityWithRoom) {
  const auto panel = openPanel("WW", 2);
  reply("GetCountryWarList", list(2));
  EXPECT_FALSE(row(*panel, kRunan)) << "no side of his country";
  // His country's side already has 65 players, and the refusal comes before any dialog.
  tap(*row(*panel, kChengdu), "btn1");
  EXPECT_EQ(toast(), "当前战场人数已满，请选择其他战场");
  tap(*row(*panel, kJianye), "btn1");
  answer("YESbtn");
  EXPECT_EQ(sent("DoUserApply")["group"].num(), 2);
  refuse("DoUserApply", 1000);
  // The field must be absent and not merely zero, as a refused request has signed him up for
  // nothing.
  EXPECT_FALSE(WorldMapData->GlobalCityData->userApplyId.given());
  tap(*row(*panel, kJianye), "btn1");
  answer("YESbtn");
  reply("DoUserApply", {{"cityId", kJianye}});
  reply("GetCountryWarList", list(2, kJianye));
  EXPECT_EQ(text(named(*row(*panel, kJianye), "btn1"), "info"), "已报名");
  settle();
  tap(*panel, "wu");
  // The tap on "wu" has brought the row of kRunan, which was missing above.
  tap(*row(*panel, kRunan), "btn1");
  EXPECT_TRUE(shown<CWWHelper>()) << "of a third country he chooses his side";
}

TEST_F(WarPanel, FollowsAWarToItsEnd) {
  const auto panel = openPanel("WW", 3);
  reply("GetCountryWarList", list(3));
  tap(*row(*panel, kJianye), "btn2");
  ASSERT_EQ(pushed.size(), 1u);
  EXPECT_EQ(entered()[0]["countryId"].num(), 3) << "he watches his country's side";
  // The message alone ends the war in its row; no new list is answered here.
  push("WarCloseMsg", {{"cityId", kJianye}});
  Node& button = named(*row(*panel, kJianye), "btn0");
  EXPECT_EQ(text(button, "info"), "查看战报");
  tap(button);
  // After a refusal the button has to work again, as the second tap shows.
  refuse("WarEnter", 1266);
  EXPECT_FALSE(shown<CGVGWarResult>());
  tap(button);
  reply("WarEnter", {{"record", {{"winCountryId", 3}}}});
  EXPECT_TRUE(shown<CGVGWarResult>());
}

TEST_F(WarPanel, WhoseBattleIsOverMayJoinAnother) {
  const auto panel = openPanel("WW", 3);
  // He is signed up for kJianye in both rounds. While that war runs he can't join another; once it
  // is over he may. The 65 players of kChengdu, which stop a sign-up in period 2, don't stop him
  // here.
  for (const bool over : {false, true}) {
    // The repeated event makes the panel ask for its list again, so the second round sees the
    // other state of the war.
    push("WarShortcutEvent", {{"currPeriod", 3}});
    reply("GetCountryWarList", list(3, kJianye, over ? kJianye : 0));
    tap(*row(*panel, kChengdu), "btn1");
    EXPECT_EQ(bool(shown<CSelectArmy>()), over) << toast();
  }
}

TEST_F(WarPanel, TheClockOfThePassGoesByItsOwnBattle) {
  const auto panel = openPanel("HLG", 1);
  reply("GetRealTimeWar", {{"currSts", 1}, {"nextTime", now + 180000}, {"warSeconds", 180}});
  EXPECT_EQ(text(named(*panel, "point"), "CD"), "01:00") << "after a minute for signing up";
}

TEST_F(WarPanel, ThePassTakesEverybody) {
  // Without a group he hasn't signed up. Country 3 as the attacker gives him a side of his own, so
  // he isn't asked to choose one.
  const auto told = [this](int64_t status, int64_t attacker, int group = 0) {
    Value body{{"currSts", status},
               {"nextTime", now + 30000},
               {"atk", {{"countryId", attacker}, {"personNum", 5}, {"totalPower", 9}}},
               {"def", {{"countryId", 2}, {"personNum", 6}, {"totalPower", 8}}}};
    if (group) body.set("groupId", group);
    return body;
  };
  const auto panel = openPanel("HLG", 1);
  reply("GetRealTimeWar", told(-1, 3));
  tap(*panel, "result_btn");
  EXPECT_EQ(toast(), "当前阶段无法报名");
  // The new period makes the panel ask about the pass again, and the answer with status 0 opens
  // the sign-up.
  push("WarShortcutEvent", {{"currPeriod", 2}});
  reply("GetRealTimeWar", told(0, 3));
  tap(*panel, "result_btn");
  answer("YESbtn");
  tap(shown<CSelectArmy>(), "OK_btn");
  reply("DoUserApply", {{"cityId", 22}});
  EXPECT_EQ(toast(), "成功报名虎牢关战场");
  EXPECT_TRUE(entered().empty()) << "it hasn't begun";
  // The groupId in the next answer, not the accepted request, brings up the list of members.
  reply("GetRealTimeWar", told(0, 3, 1));
  EXPECT_TRUE(shown<CMember>());
  // The status was to change after 30 seconds, so the clock has passed that moment when the panel
  // ticks.
  now += 32000;
  tick(60);
  EXPECT_EQ(entered().size(), 1u) << "it begins, and he is in it";
  EXPECT_FALSE(shown<CMember>());
}

TEST_F(WarPanel, InvitationsAreAcceptedOrForgotten) {
  const auto invitation = [](int64_t id) {
    return Value{{"id", id}, {"cityId", kJianye}, {"cityName", "建邺"}, {"groupId", 2}, {"atkCountryId", 2}, {"defCountryId", 3}};
  };
  const auto window = open(make<CWarInvite>());
  reply("GetWarInvote", {{"msgs", Value::list({invitation(1), invitation(2)})}});
  auto& rows = dynamic_cast<ListView&>(named(*window, "invitedListView"));
  tap(*rows.row(0), "refuse");
  // The row goes once the server has deleted the invitation, and only the refused one goes.
  EXPECT_EQ(sent("DelInvote")["id"].num(), 1);
  reply("DelInvote");
  EXPECT_EQ(rows.count(), 1u);
  tap(*rows.row(0), "ok");
  reply("DoUserApply");
  EXPECT_TRUE(shown<CWarInvite>()) << "an answer without a city is no sign-up";
  tap(*rows.row(0), "ok");
  reply("DoUserApply", {{"cityId", kJianye}});
  EXPECT_EQ(toast(), "已接受邀请");
  // The last invitation has been accepted, so nothing is left to show.
  EXPECT_FALSE(shown<CWarInvite>());
}

TEST_F(WarPanel, TheRankingGrowsAsThePlayerScrolls) {
  const auto ranking = open(make<CHLGRanking>());
  Value ranks = Value::list();
  for (int i = 0; i < 12; i++) ranks.push({{"userName", "将" + std::to_string(i)}, {"activeSorce", 90 - i}, {"countryId", 1}});
  reply("GetWarRealTimeRank", {{"ranks", ranks}});
  auto& rows = dynamic_cast<ListView&>(named(*ranking, "rank_ListView"));
  // Twelve ranks were sent, but nine rows and the one for more are built at first. Scrolling to
  // the bottom replaces that one with the last three, which makes 12.
  EXPECT_EQ(rows.count(), 10u) << "nine, and a word that more follow";
  settle();
  rows.jumpTo(100);
  settle();
  EXPECT_EQ(rows.count(), 12u);
  EXPECT_EQ(text(*rows.row(11), "rank"), "12");
}
}  // namespace qel::ui
