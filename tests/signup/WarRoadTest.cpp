// A war day as a player lives it, with the stand-in server at the other end.
#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Ui/SignUp/CAddArmy.h"
#include "game/Ui/SignUp/CAdminCaptainOperate.h"
#include "game/Ui/SignUp/CBigMapCity.h"
#include "game/Ui/SignUp/CEnrollInput.h"
#include "game/Ui/SignUp/CGvGShortCut.h"
#include "game/Ui/SignUp/CNoticeChange.h"
#include "game/Ui/SignUp/CQiXieUp.h"
#include "game/Ui/SignUp/CWarInvite.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/TimeTexts.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "game/Ui/WorldMap/WorldRules.h"
#include "road/Road.h"
#include "standin/Crowd.h"
#include "standin/WarDay.h"

namespace qel::ui {
struct WarRoad : Road {
  static constexpr int64_t kJianye = 3, kRunan = 21, kLuoyang = 19;
  void play(Value who) {
    // Filled in when the caller left it out, so a test that passes 0, as the one about the call to
    // battle does, keeps its 0.
    if (!who.has("quiet")) who.set("quiet", 1);
    game.begin(std::move(who));
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough()) << toast();
    // Asking for a period other than 0 first matters: two zeros would be equal too, and the wait
    // would end before the war day has started.
    ASSERT_TRUE(until([this] { return day().period && Logic->getGVGPeriod() == day().period; }));
    wait();
  }
  // Counts frames, not milliseconds; 0 or less runs none.
  void wait(int frames = 30) {
    while (frames-- > 0) frame();
  }
  // Looks the player up anew at each call, so after a restart the tests read the last player in
  // the list and not a reference kept from before.
  WarDay& day() { return game.players().back().of<WarDay>(); }
  /// Taps a node that stands below another one of that screen.
  template <class Screen> testing::AssertionResult press(std::initializer_list<const char*> path) {
    // Remembers a tap that has landed, so that a further check of the condition returns true
    // without tapping a second time.
    bool done = false;
    const auto touched = [&] {
      if (done) return true;
      Node* node = shown<Screen>();
      // Each name is searched below the node found before it, so {"adminPanel", "change_btn"}
      // takes the button of that panel and not a namesake elsewhere. If the screen or a name is
      // absent the node stays null and the try counts as failed.
      for (const char* name : path) node = node ? node->find(name) : nullptr;
      // A tap counts if it reached this very node. When something else lies in front and takes the
      // touch, the comparison fails and until tries again.
      return done = node && Director::get().touches().tap(*node) == node;
    };
    wait();
    // Names the last node of the path, so the path needs at least one name.
    if (!until(touched)) return testing::AssertionFailure() << *(path.end() - 1) << " can't be tapped; toast: " << toast();
    wait();
    return testing::AssertionSuccess();
  }
  // Needs the main city layer on show, as the window is hung there. An open city window goes
  // first; otherwise shown could still find the old one.
  void openCity(int64_t cityId) {
    if (auto* open = shown<CBigMapCity>()) open->remove();
    shown<CMainCityLayer>()->add(make<CBigMapCity>(cityId), Level::Window);
    wait();
  }
  /// Comes to the list of his side, as members of the guild that leads it do.
  bool signsUp(int64_t cityId) {
    // The steps stop at the first that fails, and the bool drops its message; callers print the
    // toast instead.
    openCity(cityId);
    return press<CBigMapCity>({"apply_btn"}) && press<CConfirmDialog>({"YESbtn"}) && isShown<CMember>();
  }
  // Gives an empty string when the city window or the node is absent, but throws if the node found
  // is no Text.
  std::string words(const char* name) {
    Node* node = shown<CBigMapCity>() ? shown<CBigMapCity>()->find(name) : nullptr;
    return node ? dynamic_cast<Text&>(*node).text() : "";
  }
  /// All who know of it name the same city.
  void expectSignedUp(int64_t cityId) {
    EXPECT_EQ(day().signedUp.cityId, cityId);
    EXPECT_EQ(WorldMapData->GlobalCityData->userApplyId, cityId);
  }
};

