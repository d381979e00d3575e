#pragma once
#include "game/Data/GuildRecords.h"
#include "game/Ui/UiBase/PagedList.h"
#include "layouts/parts/guildChoice.h"

namespace qel::ui {
class AskForGuildLayer;

/// Guilds to choose from, with what the chosen one says about itself and what the player can answer it.
class GuildChoice {
 public:
  /// The request that fills the list, and the field of its reply with the guilds. Only `paged` ones go on at the bottom.
  GuildChoice(AskForGuildLayer& screen, const config::parts::guildChoice& ui, const std::string& request, const std::string& rows, bool paged);
  /// Fills the list anew.
  void open();
  /// Ends all rows.
  void clear();
  /// Shows the guilds of another answer.
  void show(const Value& guilds);

 private:
  void add(size_t at, const Value& entry);
  void select(const Ref<Button>& row, const Value& entry);
  void showGuildView(const Value& entry);
  void refreshTip();
  /// Has another relation stand in the row of a guild, or takes the row away.
  void become(int64_t guildId, std::optional<int> type);
  void apply();
  void agree();
  void refuse();

  AskForGuildLayer& screen_;
  const config::parts::guildChoice ui;
  PagedList pages_;
  Ref<Button> selectGuild_;
  int64_t guildId_ = 0;  // the chosen one
};
}  // namespace qel::ui
