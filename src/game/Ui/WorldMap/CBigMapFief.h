#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WW_ALL_fiefInfo_Layer.h"

namespace qel::ui {
/// The land around a war city with its fiefs, to drag; a touch on one shows who holds it. In the player's own city his fief is
/// marked, with a button that collects what it has brought in.
class CBigMapFief : public Screen<Layer, config::ui::worldMap::WW_ALL_fiefInfo_Layer> {
 public:
  explicit CBigMapFief(int64_t cityId);
  /// Asks who holds the fiefs.
  void DoData();
  /// Brings the player's fief into the middle of the view.
  void scrollToMyFief();

 private:
  /// What the five kinds of cities have in common: their fiefs, with the ids from `first` on, and the player's mark.
  Node& spot(int64_t fiefId) const;
  void refreshUI(const Value& fiefs);
  void refreshFiefLocation();
  void openFief(int64_t fiefId, const std::string& picture);
  void collect();

  const int64_t cityId_;
  int64_t first_ = 0, last_ = 0;
  Ref<Node> panel_;
  config::parts::fiefMine mine_;
  Ref<Node> list_;  // of holders
  bool asked_ = false;
};
}  // namespace qel::ui
