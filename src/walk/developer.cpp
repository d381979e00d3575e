#include "game/Logic/Logic.h"
#include "game/Ui/Start/CFlip.h"
#include "game/Ui/Start/CPopWndTestLayer.h"
#include "game/Ui/Start/CStartLayer.h"
#include "game/Ui/Start/CTestSceneLayer.h"
#include "walk/Area.h"
#include "walk/Looks.h"

namespace walk {
using namespace qel::ui;

// clang-format off
static const Area developer("developer", {
    {"start", [] { Director::get().push(CStartLayer::createScene()); }, isShown<CStartLayer>},
    {"messages", [] { Director::get().running()->add(make<CPopWndTestLayer>()); qel::Logic->getBuildingInfo(); }, isShown<CPopWndTestLayer>},
    {"scene", [] { tap<CPopWndTestLayer>("closeBtn"); tap<CStartLayer>("btn3"); }, isShown<CTestSceneLayer>},
    {"card", [] { Director::get().running()->add(make<CFlip>())->setPosition({480, 320}); }, isShown<CFlip>},
    {"looks", [] { Director::get().push(looksSheet()); }, [] { return !isShown<CFlip>(); }},
});
// clang-format on
}  // namespace walk
