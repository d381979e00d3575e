/*
 * Plays three wars for a city: one from the lobby through marches, a siege, the fortress dialogs
 * and a duel, one that carries food between two fortresses, and one entered before the fighting
 * starts. The helpers return closures because the areas are static, while the combat map and
 * qel::GVGCommander can be asked only when a step runs. A step whose action is nullptr merely
 * waits until its condition holds, for example until a march ends. Each step builds on the place
 * and the dialog in which the last one left the player.
 */
#include "engine/widgets/ListView.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "game/Ui/War/CGVGBeKilled.h"
#include "game/Ui/War/CGVGCallArmyConfirm.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGFortressInfo.h"
#include "game/Ui/War/CGVGFortressInfoCheck.h"
#include "game/Ui/War/CGVGFortressInfoRecord.h"
#include "game/Ui/War/CGVGFortressMenu.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/War/CityWarInfo.h"
#include "game/Ui/War/CityWarList.h"
#include "game/Ui/War/GVGFortressInfoIntroduction.h"
#include "game/Ui/War/TempWarEntry.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

// Needs an open CGVGCombatMap and an id that the map knows, as both results are dereferenced
// unchecked.
static void tapFortress(int id) {
  shown<CGVGCombatMap>()->jumpTo(shown<CGVGCombatMap>()->fortress(id)->position());
  // Lets a frame pass between the jump and the tap, so that the button is tapped where the map now
  // has it.
  Director::get().frame(0);
  // For fortress 9 this taps "btn_9". The temporary string lives until the whole call is over, so
  // the pointer from c_str() holds that long.
  tap<CGVGCombatMap>(("btn_" + std::to_string(id)).c_str());
}
/// Has the fortress's menu do that.
static std::function<void()> inMenu(int fortress, const char* button) {
  // Copies the pointer and not the text, so button has to be a string that lives as long as the
  // area, such as a literal.
  return [=] {
    tapFortress(fortress);
    // The tap on the fortress has to bring up its menu before a button in that menu can be tapped,
    // hence another frame here.
    Director::get().frame(0);
    tap<CGVGFortressMenu>(button);
  };
}
// True once the player's own troop is at the fortress and its move cooldown is over, so that the
// next march can be ordered at once. Without a commander, or while the troop is at no fortress,
// the answer is false rather than a crash.
static std::function<bool()> standsAt(int fortress) {
  return [=] {
    const auto at = qel::GVGCommander ? qel::GVGCommander->getMeCurFortress() : nullptr;
    return at && at->id() == fortress && !qel::GVGCommander->getSoldierMe()->isMoveCDing();
  };
}
// Asks who owns the fortress, wherever the player's troop may be. "besieges" accepts either
// standing at 9 or holding it, in case the fortress falls before the troop is seen there; "taken"
// then insists on holding it.
static std::function<bool()> holds(int fortress) {
  return [=] { return qel::GVGCommander && qel::GVGCommander->isMyGroupFortress(fortress); };
}
// The commander's existence is the sign that a battle is on. Steps that merely scroll or show
// something use it as well, though it is true before they begin.
static bool fights() { return qel::GVGCommander != nullptr; }
static void openRooms() { Director::get().touches().tap(*shown<TempWarEntry>()->find("WWPanel")->child("btn")); }
/// Begins a battle as developers do, and enters it.
static std::function<void()> enters(int cityId) {
  // The battle is entered in the callback of the request, not right after sending it. Both
  // closures copy cityId, so the inner one can run after the outer one has returned.
  return [=] { qel::messageManager->sendProtocol("TestStartCityWar", {{"cityId", cityId}}, [=] { qel::Logic->enterGVGBattle(cityId); }); };
}

