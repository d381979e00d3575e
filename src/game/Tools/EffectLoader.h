#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/layout/Timeline.h"
#include "engine/skeleton/Skeleton.h"

/// What the catalogue knows of an effect.
struct Effect {
  enum Type { Timeline, Skeleton, Group } type = Skeleton;
  std::string file;  // the layout, or the figure without its ending
  std::string ani;   // the clip or animation to play
  bool loop = false;
  std::string path;  // names of nodes, by commas: on the way down the others at their side are hidden
  std::optional<int> zOrder;
  Vec2 offset{};                     // from the parent's anchor point, in shares of its size
  int frameStart = 0, frameEnd = 0;  // without a clip; 0 is the end
  std::vector<std::variant<std::string, Effect>> list;  // of a group
};

/// An effect on the screen, hidden until it is started. Copies stand for the same one.
struct EffectHandle {
  using EventHandler = std::function<void(const SkeletonEvent&)>;

  std::shared_ptr<const Effect> config;
  Ref<Node> node;
  Ref<::Timeline> action;
  std::vector<EffectHandle> members;  // of a group

  /// Shows and plays it from its beginning, over and over if asked or, unless said, if it is of that kind.
  EffectHandle& start(std::optional<bool> loop = {}, const EventHandler& eventHandler = {});
  EffectHandle& stop();
  void remove();
  explicit operator bool() const { return config != nullptr; }
};

/// The catalogue of decorative effects: flags, birds, riders, water, glowing icons, a pointing hand.
class EffectLoader {
 public:
  EffectLoader() { load(); }
  /// Makes an effect on a parent, or plays it on a node that is there already. Throws for an unknown name.
  EffectHandle createEffect(const std::string& name, Node* parent, Node* node = nullptr) const;
  EffectHandle createEffect(const Effect& effect, Node* parent, Node* node = nullptr) const;

  std::unordered_map<std::string, Effect> effects;

 private:
  void load();
};

namespace qel {
inline std::shared_ptr<EffectLoader> effectLoader;
}
