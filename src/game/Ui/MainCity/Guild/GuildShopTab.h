#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"

namespace qel::ui {
/// What members may buy with what they have given to the guild.
class GuildShopTab : public GuildTab {
 public:
  using Panel = decltype(CGuildInfoLayer::Panels::Union_shop_Panel);
  GuildShopTab(CGuildInfoLayer& guild, const Panel& ui);
  void open() override { guild_.ask("GetGuildShop"); }

 private:
  using Cell = decltype(Panel::shopListViewcell);
  void refresh(const Value& reply);
  void buy(const Cell& cell, const Row& good, const std::string& name);
  const Panel ui;
  std::vector<std::pair<Cell, int64_t>> goods_;  // with their prices
};
}  // namespace qel::ui
