#pragma once
#include "game/Data/CData.h"

namespace data {
/// One building of the player's city. Each fill sends "BuildingRefresh" with its kind, the academy "onTechChanged" too.
struct CBuildingData : Record<CBuildingData> {
  INTS(casBuiId, casId, buiEntId, level, posNo, autoBuild)
  INTS(finishTime, casBuilderId)  // absent unless an upgrade runs
  void init() override { forget(); }
  void onParsed(int msgId) override;
};

/// The buildings of the player's city. A fill sends "BuildingRefresh" without data after those of the buildings.
struct CBuildingsData : Record<CBuildingsData> {
  Keyed<CBuildingData> buiList{this, "buiList", "casBuiId"};
  /// The same by kind.
  std::vector<std::shared_ptr<CBuildingData>> buildingOrder;

  CBuildingsData() { announces({10030, 10034}); }
  void onParsed(int msgId) override;
};
}  // namespace data
