/*
 * Starts the guided war and then calls the guide's abilities one by one: speech, text, a new
 * feature, an unlocking, failures and the end. The first step sets up the flags and the server and
 * enters the battle, which brings up the WarGuide that all later steps use. The last one closes it
 * before it sends the event that leads back to the city.
 */
#include "game/Logic/Logic.h"
#include "game/Ui/Guide/WarGuide.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGServer.h"
#include "game/Ui/War/CWorldMapGVGGuide.h"
#include "walk/Area.h"

namespace walk {
using namespace qel;
using namespace qel::ui;

// What the guide can do over the country war that a script plays. No button leads there.
static WarGuide& leader() { return *shown<WarGuide>(); }
// isShown has to come first, because leader() dereferences whatever shown returns.
static bool speaks() { return isShown<WarGuide>() && leader().speaks(); }
static bool leads() { return isShown<WarGuide>(); }

// clang-format off
static const Area warguide("war-guide", {
    {"speech", [] {
       isGVGGuide = true;
       SKIP_FRESH = false;
       // Must exist before the next line, which reads the attacked city from its config.
       GVGServer = std::make_shared<CGVGServer>();
       Logic->enterGVGBattle(GVGServer->getGuideConfig()["attackCityId"].num());
     }, speaks},
    {"over-his-head", [] {
       eventManager->sendEvent("GVGGuideCloseWorldMap");
       // The dialog is set up anew after the world map was told to close, and only then is the
       // message shown; the step waits for both, the map gone and the guide speaking.
       leader().initDialog();
       leader().showMessage();
     }, [] { return !isShown<CWorldMapGVGGuide>() && speaks(); }},
    {"text", [] { leader().labelEffect("目标#city#！", {480, 260}, {480, 420}); }, leads, Stop::Strip},
    {"new-feature", [] { leader().guideNewFunction("新的建筑已经开放"); }, leads, Stop::Passing},
    {"unlocked", [] { leader().unLock({840, 120}); }, leads, Stop::Strip},
    {"fallen", [] { leader().showFailure("panFengDead"); }, leads, Stop::Passing},
    {"lost", [] { leader().showFailure("GVGResult"); }, leads, Stop::Passing},
    {"ground", [] { leader().guideEnd(); }, leads},
    {"over", [] {
       close<WarGuide>();
       eventManager->sendEvent("GVGGuideComplete");
     }, isShown<CMainCityLayer>},
});
// clang-format on
}  // namespace walk
