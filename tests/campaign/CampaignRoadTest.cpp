// The campaign and the tower as a player goes through them, with the stand-in server at the other end.
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/CTopBar.h"
#include "game/Ui/MainCity/Fight/CHpAdd.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/MainCity/Risk/CNPCSelect.h"
#include "game/Ui/MainCity/Risk/CNodeInfo.h"
#include "game/Ui/MainCity/Risk/CNodeSelect.h"
#include "game/Ui/MainCity/Risk/CRisk.h"
#include "game/Ui/MainCity/Risk/CStarAward.h"
#include "game/Ui/MainCity/Tower/CTowerChallengeLayer.h"
#include "game/Ui/MainCity/Tower/CTowerCleanResult.h"
#include "game/Ui/MainCity/Tower/CTowerEndWnd.h"
#include "game/Ui/MainCity/Tower/CTowerLayer.h"
#include "game/Ui/Social/CPostFriendsCircle.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatResult.h"
#include "game/Ui/War/CCombatResultLose.h"
#include "road/Road.h"

namespace qel::ui {
namespace {
struct CampaignRoad : Road {
  // Marks that the one expected defeat has been used up, so a second visit to the same stage
  // counts as a win.
  bool lostOnce = false;
  // Both switches are set before the game begins, so a fight goes straight to its result screen. A
  // test that wants to see the combat itself has to set its switch back.
  CampaignRoad() { storage().set(UD_JUMP_FIGHT_ANIMI_RISK, "yes"), storage().set(UD_JUMP_FIGHT_ANIMI_TOWER, "yes"); }
  void comeToTheCity(Value who) {
    who.set("quiet", 1);
    game.begin(std::move(who));
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough()) << toast();
  }
  /// Taps a node below another one once its screen has opened.
  template <class Screen> testing::AssertionResult press(const char* name, const char* above = nullptr) {
    // Stays true once a tap has landed. The tap may close the screen at once, and a later call of
    // the predicate must then neither tap again nor report a failure because the node has gone.
    bool done = false;
    const auto touched = [&] {
      Node* panel = shown<Screen>();
      if (panel && above) panel = panel->find(above);
      Node* node = panel ? panel->find(name) : nullptr;
      // Only a tap that arrives at the node itself counts. If something else takes it, the next
      // call simply tries again.
      return done = done || (node && Director::get().touches().tap(*node) == node);
    };
    // The outcome of this wait isn't looked at: if the screen never opens, the second wait fails
    // too and reports the node with the last toast. The twenty frames let the screen settle before
    // the first tap.
    until([] { return isShown<Screen>(); });
    for (int i = 0; i < 20; i++) frame();
    return until(touched) ? testing::AssertionSuccess() : testing::AssertionFailure() << name << " can't be tapped; toast: " << toast();
  }
  // Opens a chapter's stages without tapping on the map. CRisk must be on screen and the chapter
  // records must have arrived, as the list of open chapters is taken from the data centre.
  static void openStages(int64_t chapter) {
    const Row row = Tools->takeConfig("config/Data/main/riskparentscene", chapter);
    shown<CRisk>()->add(make<CNodeSelect>(row, dataCenter->takeOpenChapters(row.num("type"))), Level::Window);
  }
  /// Fights for a stage; its result is shown at once.
  void fight(int place, bool won) {
    // Works for chapter 20 only, since the stage id is 2000 plus the place: place 7 is node_7 and
    // stage 2007. That chapter's CNodeSelect must already be open.
    const std::string node = "node_" + std::to_string(place);
    const int64_t id = 2000 + place;
    const bool named = Tools->takeConfig("config/Data/main/riskscene", id).num("type") == 2;
    // Stages of type 2 are tapped by another button than the rest, so the table decides which one
    // to look for.
    ASSERT_TRUE(press<CNodeSelect>(named ? "btn" : "btn_02", node.c_str())) << id;
    ASSERT_TRUE(press<CNodeInfo>("startfighting_btn")) << id;
    // The two outcomes have different result screens, so waiting for the expected one also checks
    // who has won.
    if (won) ASSERT_TRUE(press<CCombatResult>("next_btn")) << id;
    else ASSERT_TRUE(press<CCombatResultLose>("next_btn")) << id;
    // The next fight starts from the stage map, so the stage's own window has to be gone first.
    ASSERT_TRUE(until([] { return !isShown<CNodeInfo>(); }));
  }
};
}  // namespace