TEST_F(WarRoad, AnOfficialBidsSignsUpAndOrdersHisSide) {
  play({{"guildPost", 1}});
  openCity(kLuoyang);
  ASSERT_TRUE(press<CBigMapCity>({"apply_btn"}));
  ASSERT_TRUE(press<CEnrollInput>({"ok_btn"}));
  EXPECT_EQ(dynamic_cast<Text&>(named(shown<CBigMapCity>(), "attackInfo_Panel", "name")).text(), game.players().back().user["guildName"].text());
  // The bid has a price in food: the city's store must hold less than a newly made GuildStore
  // does.
  EXPECT_LT(WorldMapData->citys.get(kLuoyang)->food, GuildStore().food);

  day().begin(WarDay::SignUp);
  ASSERT_TRUE(signsUp(kLuoyang)) << toast();
  expectSignedUp(kLuoyang);
  ASSERT_TRUE(press<CMember>({"adminPanel", "change_btn"}));
  ASSERT_TRUE(press<CAdminCaptainOperate>({"team2_btn"}));
  EXPECT_EQ(dynamic_cast<Text&>(named(shown<CMember>(), "myPosition", "info")).text(), "辎重营");
  ASSERT_TRUE(press<CMember>({"countryHelpPanel", "CheckBox_1"}));
  EXPECT_FALSE(dynamic_cast<Button&>(named(shown<CMember>(), "countryHelpPanel", "CheckBox_1")).highlighted()) << toast();
  ASSERT_TRUE(press<CMember>({"Help"}));
  // A name that no player bears has to be turned down with a toast, and the list must stay usable
  // for the cancel that follows.
  dynamic_cast<Input&>(named(shown<CMember>(), "TextField")).setText("谁也不是");
  ASSERT_TRUE(press<CMember>({"inviteBtn"}));
  EXPECT_EQ(toast(), "没有找到该玩家");
  ASSERT_TRUE(press<CMember>({"cancel_btn"}));
  EXPECT_FALSE(isShown<CMember>());
  // Cancelling has to clear both records, not just close the list.
  expectSignedUp(0);
}

TEST_F(WarRoad, TheBattleBeginsWithHimInIt) {
  play({{"warPeriod", 2}});
  ASSERT_TRUE(signsUp(kJianye)) << toast();
  day().end = now + 3000;
  game.players().back().later(3000, [](Player& me) { me.of<WarDay>().begin(WarDay::Battle); }, "war day");
  openCity(kJianye);
  ASSERT_TRUE(reach<CGVGCombat>()) << "by itself";
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CMember>());
  // Far longer than the usual 30 frames, to give an unwanted second entry time to happen. The
  // battle still runs, and whoever left it goes back by the button.
  wait(200);
  ASSERT_TRUE(isShown<CMember>()) << "he stays outside";
  ASSERT_TRUE(press<CMember>({"start_btn"}));
  EXPECT_TRUE(reach<CGVGCombat>());
}

