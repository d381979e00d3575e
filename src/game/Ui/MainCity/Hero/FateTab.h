#pragma once
#include "game/Ui/MainCity/Hero/HeroTab.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/parts/rightPanel_group.h"

namespace qel::ui {
/// A hero's fates, who takes part in them, and which of them hold for the saved troop.
class FateTab : public HeroTab {
 public:
  FateTab(CHeroInfo& hub, const config::parts::rightPanel_group& ui) : HeroTab(hub), rows_(ui.groupListView, ui.groupListView_cell) {}
  void refresh(const data::CHeroInfo& hero) override;

 private:
  using FateRow = config::parts::rightPanel_group::groupListView_cell_t;
  void refreshFateGroup(FateRow& row, const Row& fate, bool active);
  void refreshGroupInfo(FateRow& row, const Row& fate, const data::CHeroInfo& hero);
  Rows<FateRow> rows_;
};
}  // namespace qel::ui
