#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/GodEquip/godEquip_illustration_Layer.h"

namespace qel::ui {
/// The book of the chapters: all challengers of one, who was beaten, and what he may drop.
class CGodEquipIllus : public Screen<PopWnd, config::ui::GodEquip::godEquip_illustration_Layer> {
 public:
  CGodEquipIllus(int64_t chapter, int64_t last, const Value& beaten);
  void OnBtnClick(Button& sender) override;

 private:
  void show(int64_t chapter, const Value& beaten);
  void choose(size_t challenger);
  void turnTo(int64_t chapter);

  int64_t currPid = 0;
  const int64_t maxPid;
  std::vector<Row> allRisk;
  Rows<config::ui::GodEquip::godEquip_illustration_Layer::bkgPanel_t::Hero_ListView_cell_t> cells_;
};
}  // namespace qel::ui
