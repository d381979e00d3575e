/*
 * Opens the windows of the gold mine in two tables: the reports over the city, then a longer way
 * inside one area, from entering it to its chat. The second changes the game as it goes, and later
 * steps depend on that: the base built at kHome lets armies march, the army sent out in
 * "camp-enemy" is the one "guards-there" waits for, and joining the rival's guild comes before the
 * guild's news and calls. Steps wrapped in then clear the open windows first; the others build on
 * the window before them.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/Comm/CFastBuyUseLayer.h"
#include "game/Ui/GoldMine/CGoldContestLayer.h"
#include "game/Ui/GoldMine/CGoldCountryArmy.h"
#include "game/Ui/GoldMine/CGoldCountryInfoLayer.h"
#include "game/Ui/GoldMine/CGoldItemLayer.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMinePersonalRank.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldThiefDrop.h"
#include "game/Ui/GoldMine/CGoldThiefInfoLayer.h"
#include "game/Ui/GoldMine/CGoldenArmyChangeLayer.h"
#include "game/Ui/GoldMine/CGoldenHouseInfoLayer.h"
#include "game/Ui/GoldMine/CGoldenPKnewsLayer.h"
#include "game/Ui/GoldMine/CSelectArmyLayer.h"
#include "game/Ui/GoldMine/GoldShop.h"
#include "game/Ui/GoldMine/GoldenConflictLayer.h"
#include "game/Ui/GoldMine/GoldenInfoLayer.h"
#include "game/Ui/GoldMine/GoldenUnionInviteLayer.h"
#include "game/Ui/Shop/CMysteryShop.h"
#include "game/Ui/Social/CChatLayer.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;
using namespace qel::GOLD;

// clang-format off
static const Area goldnews("goldnews", {
    {"reports", onCity("GoldenPKnewsLayer", Value::list({Value(), "main"})), isShown<CGoldenPKnewsLayer>},
    {"alarm", [] { close<CGoldenPKnewsLayer>(); onCity("GoldenPKnewsLayer", Value::list({Value(), 2}))(); }, isShown<CGoldenPKnewsLayer>},
});
// clang-format on

constexpr int64_t kArea = 3, kHome = 11515, kRival = 11514;  // a free collection point, and who is beside it

/// Ends the windows that lie over the area before it goes on.
static std::function<void()> then(std::function<void()> go) {
  return [=] {
    // Only children at the window level go. The map and its buttons lie at other levels and stay,
    // since the next action may tap them.
    for (Node* window : shown<CGoldMineLayer>()->childList())
      if (window->z() == qel::Level::Window) window->remove();
    // Comes last, as a window that go opens at that level would otherwise be removed at once, and
    // a tap could meet an old window instead of the button.
    go();
  };
}
// So hud("item") closes what is open and then taps the button "item" of the map layer.
static std::function<void()> hud(const char* button) { return then(taps<CGoldMineLayer>(button)); }
static std::function<void()> house(int64_t point) {
  // The tile is read when the step runs and not when the table is built, as no area is loaded
  // then. Its linkId names the player whose base stands on the point, so the base must exist by
  // that time.
  return then([=] { goldWindows::house(qel::goldMineWar->getTileManager().getTileData(point).linkId); });
}
/// The camp of the player's country or of the other one, or a brigand's.
static const data::CGoldMineUserData* find(int64_t type, bool ours) {
  // The country test is compared with ours, so one flag picks either side. If the player is of
  // country 2, a camp of country 2 matches with true and a camp of country 1 with false. The first
  // match wins, and the pointer still belongs to goldUsers, so use it at once and do not store it.
  for (auto& [id, user] : qel::GoldMineWarData->goldUsers)
    if (user->userType == type && (user->countryId == qel::KingData->BaseInfoData->countryId) == ours) return user.get();
  // Steps that read userId or pointId from the result need such a user to exist; for brigands
  // hasBrigand is asked first.
  return nullptr;
}
// A brigand is looked for with ours false, so it has to carry another country than the player's.
// It must also be in camp; one in another state keeps the step waiting.
static bool hasBrigand() { return find(USER_TYPE::BRIGAND, false) && find(USER_TYPE::BRIGAND, false)->sts == BRIGAND_STS::CAMP; }
static void openShop() {
  // Static, so that the tasks stay alive after this function returns, while the shop is still
  // open, and later calls use the same object.
  static GoldTasks tasks;
  goldWindows::open<GoldShop>(tasks);
}
// Needs the map layer to be open. The step "contest" only clears the windows and waits for this
// bar, which "scoreboard" then relies on.
static bool contestShows() { return shown<CGoldMineLayer>()->find("barPanel")->visible(); }

// clang-format off
static const Area goldwindows("goldwindows", {
    {"area",
     [] {
       if (qel::KingData->BaseInfoData->goldId) qel::messageManager->sendProtocol("ClearMoveCityCD", {});  // he has just built in another one
       qel::Logic->enterGoldWar({{"goldMineId", kArea}});
     }, [] { return shown<CGoldMineLayer>() && !shown<CGoldLoadLayer>(); }},
    {"point", [] { goldWindows::tile({480, 320}, qel::goldMineWar->getTileManager().getTileData(kHome)); }, isShown<GoldenInfoLayer>},
    {"conflict", taps<GoldenInfoLayer>("btn"), isShown<GoldenConflictLayer>},
    {"built", taps<GoldenConflictLayer>("ok_btn"), [] { return qel::goldMineWar->getPlayerMe() != nullptr; }},
    {"own-base", house(kHome), isShown<CGoldenHouseInfoLayer>},
    {"order", taps<CGoldenHouseInfoLayer>("change_btn"), isShown<CGoldenArmyChangeLayer>},
    {"rival", house(kRival), isShown<CGoldenHouseInfoLayer>},
    {"send", taps<CGoldenHouseInfoLayer>("PK_btn"), isShown<CSelectArmyLayer>},
    {"sent", taps<CSelectArmyLayer>("btn"), [] { return qel::goldMineWar->getPlayerMe()->troops.begin()->second->isMarching(); }},
    {"items", hud("item"), isShown<CGoldItemLayer>},
    {"camp", then([] { goldWindows::countryArmy(find(USER_TYPE::COUNTRY_ARMY, true)->userId); }), isShown<CGoldCountryInfoLayer>},
    {"camp-armies", taps<CGoldCountryInfoLayer>("checkArmy_btn"), isShown<CGoldCountryArmy>},
    {"camp-enemy", then([] { qel::messageManager->sendProtocol("ArmyOut", {{"pos", 2}, {"targetPointId", find(USER_TYPE::COUNTRY_ARMY, true)->pointId.value()}, {"goldMineId", kArea}}); goldWindows::countryArmy(find(USER_TYPE::COUNTRY_ARMY, false)->userId); }), isShown<CGoldCountryInfoLayer>},
    {"news", hud("PK_btn"), isShown<CGoldenPKnewsLayer>},
    {"contest", then([] {}), contestShows},
    {"scoreboard", hud("view_btn"), isShown<CGoldContestLayer>},
    {"tasks", then([] { tap<CGoldMineLayer>("close_btn"); openShop(); }), isShown<GoldShop>},
    {"ranking", taps<GoldShop>("rank_btn"), isShown<GoldShop>},
    {"personal", then([] { goldWindows::open<CGoldMinePersonalRank>(); }), isShown<CGoldMinePersonalRank>},
    {"brigand-there", then([] {}), hasBrigand},
    {"brigand", [] { goldWindows::thief(find(USER_TYPE::BRIGAND, false)->userId); }, isShown<CGoldThiefInfoLayer>},
    {"drops", taps<CGoldThiefInfoLayer>("view_btn"), isShown<CGoldThiefDrop>},
    {"guards-there", then([] {}), [] { return qel::gold::stateOf(*qel::gold::myArmy(2)) == qel::gold::State::Guards; }, Stop::Still, 90},  // a march takes a minute and more
    {"guards", [] { goldWindows::countryArmy(find(USER_TYPE::COUNTRY_ARMY, true)->userId); }, isShown<CGoldCountryInfoLayer>},
    {"camp-rebuilt", then([] { goldWindows::countryArmy(find(USER_TYPE::COUNTRY_ARMY, false)->userId); }), isShown<CGoldCountryInfoLayer>},
    {"stranger", house(kRival), isShown<CGoldenHouseInfoLayer>},
    {"joined",
     [] {
       // The rival is found through the tile, as in house, and must have a base there, because his
       // guild id is read from it below.
       const auto rival = qel::goldMineWar->getPlayer(qel::goldMineWar->getTileManager().getTileData(kRival).linkId);
       // The button stands in the window that "stranger" opened. The message then accepts the same
       // guild directly, and the condition waits until the player's own guildId is no longer 0, so
       // "mate" opens this house again as a member.
       tap<CGoldenHouseInfoLayer>("union_btn");
       qel::messageManager->sendProtocol("AgreeGuildInvite", {{"guildId", rival->data->guildId.value()}});  // not every guild takes whoever comes
     },
     [] { return qel::KingData->BaseInfoData->guildId != 0; }},
    {"mate", house(kRival), isShown<CGoldenHouseInfoLayer>},
    {"guild-news", hud("PK_btn"), isShown<CGoldenPKnewsLayer>},
    {"guild-news-list", taps<CGoldenPKnewsLayer>("btn_friends"), isShown<CGoldenPKnewsLayer>},
    {"calls", hud("invite_btn"), isShown<GoldenUnionInviteLayer>},
    {"calls-to-dig", taps<GoldenUnionInviteLayer>("btn_collect"), isShown<GoldenUnionInviteLayer>},
    {"orders", hud("add_btn"), isShown<CFastBuyUseLayer>},
    {"gold-shop", [] { close<CFastBuyUseLayer>(); Director::get().touches().tap(*shown<CGoldMineLayer>()->find("collectPanel")->find("btn")); }, isShown<CMysteryShop>},
    {"chat", [] { close<CMysteryShop>(); tap<CGoldMineLayer>("chat_btn"); }, isShown<CChatLayer>},
});
// clang-format on
}  // namespace walk
