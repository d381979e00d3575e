#pragma once
#include <set>

#include "game/Data/CGovData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/addUnion.h"

namespace qel::ui {
/// Lets the player choose one of the guilds of his country.
class CAddUnion : public Screen<PopWndTouchRemove, config::ui::gov::addUnion> {
 public:
  using Chosen = std::function<void(const data::CGuildInfo& guild)>;
  /// Leaves out the guilds of `without`.
  explicit CAddUnion(Chosen chosen, std::set<int64_t> without = {});

 private:
  void refresh();
  const Chosen chosen_;
  const std::set<int64_t> without_;
};
}  // namespace qel::ui