TEST_F(WarRoad, WhoHasSignedUpIsCalledToTheBattle) {
  // Here quiet is 0, since this test waits for the dialog that calls him to the battle.
  play({{"warPeriod", 2}, {"quiet", 0}});
  shown<CMainCityLayer>()->show("GvGShortCut", "WW");
  ASSERT_TRUE(press<CGvGShortCut>({"fastApply_btn"}));
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  // The end is kept in milliseconds and the text is made from seconds, hence the division by 1000.
  EXPECT_NE(toast().find(TimeTexts::toDateHMString(double(day().end / 1000)) + "准时开战"), std::string::npos) << toast();
  shown<CGvGShortCut>()->remove();
  // He has to be away from the main city when the battle begins: the call must hold back on the
  // map and come once he returns.
  SceneManager->pushSceneWithLoading(SceneId::World_Map);
  ASSERT_TRUE(reach<CBigMap>());
  day().begin(WarDay::Battle);
  wait(90);
  EXPECT_FALSE(isShown<CConfirmDialog>()) << "not there";
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CMainCityLayer>());
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  ASSERT_TRUE(reach<CGVGCombat>());
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CMainCityLayer>());
  wait(90);
  EXPECT_FALSE(isShown<CConfirmDialog>()) << "once";

  // The war of his city is closed before the link breaks, so the client that logs in again finds a
  // finished war and must not call him.
  day().close(day().signedUp.cityId, {1, {}, 60});
  game.restart(0);
  // Waits for the old main city to go; until then the screens on show still belong to the time
  // before the restart.
  ASSERT_TRUE(until([] { return !isShown<CMainCityLayer>(); }));
  ASSERT_TRUE(playerGetsThrough()) << toast();
  wait(90);
  EXPECT_FALSE(isShown<CConfirmDialog>()) << "it is over";
}

TEST_F(WarRoad, APlayerWithoutAGuildHelpsWhereHeLikes) {
  play({{"warPeriod", 2}});
  openCity(kRunan);
  ASSERT_TRUE(press<CWWHelper>({"defence_btn"}));
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  expectSignedUp(kRunan);
  shown<CBigMapCity>()->remove();

  shown<CMainCityLayer>()->show("WarInvite");
  // He is still signed up for kRunan here. Accepting moves him, so both records must name kJianye
  // afterwards and not keep the first city.
  ASSERT_TRUE(press<CWarInvite>({"ListPanel", "ok"}));
  EXPECT_EQ(toast(), "已接受邀请");
  expectSignedUp(kJianye);

  shown<CMainCityLayer>()->show("GvGShortCut", "WW");
  ASSERT_TRUE(press<CGvGShortCut>({"fastApply_btn"}));
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  EXPECT_NE(toast().find("成功报名"), std::string::npos);
  const int64_t chosen = day().signedUp.cityId;
  expectSignedUp(chosen);
  until([this] { return world::daysLeft(day().signedUp.cityId) == 0; });
  ASSERT_TRUE(press<CGvGShortCut>({"infoPanel", "ListView", "btn2"}));
  ASSERT_TRUE(reach<CBigMapCity>()) << "on the map, with the city in front";
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CGvGShortCut>());
  // The shortcut stays open while the period changes under it; its panels must swap without being
  // opened again.
  day().begin(WarDay::Rewards);
  wait();
  EXPECT_TRUE(named(shown<CGvGShortCut>(), "WW_OnAir_Panel").shown()) << "it follows the periods";
  day().begin(WarDay::Bid);
  wait();
  EXPECT_TRUE(named(shown<CGvGShortCut>(), "WW_preview_Panel").shown());
  EXPECT_TRUE(named(shown<CGvGShortCut>(), "right_Panel", "none").shown()) << "nothing for him to attack";
}

TEST_F(WarRoad, ThePassLeadsFromSignUpToTheRecord) {
  play({});
  day().beginPass(WarDay::Ready);
  shown<CMainCityLayer>()->show("GvGShortCut", "HLG");
  // The same button leads to two places: to the sign-up while the pass is Ready, and to the war
  // result once it stands at Awards.
  ASSERT_TRUE(press<CGvGShortCut>({"result_btn"}));
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  ASSERT_TRUE(press<CSelectArmy>({"OK_btn"}));
  ASSERT_TRUE(isShown<CMember>()) << toast();
  ASSERT_TRUE(press<CMember>({"backBtn"}));
  day().beginPass(WarDay::Fighting);
  // Enters the open panel again after the pass has moved on, so that it offers the buttons of the
  // new stage.
  shown<CGvGShortCut>()->enter();
  ASSERT_TRUE(press<CGvGShortCut>({"join_btn"}));
  ASSERT_TRUE(reach<CGVGCombat>());
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CGvGShortCut>());
  day().beginPass(WarDay::Awards);
  shown<CGvGShortCut>()->enter();
  ASSERT_TRUE(press<CGvGShortCut>({"result_btn"}));
  EXPECT_TRUE(reach<CGVGWarResult>());
}

