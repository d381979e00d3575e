#pragma once
#include <functional>
#include <string>

#include "engine/Value.h"

namespace qel::sdk {
/// What happens to a role that channels want to hear of.
enum class Moment { CityEntered, RoleCreated, LevelUp, Left };

/// The login and payment service of a channel.
class ChannelSdkAdapter {
 public:
  /// Gets "success" with the login's result, "failed" or "cancel" with a text, or what else the service ends in.
  using Done = std::function<void(const std::string& status, const Value& result)>;
  virtual ~ChannelSdkAdapter() = default;

  virtual void login(const Done& done) = 0;
  /// The order's fields are the service's own.
  virtual void pay(const Value& order, const Done& done) = 0;
  /// Asks the service to log out; the session ends when it says so.
  virtual void logout() {}
  /// Reports the role to the services that ask for it.
  virtual void report(Moment) {}
  /// Ingots gained, or spent if negative.
  virtual void cashChanged(int64_t) {}
  virtual void missionCompleted(int64_t) {}
};
}  // namespace qel::sdk
