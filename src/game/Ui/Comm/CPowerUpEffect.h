#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/power_out.h"

namespace qel::ui {
/// The banner that counts the player's fight power up to its new value. There is one at most.
class CPowerUpEffect : public Screen<Layer, config::ui::common::power_out> {
 public:
  /// Shows it in place of the one on screen; if that one hasn't begun to count, the new one counts from where it would have.
  static Ref<CPowerUpEffect> createTips(int64_t from, int64_t to);
  /// The banner on screen, or nothing.
  static const Ref<CPowerUpEffect>& inst() { return inst_; }

  CPowerUpEffect(int64_t from, int64_t to);
  void enter() override;
  /// Rises and fades away.
  void dismiss();

 private:
  struct Digit {
    Ref<DigitLabel> label;
    int steps;
  };
  /// In the upper half, or at the lower edge while a window is open.
  void place();
  void doAction();
  void shine();
  static inline Ref<CPowerUpEffect> inst_;
  int64_t from_;
  std::vector<Digit> digits_;  // the first one on the left
  Size digit_;
  bool rolling_ = false;
};
}  // namespace qel::ui