TEST_F(CampaignRoad, AChapterIsWonAndTheNextOneOpensByItself) {
  comeToTheCity({{"as", "starter"}, {"vipLv", 2}});
  const auto& king = *KingData->BaseInfoData;
  shown<CMainCityLayer>()->show("Risk");
  // The "here" marker is looked for as well as the screen, because the tap below starts from it:
  // the button belongs to the marker's parent, which press can't reach by name.
  ASSERT_TRUE(until([] { return isShown<CRisk>() && shown<CRisk>()->find("here"); })) << toast();
  for (int i = 0; i < 20; i++) frame();
  Director::get().touches().tap(named(*named(shown<CRisk>(), "here").parent(), "comm_btn"));
  // Place 7 comes twice because its first fight is lost. On the first visit the record is 2006 and
  // lostOnce is false, so lost is true and the record must stay at 2000 + 7 - 1 = 2006. On the
  // second visit lostOnce is already set, a win is expected and the record becomes 2007.
  for (int place : {6, 7, 7, 8, 9, 10}) {
    const bool lost = place == 7 && king.maxSceneId_1 == 2006 && !std::exchange(lostOnce, true);
    // An ASSERT inside a helper only leaves that helper. This wrapper ends the test as well, so
    // that later steps don't run on a wrong screen.
    ASSERT_NO_FATAL_FAILURE(fight(place, !lost));
    EXPECT_TRUE(until([&] { return king.maxSceneId_1 == 2000 + place - lost; })) << place;
  }
  const auto title = [] { return named(shown<CNodeSelect>(), "commPanel").find("title"); };
  // Nothing is tapped after the tenth stage: the title has to change to chapter 21 by itself.
  EXPECT_TRUE(until([&] { return Ref<Node>(title()).as<Text>()->text().starts_with("第21章"); }));
  EXPECT_EQ(dataCenter->takeClearedChapter(1), 20);
  // The stage map is taken away so that the elite tab on the campaign screen can be reached.
  shown<CNodeSelect>()->remove();
  ASSERT_TRUE(press<CRisk>("elite_btn"));
  EXPECT_TRUE(until([] { return dataCenter->takeFightingPlace(2) == 20; }));
  // Elite chapters are numbered from 1000, so 1020 is the twentieth. It opens now that normal
  // chapter 20 has been won.
  EXPECT_TRUE(dataCenter->isChapterOpen(Tools->takeConfig("config/Data/main/riskparentscene", 1020)));
}

TEST_F(CampaignRoad, AHintAfterADefeatLeadsToWhatMakesStronger) {
  comeToTheCity({{"as", "starter"}, {"vipLv", 2}});
  shown<CMainCityLayer>()->show("Risk");
  // openStages needs the chapter records, so a visible screen alone isn't enough to go on.
  ASSERT_TRUE(until([] { return isShown<CRisk>() && !WarData->RiskData->parentList.empty(); }));
  openStages(20);
  ASSERT_NO_FATAL_FAILURE(fight(6, true));
  // fight isn't used here, because it would press next_btn on the defeat screen, while this
  // journey goes on through the hint.
  ASSERT_TRUE(press<CNodeSelect>("btn_02", "node_7"));
  ASSERT_TRUE(press<CNodeInfo>("startfighting_btn"));
  ASSERT_TRUE(press<CCombatResultLose>("btn_1"));
  EXPECT_TRUE(until(isShown<CHeroInfo>));
  // The hint leads out of the campaign altogether: none of its screens may stay behind the hero
  // window.
  EXPECT_FALSE(isShown<CRisk>() || isShown<CNodeSelect>() || isShown<CCombatResultLose>());
}

TEST_F(CampaignRoad, AFightHasTheEnemysWallAndTakesItsCommentsAlongWhenTheLinkIsLost) {
  // Undoes the fixture's choice for the campaign, since CCombat has to be seen at work here.
  storage().set(UD_JUMP_FIGHT_ANIMI_RISK, "no");
  // A record of 110 means that the first chapter is finished, so chapter 2 is open and its first
  // stage is next.
  comeToTheCity({{"as", "newcomer"}, {"guideStepOpen", 1}, {"maxSceneId_1", 110}});
  KingData->BaseInfoData->usrLv = 3;  // a beginner, whom others cheer
  shown<CMainCityLayer>()->show("Risk");
  ASSERT_TRUE(until([] { return isShown<CRisk>() && !WarData->RiskData->parentList.empty(); }));
  openStages(2);
  ASSERT_TRUE(press<CNodeSelect>("btn_02", "node_1"));
  ASSERT_TRUE(press<CNodeInfo>("startfighting_btn"));
  // beNoBarrage turns false while comments fly over the fight. Seeing that first gives the last
  // check its meaning: it must be true again after the lost link has brought him back to the city.
  ASSERT_TRUE(until([] { return isShown<CCombat>() && !Logic->beNoBarrage(); })) << toast();
  EXPECT_TRUE(until([] { return isShown<CCombat>() && named(shown<CCombat>(), "right_WallPanel_single").visible(); }));
  game.restart(1);
  ASSERT_TRUE(until([] { return isShown<CMainCityLayer>(); })) << toast();
  EXPECT_TRUE(Logic->beNoBarrage());
}

