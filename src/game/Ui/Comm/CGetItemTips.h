#pragma once
#include <optional>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/getItem.h"

namespace qel::ui {
/// Announces what the player gained: a line each slides in from the right, rests and leaves upwards. Lines stack.
class CGetItemTips : public Screen<Layer, config::ui::common::getItem> {
 public:
  struct Gain {
    std::string icon, name;
    std::optional<int64_t> count;
  };
  /// For entries of the bag: {entId, itemCount} and perhaps a `name` of their own.
  static void createWithTreasury(const Value& entries);
  /// For pieces of god equipment: {entId, count}.
  static void createWithArmpiece(const Value& entries);
  /// Stacks a line for each below those on screen, which make room.
  static void createTips(const std::vector<Gain>& gains);
  /// One line at that position, counted from the top; it starts after 0.3 seconds times `delay`. An action for its panel
  /// takes the place of its way over the screen and of its end.
  static Ref<CGetItemTips> create(const Gain& gain, int pos, float delay, std::optional<Action> action = {});
  /// The lines on screen, the oldest first.
  static const std::vector<Ref<CGetItemTips>>& tips() { return tips_; }

  CGetItemTips(const Gain& gain, int pos, float delay, std::optional<Action> action);
  int pos() const { return pos_; }
  void onCleanup() override;

 private:
  Action defaultAction(float delay);
  void shiftUp(int lines);
  float step() const { return ui.bkgPanel->size().h + 2; }
  static inline std::vector<Ref<CGetItemTips>> tips_;
  int pos_;
};
}  // namespace qel::ui
