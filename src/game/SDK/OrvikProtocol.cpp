/*
 * Talks to the publisher's account server and remembers who logged in last. Each request is sent
 * as JSON to one page, and a `flag` of 1 in the answer means success. Registering leads straight
 * into a login, a login that succeeds writes the record, and a later start hands out that record
 * without a request. Saving and loading are the two places that split the token from the record
 * and join it again.
 */
#include "game/SDK/OrvikProtocol.h"

#include "engine/Credentials.h"
#include "engine/Device.h"
#include "engine/Director.h"
#include "engine/Format.h"
#include "engine/Http.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Native.h"
#include "engine/Settings.h"
#include "engine/Storage.h"

namespace qel::sdk {
namespace {
// Names two entries: the record in storage and its token in the keyring.
constexpr char kSavingKey[] = "OrvikUser";

Value deviceInfo() {
  if (const auto info = Native::call("", "gGetDeviceInfo"); info && !info->empty()) return fromJson(*info);
  // Stand in when the native side tells nothing, so that the requests still have a device id, a
  // model and a system version.
  return {{"deviceId", "test-device001"}, {"model", "model001"}, {"sysVersion", "sysv001"}};
}
}  // namespace

void OrvikProtocol::ask(const Value& request, std::function<void(bool, const Value&)> taken) {
  const auto answered = life_.guard([taken](const HttpReply& http) {
    if (!http.done()) return cclog("the publisher's account service doesn't answer, status %d", http.status);
    const Value reply = fromJson(http.body, "the publisher's reply");
    // toText lets the number 1 and the text "1" both count as success.
    taken(reply["flag"].toText() == "1", reply);
  });
  Http::send(
      {.url = Settings::text("orvik.accounts") + "/dialog.php", .post = true, .body = "parm=" + toJson(request), .type = "application/x-www-form-urlencoded"},
      answered);
}

void OrvikProtocol::registerAccount(const std::string& username, const std::string& password, const Done& done) {
  // Success isn't told here: `done` goes on to login, which reports the result of its own request.
  // Only a refused registration ends at this point, with the server's `msg_code`.
  ask({{"mod", "user_sign"}, {"msi", deviceInfo()["deviceId"]}, {"username", username}, {"password", password}}, [=, this](bool ok, const Value& reply) {
    if (ok) login(username, password, done);
    else done("failed", reply["msg_code"]);
  });
}

void OrvikProtocol::login(const std::string& username, const std::string& password, const Done& done) {
  const Value device = deviceInfo();
  const Size window = Director::get().visibleSize();
  const std::string appid = Settings::text("orvik.appid");
  // Model "M1", system "9" and a window of 1280 by 720 give "M1_9_1280_720".
  const std::string ua = device["model"].toText() + "_" + device["sysVersion"].toText() + format("_%g_%g", window.w, window.h);
  ask({{"app", "apps"},
       {"cid", Settings::text("orvik.channel")},
       {"mod", "user_act"},
       {"appid", appid},
       {"username", username},
       {"password", password},
       {"imei", device["deviceId"]},
       {"system", Device::platform() == Device::Platform::Android ? "android" : "ios"},
       {"ua", ua},
       {"appkey", Settings::text("orvik.appkey")}},
      [=, this](bool ok, const Value& reply) {
    if (!ok) {
      done("failed", reply["msg_code"]);
      // A refused login also drops the token kept from an earlier one, so autoLogin fails until a
      // login succeeds again.
      return resetAccountData();
    }
    const Value record{{"uid", username}, {"token", reply["token"].toText()}, {"name", username}, {"channelId", appid}};
    // Comes before the save, so a `done` that calls loadAccountData still gets the previous record
    // and should use the one it is given.
    done("success", record);
    saveAccountData(record);
  });
}

void OrvikProtocol::autoLogin(const Done& done) {
  // The kept token isn't checked with the server. After resetAccountData the record has neither
  // `uid` nor `token` and ends in "autologin_failed".
  const Value record = loadAccountData();
  if (record["uid"].truthy() && record["token"].truthy()) done("success", record);
  else done("autologin_failed", "");
}

void OrvikProtocol::saveAccountData(const Value& record) {
  if (!record.isTable()) return;
  Value open = record;
  open.remove("token");
  // Written even if the record has no token: that is how resetAccountData gets rid of the old one.
  Credentials::set(kSavingKey, record["token"].text());
  storage().set(kSavingKey, toJson(open));
  storage().flush();
  if (record["name"].truthy()) latestAccountName_ = record["name"].text();
}

Value OrvikProtocol::loadAccountData() {
  const std::string text = storage().text(kSavingKey);
  if (text.empty()) return {};
  Value record = fromJson(text, kSavingKey);
  if (!record.isTable()) return {};
  // The stored text has no token, so without one in the keyring the record stays incomplete and
  // autoLogin refuses it.
  if (const std::string token = Credentials::get(kSavingKey); !token.empty()) record.set("token", token);
  if (record["name"].truthy()) latestAccountName_ = record["name"].text();
  return record;
}

void OrvikProtocol::resetAccountData() {
  const Value name = loadAccountData()["name"];
  // The save replaces the whole record, so the name has to be read first. Without a name it must
  // be an empty table, since saveAccountData ignores anything else and the old login would remain.
  saveAccountData(name.truthy() ? Value{{"name", name}} : Value::table());
}
}  // namespace qel::sdk
