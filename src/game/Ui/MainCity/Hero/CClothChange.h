#pragma once
#include "game/Data/CBagData.h"
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/layers/ClothChange.h"

namespace qel::ui {
/// The equipment in the bag that a hero can wear in one of his slots; a tap puts a piece on.
class CClothChange : public Screen<SideWindow, config::layers::ClothChange> {
 public:
  CClothChange();
  bool DoData() override;
  void OnBtnClick(Button& sender) override;

 private:
  data::CBagData::Items list_;  // as shown
  Rows<config::layers::ClothChange::infoPanel_t::clothListcell_t> rows_;
};
}  // namespace qel::ui
