/*
 * Plays recorded fights on the battlefield frame by frame and checks what the viewer is left with.
 * A test takes a staged record or writes one step by step with FightRecord and hands it to show(),
 * which parses it into the shared WarData->CombatResData and adds a CCombat that reads it from
 * there. Frames are then ticked until a result window opens, and troop numbers, effects and
 * colours are read back from that same data and from the node tree. Because the data is shared, a
 * test with several fights takes the old field down before it shows the next.
 */
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/ListView.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatDetailInfo.h"
#include "game/SDK/ScriptedNative.h"
#include "game/Ui/War/CCombatResult.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "game/config/EntityName.h"
#include "standin/Fight.h"
#include "standin/FightRecord.h"
#include "standin/StagedFights.h"
#include "support/Stage.h"

using namespace qel;
using namespace qel::ui;

namespace {
/// The battlefield with a record on it.
struct Replay : Stage {
  Replay() {
    Logic = std::make_shared<CLogic>();
    KingData->BaseInfoData->parse({{"userId", 1}, {"usrLv", 50}});
    Tools->setCombatSpeed(3);
  }
  ~Replay() override {
    // The scenes go while Logic is still set, so anything they ask of it on their way out is still
    // there.
    Director::get().reset();
    Logic = nullptr;
  }

  static Value mine() { return lineUp({{"userId", 1}}, {80004003, 80004007, 80004006, 80004004, 80005001}, 40); }
  static Value theirs() { return lineUp({{"userId", 2}}, {80005002, 80004014, 80005003, 80004015, 80004013}, 40); }

  Ref<CCombat> show(Value told, int type = 90) {
    told.set("combatType", type), told.set("combatId", "C");
    // The record must be parsed before the CCombat is made: make() gets no argument, so WarData is
    // the only way for it to reach the field.
    WarData->CombatResData->parse(told, 10154);
    field = scene().add(make<CCombat>());
    return field;
  }
  template <class T> Ref<T> result() { return opened<T>(scene()); }
  /// Watches until the result shows; false if the fight stands still.
  bool watch(int seconds = 300) {
    // Counts 45 ticks as a second, so the default gives up after 300 * 45 = 13500 frames. The
    // window is looked up once more after the loop, since the loop also ends when the frames run
    // out.
    for (int i = 0; i < seconds * 45 && !result<CCombatResultPVP>(); ++i) tick();
    return bool(result<CCombatResultPVP>());
  }
  static std::map<int64_t, int64_t> troops() {
    std::map<int64_t, int64_t> left;
    // Both sides go into one map keyed by unit id, which works as long as no id occurs on both;
    // otherwise the defender, who comes second, would overwrite the attacker.
    for (auto side : {&*WarData->CombatResData->attacker, &*WarData->CombatResData->defender})
      for (auto& [id, unit] : side->units) left[id] = unit->nowArmyNum;
    return left;
  }
  // The cast is to a reference, so a node that isn't a ListView throws std::bad_cast instead of
  // giving a wrong count.
  static size_t rows(Node& in, const char* list) { return dynamic_cast<ListView&>(named(in, list)).count(); }
  Ref<CCombat> field;
};
}  // namespace

TEST_F(Replay, EndsWithTheSameNumbersAtAnySpeed) {
  const Value told = fight(mine(), lineUp({{"userId", 2}}, {80004014, 0, 80004013}, 25), 0);
  for (int speed : {1, 2, 3}) {
    Tools->setCombatSpeed(speed);
    show(told);
    ASSERT_TRUE(watch()) << speed;
    tick(60);  // the last bars
    const auto& side = *WarData->CombatResData->defender;
    // troops() holds both sides, but units the defender doesn't have are passed over, so only his
    // are compared with the record's final numbers.
    for (auto& [id, left] : troops())
      if (const auto unit = side.units.get(id)) EXPECT_EQ(left, unit->currArmyNum) << "unit " << id << " at speed " << speed;
    EXPECT_EQ(side.nowArmyNum, side.remainArmyNum);
    result<CCombatResultPVP>()->remove();
    field->remove();
    tick();
    // Playback speed must not outlive the battlefield: once the field is gone, the Director runs
    // at normal speed again.
    EXPECT_EQ(Director::get().speed, 1);
  }
}

