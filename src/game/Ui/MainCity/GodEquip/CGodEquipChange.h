#pragma once
#include "game/Data/CGodEquipBagData.h"
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/ui/GodEquip/godEquipChange.h"

namespace qel::ui {
/// The pieces in the bag that fit a slot; a tap puts one on.
class CGodEquipChange : public Screen<SideWindow, config::ui::GodEquip::godEquipChange> {
 public:
  CGodEquipChange() : rows_(ui.infoPanel.diamList, ui.infoPanel.EquipListcell) {}
  bool DoData() override;
  void OnBtnClick(Button& sender) override;

 private:
  std::vector<data::CGodEquipBagData::Piece> pieces_;  // as shown
  Rows<config::ui::GodEquip::godEquipChange::infoPanel_t::EquipListcell_t> rows_;
};
}  // namespace qel::ui
