#pragma once
#include <map>

#include "game/Ui/War/CGVGSoldier.h"

namespace qel::ui {
/// One side of the running war with its soldiers.
class CGVGCamp {
 public:
  CGVGCamp(std::shared_ptr<data::CWarCampData> camp, CGVGCombatMap& map) : data(std::move(camp)), map_(map) {
    for (auto& [id, unit] : data->units) soldiers[id] = std::make_unique<CGVGSoldier>(unit, map);
  }

  const std::shared_ptr<data::CWarCampData> data;
  std::map<int64_t, std::unique_ptr<CGVGSoldier>> soldiers;  // by user

  void refresh() {
    for (auto& [id, soldier] : soldiers) soldier->initRefresh();
  }
  /// Takes in who enters the war; if he was there before, as the one he is now.
  CGVGSoldier& addUnit(const Value& body) {
    const int64_t userId = body["userId"].num();
    const auto unit = std::make_shared<data::CGVGWarUnitData>();
    unit->fill(body, 0);
    static_cast<std::map<int64_t, std::shared_ptr<data::CGVGWarUnitData>>&>(data->units)[userId] = unit;
    auto& soldier = soldiers[userId] = std::make_unique<CGVGSoldier>(unit, map_);
    soldier->initRefresh();
    return *soldier;
  }
  void deleteSoldier(int64_t userId) {
    data->units.erase(userId);
    soldiers.erase(userId);
  }
  CGVGSoldier* getSoldierByUserid(int64_t userId) const {
    const auto soldier = soldiers.find(userId);
    return soldier == soldiers.end() ? nullptr : soldier->second.get();
  }

 private:
  CGVGCombatMap& map_;
};
}  // namespace qel::ui
