#pragma once
#include "game/Data/CHeroSets.h"
#include "game/Ui/Comm/TroopGrid.h"
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/formation.h"

namespace qel::ui {
/// Puts a troop together: heroes join and leave it by a tap in the list, change places by a drag, and keep their order in
/// another formation. Nothing is sent before the player is done.
class CFormation : public Screen<HideMainUILayer, config::layers::formation> {
 public:
  CFormation();
  void OnBtnClick(Button& sender) override;
  /// A tap on a hero of the list.
  void OnHeroClick(int64_t heroId);

 private:
  void DoData();
  void refreshUI();
  void refreshHeroList();
  void refreshGroup();
  void switchTroop(int step);
  void reqUpdatTroop();

  Troop troop_, saved_;
  std::vector<int64_t> formationIds;  // the player's, in order
  TroopGrid grid_;
  Rows<config::layers::formation::bkgPanel_t::bottomPanel_t::cardPanel_t::cardListViewcell_t> heroes_;
};
}  // namespace qel::ui
