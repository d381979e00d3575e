#pragma once
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/UiBase/Rows.h"

namespace qel::ui {
/// What the country has given to the guild, and what the guild pays to its members by their posts.
class GuildPaymentTab : public GuildTab {
 public:
  using Panel = decltype(CGuildInfoLayer::Panels::Union_payment_Panel);
  GuildPaymentTab(CGuildInfoLayer& guild, const Panel& ui);
  void open() override { guild_.ask("GetAllocateGuildView"); }

 private:
  void refresh(const Value& reply);
  void refreshPosts();
  Panel ui;
  Rows<decltype(Panel::armyPanel.armyListViewcell)> armies_;
};
}  // namespace qel::ui
