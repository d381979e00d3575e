/*
 * Tests the guild's screens: finding or founding one, its main screen with notice, members and
 * technologies, donations, the sharing of resources, and its administration. Answers come in two
 * ways: reply() answers a request the screen has made, while push() brings a message unasked, as
 * when another member has done something. Many tests let an answer arrive after the player has
 * moved on, to see that it is put down to what was asked and not to what is shown. The player's
 * post in KingData decides which buttons he gets, so be() comes before the screen is opened.
 */
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"
#include "game/Ui/MainCity/Guild/CGuildAllocateResource.h"
#include "game/Ui/MainCity/Guild/CGuildDonate.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/MainCity/Guild/CGuildManageLayer.h"
#include "game/Ui/MainCity/Guild/CGuildTransferGuildLayer.h"
#include "game/Ui/MainCity/Guild/CGuildNote.h"
#include "game/Ui/MainCity/Screens.h"
#include "guild/GuildStage.h"

namespace qel::ui {
// Builds the server's records with names made from ids, so that a name on screen tells which
// record it came from. The guild in guild() and the one in be() both have id 9 and have to agree.
struct GuildTest : GuildStage {
  static Value card(int id, int type) { return {{"guildId", id}, {"guildName", "公会" + std::to_string(id)}, {"type", type}}; }
  static Value member(int id, int post) { return {{"userId", id}, {"userName", "玩家" + std::to_string(id)}, {"guildPost", post}}; }
  static Value guild(int level = 3) {
    return {
        {"guildPost", 1}, {"guildConstruction", 100}, {"huFuNum", 5}, {"guild", {{"guildId", 9}, {"guildName", "汉"}, {"guildLv", level}, {"flagTypeId", 1}}}};
  }
  // The reference stays good only while the screen is open, so it isn't to be used after screen
  // has been removed or replaced.
  template <class T, class... Args> T& show(Args&&... args) {
    const Ref<T> opened = open(::make<T>(std::forward<Args>(args)...));
    screen = opened;
    return *opened;
  }
  static void write(Node& field, const std::string& text) { dynamic_cast<Input&>(field).setText(text); }
  Node& row(const char* list, size_t index) { return *dynamic_cast<ListView&>(at(list)).row(index); }
  size_t rows(const char* list) { return dynamic_cast<ListView&>(at(list)).count(); }
  // Only these two fields are parsed; the rest of the player's record stays as the test has left
  // it.
  void be(int post) { KingData->BaseInfoData->parse({{"guildId", 9}, {"guildPost", post}}); }
  CGuildInfoLayer& showGuild(int post) {
    be(post);
    auto& opened = show<CGuildInfoLayer>();
    reply("GetMyGuildData", guild());
    return opened;
  }
};

TEST_F(GuildTest, TheWayInDependsOnLevelAndGuild) {
  const auto made = [](const Value& joined = {}) { return makeCityScreen(cityScreen("GuildLayer"), joined); };
  EXPECT_TRUE(dynamic_cast<AskForGuildLayer*>(made().take().get()));
  EXPECT_TRUE(dynamic_cast<CGuildInfoLayer*>(made(true).take().get())) << "he has joined, though his record doesn't know it yet";
  be(5);
  EXPECT_TRUE(dynamic_cast<CGuildInfoLayer*>(made().take().get()));
  // With no stage won the way is shut even for a member, and he is told why.
  KingData->BaseInfoData->maxSceneId_1 = 0;
  EXPECT_TRUE(made().shut);
  EXPECT_NE(toast(), "");
}

TEST_F(GuildTest, AnApplicationIsRememberedWhileOthersAreLookedAt) {
  show<AskForGuildLayer>();
  tap(at("join_btn"));
  reply("GetRecommendGuild", {{"guildList", list({card(1, 2), card(2, 2)})}});
  settle();
  auto& info = named(at("Join_Panel"), "infoPanel");
  EXPECT_EQ(textOf(named(info, "name")), "公会1");
  tap(info, "apply");
  // He looks at guild 2 before the answer for guild 1 has come, so the answer must not turn the
  // button of guild 2 into the note that he has applied.
  tap(*dynamic_cast<ListView&>(named(at("Join_Panel"), "union_ListView")).row(1));
  reply("ApplyJoinGuild", {{"result", 1}});
  EXPECT_TRUE(named(info, "apply").visible()) << "the other guild is shown";
  settle();
  // Back at guild 1, the application shows.
  tap(*dynamic_cast<ListView&>(named(at("Join_Panel"), "union_ListView")).row(0));
  EXPECT_TRUE(named(info, "applied_tip").visible());
  EXPECT_FALSE(named(info, "apply").visible());
}

TEST_F(GuildTest, ARefusedInvitationTakesItsOwnRowAway) {
  show<AskForGuildLayer>();
  tap(at("invited_btn"));
  reply("GetApplyMeGuild", {{"inviteGuildList", list({card(1, 1), card(2, 1), card(3, 1)})}});
  settle();
  auto& guilds = dynamic_cast<ListView&>(named(at("Invited_Panel"), "union_ListView"));
  auto& info = named(at("Invited_Panel"), "infoPanel");
  tap(info, "refuse");
  // Guild 1 was refused, but guild 3 is looked at when the answer comes. Row 1 has to go and guild
  // 3 has to stay in view.
  tap(*guilds.row(2));
  reply("RefuseGuildInvite");
  EXPECT_EQ(guilds.count(), 2u);
  EXPECT_EQ(textOf(named(info, "name")), "公会3");
  settle();
  for (const char* next : {"公会2", "公会2"}) {
    // In the first round two are left and nothing is compared. Refusing guild 3 there leaves guild
    // 2, which the second round finds and refuses too.
    if (guilds.count() == 1) EXPECT_EQ(textOf(named(info, "name")), next);
    tap(info, "refuse");
    reply("RefuseGuildInvite");
    settle();
  }
  EXPECT_FALSE(info.visible());
}

TEST_F(GuildTest, FoundingNeedsNameFlagAndIngots) {
  struct Case {
    int cash, level;
    const char *name, *flag, *toast;
  };
  // Each case fails by one condition alone: level 5 is below 12, 10 ingots are too few, a name or
  // a flag is missing, or the flag has three characters where two are allowed.
  for (const Case& c :
       {Case{500, 5, "汉室", "汉", "您的等级不足12级,不能创建公会!"},
        {10, 50, "汉室", "汉", "您的元宝不足,无法创建"},
        {500, 50, "", "汉", "请输入公会名"},
        {500, 50, "汉室", "", "请输入公会旗号"},
        {500, 50, "汉室", "汉中王", "公会旗号最多2个字符"}}) {
    KingData->BaseInfoData->parse({{"cash", c.cash}, {"usrLv", c.level}});
    show<AskForGuildLayer>();
    write(in("namePanel", "TextField_1"), c.name);
    write(in("flagNamePanel", "TextField_1"), c.flag);
    tap(in("Build_Panel", "build_btn"));
    EXPECT_EQ(toast(), c.toast);
    EXPECT_FALSE(hasSent("CreateGuild"));
    screen->remove();
  }
  // The level of 50 is left from the last case, so now everything is fulfilled.
  KingData->BaseInfoData->parse({{"cash", 500}});
  show<AskForGuildLayer>();
  write(in("namePanel", "TextField_1"), "汉室");
  write(in("flagNamePanel", "TextField_1"), "汉中");
  // One touch here gives flagTypeId 4 in the request.
  tap(in("flagPanel", "change_btn2"));
  tap(in("Build_Panel", "build_btn"));
  Director::get().touches().tap(in("Build_Panel", "build_btn"));  // in a hurry
  EXPECT_EQ(sent("CreateGuild"), (Value{{"guildName", "汉室"}, {"guildFlag", "汉中"}, {"flagTypeId", 4}, {"introduction", ""}}));
  // The second tap came before the answer and must not found a second guild.
  EXPECT_FALSE(hasSent("CreateGuild"));
  reply("CreateGuild");
  EXPECT_TRUE(walk::isShown<CGuildInfoLayer>());
  EXPECT_FALSE(screen);
}

TEST_F(GuildTest, EachPostSeesItsButtons) {
  struct Case {
    int post;
    bool manages, quits, edits, raises;
  };
  // The leader, post 1, can't quit. Posts 2 and 6 have every button, and post 5 can do nothing but
  // quit.
  for (const Case& c : {Case{1, true, false, true, true}, {2, true, true, true, true}, {6, true, true, true, true}, {5, false, true, false, false}}) {
    showGuild(c.post);
    EXPECT_EQ(at("admin").visible(), c.manages) << c.post;
    EXPECT_EQ(at("quit").visible(), c.quits) << c.post;
    EXPECT_EQ(at("edit_btn").visible(), c.edits) << c.post;
    EXPECT_EQ(at("lvupPanel").visible(), c.raises) << c.post;
    screen->remove();
  }
}

TEST_F(GuildTest, AChangedNoticeIsWhatTheNextChangeBeginsWith) {
  showGuild(1);
  // The text comes with the message, so the screen takes it over without asking, and the editor
  // opens with it.
  push("ChangeGuildNoteRes", {{"onlineTips", {{"guildTips", "今晚攻城"}}}});
  tap(at("edit_btn"));
  EXPECT_EQ(dynamic_cast<Input&>(*walk::shown<CGuildNote>()->find("TextField_1")).text(), "今晚攻城");
  // Without the text the screen has to ask for the guild again, and the notice comes from that
  // answer.
  push("ChangeGuildNoteRes");  // a server that doesn't repeat it
  reply("GetMyGuildData", {{"guild", {{"onlineTips", {{"guildTips", "明晚攻城"}}}}}});
  EXPECT_EQ(textOf(named(at("noticePanel"), "info")), "明晚攻城");
}

TEST_F(GuildTest, TheMemberListFollowsWhatOfficersDo) {
  showGuild(1);
  tap(at("member_btn"));
  reply("GetGuildMember", {{"guildMemberList", list({member(7, 1), member(2, 5), member(3, 5)})}});
  // This comes from the panel of the member and not from the server. The list changes only the row
  // of user 2, who is at index 1.
  eventManager->sendEvent("UserPanelOperation", {{"operation", "SetPost"}, {"userId", 2}, {"data", 6}});
  EXPECT_EQ(textOf(named(row("membersListView", 1), "job")), "官员");
  push("KickGuildMemberRes", {{"targetUserId", list({2})}});
  EXPECT_EQ(rows("membersListView"), 2u);
  push("GetMyGuildDataRes", guild());
  EXPECT_TRUE(at("memberPanel").visible()) << "news of the guild don't throw the reader back";
  // A guild that no longer exists closes its screen, whichever part of it is open.
  push("NotifyEvent", {{"notifyType", "GuildDismiss"}});
  EXPECT_EQ(toast(), "您的公会已经解散!");
  EXPECT_FALSE(screen);
}

TEST_F(GuildTest, ATechnologyOffersWhatItsStateAllows) {
  constexpr int kCopper = 10910001, kSpan = 27000;
  struct Case {
    int level, step, points, cd;
    const char* shown;  // the panel beside it
  };
  showGuild(5);
  tap(at("Union_skill_btn"));
  // Five steps and 27000 points together open the upgrade: 26999 still ask for donations, as does
  // step 4. A countdown that is running goes before the upgrade. No case reaches full_tip.
  for (const Case& c : {Case{1, 4, 17000, 0, "givePanel"}, {1, 5, kSpan - 1, 0, "givePanel"}, {1, 5, kSpan, 0, "lvupPanel"}, {1, 5, kSpan, 60000, "CDPanel"}}) {
    // The table holds how long the countdown lasts, and the message needs the time at which it
    // ends; 0 stays 0 and means none.
    push("GetGuildTechListRes",
         {{"techList", list({{{"entId", kCopper}, {"level", c.level}, {"curProgress", c.step}, {"techPoint", c.points}, {"cd", c.cd ? now + c.cd : 0}}})},
          {"construction", 100}});
    for (const char* panel : {"givePanel", "lvupPanel", "CDPanel", "full_tip"})
      EXPECT_EQ(named(row("skillListView", 0), panel).visible(), std::string_view(panel) == c.shown) << panel << " at " << c.points;
  }
  at("Union_skill_Panel").setVisible(true);
  push("GetGuildTechListRes", {{"techList", list({{{"entId", kCopper}, {"level", 1}, {"curProgress", 5}, {"techPoint", kSpan}}})}, {"construction", 100}});
  settle();
  // The button is there for everybody, and the post is checked on the touch. With post 1 the next
  // check follows, and 100 of construction is too little.
  tap(row("skillListView", 0), "lvupPanel", "btn");
  EXPECT_EQ(toast(), "只有公会会长、副会长才有权限升级公会科技！");
  be(1);
  tap(row("skillListView", 0), "lvupPanel", "btn");
  EXPECT_EQ(toast(), "公会建设度不足");
}

TEST_F(GuildTest, DonationsGoOnAfterRefusals) {
  const Value offers{
      {"donateList",
       list({{{"pos", 1}, {"donateType", 1}, {"cost", 10}, {"techPoint", 5}}, {{"pos", 2}, {"donateType", 2}}, {{"pos", 3}, {"donateType", 0}}})}};
  show<CGuildDonate>(data::GuildTechInfo(Value{{"entId", 10910001}, {"level", 1}, {"curProgress", 1}}));
  reply("GetDonateData", offers);
  settle();
  tap(at("give1"));
  // Another offer, touched while the first is on its way, must not be sent as well.
  Director::get().touches().tap(at("give2"));  // in a hurry
  EXPECT_EQ(sent("DonateResource"), (Value{{"pos", 1}, {"entId", 10910001}}));
  EXPECT_FALSE(hasSent("DonateResource"));
  reply("DonateResource", {{"entId", 10910001}, {"progressId", 1}, {"techPoint", 5}});
  refuse("GetDonateData", 1000);
  // Takes the refused request out of the way, so that the next check sees the one made by the new
  // touch.
  sent("GetDonateData");
  tap(at("give1"));
  EXPECT_EQ(sent("GetDonateData")["refresh"].num(), 1) << "the next touch asks for the offers again";
  reply("GetDonateData", offers);
  tap(at("give2"));
  // This refusal means that something is short, and it opens the dialog for what the second offer
  // costs.
  refuse("DonateResource", 1262);
  ASSERT_TRUE(walk::isShown<CItemFromDialog>()) << "wood is short";
  EXPECT_EQ(textOf(named(*walk::shown<CItemFromDialog>(), "infoPanel", "title")), "木材");
  EXPECT_GT(dynamic_cast<ListView&>(named(*walk::shown<CItemFromDialog>(), "infoListView")).count(), 0u);
}

TEST_F(GuildTest, TheRatesAddUpAsTheyAreTyped) {
  Value posts;
  // The sum is members times rate over all posts: 10 + 2*5 + 0 + 0 + 40*1 = 60.
  for (const auto& [post, num, rate] : {std::tuple{1, 1, 10}, {2, 2, 5}, {3, 3, 0}, {4, 10, 0}, {5, 40, 1}})
    posts.push({{"postId", post}, {"num", num}, {"rate", rate}});
  show<CGuildAllocateResource>(1);
  reply("GetAllocateGuildView", {{"silver", 900}, {"guildPosts", posts}});
  EXPECT_EQ(textOf(at("totalNum_need")), "60");
  tap(at("change_btn"));
  auto& change = at("numPanel_change");
  tap(change, "num3", "btn_plus");
  // The rate of post 4 is 0 already and can't go below, so only the 3 members of post 3 add to the
  // sum: 63.
  tap(change, "num4", "btn_minus");
  EXPECT_EQ(textOf(at("totalNum_need")), "63");
  // An emptied field is sent as 0.
  write(named(change, "num5", "num"), "");
  tap(at("OK_btn"));
  const Value rates = sent("AllocateGuildResource")["guildPosts"];
  EXPECT_EQ(rates.at(2)["rate"].num(), 1);
  EXPECT_EQ(rates.at(4)["rate"].num(), 0);
  refuse("AllocateGuildResource", 1000);
  EXPECT_TRUE(change.visible());
  // Cancelling drops the changes, those of the refused request too, and the sum is the loaded one
  // again.
  tap(at("cancel_btn"));
  EXPECT_EQ(textOf(at("totalNum_need")), "60");
}

// Opens the administration over the main screen, which it needs to be given. Settings are answered
// from the field, so a test changes them before it calls manage().
struct ManageTest : GuildTest {
  Value settings{{"setting", {{"isOpen", 1}, {"userLv", 20}, {"towerLv", 3}}}, {"guildIntroduction", "旧"}};
  void manage(int post) {
    auto& guild = showGuild(post);
    screen = open(::make<CGuildManageLayer>(guild, [] {}));
    reply("GetGuildSetting", settings);
    settle();
  }
};

TEST_F(ManageTest, ACountdownLeavesWhatIsBeingTyped) {
  settings.set("dismissCD", now + 3000);
  manage(1);
  write(at("TextField_12"), "新的简介");
  EXPECT_TRUE(in("breakUnion", "cancel_btn").visible());
  // 225 frames outlast the 3000 of the countdown, and the button to disband takes the place of the
  // one to cancel.
  tick(45 * 5);
  EXPECT_TRUE(in("breakUnion", "breakUnion_btn").visible());
  // These settings still hold the old introduction, which must not replace what has been typed
  // meanwhile.
  push("GetGuildSettingRes", settings);
  EXPECT_EQ(dynamic_cast<Input&>(at("TextField_12")).text(), "新的简介");
}

TEST_F(ManageTest, WhoCantDisbandSeesItComing) {
  settings.set("dismissCD", now + 60000);
  // Post 2 may manage the guild but neither disband nor rename it: he sees the notice without the
  // buttons.
  manage(2);
  EXPECT_TRUE(in("breakUnion", "tip").visible());
  EXPECT_FALSE(in("breakUnion", "btnPanel").visible());
  EXPECT_FALSE(at("changeName_btn").visible());
}

TEST_F(ManageTest, AutomaticAcceptanceSendsItsLimitsOnlyWhileItIsOn) {
  manage(1);
  // No number, so the limits can't be sent. With the box unticked the same text no longer matters,
  // as only isOpen goes out.
  write(in("conditon1", "TextField_1"), "很多");
  tap(in("autoAdminPanel", "btn"));
  EXPECT_EQ(toast(), "请输入正确的数字");
  tap(at("CheckBox_1"));
  tap(in("autoAdminPanel", "btn"));
  EXPECT_EQ(sent("ChangeGuildAutoPermit"), (Value{{"permitInfo", {{"isOpen", 0}}}}));
}

TEST_F(ManageTest, TheChosenAreSentAwayButNeverLeaderOrPlayer) {
  manage(2);
  tap(at("go_away_btn"));
  tap(at("away_btn"));
  EXPECT_EQ(toast(), "你没有选择任何成员");
  reply("GetGuildMember", {{"guildMemberList", list({member(1, 1), member(7, 2), member(3, 5), member(4, 5), member(5, 5)})}});
  settle();
  // The rows of the leader and of the player, who is 7, are hidden but not left out. Row indexes
  // therefore still match the members in the answer.
  EXPECT_FALSE(row("memberListView", 0).visible());
  EXPECT_FALSE(row("memberListView", 1).visible());
  // A second tap takes the choice back: 3, 4 and 5 are chosen, then 4 is dropped.
  for (const size_t chosen : {2, 3, 4, 3}) tap(row("memberListView", chosen));  // one of them twice
  tap(at("away_btn"));
  answerYes();
  EXPECT_EQ(sent("KickGuildMember"), (Value{{"targetUserId", list({3, 5})}}));
  reply("KickGuildMember", {{"targetUserId", list({3, 5})}});
  // Five less two; the hidden rows count too.
  EXPECT_EQ(rows("memberListView"), 3u);
}

TEST_F(ManageTest, WhoStillWaitsIsListedOnceAllOthersAreAnswered) {
  manage(1);
  tap(at("appliedList_btn"));
  for (const char* button : {"ALLok_btn", "ok_btn"}) {  // the guild has room for some of them; a page doesn't show all
    // Answering an application, singly or all at once, makes the screen ask for the list again,
    // and the server may still have some in it. Only an empty answer brings up the note that
    // nobody waits.
    reply("GetUserApply", {{"userList", list({{{"inviteId", 5}, {"userName", "玩家5"}}})}});
    settle();
    EXPECT_FALSE(in("appliedListPanel", "empty_tip").visible());
    tap(at(button));
    reply(button == std::string("ok_btn") ? "PermitUserApply" : "PermitUserApplyAll");
    settle();
  }
  reply("GetUserApply");
  EXPECT_TRUE(in("appliedListPanel", "empty_tip").visible());
}

TEST_F(ManageTest, AnInvitationIsSentByNameAndTakenBack) {
  manage(1);
  tap(at("invite_btn"));
  reply("GetInviteUser", {{"userList", list({{{"inviteId", 5}, {"userName", "甲"}}, {{"inviteId", 6}, {"userName", "乙"}}})}});
  settle();
  write(in("searchPanel", "TextField_1"), "丙");
  tap(in("searchPanel", "invite_btn"));
  EXPECT_EQ(sent("InviteUserJoinGuild")["userName"].text(), "丙");
  for (const int id : {5, 6}) {
    EXPECT_FALSE(in("invitePanel", "empty_tip").visible());
    // It is row 0 both times, because the first invitation leaves the list once its cancelling is
    // answered.
    tap(row("inviteListView", 0), "cancel_btn");
    EXPECT_EQ(sent("CancelInvite")["inviteId"].num(), id);
    reply("CancelInvite");
    settle();
  }
  EXPECT_TRUE(in("invitePanel", "empty_tip").visible());
}

TEST_F(ManageTest, NameAndFlagChangeOnceConfirmed) {
  manage(1);
  tap(at("changeName_btn"));
  settle();
  // The fields of this dialog are looked up from the scene, not from the administration screen.
  write(named(scene(), "namePanel", "TextField_1"), "新汉");
  tap(scene(), "nameCost", "btn");
  EXPECT_FALSE(hasSent("ChangeGuildName"));
  answerYes();
  EXPECT_EQ(sent("ChangeGuildName")["guildName"].text(), "新汉");
  reply("ChangeGuildName");
  write(named(scene(), "flagnamePanel", "TextField_1"), "汉");
  tap(scene(), "flagCost", "btn");
  answerYes();
  // The flag's kind wasn't touched, so it is the 1 of the guild's record.
  EXPECT_EQ(sent("ChangeGuildFlag"), (Value{{"flagTypeId", 1}, {"flagName", "汉"}}));
}

TEST_F(ManageTest, ALeaderHandsOverOnceConfirmed) {
  manage(1);
  tap(at("demise_btn"));
  reply("GetGuildMember", {{"guildMemberList", list({member(7, 1), member(8, 2)})}});
  settle();
  // Row 0 is the leader himself; row 1 is user 8, who is to follow him.
  tap(*dynamic_cast<ListView&>(named(walk::shown<CGuildTransferGuildLayer>(), "membersListView")).row(1), "demire_btn");
  answerYes();
  EXPECT_EQ(sent("ChangeLeader")["targetUserId"].num(), 8);
  reply("ChangeLeader");
  EXPECT_FALSE(walk::isShown<CGuildTransferGuildLayer>());
}

TEST_F(ManageTest, AFounderWithoutMembersIsToldSo) {
  manage(1);
  tap(at("go_away_btn"));
  // The only member is the player, so there is nobody to send away or to hand over to. Both
  // screens have to say so instead of showing an empty list.
  reply("GetGuildMember", {{"guildMemberList", list({member(7, 1)})}});
  EXPECT_TRUE(in("go_away_Panel", "none_tip").visible());
  screen = open(::make<CGuildTransferGuildLayer>());
  reply("GetGuildMember", {{"guildMemberList", list({member(7, 1)})}});
  EXPECT_TRUE(at("none_tip").visible());
}

TEST_F(GuildTest, NothingStaysStuckWhenRefused) {
  press(::make<AskForGuildLayer>());
  be(2);
  press(::make<CGuildInfoLayer>(), [this] { reply("GetMyGuildData", guild()); });
  // The administration needs a main screen to belong to, so one is opened here first, apart from
  // those under test.
  auto& host = showGuild(2);
  asked.clear();
  press(::make<CGuildManageLayer>(host, [] {}), [this] { reply("GetGuildSetting", Value::table()); });
  press(::make<CGuildNote>("今晚国战"));
  press(::make<CGuildAllocateResource>(1), [this] { reply("GetAllocateGuildView", Value::table()); });
  press(::make<CGuildDonate>(data::GuildTechInfo(Value{{"entId", 10910001}})),
        [this] { reply("GetDonateData", {{"donateList", list({{{"donateType", 1}}, {{"donateType", 2}}, {{"donateType", 3}}})}}); });
  // A button that was hidden or locked would send nothing and so escape the check; these four
  // requests show that the presses went deep enough.
  for (const char* name : {"ChangeGuildNote", "DonateResource", "ChangeGuildInvite", "LevelUpGuild"}) EXPECT_TRUE(refused.count(name)) << name;
}
}  // namespace qel::ui
