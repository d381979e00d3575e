#include "game/Tools/MsgCenter.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "game/Data/Roots.h"
#include "game/Net/Session.h"
#include "game/Tools/UserEventManager.h"

namespace {
constexpr uint32_t kEnterWar = 10373;

/// A body as the log may show it: without what opens an account or signs a payment.
Value withoutSecrets(const Value& value) {
  static const std::string secrets[] = {"token", "payToken", "extInfo", "passwd", "sign", "signature"};
  if (value.isList()) {
    Value list = Value::list();
    for (auto& item : value.items()) list.push(withoutSecrets(item));
    return list;
  }
  if (!value.isTable()) return value;
  Value table = Value::table();
  for (auto& [name, field] : value.fields())
    table.set(name.text(), std::find(std::begin(secrets), std::end(secrets), name.text()) != std::end(secrets) ? "***" : withoutSecrets(field));
  return table;
}

/// Too frequent to be worth a line.
bool quiet(uint32_t number) { return number == 10380 || number == 10386 || number == 100004; }
}  // namespace

CMsgCenter::CMsgCenter(const std::vector<Route>& table) {
  for (auto& route : table)
    for (auto number : route.numbers) cmdNumToDo_[number] = route.action;
}

void CMsgCenter::onMessage(const CSockMessage& message) {
  if (isLogging() && !quiet(message.cmdNum))
    cclog("[" + std::to_string(message.cmdNum) + "]" + message.name + " " + toJson(withoutSecrets(message.body)));
  const data::HeldRoots held;
  if (auto known = cmdNumToDo_.find(int(message.cmdNum)); known != cmdNumToDo_.end()) known->second(message.body, known->first);
}

void CMsgCenter::onError(const CSockMessage& reply) {
  if (!qel::session) return;
  if (reply.body["code"].num() != kEnterWar) return qel::session->doError(reply);
  qel::session->gvgWarEnterErrorMsg = reply;
  if (qel::eventManager) qel::eventManager->sendEvent("WarEnterError");
}

void CMsgCenter::onConnected() {
  if (qel::eventManager) qel::eventManager->sendEvent("NetConnected");
}
