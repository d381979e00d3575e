#pragma once
#include "game/Ui/SignUp/CBigMapCity.h"
#include "layouts/ui/worldMap/WW_ALL_OSList_Layer.h"

namespace qel::ui {
/// The notice of a side of a city's war, with the ways to its members, its administration and the battle.
class CWWEntrance : public Screen<PopWnd, config::ui::worldMap::WW_ALL_OSList_Layer> {
 public:
  /// `parent` is the city's window; it knows what the player may do.
  CWWEntrance(CBigMapCity& parent, int64_t cityId, int group);
  void OnBtnClick(Button& sender) override;

 private:
  const Ref<CBigMapCity> parent_;
  const int64_t cityId_;
  const int group_;
};
}  // namespace qel::ui
