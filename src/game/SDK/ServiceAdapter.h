#pragma once
#include <optional>

#include "engine/Life.h"
#include "game/SDK/Service.h"

namespace qel::sdk {
/// The adapter of every service that a row of `services()` describes.
class ServiceAdapter : public ChannelSdkAdapter {
 public:
  explicit ServiceAdapter(const Service& service);

  /// The handler stays until the next login: a service may tell of several.
  void login(const Done& done) override;
  void pay(const Value& order, const Done& done) override;
  void logout() override { call(service_.logoutCall); }
  void report(Moment moment) override;

  /// Reports the role, if the server has told of it. The type is one of the service's own.
  void sendRoleInfo(const Value& type, const Value& payment = {});
  void reportRoleInfo(const Value& type = {}) { sendRoleInfo(type); }
  /// The result of the last successful login, or nothing.
  const Value& lastLogin() const { return last_; }

 private:
  void take(On what, const std::string& text);
  void takeLogin(const std::string& text);
  void loggedIn(const Value& result, const Done& done);
  void takeSwitch(const std::string& text);
  void call(const std::string& method, const std::optional<std::string>& argument = {});

  const Service& service_;
  Done login_, pay_;
  std::string token_, switched_;
  Value last_;
  Life life_;
};
}  // namespace qel::sdk
