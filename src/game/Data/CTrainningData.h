/*
 * Groups the tavern and the blacksmith under one root that builds both records, while the global
 * pointer to it starts empty until assigned.
 */
#pragma once
#include "game/Data/CWineHouseData.h"

namespace data {
struct CBlacksmithData : Record<CBlacksmithData> {
  TEXTS(name)
  CBlacksmithData() { name = "青龙刀"; }
};

/// The tavern and the blacksmith.
struct CTrainningData {
  std::shared_ptr<CWineHouseData> WineHouseData = std::make_shared<CWineHouseData>();
  std::shared_ptr<CBlacksmithData> BlacksmithData = std::make_shared<CBlacksmithData>();
};
}  // namespace data

namespace qel {
inline std::shared_ptr<data::CTrainningData> TrainningData;
}
