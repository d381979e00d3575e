/*
 * Plays guild and government in the city: joining, leading and losing a guild, elections, votes,
 * and the giving out of armies and supplies. The tests press the windows' own buttons and then
 * wait until lists, captions or the client's data show the answer. What would take hours is
 * reached by skipping time or by changing the record on the server. Several tests close a window
 * and open it again, to see that a change was kept and not merely drawn.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CGovData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/Gov/CAddArmy.h"
#include "game/Ui/MainCity/Gov/CAddUnion.h"
#include "game/Ui/Comm/CKeyBoardLayerNew.h"
#include "game/Ui/MainCity/Gov/CCaptainAdm.h"
#include "game/Ui/MainCity/Gov/CChengXiangAdm.h"
#include "game/Ui/MainCity/Gov/CGovPost.h"
#include "game/Ui/MainCity/Gov/CLeaderChange.h"
#include "game/Ui/MainCity/Gov/CVote.h"
#include "game/Ui/MainCity/Gov/CVoting.h"
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/MainCity/Guild/CGuildManageLayer.h"
#include "road/InCity.h"
#include "standin/Guild.h"

namespace qel::ui {
/// Guild and government with the stand-in server at the other end.
struct GuildRoadTest : InCity {
  // Founds a guild through the form and ends with its window open. The assertion in here leaves
  // this method alone: the calling test goes on, and its next step fails instead.
  void found() {
    show<AskForGuildLayer>("GuildLayer");
    write(in<AskForGuildLayer>("namePanel", "TextField_1"), "汉室中兴");
    write(in<AskForGuildLayer>("flagNamePanel", "TextField_1"), "汉");
    tap(in<AskForGuildLayer>("Build_Panel", "build_btn"));
    ASSERT_TRUE(reach<CGuildInfoLayer>()) << toast();
    rest();
  }
};

TEST_F(GuildRoadTest, WhoAppliesIsTakenInAndMeetsNoOfficersButtons) {
  play();
  show<AskForGuildLayer>("GuildLayer");
  tap(in<AskForGuildLayer>("tagPanel", "join_btn"));
  tap(in<AskForGuildLayer>("searchPanel", "change_btn"));
  auto& guilds = list(in<AskForGuildLayer>("Join_Panel", "union_ListView"));
  // More than one guild must be listed first, otherwise a single row after the search would prove
  // nothing.
  ASSERT_TRUE(until([&] { return guilds.count() > 1; }));
  // Taken from the server before he joins, so the member numbers in it do not count him yet.
  const auto cards = guildsIn(game.players().back(), KingData->BaseInfoData->countryId);
  write(in<AskForGuildLayer>("searchPanel", "TextField_1"), cards[0]["guildName"].text());
  tap(in<AskForGuildLayer>("searchPanel", "search_btn"));
  ASSERT_TRUE(until([&] { return guilds.count() == 1; }));
  rest();
  tap(in<AskForGuildLayer>("Join_Panel", "apply"));
  // Two outcomes are right here: he is taken in at once, or his application is marked as waiting.
  EXPECT_TRUE(until([] { return isShown<CGuildInfoLayer>() || in<AskForGuildLayer>("Join_Panel", "applied_tip").visible(); })) << toast();
  ASSERT_TRUE(reach<CGuildInfoLayer>()) << "the guild takes him in after a while";
  rest();
  EXPECT_FALSE(in<CGuildInfoLayer>("infoPanel", "admin").visible());
  EXPECT_TRUE(in<CGuildInfoLayer>("infoPanel", "quit").visible());

  tap(shown<CGuildInfoLayer>(), "Union_diary_btn");
  EXPECT_TRUE(until([] { return list(named(shown<CGuildInfoLayer>(), "diaryListView")).count() >= 10; }));
  tap(shown<CGuildInfoLayer>(), "Union_info_btn");
  tap(shown<CGuildInfoLayer>(), "member_btn");
  auto& members = list(named(shown<CGuildInfoLayer>(), "membersListView"));
  // The list loads in parts. It is scrolled to its end until a round adds nothing: with 10, 20 and
  // then 23 rows, the round that finds 23 again is the last.
  for (size_t count = 0; count != members.count();) {
    count = members.count();
    members.jumpTo(100);
    rest();
  }
  const auto& king = *KingData->BaseInfoData;
  const auto card = std::find_if(cards.begin(), cards.end(), [&](auto& card) { return card["guildId"].num() == king.guildId; });
  // The card dates from before he joined, hence one more. A member listed twice or left out would
  // break the equality.
  EXPECT_EQ(int64_t(members.count()), (*card)["memberNum"].num() + 1) << "the list runs to its end, each member once";
}

TEST_F(GuildRoadTest, ALeaderTakesInSendsAwayAndDisbands) {
  play();
  found();
  ASSERT_TRUE(until([] { return Logic->checkNotifyEventFlag("NewGuildApply"); }));
  tap(shown<CGuildInfoLayer>(), "admin");
  ASSERT_TRUE(reach<CGuildManageLayer>("appliedList_btn"));
  auto& applicants = list(named(shown<CGuildManageLayer>(), "applyListView"));
  ASSERT_TRUE(until([&] { return applicants.count() > 0; }));
  rest();
  // Takes in six applicants, always from the top row. Each round waits until the list is shorter,
  // so that the next tap does not meet the one just accepted.
  for (int i = 0; i < 6; i++) {
    const auto count = applicants.count();
    tap(*applicants.row(0), "ok_btn");
    ASSERT_TRUE(until([&] { return applicants.count() < count; }));
    rest();
  }
  tap(shown<CGuildManageLayer>(), "ALLrefuse_btn");
  EXPECT_EQ(applicants.count(), 0u);
  // The count in the guild window behind must follow too: the leader and six make 7.
  EXPECT_TRUE(until([] { return textOf(named(shown<CGuildInfoLayer>(), "member", "info")).starts_with("7/"); })) << "he and the six";

  tap(shown<CGuildManageLayer>(), "go_away_btn");
  auto& members = list(named(shown<CGuildManageLayer>(), "memberListView"));
  ASSERT_TRUE(until([&] { return members.count() > 3; }));
  rest();
  // Kept before the rows are rebuilt. The first row is left out of the choice; the second and
  // third are sent away.
  const std::string name = textOf(named(*members.row(1), "name"));
  for (const size_t chosen : {1, 2}) tap(*members.row(chosen));
  tap(shown<CGuildManageLayer>(), "away_btn");
  answerYes();
  // Changing the tab and coming back has the list shown again; five of the seven should remain, so
  // more than three is still reached.
  tap(shown<CGuildManageLayer>(), "set_btn");
  tap(shown<CGuildManageLayer>(), "go_away_btn");
  ASSERT_TRUE(until([&] { return members.count() > 3; }));
  for (auto& row : members.rows()) EXPECT_NE(textOf(named(*row, "name")), name);

  tap(shown<CGuildManageLayer>(), "set_btn");
  auto& guild = game.players().back().of<Guild>();
  // Raises the guild's level directly on the server before the disbanding is tried.
  guild.about.set("guildLv", 2);
  // Disbanding is asked for, taken back and asked for again. The buttons take turns, so each is
  // awaited before it is pressed.
  for (const char* button : {"breakUnion_btn", "cancel_btn", "breakUnion_btn"}) {
    ASSERT_TRUE(until([&] { return in<CGuildManageLayer>("breakUnion", button).shown(); })) << button;
    rest();
    tap(in<CGuildManageLayer>("breakUnion", button));
    answerYes();
  }
  // The time is in milliseconds: 86400000 make a day, with a minute's leeway for the steps in
  // between.
  EXPECT_NEAR(guild.setting["dismissCD"].real(), double(now) + 86400000, 60000) << "a day, as the dialog said";
  // Pulls the end to one second from now, so that the disbanding happens while the test looks on.
  guild.setting.set("dismissCD", now + 1000);
  ASSERT_TRUE(until([] { return !isShown<CGuildInfoLayer>(); }));
  EXPECT_FALSE(isShown<CGuildManageLayer>());
  rest();
  EXPECT_EQ(shown<CMainCityLayer>()->uiLayer->place(), Hud::There);
  // Without a guild he must get the window for applicants again under the same button.
  show<AskForGuildLayer>("GuildLayer");
}

TEST_F(GuildRoadTest, TheElectionRunsOutBeforeThePlayersEyes) {
  play({{"guildPost", 1}});
  show<CGovPost>("GovPost");
  tap(in<CGovPost>("TW_Panel", "vote_btn"));
  ASSERT_TRUE(reach<election::CVote>());
  rest();
  // Gives all of his votes to the first candidate. The number is read once at the start, as the
  // data may count down with the presses.
  for (int64_t votes = ModelData->GovData->myVote; votes > 0; --votes) tap(*list(named(shown<election::CVote>(), "ListView")).row(0), "btn_plus");
  tap(shown<election::CVote>(), "OK_btn");
  shown<election::CVote>()->remove();
  // Skips to ten seconds before the end, so the election runs out under the open window. With
  // 300000 milliseconds left, 290 seconds are skipped.
  skip(int((ModelData->GovData->voteEndTime - now) / 1000) - 10);
  ASSERT_TRUE(until([] { return in<CGovPost>("TW_Panel", "commPanel").visible(); }));
  // The player's votes decide it, so his own name stands in the office and the countdown is gone.
  EXPECT_EQ(textOf(in<CGovPost>("TW_Panel", "player_name")), KingData->BaseInfoData->userName.text());
  EXPECT_FALSE(named(shown<CGovPost>(), "CDPanel").visible());

  // Now he gives out the armies
  tap(shown<CGovPost>(), "countryarmy_btn");
  ASSERT_TRUE(reach<CCaptainAdm>());
  rest();
  auto& holders = list(in<CCaptainAdm>("rightPanel", "ListView"));
  // The last row is the one that opens the choice of a guild.
  tap(*holders.row(holders.count() - 1));
  ASSERT_TRUE(reach<CAddUnion>());
  rest();
  tap(*list(named(shown<CAddUnion>(), "playerListView")).row(0));
  // Counted from the end again: the guild just chosen is looked for in the row before the last,
  // and it gets the first army on offer.
  tap(*holders.row(holders.count() - 2), "army_add");
  ASSERT_TRUE(reach<gov::CAddArmy>());
  tap(*list(named(shown<gov::CAddArmy>(), "armyListView")).row(0));
  tap(shown<gov::CAddArmy>(), "ok_btn");
  tap(in<CCaptainAdm>("rightPanel", "OK_btn"));
  EXPECT_TRUE(until([] { return toast() == "调整国家军队成功！"; })) << toast();
  // The first army now belongs to a guild other than the player's, so the choice has arrived in
  // the data.
  EXPECT_NE(ModelData->GovData->countryArmys.begin()->second->guildId, KingData->BaseInfoData->guildId);

  // and a siege engine; both are so on the next look
  const size_t guilds = holders.count();
  tap(shown<CCaptainAdm>(), "btn_Equip");
  tap(*list(in<CCaptainAdm>("EquipPanel", "ListView")).row(0));
  tap(*list(named(shown<CAddUnion>(), "playerListView")).row(0));
  tap(*list(in<CCaptainAdm>("EquipPanel", "ListView")).row(0), "btn_plus");
  tap(in<CCaptainAdm>("EquipPanel", "OK_btn"));
  EXPECT_EQ(toast(), "分配攻城器械成功！");
  // Read after the engine was given out, then compared with what the window says when opened anew.
  const int64_t left = ModelData->GovData->qiXieNum;
  shown<CCaptainAdm>()->remove();
  rest();
  tap(shown<CGovPost>(), "countryarmy_btn");
  EXPECT_EQ(list(in<CCaptainAdm>("rightPanel", "ListView")).count(), guilds);
  EXPECT_EQ(textOf(named(in<CCaptainAdm>("EquipPanel", "titlebkg"), "num")), std::to_string(left));
  EXPECT_EQ(left, 39);
}

TEST_F(GuildRoadTest, TheVoteOnCitiesIsSeenInAllItsPhases) {
  play({{"guildPost", 1}});
  show<CGovPost>("GovPost");
  tap(shown<CGovPost>(), "countryCity_btn");
  ASSERT_TRUE(reach<CLeaderChange>("admin_btn"));
  rest();
  tap(*list(named(shown<CLeaderChange>(), "ListView")).row(0));
  tap(shown<CLeaderChange>(), "vote_start_btn");
  ASSERT_TRUE(reach<CVoting>());
  // Waits for a caption on the vote button. The panel's visibility is checked first, so a text in
  // a hidden panel does not count.
  const auto reads = [&](const std::string& caption) {
    return until([&] {
      return named(shown<CLeaderChange>(), "Panel_4").visible() && textOf(named(in<CLeaderChange>("Panel_4", "vote_ing_btn"), "title")) == caption;
    });
  };
  EXPECT_TRUE(reads("活动进行中"));
  EXPECT_EQ(textOf(in<CVoting>("titlePanel", "title")), "通过，活动进行中");
  // Fifty seconds carry the vote past its running phase; another fifty bring the next one, started
  // by somebody else.
  skip(50);
  EXPECT_TRUE(reads("投票通过，活动结束"));
  skip(50);
  // Which place the asking official takes is not fixed, so three possible buttons are watched.
  ASSERT_TRUE(until([] {
    return named(shown<CVoting>(), "agree_btn").shown() || in<CVoting>("user2", "btnPanel").shown() || in<CVoting>("user3", "btnPanel").shown();
  })) << "another official asks the player";
  rest();
  // Refuses wherever the player is being asked; with his no the vote must fail.
  for (const char* user : {"user2", "user3"})
    if (in<CVoting>(user, "btnPanel").shown()) tap(in<CVoting>(user, "refuse_btn"));
  EXPECT_TRUE(reads("投票未通过"));
}

TEST_F(GuildRoadTest, WhatWasRaisedAndGivenStaysSo) {
  play({{"guildPost", 1}});
  show<CGuildInfoLayer>("GuildLayer");
  tap(shown<CGuildInfoLayer>(), "Union_skill_btn");
  auto& techs = list(named(shown<CGuildInfoLayer>(), "skillListView"));
  ASSERT_EQ(techs.count(), 3u);
  // Looks for the one skill that is ready to be raised, shown by its panel, instead of relying on
  // its place.
  const auto full = std::find_if(techs.rows().begin(), techs.rows().end(), [](auto& row) { return named(*row, "lvupPanel").shown(); });
  ASSERT_NE(full, techs.rows().end());
  const std::string name = textOf(named(**full, "name"));
  // The place is kept because the rows may be built anew after the raise, which would leave the
  // old iterator useless.
  const size_t place = size_t(full - techs.rows().begin());
  tap(**full, "lvupPanel", "btn");
  answerYes();
  EXPECT_NE(textOf(named(*techs.row(place), "name")), name) << toast();
  EXPECT_TRUE(named(*techs.row(place), "givePanel").shown()) << "it begins anew";
  shown<CGuildInfoLayer>()->remove();

  show<CGovPost>("GovPost");
  tap(shown<CGovPost>(), "countryres_btn");
  ASSERT_TRUE(reach<CChengXiangAdm>());
  rest();
  auto& shares = list(named(shown<CChengXiangAdm>(), "UnionListView"));
  // Two shares go to two different guilds, the first and the second in the choice. The keys 5, 0,
  // 0 enter 500 for each.
  for (const size_t guild : {0, 1}) {
    tap(*shares.row(guild));
    tap(*list(named(shown<CAddUnion>(), "playerListView")).row(guild));
    tap(*shares.row(guild), "num1");
    for (const char* key : {"btn_5", "btn_0", "btn_0", "btn_sure"}) tap(shown<CKeyBoardLayerNew>(), key);
  }
  // Read before the giving out; two times 500 leaves 1000 less, as the reopened window must show.
  const int64_t silver = ModelData->GovData->silver;
  tap(shown<CChengXiangAdm>(), "OK_btn");
  answerYes();
  EXPECT_EQ(toast(), "军资发放成功");
  shown<CChengXiangAdm>()->remove();
  shown<CGovPost>()->remove();
  rest();
  show<CGovPost>("GovPost");
  tap(shown<CGovPost>(), "countryres_btn");
  EXPECT_EQ(textOf(in<CChengXiangAdm>("titlePanel", "silver")), std::to_string(silver - 1000));
}

TEST_F(GuildRoadTest, EachCountryShowsItsOwnOffices) {
  play({{"guildPost", 1}});
  show<CGovPost>("GovPost");
  // A country visited twice would get ten signs instead of five, so the comparison below also
  // proves that the three looks went to three countries.
  std::map<int64_t, std::string> holders;  // one sign for each office by country
  std::set<std::string> generals;
  // The buttons offer the other countries, so the same name can lead elsewhere on the second
  // press; the country is therefore read from the data after each.
  for (const char* next : {"country1", "country1", "country2"}) {
    tap(in<CGovPost>("kingPanel", "btn"));
    tap(shown<CGovPost>(), next);
    const int64_t country = ModelData->GovData->countryId;
    for (const char* office : {"captainPanel", "CX_Panel", "TW_Panel", "DD_Panel", "CJ_Panel"})
      holders[country] += in<CGovPost>(office, "commPanel").visible() ? "x" : "-";
    generals.insert(textOf(in<CGovPost>("captainPanel", "player_name")));
    // Voting is offered in the player's own country and nowhere else.
    EXPECT_EQ(in<CGovPost>("TW_Panel", "vote_btn").shown(), country == KingData->BaseInfoData->countryId);
  }
  EXPECT_EQ(holders, (std::map<int64_t, std::string>{{1, "xx-xx"}, {2, "xx-xx"}, {3, "xx-xx"}})) << "all elect at the same time";
  EXPECT_EQ(generals.size(), 3u);
}

TEST_F(GuildRoadTest, WhoIsSentAwayIsWithoutAGuild) {
  play({{"guildPost", 6}});
  show<CGuildInfoLayer>("GuildLayer");
  tap(shown<CGuildInfoLayer>(), "admin");
  ASSERT_TRUE(reach<CGuildManageLayer>());
  auto& me = game.players().back();
  // The guild is cleared on the server and told to the client before the notice goes out, so that
  // the notice finds data without a guild.
  for (auto [field, none] : {std::pair("guildId", Value(0)), {"guildPost", 0}, {"guildName", ""}}) me.user.set(field, none);
  me.tell();
  me.push("NotifyEvent", {{"notifyType", "GuildKickOut"}});
  rest();
  EXPECT_EQ(toast(), "您被踢出了公会!");
  // Both windows must close by themselves, as they have no guild left to show.
  EXPECT_FALSE(isShown<CGuildInfoLayer>() || isShown<CGuildManageLayer>());
  EXPECT_EQ(shown<CMainCityLayer>()->uiLayer->place(), Hud::There);
  show<AskForGuildLayer>("GuildLayer");
}
}  // namespace qel::ui
