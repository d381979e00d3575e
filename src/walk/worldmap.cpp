/*
 * Goes from the city to the world map and through what opens on it: the map's modes, the fiefs and
 * their holders, two fights over fiefs, the city's buildings, the war log and a single grid cell.
 * Some screens are reached by taps; others are made here and added to the map through opens, which
 * clears away earlier panels. The fief steps depend on each other, since the lists, the scroll
 * position and the fights all belong to the CBigMapFief opened before them. Nearly everything goes
 * through map(), so the world map has to be open first.
 */
#include "engine/Director.h"
#include "game/Data/CWorldMapData.h"
#include "game/Logic/BigMapMapCell.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/MainCity/CMainCityUI.h"
#include "game/Ui/MainCity/GVGLog.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "game/Ui/WorldMap/CBigMapFief.h"
#include "game/Ui/WorldMap/CCityBuilding.h"
#include "game/Ui/WorldMap/CCityFields.h"
#include "game/Ui/WorldMap/CCityUplevel.h"
#include "game/Ui/WorldMap/CFieldsByUser.h"
#include "game/Ui/WorldMap/CFieldsByUsersList.h"
#include "game/Ui/WorldMap/CFiefPKNews.h"
#include "game/Ui/WorldMap/CFiefUILayer.h"
#include "game/Ui/WorldMap/CFortressUplevel.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

// Valid only while a CBigMap is shown. Ask for it anew in every step rather than keeping the
// reference, as "back-home" leaves the map and "back-there" opens it again.
static CBigMap& map() { return *shown<CBigMap>(); }

// Makes an action that shows a T on the map with the given arguments. They are copied into the
// closure, so they may be locals of the caller, like the events in showLog.
template <class T, class... Args> static std::function<void()> opens(Args... args) {
  return [=] {
    // Only these four kinds of panel are removed; for any other child all the casts give null and
    // it stays. A new kind opened this way has to be added here, or it would remain beneath the
    // next one.
    for (Node* open : map().childList())
      if (dynamic_cast<CBigMapFief*>(open) || dynamic_cast<CCityFields*>(open) || dynamic_cast<CCityBuilding*>(open) || dynamic_cast<CGVGLog*>(open))
        open->remove();
    map().add(::make<T>(args...), 10);
  };
}
/// No battle is on, or they would be closed.
static void openFiefs() {
  qel::messageManager->sendProtocol("TestWarPeriod", {{"period", 1}});
  // The steps before have left the map on "gold" and then on "fief", so it is switched back before
  // the fiefs are opened.
  map().switchTag("WW");
  map().openFiefs(3);
}
// Fief 4 is the node "fief_4". CBigMapFief must be shown and must contain that node.
static void tapFief(int id) { Director::get().touches().tap(*shown<CBigMapFief>()->find("fief_" + std::to_string(id))); }
/// Scrolls there, in shares of the way, and looks at a fief.
static std::function<void()> seeksFief(Vec2 percent, int id) {
  return [=] {
    // A list left from the last fief would satisfy the step's condition by itself, so it is closed
    // before the next one is sought.
    close<CFieldsByUsersList>();
    // {50, 0} means half of the way across and none of the way down. The cast is to a reference,
    // so a node that is no ScrollView throws instead of giving null.
    dynamic_cast<ScrollView&>(*shown<CBigMapFief>()->find("fiefMapScrollView")).jumpTo(percent);
    // Lets the jump take effect before the fief is tapped at its new place.
    Director::get().frame(0);
    tapFief(id);
  };
}

// Looks at all four owners, as any of them may be the one to strike, and is content with the first
// whose skeleton plays "attack02".
static bool strikes() {
  for (int slot = 1; slot <= 4; slot++) {
    // An owner's place may have no figure: the cast of null is null and the slot is skipped. The
    // "owner1" to "owner4" nodes themselves must exist.
    auto* figure = dynamic_cast<CHeroModelNode*>(shown<CFieldsByUsersList>()->find("owner" + std::to_string(slot))->find("figure"));
    if (figure && figure->skeleton()->playing() == "attack02") return true;
  }
  return false;
}

static void showLog() {
  std::vector<std::shared_ptr<data::CCityEvent>> events;
  // The double backslash puts a backslash and an n into the string, not a line break.
  const char* const texts[] = {"[@吴国]的[%桃园结义]投入5000石粮草，取得洛阳的进攻权", "[@诸葛孔明]报名参加进攻", "国战开始！\\n双方各就各位，擂鼓进军"};
  for (int i = 0; i < 14; i++) {
    events.push_back(std::make_shared<data::CCityEvent>());
    // The events lie 95000 apart, so the last of the 14 comes 13 * 95000 = 1235000 after the
    // first. Their texts repeat in turn, and the last takes index 13 % 3 = 1.
    events.back()->startTime = 1700000000000 + i * 95000;
    events.back()->context = texts[i % 3];
  }
  // opens only builds the action; the second pair of brackets runs it at once.
  opens<CGVGLog>(events)();
}

