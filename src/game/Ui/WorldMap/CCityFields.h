#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WorldWar_fiefList_Layer.h"

namespace qel::ui {
/// The fiefs of a war city as rows by their grade; a flag marks the player's own.
class CCityFields : public Screen<PopWndTouchRemove, config::ui::worldMap::WorldWar_fiefList_Layer> {
 public:
  explicit CCityFields(int64_t cityId);

  /// The rows in which a city's fiefs stand: one, two, then four each, the last one alone.
  static std::vector<std::vector<int64_t>> classify(const std::vector<int64_t>& fiefIds);

 private:
  void refresh(const Value& reply);
  void updateMyFiefTag();
  void onFiefClick(int64_t fiefId);

  const int64_t cityId_;
  std::vector<std::pair<int64_t, Ref<Node>>> marks_;  // by fief
};
}  // namespace qel::ui
