/*
 * Checks records of fights by replaying them. Count sends a record through the protocol, parses it
 * as the client does and plays its actions one after another, keeping its own tally of troops and
 * cells. The tests then compare that tally with the totals and the winner the record states. They
 * do so for fights that are worked out from a seed, written by hand or staged for a given end.
 */
#include "standin/Fight.h"

#include <gmock/gmock.h>

#include "game/Data/CCombatResData.h"
#include "game/Data/CKingData.h"
#include "game/Data/Roots.h"
#include "game/Net/ProtocolFiles.h"
#include "standin/FightRecord.h"
#include "standin/StagedFights.h"

namespace {
const Protocol& protocol() {
  // Built on first use and kept for the whole run, so the protocols are registered once and not
  // for each record.
  static const auto known = [] {
    auto learnt = std::make_unique<Protocol>();
    registerProtocols(*learnt);
    return learnt;
  }();
  return *known;
}

/// Goes through a record as the client gets it and keeps its own count of who has how many troops left.
struct Count {
  data::CCombatResData record;
  // Troops left by unit id, for both sides together, so an id has to be unique across the two.
  std::map<int64_t, int64_t> troops;
  // The cell each unit was last put on; a fallen unit keeps its entry.
  std::map<int64_t, std::pair<int64_t, int64_t>> cells;
  std::set<std::string> actions;
  int rounds = 0;

  explicit Count(const Value& told) {
    // Encoded and decoded again, so a field that the protocol doesn't know is lost here and shows
    // up as a difference from what was told.
    const Value sent = protocol().decode("GetCombatRes", protocol().encode("GetCombatRes", told));
    EXPECT_EQ(sent["actions"], told["actions"]) << "the messages lack a field";
    record.parse(sent, 10154);
    // The starting troops have to be in place before the first action is played, as play() takes a
    // unit with none for a fallen one.
    for (auto side : {&*record.attacker, &*record.defender})
      for (auto& [id, unit] : side->units) troops[id] = unit->initArmyNum;
    for (auto& round : record.actions)
      for (auto& action : round->msgList) play(*action);
  }
  // Looks at the units alone; walls are held in a list of their own and don't count as standing.
  bool stands(const data::CCombatTeamData& side) const {
    return std::any_of(side.units.begin(), side.units.end(), [&](auto& unit) { return troops.at(unit.first) > 0; });
  }

 private:
  void lose(const data::CActionData& loss) {
    // Losses of an id that isn't among the units are passed over and don't create an entry.
    if (troops.contains(loss.unitId)) troops[loss.unitId] -= loss.lost;
  }
  void play(const data::CActionData& action) {
    actions.insert(action.action);
    // Tested before the losses of this action are taken off, so a unit may fall by its own action
    // but may not act after it. Actions without a unit have the id 0 and are skipped.
    if (action.unitId) EXPECT_GT(troops[action.unitId], 0) << "a fallen unit does a " << action.action.text();
    if (dynamic_cast<const data::CRoundActionData*>(&action)) ++rounds;
    if (auto place = dynamic_cast<const data::CInitPosActionData*>(&action)) stand(action.unitId, *place->initPos);
    // Only the last cell of the path is checked, so a walk may pass through cells that others
    // hold.
    if (auto walk = dynamic_cast<const data::CMoveActionData*>(&action)) stand(action.unitId, *walk->posList.back());
    if (auto attack = dynamic_cast<const data::CAttackActionData*>(&action))
      for (auto& loss : attack->result) lose(*loss);
    if (auto skill = dynamic_cast<const data::CFireSkillActionData*>(&action))
      for (auto& loss : skill->results) lose(*loss);
    if (auto poison = dynamic_cast<const data::CDesDotEffectActionData*>(&action))
      for (auto& loss : poison->result) lose(*loss);
    // Cures go to the target, who needn't be the unit that acts.
    if (auto cure = dynamic_cast<const data::CAddHpActionData*>(&action)) troops[cure->targetId] += cure->hp;
    if (auto cure = dynamic_cast<const data::CAddDotEffectActionData*>(&action)) troops[cure->result->targetId] += cure->result->hp;
  }
  void stand(int64_t unit, const data::CPosData& cell) {
    const std::pair<int64_t, int64_t> goal{cell.x, cell.y};
    // The goal may still be the cell of a fallen unit, or the unit's own; only another with troops
    // left blocks it.
    for (auto& [other, held] : cells) EXPECT_FALSE(other != unit && troops[other] > 0 && held == goal) << unit << " steps on " << other;
    cells[unit] = goal;
  }
};

const std::vector<int64_t> kFive{80004003, 80004007, 80004006, 80004004, 80005001}, kOthers{80005002, 80004014, 80005003, 80004015, 80004013};

struct FightTest : testing::Test {
  FightTest() { data::makeRoots(); }
};
}  // namespace

