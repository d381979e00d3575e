#pragma once
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/UiBase/PagedList.h"

namespace qel::ui {
/// What has happened in the guild.
class GuildDiaryTab : public GuildTab {
 public:
  using Panel = decltype(CGuildInfoLayer::Panels::Union_diary_Panel);
  GuildDiaryTab(CGuildInfoLayer& guild, const Panel& ui);
  void open() override;

 private:
  const Panel ui;
  PagedList pages_;
};
}  // namespace qel::ui