TEST_F(Replay, CanBeSkippedAtAnyMoment) {
  for (int moment : {0, 12, 100}) {
    show(fight(mine(), theirs(), 3));
    // At least one frame passes before the tap, so the fight is skipped after 1, 13 and 101
    // frames.
    tick(1 + moment);
    tap(*field, "jump_btn");
    tick(200);  // whoever was busy comes to rest
    ASSERT_TRUE(result<CCombatResultPVP>());
    tap(*result<CCombatResultPVP>(), "replay_btn");
    tick(30);
    // The test never clears field itself. The Ref turns null because the replay has taken the old
    // battlefield away, which is why the new one has to be looked up next.
    EXPECT_TRUE(field == nullptr && !result<CCombatResultPVP>());
    field = opened<CCombat>(scene());
    // The replay works on the same shared data, so the losses of the first run have to be undone
    // before it starts.
    EXPECT_EQ(WarData->CombatResData->attacker->nowArmyNum, WarData->CombatResData->attacker->initArmyNum);
    field->remove();
  }
}

TEST_F(Replay, EndsWithItsBattlefieldOutOfSight) {
  show(fight(mine(), theirs(), 3));
  tick(60);
  // Another scene on top hides the battlefield without removing it. The field node stays valid,
  // but its commander has to be gone.
  Director::get().push(make<Scene>());
  tick(60);
  EXPECT_FALSE(field->commander());
}

TEST_F(Replay, StagedFightsCome) {
  for (const Value& told : {lostFight(mine(), theirs()), skillsFight(mine(), theirs()), siegeFight(mine(), theirs())}) {
    show(told);
    ASSERT_TRUE(watch());
    result<CCombatResultPVP>()->remove();
    field->remove();
  }
}

// One record full of steps that don't fit the line-ups: unknown units, empty target lists, missing
// paths. Playback has to get past them all and still reach its result within 60 * 45 = 2700
// frames.
TEST_F(Replay, NoRecordStopsIt) {
  Value strange = mine();
  strange.set("wall", 100);
  FightRecord odd(strange, theirs());
  odd.round();
  odd.add("CallNpcAction", 1, {{"callNpc", {{"unitId", 8}, {"initArmyNum", 5}}}});
  odd.attack(8, {{11, 5}});               // the called unit acts
  odd.attack(77, {{11, 5}});              // nobody
  odd.attack(1, {{78, 5}, {79, 5}});      // hits nobody
  odd.attack(1, {});
  odd.attack(11, {{10, 500}});            // a wall
  odd.skill(5, skillNamed("横扫千军"), {{99, 3}});
  odd.skill(5, 4, {});
  odd.walk(1, {{14, 9}});
  odd.add("MoveAction", 1);
  // Puts unit 3 on (5, 1), the very place unit 1 is sent to in the next step.
  odd.add("InitPosAction", 3, {{"initPos", {{"x", 5}, {"y", 1}}}});
  odd.walk(1, {{5, 1}});                  // where somebody stands for good
  odd.skill(7, skillNamed("火烧连营"), {{11, 1'000'000}, {11, 7}});  // dies of two results
  odd.round();
  odd.round();
  odd.attack(9, {{13, 1}});
  // The record keeps its own tally while it is written, so it is read after the last attack;
  // playback must arrive at the same number for unit 13.
  const auto now = odd.unit(13).troops;
  show(odd.told());
  ASSERT_TRUE(watch(60));
  tick(60);
  EXPECT_EQ(troops().at(13), now);

  field->remove();
  result<CCombatResultPVP>()->remove();
  // Neither rounds nor a defender are given here, and the result must come within 2 * 45 = 90
  // frames.
  show(Value{{"attacker", Value::table()}});
  EXPECT_TRUE(watch(2)) << "no rounds at all";
}

