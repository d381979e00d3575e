// How the session controller goes on after errors, lost links and logouts.
#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Director.h"
#include "engine/Native.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/Roots.h"
#include "game/Logic/BootHooks.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/Logic/Sparring.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

using namespace qel;

namespace {
constexpr int kDecisionDelay = 40, kNetworkDelay = 30, kReturnDelay = 5;  // frames
constexpr int64_t kBackgroundTime = 120;                                  // seconds
constexpr char kUnstable[] = "您的网络不稳定，请重新登录！";

enum : int64_t { kLinkInvalid = 1004, kMailGone = 1085, kOtherDevice = 1137, kMaintenance = 1580 };

/// Refusals that their screens deal with by themselves.
bool isSilent(int64_t code, int64_t request) {
  // For these five requests only codes 1452 and 1093 are shown; a 1200 in answer to 10077 stays
  // silent.
  for (int64_t silent : {10077, 10087, 10117, 10119, 10935})
    if (request == silent) return code != 1452 && code != 1093;
  return (code == 1094 && request == 10625) || ((code == 1262 || code == 1261) && request == 10349);
}

// The platform's own answer counts if it gives one, with "true" or "1" for yes; otherwise the
// engine is asked.
bool isOnline() {
  const auto told = Native::call("", "gIsNetworkConnected");
  return told ? *told == "true" || *told == "1" : Device::online();
}
}  // namespace

/// True while the player sees that dialog.
bool CLogic::isOpen(const Ref<Node>& dialog) { return dialog && dialog->parent() == Director::get().running(); }

/// True on the loading scene that lies under all others: it reconnects or leads to the login scene.
bool CLogic::onRootLoading() const { return scenes && scenes->getCurRunningSceneId() == SceneId::Loading && scenes->getSceneNum() == 1; }

// Sorts an error reply by its code. A lost link or a dialog ends the matter here; other codes go
// on to a tip unless `isSilent` holds it back, and a mail that is gone refreshes the mail screen
// as well.
void CLogic::doError(const CSockMessage& reply) {
  const auto error = messageManager->takeError(reply);
  if (!error) return;
  switch (error->code) {
    case kLinkInvalid: return doReconnectLogic();
    case kMaintenance: notice_ = hooks::ask(error->message, [](bool) { Platform::exitGame(); }, true); return;
    case kOtherDevice:
      notice_ = hooks::ask(error->message, life_.guard([this](bool) { doLogout(); }), false);
      // Makes the next `doReconnectLogic` do nothing, so that the dialog isn't followed by an
      // attempt to reconnect.
      isOtherDeviceRepeatLogin_ = true;
      return;
    case kMailGone: eventManager->sendEvent("RefreshMailUI"); break;
    default: break;
  }
  if (!isSilent(error->code, reply.body["code"].num())) showTips(error->message);
}

// Several causes may call this in a row; one decision comes of them, as a pending `decision_`
// blocks the rest. It also does nothing while a notice is open. The flag of the other device is
// used up by a single call.
void CLogic::doReconnectLogic() {
  if (std::exchange(isOtherDeviceRepeatLogin_, false) || isOpen(notice_) || decision_) return;
  decision_ = Tools->doLater(kDecisionDelay, life_.guard([this] {
    // Cleared first, because the handle stands for "pending" and would block later calls.
    decision_ = {};
    decide();
  }));
}

// Chooses how to go on once the delay is over. Offline the player is asked; from an ordinary scene
// the way leads back to the root loading scene, which reconnects. If that scene was already
// reconnecting, a changed network starts it anew, and an unchanged one means the attempt failed,
// so the login scene follows.
void CLogic::decide() {
  // A network change still waiting for its own timer counts too; the timer is then removed, since
  // this decision covers it.
  const bool changed = std::exchange(networkChanged_, false) || connectionChange_;
  updater->remove(std::exchange(connectionChange_, {}));
  if (!scenes) return;
  if (!isOnline()) return askForNetwork();
  if (isOpen(networkQuestion_)) networkQuestion_->remove();

  const int scene = scenes->getCurRunningSceneId();
  if (onRootLoading()) {
    if (rootTask_ != ToLoadingType::RECONNECT) return;  // it leads to the login scene anyway
    clearCashData();
    if (changed) {
      setToLoadingType(ToLoadingType::RECONNECT);
      return scenes->replaceScene(SceneId::Loading);  // which begins anew
    }
  } else if (scene != SceneId::Login) {
    clearCashData();
    setToLoadingType(ToLoadingType::RECONNECT);
    setToLoadingFromSceneId(scene);
    return scenes->popToRootScene();
  }
  loginSceneToLoginLayer();
  Tools->delayTips(kUnstable);  // on the new scene
}