TEST_F(WarRoad, AnOfficialSendsOneAwayAndBringsAnother) {
  play({{"guildPost", 1}, {"warPeriod", 2}});
  ASSERT_TRUE(signsUp(kJianye)) << toast();
  auto& users = day().ownCamp(kJianye)->users;
  const size_t before = users.size();
  // Fetches the list at each call, because the tabs of this screen put different rows under the
  // same name.
  const auto list = [] { return dynamic_cast<ListView*>(shown<CMember>()->find("ListView")); };
  const auto nameIn = [&](size_t row) { return dynamic_cast<Text&>(named(*list()->row(row), "name")).text(); };
  const std::string away = nameIn(0);
  ASSERT_TRUE(Director::get().touches().tap(*list()->row(0)));
  ASSERT_TRUE(press<CAdminCaptainOperate>({"GoAway_btn"}));
  EXPECT_EQ(toast(), "您已将" + away + "踢出战场");
  EXPECT_EQ(users.size(), before - 1);
  EXPECT_NE(nameIn(0), away);

  ASSERT_TRUE(press<CMember>({"Help"}));
  const size_t helpers = list()->count();
  // Invites the very man sent away above, which also shows that being sent away leaves him free to
  // come back.
  dynamic_cast<Input&>(named(shown<CMember>(), "TextField")).setText(away);
  ASSERT_TRUE(press<CMember>({"inviteBtn"}));
  EXPECT_EQ(toast(), "您已成功邀请外援‘" + away + "’");
  EXPECT_EQ(list()->count(), helpers + 1);
  std::set<std::string> names;
  // Runs up to and including helpers, because the list has grown by one: with 5 helpers before,
  // rows 0 to 5 are read. The newcomer may stand in any of them.
  for (size_t row = 0; row <= helpers; row++) names.insert(nameIn(row));
  EXPECT_TRUE(names.contains(away));

  const auto word = [](const char* panel, const char* name) { return dynamic_cast<Text&>(named(shown<CMember>(), panel, name)).text(); };
  ASSERT_TRUE(press<CMember>({"QiXie"}));
  ASSERT_TRUE(press<CMember>({"captainBtn"}));
  ASSERT_TRUE(press<CQiXieUp>({"plus_btn"}));
  ASSERT_TRUE(press<CQiXieUp>({"ok_btn"}));
  EXPECT_EQ(toast(), "成功提升器械上限");
  EXPECT_EQ(word("num", "info"), "7/11");
  ASSERT_TRUE(press<CMember>({"Army"}));
  // The count goes from 4 to 3 with the deletion and back to 4 with the army added.
  EXPECT_EQ(word("num", "info"), "4");
  ASSERT_TRUE(press<CMember>({"armyList", "delete_btn"}));
  EXPECT_EQ(word("num", "info"), "3");
  ASSERT_TRUE(press<CMember>({"add_Btn"}));
  ASSERT_TRUE(press<army::CAddArmy>({"plus_btn"}));
  ASSERT_TRUE(press<army::CAddArmy>({"ok_btn"}));
  EXPECT_EQ(word("num", "info"), "4");
  ASSERT_TRUE(press<CMember>({"change"}));
  dynamic_cast<Input&>(named(shown<CNoticeChange>(), "TextField_1")).setText("东门集合");
  ASSERT_TRUE(press<CNoticeChange>({"ok_btn"}));
  EXPECT_EQ(word("broadcastPanel", "info"), "东门集合");
  openCity(kJianye);
  EXPECT_EQ(word("broadcastPanel", "info"), "东门集合") << "and it stays so";
}

