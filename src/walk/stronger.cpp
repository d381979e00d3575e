/*
 * Walks the player through the academy, the advisor's pages, the smithy and the god equipment, one
 * area each. A step pairs an action with the condition that shows it has worked. The order
 * matters, since an action taps or closes what an earlier step opened: "fed" taps inside the GoeUp
 * that "feed" brought up. Where a dialog would cover the next button, the next step closes it
 * first.
 */
#include "game/Ui/MainCity/Academy/CSchool.h"
#include "game/Ui/MainCity/GodEquip/CDivineTroops.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipChange.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipIllus.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipInfo.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipPK.h"
#include "game/Ui/MainCity/GodEquip/CSearchConfirmDialog.h"
#include "game/Ui/MainCity/GodEquip/CSweepGift.h"
#include "game/Ui/MainCity/GodEquip/GoeUp.h"
#include "game/Ui/MainCity/Hero/CSkillTip.h"
#include "game/Ui/MainCity/Hero/CSkillUp.h"
#include "game/Ui/MainCity/Smithy/CSmithyLayer.h"
#include "game/Ui/MainCity/Sys/CEquipDetail.h"
#include "game/Ui/MainCity/Sys/CHeroDetail.h"
#include "game/Ui/MainCity/Sys/TipsManLayer.h"
#include "game/Ui/UiBase/Over.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

// clang-format off
static const Area academy("academy", {
    {"studying", onCity("School"), isShown<CSchool>},
    {"question", taps<CSchool>("cancel_btn"), isShown<CSchool>},
    {"skill", [] { close<CSchool>(); onCity("SkillUp", {{"heroId", 101}})(); }, isShown<CSkillUp>},
    {"skill-of-book", [] { close<CSkillUp>(); onCity("SkillTip", {{"skillId", 22000101}})(); }, isShown<CSkillTip>},
});

// CHeroDetail and CEquipDetail are put over the advisor with fixed ids rather than opened by a
// tap, so "equipment" and "gift" have to close them before they tap TipsManLayer again.
static const Area advisor("advisor", {
    {"articles", onCity("TipsManLayer"), isShown<TipsManLayer>},
    {"article", taps<TipsManLayer>("passage_btn"), isShown<TipsManLayer>},
    {"heroes", taps<TipsManLayer>("btn_hero"), isShown<TipsManLayer>},
    {"hero", [] { qel::putOver(make<CHeroDetail>(80004007)); }, isShown<CHeroDetail>},
    {"fates", taps<CHeroDetail>("btn_group"), isShown<CHeroDetail>},
    {"skills", taps<CHeroDetail>("btn_skill"), isShown<CHeroDetail>},
    {"equipment", [] { close<CHeroDetail>(); tap<TipsManLayer>("btn_equipment"); }, isShown<TipsManLayer>},
    {"piece", [] { qel::putOver(make<CEquipDetail>(31232001)); }, isShown<CEquipDetail>},
    {"gift", [] { close<CEquipDetail>(); tap<TipsManLayer>("strategy_btn"); }, isShown<TipsManLayer>},
});

// All four steps share one condition, which holds from the first step on. It tells that the smithy
// is still open, not which of its pages a tap has brought up.
static const Area smithy("smithy", {
    {"strengthen", onCity("SmithyLayer"), isShown<CSmithyLayer>},
    {"compose", taps<CSmithyLayer>("btn_compose"), isShown<CSmithyLayer>},
    {"decompose", taps<CSmithyLayer>("btn_decompose"), isShown<CSmithyLayer>},
    {"melt", taps<CSmithyLayer>("btn_reduction"), isShown<CSmithyLayer>},
});

// "keep" and "search" both wait for a CSearchConfirmDialog, so "rewards" closes the first one in
// between, or "search" would pass on the old dialog. The first gets a callback that does nothing.
// "found" waits for the dialog to be gone, which leaves CGodEquipPK free for "challenger" to tap.
static const Area godEquipment("god-equipment", {
    {"hub", onCity("DivineTroops"), isShown<CDivineTroops>},
    {"piece", taps<CDivineTroops>("item_Panel_1"), isShown<CGodEquipInfo>},
    {"change", taps<CGodEquipInfo>("change_btn"), isShown<CGodEquipChange>},
    {"feed", [] { tap<CGodEquipChange>("backbtn"); tap<CGodEquipInfo>("uplevel_btn"); }, isShown<GoeUp>},
    {"fed", [] { tap<GoeUp>("materialListcell"); tap<GoeUp>("add_btn"); }, isShown<GoeUp>},
    {"bag-piece", [] { tap<GoeUp>("backbtn"); tap<CDivineTroops>("midPanel"); tap<CDivineTroops>("itemListcell"); }, isShown<CGodEquipBagPiece>},
    {"chapter", [] { close<CGodEquipBagPiece>(); tap<CDivineTroops>("PK_btn"); }, isShown<CGodEquipPK>},
    {"chapter-atlas", taps<CGodEquipPK>("illustration_btn"), isShown<CGodEquipIllus>},
    {"keep", [] { close<CGodEquipIllus>(); qel::putOver(make<CSearchConfirmDialog>([](auto) {})); }, isShown<CSearchConfirmDialog>},
    {"rewards", [] { close<CSearchConfirmDialog>(); tap<CGodEquipPK>("get_all_btn"); }, isShown<godEquip::CSweepGift>},
    {"search", [] { close<godEquip::CSweepGift>(); tap<CGodEquipPK>("look_for_btn"); }, isShown<CSearchConfirmDialog>},
    {"found", taps<CSearchConfirmDialog>("update_all_btn"), [] { return !isShown<CSearchConfirmDialog>(); }, Stop::Strip},
    {"challenger", taps<CGodEquipPK>("PK_btn"), isShown<CGodEquipPK>},
});
// clang-format on
}  // namespace walk
