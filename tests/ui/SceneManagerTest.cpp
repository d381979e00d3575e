/*
 * Drives a CSceneManager through pushes, pops and replacements and compares two records of where
 * the player is: the manager's stack of ids and the Director's stack of real scenes. A change with
 * loading passes through a loading scene, so the tests ask for a change and then call load(),
 * which plays that scene's part and returns the key of the way taken. Empty scenes take the place
 * of the real ones. The last test looks at the textures that belong to each way.
 */
#include "game/Tools/SceneManager.h"

#include "BuildConfig.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tips.h"
#include "support/Stage.h"

using namespace qel::SceneId;
using testing::ElementsAre;

/// Every scene carries its id as its tag.
struct SceneManagerTest : Stage {
  CSceneManager manager;
  // Copied before the constructor's body overwrites the static table. The destructor puts the copy
  // back, as the table outlives the fixture and would hand these empty scenes to later tests.
  const std::map<int, std::function<std::unique_ptr<Scene>()>> built = CSceneManager::makers;
  SceneManagerTest() {
    for (int id = Login; id <= GoldMine; id++)
      CSceneManager::makers[id] = [id] {
        auto made = CTools::createScene();
        made->tag = id;
        return made;
      };
    scene().tag = Login;
  }
  ~SceneManagerTest() override { CSceneManager::makers = built; }

  /// Lets the loading scene do its work: the change it was made for, then the scenes from the root on.
  std::string load() {
    // The first tick puts the loading scene on the screen, the one after the event shows the
    // target. The key is read between them, while the change is still under way.
    tick();
    EXPECT_EQ(scene().tag, Loading);
    const auto key = manager.getCurLoadingId();
    qel::eventManager->sendEvent("LoadingComplete");
    tick();
    return key;
  }
  // From the root up. Loading scenes that lie between others appear here, but not in ids().
  std::vector<int64_t> scenes() {
    std::vector<int64_t> tags;
    for (auto& scene : Director::get().scenes()) tags.push_back(scene->tag);
    return tags;
  }
  std::vector<int> ids() {
    std::vector<int> ids;
    // Works on a copy, since reading means popping. Inserting at the front turns the order from
    // top first into root first.
    for (auto stack = manager.sceneStack; stack.getLen();) ids.insert(ids.begin(), stack.pop());
    return ids;
  }
  void login(int to = Main_City) {
    manager.replaceSceneWithLoading(to);
    load();
  }
};

TEST_F(SceneManagerTest, GoesDeeperAsideAndBack) {
  login();
  EXPECT_THAT(ids(), ElementsAre(Loading, Main_City));
  manager.pushSceneWithLoading(World_Map);
  // A key joins the ids of the scene left and the scene entered; 2 is Main_City, 4 World_Map, 5
  // GVG_War and 3 Combat.
  EXPECT_EQ(load(), "2to4");
  manager.pushSceneWithLoading(GVG_War, Value{{"cityId", 3}});
  EXPECT_EQ(load(), "4to5");
  // The fight takes the war's place in both stacks, so the way back from it leads to the map.
  manager.replaceSceneWithLoading(Combat, Value{{"combatId", 7}});
  EXPECT_EQ(load(), "5to3");
  EXPECT_THAT(ids(), ElementsAre(Loading, Main_City, World_Map, Combat));
  EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City, Loading, World_Map, Loading, Combat));
  manager.popSceneWithLoading();
  EXPECT_EQ(load(), "3to4");
  // The pop brought no data of its own, and what the replacement passed is still there.
  EXPECT_EQ(manager.getLoadingMsgData()["combatId"].num(), 7);
  manager.popSceneWithLoading();
  EXPECT_EQ(load(), "4to2");
  EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City));
  qel::eventManager->sendEvent("LoadingComplete", "of another way");
  manager.popToRootScene();
  EXPECT_THAT(ids(), ElementsAre(Loading));
}

TEST_F(SceneManagerTest, OnTheWayToASceneThatNobodyHasBuiltThePlayerStays) {
  std::string said;
  const auto shown = std::exchange(showTips, [&](const std::string& text) { said = text; });
  login();
  // Without a maker the scene can't be built, so the player gets a message and stays, both on the
  // screen and in the manager's record.
  CSceneManager::makers.erase(Combat);
  manager.pushSceneWithLoading(Combat);
  tick();
  showTips = shown;
  EXPECT_EQ(said, "暂未开放,敬请期待");
  EXPECT_EQ(scene().tag, Main_City);
  EXPECT_EQ(manager.getCurRunningSceneId(), Main_City);
}

TEST_F(SceneManagerTest, ThereIsOneMainCityWhicheverWayTheMapIsLeft) {
  login(World_Map);  // a new player's first scene
  EXPECT_THAT(ids(), ElementsAre(Loading, World_Map));
  // The first round pops the map though no city lies under it, so one has to be made. In the
  // second a city does lie under it, and a plain replacement would leave two.
  for (const bool asked : {true, false}) {
    asked ? manager.popSceneWithLoading() : manager.replaceSceneWithLoading(Main_City);
    EXPECT_EQ(load(), "4to2");
    EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City));
    EXPECT_THAT(ids(), ElementsAre(Loading, Main_City));
    manager.pushSceneWithLoading(World_Map);
    load();
  }
}