/// Though one of them stands on the other side, and though his link breaks.
TEST_F(WarRoad, AnOfficialInvitesFriendsAndFightsWithThemToTheEnd) {
  play({{"guildPost", 1}, {"warPeriod", 2}});
  ASSERT_TRUE(signsUp(kJianye)) << toast();
  auto& users = day().ownCamp(kJianye)->users;
  // The first friend comes from camp 1, the other side, and is left signed up there, so his
  // invitation must be refused.
  std::vector<std::string> friends{day().camp(kJianye, 1)->users.begin()->second["userName"].text()};
  // Counts down from 2120 until two more are found in his own camp, and takes them out of it so
  // that they can be invited. The loop relies on the camp having two such users at or below that
  // id.
  for (int64_t id = 2120; friends.size() < 3; id--)
    if (const Value user = users.get(id); !user.isNothing()) friends.push_back(user["userName"].text()), users.remove(id);
  ASSERT_TRUE(press<CMember>({"Help"}));
  for (auto& name : friends) {
    dynamic_cast<Input&>(named(shown<CMember>(), "TextField")).setText(name);
    ASSERT_TRUE(press<CMember>({"inviteBtn"}));
    EXPECT_EQ(toast(), name == friends[0] ? "该玩家已报名" : "您已成功邀请外援‘" + name + "’");
  }

  day().begin(WarDay::Battle);
  // The first round fights for a while and then loses the link; the second proves that he comes
  // back as a fighter and leaves the loop before another restart.
  for (const bool again : {false, true}) {
    openCity(kJianye);
    ASSERT_TRUE(press<CMember>({"start_btn"}));
    ASSERT_TRUE(reach<CGVGCombat>());
    ASSERT_TRUE(until([] { return bool(GVGCommander); }));
    EXPECT_FALSE(GVGCommander->getSoldierMe()->isWatching());
    if (again) break;
    // Looks for all three, the one who refused included, since he fights in the same battle on the
    // other side.
    for (auto& name : friends) EXPECT_TRUE(GVGCommander->getSoldierByUserid(game.players().back().world.of<Crowd>().find({}, name)["userId"].num())) << name;
    const int64_t middle = now + 60000;
    ASSERT_TRUE(later([&] { return now > middle; }));
    game.restart(0);
    ASSERT_TRUE(until([] { return !isShown<CGVGCombat>(); }));
    ASSERT_TRUE(playerGetsThrough()) << toast();
    wait(90);
  }
  ASSERT_TRUE(later(isShown<CGVGWarResult>)) << toast();
  // His own part is in the result under "my"; someone who merely watched has no such entry, as the
  // preview test checks.
  EXPECT_TRUE(day().result(kJianye).has("my"));
}

TEST_F(WarRoad, LatePlayersJoinAndEachWarHasItsResult) {
  constexpr int64_t kXiangyang = 20;
  play({{"warPeriod", 3}});
  openCity(kXiangyang);
  // In period 3 the button leads to the choice of an army and from there straight into the battle,
  // without the confirm dialog of period 2.
  ASSERT_TRUE(press<CBigMapCity>({"apply_btn"}));
  ASSERT_TRUE(press<CSelectArmy>({"Army2"}));
  ASSERT_TRUE(press<CSelectArmy>({"OK_btn"}));
  ASSERT_TRUE(reach<CGVGCombat>()) << toast();
  expectSignedUp(kXiangyang);
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CMember>());
  shown<CBigMapCity>()->remove();
  shown<CMainCityLayer>()->show("GvGShortCut", "WW");
  wait();
  const auto row = [](size_t place) { return dynamic_cast<ListView&>(named(shown<CGvGShortCut>(), "infoPanel", "ListView")).row(place); };
  // Row 1 is a war he isn't signed up for, so its button lets him in as a watcher after a
  // confirmation.
  ASSERT_TRUE(Director::get().touches().tap(named(*row(1), "btn2"))) << "he watches another";
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  ASSERT_TRUE(reach<CGVGCombat>()) << toast();
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(reach<CGvGShortCut>());

  day().begin(WarDay::Rewards);
  wait();
  // Goes through the war he fought in and the one he watched. The city's name is read before the
  // tap, to be compared with the title of the result.
  for (const size_t place : {0, 1}) {
    const std::string city = dynamic_cast<Text&>(named(*row(place), "namebkg", "name")).text();
    ASSERT_TRUE(Director::get().touches().tap(named(*row(place), "btn0")));
    ASSERT_TRUE(reach<CGVGWarResult>()) << city;
    EXPECT_EQ(dynamic_cast<Text&>(named(shown<CGVGWarResult>(), "citybkg", "name")).text(), city);
    ASSERT_TRUE(press<CGVGWarResult>({"back_btn"}));
    ASSERT_TRUE(isShown<CGvGShortCut>());
  }
}

