/*
 * Steps through the windows over the city in three tables: buildings, the bag and the king. A
 * window stays open until a later step closes it, so many steps first close the one before and
 * then open their own, by onCity, by a tap in a window underneath, or by over. These helpers only
 * return an action; inside a lambda a second pair of brackets has to run it, as in
 * onCity("Mission")(), or nothing opens.
 */
#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/MainCity/Bag/CBag.h"
#include "game/Ui/MainCity/Bag/CBatchUse.h"
#include "game/Ui/MainCity/Bag/ChangeUserName.h"
#include "game/Ui/MainCity/Builders/CAutoWork.h"
#include "game/Ui/MainCity/Builders/CBuilder.h"
#include "game/Ui/MainCity/Builders/CHireBuilder.h"
#include "game/Ui/MainCity/Buildings/CBuildUpgradeItemFinish.h"
#include "game/Ui/MainCity/Buildings/CMarket.h"
#include "game/Ui/MainCity/Buildings/CResBuildingLayer.h"
#include "game/Ui/MainCity/Buildings/OfficialBuilding.h"
#include "game/Ui/MainCity/King/CKingLayer.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/MainCity/King/CSetLayer.h"
#include "game/Ui/MainCity/King/ChangeCountryLayer.h"
#include "game/Ui/MainCity/King/DescLayer.h"
#include "game/Ui/MainCity/King/SelectPic.h"
#include "game/Ui/MainCity/King/input_keyboardLayer.h"
#include "game/Ui/MainCity/Missions/MissionLayer.h"
#include "game/config/EntityName.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;
namespace ent = qel::config::EntityName;

/// Puts a window over the city that nothing on the way opens.
template <class T, class... Args> static std::function<void()> over(Args... args) {
  // The arguments are copied into the action and the window is made only when it runs, since no
  // scene exists to hold it while the static tables are built. So over<CKingLvUpLayer>(9, 10)
  // keeps 9 and 10 and hands them to make later.
  return [=] { Director::get().running()->add(make<T>(args...)); };
}

// Goes through the layout's typed nodes instead of a search by name, and needs the city to be
// open. The condition of "collected" is true before this tap as well, as "bubbles" has the same
// one.
static void collect() { Director::get().touches().tap(*shown<CMainCityLayer>()->nodes().bkgPanel.mainMap.market_Panel.bubble_Panel.full_btn); }

// clang-format off
static const Area buildings("buildings", {
    {"bubbles", [] {}, isShown<CMainCityLayer>},
    {"collected", collect, isShown<CMainCityLayer>, Stop::Strip},
    {"builders", onCity("Builder"), isShown<CBuilder>},
    {"hire", taps<CBuilder>("empty_btn"), isShown<CHireBuilder>},
    {"hired", taps<CHireBuilder>("hire_btn"), [] { return !isShown<CHireBuilder>(); }},
    {"auto-build", taps<CBuilder>("auto_btn"), isShown<CAutoWork>},
    {"trial", [] { close<CAutoWork>(); tap<CBuilder>("try_btn"); }, [] { return shown<CBuilder>()->child("getVIPLayer") != nullptr; }},
    {"speed-up", [] { close<CBuilder>(); onCity("BuildUpgradeItemFinish", int64_t(ent::shuyuan))(); }, isShown<CBuildUpgradeItemFinish>},
    {"speed-up-card", taps<CBuildUpgradeItemFinish>("itemListViewcell"), isShown<CBuildUpgradeItemFinish>},
    {"market", [] { close<CBuildUpgradeItemFinish>(); onCity("Market", int64_t(ent::shichang))(); }, isShown<CMarket>},
    {"office", [] { close<CMarket>(); onCity("OfficialBuilding")(); }, isShown<OfficialBuilding>},
    {"office-buy", [] { tap<OfficialBuilding>("resourcePanel_money"); tap<OfficialBuilding>("per100"); }, isShown<OfficialBuilding>},
    {"missions", [] { close<OfficialBuilding>(); onCity("Mission")(); }, isShown<MissionLayer>},
    {"resources", [] { close<MissionLayer>(); over<CResBuildingLayer>()(); }, isShown<CResBuildingLayer>},
});

// CBag stays open beneath the windows of this table, so the conditions of the tab steps hold at
// once. The step "many" taps btn_consume before btn1 because "fragments" has left another tab
// chosen.
static const Area bag("bag", {
    {"things", onCity("Bag"), isShown<CBag>},
    {"equipment", taps<CBag>("btn_equip"), isShown<CBag>},
    {"gems", taps<CBag>("btn_diamon"), isShown<CBag>},
    {"fragments", taps<CBag>("btn_pieces"), isShown<CBag>},
    {"sale", taps<CBag>("btn2"), isShown<CConfirmDialog>},
    {"many", [] { close<CConfirmDialog>(); tap<CBag>("btn_consume"); tap<CBag>("btn1"); }, isShown<CBatchUse>},
    {"new-name", [] { close<CBatchUse>(); over<ChangeUserName>()(); }, isShown<ChangeUserName>},
    {"new-hero", [] { close<ChangeUserName>(); over<DisplayHero>(80004001)(); }, isShown<DisplayHero>},
    {"rise", [] { close<DisplayHero>(); over<CKingLvUpLayer>(9, 10)(); }, isShown<CKingLvUpLayer>},
});

// CKingLayer stays open to the end, and steps from "words" to "settings" close the window on top
// before tapping the next button in it. The first condition tests isShown before it looks up
// UIPanel, as the layer is null until it opens.
static const Area king("king", {
    {"profile", onCity("KingLayer", Value::list({false, ""})), [] { return isShown<CKingLayer>() && shown<CKingLayer>()->find("UIPanel")->visible(); }},
    {"faces", taps<CKingLayer>("headbkg"), isShown<SelectPic>},
    {"pill", [] { Director::get().touches().tap(*shown<SelectPic>()->find("specialPic")->child("picbkg_btn1")); }, isShown<SelectPic>},
    {"words", [] { close<SelectPic>(); tap<CKingLayer>("personalSlogan_btn"); }, isShown<DescLayer>},
    {"country", [] { close<DescLayer>(); tap<CKingLayer>("changeCountry_btn"); }, isShown<ChangeCountryLayer>},
    {"settings", [] { close<ChangeCountryLayer>(); tap<CKingLayer>("set_btn"); }, isShown<CSetLayer>},
    {"short-words", [] { close<CSetLayer>(); over<input_keyboardLayer>("逐鹿中原")(); }, isShown<input_keyboardLayer>},
});
// clang-format on
}  // namespace walk
