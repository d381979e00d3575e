#pragma once
#include "game/Ui/MainCity/Guild/NameAndFlag.h"
#include "layouts/ui/Guild/Union_NoUnion_Layer.h"

namespace qel::ui {
class AskForGuildLayer;

/// The page on which a guild is founded.
class CreateGuild {
 public:
  using Panel = decltype(config::ui::Guild::Union_NoUnion_Layer::bkgPanel.Build_Panel);
  CreateGuild(AskForGuildLayer& screen, const Panel& ui);
  /// Tells what it costs, in red if the player hasn't got that.
  void checkCost();

 private:
  void createGuild();
  AskForGuildLayer& screen_;
  const Panel ui;
  GuildName name_;
  GuildFlag flag_;
  const int64_t cost_;
  bool cashEnough_ = false;
};
}  // namespace qel::ui
