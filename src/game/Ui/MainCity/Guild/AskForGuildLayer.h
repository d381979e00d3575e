#pragma once
#include "game/Ui/MainCity/Guild/CreateGuild.h"
#include "game/Ui/MainCity/Guild/GuildChoice.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// For a player without a guild: he founds one, looks for one, or reads who invites him.
class AskForGuildLayer : public Screen<HideMainUIPopWnd, config::ui::Guild::Union_NoUnion_Layer> {
 public:
  AskForGuildLayer();
  void enter() override;
  void OnBtnClick(Button& sender) override;
  /// He belongs to a guild now: its screen takes the place of this one.
  void turnToGuildLayer();

 private:
  enum Page { Build, Join, Invited };
  void changePage(Page page);
  void search();
  void changeBatch();

  CreateGuild create_;
  GuildChoice join_, invited_;
};
}  // namespace qel::ui
