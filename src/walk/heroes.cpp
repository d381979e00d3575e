/*
 * Walks through the screens about heroes: army, equipment, gems, training, formation, rebirth,
 * hiring and the display of a hero who was won. CHeroInfo is opened at the first stop and stays
 * open up to "formation", so the stops between turn it to another hero or tab instead of opening
 * it again. Windows above it are closed, or left by their back button, before the next turn. One
 * stop runs three frames of zero length between the turn and its tap on btn6, so that the screen
 * can catch up first.
 */
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/Dev/CGemMelt.h"
#include "game/Ui/MainCity/Hero/CClothChange.h"
#include "game/Ui/MainCity/Hero/CClothUp.h"
#include "game/Ui/MainCity/Hero/CFormation.h"
#include "game/Ui/MainCity/Hero/CGemChange.h"
#include "game/Ui/MainCity/Hero/CGemInfo.h"
#include "game/Ui/MainCity/Hero/CHeroBag.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/CHeroStarUp.h"
#include "game/Ui/MainCity/Hero/CSoldierUp.h"
#include "game/Ui/MainCity/Hero/CSoldierUpInfo.h"
#include "game/Ui/MainCity/Hero/ClothInfo.h"
#include "game/Ui/MainCity/Hero/GemUp.h"
#include "game/Ui/MainCity/Pub/CPubNew.h"
#include "game/Ui/UiBase/Over.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

/// Turns the open hero screen to a hero and a tab.
static std::function<void()> look(int64_t heroId, const char* tab) {
  // Returns the action without running it, so it can stand in the table as it is. Inside another
  // lambda it needs a second pair of parentheses, as in `look(101, "equip")()`. The tab is kept as
  // a bare pointer, so pass a string literal or something else that outlives the table.
  return [=] {
    // Relies on CHeroInfo being open, as the pointer is not tested. The hero is changed before the
    // tab, so the tab is set for the new hero: `look(104, "equip")` selects 104 and then shows his
    // equipment.
    shown<CHeroInfo>()->changeSelHeroIndex(heroId);
    shown<CHeroInfo>()->setRightTagState(tab);
  };
}

// clang-format off
static const Area heroes("heroes", {
    {"hub", onCity("HeroInfo"), isShown<CHeroInfo>},
    {"army", taps<CHeroInfo>("btn"), isShown<CSoldierUp>},
    {"army-level", taps<CSoldierUp>("unlock_btn"), isShown<CSoldierUpInfo>},
    {"equipment", [] { close<CSoldierUp>(); look(101, "equip")(); }, isShown<CHeroInfo>},
    {"equipment-info", taps<CHeroInfo>("btn3"), isShown<ClothInfo>},
    {"equipment-change", taps<CHeroInfo>("change_btn"), isShown<CClothChange>},
    {"equipment-level", [] { tap<CClothChange>("backbtn"); tap<CHeroInfo>("uplevel_btn"); }, isShown<CClothUp>},
    {"equipment-skill", [] { look(104, "equip")(); for (int i = 0; i < 3; i++) Director::get().frame(0); tap<CHeroInfo>("btn6"); }, isShown<ClothInfo>},
    {"gems", look(101, "diamond"), isShown<CHeroInfo>},
    {"gem-info", [] { Director::get().touches().tap(*shown<CHeroInfo>()->find("diamondPanel")->find("btn1")); }, isShown<CGemInfo>},
    {"gem-change", taps<CGemInfo>("change_btn"), isShown<CGemChange>},
    {"gem-level", [] { tap<CGemChange>("backbtn"); tap<CGemInfo>("uplevel_btn"); tap<GemUp>("selectbtn"); }, isShown<GemUp>},
    {"training", look(101, "up"), isShown<CHeroInfo>},
    {"star-up", look(102, "up"), isShown<CHeroInfo>},
    {"star", taps<CHeroInfo>("hero_up"), isShown<CHeroStarUp>},
    {"fates", [] { close<CHeroStarUp>(); look(106, "group")(); }, isShown<CHeroInfo>},
    {"formation", [] { close<CHeroInfo>(); onCity("Formation")(); }, isShown<CFormation>},
    {"formation-fates", [] {
       // Calls the handler directly instead of touching the screen, so it does not matter where
       // the two heroes stand in the list or whether they are in view.
       for (int64_t hero : {104, 106}) shown<CFormation>()->OnHeroClick(hero);  // the three sworn brothers
       // Comes after both clicks, so that the fates are opened for the formation with these heroes
       // in it. The name btn is too common to search the whole screen for, hence the way through
       // groupPanel.
       Director::get().touches().tap(*shown<CFormation>()->find("groupPanel")->find("btn"));
     }, isShown<CFormation>},
    {"rebirth", [] { close<CFormation>(); Director::get().running()->add(make<CHeroBag>(CHeroBag::Reborn)); }, isShown<CHeroBag>},
    {"rebirth-all", [] { Director::get().touches().tap(*shown<CHeroBag>()->find("rebornPanel")->find("ALL_CheckBox")); }, isShown<CHeroBag>},
    {"sale", taps<CHeroBag>("btn_sell"), isShown<CHeroBag>},
    {"hall", [] { close<CHeroBag>(); onCity("Pub")(); }, isShown<CPub>},
    {"hired", taps<CPub>("btn_1"), isShown<CPubNew>},
    {"hired-again", taps<CPubNew>("btn_again"), isShown<CPubNew>},  // somebody new once more, then pieces
    {"hired-pieces", taps<CPubNew>("btn_again"), [] { return shown<CPubNew>()->find("Panel_1_piece")->visible(); }},
    {"hired-ten", [] { close<CPubNew>(); tap<CPub>("btn_10"); }, [] { return isShown<CPubNew>() && shown<CPubNew>()->find("buttons")->shown(); }},
    {"gem-melt", [] { close<CPub>(); qel::putOver(make<CGemMelt>(qel::KingData->BagData->gemstones, 1062)); }, isShown<CGemMelt>},
    {"won-hero", [] { close<CGemMelt>(); qel::putOver(make<DisplayHero>(80004001)); }, isShown<DisplayHero>},
});
// clang-format on
}  // namespace walk
