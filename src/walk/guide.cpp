/*
 * Drives the tutorial through a table of named stops, where one function brings a state about and
 * another tells whether it has been reached. The first stops set the global step and let the guide
 * look at the city again; later ones answer an open speech, change to the world map or enter a
 * siege. Windows are looked up when a stop runs, since the static table is built before there are
 * any.
 */
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Guide/CCombatStoryLayer.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/War/CCombat.h"
#include "game/config/EntityName.h"
#include "walk/Area.h"

namespace walk {
using namespace qel;
using namespace qel::ui;

// The first test keeps the second from going through a null pointer while no tutorial is open.
static bool isLit() { return isShown<CTutorialLayer>() && shown<CTutorialLayer>()->lit(); }
static bool speaks() { return isShown<CTutorialLayer>() && shown<CTutorialLayer>()->speaks(); }

/// Has the guide go on with that step in the city, over a screen if one is named.
static std::function<void()> leads(int step, const char* screen = "", Value args = {}) {
  return [=] {
    // A layer left from an earlier step would already satisfy `speaks` or `isLit`.
    close<CTutorialLayer>();
    auto& city = *shown<CMainCityLayer>();
    if (*screen) city.show(screen, args);
    SKIP_FRESH = false;
    // `check` is handed the city alone, so both globals have to be set before the call.
    TutorialGuideID = step;
    guide::check(city);
  };
}
/// Touches the screen as somebody does who has read what was said.
static void goOn() {
  // Without a speech nothing is touched, so a condition may call this repeatedly.
  if (!speaks()) return;
  auto& touches = Director::get().touches();
  touches.began(1, {300, 300});
  touches.ended(1, {300, 300});
}

// clang-format off
static const Area guided("guide", {
    {"speech", leads(101), speaks},
    {"player-speaks", leads(117), speaks},
    {"building", leads(105), isLit},
    {"building-far-off", leads(119), isLit},
    {"lower-corner", leads(801), isLit},
    {"window", leads(107, "BuildingUpgradeLayer", config::EntityName::guanfu), isLit},
    {"list", [] { close<CTutorialLayer>(); shown<CMainCityLayer>()->close("BuildingUpgradeLayer"); shown<CMainCityLayer>()->show("HeroInfo"); }, isShown<CHeroInfo>},
    {"header-bar", leads(211), isLit},
    {"first-ruler", [] {
       close<CTutorialLayer>();
       TutorialGuideID = 15;
       SceneManager->pushSceneWithLoading(SceneId::World_Map);
     }, speaks, Stop::Strip},
    {"second-ruler", goOn, speaks},
    {"third-ruler", goOn, speaks},
    {"all-rulers", goOn, speaks},
    {"way-to-the-mine", goOn, [] { return goOn(), isLit(); }},
    {"story", [] { close<CTutorialLayer>(); Logic->enterCombat("siege"); }, [] {
       // Null until the siege is on screen. The story starts when no tutorial layer is open, so
       // asking again while somebody speaks does not start it twice.
       auto* combat = shown<CCombat>();
       if (combat && !isShown<CTutorialLayer>()) guide::story(*combat, 110, false, [] {});
       return speaks();
     }},
    {"story-alone", [] { close<CTutorialLayer>(); shown<CCombat>()->add(make<CCombatStoryLayer>("201_1"), Level::Guide); }, isShown<CCombatStoryLayer>},
});
// clang-format on
}  // namespace walk
