/*
 * Moves over the gold mine map: enters area 3, looks at several points, builds a base, sends an
 * army out, and then enters and settles in area 8. Building and marching go out as protocol
 * messages, so their conditions watch the game's data and not a window. "march" needs the base
 * from "settled", and "marching" clicks the troop that "march" sent.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMineMiniMapLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CPlayerTroopOperaLayer.h"
#include "game/Ui/GoldMine/CGoldThiefAppear.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

// Does not check for null, so it may run only after "large" has brought up the map.
static CGoldMineLayer& mine() { return *shown<CGoldMineLayer>(); }
static std::function<void()> looksAt(int64_t point) {
  return [=] { mine().jumpToBase(point); };
}
static std::function<void()> enters(int64_t area) {
  return [=] { qel::Logic->enterGoldWar({{"goldMineId", area}}); };
}
// The map counts as drawn only when the loading layer is gone too, since both can be open at once.
static bool drawn() { return shown<CGoldMineLayer>() && !shown<CGoldLoadLayer>(); }
// The war object is tested first because it can be null; the player appears in it once he has a
// base.
static bool settled() { return qel::goldMineWar && qel::goldMineWar->getPlayerMe(); }

static std::shared_ptr<CGoldPlayer> brigand() {
  // Takes the first brigand in the container's order. None gives null, which "charm" waits out so
  // that "brigand" can use the result unchecked.
  for (auto& [_, player] : qel::goldMineWar->getPlayers())
    if (player->is(qel::GOLD::USER_TYPE::BRIGAND)) return player;
  return nullptr;
}

// clang-format off
static const Area goldmap("goldmap", {
    {"large", enters(3), drawn},
    {"mine", looksAt(11313), isShown<CGoldMineLayer>},
    {"charm", looksAt(11717), [] { return brigand() != nullptr; }},
    {"brigand", [] { brigand()->onClick({480, 300}); }, isShown<CGoldThiefAppear>},
    {"granary", [] { close<CGoldThiefAppear>(); looksAt(10404)(); }, isShown<CGoldMineLayer>},
    {"camp", looksAt(10909), isShown<CGoldMineLayer>},
    {"overview", taps<CGoldMineLayer>("Map_btn_L"), isShown<CGoldMineMiniMapLayer>},
    {"corner", [] { close<CGoldMineMiniMapLayer>(); looksAt(12401)(); }, isShown<CGoldMineLayer>},
    {"settled", [] { qel::messageManager->sendProtocol("BuildBase", {{"goldMineId", 3}, {"pointId", 11515}}); mine().jumpToBase(11515); }, settled},
    {"march", [] { qel::messageManager->sendProtocol("ArmyOut", {{"pos", 1}, {"targetPointId", 10909}, {"goldMineId", 3}}); },
     [] { return qel::goldMineWar->getPlayerMe()->troops.begin()->second->isMarching(); }},
    {"said", [] { qel::goldMineWar->getPlayerMe()->newMessage("诸位随我攻打[@5级金矿]，切莫迟疑！"); mine().map->zoomTo(1.2f); }, isShown<CGoldMineLayer>},
    {"marching", [] { mine().map->zoomTo(1); qel::goldMineWar->getPlayerMe()->troops.begin()->second->clickPanel(); }, isShown<CPlayerTroopOperaLayer>},
    {"small", [] { qel::Logic->enterGoldWarFromGold({{"goldMineId", 8}}); }, [] { return drawn() && qel::GoldMineWarData->goldMineId == 8; }},
    {"small-settled", [] { qel::messageManager->sendProtocol("BuildBase", {{"goldMineId", 8}, {"pointId", 20807}}); }, settled},
});
// clang-format on
}  // namespace walk
