#pragma once
#include "game/Ui/Comm/SideWindows.h"
#include "layouts/ui/GodEquip/godEquip_bagPiece_Layer.h"
#include "layouts/ui/GodEquip/godEquip_pieceInfo_Layer.h"

namespace qel::ui {
/// A piece of god equipment that a hero wears.
class CGodEquipInfo : public Screen<SideWindow, config::ui::GodEquip::godEquip_pieceInfo_Layer> {
 public:
  bool DoData() override;
  void OnBtnClick(Button& sender) override;
  /// Shows what so much experience would make of it.
  void refreshAdding(int64_t exp);
  /// What the hero wears in the slot of those windows, or nothing.
  static std::shared_ptr<data::CArmPieceInfo> worn(const SideWindows& windows);
};

/// A piece in the bag, to be put on a hero.
class CGodEquipBagPiece : public Screen<PopWndTouchRemove, config::ui::GodEquip::godEquip_bagPiece_Layer> {
 public:
  CGodEquipBagPiece(const data::CArmPieceInfo& piece, int64_t heroId);
  void OnBtnClick(Button& sender) override;

 private:
  const int64_t pieceId_, heroId_;
};
}  // namespace qel::ui
