#pragma once
#include "game/Ui/MainCity/Hero/HeroFates.h"
#include "game/Ui/MainCity/Hero/HeroTab.h"
#include "game/Ui/UiBase/Rows.h"

namespace qel::ui {
/// A hero's fates, who takes part in them, and which of them hold for the saved troop.
class FateTab : public HeroTab {
 public:
  FateTab(CHeroInfo& hub, const config::parts::rightPanel_group& ui) : HeroTab(hub), rows_(ui.groupListView, ui.groupListView_cell) {}
  void refresh(const data::CHeroInfo& hero) override;

 private:
  Rows<FateRow> rows_;
};
}  // namespace qel::ui
