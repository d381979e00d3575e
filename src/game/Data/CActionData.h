#pragma once
#include "game/Data/CCombatUnitData.h"

namespace data {
/// One thing that happens in a combat. The kind is the class: `CMoveActionData` for the action "MoveAction".
struct CActionData : Record<CActionData> {
  TEXTS(action)
  INTS(unitId)      // who acts; in the results of a skill, whom the result befalls
  INTS(lost, type)  // troops lost (gained if negative) and how: 2 dodged, 3 critical, 4 without a hit on the target

  // The replay's: its place in the whole combat counted from 1, and the action it is a result of.
  int seqNum = 0;
  std::string parent;
};

/// The record for a message that tells its kind in the field `action`; nothing, and a line in the log, if there is no such kind.
std::shared_ptr<CActionData> makeAction(const Value& told);

struct CLostHpActionData : Record<CLostHpActionData, CActionData> {};

/// Places the unit on its first cell.
struct CInitPosActionData : Record<CInitPosActionData, CActionData> {
  One<CPosData> initPos{this, "initPos"};
};

/// Fires a skill; each result is an action of its own.
struct CFireSkillActionData : Record<CFireSkillActionData, CActionData> {
  INTS(skillId, cold)
  IDS(targetIds)
  ListOf<CActionData> results{this, "results", makeAction};
};

/// Opens a round.
struct CRoundActionData : Record<CRoundActionData, CActionData> {
  INTS(round)
};

/// Walks over the cells to the last of them.
struct CMoveActionData : Record<CMoveActionData, CActionData> {
  ListOf<CPosData> posList{this, "posList"};
};

/// A plain attack and whom it hit.
struct CAttackActionData : Record<CAttackActionData, CActionData> {
  INTS(targetId)
  ListOf<CLostHpActionData> result{this, "result"};
};

struct CFinishCheckerActionData : Record<CFinishCheckerActionData, CActionData> {
  INTS(id)
};

/// Puts an effect on the unit for some rounds.
struct CAddSkillEffectActionData : Record<CAddSkillEffectActionData, CActionData> {
  INTS(effId, value, round)
  CAddSkillEffectActionData() { effId = 2, value = 3, round = 4; }
};

struct CRemoveSkillEffectActionData : Record<CRemoveSkillEffectActionData, CActionData> {
  INTS(effId)
};

/// Gives troops back to the target.
struct CAddHpActionData : Record<CAddHpActionData, CActionData> {
  INTS(targetId, hp)
  TEXTS(buffKey)
};

/// An effect that gives troops back.
struct CAddDotEffectActionData : Record<CAddDotEffectActionData, CActionData> {
  INTS(effId)
  One<CAddHpActionData> result{this, "result"};
};

/// An effect that costs troops.
struct CDesDotEffectActionData : Record<CDesDotEffectActionData, CActionData> {
  INTS(effId)
  ListOf<CLostHpActionData> result{this, "result"};
};

/// Brings a unit into the acting unit's side.
struct CCallNpcActionData : Record<CCallNpcActionData, CActionData> {
  One<CCombatUnitData> callNpc{this, "callNpc"};
  One<CPosData> initPos{this, "initPos"};
};

struct CColdSkillActionData : Record<CColdSkillActionData, CActionData> {
  INTS(targetId, skillId, coldRound)
};

struct CThrowActionData : Record<CThrowActionData, CActionData> {
  INTS(targetId)
  One<CPosData> pos{this, "pos"};
};

struct CBreakActionData : Record<CBreakActionData, CThrowActionData> {};
struct CPullActionData : Record<CPullActionData, CThrowActionData> {};

struct CDeadActionData : Record<CDeadActionData, CActionData> {
  ListOf<CLostHpActionData> results{this, "results"};
};

/// The effects taken off one unit.
struct CClearDebuffData : Record<CClearDebuffData, CActionData> {
  INTS(targetId)
  IDS(effIds)
};

struct CClearDebuffActionData : Record<CClearDebuffActionData, CActionData> {
  INTS(effId)
  ListOf<CClearDebuffData> results{this, "results"};
};

/// The skill is over.
struct CEndSkillFireActionData : Record<CEndSkillFireActionData, CActionData> {
  INTS(skillId)
};

// A chain of attacks, played at double speed.
struct CLianJiStartActionData : Record<CLianJiStartActionData, CActionData> {
  INTS(skillId)
};
struct CLianJiEndActionData : Record<CLianJiEndActionData, CActionData> {
  INTS(skillId)
};
}  // namespace data
