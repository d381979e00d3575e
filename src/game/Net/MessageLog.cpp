/*
 * Turns a message into one log line: the time, the number in brackets, the name and the body as
 * JSON, after a copy of the body has had its secret fields masked. The switch for logging and the
 * list of frequent numbers are asked first, so a message that isn't logged costs no copy.
 */
#include "game/Net/MessageLog.h"

#include <algorithm>
#include <ctime>

#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Log.h"

namespace {
/// A body as the log may show it: without what opens an account or signs a payment.
Value withoutSecrets(const Value& value) {
  // Names must match exactly but at whatever depth they stand, since lists and tables are walked
  // down. A match hides the whole field, even a table.
  static const std::string secrets[] = {"token", "payToken", "extInfo", "passwd", "pfKey", "cdKey", "sign", "signature"};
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

/// "15:04:05.123"
std::string timeOfDay() {
  const int64_t now = deviceTime();
  const std::time_t seconds = now / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  char text[16];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d.%03d", local.tm_hour, local.tm_min, local.tm_sec, int(now % 1000));
  return text;
}
}  // namespace

void logMessage(const CSockMessage& message) {
  if (!isLogging() || quiet(message.cmdNum)) return;
  cclog(timeOfDay() + " [" + std::to_string(message.cmdNum) + "]" + message.name + " " + toJson(withoutSecrets(message.body)));
}
