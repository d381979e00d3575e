/*
 * Fills the six global pointers with new objects, and lets a caller hold on to those that were
 * there before.
 */
#include "game/Data/Roots.h"

#include "game/Data/CGoldWarData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CTrainningData.h"
#include "game/Data/CWarData.h"
#include "game/Data/CWorldMapData.h"

namespace data {
void makeRoots() {
  qel::KingData = std::make_shared<CKingData>();
  qel::ModelData = std::make_shared<CModelData>();
  qel::TrainningData = std::make_shared<CTrainningData>();
  qel::WarData = std::make_shared<CWarData>();
  qel::WorldMapData = std::make_shared<CWorldMapData>();
  qel::GoldMineWarData = std::make_shared<CGoldWarData>();
}

// Takes a share in each object, so one replaced by makeRoots() lives at least until this holder
// goes.
HeldRoots::HeldRoots() : roots_{qel::KingData, qel::ModelData, qel::TrainningData, qel::WarData, qel::WorldMapData, qel::GoldMineWarData} {}
}  // namespace data