// Set by showCell. The map receives only the node taken from the cell, while this pointer keeps
// hold of the cell itself after the function has returned.
static CBigMapMapCell* cell = nullptr;
static void showCell() {
  // Relies on "war-log" having just opened the log, and removes it so that it does not cover the
  // cell.
  shown<CGVGLog>()->remove();
  cell = new CBigMapMapCell;
  // The cell is given its number before its node is taken and added to the map, at the same depth
  // of 10 that opens uses.
  cell->reset(1);
  map().add(cell->takeMapNode(), 10);
}

// clang-format off
static const Area worldmap("worldmap", {
    {"world", taps<CMainCityUI>("gvgbtn"), isShown<CBigMap>},
    {"back-home", taps<CBigMapUI>("close_btn"), isShown<CMainCityLayer>},
    {"back-there", taps<CMainCityUI>("gvgbtn"), isShown<CBigMap>},
    {"city", [] { Director::get().touches().tap(*map().find("cityBtn_20")); }, [] { return map().isNear(); }},
    {"mines", [] { map().scaleBack(); tap<CBigMapUI>("gold_btn"); }, [] { return map().tag() == "gold"; }},
    {"governors", [] { map().switchTag("fief"); }, isShown<CBigMap>},
    {"fiefs-capital", openFiefs, isShown<CBigMapFief>},
    {"fief-holders", [] { tapFief(4); }, isShown<CFieldsByUsersList>},
    {"fief-blow", [] { shown<CFieldsByUsersList>()->playRandomAni(); }, strikes, Stop::Strip},
    {"fief-holder", taps<CFieldsByUsersList>("owner1"), isShown<CFieldsByUser>},
    {"fief-empty", seeksFief({50, 0}, 20), isShown<CFieldsByUsersList>},
    {"fief-weak", seeksFief({0, 60}, 16), isShown<CFieldsByUsersList>},
    {"fief-weak-holder", taps<CFieldsByUsersList>("owner1"), isShown<CFieldsByUser>},
    {"fief-warning", taps<CFieldsByUser>("btn"), isShown<CConfirmDialog>},
    {"fief-fight", taps<CConfirmDialog>("YESbtn"), isShown<CCombat>},
    {"fief-result", nullptr, isShown<CCombatResultPVP>},
    {"fief-won", taps<CCombatResultPVP>("back_btn"), isShown<CBigMap>},
    {"fief-strong", seeksFief({50, 50}, 2), isShown<CFieldsByUsersList>},
    {"fief-strong-holder", taps<CFieldsByUsersList>("owner1"), isShown<CFieldsByUser>},
    {"fief-lost", taps<CFieldsByUser>("btn"), isShown<CCombatResultPVP>},
    {"fief-lost-back", taps<CCombatResultPVP>("back_btn"), isShown<CBigMap>},
    {"fief-own", [] { close<CFieldsByUser>(); close<CFieldsByUsersList>(); shown<CBigMapFief>()->scrollToMyFief(); }, isShown<CBigMapFief>},
    {"fief-reports", [] { tap<CFiefUILayer>("PKnews_btn"); }, isShown<CFiefPKNews>},
    {"fief-lost-again", taps<CFiefPKNews>("back_btn"), isShown<CCombatResultPVP>},
    {"fief-reports-back", taps<CCombatResultPVP>("back_btn"), isShown<CFiefPKNews>},
    {"fiefs-border", opens<CBigMapFief>(int64_t(7)), isShown<CBigMapFief>},
    {"fiefs-inner", opens<CBigMapFief>(int64_t(11)), isShown<CBigMapFief>},
    {"fiefs-commandery", opens<CBigMapFief>(int64_t(20)), isShown<CBigMapFief>},
    {"fiefs-imperial", opens<CBigMapFief>(int64_t(19)), isShown<CBigMapFief>},
    {"fief-list", opens<CCityFields>(int64_t(3)), isShown<CCityFields>},
    {"city-development", opens<CCityBuilding>(int64_t(3)), isShown<CCityBuilding>},
    {"city-level", taps<CCityBuilding>("resource_btn"), isShown<CCityUplevel>},
    {"city-building", [] { shown<CCityUplevel>()->remove(); Director::get().touches().tap(*shown<CCityBuilding>()->find("fortress_2")->find("btn")); }, isShown<CFortressUplevel>},
    {"war-log", showLog, isShown<CGVGLog>},
    {"grid-cell", showCell, isShown<CBigMap>},
});
// clang-format on
}  // namespace walk
