/*
 * Announces refilled buildings: each entry by its own kind first, then the whole list once it has
 * been sorted by kind.
 */
#include "game/Data/CBuildingsData.h"

#include "game/Tools/UserEventManager.h"
#include "game/config/EntityName.h"

namespace data {
void CBuildingData::onParsed(int) {
  const bool academy = buiEntId == qel::config::EntityName::shuyuan;
  qel::eventManager->sendEvent("BuildingRefresh", buiEntId.value());
  if (academy) qel::eventManager->sendEvent("onTechChanged");
}

void CBuildingsData::onParsed(int) {
  buildingOrder = buiList.list();
  // Stable, so buildings of one kind keep the casBuiId order that list gives.
  std::stable_sort(buildingOrder.begin(), buildingOrder.end(), [](auto& a, auto& b) { return a->buiEntId < b->buiEntId; });
  qel::eventManager->sendEvent("BuildingRefresh");
}
}  // namespace data
