#pragma once
#include <set>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/selectArmy.h"

namespace qel::ui::gov {
/// Chooses which of the country's armies a guild gets.
class CAddArmy : public Screen<PopWndTouchRemove, config::ui::gov::selectArmy> {
 public:
  /// Gets the ids of the chosen armies, in the order of the country's list.
  using Chosen = std::function<void(const std::vector<int64_t>& armies)>;
  /// `held` are those that the guild has already.
  CAddArmy(const std::vector<int64_t>& held, Chosen chosen);
  void OnBtnClick(Button& sender) override;

 private:
  std::set<int64_t> selected_;
  const Chosen chosen_;
};
}  // namespace qel::ui::gov
