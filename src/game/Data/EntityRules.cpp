/*
 * Checks what an entity or feature requires against the player's level, campaign progress and
 * buildings. Building checks are mapped to a feature and end in checkFeatureUnlock, whose result
 * carries the row that passes needs for its toast.
 */
#include "game/Data/EntityRules.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tips.h"

std::vector<Row> EntityRules::takeEntityConsumeConfig(int64_t entId, int64_t level) const { return qel::Tools->takeCosts(entId, level); }

std::vector<Row> EntityRules::takeEntityLimitConfig(int64_t entId, int64_t level) const {
  return qel::Tools->takeIndexed("config/Data/main/EntityLimit", std::to_string(entId) + "_" + std::to_string(level));
}

bool EntityRules::checkEntityLimitCanDo(const std::vector<Row>& limits) const {
  return !limits.empty() && std::none_of(limits.begin(), limits.end(), [&](Row limit) {
    const auto needed = limit.num("needEntId");
    // Only an existing building can fail: with needLevel 5, level 4 blocks and level 5 doesn't.
    // Requirements of other kinds, or for a building the player lacks, are passed over.
    if (!needed || takeEntityType(needed) != "BUILDING") return false;
    const auto building = qel::dataCenter->takeBuildingByEnt(needed);
    return building && building->level < limit.num("needLevel");
  });
}

EntityRules::Unlock EntityRules::checkFeatureUnlock(int64_t funcId) const {
  const auto row = qel::Tools->takeConfig("config/Data/main/FuncUnLock", funcId);
  if (!row) return {};
  auto& info = *qel::KingData->BaseInfoData;
  // Both conditions must hold; the row goes along either way.
  return {info.usrLv >= row.num("judgeLv") && info.maxSceneId_1 >= row.num("risk"), row};
}

EntityRules::Unlock EntityRules::checkBuildingUnlock(int64_t buiEntId) const {
  // Kind 0 skips the search and, like a building without a row, counts as open.
  if (buiEntId)
    for (auto row : qel::Tools->requireConfig("config/Data/main/FuncUnLock"))
      if (row.num("ent") == buiEntId) return checkFeatureUnlock(row.num("funcId"));
  return {};
}

bool EntityRules::passes(const Unlock& unlock) {
  if (!unlock) showTips(unlock.row.text("desc"));
  return bool(unlock);
}
