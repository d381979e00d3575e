/*
 * Tests the screens of the government: offices and their election, silver, armies and siege
 * engines for guilds, and the vote on war. Each test opens one screen, hands it the server's
 * answer with reply(), taps nodes found by name and compares the request that comes out through
 * sent(). A request read by sent() is used up, so hasSent() afterwards tells whether there was a
 * second one. Screens and lists move when they open or change, hence settle() before the taps that
 * follow.
 */
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Data/CModelData.h"
#include "game/Data/CGovData.h"
#include "game/Ui/Comm/CKeyBoardLayerNew.h"
#include "game/Ui/MainCity/Gov/CAddArmy.h"
#include "game/Ui/MainCity/Gov/CAddUnion.h"
#include "game/Ui/MainCity/Gov/CCaptainAdm.h"
#include "game/Ui/MainCity/Gov/CChengXiangAdm.h"
#include "game/Ui/MainCity/Gov/CGovPost.h"
#include "game/Ui/MainCity/Gov/CLeaderChange.h"
#include "game/Ui/MainCity/Gov/CTongShuai.h"
#include "game/Ui/MainCity/Gov/CVote.h"
#include "game/Ui/MainCity/Gov/CVoting.h"
#include "game/Ui/MainCity/Gov/OfficeChoice.h"
#include "game/Ui/MainCity/Gov/commRes.h"
#include "guild/GuildStage.h"

