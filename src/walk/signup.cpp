/*
 * Walks through the war day in two tables: one for the panel of the city, one for the world map
 * with its city windows. Test messages move the server to a period or a state of the war at the
 * pass, and the window is then opened anew to show it. In the second table the client's data is
 * changed so that the player counts as a guild leader, and this is repeated around its actions and
 * conditions. City windows, member lists and dialogs build on one another, so the order of the
 * stops counts.
 */
#include "engine/Director.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/SignUpRules.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/CMainCityUI.h"
#include "game/Ui/SignUp/CAddArmy.h"
#include "game/Ui/SignUp/CAdminCaptainOperate.h"
#include "game/Ui/SignUp/CBigMapCity.h"
#include "game/Ui/SignUp/CEnrollInput.h"
#include "game/Ui/SignUp/CGvGShortCut.h"
#include "game/Ui/SignUp/CHLGRanking.h"
#include "game/Ui/SignUp/CNoticeChange.h"
#include "game/Ui/SignUp/CQiXieUp.h"
#include "game/Ui/SignUp/CWWEntrance.h"
#include "game/Ui/SignUp/CWarInvite.h"
#include "game/Ui/SignUp/OnAirList.h"
#include "game/Ui/SignUp/SideAdmin.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/WorldMap/CBigMap.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

static void openCity(int64_t cityId) {
  // Two stops in a row may both wait for a CBigMapCity. If the old one stayed, it would satisfy
  // the condition and show the wrong city.
  close<CBigMapCity>();
  // Needs the world map, which the "map" stop opens, and lays the window over it.
  shown<CBigMap>()->add(::make<CBigMapCity>(cityId), qel::Level::Window);
}
/// The war day goes on with that period, and the window of that city opens.
static std::function<void()> opensCity(int64_t cityId, int period) {
  return [=] {
    // Sent before the window opens, so that the request for the new period goes ahead of whatever
    // the window asks for. `opensCity(3, 2)` sends period 2 and opens city 3; `opensCity(3, 6)`
    // later shows the same city in period 6.
    qel::messageManager->sendProtocol("TestWarPeriod", {{"period", period}});
    openCity(cityId);
  };
}
/// Players sign up, and the window of a city opens for which two other countries fight, wherever that is after the battles of the day before.
static void openOthersWar() {
  qel::messageManager->sendProtocol("TestWarPeriod", {{"period", 2}});
  // The window opens from within the reply, so this function returns before it is there and the
  // stop's condition has to wait for it.
  qel::messageManager->sendProtocol("GetCountryWarList", {}, [](const CSockMessage& reply) {
    std::vector<int64_t> ours;
    for (auto& id : reply.body["myCityIds"].items()) ours.push_back(id.num());
    for (auto& entry : reply.body["cityApplys"].items()) {
      const auto war = qel::signup::warOf(entry);
      // Whether the city borders on one of ours decides which part the player may take, so it is
      // worked out before `placeIn` is asked.
      const bool near = qel::signup::borders(war.cityId, ours, qel::Tools->requireConfig("config/Data/battle/WarCityRela"));
      // Opens the first city where he would be a third helper and leaves the callback, so at most
      // one window opens. If no entry fits, nothing opens and the stop is not reached.
      if (qel::signup::placeIn(war, qel::signup::himself(), near, false).role == qel::signup::Role::ThirdHelper) return openCity(war.cityId);
    }
  });
}
/// The client takes the player for the leader of the guild that holds 建邺, so that its orders can be seen.
static void lead() {
  // A reference, so the writes go into the data shared by the whole client and not into a copy.
  // Nothing is sent, which is why the server's next update can undo them.
  auto& king = *qel::KingData->BaseInfoData;
  king.guildId = 103;
  king.guildName = "白马义从";
  king.guildPost = 1;
}
/// At these stops he leads it, though the server brings his true post back now and then.
static std::vector<Stop> led(std::vector<Stop> stops) {
  for (auto& stop : stops) {
    // The capture copies the old function before the new one is assigned. Reading stop.go inside
    // the lambda instead would make it call itself. The comma sets the post first and acts
    // afterwards.
    stop.go = [go = stop.go] { return lead(), go(); };
    // Conditions are wrapped too, so the post is set again whenever one is asked. Stops passed in
    // need both functions: an empty one would be wrapped as well and throw std::bad_function_call
    // when run.
    stop.reached = [reached = stop.reached] { return lead(), reached(); };
  }
  return stops;
}
// Row 1 is the second row of the member list, which must be open and filled by then.
static void tapRow() { Director::get().touches().tap(*dynamic_cast<ListView*>(shown<CMember>()->find("ListView"))->row(1)); }

/// The panel of the city opens on that tab, in that period of the war day or state of the war at the pass.
static std::function<void()> opensPanel(const char* tab, const char* what, int value) {
  return [=] {
    // `what` is the key of the message: `opensPanel("HLG", "pass", -1)` sends pass = -1 and then
    // opens the tab HLG.
    qel::messageManager->sendProtocol("TestWarPeriod", {{what, value}});
    // The stops around it wait for the same type of window, so one left open would pass for the
    // new one. Closing it also makes the panel start afresh in the new state.
    close<CGvGShortCut>();
    onCity("GvGShortCut", tab)();
  };
}

