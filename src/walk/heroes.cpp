#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/Hero/CFormation.h"
#include "game/Ui/MainCity/Hero/CHeroBag.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

static const Area heroes("heroes", {
    {"hub", onCity("HeroInfo"), isShown<CHeroInfo>},
    {"equipment", taps<CHeroInfo>("btn_equip"), isShown<CHeroInfo>},
    {"equipment-info", taps<CHeroInfo>("btn1"), isShown<CHeroInfo>},
    {"equipment-change", taps<CHeroInfo>("change_btn"), isShown<CHeroInfo>},
    {"equipment-level", [] { tap<CHeroInfo>("backbtn"); tap<CHeroInfo>("uplevel_btn"); }, isShown<CHeroInfo>},
    {"gems", [] { shown<CHeroInfo>()->setRightTagState("diamond"); }, isShown<CHeroInfo>},
    {"training", [] { shown<CHeroInfo>()->setRightTagState("up"); }, isShown<CHeroInfo>},
    {"fates", [] { shown<CHeroInfo>()->setRightTagState("group"); }, isShown<CHeroInfo>},
    {"formation", [] { close<CHeroInfo>(); onCity("Formation")(); }, isShown<CFormation>},
    {"hero-bag", [] { close<CFormation>(); Director::get().running()->add(make<CHeroBag>(CHeroBag::Reborn)); }, isShown<CHeroBag>},
});
}  // namespace walk
