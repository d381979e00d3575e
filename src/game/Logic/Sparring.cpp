/*
 * Starts an accepted fight once the combat scene can be entered and no result is showing, at once
 * or through a repeated look; a new request replaces the one that waits.
 */
#include "game/Logic/Sparring.h"

#include "game/Logic/Hooks.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Updater.h"

namespace qel::sparring {
namespace {
constexpr int kLook = 10;  // frames between looks whether it can begin
Ticker waiting;

bool canBegin() { return scenes->canGoTo(SceneId::Combat) && !hooks::showsResult(); }
}  // namespace

void begin(std::function<void()> fight) {
  forget();
  if (canBegin()) return fight();
  // Other obstacles, such as a loading scene, are waited out without a hint.
  if (scenes->getCurRunningSceneId() == SceneId::Combat) showTips("战斗结束后即刻开始切磋。");
  waiting = updater->continue_([fight = std::move(fight)] {
    if (!canBegin()) return;
    forget();
    fight();
  }, kLook);
}

void forget() { updater->remove(std::exchange(waiting, {})); }
}  // namespace qel::sparring