static void openWars() {
  close<CWarInvite>();
  // This is the panel of the city. The window added below has the same name in the namespace onAir
  // and is another type, so closing one does not touch the other.
  close<CGvGShortCut>();
  qel::messageManager->sendProtocol("TestWarPeriod", {{"period", 2}});
  shown<CMainCityLayer>()->add(::make<onAir::CGvGShortCut>(), qel::Level::Window);
}

// clang-format off
static const Area panel("warpanel", {
    {"preview", opensPanel("WW", "period", 1), isShown<CGvGShortCut>},
    {"signup", opensPanel("WW", "period", 2), isShown<CGvGShortCut>},
    {"signup-fast", taps<CGvGShortCut>("fastApply_btn"), isShown<CConfirmDialog>},
    {"signed-up", taps<CConfirmDialog>("YESbtn"), isShown<CGvGShortCut>},
    {"battle", opensPanel("WW", "period", 3), isShown<CGvGShortCut>},
    {"rewards", opensPanel("WW", "period", 6), isShown<CGvGShortCut>},
    {"pass-waiting", [] { qel::messageManager->sendProtocol("TestWarPeriod", {{"turn", 1}}); opensPanel("HLG", "pass", -1)(); }, isShown<CGvGShortCut>},
    {"pass-ready", opensPanel("HLG", "pass", 0), isShown<CGvGShortCut>},
    {"pass-side", taps<CGvGShortCut>("result_btn"), isShown<CWWHelper>},
    {"pass-next", opensPanel("HLG", "pass", -1), isShown<CGvGShortCut>},
    {"pass-own", opensPanel("HLG", "pass", 0), isShown<CGvGShortCut>},
    {"pass-question", taps<CGvGShortCut>("result_btn"), isShown<CConfirmDialog>},
    {"pass-troop", taps<CConfirmDialog>("YESbtn"), isShown<CSelectArmy>},
    {"pass-members", taps<CSelectArmy>("OK_btn"), isShown<CMember>},
    {"pass-battle", opensPanel("HLG", "pass", 1), isShown<CGvGShortCut>},
    {"pass-awards", opensPanel("HLG", "pass", 2), isShown<CGvGShortCut>},
    {"pass-ranking", taps<CGvGShortCut>("view_rank_btn"), isShown<CHLGRanking>},
    {"invitations", onCity("WarInvite"), isShown<CWarInvite>},
    {"wars", openWars, isShown<onAir::CGvGShortCut>},
});

// The table goes through `led` as a whole, unlike the one above. From "signup" to "side-admin" the
// window of city 3 stays open beneath: the dialogs start from it, and "entrance" is built with it.
// "battle-late" replaces it with city 20.
static const Area signup("signup", led({
    {"map", taps<CMainCityUI>("gvgbtn"), isShown<CBigMap>},
    {"bid-own", opensCity(3, 1), isShown<CBigMapCity>},
    {"bid", opensCity(19, 1), isShown<CBigMapCity>},
    {"bid-food", taps<CBigMapCity>("apply_btn"), isShown<CEnrollInput>},
    {"signup-third", openOthersWar, isShown<CWWHelper>},
    {"signup-none", opensCity(7, 2), isShown<CBigMapCity>},
    {"signup", opensCity(3, 2), isShown<CBigMapCity>},
    {"signup-question", taps<CBigMapCity>("apply_btn"), isShown<CConfirmDialog>},
    {"members", taps<CConfirmDialog>("YESbtn"), isShown<CMember>},
    {"member-move", tapRow, isShown<CAdminCaptainOperate>},
    {"members-engines", [] { close<CAdminCaptainOperate>(); tap<CMember>("QiXie"); }, isShown<CMember>},
    {"engines", taps<CMember>("captainBtn"), isShown<CQiXieUp>},
    {"members-armies", [] { close<CQiXieUp>(); tap<CMember>("Army"); }, isShown<CMember>},
    {"armies", taps<CMember>("add_Btn"), isShown<army::CAddArmy>},
    {"members-helpers", [] { close<army::CAddArmy>(); tap<CMember>("Help"); }, isShown<CMember>},
    {"notice", taps<CMember>("change"), isShown<CNoticeChange>},
    {"entrance", [] { close<CNoticeChange>(); shown<CBigMap>()->add(::make<CWWEntrance>(*shown<CBigMapCity>(), 3, 2), qel::Level::Window); }, isShown<CWWEntrance>},
    {"side-admin", taps<CWWEntrance>("admin_btn"), isShown<sideAdmin::CAddArmy>},
    {"battle-late", [] { close<sideAdmin::CAddArmy>(); close<CWWEntrance>(); opensCity(20, 3)(); }, isShown<CBigMapCity>},
    {"rewards", opensCity(3, 6), isShown<CBigMapCity>},
    {"result", taps<CBigMapCity>("checkResult_btn"), isShown<CGVGWarResult>},
    {"settling", opensCity(15, 4), isShown<CBigMapCity>},
    {"truce", opensCity(11, 5), isShown<CBigMapCity>},
}));
// clang-format on
}  // namespace walk
