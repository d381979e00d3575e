#pragma once
#include <optional>

#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// A screen that can bring a place of its map into view.
class MapScreen {
 public:
  virtual void bringIntoView(const Node& place) = 0;

 protected:
  ~MapScreen() = default;
};

/// Moves the city's map with the fingers on it: one drags it, two zoom it, a flick lets it glide.
class CityMap {
 public:
  /// The owner's fingers that nothing else takes move the map.
  CityMap(Layer& owner, const Ref<Node>& map);
  ~CityMap() { updater->remove(glide_); }
  /// Back to the middle, no larger than it must be.
  void reset();
  /// Glides there if a place on the map lies at the edge of the screen or beyond.
  void show(const Node& place);
  /// After a change of the window's size it may show what lies beside the map.
  void keepInBounds();
  /// A finger was put down, or lifted.
  std::function<void()> onBegan, onEnded;

 private:
  void drag(Vec2 step);
  void pinch(Vec2 first, Vec2 second);
  void glide();
  /// The smallest scale at which the map covers the screen; 1 where it does so anyway.
  float least() const;
  /// The place nearest to that one at which the map still fills the screen; its middle if it can't.
  Vec2 bounded(Vec2 middle) const;

  Ref<Node> map_;
  bool pinchStarts_ = true;
  float distance_ = 0;  // of the fingers at the last reading
  Vec2 offset_;         // from the map to the middle between them
  std::optional<Vec2> lastMove;
  Ticker glide_;
};
}  // namespace qel::ui