TEST_F(WarRoad, WhoIsSentAwayIsOfferedTheSignUpAgain) {
  constexpr int64_t kKuaiji = 11;
  play({{"warPeriod", 2}});
  openCity(kKuaiji);
  ASSERT_TRUE(press<CBigMapCity>({"apply_btn"}));
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  ASSERT_TRUE(press<CMember>({"adminPanel", "change_btn"}));
  ASSERT_TRUE(isShown<CAdminCaptainOperate>());
  ASSERT_TRUE(until([this] { return !day().signedUp.cityId; }));
  wait();
  EXPECT_EQ(toast(), "您已被踢出国战报名");
  EXPECT_FALSE(isShown<CMember>());
  expectSignedUp(0);
  EXPECT_NE(words("introInfo").find("可以点击【申请】按钮"), std::string::npos);
  shown<CBigMapCity>()->remove();

  day().signUp(kKuaiji, 1, 1);
  shown<CMainCityLayer>()->show("GvGShortCut", "WW");
  wait();
  const auto first = [] {
    return dynamic_cast<Text&>(named(*dynamic_cast<ListView&>(named(shown<CGvGShortCut>(), "infoPanel", "ListView")).row(0), "btn1", "info")).text();
  };
  EXPECT_EQ(first(), "已报名");
  ASSERT_TRUE(until([this] { return !day().signedUp.cityId; }));
  wait();
  // The list was open all along, so its button must change back without the panel being shown
  // anew.
  EXPECT_EQ(first(), "报名");
}

TEST_F(WarRoad, ThePassIsWatchedFromTheChosenSide) {
  play({});
  for (const bool own : {true, false}) {
    // Sets the pass back to Waiting before the second fight. This time the watcher is asked for a
    // side, while in the first round he gets in without the question.
    if (!own) day().beginPass(WarDay::Waiting);
    day().beginPass(WarDay::Fighting);
    shown<CMainCityLayer>()->show("GvGShortCut", "HLG");
    ASSERT_TRUE(press<CGvGShortCut>({"watch_btn"})) << own;
    if (!own) ASSERT_TRUE(press<CWWHelper>({"attack_btn"}));
    ASSERT_TRUE(reach<CGVGCombat>()) << own << toast();
    wait(60);
    // Watching must leave him signed up for neither side of the pass.
    EXPECT_FALSE(day().atPass.cityId);
    SceneManager->popSceneWithLoading();
    ASSERT_TRUE(reach<CGvGShortCut>());
    shown<CGvGShortCut>()->remove();
    wait();
  }
}

