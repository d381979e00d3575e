/*
 * Takes two kinds of server message about the friends circle: comments go to the cache with one
 * event for the whole batch, achievements to `offer`, which may hold them until "OneBattleFinish".
 */
#include "game/Logic/PostIntake.h"

#include "game/Data/CDataCenter.h"
#include "game/Logic/Hooks.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"

using namespace qel;

PostIntake::PostIntake() {
  messageManager->registerCmd("SendNewFriendComment", life_.guard([](const CSockMessage& message) {
    const auto& notices = message.body["tipList"].items();
    for (auto& notice : notices) dataCenter->cache().insert("FriendsCircleFriendCommentNotify", notice);
    if (!notices.empty()) eventManager->sendEvent("notifyNewComment");
  }));
  messageManager->registerCmd("SendNewFriendEvent", life_.guard([this](const CSockMessage& message) { offer(message.body); }));
  eventManager->listen("OneBattleFinish", life_.guard([this] {
    // Empties the list before offering, so nothing is offered twice.
    for (auto& event : std::exchange(waiting_, {})) hooks::offerPost(event);
  }));
}

// The event's row in the config decides: `value` 0 is offered at once, others wait.
void PostIntake::offer(const Value& event) {
  const Row kind = Tools->takeConfig("config/Data/main/friendeventtmp", event["eventId"].num());
  if (kind.num("value") == 0) hooks::offerPost(event);
  else waiting_.push_back(event);
}
