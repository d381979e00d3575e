#include "BuildConfig.h"
#include "game/Logic/Logic.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

constexpr int kMarch = 30;

/// Touches what is lit, or anything while somebody speaks, until that step has come to rest.
static std::function<bool()> until(int step) {
  return [step] {
    auto* guide = shown<CTutorialLayer>();
    if (!guide) return false;
    if (guide->protectID() == kMarch) shown<CGoldMineLayer>()->onArmyArrived(1);  // the walk is faster than the server's clock
    if (!guide->speaks() && !guide->lit()) return false;
    if (guide->protectID() == step) return true;
    const Vec2 place = guide->lit() ? guide->lit()->worldBox().middle() : Vec2{30, 600};
    Director::get().touches().began(1, place);
    Director::get().touches().ended(1, place);
    return false;
  };
}

// clang-format off
static const Area guidemine("guidemine", {
    {"ground", [] {
       qel::SKIP_FRESH = false;
       qel::TutorialGuideID = 22;
       qel::Logic->enterGoldWar({{"goldMineId", 16}});
     }, until(22)},
    {"build", {}, until(23)},
    {"built", {}, until(25)},
    {"camp", {}, until(26)},
    {"attack", {}, until(27)},
    {"army", {}, until(28)},
    {"sent", {}, until(29)},
    {"won", {}, until(31)},
    {"treasure", {}, until(32)},
    {"take", {}, until(33)},
    {"reserve", {}, until(34)},
    {"taken", {}, until(35)},
    {"leave", {}, until(36)},
});
// clang-format on
}  // namespace walk
