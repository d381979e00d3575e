#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/pub_newcard.h"

namespace qel::ui {
/// Shows on that layout a hero of the table SysHero who was won, or so many pieces of him.
void showWonHero(config::layers::pub_newcard& ui, const Row& hero, int64_t pieces = 0);
/// Says who it is, as his card doesn't: "您获得了橙将：吕布", after other words.
void tellWonHero(const Row& hero, const std::string& before = "");

/// A hero, or pieces of one, that the player has won: `putOver(this, make<DisplayHero>(sysHeroId))`.
class DisplayHero : public Screen<PopWndTouchRemove, config::layers::pub_newcard> {
 public:
  explicit DisplayHero(int64_t sysHeroId, int64_t pieces = 0);
};
}  // namespace qel::ui