TEST_F(CampaignRoad, RewardsAreTakenOnce) {
  comeToTheCity({{"as", "starter"}, {"guildPost", 5}});
  const auto& king = *KingData->BaseInfoData;
  shown<CMainCityLayer>()->show("Risk");
  ASSERT_TRUE(until([] { return isShown<CRisk>() && !WarData->RiskData->parentList.empty(); }));
  // Opens a chapter directly and replaces the one on screen. The list of open chapters is made up,
  // one entry longer than the chapter's place: 19 and 1019 give 20 entries, 1001 gives 2.
  const auto openChapter = [&](int64_t id) {
    if (isShown<CNodeSelect>()) shown<CNodeSelect>()->remove();
    shown<CRisk>()->add(make<CNodeSelect>(Tools->takeConfig("config/Data/main/riskparentscene", id), std::vector<int64_t>(size_t(id % 1000) + 1)));
  };
  // Looks the record up anew on each call, as it may be missing until the reply for its tab has
  // come.
  const auto record = [](int64_t id) { return WarData->RiskData->parentList.get(id); };
  openChapter(19);
  // The gold is noted before the tap and compared only after passAward has turned to 1, when the
  // server's answer has been taken in.
  const int64_t gold = king.cash;
  ASSERT_TRUE(press<CNodeSelect>("yuanbao_btn"));
  ASSERT_TRUE(until([&] { return record(19)->passAward == 1; }));
  EXPECT_EQ(king.cash, gold + 376);
  ASSERT_TRUE(press<CNodeSelect>("btn_open", "Panel_10star"));
  ASSERT_TRUE(press<CStarAward>("get_item"));
  EXPECT_TRUE(until([] { return toast() == "已向公会发出求增体力申请。"; }));
  shown<CNodeSelect>()->remove();
  ASSERT_TRUE(press<CRisk>("elite_btn"));
  // The elite records come with the reply to the tab, so the chapter is opened only when 1019 is
  // among them.
  ASSERT_TRUE(until([&] { return record(1019) != nullptr; }));
  // The expected pieces come from the chapter's own drop pack, of which the first entry is
  // checked. Its minValue is taken as the number that must be added to the bag.
  const Row pieces = Tools->takeDrokPack(Tools->takeConfig("config/Data/main/riskparentscene", 1019).num("passDropEntId")).at(0);
  const int64_t had = KingData->BagData->getItemNumByEntId(pieces.num("dropentId"));
  openChapter(1019);
  ASSERT_TRUE(press<CNodeSelect>("hero_btn"));
  ASSERT_TRUE(until([] { return isShown<DisplayHero>(); }));
  EXPECT_EQ(KingData->BagData->getItemNumByEntId(pieces.num("dropentId")), had + pieces.num("minValue"));
  openChapter(1001);
  ASSERT_TRUE(press<CNodeSelect>("hero_btn"));
  // This elite chapter gives a whole hero, and the toast has to name him.
  EXPECT_TRUE(until([] { return toast() == "您获得了绿将：蒋钦"; })) << toast();
}