// Odd seeds fight an NPC line-up and even ones a second troop at levels 38 to 42, which gives
// enough variety for both sides to win and for the listed actions to occur.
TEST_F(FightTest, LossesTotalsAndWinnerAgree) {
  std::set<std::string> seen;
  std::set<int64_t> winners;
  for (unsigned seed = 0; seed < 40; ++seed) {
    const Value mine = lineUp({{"userId", 1}, {"userName", "刘备"}}, kFive, 40);
    const Value theirs = seed % 2 ? npcLineUp(20060101 + seed) : lineUp({{"userId", 2}}, kOthers, 38 + int(seed % 5));
    const Value told = fight(mine, theirs, seed);
    // The same seed has to give the same record, or a failure couldn't be repeated.
    EXPECT_EQ(told, fight(mine, theirs, seed));
    const Count count(told);
    EXPECT_LE(count.rounds, 12);
    winners.insert(count.record.winType);
    seen.insert(count.actions.begin(), count.actions.end());
    // The attacking side wins only if no defending unit is left. A fight that ends with both sides
    // standing has winType 2.
    EXPECT_EQ(count.record.winType == 1, !count.stands(*count.record.defender));
    for (auto side : {&*count.record.attacker, &*count.record.defender}) {
      int64_t left = 0, full = 0;
      for (auto& [id, unit] : side->units) {
        left += count.troops.at(id), full += unit->initArmyNum;
        // The record's own sums have to lead to the tally: 1000 troops with 400 hurt and 100 cured
        // leave 700.
        EXPECT_EQ(unit->initArmyNum - unit->totalHurt + unit->addArmyNum, count.troops.at(id)) << seed << ": unit " << id;
      }
      EXPECT_TRUE(left == side->remainArmyNum && full == side->initArmyNum);
    }
  }
  EXPECT_THAT(winners, testing::ElementsAre(1, 2));
  EXPECT_THAT(seen, testing::IsSupersetOf({"MoveAction", "AttackAction", "FireSkillAction", "AddSkillEffectAction", "LianJiStartAction"}));
}

TEST_F(FightTest, AWrittenFightKeepsTheCount) {
  Value mine = lineUp({{"userId", 1}}, kFive, 1);
  mine.set("wall", 500);
  FightRecord fight(mine, npcLineUp(20060101));
  fight.round();
  fight.walk(1, {{4, 0}, {5, 0}});
  // The second loss is far more than unit 13 has. It is cut to the troops he has left, so he ends
  // at 0 and the damage credited to unit 1 is 200 plus his full number.
  fight.skill(1, skillNamed("横扫千军"), {{11, 200}, {13, 1'000'000, FightRecord::kCritical}});
  fight.attack(11, {{10, 400}});
  const Count count(fight.told());
  EXPECT_EQ(count.record.winType, 2);
  EXPECT_EQ(count.troops.at(13), 0);
  EXPECT_EQ(count.record.attacker->units.get(1)->skillDpsHurt, 200 + count.record.defender->units.get(13)->initArmyNum);
  EXPECT_EQ(count.record.attacker->walls.at(0)->initArmyNum, 500);
  // The 500 of the wall less the 400 of the attack.
  EXPECT_EQ(fight.troops(10), 100);
}

// Each Count also runs the checks of its constructor, so staged records have to survive the
// protocol and keep the rules on cells and fallen units too.
TEST_F(FightTest, StagedFightsKeepTheirPromise) {
  const Value mine = lineUp({{"userId", 1}}, kFive, 40), theirs = lineUp({{"userId", 2}}, kOthers, 40);
  const Count lost(lostFight(mine, theirs)), skills(skillsFight(mine, theirs)), siege(siegeFight(mine, theirs));
  EXPECT_EQ(lost.record.winType, 2);
  EXPECT_FALSE(lost.stands(*lost.record.attacker));
  EXPECT_TRUE(skills.record.winType == 1 && !skills.stands(*skills.record.defender));
  EXPECT_TRUE(siege.record.winType == 1 && siege.record.attacker->walls.size() == 1);
  for (auto id : {"siege", "war", "mine", "spar"}) EXPECT_EQ(Count(shownFight(id, mine)).record.combatId, id);
}

// A single hero of level 1 stands with a wall of 3000 against five of level 60. The wall may not
// keep the attacking side from its win.
TEST_F(FightTest, AWallIsTheLastToFall) {
  Value theirs = lineUp({{"userId", 2}}, {80001001}, 1);
  theirs.set("wall", 3000);
  const Count count(fight(lineUp({{"userId", 1}}, kFive, 60), theirs, 1));
  EXPECT_EQ(count.record.winType, 1);
}
