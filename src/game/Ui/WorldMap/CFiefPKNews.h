#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WW_ALL_FiefPKnews_Layer.h"

namespace qel::ui {
/// The battles for the player's fiefs, each to be watched again.
class CFiefPKNews : public Screen<PopWnd, config::ui::worldMap::WW_ALL_FiefPKnews_Layer> {
 public:
  CFiefPKNews();

 private:
  void refreshUI(const Value& reports);
  void createItem(const Value& report);
};
}  // namespace qel::ui
