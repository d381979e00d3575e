#pragma once
#include "game/Data/CCityWarData.h"
#include "game/Data/CCombatResData.h"
#include "game/Data/CGVGMsgDespatcher.h"
#include "game/Data/CGVGWarRecordResData.h"
#include "game/Data/CRiskData.h"
#include "game/Data/CTroopInfoData.h"

namespace data {
/// The country war that the player entered: its state while it runs, or its result. Which of them is `parsed` tells.
struct CGVGWarData {
  std::shared_ptr<CCityWarData> CityWar = std::make_shared<CCityWarData>();
  std::shared_ptr<CGVGWarRecordResData> WarRecordRes = std::make_shared<CGVGWarRecordResData>();
};

/// Everything about fighting: the troop, the combat to be replayed, the campaign, the country war.
struct CWarData {
  std::shared_ptr<CCombatResData> CombatResData = std::make_shared<CCombatResData>();
  std::shared_ptr<CTroopInfoData> TroopInfoData = std::make_shared<CTroopInfoData>();
  std::shared_ptr<CRiskData> RiskData = std::make_shared<CRiskData>();
  CGVGWarData GVGWarData;
  std::shared_ptr<CGVGMsgDespatcher> GVGMsgDespather = std::make_shared<CGVGMsgDespatcher>();
};
}  // namespace data

namespace qel {
inline std::shared_ptr<data::CWarData> WarData;
}