TEST_F(Replay, ACalledUnitJoinsItsSide) {
  show(FightRecord(mine(), theirs()).told());
  tick(2);
  const auto unit = std::make_shared<data::CCombatUnitData>();
  unit->parse({{"unitId", 8}, {"heroId", 80001001}, {"unitType", 1}, {"name", "援军"}, {"initArmyNum", 50}, {"totalArmyNum", 50}});
  // getTeam(true) is the attacker's side. addHero() has to mark the unit as called, file it under
  // its id in the shared data and make it findable through the commander. The checks compare
  // pointers, so a copy wouldn't do.
  const auto& joined = field->commander()->getTeam(true).addHero(unit);
  EXPECT_TRUE(unit->bCallNPC && WarData->CombatResData->attacker->units.get(8) == unit);
  EXPECT_EQ(field->commander()->getHeroByUId(8), &joined);
}

TEST_F(Replay, LastingEffectsAgeAndGo) {
  FightRecord fight(mine(), theirs());
  fight.round();
  // The same effect is put on unit 11 twice, yet it must be shown once: one fire in round 2 and
  // none as soon as the panel says 3.
  fight.effect(11, 103201, 2);
  fight.effect(11, 103201, 2);
  fight.round();
  fight.attack(5, {{13, 1}});
  fight.round();
  fight.attack(5, {{13, 1}});
  show(fight.told());
  const auto effects = [&] {
    int count = 0;
    // A std::function rather than a plain lambda, because it calls itself for the children.
    const std::function<void(Node&)> look = [&](Node& node) {
      if (const auto figure = dynamic_cast<Skeleton*>(&node); figure && figure->playing() == "fire") ++count;
      for (auto& child : node.children()) look(*child);
    };
    look(field->map());
    return count;
  };
  const auto round = [&](const char* number) { return textOf(*field, "roundPanel", "num") == number; };
  while (!round("2")) tick();
  tick(10);
  EXPECT_EQ(effects(), 1);
  while (!round("3")) tick();
  EXPECT_EQ(effects(), 0);
}

TEST_F(Replay, TheSecondOfTwoLossesIsSeen) {
  Tools->setCombatSpeed(1);
  FightRecord fight(mine(), theirs());
  fight.round();
  // One skill hits unit 11 twice, for 100 and for 7. The smaller number must not be lost behind
  // the first.
  fight.skill(7, skillNamed("火烧连营"), {{11, 100}, {11, 7}});
  show(fight.told());
  const std::function<bool(const Node&)> shows = [&](const Node& node) {
    const auto text = dynamic_cast<const Text*>(&node);
    // The search stops at hidden nodes, so the text counts only if it and its parents up to the
    // map are visible.
    return node.visible() &&
           ((text && text->text() == "-7") || std::any_of(node.children().begin(), node.children().end(), [&](auto& child) { return shows(*child); }));
  };
  // Grows by one for each tick that shows the -7. More than 20 means it stays for nearly half a
  // second at 45 ticks a second.
  int frames = 0;
  while (!result<CCombatResultPVP>()) tick(), frames += shows(field->map());
  EXPECT_GT(frames, 20);
}

