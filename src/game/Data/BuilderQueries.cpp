/*
 * Answers questions about the builders held in KingData: who fills a slot, who is free, what is
 * being built, and what time or price a job takes. It keeps no copy of them, so each answer
 * follows the data of the moment; `resetBuilderStatus` is the one that changes it. Slots are
 * turned into builder types first, and both kinds of fast build are priced by the same table walk.
 */
#include "game/Data/BuilderQueries.h"

#include <cmath>

#include "engine/Log.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace {
const auto& builders() { return qel::KingData->BaseInfoData->casBList; }
}  // namespace

const std::vector<int>& BuilderQueries::takeBuilderType(int slot) const {
  static const std::vector<int> types[] = {{}, {1}, {4}, {2, 0}, {3}};
  // A slot outside 1 to 4 gets the empty list, which matches no builder.
  return types[slot >= 1 && slot <= 4 ? slot : 0];
}

BuilderQueries::Builder BuilderQueries::takeBuilderInfo(int slot) const {
  auto& types = takeBuilderType(slot);
  // The order of the builders decides, not that of the types: in slot 3 a builder of type 0 that
  // comes first wins over one of type 2.
  for (auto& [id, builder] : builders())
    if (std::find(types.begin(), types.end(), builder->builderType) != types.end()) return builder;
  return nullptr;
}

BuilderQueries::Builder BuilderQueries::takeBuilderById(int64_t casBuilderId) const { return builders().get(casBuilderId); }

std::vector<BuilderQueries::Builder> BuilderQueries::takeBuilderAvailable() const {
  std::vector<Builder> idle;
  // Walked by slot and type so that the result comes in the order 1, 4, 2, 0, 3, whatever the
  // order of the list.
  for (int slot = 1; slot <= 4; slot++)
    for (int type : takeBuilderType(slot))
      for (auto& [id, builder] : builders())
        if (builder->builderType == type && checkBuilderAvailable(*builder)) idle.push_back(builder);
  return idle;
}

int64_t BuilderQueries::_takeABuilder() const {
  // Takes builders of any type, even one that no slot names; 0 means nobody is free.
  for (auto& [id, builder] : builders())
    if (checkBuilderAvailable(*builder) && !builder->working()) return id;
  return 0;
}

BuilderQueries::BuilderStatus BuilderQueries::takeBuilderStatus(int slot) const {
  auto& types = takeBuilderType(slot);
  const auto builder = takeBuilderInfo(slot);
  // An empty slot still tells its type, the first of its list: 2 for slot 3, and 0 for an unknown
  // slot.
  if (!builder) return {.type = types.empty() ? 0 : types[0]};
  BuilderStatus status{
      .type = builder->builderType,
      .casBuilderId = builder->casBuilderId,
      .state = builder->status,
      .level = builder->level,
      .rate = builder->speed,
      .expire = builder->expire,
      .name = builder->name,
      .icon = builder->icon,
      .working = builder->working()};
  if (status.working) status.building = {qel::dataCenter->takeBuildConfig(builder->buiEntId).text("buiName"), builder->buiLv, builder->finishTime};
  return status;
}

void BuilderQueries::resetBuilderStatus(int64_t casBuilderId) const {
  const auto builder = takeBuilderById(casBuilderId);
  if (!builder) return;
  // Cleared before the trigger, so that whatever it sets off finds the builder without a building.
  for (auto* field : {&builder->buiId, &builder->buiEntId, &builder->buiLv, &builder->finishTime}) field->reset();
  const auto info = qel::KingData->BaseInfoData;
  info->trigger(10024);
}

int64_t BuilderQueries::takeBuildUpgradeTime(int64_t entId, int64_t level, int64_t casBuilderId) const {
  const auto builder = takeBuilderById(casBuilderId);
  // Never 0, since it is divided by below.
  const int64_t speed = builder && builder->speed ? int64_t(builder->speed) : 1;
  for (auto& cost : qel::dataCenter->takeEntityConsumeConfig(entId, level))
    if (cost.num("needEntId") == qel::config::EntityName::shijian) return std::max<int64_t>(5, cost.num("needEntNum") * 10 / speed);
  return 0;
}

int64_t BuilderQueries::takeBuildingFastBuildCoast(double seconds, int64_t casBuilderId) const {
  const auto builder = takeBuilderById(casBuilderId);
  // Turns the builder's time back into the work behind it, so that speed doesn't make it cheaper:
  // 400 at speed 15 is 600 again. Without a builder or a speed, the time is priced as it is.
  if (builder && builder->speed.given()) seconds = std::floor(seconds / 10 * double(builder->speed));
  else cclog("error: not builderId");
  return fastBuildCost(1, seconds);
}

int64_t BuilderQueries::fastBuildCost(int kind, double seconds) {
  if (seconds <= 0) return 0;
  double fromTime = 0, fromCost = 0, cost = 0;
  // Rows of a kind must come with rising times, as each is the upper end of a stretch that starts
  // at the one before, the first at 0.
  for (auto row : Tables().requireConfig("config/Data/FastBuildConsume")) {
    if (row.num("type") != kind) continue;
    const double time = row.real("point"), price = row.real("cashNum");
    // Between 60 for 10 and 120 for 20, a time of 90 costs 10 + 1 + 10 * 30 / 60 = 16.
    if (seconds < time) return int64_t(std::max(2.0, fromCost + 1 + (price - fromCost) * (seconds - fromTime) / (time - fromTime)));
    fromTime = time;
    fromCost = price;
  }
  // From the last row on, the price grows in proportion: if that is 120 for 20, a time of 240
  // costs 41. With no row of the kind, the least price of 2 remains.
  if (fromTime > 0) cost = fromCost * seconds / fromTime + 1;
  return int64_t(std::max(2.0, cost));
}

int64_t BuilderQueries::takeTechFastBuildCoast(double seconds) const { return fastBuildCost(2, seconds); }
