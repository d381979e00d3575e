#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/MainCity/Screens.h"

/// The one way to the guild: its screen for members, the search for a guild for all others.
namespace qel::ui::CGUild {
constexpr int kGuild = 10015;

/// `joined` says that the player is a member now, though his record may not know it yet.
static Created<Layer> createLayer(const Value& joined) {
  if (!dataCenter->isOpen(kGuild)) return Created<Layer>::shutFeature();
  return joined.truthy() || KingData->BaseInfoData->guildId > 0 ? plain<CGuildInfoLayer>({}) : plain<AskForGuildLayer>({});
}

static const AtStart built([] { addScreen("GuildLayer", createLayer); });
}  // namespace qel::ui::CGUild
