/*
 * Plays a battle on the client with the test as its server. war() builds the record of the whole
 * battle, enter() pushes it and opens CGVGCombat, and further pushes, taps and ticks carry it on.
 * Results are read from the nodes on the screen, from the data behind GVGCommander and from the
 * requests that went out. The fixture sets the global managers that the screens work with and
 * clears them again. Times in pushes are relative to now, and tick() lets them pass.
 */
#include "engine/widgets/Text.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/War/CGVGBeKilled.h"
#include "game/Ui/War/CGVGBroadcastMsg.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGFortressInfo.h"
#include "game/Ui/War/CGVGFortressInfoCheck.h"
#include "game/Ui/War/CGVGFortressInfoRecord.h"
#include "game/Ui/War/CGVGFortressMenu.h"
#include "game/Ui/War/CGVGServer.h"
#include "support/Stage.h"
#include "support/StillScenes.h"
#include "walk/Shown.h"

namespace qel::ui {
using testing::ElementsAre;
using testing::IsEmpty;
using walk::shown;

/// The battle for 洛阳 with the player (7) as an attacker of the first troop, at his camp unless a test says otherwise. Attackers hold
/// 11 to 15, defenders 1 to 7, nobody the three between.
struct WarTest : Stage, StillScenes {
  static constexpr int kMe = 7;
  std::vector<std::string> entered;
  // Goes before the rule in war(), by which 1 to 7 belong to group 2 and the others to group 1. A
  // test that assigns its own map also drops these zeros, and 8 to 10 then fall to the attackers
  // unless it names them.
  std::map<int, int> holders{{8, 0}, {9, 0}, {10, 0}};

  WarTest() {
    SceneManager = std::make_shared<CSceneManager>();
    Logic = std::make_shared<CLogic>();
    // Scene changes asked for through scenes end in this fixture, which only notes the combat id,
    // so the battle stays on the screen.
    scenes = this;
    Logic->gvgBattleCityId = 19;
    KingData->BaseInfoData->parse(Value{{"userId", kMe}, {"userName", "刘备"}, {"usrLv", 50}, {"guildPost", 1}});
    Director::get().push(make<Scene>());
    tick();
    scene().tag = SceneId::GVG_War;
  }
  ~WarTest() override {
    // The scenes are taken down while Logic and SceneManager still exist; the globals follow after
    // them.
    Director::get().reset();
    Logic = nullptr;
    scenes = nullptr;
    SceneManager = nullptr;
  }
  int getCurRunningSceneId() const override { return SceneId::GVG_War; }
  void replaceSceneWithLoading(int, const Value& data) override { entered.push_back(data["combatId"].text()); }

