#include "game/Ui/Load/CLoading.h"
#include "game/Ui/MainCity/CNotice.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CHealthTipsLayer.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CRegisterLayer.h"
#include "game/Ui/Start/CRegisterSuccessLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/CServerListLayer.h"
#include "game/Ui/Start/CStartAnimationLayer.h"
#include "game/Ui/Start/CStartGameLayer.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

// clang-format off
/// From the start to the city: every walk begins with it.
static const Area start("start", {
    {"notice", {}, isShown<CHealthTipsLayer>},
    {"film", {}, isShown<CStartAnimationLayer>},
    {"boot", taps<CStartAnimationLayer>("cg_jump"), isShown<CStartGameLayer>, Stop::Passing},
    {"login", {}, isShown<CLoginLayer>},
    {"account", taps<CLoginLayer>("LOG_btn"), isShown<CRegisterLayer>},
    {"registered", [] { tap<CRegisterLayer>("close_btn"); tap<CLoginLayer>("fast_btn"); }, isShown<CRegisterSuccessLayer>},
    {"select-server", taps<CRegisterSuccessLayer>("login_btn"), isShown<CSelectServerLayer>},
    {"announcements", taps<CSelectServerLayer>("notice_btn"), isShown<CNotice>},
    {"servers", [] { tap<CNotice>("close_btn"); tap<CSelectServerLayer>("server_btn"); }, isShown<CServerListLayer>},
    {"new-role", [] { tap<CServerListLayer>("back_btn"); tap<CSelectServerLayer>("start_btn"); }, isShown<CCreateUser>},
    {"loading", taps<CCreateUser>("OK_btn"), isShown<CLoading>, Stop::Passing},
    {"city", {}, isShown<CMainCityLayer>},
});
// clang-format on
}  // namespace walk
