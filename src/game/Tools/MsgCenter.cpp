/*
 * Logs each incoming message and hands its body to the action found by number in a table that the
 * constructor fills; a number without a route ends there. Errors and the news of a connection
 * don't use the table.
 */
#include "game/Tools/MsgCenter.h"

#include "game/Data/Roots.h"
#include "game/Net/MessageLog.h"
#include "game/Net/Session.h"
#include "game/Tools/UserEventManager.h"

namespace {
constexpr uint32_t kEnterWar = 10373;
}  // namespace

CMsgCenter::CMsgCenter(const std::vector<Route>& table) {
  for (auto& route : table)
    for (auto number : route.numbers) cmdNumToDo_[number] = route.action;
}

void CMsgCenter::onMessage(const CSockMessage& message) {
  logMessage(message);
  const data::HeldRoots held;
  if (auto known = cmdNumToDo_.find(int(message.cmdNum)); known != cmdNumToDo_.end()) known->second(message.body, known->first);
}

void CMsgCenter::onError(const CSockMessage& reply) {
  if (!qel::session) return;
  if (reply.body["code"].num() != kEnterWar) return qel::session->doError(reply);
  // Stored before the event goes out, so that a listener can already read it.
  qel::session->gvgWarEnterErrorMsg = reply;
  if (qel::eventManager) qel::eventManager->sendEvent("WarEnterError");
}

void CMsgCenter::onConnected() {
  if (qel::eventManager) qel::eventManager->sendEvent("NetConnected");
}
