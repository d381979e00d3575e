#pragma once
#include <memory>

#include "engine/Ref.h"
#include "game/SDK/ChannelSdkAdapter.h"
#include "game/Net/MessageHandler.h"
#include "game/Tools/Table.h"
#include "game/Tools/Updater.h"
#include "game/Ui/Comm/CLoadingAniLayer.h"

namespace qel::sdk {
struct Order;

/// Buys goods with real money as this build's channel does it, one at a time. It belongs to the window with the goods; what
/// a payment service answers after that is still told to the player.
class Purchase {
 public:
  /// `bought` is called with goods that the server has credited.
  explicit Purchase(std::function<void(const Row& goods)> bought);
  ~Purchase();

  /// Begins with a row of the recharge table of this platform.
  void buy(const Row& goods);

 private:
  void byOrder();
  void byQuick();
  void doPelmoRechage();
  void doOurIosRechage();
  void byYsdk();
  void byWeixin();
  void queryYsdk(const std::shared_ptr<Order>& order, const Value& login, int repeats);

  /// Covers the screen for so many seconds at most.
  void cover(double seconds);
  /// Sends a request; `failed` is called if the server refuses it.
  void ask(const std::string& name, const Value& body, std::function<void(const Value& reply)> taken, std::function<void()> failed = {});
  void waitForCredit();
  void forgetCredit();

  std::function<void(const Row&)> bought_;
  Ref<ui::CPayLoadingAniLayer> overlay_;
  std::shared_ptr<Order> order_;  // the last
  MessageHandler credit_;
  Life life_;
};
}  // namespace qel::sdk
