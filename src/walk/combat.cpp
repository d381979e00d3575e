/*
 * Goes through several kinds of fight and the windows around them: the arena, a replayed report, a
 * siege, sparring, and the instance stages up to a lost one. Steps with an empty action only wait,
 * so one battle can serve several of them: "fight-blow" starts it, "fight-skill" and "fight-death"
 * watch the same battle, and the tap on jump_btn then leads to its result. Steps that share a
 * battle must therefore keep its order.
 */
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Ui/Comm/CGetItemTips.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/RotateLayer.h"
#include "game/Ui/MainCity/Fight/ArenaWindows.h"
#include "game/Ui/MainCity/Fight/CArena.h"
#include "game/Ui/MainCity/Fight/CDailyInfo.h"
#include "game/Ui/MainCity/Fight/CHpAdd.h"
#include "game/Ui/MainCity/Fight/CInstanceZones.h"
#include "game/Ui/MainCity/Fight/CPlayerInfo.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatDetailInfo.h"
#include "game/Ui/War/CCombatResult.h"
#include "game/Ui/War/CCombatResultLose.h"
#include "game/Ui/War/CCombatResultPVP.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

/// True while some figure on the battlefield plays an animation of that name.
static std::function<bool()> plays(const char* animation) {
  return [=] {
    // A std::function, because the lambda has to call itself by name. It holds itself by
    // reference, which works as it is used only within this call.
    const std::function<bool(Node&)> look = [&](Node& node) {
      const auto figure = dynamic_cast<Skeleton*>(&node);
      // The start of the name is enough, so "attack" would also accept "attack2". A hidden figure
      // does not count, but its children are still searched.
      if (figure && node.shown() && figure->playing().starts_with(animation)) return true;
      return std::any_of(node.children().begin(), node.children().end(), [&](auto& child) { return look(*child); });
    };
    const auto field = shown<CCombat>();
    // Without a battle the answer is false, so a step can ask before the battle has opened.
    return field && look(field->map());
  };
}
static std::function<void()> enters(const char* combatId) {
  // Only the pointer is kept, so the id has to be a literal or live as long as the table.
  return [=] { qel::Logic->enterCombat(combatId); };
}

/// Nothing in the game opens it yet.
static void showCarousel() {
  auto& scene = *Director::get().running();
  const auto ring = scene.add(make<RotateLayer>(scene), qel::Level::Window);
  const Size view = Director::get().visibleSize();
  // Half of each side gives the centre: a view of 960 by 640 would put the ring at 480, 320.
  ring->setPosition({view.w / 2, view.h / 2});
  for (const char* hero : {"zhaoyun", "guanyu", "zhangliao", "zhouyu", "ganning"}) ring->addMenuItem(CHeroModelNode::createWithAtlas(hero, 0.9f));
}

/// Fights for a stage that no troop wins.
static void enterLast() {
  const auto zones = shown<CInstanceZones>();
  // The stage is built from values given here instead of being picked from the list, but it still
  // hangs on CInstanceZones, which must be open.
  const auto stage = zones->add(make<CDailyInfo>(Value{{"actTypeRiskId", 3}, {"num", 1}, {"maxPkNum", 3}, {"curActRiskId", 30040}}), qel::Level::Window);
  // The window was added only just now, so a frame runs before its button is looked up and tapped.
  Director::get().frame(0);
  Director::get().touches().tap(*stage->find("startfighting_btn"));
}

// clang-format off
static const Area combat("combat", {
    {"arena", onCity("Arena"), isShown<CArena>},
    {"arena-rewards", taps<CArena>("gift_btn"), isShown<CGift>},
    {"arena-opponent", [] { close<CGift>(); tap<CArena>("num_1"); }, isShown<CPlayerInfo>},
    {"fight-blow", taps<CPlayerInfo>("OK_btn"), plays("attack"), Stop::Strip},
    {"fight-skill", {}, plays("skill"), Stop::Strip},
    {"fight-death", {}, plays("die"), Stop::Strip},
    {"fight-result", taps<CCombat>("jump_btn"), isShown<CCombatResultPVP>},
    {"fight-details", taps<CCombatResultPVP>("info_btn"), isShown<CCombatDetailInfo>},
    {"arena-best", [] { close<CCombatDetailInfo>(); tap<CCombatResultPVP>("back_btn"); }, isShown<CHighestGiftLayer>},
    {"arena-after", taps<CHighestGiftLayer>("OK_btn"), isShown<CArena>},
    {"arena-reports", taps<CArena>("report_btn"), isShown<CReport>},
    {"report-replayed", taps<CReport>("play_btn"), isShown<CCombat>},
    {"report-result", taps<CCombat>("jump_btn"), isShown<CCombatResultPVP>},
    {"report-after", taps<CCombatResultPVP>("back_btn"), isShown<CReport>},
    {"siege", enters("siege"), plays("ww_fortress_change"), Stop::Strip},
    {"siege-result", {}, isShown<CCombatResultPVP>},
    {"back", taps<CCombatResultPVP>("back_btn"), isShown<CArena>},
    {"sparring", enters("spar"), isShown<CCombat>},
    {"sparring-result", taps<CCombat>("jump_btn"), isShown<CCombatResult>},
});

// The steps "weakened" and "line-up" have no condition. "line-up" removes the last child of
// CDailyInfo, which is meant to be what "weakened" put on top, so nothing else may be added in
// between.
static const Area instances("instances", {
    {"list", onCity("InstanceZones"), isShown<CInstanceZones>},
    {"stage", [] { Director::get().touches().tap(*shown<CInstanceZones>()->find("btn")); }, isShown<CDailyInfo>},
    {"weakened", taps<CDailyInfo>("change_btn"), {}},
    {"line-up", [] { shown<CDailyInfo>()->children().back()->remove(); tap<CDailyInfo>("formation_btn"); }, {}},
    {"fight", taps<CDailyInfo>("start_btn"), isShown<CCombat>},
    {"result", taps<CCombat>("jump_btn"), isShown<CCombatResult>},
    {"after", {}, [] {  // the king may rise first, if no area before has lifted him
       close<CKingLvUpLayer>();
       // This runs at each check, so the result is tapped only while it is still open; afterwards
       // the calls just wait for the stage window.
       if (isShown<CCombatResult>()) tap<CCombatResult>("next_btn");
       return isShown<CDailyInfo>();
     }},
    {"swept", [] { tap<CDailyInfo>("btn_1"); tap<CDailyInfo>("ALLClean_btn"); }, isShown<CGetItemTips>, Stop::Strip},
    {"stamina", onCity("HpAdd"), isShown<CHpAdd>},
    {"carousel", [] { close<CHpAdd>(); showCarousel(); }, isShown<RotateLayer>},
    {"too-strong", [] { close<RotateLayer>(); close<CDailyInfo>(); enterLast(); }, isShown<CCombat>},
    {"lost", taps<CCombat>("jump_btn"), isShown<CCombatResultLose>},
    {"hint", taps<CCombatResultLose>("btn_1"), isShown<CMainCityLayer>},
});
// clang-format on
}  // namespace walk
