#pragma once
#include "game/Data/GuildRecords.h"
#include "game/Tools/Table.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/UiBase/Rows.h"

namespace qel::ui {
/// The guild's technologies: members donate to them, officers raise those that are full.
class GuildTechTab : public GuildTab {
 public:
  using Panel = decltype(CGuildInfoLayer::Panels::Union_skill_Panel);
  GuildTechTab(CGuildInfoLayer& guild, const Panel& ui);
  void open() override { guild_.ask("GetGuildTechList"); }

 private:
  using Cell = decltype(Panel::skillListViewcell);
  void refresh(const Value& reply);
  void fill(Cell& row, const Row& kind, const data::GuildTechInfo& tech);
  void showRaise(const Cell& row, const data::GuildTechInfo& tech);
  void raise(Button& button, int64_t entId, int64_t cost);

  const Panel ui;
  Rows<Cell> rows_;
  int64_t construction_ = 0;  // what the guild has
};
}  // namespace qel::ui