TEST_F(Replay, WhomLossesDriveOnIsRedUntilAllHisTroopsAreBack) {
  FightRecord fight(mine(), theirs());
  fight.round();
  fight.attack(1, {{11, 100}, {13, 100}});
  fight.heal(13, 11, 100);
  fight.attack(1, {{13, 100}});
  show(fight.told());
  // Set after parsing but before the first tick, so the whole playback sees it. Unit 13 loses
  // troops too and is never healed, but lacks the skill and must not turn red; that is why the
  // count peaks at 1 and not at 2.
  WarData->CombatResData->defender->units.get(11)->skillIds.assign({config::skillName::qiShiXueMai});
  const std::function<int(const Node&)> reds = [&](const Node& node) {
    int count = dynamic_cast<const Skeleton*>(&node) && node.color() == Color{255, 100, 100, 220};
    for (auto& child : node.children()) count += reds(*child);
    return count;
  };
  std::vector<int> seen;
  while (!result<CCombatResultPVP>()) {
    tick();
    // Notes changes only: counts of 0, 0, 1, 1, 0 over five frames become {0, 1, 0}.
    if (const int now = reds(field->map()); seen.empty() || seen.back() != now) seen.push_back(now);
  }
  EXPECT_EQ(seen, (std::vector{0, 1, 0}));
}

TEST_F(Replay, EachTypeHasItsResult) {
  // Only the first entry spells out std::pair; the list's type is deduced from it and the braced
  // entries convert to it.
  for (auto [type, won] : {std::pair(2, true), {2, false}, {40, true}, {107, false}, {80, true}, {1, true}, {50, false}, {98, true}, {108, true}}) {
    FightRecord fight(mine(), theirs());
    show(fight.told(won), type);
    tick(14);
    ASSERT_GT(scene().children().size(), 1u) << type;
    // The class of the window depends on the type, so the topmost child is taken instead of a
    // named class.
    const Ref<Node> window = scene().children().back().get();
    tick(20);
    tap(*window, "info_btn");
    tick(20);
    const auto details = opened<CCombatDetailInfo>(scene());
    ASSERT_TRUE(details);
    // Five rows for the five heroes each line-up has.
    EXPECT_EQ(rows(*details, "heroPanel"), 5u);
    details->remove();
    window->remove();
    field->remove();
    tick();
  }
}

TEST_F(Replay, TheKingRisesToWhatTheRecordSays) {
  sdk::ScriptedNative native{Device::Platform::Android};
  KingData->BaseInfoData->parse({{"userId", 1}, {"usrLv", 43}, {"honor", 7}});
  const Value brought{{"usrExp", 90}, {"items", Value::list({{{"entId", 30010001}, {"num", 2}}})}};
  // The reward belongs to fight "C", the id that show() gives the record. The level before was 41
  // and is 43 now, so the level-up layer must open as well.
  WarData->CombatResData->combatData = {{"combatId", "C"}, {"preUserLv", 41}, {"preHonor", 2}, {"rewardData", brought}};
  show(FightRecord(mine(), theirs()).told(true), 80);
  tick(60);
  const auto window = result<CCombatResult>();
  ASSERT_TRUE(window);
  EXPECT_EQ(textOf(*window, "kinglv_0"), "43");
  EXPECT_EQ(std::ranges::count(native.calls, "setUserLevel", &sdk::ScriptedNative::Call::method), 1) << "the usage analytics hear of it";
  ASSERT_TRUE(result<CKingLvUpLayer>());
  result<CKingLvUpLayer>()->remove();
  EXPECT_EQ(rows(*window, "added_itemListView"), 1u);

  // A reply that names no reward: what he has more than before.
  window->remove();
  field->remove();
  // Without rewardData the gain is worked out from the king himself: honor 7 now less 2 before
  // gives "+5". His level is unchanged.
  WarData->CombatResData->combatData = {{"combatId", "C"}, {"preUserLv", 43}, {"preHonor", 2}};
  showResult({WarData->CombatResData, {}});
  EXPECT_EQ(textOf(*result<CCombatResult>(), "added_kingexp"), "+5");

  // The rewards of one fight are not those of the next.
  WarData->CombatResData->combatData.set("rewardData", brought);
  // combatData still speaks of fight "C" while the record is now "D", so its reward must not be
  // listed.
  WarData->CombatResData->combatId = "D";
  result<CCombatResult>()->remove();
  showResult({WarData->CombatResData, {}});
  EXPECT_EQ(rows(*result<CCombatResult>(), "added_itemListView"), 0u);
}
