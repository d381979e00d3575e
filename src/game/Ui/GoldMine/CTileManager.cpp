/*
 * Builds a map from points to what stands on them, in two layers: data_ holds the present state,
 * underFixedData_ the collection points and granary parts that a base may cover. Lookups try them
 * in that order, so erasing a base from data_ uncovers the part beneath it.
 */
#include "game/Ui/GoldMine/CTileManager.h"

namespace qel::ui {
using namespace GOLD::TILE_TYPE;

void CTileManager::initData(const data::CGoldWarData& record) {
  for (auto& [goldId, mine] : record.goldPoints) {
    for (int64_t point : mine->pointIds) data_[point] = {point, MINE, goldId};
    for (auto& [point, _] : mine->points) data_[point] = underFixedData_[point] = {point, COLLECT, goldId, point};
  }
  for (auto* granary : {&record.foodP1, &record.foodP2}) {
    for (int64_t point : (*granary)->pointIds) data_[point] = {point, FOOD, (*granary)->countryId};
    for (auto& [point, part] : (*granary)->pList) {
      const int type = part->type == 1 ? FOOD_WALL : part->type == 2 ? FOOD_EMPTY : part->type == 3 ? FOOD_ARROW_TOWER : EMPTY;
      data_[point] = underFixedData_[point] = {point, type, (*granary)->countryId};
    }
  }
  // Bases go into data_ only, after the fixed parts, so each hides what lies below without losing
  // it.
  for (auto& [userId, user] : record.goldUsers) setDataPLayer(user->pointId, userId);
  for (auto& [point, _] : record.buffPoints) data_[point] = {point, BUFF, point};
}

CTileData CTileManager::getTileData(int64_t pointId) const {
  for (auto* known : {&data_, &underFixedData_})
    if (const auto found = known->find(pointId); found != known->end()) return found->second;
  return {};
}

void CTileManager::setDataPLayer(int64_t pointId, int64_t userId) {
  // A user whose pointId is 0 has no base on the map and gets no entry.
  if (pointId) data_[pointId] = {pointId, PLAYER_BASE, userId};
}
}  // namespace qel::ui
