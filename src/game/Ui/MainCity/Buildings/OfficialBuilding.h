#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/official_building.h"

namespace qel::ui {
/// Buys copper or wood until the stores hold a chosen share of what they can.
class OfficialBuilding : public Screen<HideMainUIPopWnd, config::layers::official_building> {
 public:
  OfficialBuilding();
  void OnBtnClick(Button& sender) override;

 private:
  enum Type { Copper = 2, Wood = 3 };  // as the server and the prices number them
  struct Stock;
  static Stock stockOf(Type type);
  /// How full the store of the selected resource is, in percent.
  int fill() const;
  void refresh();
  void refreshBuying();
  void select(Type type);
  void close();
  void buy();

  Type type_ = Copper;
  int target_ = 0;  // percent, 0 for none
};
}  // namespace qel::ui