void CLogic::askForNetwork() {
  if (isOpen(networkQuestion_)) return;
  const auto answer = [this](bool retry) {
    if (!retry) return goToLogin();
    // From a count of 1, three retries lead to 4; the fourth makes it 5, goes to the login scene
    // and sets it back to 1.
    if (++reconnectConfirmTime_ > 4) {
      reconnectConfirmTime_ = 1;
      return goToLogin();
    }
    doReconnectLogic();
    eventManager->sendEvent("reStartSelect");
  };
  networkQuestion_ = hooks::ask("您的网络不稳定，请检查网络后重连！", life_.guard(answer), false);
}

// The root loading scene and the login scene have no session to end, so the scene is simply
// replaced; elsewhere a full logout is needed.
void CLogic::goToLogin() {
  if (onRootLoading() || scenes->getCurRunningSceneId() == SceneId::Login) loginSceneToLoginLayer();
  else doLogout();
}

void CLogic::loginSceneToLoginLayer() {
  setEnterLoginSceneType(EnterLoginSceneType::START_LOGIN);
  scenes->replaceScene(SceneId::Login);
}

// Changes that come within the delay are taken as one.
void CLogic::doConnectionChange() {
  if (connectionChange_) return;
  connectionChange_ = Tools->doLater(kNetworkDelay, life_.guard([this] {
    connectionChange_ = {};
    doReconnectLogic();
    // True only if a decision is now pending; where the call was dropped, no later decision should
    // take this change for its own.
    networkChanged_ = bool(decision_);
  }));
}

void CLogic::doApplicationDidEnterBackground() { backgroundSince_ = deviceTime() / 1000; }

void CLogic::doApplicationWillEnterForeground() {
  const auto since = std::exchange(backgroundSince_, 0);
  // A stay of exactly 120 seconds is still ignored, 121 isn't. Without a noted start, `since` is 0
  // and nothing happens.
  if (!since || deviceTime() / 1000 - since <= kBackgroundTime) return;
  Tools->doLater(kReturnDelay, life_.guard([this] {
    // Checked after the delay, when a network change may already have begun its own way to a
    // decision.
    if (!connectionChange_ && connection && connection->state() == CSockConnection::state_working) doReconnectLogic();
  }));
}

// Puts the data of the session back to its beginning, for a reconnection as well as a logout.
// State that belongs to one player or session must be reset here, or the next one inherits it.
void CLogic::clearCashData() {
  data::makeRoots();
  followClock();
  if (dataCenter) dataCenter->reset();
  clearNotices();
  autoSwithType = AutoSwithType::NONE;
  needExitTower = false;
  sparring::forget();
  forgetFetch();
  gvgBattleCityId = 0;
  gvgWarEnterErrorMsg = {};
  isOtherDeviceRepeatLogin_ = false;
  hooks::forgetMonthCards();
  hooks::broadcastClear();
  if (bootHooks) bootHooks->requests.clear();
}

// Ends the session and leads to the login scene, directly or by way of the root loading scene,
// whose task tells a switch made by the publisher from one made in the game.
void CLogic::doLogout(bool switchedByPublisher) {
  if (::APP_CHANNEL == qel::APP_CHANNEL::PELMO_ANDROID) hooks::pelmoLogout();
  hooks::forgetGuide();
  if (const auto link = connection) link->close();
  // A decision still pending would reconnect the session that ends here.
  updater->remove(std::exchange(decision_, {}));
  clearCashData();

  const int scene = scenes->getCurRunningSceneId();
  const auto transition = scenes->getCurLoadingId();
  const auto to = transition.find("to");
  // During a transition the scene it leads to is noted instead of the loading scene: an id such as
  // "3to7" gives 7.
  setToLoadingFromSceneId(scene == SceneId::Loading && to != transition.npos ? int(Value(transition.substr(to + 2)).num()) : scene);
  if (scene == SceneId::Login) return loginSceneToLoginLayer();
  setToLoadingType(switchedByPublisher ? ToLoadingType::PELMO_SWITCH_ACCOUNT : ToLoadingType::SWITCH_ACCOUNT);
  // The root can't be popped to from itself, so there the login scene replaces it.
  onRootLoading() ? loginSceneToLoginLayer() : scenes->popToRootScene();
}
