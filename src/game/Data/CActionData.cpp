/*
 * Picks the record class for a combat message by its kind. A table maps the text of the field
 * `action` to a function that makes an empty record, and makeAction looks the kind up there. Lists
 * of mixed kinds, such as the results of a fired skill, take makeAction as their maker.
 */
#include "game/Data/CActionData.h"

#include "engine/Log.h"

namespace data {
namespace {
using Maker = std::shared_ptr<CActionData> (*)();
template <class T> std::shared_ptr<CActionData> make() { return std::make_shared<T>(); }

// The match is exact, so a new action class needs its own entry here. The keys only view their
// text, which is fine for literals, as these last as long as the program.
const std::unordered_map<std::string_view, Maker> kMakers{
    {"InitPosAction", make<CInitPosActionData>},
    {"FireSkillAction", make<CFireSkillActionData>},
    {"RoundAction", make<CRoundActionData>},
    {"MoveAction", make<CMoveActionData>},
    {"AttackAction", make<CAttackActionData>},
    {"LostHpAction", make<CLostHpActionData>},
    {"FinishCheckerAction", make<CFinishCheckerActionData>},
    {"AddSkillEffectAction", make<CAddSkillEffectActionData>},
    {"RemoveSkillEffectAction", make<CRemoveSkillEffectActionData>},
    {"AddDotEffectAction", make<CAddDotEffectActionData>},
    {"DesDotEffectAction", make<CDesDotEffectActionData>},
    {"AddHpAction", make<CAddHpActionData>},
    {"CallNpcAction", make<CCallNpcActionData>},
    {"ColdSkillAction", make<CColdSkillActionData>},
    {"ThrowAction", make<CThrowActionData>},
    {"BreakAction", make<CBreakActionData>},
    {"PullAction", make<CPullActionData>},
    {"DeadAction", make<CDeadActionData>},
    {"ClearDebuff", make<CClearDebuffData>},
    {"ClearDebuffAction", make<CClearDebuffActionData>},
    {"LianJiStartAction", make<CLianJiStartActionData>},
    {"LianJiEndAction", make<CLianJiEndActionData>},
    {"EndSkillFireAction", make<CEndSkillFireActionData>},
};
}  // namespace

// Only `action` is read here, so the record comes back with its defaults, the other fields still
// to be parsed.
std::shared_ptr<CActionData> makeAction(const Value& told) {
  const auto& name = told["action"].text();
  if (auto maker = kMakers.find(name); maker != kMakers.end()) return maker->second();
  cclog("parse error dataObj is nil....k = " + name);
  return nullptr;
}
}  // namespace data