TEST_F(WarRoad, WhoHasWatchedAtThePassJoinsIn) {
  play({});
  day().beginPass(WarDay::Fighting);
  shown<CMainCityLayer>()->show("GvGShortCut", "HLG");
  // Watches first and joins second within the same fight, so having watched must not bar him or
  // leave him a watcher.
  for (const bool watches : {true, false}) {
    ASSERT_TRUE(press<CGvGShortCut>({watches ? "watch_btn" : "join_btn"}));
    if (!watches) ASSERT_TRUE(press<CSelectArmy>({"OK_btn"}));
    ASSERT_TRUE(reach<CGVGCombat>()) << toast();
    // The commander can exist before his own soldier does, so both are awaited before the soldier
    // is used.
    ASSERT_TRUE(until([] { return GVGCommander && GVGCommander->getSoldierMe(); }));
    EXPECT_EQ(GVGCommander->getSoldierMe()->isWatching(), watches);
    SceneManager->popSceneWithLoading();
    ASSERT_TRUE(reach<CGvGShortCut>());
  }
}

TEST_F(WarRoad, WhoComesForThePreviewWatchesTheBattle) {
  play({{"warPeriod", 1}});
  day().end = now + 20000;
  openCity(kJianye);  // it hears of the next period before the preview does
  ASSERT_TRUE(press<CBigMapCity>({"preview_btn"}));
  ASSERT_TRUE(reach<CGVGCombat>()) << toast();
  ASSERT_TRUE(until([this] { return day().period == WarDay::SignUp; }));
  // Gives the sign-up period a near end too, so the battle follows within about 20 seconds while
  // he stays on the preview.
  day().end = now + 20000;
  // During the sign-up there is no battle yet, so no commander; it has to appear later without a
  // tap.
  EXPECT_FALSE(GVGCommander);
  ASSERT_TRUE(until([] { return bool(GVGCommander); })) << "by itself";
  EXPECT_TRUE(GVGCommander->getSoldierMe() && GVGCommander->getSoldierMe()->isWatching());
  EXPECT_FALSE(day().signedUp.cityId);
  ASSERT_TRUE(later(isShown<CGVGWarResult>)) << "to its end";
  EXPECT_FALSE(day().result(kJianye).has("my"));
  ASSERT_TRUE(press<CGVGWarResult>({"back_btn"}));
  EXPECT_TRUE(reach<CBigMapCity>());
}

TEST_F(WarRoad, ALostLinkLosesNoSignUp) {
  play({{"warPeriod", 2}});
  ASSERT_TRUE(signsUp(kJianye)) << toast();
  game.restart(0);
  ASSERT_TRUE(until([] { return !isShown<CMainCityLayer>(); }));
  ASSERT_TRUE(playerGetsThrough()) << toast();
  wait(90);
  // The client that logs in again must learn the period anew, and the sign-up with it.
  EXPECT_EQ(Logic->getGVGPeriod(), 2);
  EXPECT_TRUE(named(shown<CMainCityLayer>(), "WWOnAir_btn").shown());
  shown<CMainCityLayer>()->show("GvGShortCut", "WW");
  wait();
  EXPECT_TRUE(named(shown<CGvGShortCut>(), "WW_OnAir_Panel").shown());
  expectSignedUp(kJianye);
}

TEST_F(WarRoad, ASignUpWithoutAnAnswerCanBeTriedAgain) {
  play({{"warPeriod", 2}});
  openCity(kJianye);
  // One try is answered with an error, the other not at all; both must end with the button ready
  // for the next try.
  for (const char* fault : {"error 1000", "silence"}) {
    game.spoil("DoUserApply", fault);
    ASSERT_TRUE(press<CBigMapCity>({"apply_btn"})) << fault;
    ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
    // 585 frames, long enough for the unanswered request to be given up, so that what follows is
    // checked in a settled state.
    wait(13 * 45);
    EXPECT_FALSE(isShown<CMember>());
    EXPECT_EQ(WorldMapData->GlobalCityData->userApplyId, 0);
  }
  ASSERT_TRUE(press<CBigMapCity>({"apply_btn"}));
  ASSERT_TRUE(press<CConfirmDialog>({"YESbtn"}));
  EXPECT_TRUE(isShown<CMember>());
  expectSignedUp(kJianye);
}
}  // namespace qel::ui
