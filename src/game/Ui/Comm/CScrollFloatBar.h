#pragma once
#include "engine/Node.h"
#include "engine/Value.h"
#include "layouts/layers/broadcast_Node.h"

namespace qel::ui {
/// The broadcast bar: lines with markup run from right to left through a strip near the top of the running scene. There is one
/// at most; it ends with its last line or with its scene. A line is {`words`, `type`}: "normal" for a notice, "post" for a
/// player's announcement, which opens a scroll with fireworks.
class CScrollFloatBar : public Node {
 public:
  /// Adds a line to the strip of the running scene, which is made if need be.
  static void tryJoin(const Value& line);
  /// Whether the strip runs on unseen, also one that begins later.
  static void setOutOfSight(bool on);
  /// The strip there is, or nothing.
  static const Ref<CScrollFloatBar>& inst() { return inst_; }

  explicit CScrollFloatBar(const Value& first);
  void join(const Value& line);

 private:
  void announce();
  /// Opens the scroll a little further, with a roller at each end.
  void openTo(float width);
  void firework(const char* animation, float share);
  void scroll();
  void step();

  static inline Ref<CScrollFloatBar> inst_;
  static inline bool outOfSight_ = false;
  config::layers::broadcast_Node ui_;
  Ref<Node> belt_;        // carries the lines to the left
  float end_;             // of what is on the belt
  const bool announces_;  // made for an announcement
  bool scrolls_ = false;
};
}  // namespace qel::ui
