#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Life.h"
#include "engine/Native.h"
#include "engine/Value.h"

namespace qel::sdk {
/// What WeChat's login and payment share: the build's application and the registration at WeChat, once each.
class WeiXinSDKDefine {
 public:
  /// Gets the result's fields; `errCode` 0 is success.
  using Taken = std::function<void(const Value& result)>;

  /// The address that gives the access token for a login's code.
  static std::string accessTokenUrl(const std::string& code);

 protected:
  /// `bridge` is the class of the native side, `initFinish` the function that tells of the registration.
  WeiXinSDKDefine(std::string bridge, const std::string& initFinish);
  static std::string appId();
  /// Registers unless that is done, then goes on; `done` gets `errCode` -20 if WeChat refuses.
  void registered(const Taken& done, std::function<void()> goOn);
  /// Has a callback of the native side called with its text.
  void on(const std::string& name, std::function<void(const std::string& text)> take);
  /// The fields of a text "name=value;name=value".
  static Value pairs(const std::string& text);

  const std::string bridge_;

 private:
  bool hasInit_ = false;
  std::function<void(bool)> initFinishCallback_;
  Life life_;
};

/// Logs players of the game's own channels in with WeChat; the result has the `code` for an access token.
class WeiXinLoginSDK : public WeiXinSDKDefine {
 public:
  WeiXinLoginSDK();
  void apiLogin(const Taken& done);

 private:
  Taken login_, iosLogin_;
};

/// WeChat's payment, on Android only.
class WeiXinPaySDK : public WeiXinSDKDefine {
 public:
  WeiXinPaySDK();
  /// `order` is the server's reply to "InitiateWeiXinReg".
  void apiPay(const Value& order, const Taken& done);

 private:
  std::vector<Taken> pays_;  // unanswered: an answer names none and may never come, so that the last one gets it
};
}  // namespace qel::sdk
