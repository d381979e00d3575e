#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/pub_newcard.h"

namespace qel::ui {
/// Shows on that layout a hero of the table SysHero who was won, or so many pieces of him.
void showWonHero(config::layers::pub_newcard& ui, const Row& hero, int64_t pieces = 0);

/// A hero, or pieces of one, that the player has won: `putOver(this, make<DisplayHero>(sysHeroId, "合成成功，您获得了"))`.
class DisplayHero : public Screen<PopWndTouchRemove, config::layers::pub_newcard> {
 public:
  /// A toast names him after the words in `said`; `after` may follow his name.
  explicit DisplayHero(int64_t sysHeroId, std::string said = "合成成功，您获得了", int64_t pieces = 0, std::string after = "");
  void popActionCallBack() override;

 private:
  std::string said_;
};
}  // namespace qel::ui