  // Fields in more replace the defaults. With at as 0 there is no fortressId, as for somebody on
  // the march.
  static Value unit(int id, int group, int at, Value more = Value::table()) {
    Value unit{{"userId", id},      {"userName", "兵" + std::to_string(id)},
               {"icon", "1"},       {"countryId", group},
               {"power", 100 * id}, {"group", group},
               {"troopType", 1},    {"armyPercent", 100}};
    if (at) unit.set("fortressId", at);
    for (auto& [name, value] : more.fields()) unit.set(name.text(), value);
    return unit;
  }
  // The userIds of each fortress are worked out from the units, so the two halves of the record
  // agree. A unit's group must be 1 or 2, because it picks the camp's list in sides.
  Value war(const Value::List& units) {
    Value sides[3] = {{}, Value::list(), Value::list()}, fortresses = Value::list();
    for (int id = 1; id <= 15; id++) {
      Value users = Value::list();
      for (auto& unit : units)
        if (unit["fortressId"].num() == id) users.push(unit["userId"]);
      fortresses.push(
          {{"id", id},
           {"group", holders.contains(id) ? holders[id]
                     : id <= 7            ? 2
                                          : 1},
           {"hp", 500},
           {"maxHp", 1000},
           {"food", 100},
           {"maxFood", 1000},
           {"userIds", users}});
    }
    for (auto& unit : units) sides[unit["group"].num()].push(unit);
    return {{"cityId", 19},
            {"endTime", now + 180000},
            {"group", 1},
            {"fortressList", fortresses},
            {"attCamp", {{"group", 1}, {"countryId", 3}, {"units", sides[1]}}},
            {"defCamp", {{"group", 2}, {"countryId", 2}, {"units", sides[2]}}}};
  }
  // The record is pushed before the screen is made, so CGVGCombat finds it when it opens.
  Ref<CGVGCombat> enter(const Value::List& units = {unit(kMe, 1, 14)}) {
    push("CityWar", war(units));
    return open(make<CGVGCombat>());
  }
  CGVGCombatMap& map() { return *shown<CGVGCombatMap>(); }
  // Only for those who are in the battle; for others the commander gives null, which may not be
  // dereferenced.
  CGVGSoldier& soldier(int id) { return *GVGCommander->getSoldierByUserid(id); }
  /// The names of the arrows on the map, and what is written beside them.
  std::vector<std::string> ways() {
    std::vector<std::string> all;
    for (auto& arrow : named(map(), "arrowPanel").children())
      if (arrow->visible()) all.push_back(arrow->name().substr(6));
    size_t i = 0;
    // The first visible label is taken for the first visible arrow and so on, which holds only
    // while both panels keep the same order.
    for (auto& label : named(map(), "topPanel").children())
      if (label->visible() && i < all.size()) all[i++] += " " + textOf(*label, "title");
    return all;
  }
  // The combat id is made from the defender, so C8 in entered tells which duel was opened.
  static Value duel(int attacker, int defender, int winner) {
    return {{"atkUserId", attacker}, {"atkUserName", "攻"}, {"defUserId", defender},
            {"defUserName", "守"},   {"winUserId", winner}, {"combatId", "C" + std::to_string(defender)}};
  }
};

TEST_F(WarTest, ShowsWhereThePlayerCanGo) {
  struct Case {
    const char* name;
    int at, troop;
    std::map<int, int> held;
    Value more;
    std::vector<std::string> ways;
  };
  // From a fortress of his own side he may go to any neighbour, from another only to his own. At
  // 9, which nobody holds, 11 and 12 are given to the defenders, so 6 and 7 remain. Each way is
  // written with its slope and its seconds. Who rests, is dead or only watches has no way.
  for (auto& [name, at, troop, held, more, expected] : std::vector<Case>{
           {"from his own to all", 5, 1, {{5, 1}}, {}, {"5_7 平坡 3.8", "5_8 下坡 2.5"}},
           {"between others' only to his own", 9, 1, {{6, 1}, {7, 1}, {9, 0}, {11, 2}, {12, 2}}, {}, {"9_6 上坡 11.2", "9_7 上坡 7.5"}},
           {"a slow troop", 15, 2, {}, {}, {"15_14 平坡 8.0"}},
           {"resting", 14, 1, {}, {{"moveCd", now + 60000}}, {}},
           {"dead", 14, 1, {}, {{"reliveCd", now + 60000}}, {}},
           {"watching", 14, 1, {}, {{"isWatch", 1}}, {}}}) {
    holders = held;
    const auto combat = enter({unit(kMe, 1, at, more)});
    // The troop is changed behind the screen's back, so the redraw has to be asked for.
    soldier(kMe).data->troopType = troop;
    GVGCommander->refreshMoveLinesAndTips();
    EXPECT_EQ(ways(), expected) << name;
    // The next case opens its own screen, so this one has to be gone, which takes a tick.
    combat->remove();
    tick();
  }
}

TEST_F(WarTest, WhoEntersRestingCanGoOnOnceHeHasRested) {
  // The rest ends two seconds from now. The arrows appear later without any further push, so the
  // screen has to notice the end by itself.
  enter({unit(kMe, 1, 14, {{"moveCd", now + 2000}})});
  tick(20);
  EXPECT_THAT(ways(), IsEmpty());
  tick(80);
  EXPECT_EQ(ways().size(), 4u);
}

TEST_F(WarTest, NamesOfThoseWhoMarchTogetherDoNotOverlap) {
  // 8 and 9 set out at the same moment on the same way, so their plates would cover each other. A
  // name counts only if it and its plate are both visible.
  const Value march{{"moveFromId", 14}, {"moveToId", 11}, {"moveStartDttm", now}, {"moveEndDttm", now + 60000}};
  enter({unit(kMe, 1, 14), unit(8, 1, 0, march), unit(9, 1, 0, march), unit(10, 1, 9)});
  tick(20);
  int names = 0;
  for (auto& plate : named(map(), "playerPanel").children())
    if (const Node* name = plate->find("namebkg")) names += plate->visible() && name->visible();
  EXPECT_EQ(names, 2);
}

TEST_F(WarTest, ABuffSpeedsMarchesUpUntilItEnds) {
  holders = {{5, 1}};
  enter({unit(kMe, 1, 5)});
  // Halves the time of a march, from 3.8 to 1.9 and from 2.5 to 1.2. No push tells of its end; the
  // old times return when moveEffDttm has passed.
  push("WarBuffMsg", {{"skillId", 8}, {"userId", kMe}, {"moveEffDttm", now + 10000}, {"itemCd", now + 60000}});
  EXPECT_THAT(ways(), ElementsAre("5_7 平坡 1.9", "5_8 下坡 1.2"));
  EXPECT_TRUE(named(shown<CGVGCombat>(), "skill1", "ring").visible());
  tick(500);
  EXPECT_THAT(ways(), ElementsAre("5_7 平坡 3.8", "5_8 下坡 2.5"));
}

TEST_F(WarTest, OfTwoBuffsTheLaterOneCounts) {
  holders = {{5, 1}};
  enter({unit(kMe, 1, 5), unit(8, 1, 14)});
  push("WarBuffMsg", {{"skillId", 8}, {"userId", kMe}, {"moveEffDttm", now + 5000}});
  push("WarBuffMsg", {{"skillId", 4}, {"userId", 8}, {"moveEffDttm", now + 10000}});
  tick(300);
  // These times belong to skill 4, pushed by another player after the first: 2.5 in place of 3.8
  // without a buff and 1.9 with skill 8 alone.
  EXPECT_THAT(ways(), ElementsAre("5_7 平坡 2.5", "5_8 下坡 1.7"));
}

TEST_F(WarTest, BuffsStandInARowAndAllEndEvenWithoutAPlace) {
  const auto combat = enter();
  int ended = 0;
  // Kinds 3 and 4 in turn. The first ends after two seconds and the other eleven after ten. Not
  // all twelve find a place in the row, but each must still call its function at the end.
  for (int i = 0; i < 12; i++) combat->showBuff(i % 2 + 3, now + (i ? 10000 : 2000), [&] { ended++; });
  const auto place = [&](int slot) { return named(*combat, "buff" + std::to_string(slot)).position(); };
  const Vec2 first = place(1), second = place(2);
  tick(150);
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(named(*combat, "buff1").visible());
  // The others move up when the first has gone: the second now stands where the first stood, and
  // the third where the second did.
  EXPECT_EQ(place(2), first);
  EXPECT_EQ(place(3), second);
  tick(500);
  EXPECT_EQ(ended, 12);
}

TEST_F(WarTest, ARiderMarchesWithTheServersClock) {
  enter();
  // Names no start, so the ten seconds count from now.
  push("MoveMsg", {{"userId", kMe}, {"from", 14}, {"to", 11}, {"moveEndDttm", now + 10000}});
  const Vec2 from = map().fortress(14)->position(), to = map().fortress(11)->position(), start = soldier(kMe).getMyPosition();
  // He starts 50 beyond the one fortress and stops 50 short of the other, so the middle of his way
  // is also the middle between the two.
  EXPECT_NEAR(start.y - from.y, 50, 1);
  EXPECT_THAT(ways(), IsEmpty());
  tick(227);
  EXPECT_NEAR(soldier(kMe).getMyPosition().y, (from.y + to.y) / 2, 2);
  soldier(kMe).refresh();  // a redraw on the way leaves him there
  tick();
  EXPECT_NEAR(soldier(kMe).getMyPosition().y, (from.y + to.y) / 2, 2);
  tick(300);
  EXPECT_NEAR(soldier(kMe).getMyPosition().y, to.y - 50, 1);
  // Having arrived he rests for two seconds, so there are no arrows at first, and then the four of
  // 11.
  push("ArriveMsg", {{"userId", kMe}, {"fortressId", 11}, {"moveCd", now + 2000}});
  EXPECT_THAT(ways(), IsEmpty());
  tick(100);
  EXPECT_EQ(ways().size(), 4u);
}

TEST_F(WarTest, OthersAreSeenNearTheOwnSideOnly) {
  struct Case {
    int group, at, from, to;
    bool seen;
  };
  // Friends are drawn in a fortress of the other side, such as 5, or on the march, but not in
  // their own 14. Enemies are drawn at 11, which is his side's, and at 9 between the sides, but
  // not at 6 in their own land. An enemy leaving 9 is seen if he comes towards 11 and not if he
  // goes back to 6.
  for (const auto& [group, at, from, to, seen] :
       {Case{1, 14, 0, 0, false},
        {1, 5, 0, 0, true},
        {1, 0, 14, 11, true},
        {2, 11, 0, 0, true},
        {2, 9, 0, 0, true},
        {2, 6, 0, 0, false},
        {2, 0, 9, 11, true},
        {2, 0, 9, 6, false}}) {
    const auto combat =
        enter({unit(kMe, 1, 14), unit(8, group, at, at ? Value::table() : Value{{"moveFromId", from}, {"moveToId", to}, {"moveEndDttm", now + 9000}})});
    EXPECT_EQ(soldier(8).isVisible(), seen) << group << " at " << at << " from " << from;
    combat->remove();
    tick();
  }
}

TEST_F(WarTest, AttackersStandAroundAFortressWhileThereIsRoom) {
  enter();
  // Thirteen come to 11 one by one. The places, counted from 1, fill in the order 2, 12, 3, 11 and
  // so on, until the twelfth, 31, gets place 1. Nothing is left for the thirteenth, 32, who isn't
  // drawn.
  for (int id = 20; id < 33; id++) push("WarUnit", unit(id, 2, 11));
  const auto& places = map().standPoints(11);
  for (const auto& [id, slot] : {std::pair{20, 2}, {21, 12}, {22, 3}, {23, 11}, {31, 1}})
    EXPECT_EQ(soldier(id).getMyPosition(), places[size_t(slot - 1)]) << id;
  EXPECT_FALSE(soldier(32).isVisible());
  // 20 frees place 2, which has index 1, and the next to come gets it.
  push("MoveMsg", {{"userId", 20}, {"from", 11}, {"to", 9}, {"moveEndDttm", now + 9000}});
  push("WarUnit", unit(40, 2, 11));
  EXPECT_EQ(soldier(40).getMyPosition(), places[1]);
}

TEST_F(WarTest, WhoEntersAgainIsThereOnce) {
  enter({unit(kMe, 1, 14), unit(8, 1, 14)});
  const size_t figures = map().modelPanel().children().size();
  // 8 is known already and stands at 14. A second WarUnit has to move him, without a second figure
  // on the map or a second entry in a fortress.
  push("WarUnit", unit(8, 1, 11));
  EXPECT_EQ(map().modelPanel().children().size(), figures);
  EXPECT_EQ(GVGCommander->getFortressById(14)->data->userIds.size(), 1u);
  EXPECT_EQ(GVGCommander->getFortressById(11)->data->userIds.size(), 1u);
}

TEST_F(WarTest, WhoIsMovedStandsInOnePlace) {
  // Returns a copy, as the next push changes the list itself.
  const auto at = [](int64_t id) { return std::vector<int64_t>(GVGCommander->getFortressById(id)->data->userIds); };
  enter({unit(kMe, 1, 11), unit(8, 1, 11), unit(9, 2, 9)});
  // Names only the defender who arrives. That the two attackers at 11 are thrown back to 14 has to
  // follow on the client.
  push("ArriveMsg", {{"userId", 9}, {"fortressId", 11}});
  EXPECT_THAT(at(11), ElementsAre(9));
  EXPECT_THAT(at(14), ElementsAre(kMe, 8)) << "driven out";
  ASSERT_EQ(ways().size(), 4u);
  EXPECT_EQ(ways()[0].substr(0, 3), "14_") << "he goes on from there";
  // Gives no place that he comes from, so he has to be taken out of 14 when he is entered at 12.
  push("ArriveExceptionMsg", {{"userId", 8}, {"fortressId", 12}});
  EXPECT_THAT(at(14), ElementsAre(kMe));
  EXPECT_THAT(at(12), ElementsAre(8));
}

TEST_F(WarTest, WhoComesBackSeesHowLongTheNationalArmyStays) {
  KingData->BaseInfoData->parse(Value{{"guildPost", 0}});
  Value record = war({unit(kMe, 1, 14)}), camp = record["attCamp"];
  // No CallArmyMsg comes after this, so the minute on the button can only be taken from the
  // record. A few ticks later it shows 59 seconds.
  camp.set("npcExptime", now + 60000);
  record.set("attCamp", camp);
  push("CityWar", record);
  const auto combat = open(make<CGVGCombat>());
  tick(5);
  EXPECT_TRUE(named(*combat, "callArmyBtn").visible());
  EXPECT_EQ(textOf(*combat, "callArmyBtn", "text").substr(0, 2), "59");
}

TEST_F(WarTest, ASecondRecordTakesThePlaceOfTheFirst) {
  const auto combat = enter({unit(kMe, 1, 14), unit(8, 1, 9)});
  const size_t figures = map().modelPanel().children().size(), all = combat->children().size();
  // Each record stands for the whole battle. If the figures or panels of the one before stayed,
  // the two counts would grow with every round.
  for (int i = 0; i < 3; i++) push("CityWar", war({unit(kMe, 1, 14), unit(8, 1, 9)}));
  tick(5);
  EXPECT_EQ(map().modelPanel().children().size(), figures);
  EXPECT_EQ(combat->children().size(), all);
}

TEST_F(WarTest, AnAttackersRowOfDuelsEndsForEachLoser) {
  enter({unit(9, 2, 14), unit(kMe, 1, 14), unit(8, 1, 14), unit(10, 1, 14)});
  const auto beaten = [&](int id) { return unit(id, 1, 15, {{"reliveCd", now + 10000}}); };
  // atkUnit is the one who attacks in these duels, here a defender of the city. He beats three in
  // a row and stays at 14 with 40 percent, while each loser brings the fortress he is sent to, 15,
  // and the time until he lives again.
  push("ContinueCombatMsg",
       {{"fortressId", 14},
        {"atkUnit", unit(9, 2, 0, {{"armyPercent", 40}})},
        {"defUnits", Value::list({beaten(8), beaten(kMe), beaten(10)})},
        {"records", Value::list({duel(9, 8, 9), duel(9, kMe, 9), duel(9, 10, 9)})}});
  tick(80);
  ASSERT_TRUE(shown<CGVGBeKilled>());
  EXPECT_EQ(textOf(*shown<CGVGBeKilled>(), "name"), "兵9");
  EXPECT_EQ(GVGCommander->getFortressById(14)->data->userIds, (std::vector<int64_t>{9}));
  EXPECT_EQ(GVGCommander->getFortressById(15)->data->userIds.size(), 3u);
  EXPECT_EQ(GVGCommander->getFortressById(14)->data->records.size(), 3u);
  // Of the three duels the button has to open the player's own, the second in the list, and not
  // the first or the last.
  tap(shown<CGVGBeKilled>(), "rePlay_btn");
  EXPECT_THAT(entered, ElementsAre("C" + std::to_string(kMe)));
}

TEST_F(WarTest, TheDeadComeBackAfterTenSeconds) {
  enter();
  push("TowerAutoMsg",
       {{"towerId", 7},
        {"units", Value::list({{{"fortressId", 14}, {"unit", {{"userId", kMe}, {"armyPercent", 0}, {"reliveCd", now + 90000}, {"fortressId", 15}}}}})}});
  tick(20);
  ASSERT_TRUE(shown<CGVGBeKilled>());
  EXPECT_TRUE(named(shown<CGVGBeKilled>(), "killByTower_Panel").visible());
  EXPECT_THAT(ways(), IsEmpty());
  tick(460);
  EXPECT_FALSE(shown<CGVGBeKilled>());
  EXPECT_EQ(ways().size(), 1u);
}

TEST_F(WarTest, ALoserWhoLeavesDoesNotDisturbTheOthers) {
  enter({unit(kMe, 1, 14), unit(8, 1, 14), unit(9, 2, 9)});
  push("MoveMsg", {{"userId", 8}, {"from", 14}, {"to", 11}, {"moveEndDttm", now + 100}});
  push("ContinueCombatMsg",
       {{"fortressId", 11}, {"atkUnit", unit(8, 1, 15)}, {"defUnits", Value::list({unit(9, 2, 11)})}, {"records", Value::list({duel(8, 9, 9)})}});
  tick(10);  // he blinks
  // isDel takes him out of the battle while the first defeat is still being shown. When that ends,
  // it may neither look for a soldier who has gone nor leave him entered at 15.
  push("ContinueCombatMsg",
       {{"fortressId", 15}, {"atkUnit", unit(9, 2, 0)}, {"defUnits", Value::list({unit(8, 1, 0, {{"isDel", 1}})})}, {"records", Value::list({duel(9, 8, 9)})}});
  tick(100);
  EXPECT_FALSE(GVGCommander->getSoldierByUserid(8));
  EXPECT_THAT(GVGCommander->getFortressById(15)->data->userIds, IsEmpty());
}

TEST_F(WarTest, NothingThatAPushNamesMustExist) {
  enter();
  // Each of these arrives without any content, so every id and number that its handler reads is
  // absent.
  for (const char* name :
       {"MoveMsg",         "ArriveMsg",   "ArriveExceptionMsg", "FortressHpMsg",    "FortressChangeMsg", "TransFoodMsg",      "ResumeArmyMsg",
        "WinTotalMsg",     "FinalWinMsg", "FoodAutoMsg",        "CallArmyMsg",      "ArmyArriveMsg",     "SpringFireMsg",     "SpringEffectMsg",
        "DefenseSkillMsg", "WarBuffMsg",  "InspiredSkillMsg",   "CallSoulSkillMsg", "TowerAutoMsg",      "ContinueCombatMsg", "MeetPointMsg"})
    push(name);
  // With this many wins, a handler that took one step for each would hold up the game.
  push("ContinueWinManyMsg", {{"userName", "甲"}, {"start", 3}, {"endWin", 1'000'000'000}});
  // There are fortresses 1 to 15 only, so neither this place nor the march from 99 to 100 can be
  // found on the map.
  push("WarUnit", unit(8, 2, 99));
  push("MoveMsg", {{"userId", 8}, {"from", 99}, {"to", 100}, {"moveEndDttm", now}});
  tick(20);
  EXPECT_TRUE(GVGCommander->getSoldierMe());
}

TEST_F(WarTest, ACaptureChangesWhatIsCountedAndWhatCanBeDone) {
  const auto combat = enter();
  // The attackers hold 11 to 15, which makes five; with 8, 9 and 10 taken the count is full.
  EXPECT_EQ(textOf(*combat, "infobkg", "num"), "5/8");
  for (const int id : {8, 9, 10}) push("FortressChangeMsg", {{"fortressId", id}, {"group", 1}, {"hp", 100}, {"maxHp", 1000}, {"food", 0}});
  tick();
  EXPECT_EQ(textOf(*combat, "infobkg", "num"), "8/8");
  EXPECT_EQ(toast(), "东部要塞已经攻破，辎重营可至此运粮");
  // Both fortresses are his side's now and without food, but only at 8 can he fill up his army.
  EXPECT_TRUE(GVGCommander->getIfCanResumeArmy(8));
  EXPECT_FALSE(GVGCommander->getIfCanResumeArmy(9));
}

TEST_F(WarTest, TheMenuOffersWhatCanBeDoneThere) {
  struct Case {
    int fortress, at, troop;
    const char* action;
    bool unloads;
    const char* request;
  };
  // action is the label expected on the button, empty where there is none, and request is the
  // message it sends. He can refill at 14 but not at 11, and troop 3 can also unload there. From
  // 11 he attacks 9, which nobody holds, and walks to his own 13, where the label depends on the
  // troop. 2 can't be reached from 11, and with at as 0 he stands nowhere.
  for (const auto& [fortress, at, troop, action, unloads, request] :
       {Case{14, 14, 1, "补兵", false, "ResumeArmy"},
        {14, 14, 3, "补兵", true, "ResumeArmy"},
        {11, 11, 1, "", false, ""},
        {9, 11, 1, "攻击", false, "Move"},
        {13, 11, 3, "运粮", false, "Move"},
        {13, 11, 1, "移动", false, "Move"},
        {2, 11, 1, "", false, ""},
        {11, 0, 1, "", false, ""}}) {
    const auto combat = enter({unit(kMe, 1, at, {{"troopType", troop}, {"food", 5}})});
    // Brings the fortress into view, so that the tap can reach its button.
    map().jumpTo(map().fortress(fortress)->position());
    tick();
    tap(map(), "btn_" + std::to_string(fortress));
    auto& menu = *shown<CGVGFortressMenu>();
    Node& panel = *menu.find(unloads ? "Panel_6" : "Panel_5");
    EXPECT_TRUE(panel.visible()) << fortress << " with " << troop;
    // The menu hides the lower panel while it is open, and an action brings it back.
    EXPECT_FALSE(named(*combat, "basePanel").visible());
    Node& button = named(panel, "action_btn");
    EXPECT_EQ(button.visible(), *action != 0) << fortress;
    if (button.visible()) {
      EXPECT_EQ(textOf(button, "title"), action);
      tap(button);
      EXPECT_EQ(sent(request)["cityId"].num(), 19);
      EXPECT_TRUE(named(*combat, "basePanel").visible());
    }
    combat->remove();
    tick();
  }
}

TEST_F(WarTest, TheMenuStandsAroundWhateverOfAFortressWasTapped) {
  enter();
  map().jumpTo(map().fortress(14)->position());
  tick();
  const Vec2 place = map().fortress(14)->worldBox().middle();
  auto& touches = Director::get().touches();
  // The name plate lies beside the middle of the fortress. The menu has to be placed by the
  // fortress and not by the finger, within 160 of it.
  const Vec2 name = map().fortress(14).UIPanel.namebkg->worldBox().middle();
  touches.began(0, name);
  touches.ended(0, name);
  ASSERT_TRUE(shown<CGVGFortressMenu>());
  const Vec2 menu = named(shown<CGVGFortressMenu>(), "infoPanelNew").worldBox().middle();
  EXPECT_LT((menu - place).length(), 160) << "also the first time";
}

TEST_F(WarTest, OfficesGiveTwoSkillsAtMost) {
  struct Case {
    Value offices;
    int city;
    const char* shownOnes;
  };
  // The first two buttons are there in each case, and offices add at most two more. 2 and 3
  // together bring one, 7, 8 and 5 bring two, and a city office counts along with an office of the
  // country.
  for (const auto& [offices, city, shownOnes] :
       {Case{Value::list(), 0, "12"}, {Value::list({2, 3}), 0, "123"}, {Value::list({7, 8, 5}), 0, "1234"}, {Value::list({2}), 7, "1234"}}) {
    const auto combat = enter({unit(kMe, 1, 14, {{"officeIds", offices}, {"cityOfficeId", city}})});
    std::string buttons;
    for (int i = 1; i <= 4; i++)
      if (combat->find("skill" + std::to_string(i))->visible()) buttons += std::to_string(i);
    EXPECT_EQ(buttons, shownOnes);
    combat->remove();
    tick();
  }
}

TEST_F(WarTest, WinsInARowClimbOnOneBanner) {
  const auto banners = open(make<CGVGBroadcastMsg>());
  const auto row = [](const char* name, int wins) { return Value{{"type", 1}, {"userName", name}, {"winNum", wins}}; };
  // The fourth win of 甲 raises the count on his banner, ahead of the others. The one of 丙 has no
  // type and is passed over; 乙 and 丁 then follow in turn.
  for (auto& banner : {row("甲", 3), row("甲", 4), Value{{"userName", "丙"}}, row("乙", 3), Value{{"type", 8}, {"winUserName", "丁"}}}) banners->show(banner);
  // Reads the banner that is visible now; the kind with a killer's name has its own panel and goes
  // first. Inside this test the name hides the clock's now.
  const auto now = [&] {
    std::string words;
    for (auto& kind : named(*banners, "bkgPanel").children())
      if (kind->visible() && kind->find("count")) words = textOf(*kind, "name") + textOf(*kind, "count");
    return named(*banners, "revenge").visible() ? textOf(*banners, "killer_name") : words;
  };
  EXPECT_EQ(now(), "甲3");
  tick(60);
  EXPECT_EQ(now(), "甲4");
  tick(80);
  EXPECT_EQ(now(), "乙3");
  tick(120);
  EXPECT_EQ(now(), "丁");
  tick(150);
  EXPECT_FALSE(banners->visible());
}

TEST_F(WarTest, TooEarlyHeSeesWhenItBeginsAndGetsInByHimself) {
  // The refusal is kept from an earlier try to enter, so the screen opens waiting and doesn't ask
  // again at once.
  Logic->gvgWarEnterErrorMsg.body = {{"errCode", 1266}};
  const auto combat = open(make<CGVGCombat>());
  EXPECT_FALSE(hasSent("WarEnter"));
  const Node& time = named(*combat, "titlePanel", "time");
  reply("GetGlobalCity", {{"currPeriod", 1}, {"endTime", now + 5000}});
  tick(45);
  EXPECT_FALSE(time.visible()) << "between the bids and the battle lies the sign-up";
  // Goes past the end of period 1. It isn't followed by the battle, so the client still may not
  // ask to enter.
  tick(270);
  EXPECT_FALSE(hasSent("WarEnter"));
  // The end of period 2 is the beginning of the battle, so now the time is shown and counted down,
  // and at its end the screen asks to enter by itself.
  reply("GetGlobalCity", {{"currPeriod", 2}, {"endTime", now + 5000}});
  tick();
  EXPECT_TRUE(time.visible());
  EXPECT_EQ(textOf(*combat, "titlePanel", "start_time"), "00:00:05");
  EXPECT_FALSE(named(*combat, "skillPanel").visible());
  tick(240);
  sent("WarEnter");
  // Refused for the same reason although the countdown is over; the screen has to try again after
  // a while instead of giving up.
  refuse("WarEnter", 1266);
  tick(140);
  EXPECT_EQ(sent("WarEnter")["cityId"].num(), 19) << "asks again";
  push("CityWar", war({unit(kMe, 1, 14)}));
  tick();
  EXPECT_TRUE(named(*combat, "skillPanel").visible());
  EXPECT_EQ(textOf(*combat, "titlePanel", "time", "title"), "战斗剩余时间：");
  // Once the record is there the asking has to stop.
  tick(300);
  EXPECT_FALSE(hasSent("WarEnter"));
}

TEST_F(WarTest, ThePassHasItsOwnTimes) {
  Logic->gvgBattleCityId = signup::kPass;
  Logic->gvgWarEnterErrorMsg.body = {{"errCode", 1266}};
  // For another city this would show a countdown of a minute. For the pass it is passed over: no
  // time is shown, and the screen asks at once and again after each refusal.
  WorldMapData->GlobalCityData->parse({{"currPeriod", 2}, {"endTime", now + 60000}}, 10548);
  const auto combat = open(make<CGVGCombat>());
  for (int i = 0; i < 3; i++) {
    EXPECT_EQ(sent("WarEnter")["cityId"].num(), signup::kPass);
    refuse("WarEnter", 1266);
    EXPECT_FALSE(named(*combat, "titlePanel", "time").visible());
    tick(140);
  }
}

TEST_F(WarTest, ADoubleTapAsksOnce) {
  const auto combat = enter();
  tap(*combat, "enrich_btn");
  tap(*combat, "enrich_btn");
  // Takes the one request out, so the check after it would find only a second.
  sent("ResumeArmy");
  EXPECT_FALSE(hasSent("ResumeArmy"));
  tick(30);
  tap(*combat, "enrich_btn");
  EXPECT_TRUE(hasSent("ResumeArmy"));
}

TEST_F(WarTest, TheSecondPressLeavesWithoutAnAnswer) {
  // The battle was opened without a change of scene, so the way back has to be laid by hand, with
  // the map under the war.
  SceneManager->sceneStack.push(SceneId::World_Map);
  SceneManager->sceneStack.push(SceneId::GVG_War);
  const auto combat = enter();
  tap(*combat, "backbtn");
  EXPECT_EQ(sent("LeaveWar")["cityId"].num(), 19);
  // The first press only tells the server and waits for its answer. The second goes to the map
  // without it, and the commander is gone a tick later.
  EXPECT_EQ(SceneManager->getCurLoadingId(), "");
  tap(*combat, "backbtn");
  EXPECT_EQ(SceneManager->getCurLoadingId(), "5to4");
  tick();
  EXPECT_FALSE(GVGCommander);
  reply("LeaveWar");  // late, and of no effect on the scene that is there now
  EXPECT_EQ(SceneManager->getCurRunningSceneId(), SceneId::World_Map);
}

TEST_F(WarTest, WindowsTellWhoStandsThereAndWhoFought) {
  enter({unit(kMe, 1, 14), unit(8, 1, 14, {{"troopType", 3}, {"totalFood", 50}}), unit(9, 1, 14)});
  // 55 fights, of which only the last is the player's own, lost against 254. The list keeps the
  // newest 50 with the latest on top, so his is row 0.
  for (int i = 0; i < 55; i++) GVGCommander->getFortressById(14)->addFight(duel(i == 54 ? kMe : 100 + i, 200 + i, 200 + i));
  map().showFortressInfoCheck(14);
  tick(10);
  auto& list = dynamic_cast<ListView&>(named(shown<CGVGFortressInfoCheck>(), "playerListPanel"));
  EXPECT_EQ(list.count(), 1u) << "he has fallen in the last duel";
  // This is the 100 that war() stores in each fortress, not the load of 50 that 8 carries.
  EXPECT_EQ(textOf(named(shown<CGVGFortressInfoCheck>(), "food_count"), "count"), "100吨");
  shown<CGVGFortressInfoCheck>()->setVisible(false);
  map().showFortressInfoRecord(14);
  tick(10);
  auto& fights = dynamic_cast<ListView&>(named(shown<CGVGFortressInfoRecord>(), "playerListPanel"));
  EXPECT_EQ(fights.count(), 50u);
  // A duel between others can be read but not watched.
  EXPECT_FALSE(named(*fights.row(1), "review_btn").visible());
  tap(*fights.row(0), "review_btn");
  // The fight opens only when the server has answered that he left the war.
  reply("LeaveWar");
  EXPECT_THAT(entered, ElementsAre("C254"));
}

TEST_F(WarTest, WhoeverSaysMuchHidesLittleOfTheMap) {
  enter();
  std::string words;
  // Five characters a hundred times over. The bubble keeps three lines, with the speaker in front
  // and an ellipsis where the text is cut.
  for (int i = 0; i < 100; i++) words += "速来洛阳！";
  map().addChatBubble(map(), {}, {{"fromUserName", "刘备"}, {"context", words}});
  const auto& said = dynamic_cast<Text&>(named(*named(map(), "topPanel").children().back(), "info"));
  EXPECT_EQ(said.lineCount(), 3u);
  EXPECT_TRUE(said.text().starts_with("刘备: 速来洛阳！") && said.text().ends_with("…")) << said.text();
}

TEST_F(WarTest, ALessonGoesOnUnderAnotherSceneAndEndsWithItsOwn) {
  enter();
  // Both globals are set by hand here. A scene on top of the battle leaves them alone; they are
  // cleared when the battle's own scene is taken away.
  isGVGGuide = true;
  GVGServer = std::make_shared<CGVGServer>();
  Director::get().push(make<Scene>());
  tick();
  EXPECT_TRUE(isGVGGuide && GVGServer);
  Director::get().popToRoot();
  tick();
  EXPECT_FALSE(isGVGGuide || GVGServer);
}

/// Views that no screen opens yet.
TEST_F(WarTest, TheRestCanBeShown) {
  const auto combat = enter({unit(kMe, 1, 14), unit(9, 2, 11)});
  combat->add(make<CGVGFortressInfo>())->show(*GVGCommander->getFortressById(11));
  tick();
  EXPECT_EQ(textOf(*shown<CGVGFortressInfo>(), "test"), "攻城中。。");
  GVGCommander->getFortressById(11)->showMoveInfo(14);
  EXPECT_EQ(textOf(*map().fortress(11), "time"), "下坡,4.17秒");
  EXPECT_EQ(CGVGCommander::getSkillName(300), "天下无敌");
  EXPECT_TRUE(CGVGSoldier::getMeHeadNode()->find("headpic"));
  // Hides the whole screen through the commander, so shown no longer finds it.
  GVGCommander->setLayerVisible(false);
  EXPECT_FALSE(shown<CGVGCombat>());
}
}  // namespace qel::ui
