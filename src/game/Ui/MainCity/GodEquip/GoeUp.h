#pragma once
#include <set>

#include "game/Data/CGodEquipBagData.h"
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/ui/GodEquip/godEquip_uplevel.h"

namespace qel::ui {
/// Feeds a worn piece with others of its slot and with charts. Each message about pieces or bag drops the choice.
class GoeUp : public Screen<SideWindow, config::ui::GodEquip::godEquip_uplevel> {
 public:
  GoeUp() : rows_(ui.infoPanel.materialList, ui.infoPanel.materialListcell) {}
  bool DoData() override;
  void OnBtnClick(Button& sender) override;

  // For the keypad
  std::string getInputTextField() const { return std::to_string(itemUse); }
  void setInputTextField(std::optional<int64_t> number);

 private:
  void showFeed();
  void feed(Button& button);

  std::vector<data::CGodEquipBagData::Piece> pieces_;  // as shown
  std::set<int64_t> chosen_;                           // their ids
  Row chart;                                           // of the slot, in armpiecespecial
  int64_t itemNum = 0, itemUse = 0, coinCost = 0;
  Rows<config::parts::godPiece> rows_;
};
}  // namespace qel::ui
