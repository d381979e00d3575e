#pragma once
#include "game/Tools/Hook.h"
#include "game/Ui/GoldMine/CTileManager.h"
#include "game/Tools/Levels.h"
#include "game/Ui/UiBase/Windows.h"

/// The windows that a tap on the contest's map opens, and where they lie. Each window sets its function from its own file.
namespace qel::ui::goldWindows {
/// The layer of the gold-mine scene, whose children all windows of the contest are; empty in other scenes.
inline Ref<Layer> layer;
/// Adds a window to it, unless one of that class is open.
template <class T, class... Args> void open(Args&&... args) {
  if (layer && !opened<T>(*layer)) layer->add(::make<T>(std::forward<Args>(args)...), Level::Window);
}
/// Puts a panel of a window's layout at a place of the screen, or as near as the screen's edges let it; to be called once it is filled.
void placeAt(Node& panel, Vec2 at);
/// The same for a touched place, further in near the edges.
void besideTouch(Node& panel, Vec2 touch);

/// About a mine, a charm, a granary or empty ground; in place of the one that is open.
inline Hook<void(Vec2 touch, const CTileData& tile)> tile{"GoldenInfoLayer"};
/// About a player's base.
inline Hook<void(int64_t userId)> house{"CGoldenHouseInfoLayer"};
/// About a brigand's camp.
inline Hook<void(int64_t userId)> thief{"CGoldThiefInfoLayer"};
/// About a country's army.
inline Hook<void(int64_t userId)> countryArmy{"CGoldCountryInfoLayer"};
/// Asks which army is to march there.
inline Hook<void(const CTileData& target)> selectArmy{"CSelectArmyLayer"};
}  // namespace qel::ui::goldWindows
