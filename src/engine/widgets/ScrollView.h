#pragma once
#include <functional>

#include "engine/widgets/Panel.h"

enum class ScrollEvent { Scrolling, Top, Bottom, Left, Right };

/// A panel that is a window onto something larger, which a finger drags. What scrolls lies in `inner`; look-ups by name see through it.
class ScrollView : public Panel {
 public:
  enum class Direction : uint8_t { Vertical, Horizontal, Both };
  explicit ScrollView(Direction direction = Direction::Vertical);
  Direction direction() const { return direction_; }
  virtual void setDirection(Direction direction);
  /// Holds what scrolls. Stands as a column or row, or freely when it scrolls both ways, and is as large as its content.
  Node& inner();
  /// Whether it may be dragged beyond its ends and springs back.
  void setBounce(bool on) { bounce_ = on; }
  /// Whether a finger can scroll it.
  void setDraggable(bool on) { draggable_ = on; }

  /// How far it has scrolled from its upper left end, to the right and down.
  Vec2 offset() const { return offset_; }
  /// How far it can scroll.
  Vec2 reach();
  /// The same as shares of the whole way, 0 to 100; 0 where there is nothing to scroll.
  Vec2 percent();
  /// Goes there at once, or in that time, slowing down at the end if eased.
  void jumpTo(Vec2 percent);
  void scrollTo(Vec2 percent, float seconds, bool eased = true);
  /// The same for a view that scrolls one way.
  void jumpTo(float percent) { jumpTo(Vec2{percent, percent}); }
  void scrollTo(float percent, float seconds, bool eased = true) { scrollTo(Vec2{percent, percent}, seconds, eased); }
  /// Called for every movement, then with each end it arrived at. A jump that moves nothing calls nothing.
  void setScrollHandler(std::function<void(ScrollEvent)> handler) { handler_ = std::move(handler); }

  bool onTouch(TouchPhase phase, const Touch& touch) override;
  bool onWheel(float notches) override;
  void tick(float seconds) override;
  void onLayout() override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<ScrollView>(direction_); }
  void copyLooks(const Node& from) override;
  /// Where a view that was let go comes to rest, given where it would glide to.
  virtual Vec2 restingPlace(Vec2 offset) { return offset; }
  /// Moves what scrolls, and what it is on its way to, without telling anybody.
  void shift(Vec2 by);
  void stop(Vec2 offset);
  void glideTo(Vec2 offset, float seconds, bool eased);
  void goTo(Vec2 offset);

 private:
  enum class Motion : uint8_t { None, Drag, Glide, Timed };
  Vec2 clamped(Vec2 offset);
  Vec2 atPercent(Vec2 percent);
  void moveTo(Vec2 offset);
  void settleAt(Vec2 offset);
  void grab();
  void follow(const Touch& touch);
  void place();
  void hideWhatIsOut();
  int ends(Vec2 offset);

  Direction direction_;
  bool bounce_ = true, draggable_ = true, eased_ = false;
  Motion motion_ = Motion::None;
  int finger_ = 0, ends_ = 0;  // ends: bits of the ScrollEvents of the ends it stands at
  Vec2 offset_, speed_, lastTick_, from_, to_;
  float time_ = 0, duration_ = 0;
  Ref<Node> inner_;
  std::function<void(ScrollEvent)> handler_;
};