TEST_F(CampaignRoad, AClimbEndsAtTheTopOrWithTheLastLife) {
  comeToTheCity({{"as", "starter"}, {"vipLv", 7}});  // who may use several tokens a day
  const auto climb = [&] { return press<CTowerLayer>("start_btn"); };
  // Sweeps the tower and closes the result. A level-up window must appear exactly when the king's
  // level has risen, and it is removed so that the result's button can be tapped.
  const auto sweep = [&] {
    const int64_t before = KingData->BaseInfoData->usrLv;
    const auto swept = press<CTowerChallengeLayer>("ALL_clean_inside_btn");
    if (!swept || !until([] { return isShown<CTowerCleanResult>(); })) return swept;
    EXPECT_EQ(isShown<CKingLvUpLayer>(), KingData->BaseInfoData->usrLv > before);
    if (isShown<CKingLvUpLayer>()) shown<CKingLvUpLayer>()->remove();
    return press<CTowerCleanResult>("btn");
  };
  shown<CMainCityLayer>()->show("TowerLayer");
  ASSERT_TRUE(climb());
  ASSERT_TRUE(sweep());
  // The back button leaves the tower without ending the climb, so showing the tower again must
  // lead straight to the challenge, still at 148.
  ASSERT_TRUE(press<CTowerChallengeLayer>("back_btn"));  // it goes on when he returns
  ASSERT_TRUE(until([] { return !isShown<CTowerLayer>(); }));
  shown<CMainCityLayer>()->show("TowerLayer");
  ASSERT_TRUE(until([] { return isShown<CTowerChallengeLayer>() && shown<CTowerChallengeLayer>()->challenging() == 148; }));
  // A win takes him from 148 to 149, a defeat costs a life but no height, and the next win brings
  // him to 150. The fight after this loop is the one for the top.
  for (bool won : {true, false, true}) {
    ASSERT_TRUE(press<CTowerChallengeLayer>("chanllenge_btn"));
    if (won) ASSERT_TRUE(press<CCombatResult>("next_btn"));
    else ASSERT_TRUE(press<CCombatResultLose>("next_btn"));
  }
  ASSERT_TRUE(press<CTowerChallengeLayer>("chanllenge_btn"));
  ASSERT_TRUE(until([] { return isShown<CPostFriendsCircle>(); })) << "his friends would like to know that he has reached the top";
  shown<CPostFriendsCircle>()->remove();
  ASSERT_TRUE(press<CCombatResult>("next_btn"));
  // With the top reached, the same button opens the closing window instead of another fight.
  ASSERT_TRUE(press<CTowerChallengeLayer>("chanllenge_btn"));
  ASSERT_TRUE(press<CTowerEndWnd>("OK_btn"));
  ASSERT_TRUE(until([] { return !isShown<CTowerChallengeLayer>(); }));

  // Another climb on the same day has a price, so a confirmation stands between the button and the
  // tower.
  ASSERT_TRUE(climb());  // for a token
  ASSERT_TRUE(press<CConfirmDialog>("YESbtn"));
  ASSERT_TRUE(sweep());
  ASSERT_TRUE(press<CTowerChallengeLayer>("chanllenge_btn"));
  // This time a single defeat ends the climb: the dialog comes right after it, and confirming
  // closes the tower.
  ASSERT_TRUE(press<CCombatResultLose>("next_btn"));
  ASSERT_TRUE(press<CConfirmDialog>("YESbtn"));
  ASSERT_TRUE(until([] { return !isShown<CTowerChallengeLayer>(); }));

  ASSERT_TRUE(climb());  // for two, of which one is left
  ASSERT_TRUE(press<CConfirmDialog>("YESbtn"));
  EXPECT_TRUE(until([] { return isShown<CFastBuyLayer>(); }));
}

TEST_F(CampaignRoad, APaidFightIsAwaitedUnderCoverAndEndsWithItsReplay) {
  comeToTheCity({{"as", "starter"}, {"vipLv", 2}});
  shown<CMainCityLayer>()->show("Risk");
  ASSERT_TRUE(until([] { return isShown<CRisk>() && shown<CRisk>()->find("here"); }));
  openStages(20);
  ASSERT_TRUE(press<CNodeSelect>("btn", "node_3"));
  ASSERT_TRUE(press<CNodeInfo>("formation_btn"));
  const int64_t stamina = KingData->BaseInfoData->hpPoint;
  // The fight's report is held back, which leaves time to tap again after the stamina has been
  // paid and before the result is there.
  game.spoil("GetCombat", "late 1500");
  // The button is looked up in the running scene at each call, since the formation screen has no
  // type named here. tapStart needs it to exist, which the wait below makes sure of.
  const auto button = [] { return Director::get().running()->find("start_btn"); };
  const auto tapStart = [&] { return Director::get().touches().tap(*button()) == button(); };
  const auto wait = [&] {
    for (int i = 0; i < 30; i++) frame();
  };
  ASSERT_TRUE(until([&] { return button() && button()->shown(); }));
  wait();
  ASSERT_TRUE(tapStart());
  // Changed stamina shows that the attempt has been paid for while its report is still on the way.
  ASSERT_TRUE(until([&] { return KingData->BaseInfoData->hpPoint != stamina; }));
  wait();
  EXPECT_FALSE(tapStart()) << "it would cost another attempt";
  ASSERT_TRUE(until([] { return isShown<CCombatResult>(); }));
  wait();
  // The win may raise the king's level, and that window would lie over the replay button.
  if (isShown<CKingLvUpLayer>()) shown<CKingLvUpLayer>()->remove();
  ASSERT_TRUE(press<CCombatResult>("replay_btn"));
  ASSERT_TRUE(until([] { return isShown<CCombat>(); }));
  // Leaving the replay must lead back to the stage map, with the stage's own window closed.
  SceneManager->popSceneWithLoading();
  ASSERT_TRUE(until([] { return isShown<CNodeSelect>(); }));
  EXPECT_FALSE(isShown<CNodeInfo>());
}

