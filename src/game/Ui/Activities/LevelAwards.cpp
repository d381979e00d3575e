#include "game/Ui/Activities/LevelAwards.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CKingLvData.h"
#include "game/Data/CTowerActData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/PresentGiftActivities.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart joined([] {
  PresentGiftActivities::tabs().push_back(
      {2, "等级礼包", [] { return runs(Logic->levelAwardStatus, -1); }, [] { return Logic->levelAwardStatus == 1; }, page<KingLvPanels>});
});

std::vector<AwardPage::Step> KingLvPanels::steps(int) const {
  const int64_t level = KingData->BaseInfoData->usrLv;
  std::vector<Step> steps;
  for (auto row : Tools->takeConfig("config/Data/main/levelaward"))
    steps.push_back({row.num("Id"), row["Id"].toText() + "级奖励", awardsOf(row.num("dropEntId")),
                     stateOf(KingData->KingLvData->gainLevel.has(row.num("Id")), level >= row.num("Id"))});
  return steps;
}

void KingLvPanels::showTop() { fact(1, "君主等级", KingData->BaseInfoData->usrLv); }

void KingLvPanels::settle() {
  if (!waits()) Logic->levelAwardStatus = 0;
}

void KingLvPanels::go() { goOnTo(window_, "Risk"); }

std::vector<AwardPage::Step> ToweFloorPanels::steps(int) const {
  const int64_t floor = KingData->BaseInfoData->towerStageId;
  std::vector<Step> steps;
  for (auto row : Tools->takeConfig("config/Data/main/towerstageaward"))
    steps.push_back({row.num("Id"), row["Id"].toText() + "层奖励", awardsOf(row.num("dropEntId")),
                     stateOf(KingData->TowerActData->gainStageId.has(row.num("Id")), floor >= row.num("Id"))});
  return steps;
}

void ToweFloorPanels::showTop() {
  fact(1, "最高层数", KingData->BaseInfoData->towerStageId);
  showEnd(endOfWeek(KingData->BaseInfoData->createDttm));
}

void ToweFloorPanels::settle() {
  if (!waits()) Logic->towerLevelStatus = 0;
}

void ToweFloorPanels::go() { goOnTo(window_, "TowerLayer"); }
}  // namespace qel::ui
