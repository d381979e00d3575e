/*
 * Turns the channel and the settings into the addresses that the rest of the program uses. The
 * channel is settled first, then the server addresses are filled in by group, and the addresses
 * for operations, notices, updates and payment are derived from the current channel's entry. A
 * channel that is unknown or has no server is logged, and the start goes on.
 */
#include "BuildConfig.h"

#include <algorithm>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Settings.h"

using namespace qel::APP_CHANNEL;

// Only exactly 2 turns the log on; a change to another level turns it off again.
DebugLevel& DebugLevel::operator=(int level) {
  level_ = level;
  setLogging(level == 2, Files::writableDir() + "console.log");
  return *this;
}

const std::map<std::string, std::string> UPDATE_CHANNEL_TO_GROUP = {
    {BAIDU_SDK, "orvik"},       {COOLPAD_SDK, "orvik"},     {HUAWEI_SDK, "orvik"},    {JINLI_SDK, "orvik"},
    {LENOVO_SDK, "orvik"},      {MEIZU_SDK, "orvik"},       {ONLINE, "orvik"},        {OPPO_SDK, "orvik"},
    {QUICKSDK, "orvik"},        {ORVIK_360, "orvik"},       {ORVIK_IAPPPAY, "orvik"}, {ORVIK_PROTO_ANDROID, "orvik"},
    {ORVIK_PROTO_IOS, "orvik"}, {ORVIK_QUICK_SDK, "orvik"}, {SHAREPAY_SDK, "orvik"},  {UC_SDK, "orvik"},
    {VIVO_SDK, "orvik"},        {XIAOMI_SDK, "orvik"},      {DOVAN_SDK, "orvik"},     {YSDK, "orvik"},
    {YULE_SDK, "orvik"},        {TW_ANDROID, "taiwan"},     {TW_IOS, "taiwan"},
};

namespace {
/// The channels by the server that keeps their accounts and server lists.
const std::map<std::string, std::vector<std::string>> kServers = {
    {"orvik", {BAIDU_SDK,       COOLPAD_SDK,  HUAWEI_SDK, HYSDK,    IOS_NORMAL, JINLI_SDK,     LENOVO_SDK,          MEIZU_SDK,
               ONLINE,          OPPO_SDK,     PREVIEW,    QUICKSDK, ORVIK_360,  ORVIK_IAPPPAY, ORVIK_PROTO_ANDROID, ORVIK_PROTO_IOS,
               ORVIK_QUICK_SDK, SHAREPAY_SDK, TRY,        UC_SDK,   VIVO_SDK,   XIAOMI_SDK,    DOVAN_SDK,           YSDK,
               YULE_SDK}},
    {"pelmo", {PELMO, PELMO_ANDROID, PELMO_TEST}},
    {"test", {TEST}},
    {"garzo", {GARZO_ANDROID, GARZO_IOS}},
    {"taiwan", {TW_ANDROID, TW_IOS}},
};
}  // namespace

// Compares the current global channel at each call, so the answer holds only once the channel has
// been settled.
bool sellsInHundredths() {
  const std::string* const channels[] = {&GARZO_ANDROID, &GARZO_IOS, &TW_ANDROID, &TW_IOS};
  return std::ranges::any_of(channels, [](auto* channel) { return *channel == ::APP_CHANNEL; });
}

void loadBuildConfig() {
  ::APP_CHANNEL = Settings::text("channel", ::APP_CHANNEL);
  // Fills in the channels of all groups, not just the current one. Those of a group share one
  // setting: the three of "pelmo" get "server.pelmo".
  for (auto& [group, channels] : kServers)
    for (auto& channel : channels) HTTP_URLS[channel] = Settings::text("server." + group);
  const auto server = HTTP_URLS.find(::APP_CHANNEL);
  if (server == HTTP_URLS.end()) cclog("there is no channel " + ::APP_CHANNEL);
  else if (server->second.empty()) cclog("the settings name no server for the channel " + ::APP_CHANNEL);
  // Without a server the addresses below are bare paths such as "/vorlundOMS".
  const std::string base = server == HTTP_URLS.end() ? "" : server->second;
  HTTP_OMS_URL = base + "/vorlundOMS";
  NOTICE_URI = base + "/vorlundOMS/GameNotice/infoGameNotice.htm?pType=%s";

  // A channel missing from the map reads "update.own". That includes some that share the "orvik"
  // server, such as PREVIEW and TRY, while TW_IOS reads "update.taiwan".
  const auto group = UPDATE_CHANNEL_TO_GROUP.find(::APP_CHANNEL);
  HTTP_FILE_URL_UPDATE = Settings::text("update." + (group == UPDATE_CHANNEL_TO_GROUP.end() ? "own" : group->second));

  CHARGE_CALLBACK_URL_FORMAT_QUICKSDK =
      ::APP_CHANNEL == QUICKSDK          ? "http://%s:%s/quicksdk/notify.htm"
      : ::APP_CHANNEL == ORVIK_QUICK_SDK ? "http://%s:%s/quicksdk/notifyorvik.htm"
                                         : "";
}
