// What the session controller tells the device's services and publishers.
#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Format.h"
#include "engine/Http.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Native.h"
#include "engine/Settings.h"
#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/Tools/Tools.h"

namespace {
/// The second piece of the parameter's entry "name,value;..." that begins with that name.
std::string entryOf(const char* parameter, const std::string& name, const std::string& fallback) {
  // For the text "a,3;b,7" and the name "b", the entry "a,3" is passed over and "7" is returned.
  // The first match wins; an entry without a comma has a single piece and is skipped, so the index
  // 1 is there whenever it is read.
  for (auto& entry : qel::Tools->split(qel::Tools->getSysParaValue(parameter).toText(), ";")) {
    const auto pieces = qel::Tools->split(entry, ",");
    if (pieces.size() > 1 && pieces[0] == name) return pieces[1];
  }
  return fallback;
}

// The division is done in whole numbers before the conversion, so the milliseconds are dropped:
// 1999 becomes 1.0 seconds.
std::string fullDate(int64_t ms) { return TimeTexts::date("%c", double(ms / 1000)); }
}  // namespace

void CLogic::startAnalyticsSdk() {
  // The flag is raised in the same step that reads it, so further calls on this object do nothing,
  // whatever the native side made of the first.
  if (!std::exchange(analyticsStarted_, true)) Native::call("analytics", "start", {Settings::text("analytics.key"), APP_CHANNEL});
}

void CLogic::reportLevel(const Value& usrLv) { Native::call("analytics", "setUserLevel", {usrLv.toText()}); }

void CLogic::doPushInit() {
  // Only the presence of the stored text counts: while it is empty the player's id becomes the
  // push account, and any text at all, even "0", unregisters.
  if (storage().text(LOCAL_IF_NOT_BE_PUSHED_KEY).empty()) Native::call("", "gSetMiPushAccount", {std::to_string(qel::KingData->BaseInfoData->userId)});
  else Native::call("", "gUngreisterMiPush");
}

void CLogic::trySetOurIosInfo() {
  if (APP_CHANNEL != qel::APP_CHANNEL::IOS_NORMAL) return;
  const auto info = qel::KingData->BaseInfoData;
  const auto url = fill(CHARGE_CALLBACK_URL_FORMAT_OURIOS, {serverIP_, std::to_string(info->httpPort)});
  // The action's number travels twice, as a number inside the JSON and as text in the first
  // argument of the call; both must be changed together.
  const Value data{{"serverUrl", url}, {"userId", std::to_string(info->userId)}, {"actionCmd", 9002}};
  Native::call("", "gDoPelmoSdkAction", {"9002", toJson(data)});
}

void CLogic::pelmo_submitChannelData(int kind) {
  if (APP_CHANNEL == qel::APP_CHANNEL::PELMO_ANDROID) qel::hooks::pelmoReport(kind);
}

void CLogic::trySendInfoOrvikOpen() {
  // A login sends two times, the role's creation and the present; a sign-up has just created the
  // role, so it sends the present as "ctime" alone.
  reportDevice("login", {{"ctime", fullDate(qel::KingData->BaseInfoData->createDttm)}, {"rtime", fullDate(deviceTime())}});
}

void CLogic::tryReportOrvikRigister() { reportDevice("sign", {{"ctime", fullDate(deviceTime())}}); }

/// Tells the publisher of most channels who plays on what device; `action` is "sign" for a new role, else "login".
void CLogic::reportDevice(const std::string& action, const Value& times) {
  const auto group = UPDATE_CHANNEL_TO_GROUP.find(APP_CHANNEL);
  const auto host = Settings::text("publisher.log");
  // Channels outside the group and builds without a log address leave here, before the native side
  // is asked for anything.
  if (group == UPDATE_CHANNEL_TO_GROUP.end() || group->second != "orvik" || host.empty()) return;
  const auto text = Native::call("", "gGetDeviceInfo");
  if (!text) return;
  const Value device = fromJson(*text, "the device's description"), window = Login::inst().getDeviceInfo();
  const auto package = qel::hooks::androidPackageName();
  const bool uc = APP_CHANNEL == qel::APP_CHANNEL::UC_SDK;
  // Both parameter lookups have a fallback, so "app" is 5 and "cid" is "1001" when the channel or
  // package isn't listed; without a package name the second lookup is skipped. The account id
  // comes from the channel's own SDK on UC and from the login record elsewhere.
  Value body{
      {"cp_id", 1005},
      {"app", Value(entryOf("VORVIK_QUDAO_NUM", APP_CHANNEL, "5")).num()},
      {"cid", package.empty() ? "1001" : entryOf("VORVIK_ZIQUDAO_NUM", package, "1001")},
      {"mid", uc ? qel::hooks::ucAccountId() : account_["uId"].toText()},
      {"zone_id", serverId_},
      {"role_id", int64_t(qel::KingData->BaseInfoData->userId)},
      {"ua", device["model"].toText() + " " + device["sysVersion"].toText()},
      {"sys", Device::platform() == Device::Platform::Android ? 1 : 2},
      {"ipx", window["width_pixels"].toText() + "X" + window["high_pixels"].toText()},
      {"ip", device["ip"]},
      {"imei", device["deviceId"]}};
  // The fields of `times` go in last, so they would replace a field of the same name above.
  for (auto& [name, time] : times.fields()) body.set(name.text(), time);
  // The callback captures nothing and so doesn't depend on this object being alive. The answer is
  // only logged, and a failed request is neither logged nor repeated here.
  Http::postJson(host + "/cplog/main.php?action=" + action, body, [](const HttpReply& reply) {
    if (reply.done()) cclog("the publisher answers " + fromJson(reply.body, "the publisher's answer")["msg_code"].toText());
  });
}
