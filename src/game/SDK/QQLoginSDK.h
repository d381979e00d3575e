#pragma once
#include <functional>
#include <string>

#include "engine/Life.h"
#include "engine/Value.h"

namespace qel::sdk {
/// Logs players of the game's own channels in with QQ. Keeps the last login for the next one, its token in the keyring.
class QQLoginSDK {
 public:
  /// Gets `errCode`, 0 with `openid`, `access_token` and `expires_in`, else perhaps with `errMessage`.
  using Taken = std::function<void(const Value& result)>;
  QQLoginSDK();
  void apiLogin(const Taken& done);
  /// The edition under which the account service knows this build.
  static std::string appName();

 private:
  void onComplete(const std::string& text);
  void tell(const Value& result);

  Taken login_, iosLogin_;
  Life life_;
};
}  // namespace qel::sdk
