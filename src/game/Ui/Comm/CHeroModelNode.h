#pragma once
#include <string>

#include "engine/Node.h"
#include "game/Tools/Table.h"

class Skeleton;

namespace qel::ui {
/// A hero as a moving figure; its position is where his feet stand. Poses: 1 faces right, 2 left.
class CHeroModelNode : public Node {
 public:
  using Made = std::unique_ptr<CHeroModelNode>;
  static constexpr float kScale = 0.6f;
  /// One of the player's heroes. Here and below, a common soldier stands in for one that there isn't.
  static Made create(int64_t heroId, float scale = kScale, int pose = 1);
  /// A hero by his kind, a model by its name, the figure of a player's portrait, or any of a few.
  static Made createWithEntId(int64_t sysHeroId, float scale = kScale, int pose = 1);
  static Made createWithAtlas(const std::string& model, float scale = kScale, int pose = 1);
  static Made createWithIcon(const Key& icon, float scale = kScale, int pose = 1);
  static Made createWithRandom(float scale = kScale, int pose = 1);

  /// Shows the figure of that file.
  CHeroModelNode(const std::string& json, float scale, int pose);
  void stand(int pose = 1);
  void walk();
  const Ref<Skeleton>& skeleton() const { return skeleton_; }

 private:
  Ref<Skeleton> skeleton_;
};
}  // namespace qel::ui
