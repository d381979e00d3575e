#include "engine/widgets/Input.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CGovData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/Gov/CAddArmy.h"
#include "game/Ui/MainCity/Gov/CAddUnion.h"
#include "game/Ui/MainCity/Gov/CCaptainAdm.h"
#include "game/Ui/MainCity/Gov/CGovPost.h"
#include "game/Ui/MainCity/Gov/CLeaderChange.h"
#include "game/Ui/MainCity/Gov/CVote.h"
#include "game/Ui/MainCity/Gov/CVoting.h"
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/MainCity/Guild/CGuildManageLayer.h"
#include "road/Road.h"

namespace qel::ui {
/// Guild and government with the stand-in server at the other end.
struct GuildRoadTest : Road {
  void rest(int frames = 40) {
    while (frames-- > 0) frame();
  }
  void play(const Value& choices = Value::table()) {
    Value all = choices;
    all.set("quiet", 1);
    game.begin(all);
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough());
    rest(100);
  }
  /// Lets that many seconds pass at once.
  void skip(int seconds) {
    now += seconds * 1000;
    rest();
  }
  template <class T> void show(const char* screen) {
    shown<CMainCityLayer>()->show(screen);
    ASSERT_TRUE(reach<T>()) << toast();
    rest();
  }
  template <class T> static Node& in(const char* panel, const char* name) { return *shown<T>()->find(panel)->find(name); }
  void tap(Node& node) {
    EXPECT_TRUE(Director::get().touches().tap(node) == &node) << node.name();
    rest();
  }
  static std::string textOf(Node& node) { return dynamic_cast<Text&>(node).text(); }
  static void write(Node& field, const std::string& text) { dynamic_cast<Input&>(field).setText(text); }
  static ListView& list(Node& node) { return dynamic_cast<ListView&>(node); }
  void answerYes() {
    ASSERT_TRUE(reach<CConfirmDialog>("YESbtn"));
    rest();
  }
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
  write(in<AskForGuildLayer>("searchPanel", "TextField_1"), "虎豹骑");
  tap(in<AskForGuildLayer>("searchPanel", "search_btn"));
  EXPECT_TRUE(until([] { return list(in<AskForGuildLayer>("Join_Panel", "union_ListView")).count() == 1; }));
  tap(in<AskForGuildLayer>("searchPanel", "change_btn"));
  auto& guilds = list(in<AskForGuildLayer>("Join_Panel", "union_ListView"));
  ASSERT_TRUE(until([&] { return guilds.count() > 1; }));
  rest();
  tap(in<AskForGuildLayer>("Join_Panel", "apply"));
  EXPECT_TRUE(until([] { return in<AskForGuildLayer>("Join_Panel", "applied_tip").visible() || isShown<CGuildInfoLayer>(); })) << toast();
  ASSERT_TRUE(reach<CGuildInfoLayer>()) << "the guild takes him in after a while";
  rest();
  EXPECT_FALSE(in<CGuildInfoLayer>("infoPanel", "admin").visible());
  EXPECT_TRUE(in<CGuildInfoLayer>("infoPanel", "quit").visible());

  tap(*shown<CGuildInfoLayer>()->find("member_btn"));
  auto& members = list(*shown<CGuildInfoLayer>()->find("membersListView"));
  for (size_t count = 0; count != members.count();) {
    count = members.count();
    members.jumpTo(100);
    rest();
  }
  EXPECT_EQ(members.count(), 60u) << "the list runs to its end, each member once";
}

TEST_F(GuildRoadTest, ALeaderTakesInSendsAwayAndDisbands) {
  play();
  found();
  ASSERT_TRUE(until([] { return Logic->checkNotifyEventFlag("NewGuildApply"); }));
  tap(*shown<CGuildInfoLayer>()->find("admin"));
  ASSERT_TRUE(reach<CGuildManageLayer>("appliedList_btn"));
  auto& applicants = list(*shown<CGuildManageLayer>()->find("applyListView"));
  ASSERT_TRUE(until([&] { return applicants.count() > 0; }));
  rest();
  tap(*applicants.row(0)->find("ok_btn"));
  tap(*shown<CGuildManageLayer>()->find("ALLrefuse_btn"));
  EXPECT_EQ(applicants.count(), 0u);

  tap(*shown<CGuildManageLayer>()->find("go_away_btn"));
  auto& members = list(*shown<CGuildManageLayer>()->find("memberListView"));
  ASSERT_TRUE(until([&] { return members.count() > 3; }));
  rest();
  const std::string name = textOf(*members.row(1)->find("name"));
  for (const size_t chosen : {1, 2}) tap(*members.row(chosen));
  tap(*shown<CGuildManageLayer>()->find("away_btn"));
  answerYes();
  tap(*shown<CGuildManageLayer>()->find("set_btn"));
  tap(*shown<CGuildManageLayer>()->find("go_away_btn"));
  ASSERT_TRUE(until([&] { return members.count() > 3; }));
  for (auto& row : members.rows()) EXPECT_NE(textOf(*row->find("name")), name);

  tap(*shown<CGuildManageLayer>()->find("set_btn"));
  for (const char* button : {"breakUnion_btn", "cancel_btn", "breakUnion_btn"}) {
    ASSERT_TRUE(until([&] { return in<CGuildManageLayer>("breakUnion", button).shown(); })) << button;
    rest();
    tap(in<CGuildManageLayer>("breakUnion", button));
    answerYes();
  }
  ASSERT_TRUE(until([] { return !isShown<CGuildInfoLayer>(); }));
  EXPECT_FALSE(isShown<CGuildManageLayer>());
  rest();
  EXPECT_EQ(shown<CMainCityLayer>()->uiLayer->place(), Hud::There);
  show<AskForGuildLayer>("GuildLayer");
}

