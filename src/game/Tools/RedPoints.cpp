/*
 * Answers from the player's current data on each call and keeps nothing.
 */
#include "game/Tools/RedPoints.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CUserTechList.h"

bool RedPoints::checkEquipFragment() {
  const auto fragments = qel::dataCenter->takeFragmentList();  // those that are enough come first
  // Thanks to that order, checking the first is enough.
  return !fragments.empty() && fragments[0]->itemCount >= fragments[0]->config->compose.num("num");
}

bool RedPoints::checkSchoolTech() {
  auto& center = *qel::dataCenter;
  const auto techs = center.takeSchoolTechList();
  return std::any_of(techs.begin(), techs.end(), [&](Row tech) {
    const auto entId = tech.num("entId");
    const auto held = qel::KingData->TechList->utList.get(entId);
    // A technology not yet held counts as level 0, so level 1 is checked; one at level 3 needs the
    // limits of level 4 and its finishTime passed.
    const auto level = held ? int64_t(held->level) : 0;
    return level < tech.num("maxLevel") && center.checkEntityLimitCanDo(center.takeEntityLimitConfig(entId, level + 1)) &&
           (!held || qel::Tools->getTime() >= held->finishTime);
  });
}
