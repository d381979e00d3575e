#pragma once
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// The way from a report or a call to a player's base.
struct GoldVisit {
  int64_t goldMineId = 0;  // where he was
  int64_t userId = 0;
  std::string moved;     // said when he stands in the open area, but was called from another one
  std::string gone;      // said when he has left
  std::string question;  // asked before the player leaves the open area; "%s" is the other one's name

  /// Shows his base if he is here, and returns true. Otherwise asks the server whether he is still there, then leads to his area.
  bool go(Layer& window, Button& button) const;
};

/// What one calls his guild for.
enum GuildCall { CallToAttack = 1, CallToHelp, CallToCollect };
/// Calls the guild to somebody in the open area.
void callGuild(Layer& window, Button& button, GuildCall call, int64_t targetId);
}  // namespace qel::ui
