#pragma once
#include "engine/Geometry.h"
#include "engine/Ref.h"

class Skeleton;

namespace qel::ui {
class CGoldMine;

/// Carries gold from a mine to the player's base, back and forth for as long as he stands there.
class CollectWorker {
 public:
  CollectWorker(int64_t basePoint, const CGoldMine& mine);
  ~CollectWorker();
  CollectWorker(const CollectWorker&) = delete;

 private:
  void walk(bool home);
  void unload();
  int64_t point_;
  Vec2 base_, mine_;
  Ref<Skeleton> figure_, unloading_;
  bool told_ = false;  // the guide, of the first way
};
}  // namespace qel::ui
