/*
 * Answers two questions about the channel this build is made for: how its players sign in and
 * whether they may switch accounts. Both answers come from tables filled on the first call, and a
 * channel absent from a table gets the default. A new channel therefore needs an entry wherever
 * the default does not fit it.
 */
#include "game/Ui/Start/Channels.h"

#include <set>

#include "BuildConfig.h"
#include "game/Tools/Platform.h"

namespace qel {
// Two things share a name here: the using directive brings in the channel constants of the
// namespace, while ::APP_CHANNEL is the channel of this build.
SignIn signInOfChannel() {
  using namespace APP_CHANNEL;
  // clang-format off
  static const std::map<std::string, SignIn> ways{
      {ONLINE, SignIn::Own}, {PREVIEW, SignIn::Own}, {IOS_NORMAL, SignIn::Own}, {TEST, SignIn::Test},
      {VIVO_SDK, SignIn::SdkOnly}, {OPPO_SDK, SignIn::SdkOnly},
      {HUAWEI_SDK, SignIn::Sdk}, {UC_SDK, SignIn::Sdk}, {HYSDK, SignIn::Sdk}, {XIAOMI_SDK, SignIn::Sdk}, {MEIZU_SDK, SignIn::Sdk},
      {BAIDU_SDK, SignIn::Sdk}, {DOVAN_SDK, SignIn::Sdk}, {GARZO_ANDROID, SignIn::Sdk}, {GARZO_IOS, SignIn::Sdk},
      {ORVIK_360, SignIn::Sdk}, {ORVIK_IAPPPAY, SignIn::Sdk}, {TW_ANDROID, SignIn::Sdk}, {TW_IOS, SignIn::Sdk},
      {COOLPAD_SDK, SignIn::Sdk}, {LENOVO_SDK, SignIn::Sdk}, {JINLI_SDK, SignIn::Sdk}, {SHAREPAY_SDK, SignIn::Sdk}, {YULE_SDK, SignIn::Sdk},
      {QUICKSDK, SignIn::Quick}, {ORVIK_QUICK_SDK, SignIn::Quick},
      {PELMO, SignIn::Pelmo}, {PELMO_TEST, SignIn::Pelmo}, {PELMO_ANDROID, SignIn::Pelmo},
      {YSDK, SignIn::Ysdk}, {ORVIK_PROTO_IOS, SignIn::Protocol}, {ORVIK_PROTO_ANDROID, SignIn::Protocol}};
  // clang-format on
  const auto way = ways.find(::APP_CHANNEL);
  // An unlisted channel gets the form.
  return way == ways.end() ? SignIn::Form : way->second;
}

bool switchesAccount() {
  using namespace APP_CHANNEL;
  // Independent of the way of signing in: DOVAN_SDK and HUAWEI_SDK both use Sdk, but only the
  // first is listed here.
  static const std::set<std::string> channels{ONLINE,        TEST,       PREVIEW, QUICKSDK,        ORVIK_QUICK_SDK,    YSDK, DOVAN_SDK, IOS_NORMAL, GARZO_IOS,
                                              GARZO_ANDROID, TW_ANDROID, TW_IOS,  ORVIK_PROTO_IOS, ORVIK_PROTO_ANDROID};
  return channels.count(::APP_CHANNEL);
}
}  // namespace qel
