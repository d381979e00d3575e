/*
 * Declares two tables of steps, one through the campaign's chapters, chests, stages and fights,
 * the other through the tower. A step pairs an action, such as a tap on a named node or a window
 * put up directly, with a condition that tells when the wanted screen is there. The order matters,
 * because steps tap or close what earlier ones left open. Some conditions also act: they open or
 * tap the next thing and return false, so they count on being asked again.
 */
#include "game/Data/CDataCenter.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/MainCity/Risk/CNPC.h"
#include "game/Ui/MainCity/Risk/CNPCSelect.h"
#include "game/Ui/MainCity/Risk/CNodeInfo.h"
#include "game/Ui/MainCity/Risk/CNodeSelect.h"
#include "game/Ui/MainCity/Risk/CRisk.h"
#include "game/Ui/MainCity/Risk/CStarAward.h"
#include "game/Ui/MainCity/Risk/CSweepGift.h"
#include "game/Ui/MainCity/Tower/CTowerChallengeLayer.h"
#include "game/Ui/MainCity/Tower/CTowerCleanResult.h"
#include "game/Ui/MainCity/Tower/CTowerEndWnd.h"
#include "game/Ui/MainCity/Tower/CTowerLayer.h"
#include "game/Ui/MainCity/Tower/CTowerNPCLayer.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCombatResult.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

/// Taps a node that stands below another one of the open screen of that class.
template <class T> static std::function<void()> tapsIn(const char* above, const char* name) {
  // The lambda copies the two pointers and not the text, so the strings must outlive the step, as
  // literals do. The lookup goes in two stages because node names repeat: "btn" is tapped below
  // node_6 for one stage and below node_3 for another.
  return [=] {
    Node* panel = shown<T>() ? shown<T>()->find(above) : nullptr;
    if (Node* node = panel ? panel->find(name) : nullptr) Director::get().touches().tap(*node);
  };
}
/// True once the screen of that class shows that node.
template <class T> static std::function<bool()> shows(const char* name) {
  return [=] {
    Node* node = shown<T>() ? shown<T>()->find(name) : nullptr;
    // A node that exists but is hidden counts as not there yet.
    return node && node->shown();
  };
}
/// Whether the window of a stage is open with its battlefield.
static bool showsStage() {
  auto* open = shown<CNodeInfo>();
  // The cast gives null for a missing node as well as for one that is no Image, so one check below
  // covers both.
  const auto* map = open ? dynamic_cast<Image*>(open->find("map")) : nullptr;
  return map && !map->picture().empty();
}
/// Taps the chapter in which the player fights.
static void openFighting() {
  // The mark stands beside the button of its own chapter, so going through its parent picks that
  // chapter's comm_btn and not another of the same name. Without the mark nothing happens, which
  // lets a condition call this repeatedly.
  if (Node* mark = shown<CRisk>() ? shown<CRisk>()->find("here") : nullptr) Director::get().touches().tap(*mark->parent()->find("comm_btn"));
}

/// Opens a chapter's stages in place of those that are open.
static void openStages(int64_t chapter) {
  close<CNodeSelect>();
  // The row also supplies the type by which the open chapters are chosen.
  const Row row = qel::Tools->takeConfig("config/Data/main/riskparentscene", chapter);
  if (shown<CRisk>()) shown<CRisk>()->add(make<CNodeSelect>(row, qel::dataCenter->takeOpenChapters(row.num("type"))), qel::Level::Window, "nodeSelectLayer");
}
/// Takes the reward of a passed chapter, step by step; true once it is taken.
static std::function<bool()> takesReward(int64_t chapter) {
  return [=] {
    // Each call does at most one step and reads the record afresh, so progress lives in the game's
    // data and not here. For 1001: no record, tap elite_btn; no stages open, open them; gift panel
    // shown, tap hero_btn; passAward above 0, done.
    const auto record = qel::WarData->RiskData->parentList.get(chapter);
    // Chapters above 1000 are on the elite side: 1001 and 1005 tap elite_btn, 19 taps comm_btn.
    // The comma drops the tap's empty result and returns false.
    if (!record) return tapsIn<CRisk>("hardlvPanel", chapter > 1000 ? "elite_btn" : "comm_btn")(), false;
    if (record->passAward > 0) return true;
    if (!shown<CNodeSelect>()) openStages(chapter);
    else if (shows<CNodeSelect>("clear_giftPanel")()) tap<CNodeSelect>(chapter > 1000 ? "hero_btn" : "yuanbao_btn");
    return false;
  };
}