TEST_F(SceneManagerTest, AMineAndAWarEndWhenThePlayerGoesElsewhereFromThem) {
  login();
  for (const int from : {GoldMine, GVG_War}) {
    manager.pushSceneWithLoading(from);
    load();
    manager.pushSceneWithLoading(World_Map);  // a window there has led on
    load();
    EXPECT_THAT(ids(), ElementsAre(Loading, Main_City, World_Map));
    manager.pushSceneWithLoading(from);
    load();
    // From one of the two straight into the other and on to the map: both must go, and the map
    // that lay under them may not appear twice.
    manager.pushSceneWithLoading(from == GoldMine ? GVG_War : GoldMine);
    load();
    manager.pushSceneWithLoading(World_Map);
    load();
    EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City, Loading, World_Map));
    manager.popSceneWithLoading();
    load();
    EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City));
  }
}

TEST_F(SceneManagerTest, TwoTapsAreOneChange) {
  login();
  manager.pushSceneWithLoading(World_Map);
  // Comes while the change to the map is under way and is dropped, like the replacement after the
  // tick; the key stays 2to4.
  manager.pushSceneWithLoading(GoldMine);
  tick();
  manager.replaceSceneWithLoading(GVG_War);
  EXPECT_FALSE(manager.canGoTo(Combat));
  EXPECT_EQ(load(), "2to4");
  manager.popSceneWithLoading();
  manager.popSceneWithLoading();
  EXPECT_EQ(load(), "4to2");
  EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City));
  manager.popSceneWithLoading();  // no way leads from the city to itself
  manager.pushSceneWithLoading(Main_City);
  tick();
  EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City));
  EXPECT_TRUE(manager.canGoTo(Combat));
}

TEST_F(SceneManagerTest, ASceneMaySendOnAsItEnters) {
  // Asks to go back at the moment it is entered, when the change that led to it is only just
  // ending.
  struct Closed : Scene {
    void onNodeEvent(NodeEvent event) override {
      if (event == NodeEvent::Enter) static_cast<CSceneManager*>(qel::scenes)->popSceneWithLoading();
    }
  };
  CSceneManager::makers[GoldMine] = [] { return make<Closed>(); };
  login();
  manager.pushSceneWithLoading(World_Map);
  load();
  manager.pushSceneWithLoading(GoldMine);
  load();
  // The second load() serves the change that the scene itself has asked for.
  EXPECT_EQ(load(), "7to4");
  EXPECT_THAT(scenes(), ElementsAre(Loading, Main_City, Loading, World_Map));
}

TEST_F(SceneManagerTest, ALostLinkEndsTheChangeUnderWay) {
  login();
  manager.pushSceneWithLoading(World_Map);
  manager.popToRootScene();
  tick();
  EXPECT_THAT(scenes(), ElementsAre(Loading));
  manager.pushScene(Main_City);  // its link is lost before it is seen
  // Turns false when its scene is gone, which tells a new root from one that was kept.
  const Ref<Scene> root(&scene());
  manager.popToRootScene();
  tick();
  EXPECT_FALSE(root) << "the loading scene has to begin anew";
  EXPECT_THAT(scenes(), ElementsAre(Loading));
  manager.pushScene(Main_City);
  tick();
  EXPECT_TRUE(manager.canGoTo(World_Map));
}

TEST_F(SceneManagerTest, AFightThatWasAgreedOnWaitsForTheOneOnTheScreen) {
  qel::Logic = std::make_shared<CLogic>();
  const Value context{{"rewardData", 5}};
  login();
  qel::Logic->enterCombat("A", context);
  tick();
  // B is agreed on while the way to A is still loading. A opens all the same, and B begins by
  // itself once the player is back from A.
  qel::Logic->doCombatEvent({{"combatId", "B"}});  // on the loading scene
  EXPECT_EQ(load(), "2to3");
  EXPECT_EQ(manager.getLoadingMsgData()["combatId"].text(), "A");
  tick(20);
  EXPECT_EQ(scene().tag, Combat);
  EXPECT_EQ(qel::WarData->CombatResData->combatData["rewardData"], Value(5));
  manager.popSceneWithLoading();
  load();
  tick(20);
  EXPECT_EQ(load(), "2to3");
  EXPECT_EQ(manager.getLoadingMsgData()["combatId"].text(), "B");

  qel::Logic->doCombatEvent({{"combatId", "C"}});
  // Drops the waiting fight C, so the way back ends in the city.
  qel::Logic->clearCashData();
  manager.popSceneWithLoading();
  load();
  tick(20);
  EXPECT_EQ(scene().tag, Main_City) << "a lost link has ended it";
  qel::Logic = nullptr;
}

TEST(SceneTextures, AreFewerOnADeviceShortOfMemory) {
  const auto all = qel::sceneTransitions(true), few = qel::sceneTransitions(false);
  EXPECT_EQ(all.size(), 24u);
  EXPECT_EQ(all.at("1to2").loadRes.size(), 99u);
  EXPECT_EQ(few.at("1to2").loadRes.size(), 37u);
  EXPECT_EQ(all.at("3to2").removeRes.size(), 12u + 64);
  EXPECT_EQ(all.at("2to4").removeRes.size(), 56u + 23);
  EXPECT_EQ(all.at("7to7").loadRes, all.at("7to7").removeRes);
  EXPECT_EQ(qel::moduleTextures(qel::ModuleName::Main_Risk).size(), 23u);
  EXPECT_TRUE(qel::isSmallTexture("fighting_map1.jpg"));
  EXPECT_FALSE(qel::isSmallTexture("fighting_Map_jpg/fighting_map1.jpg"));
}