namespace qel::ui {
// Helpers for lists, the number keyboard and the choice of a guild. The keyboard and the guild
// list are screens of their own above the one under test, so they are looked up by type and not
// through screen.
struct GovernmentTest : GuildStage {
  template <class T, class... Args> void show(Args&&... args) { screen = open(::make<T>(std::forward<Args>(args)...)); }
  // A node of that name which is no ListView throws here, so a wrong name fails the test at once.
  static Node& row(Node& panel, const char* list, size_t index) { return *dynamic_cast<ListView&>(named(panel, list)).row(index); }
  static size_t rows(Node& panel, const char* list) { return dynamic_cast<ListView&>(named(panel, list)).count(); }
  // Presses one key for each digit and then confirms. With an empty string it only confirms, which
  // leaves the number as it was.
  void type(const char* digits) {
    settle();
    for (const char* digit = digits; *digit; digit++) tap(walk::shown<CKeyBoardLayerNew>(), "btn_" + std::string(1, *digit));
    tap(walk::shown<CKeyBoardLayerNew>(), "btn_sure");
  }
  // The index counts rows of the list shown, not guild ids: with both guilds on offer, 0 is guild
  // 1 and 1 is guild 2.
  void chooseGuild(size_t index) {
    settle();
    reply("GetGuilds", {{"guilds", list({{{"guildIdl", 1}, {"guildName", "甲"}}, {{"guildIdl", 2}, {"guildName", "乙"}}})}});
    settle();
    tap(row(*walk::shown<CAddUnion>(), "playerListView", index));
  }
};

TEST_F(GovernmentTest, VacantOfficesAreVotedForInTheOwnCountryOnly) {
  const Value holder{{"officeId", 2}, {"userId", 9}, {"userName", "诸葛亮"}};
  struct Case {
    int country;
    bool voting, held, votes;
  };
  // The button needs three things together: his own country 3, a running vote and an office nobody
  // holds. Each of the later cases takes away just one of them.
  for (const Case& c : {Case{3, true, false, true}, {3, false, false, false}, {1, true, false, false}, {3, true, true, false}}) {
    show<CGovPost>();
    // Another country is reached through the list, after the first answer for his own. The answer
    // built below then belongs to the country chosen.
    if (c.country != 3) {
      tap(in("kingPanel", "btn"));
      reply("GetCountryOffice", {{"countryId", 3}});
      settle();
      tap(at("country1"));
    }
    Value body{{"countryId", c.country}};
    if (c.voting) body.set("voteEndTime", now + 60000);
    if (c.held) body.set("userOfficeList", list({holder}));
    reply("GetCountryOffice", body);
    EXPECT_EQ(in("CX_Panel", "vote_btn").shown(), c.votes) << c.country << c.voting << c.held;
    EXPECT_EQ(in("CX_Panel", "commPanel").visible(), c.held);
    EXPECT_FALSE(in("DD_Panel", "vote_btn").shown());
    // The next case opens the screen anew, so nothing of this one can show through.
    screen->remove();
  }
}

TEST_F(GovernmentTest, APlayerOfAFourthCountrySeesItsOffices) {
  // The list of countries has no need to know this one; an answer without any fields must still
  // bring up the offices.
  KingData->BaseInfoData->countryId = 4;
  show<CGovPost>();
  reply("GetCountryOffice");
  EXPECT_TRUE(at("govPanel").visible());
}

TEST_F(GovernmentTest, AnElectionsTimeBelongsToItsCountry) {
  show<CGovPost>();
  reply("GetCountryOffice", {{"countryId", 3}, {"voteEndTime", now + 2000}});
  EXPECT_TRUE(at("CDPanel").visible());
  tap(in("kingPanel", "btn"));
  tap(at("country2"));
  // The refusal leaves the screen without data for country 2. The countdown of country 3 must be
  // gone all the same, or it would seem to be that of the new one.
  refuse("GetCountryOffice", 1000);
  EXPECT_FALSE(at("CDPanel").visible());
  tap(at("return_btn"));
  EXPECT_FALSE(screen);
}

TEST_F(GovernmentTest, OfficersOfTheRightGuildGiveAndOthersLook) {
  struct Case {
    int guild, post;
    bool gives;
  };
  // Post 6 in guild 9 gives. Post 3 in the same guild only looks, and so does post 1 of guild 8,
  // as the office belongs to guild 9.
  for (const Case& c : {Case{9, 6, true}, {9, 3, false}, {8, 1, false}}) {
    KingData->BaseInfoData->parse({{"guildId", c.guild}, {"guildPost", c.post}});
    show<CGovPost>();
    reply("GetCountryOffice", {{"countryId", 3}, {"chengXiangGuildId", 9}, {"taiWeiGuildId", 9}});
    settle();
    tap(at("countryres_btn"));
    EXPECT_EQ(walk::isShown<CChengXiangAdm>(), c.gives);
    EXPECT_EQ(walk::isShown<commRes>(), !c.gives);
    screen->remove();
    tick();
  }
}

TEST_F(GovernmentTest, NobodyPlacesMoreVotesThanHeHas) {
  KingData->BaseInfoData->guildId = 2;
  show<election::CVote>(3);
  // Guild 1 comes first in the answer, but the player is of guild 2, so the rows on screen are the
  // other way round.
  reply("GetVoteView", {{"votes", list({{{"guildIdl", 1}, {"guildName", "甲"}, {"vote", 5}}, {{"guildIdl", 2}, {"guildName", "乙"}}})}, {"myVote", 3}});
  settle();
  EXPECT_EQ(textOf(named(row(*screen, "ListView", 0), "union_name")), "乙") << "his own comes first";
  tap(row(*screen, "ListView", 0), "addNum");
  type("2");
  settle();
  // Of 3 votes 2 are typed for his own guild, so only the first of these three touches has one
  // left to place.
  for (int i = 0; i < 3; i++) tap(row(*screen, "ListView", 1), "btn_plus");
  EXPECT_EQ(textOf(at("used")), "-3");
  tap(at("OK_btn"));
  // The votes go out in the order of the server's list, guild 1 with 1 and guild 2 with 2, not in
  // that of the rows.
  EXPECT_EQ(sent("DoVote"), (Value{{"officeId", 3}, {"vote", list({{{"guildId", 1}, {"vote", 1}}, {{"guildId", 2}, {"vote", 2}}})}}));
  // The keyboard is opened while he still has votes and confirmed when the answer has taken them
  // away. What it held must not count as votes then.
  tap(row(*screen, "ListView", 0), "addNum");  // before the answer has come
  reply("DoVote", {{"votes", list({{{"guildIdl", 1}, {"vote", 6}}})}, {"myVote", 0}});
  type("");
  settle();
  tap(at("OK_btn"));
  EXPECT_FALSE(hasSent("DoVote"));
  EXPECT_EQ(toast(), "您没有选票");
  screen->remove();
  show<election::CVote>(2);
  reply("GetVoteView", {{"myVote", 2}});
  EXPECT_EQ(rows(*screen, "ListView"), 0u) << "this office has no candidates";
}

TEST_F(GovernmentTest, SilverGoesToGuildsOnceItIsConfirmed) {
  // The stock from which the 300 below are taken.
  ModelData->GovData->silver = 500;
  show<CChengXiangAdm>();
  tap(at("OK_btn"));
  answerYes();
  // The question comes before the check, so even an empty list has to be confirmed before he is
  // told.
  EXPECT_EQ(toast(), "请选择公会");
  settle();
  // While no guild is listed, row 0 is the one that adds a guild. After the choice it is the guild
  // itself.
  tap(row(*screen, "UnionListView", 0));
  chooseGuild(1);
  settle();
  tap(row(*screen, "UnionListView", 0), "num1");
  type("300");
  settle();
  tap(at("OK_btn"));
  answerYes();
  EXPECT_EQ(sent("AllocateArmyRessource"), (Value{{"armyRes", list({{{"guildId", 2}, {"ore", 0}, {"food", 0}, {"silver", 300}}})}}));
  reply("AllocateArmyRessource", {{"res", {{"silver", 200}}}});
  EXPECT_EQ(textOf(in("titlePanel", "silver")), "200");
}

// Works on the captain's screen. The right panel lists each guild with its armies and last a row
// to add another guild, so the index of that last row depends on what was loaded.
struct ArmiesTest : GovernmentTest {
  /// Armies from 1 on, each with its guild; 0 is none.
  static Value view(std::initializer_list<int> guilds) {
    Value armies;
    for (const int guild : guilds) {
      // The id comes from the number of armies so far: view({1, 1, 0}) makes 11 and 12 for guild 1
      // and a free 13.
      Value army{{"npcId", 11 + armies.size()}, {"name", "军"}, {"num", 100}};
      if (guild) army.set("guildId", guild), army.set("guildName", guild == 1 ? "甲" : "乙");
      armies.push(army);
    }
    return {{"countryArmys", armies}, {"qiXieNum", 5}};
  }
  void load(std::initializer_list<int> guilds) {
    show<CCaptainAdm>();
    reply("GetArmyView", view(guilds));
    settle();
  }
  Node& held(size_t index) { return row(at("rightPanel"), "ListView", index); }
  // Each tap turns the choice of one army over: a free one is taken, one the guild holds is let
  // go. Indexes count all armies of the view, so index 1 is npcId 12.
  void pickArmies(std::initializer_list<size_t> taps) {
    settle();
    for (const size_t index : taps) tap(row(*walk::shown<gov::CAddArmy>(), "armyListView", index));
    tap(walk::shown<gov::CAddArmy>(), "ok_btn");
    settle();
  }
};

TEST_F(ArmiesTest, AnArmyMovesFromOneGuildToAnother) {
  load({1, 1, 0});
  tap(held(2));  // the way to add a guild, below a guild and its numbers
  // Row 0 is guild 2 this time, as the request below shows; guild 1 has armies already.
  chooseGuild(0);
  settle();
  tap(at("rightPanel"), "OK_btn");
  EXPECT_EQ(toast(), "请先给公会分配国家军队");
  tap(held(2), "army_add");
  // Army 12 is taken from guild 1 and 13 from the free ones, while 11 stays where it was.
  pickArmies({1, 2});
  tap(at("rightPanel"), "OK_btn");
  const auto army = [](int guild, int npc) { return Value{{"guildId", guild}, {"npcId", npc}}; };
  EXPECT_EQ(sent("ChangeCountryArmy"), (Value{{"countryArmys", list({army(1, 11), army(2, 12), army(2, 13)})}}));
  reply("ChangeCountryArmy", {{"view", view({1, 2, 2})}});
  EXPECT_EQ(toast(), "调整国家军队成功！");
}

TEST_F(ArmiesTest, ArmiesThatNobodyHasAnyMoreAreFree) {
  load({1, 1, 0});
  tap(held(0), "check_btn");
  pickArmies({1});
  tap(at("rightPanel"), "OK_btn");
  const auto army = [](int guild, int npc) { return Value{{"guildId", guild}, {"npcId", npc}}; };
  // An army that was let go is sent with guild 0, so that the server learns of it. Army 13 was
  // free before and is left out.
  EXPECT_EQ(sent("ChangeCountryArmy"), (Value{{"countryArmys", list({army(1, 11), army(0, 12)})}}));
  screen->remove();

  load({0, 0});
  // Guild 1 is added and removed again before guild 2 comes. It must leave no trace in what is
  // sent, nor must army 12, which nobody ever had.
  for (const size_t guild : {0, 1}) {
    tap(held(0));
    chooseGuild(guild);
    settle();
    if (!guild) tap(held(0), "delete_btn");  // forgotten at once
  }
  tap(held(0), "army_add");
  pickArmies({0});
  tap(at("rightPanel"), "OK_btn");
  EXPECT_EQ(sent("ChangeCountryArmy"), (Value{{"countryArmys", list({army(2, 11)})}}));
}

TEST_F(ArmiesTest, RemovedGuildsGiveTheirArmiesBack) {
  load({1, 1});
  tap(held(2));
  EXPECT_EQ(toast(), "没有可分配的国家军队！");
  tap(held(0), "delete_btn");
  tap(at("rightPanel"), "OK_btn");
  // Deleting the guild frees both its armies; the second is looked at here.
  EXPECT_EQ(sent("ChangeCountryArmy")["countryArmys"].at(1)["guildId"].num(), 0);
  screen->remove();
  load({0});
  tap(at("rightPanel"), "OK_btn");
  EXPECT_EQ(toast(), "请先选择公会");
}

TEST_F(ArmiesTest, TheEndOfACountdownKeepsWhatIsBeingAssigned) {
  show<CCaptainAdm>();
  Value cooling = view({1, 1, 0});
  cooling.set("entTime", now + 2000);
  reply("GetArmyView", cooling);
  settle();
  // Of guild, armies and adding row only the last remains.
  tap(held(0), "delete_btn");
  tick(45 * 4);
  reply("GetArmyView", view({1, 1, 0}));
  // The view loaded when the time is up still gives guild 1 its armies. Taken over, it would make
  // three rows again and undo the deletion.
  EXPECT_EQ(rows(at("rightPanel"), "ListView"), 1u);
}

TEST_F(ArmiesTest, SiegeEnginesComeOutOfOneStock) {
  load({0});
  tap(at("btn_Equip"));
  auto& panel = at("EquipPanel");
  // The row to add a guild moves down by one with each guild added, so the same number serves as
  // row and as choice.
  for (const size_t guild : {0, 1}) {
    tap(row(panel, "ListView", guild));
    chooseGuild(guild);
    settle();
  }
  tap(row(panel, "ListView", 0), "numbkg");
  type("4");
  settle();
  // The stock is 5 and guild 1 has 4, so the three touches add only 1.
  for (int i = 0; i < 3; i++) tap(row(panel, "ListView", 1), "btn_plus");
  tap(panel, "OK_btn");
  EXPECT_EQ(sent("ChangeCountryQiXie"), (Value{{"qiXies", list({{{"qiXie", 4}, {"guildId", 1}}, {{"qiXie", 1}, {"guildId", 2}}})}}));
  reply("ChangeCountryQiXie", {{"qiXie", 0}});
  // Once the engines are given out the guilds leave the list, and the row to add one is all that
  // remains.
  EXPECT_EQ(rows(panel, "ListView"), 1u);
  EXPECT_EQ(ModelData->GovData->qiXieNum, 0);
}

TEST_F(GovernmentTest, TheVoteOnCitiesShowsItsPhase) {
  struct Case {
    const char *time, *panel, *caption;
    bool passed;
  };
  show<CLeaderChange>();
  // The panel follows from which time the answer carries, and suc only changes the caption beside
  // coldTime. The running vote has to stay last, because the check after the loop depends on it.
  for (const Case& c :
       {Case{"", "Panel_1", "", false},
        {"coldTime", "Panel_4", "投票未通过", false},
        {"coldTime", "Panel_4", "投票通过，活动结束", true},
        {"endTime", "Panel_4", "活动进行中", true},
        {"voteEndTime", "Panel_3", "正在投票", false}}) {
    Value view{{"citys", list({{{"cityId", 3}, {"defense", 99}, {"maxDefense", 100}}})}, {"officeIds", list({2})}, {"suc", c.passed}};
    if (*c.time) view.set(c.time, now + 600000);
    reply("GetWarOpenAct", view);
    EXPECT_EQ(rows(*screen, "ListView"), 1u);
    // Compared as text, since two equal literals needn't have the same address.
    for (const char* panel : {"Panel_1", "Panel_2", "Panel_3", "Panel_4"}) EXPECT_EQ(at(panel).visible(), std::string_view(panel) == c.panel) << c.time;
    if (*c.caption) EXPECT_EQ(textOf(named(in(c.panel, "vote_ing_btn"), "title")), c.caption);
    eventManager->sendEvent("VoteFail");  // has it ask again
  }
  settle();
  settle();
  EXPECT_TRUE(walk::isShown<CVoting>()) << "it opens by itself while something is going on";
}

TEST_F(GovernmentTest, AnOfficialVotesOnceAndForHimselfOnly) {
  const auto official = [](int id, int status) { return Value{{"userId", id}, {"officeId", id}, {"sts", status}}; };
  // The player is 7. Who began the vote is shown first and the player second, though the answer
  // has them the other way round.
  Value view{{"voteEndTime", now + 60000}, {"createUserId", 2}, {"ofiUsers", list({official(7, 0), official(2, 1), official(3, 0)})}};
  show<CVoting>(view);
  EXPECT_FALSE(in("user1", "btnPanel").visible()) << "who began it has agreed";
  EXPECT_TRUE(in("user2", "btnPanel").visible());
  EXPECT_FALSE(in("user3", "btnPanel").visible());
  tap(in("user2", "refuse_btn"));
  // Tapped directly and before an answer has come: one vote is on its way, so this one must send
  // nothing.
  Director::get().touches().tap(in("user2", "agree_btn"));  // in a hurry
  EXPECT_FALSE(hasSent("VoteWarOpen"));
  reply("RefuseWarOpen", {{"ofiUsers", list({official(7, 2), official(2, 1), official(3, 0)})}});
  EXPECT_EQ(toast(), "您已投票反对");
  // Status 2 in the answer is what turns into this word.
  EXPECT_EQ(textOf(in("user2", "result")), "反对");
}

TEST_F(GovernmentTest, AnOfficeIsGivenAndTakenBack) {
  const Value users{{"users", list({{{"userId", 4}, {"userName", "甲"}, {"post", 5}}, {{"userId", 5}, {"userName", "乙"}, {"post", 5}}})}};
  // The second number is the holder, user 5, who is second in the answer and first on screen.
  // Taking the office back is sent as giving it to user 0.
  show<CDismissSelectOfficer>(1, 5);
  reply("GetGuildUsers", users);
  settle();
  EXPECT_EQ(textOf(named(row(*screen, "ListView", 0), "name")), "乙") << "the holder comes first";
  tap(row(*screen, "ListView", 0), "btn");
  EXPECT_EQ(sent("AuthorizeOffice"), (Value{{"officeId", 1}, {"userId", 0}}));
  reply("AuthorizeOffice", {{"officeId", 1}, {"userId", 0}});
  EXPECT_EQ(toast(), "解除任命成功！");
  EXPECT_FALSE(screen);
  show<CSelectOfficer>(1);
  reply("GetGuildUsers", users);
  settle();
  // Without a holder the order of the answer stays, so row 1 is user 5.
  tap(row(*screen, "ListView", 1), "btn");
  EXPECT_EQ(sent("AuthorizeOffice")["userId"].num(), 5);
}

TEST_F(GovernmentTest, NothingStaysStuckWhenRefused) {
  press(::make<CGovPost>(), [this] { reply("GetCountryOffice", {{"countryId", 3}, {"voteEndTime", now + 60000}}); });
  press(::make<CLeaderChange>(), [this] { reply("GetWarOpenAct", {{"citys", list({{{"cityId", 3}}})}, {"officeIds", list({1})}}); });
  press(::make<CTongShuai>());
  press(::make<CCaptainAdm>());
  // Screens whose buttons were never reached would pass without having shown anything, so some
  // refusals must have been counted.
  EXPECT_GT(refused.size(), 2u) << "the buttons were pressed";
}
}  // namespace qel::ui