TEST_F(CampaignRoad, ARefusalLeavesNoDeadButton) {
  comeToTheCity({{"as", "starter"}, {"vipLv", 2}});
  auto& city = *shown<CMainCityLayer>();
  constexpr char fault[] = "error 1000";
  const auto wait = [&] {
    for (int i = 0; i < 45; i++) frame();
  };
  // The campaign's screens can be left, and its fights tried again.
  city.show("Risk");
  ASSERT_TRUE(until([] { return isShown<CRisk>() && shown<CRisk>()->find("here"); }));
  const Row chapter = Tools->takeConfig("config/Data/main/riskparentscene", 20);
  // The refusal is set up before the map is opened, because opening it sends the request. The back
  // button must still work on a map that never got its stages.
  game.spoil("GetGuanQiaView", fault);
  shown<CRisk>()->add(make<CNodeSelect>(chapter, std::vector<int64_t>(20)), Level::Window);
  wait();
  Director::get().touches().tap(named(*shown<CNodeSelect>()->topBar(), "backBtn"));
  ASSERT_TRUE(until([] { return !isShown<CNodeSelect>(); }));
  shown<CRisk>()->add(make<CNodeSelect>(chapter, std::vector<int64_t>(20)), Level::Window);
  ASSERT_TRUE(press<CNodeSelect>("btn", "node_3"));
  // A fight takes two requests, and each is refused once. Depending on which one failed, the
  // stage's window may have closed, so it is opened again where needed.
  for (const char* request : {"RiskCombat", "GetCombat"}) {
    game.spoil(request, fault);
    ASSERT_TRUE(press<CNodeInfo>("startfighting_btn")) << request;
    wait();
    if (!isShown<CNodeInfo>()) ASSERT_TRUE(press<CNodeSelect>("btn", "node_3")) << request;
  }
  // After both refusals an ordinary fight has to go through to its result.
  ASSERT_TRUE(press<CNodeInfo>("startfighting_btn"));
  ASSERT_TRUE(press<CCombatResult>("next_btn"));
  city.close("Risk");
  // The same in the tower.
  city.show("TowerLayer");
  // The order follows a visit: going in, fighting, fetching the report, leaving. Whether he is
  // inside decides which button sends the refused request.
  for (const char* request : {"Enter", "PkCombat", "GetCombat", "Exit"}) {
    game.spoil(request, fault);
    const bool inside = isShown<CTowerChallengeLayer>(), leaves = std::string(request) == "Exit";
    if (!inside) ASSERT_TRUE(press<CTowerLayer>("start_btn")) << request;
    else ASSERT_TRUE(press<CTowerChallengeLayer>(leaves ? "quit_btn" : "chanllenge_btn")) << request;
    if (leaves) ASSERT_TRUE(press<CConfirmDialog>("YESbtn"));
    wait();
    // After a refusal he may stand in front of the tower again. He goes back in, pays with a token
    // if asked, and sweeps if that is offered, so the next request finds him inside.
    if (!isShown<CTowerChallengeLayer>()) {
      ASSERT_TRUE(press<CTowerLayer>("start_btn")) << request;
      wait();
      if (isShown<CConfirmDialog>()) ASSERT_TRUE(press<CConfirmDialog>("YESbtn"));
      if (press<CTowerChallengeLayer>("ALL_clean_inside_btn")) ASSERT_TRUE(press<CTowerCleanResult>("btn"));
    }
  }
  // Leaving was refused in the last round, so the same button must work a second time.
  ASSERT_TRUE(press<CTowerChallengeLayer>("quit_btn"));
  ASSERT_TRUE(press<CConfirmDialog>("YESbtn"));
  ASSERT_TRUE(until([] { return !isShown<CTowerChallengeLayer>(); }));
  city.close("TowerLayer");
}

