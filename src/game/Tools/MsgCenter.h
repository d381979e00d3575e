#pragma once
#include <unordered_map>

#include "game/Net/MessageManager.h"

/// Where messages go before any screen hears of them: `action` gets the body, nothing if there is none, and the number.
struct Route {
  std::vector<int> numbers;
  std::function<void(const Value& body, int number)> action;
};

/// The push router: fills the player's records and tells the session controller. A message without a route is left to the screens.
class CMsgCenter : public MessageCenter {
 public:
  /// The routes of all records and of the session controller: a row each in Routes.cpp.
  static const std::vector<Route>& routes();

  explicit CMsgCenter(const std::vector<Route>& table = routes());

  void onMessage(const CSockMessage& message) override;
  /// Keeps the refusal of a war for its scene and leaves all other errors to the session controller.
  void onError(const CSockMessage& reply) override;
  void onConnected() override;

 private:
  std::unordered_map<int, std::function<void(const Value&, int)>> cmdNumToDo_;
};

namespace qel {
inline std::shared_ptr<::CMsgCenter> CMsgCenter;
}