TEST_F(GuildRoadTest, TheElectionRunsOutBeforeThePlayersEyes) {
  play({{"guildPost", 1}});
  show<CGovPost>("GovPost");
  tap(in<CGovPost>("TW_Panel", "vote_btn"));
  ASSERT_TRUE(reach<election::CVote>());
  rest();
  tap(*list(*shown<election::CVote>()->find("ListView")).row(0)->find("btn_plus"));
  tap(*shown<election::CVote>()->find("OK_btn"));
  shown<election::CVote>()->remove();
  skip(50);
  ASSERT_TRUE(until([] { return in<CGovPost>("TW_Panel", "commPanel").visible(); }));
  EXPECT_EQ(textOf(in<CGovPost>("TW_Panel", "player_name")), KingData->BaseInfoData->userName.text());
  EXPECT_FALSE(shown<CGovPost>()->find("CDPanel")->visible());

  // Now he gives out the armies
  tap(*shown<CGovPost>()->find("countryarmy_btn"));
  ASSERT_TRUE(reach<CCaptainAdm>());
  rest();
  auto& holders = list(in<CCaptainAdm>("rightPanel", "ListView"));
  tap(*holders.row(holders.count() - 1));
  ASSERT_TRUE(reach<CAddUnion>());
  rest();
  tap(*list(*shown<CAddUnion>()->find("playerListView")).row(0));
  tap(*holders.row(holders.count() - 2)->find("army_add"));
  ASSERT_TRUE(reach<gov::CAddArmy>());
  tap(*list(*shown<gov::CAddArmy>()->find("armyListView")).row(0));
  tap(*shown<gov::CAddArmy>()->find("ok_btn"));
  tap(in<CCaptainAdm>("rightPanel", "OK_btn"));
  EXPECT_TRUE(until([] { return toast() == "调整国家军队成功！"; })) << toast();
  EXPECT_NE(ModelData->GovData->countryArmys.begin()->second->guildId, KingData->BaseInfoData->guildId);
}

TEST_F(GuildRoadTest, TheVoteOnCitiesIsSeenInAllItsPhases) {
  play({{"guildPost", 1}});
  show<CGovPost>("GovPost");
  tap(*shown<CGovPost>()->find("countryCity_btn"));
  ASSERT_TRUE(reach<CLeaderChange>("admin_btn"));
  rest();
  tap(*list(*shown<CLeaderChange>()->find("ListView")).row(0));
  tap(*shown<CLeaderChange>()->find("vote_start_btn"));
  ASSERT_TRUE(reach<CVoting>());
  const auto reads = [&](const std::string& caption) {
    return until([&] {
      return shown<CLeaderChange>()->find("Panel_4")->visible() &&
             textOf(*in<CLeaderChange>("Panel_4", "vote_ing_btn").find("title")) == caption;
    });
  };
  EXPECT_TRUE(reads("活动进行中"));
  EXPECT_EQ(textOf(in<CVoting>("titlePanel", "title")), "通过，活动进行中");
  skip(50);
  EXPECT_TRUE(reads("投票通过，活动结束"));
  skip(50);
  ASSERT_TRUE(until([] {
    return shown<CVoting>()->find("agree_btn")->shown() || in<CVoting>("user2", "btnPanel").shown() ||
           in<CVoting>("user3", "btnPanel").shown();
  })) << "another official asks the player";
  rest();
  for (const char* user : {"user2", "user3"})
    if (in<CVoting>(user, "btnPanel").shown()) tap(in<CVoting>(user, "refuse_btn"));
  EXPECT_TRUE(reads("投票未通过"));
}
}  // namespace qel::ui
