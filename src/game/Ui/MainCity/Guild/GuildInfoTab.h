#pragma once
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/MainCity/Guild/GuildMembers.h"

namespace qel::ui {
/// The guild itself, the player's part in it, its notice, and beside that the list of members.
class GuildInfoTab : public GuildTab {
 public:
  using Panel = decltype(CGuildInfoLayer::Panels::Union_info_Panel);
  GuildInfoTab(CGuildInfoLayer& guild, const Panel& ui);
  void open() override;

 private:
  void show(bool members);
  void refresh();
  void refreshLevelUp(const Value& guild);
  void refreshNotice(const Value& tips);
  void refreshRedPoint();
  void toQuit();
  void showGroups();

  const Panel ui;
  GuildMembers members_;
  Value qqGroupInfo_;  // the chat groups of the game and of the guild
};
}  // namespace qel::ui