// clang-format off
static const Area war("war", {
    {"lobby", onCity("TempWarEntry"), isShown<TempWarEntry>},
    {"rooms", openRooms, [] { return isShown<CityWarList>() && shown<CityWarList>()->find("infoPanel")->visible(); }},
    {"room", [] { Director::get().touches().tap(*dynamic_cast<ListView&>(*shown<CityWarList>()->find("ListView")).row(0)); }, isShown<CityWarInfo>},
    {"enter", taps<CityWarInfo>("joinAttack_btn"), fights},
    {"march", inMenu(11, "action_btn"), [] { return qel::GVGCommander->getSoldierMe()->isMoving(); }, Stop::Strip},
    {"arrived", nullptr, standsAt(11)},
    {"menu", [] { tapFortress(9); }, isShown<CGVGFortressMenu>},
    {"besieges", taps<CGVGFortressMenu>("action_btn"), [] { return standsAt(9)() || holds(9)(); }},
    {"taken", nullptr, holds(9)},
    {"crowded", [] { shown<CGVGCombatMap>()->jumpTo({1100, 370}); }, fights},
    {"banner", [] { shown<CGVGCombat>()->showBroadCast({{"type", 9}, {"winCountryId", 1}, {"winUserName", "赵子龙"}, {"loserCountryId", 2}, {"loserUserName", "张文远"}, {"winNum", 12}}); }, fights, Stop::Strip},
    {"says", [] {
       // "crowded" has scrolled the map to {1100, 370}, so it must come back to fortress 9 before
       // the bubble is shown. The bubble carries the player's own userId.
       shown<CGVGCombatMap>()->jumpTo(shown<CGVGCombatMap>()->fortress(9)->position());
       qel::GVGCommander->showChatBubble({{"fromUserId", qel::KingData->BaseInfoData->userId.value()}, {"fromUserName", "刘玄德"}, {"context", "中央平原已在我手，速来会合！"}});
     }, fights},
    {"garrison", inMenu(9, "check_btn"), isShown<CGVGFortressInfoCheck>},
    {"diary", [] { tap<CGVGFortressInfoCheck>("close_btn"); inMenu(9, "record_btn")(); }, isShown<CGVGFortressInfoRecord>},
    {"introduction", [] { tap<CGVGFortressInfoRecord>("close_btn"); inMenu(8, "message_btn")(); }, isShown<GVGFortressInfoIntroduction>},
    {"all-about", [] { tap<GVGFortressInfoIntroduction>("close_btn"); shown<CGVGCombat>()->add(::make<CGVGFortressInfo>(), 2)->show(*qel::GVGCommander->getFortressById(9)); }, isShown<CGVGFortressInfo>},
    {"army-called", close<CGVGFortressInfo>, [] { return shown<CGVGCombat>()->find("callArmyBtn")->visible(); }},
    {"call-army", taps<CGVGCombat>("callArmyBtn"), isShown<CGVGCallArmyConfirm>},
    {"killed", [] { tap<CGVGCallArmyConfirm>("cancel_btn"); inMenu(6, "action_btn")(); }, isShown<CGVGBeKilled>},
    {"duel", taps<CGVGBeKilled>("rePlay_btn"), isShown<CCombat>},
    {"duel-over", nullptr, isShown<CCombatResultPVP>},
    {"back", taps<CCombatResultPVP>("back_btn"), fights},
    {"skills-away", taps<CGVGCombat>("rightDown_btn"), fights},
});

// "granary" hands enters(3) over as the callback of its own request, so three things follow one
// another: the war period, the start of the war for city 3, and the entry. After that the food on
// the troop is the measure: above 0 once loaded at fortress 4, and exactly 0 after unloading at
// fortress 2.
static const Area food("war-food", {
    // A new war day forgets the troop with which he may have signed up.
    {"granary", [] { qel::messageManager->sendProtocol("TestWarPeriod", {{"period", 1}}, enters(3)); }, fights},
    {"loads", inMenu(4, "action_btn"), [] { return qel::GVGCommander->getSoldierMe()->data->food > 0; }},
    {"full", nullptr, standsAt(4)},
    {"camp", inMenu(2, "action_btn"), standsAt(2)},
    {"camp-menu", [] { tapFortress(2); }, isShown<CGVGFortressMenu>},
    {"unloaded", taps<CGVGFortressMenu>("takeOff_food_btn"), [] { return qel::GVGCommander->getSoldierMe()->data->food == 0; }},
});

// "waits" looks for CGVGCombat and not for the commander, whose coming is left to "begins". Until
// then a tap on a fortress is expected to open its introduction instead of the menu. "soon" passes
// when less than 8000 is left until endTime: 7999 will do, 8000 will not.
static const Area early("war-early", {
    {"waits", enters(20), isShown<CGVGCombat>},
    {"described", [] { tapFortress(7); }, isShown<GVGFortressInfoIntroduction>},
    {"soon", taps<GVGFortressInfoIntroduction>("close_btn"), [] { return qel::Tools->getDuringTime(qel::WorldMapData->GlobalCityData->endTime) < 8000; }, Stop::Passing},
    {"begins", nullptr, fights},
});
// clang-format on
}  // namespace walk