// clang-format off
static const Area campaign("campaign", {
    {"chapters", onCity("Risk"), shows<CRisk>("infoPanel")},
    {"chapters-before", taps<CRisk>("top_btn"), shows<CRisk>("infoPanel")},
    {"chapters-elite", taps<CRisk>("elite_btn"), shows<CRisk>("infoPanel")},
    {"stages-elite", openFighting, shows<CNodeSelect>("infoPanel")},
    {"stages", [] { close<CRisk>(); onCity("Risk")(); }, [] {
       // Once the stages are open this only waits for their panel; tapping the chapter again is
       // left to the time before that.
       if (shown<CNodeSelect>()) return shows<CNodeSelect>("infoPanel")();
       openFighting();
       return false;
     }},
    {"chest-of-friends", [] { shown<CNodeSelect>()->add(make<CStarAward>(qel::Tools->takeConfig("config/Data/main/riskparentscene", 20), 1, CStarAward::Ready), qel::Level::Window); },
     isShown<CStarAward>},
    {"chest", [] { close<CStarAward>(); tapsIn<CNodeSelect>("Panel_20star", "btn_open")(); }, isShown<CStarAward>},
    {"chest-taken", taps<CStarAward>("get_item"), shows<CStarAward>("got_frame")},
    {"helpers", [] { close<CStarAward>(); tap<CNodeSelect>("NPCPanel"); }, isShown<CNPCSelect>},
    {"stage", [] { close<CNPCSelect>(); tapsIn<CNodeSelect>("node_6", "btn")(); }, showsStage},
    {"stage-won", [] { close<CNodeInfo>(); tapsIn<CNodeSelect>("node_3", "btn")(); }, showsStage},
    {"sweep", taps<CNodeInfo>("ALLClean_btn_all"), isShown<risk::CSweepGift>},
    {"hero-won", close<CNodeSelect>, takesReward(1001)},
    {"hero-pieces", close<CNodeSelect>, takesReward(1005)},
    {"gold-won", close<CNodeSelect>, takesReward(19), Stop::Strip},
    {"helper-comes", [] { shown<CNodeSelect>()->add(make<CNPC>("公孙瓒", "hero_head_zhaoyun_2.png", Vec2{100, 80}, [] {})); }, isShown<CNPC>, Stop::Strip},
    {"fight", [] { openStages(20); }, [] {
       // The first calls open the stage from node_6, later ones press its start button, until the
       // battle shows.
       if (shown<CNodeInfo>()) tap<CNodeInfo>("startfighting_btn");
       else tapsIn<CNodeSelect>("node_6", "btn")();
       return isShown<CCombat>();
     }},
    {"fight-won", {}, [] { return tap<CCombat>("jump_btn"), isShown<CCombatResult>(); }},
    {"next-stage", {}, [] { return tap<CCombatResult>("next_btn"), !isShown<CCombat>() && shows<CNodeSelect>("infoPanel")(); }},
});

// The steps "friends" and "end" call the layer's own methods instead of tapping, so that layer
// must already be open.
static const Area tower("tower", {
    {"outside", onCity("TowerLayer"), shows<CTowerLayer>("rightPanel")},
    {"friends", [] { shown<CTowerLayer>()->showFloors(); }, isShown<CTowerLayer>},
    {"bottom", taps<CTowerLayer>("start_btn"), isShown<CTowerChallengeLayer>},
    {"sweep", taps<CTowerChallengeLayer>("ALL_clean_inside_btn"), isShown<CTowerCleanResult>},
    {"inside", [] { close<CKingLvUpLayer>(); close<CTowerCleanResult>(); }, shows<CTowerChallengeLayer>("chanllenge_btn")},
    {"guards", taps<CTowerChallengeLayer>("floorPanel_2"), isShown<CTowerNPCLayer>},
    {"end", [] { close<CTowerNPCLayer>(); shown<CTowerChallengeLayer>()->showTowerEndWnd(); }, isShown<CTowerEndWnd>},
});
// clang-format on
}  // namespace walk