TEST_F(CampaignRoad, SilenceLeavesAWayOut) {
  comeToTheCity({{"as", "starter"}});
  const auto anyOpen = [] { return isShown<CRisk>() || isShown<CTowerLayer>(); };
  for (const std::string request : {"GetParentView", "GetGuanQiaView", "ShowTower"}) {
    SCOPED_TRACE(request);
    game.spoil(request, "silence");
    shown<CMainCityLayer>()->show(request == "ShowTower" ? "TowerLayer" : "Risk");
    for (int i = 0; i < 45; i++) frame();
    ASSERT_TRUE(anyOpen());
    // This request goes out only when a chapter's stages are opened, so the campaign screen alone
    // wouldn't meet the silence.
    if (request == "GetGuanQiaView") openStages(20);
    // Forty-five frames make a second, so he gets fifteen tries, one a second. CNodeSelect is
    // asked for before CRisk because it lies on top of it.
    for (int second = 0; second < 15 && anyOpen(); second++) {  // with the back button, or with a new link
      for (int i = 0; i < 45; i++) frame();
      if (isShown<CTowerLayer>()) Director::get().touches().tap(named(shown<CTowerLayer>(), "back_btn"));
      else if (isShown<CNodeSelect>()) Director::get().touches().tap(named(*shown<CNodeSelect>()->topBar(), "backBtn"));
      else if (isShown<CRisk>()) Director::get().touches().tap(named(*shown<CRisk>()->topBar(), "backBtn"));
    }
    EXPECT_FALSE(anyOpen());
    // Whichever way he got out, the city must be usable before the next request is silenced.
    ASSERT_TRUE(playerGetsThrough());
  }
}

TEST_F(CampaignRoad, HelperStaminaAndLineUpAreChosenBeforeAFight) {
  // Three points of stamina are too few for a fight, which is what brings up the potion window
  // further down.
  comeToTheCity({{"as", "starter"}, {"vipLv", 2}, {"hpPoint", 3}});
  shown<CMainCityLayer>()->show("Risk");
  ASSERT_TRUE(until([] { return isShown<CRisk>() && shown<CRisk>()->find("here"); }));
  const auto name = [] { return dynamic_cast<Text&>(named(shown<CNodeSelect>(), "npcNamebkg", "name")).text(); };
  openStages(20);
  ASSERT_TRUE(press<CNodeSelect>("NPCPanel"));
  ASSERT_TRUE(until([] { return isShown<CNPCSelect>(); }));
  const std::string before = name();
  for (int i = 0; i < 20; i++) frame();
  const auto list = Ref<Node>(shown<CNPCSelect>()->find("npcListView")).as<ListView>();
  // The second row is taken so that the choice differs from the helper already shown, which the
  // name check confirms.
  Node& second = *list->row(1);
  const std::string wanted = dynamic_cast<Text&>(named(second, "info")).text();
  ASSERT_EQ(Director::get().touches().tap(second), &second);
  ASSERT_TRUE(until([] { return !isShown<CNPCSelect>(); }));
  EXPECT_NE(name(), before);
  EXPECT_EQ(name(), wanted);
  // Opening the map anew shows that the choice outlives the screen. The name is read only when
  // infoPanel is visible again.
  shown<CNodeSelect>()->remove();
  frame();
  openStages(20);
  ASSERT_TRUE(until([&] { return named(shown<CNodeSelect>(), "infoPanel").visible(); }));
  EXPECT_EQ(name(), wanted);

  ASSERT_TRUE(press<CNodeSelect>("btn", "node_3"));
  ASSERT_TRUE(press<CNodeInfo>("startfighting_btn"));
  ASSERT_TRUE(press<CHpAdd>("use_btn", "drug1"));
  // The small potion adds ten: 3 + 10 = 13.
  ASSERT_TRUE(until([] { return KingData->BaseInfoData->hpPoint == 13; })) << toast();
  shown<CHpAdd>()->remove();
  ASSERT_TRUE(press<CNodeInfo>("formation_btn"));
  // Starting the fight can take the button away, so a landed tap is remembered, as in press.
  bool pressed = false;
  ASSERT_TRUE(until([&] {
    Node* start = Director::get().running()->find("start_btn");
    return pressed = pressed || (start && Director::get().touches().tap(*start) == start);
  }));
  ASSERT_TRUE(press<CCombatResult>("next_btn")) << toast();
  EXPECT_TRUE(until([] { return !isShown<CNodeInfo>() && !Director::get().running()->find("start_btn"); }));
}
}  // namespace qel::ui
