#pragma once
#include <memory>

namespace data {
/// Makes all the player's state anew: `qel::KingData`, `ModelData`, `TrainningData`, `WarData`, `WorldMapData` and
/// `GoldMineWarData`. Due at the start and whenever a session's state is cleared.
void makeRoots();

/// Keeps the present state alive for its own lifetime: a record that tells of a message may lead to new state in its place.
class HeldRoots {
 public:
  HeldRoots();

 private:
  std::shared_ptr<void> roots_[6];
};
}  // namespace data
