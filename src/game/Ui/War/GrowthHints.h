#pragma once
#include <cstdint>
#include <vector>

namespace qel::ui {
/// A way to make the troop stronger, shown to whoever lost a fight.
struct GrowthHint {
  const char *icon, *words;
  /// Whether the player could do it right now, and for which hero.
  bool (*due)(int64_t& heroId);
  const char* tab;              // of the hero screen, "" to leave it alone
  int afterBattle, afterTower;  // where the main city goes on: an AutoSwithType
};

/// One hint as it is shown.
struct ShownHint {
  const GrowthHint* hint;
  bool due;
  int64_t heroId;
  /// Has the main city open its screen.
  void choose(bool fromTower) const;
};
/// The four hints of the moment: what can be done now comes first.
std::vector<ShownHint> growthHints();
}  // namespace qel::ui
