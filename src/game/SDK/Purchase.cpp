/*
 * Takes a purchase from the tap on the goods to the moment they are credited. buy makes an Order,
 * starts listening for the server's push and picks the payment route of the channel. What the
 * payment service says mostly just removes the overlay and informs the player; `bought` runs when
 * the server confirms, by push or by query, through Order::complete. Callbacks hold the Order they
 * belong to, since `order_` changes with the next purchase.
 */
#include "game/SDK/Purchase.h"

#include <algorithm>

#include "BuildConfig.h"
#include "engine/Device.h"
#include "engine/Format.h"
#include "engine/Http.h"
#include "engine/Settings.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/SDK/JoinChannels.h"
#include "game/SDK/Orders.h"
#include "game/SDK/PelmoSDK.h"
#include "game/SDK/QuickSDK.h"
#include "game/SDK/ServiceAdapter.h"
#include "game/SDK/UCSDK.h"
#include "game/SDK/WeiXinSDKDefine.h"
#include "game/SDK/YSDKLoginPay.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Start/Channels.h"

namespace qel::sdk {
using namespace qel::APP_CHANNEL;

namespace {
using Overlay = Ref<ui::CPayLoadingAniLayer>;

constexpr int kRepeats = 10;   // of the question whether a payment was credited
constexpr double kQuery = 30;  // seconds; longer than an answer and the pause after it take, unless the server is silent
constexpr char kFailed[] = "支付失败,请稍后再试!";

// The leading :: is needed: inside qel the plain name would mean the namespace of channel ids, not
// this build's channel.
bool isOneOf(std::initializer_list<std::string> channels) { return std::find(channels.begin(), channels.end(), ::APP_CHANNEL) != channels.end(); }

void uncover(const Overlay& overlay) {
  if (overlay) overlay->dismiss();
}

/// The goods' id at the store of this edition.
std::string productId(const Row& goods) {
  // These two channels keep their ids in a separate table, found by `rechargeId`.
  if (isOneOf({GARZO_ANDROID, TW_ANDROID})) return Tools->takeConfig("config/Data/rechargeconfios", goods.num("rechargeId")).text("productidAndroid");
  // The presence of the column decides, not the platform: a row without `productidIos` falls back
  // to `productid1`.
  return goods.text(goods.has("productidIos") ? "productidIos" : "productid1");
}

/// Where the game server hears of a payment.
std::string notifyUrl(const std::string& format) { return fill(format, {Logic->getServerIP(), std::to_string(KingData->BaseInfoData->httpPort)}); }

/// Tells the player how a payment ended.
void tell(const std::string& status, const Value& text) {
  if (status == "success") Tools->delayTips("支付成功!");
  if (status == "cancel") Tools->delayTips("用户取消支付!");
  // The service's own text wins over the general one. A status that none of these lines names
  // shows nothing.
  if (status == "failed") Tools->delayTips(text.toText().empty() ? kFailed : text.toText());
  if (status == "logout")
    ui::CConfirmDialog::create({.text = text.toText(), .callback = [](bool yes) {
      // Looked up when the player answers, as the adapter may have been dropped while the dialog
      // was open.
      if (yes && channelSdk) channelSdk->logout();
    }});
}
}  // namespace

/// Goods that somebody pays for. The payment service may take longer than the player waits: he may have closed the window by then,
/// or buy other goods.
struct Order {
  const Row goods;
  const std::function<void()> bought;
  // Replaced when a query begins, so that complete removes the overlay that is showing at that
  // time.
  Overlay overlay;
  // Push and query can both report the same payment; this makes sure that `bought` runs once.
  bool credited = false;

  /// Takes what the server says of the payment; true if that is its end.
  bool complete(const Value& state) {
    std::string trade = state["trade_state"].text();
    // Upper case makes "userpaying" match too. The unsigned char matters because toupper is
    // undefined for negative values.
    std::transform(trade.begin(), trade.end(), trade.begin(), [](unsigned char c) { return char(std::toupper(c)); });
    const bool weixin = state["payType"].num() == 1;
    // With `payType` 1, USERPAYING keeps the overlay and the wait, SUCCESS credits, and any other
    // state ends the order with the server's message. Without `payType` 1 the report itself counts
    // as the credit.
    if (!credited && weixin && trade == "USERPAYING") return false;
    uncover(overlay);
    // A repeated report ends here, after its overlay is removed, without a second tip or a second
    // `bought`.
    if (credited) return true;
    credited = !weixin || trade == "SUCCESS";
    if (!credited) ui::CSystemTips::create(state["message"].text());
    else if (weixin) Tools->delayTips("购买成功");
    else if (isOneOf({UC_SDK})) Tools->delayTips("充值成功!");
    if (credited) bought();
    return true;
  }
};

/// Asks every five seconds whether a payment was credited, until the order's overlay goes.
static void queryWeixin(const std::shared_ptr<Order>& order, const std::string& orderId, int repeats = kRepeats) {
  messageManager->sendProtocol("SelectWeiXinReg", {{"orderId", orderId}}, [order](const CSockMessage& reply) { order->complete(reply.body["info"]); });
  // Needs an overlay on the order, which the caller must have set. Starting with 10 repeats, it
  // asks up to 11 times and gives up five seconds after the last, about 55 seconds in all.
  order->overlay->setData(0, 5, [=](ui::CLoadingAniLayer& overlay) {
    if (repeats) queryWeixin(order, orderId, repeats - 1);
    else overlay.dismiss();
  });
}

Purchase::Purchase(std::function<void(const Row&)> bought) : bought_(std::move(bought)), overlay_(ui::CPayLoadingAniLayer::createLayer()) {}

// Takes back the push registration, which would otherwise stay with the message manager.
Purchase::~Purchase() { forgetCredit(); }

void Purchase::buy(const Row& goods) {
  if (isOneOf({PREVIEW})) return Tools->delayTips("暂不支持充值,敬请期待!");
  // The goods with `rechargeId` 1 are the month card, which can't be bought again while it runs.
  if (goods.num("rechargeId") == 1 && dataCenter->isMonthCardValid(1)) return void(ui::CSystemTips::create("月卡尚未到期,请勿重复购买!"));
  if (Device::platform() != Device::Platform::Android && !Tools->isIOSPlatNew()) return Tools->delayTips("本平台不支持充值!");
  // A new Order for each purchase: late answers to an earlier one still find their own goods and
  // overlay.
  order_ = std::make_shared<Order>(Order{goods, life_.guard([this, goods] { bought_(goods); })});
  // Must follow the new order, which the push handler captures, and come before the payment, so
  // that a quick push isn't missed.
  waitForCredit();
  const SignIn way = signInOfChannel();
  // Sequence matters: the two iOS channels are tested by name before the other sign-in kinds, and
  // WeChat takes whatever is left.
  if (way == SignIn::Pelmo) doPelmoRechage();
  else if (isOneOf({IOS_NORMAL, ORVIK_PROTO_IOS})) doOurIosRechage();
  else if (way == SignIn::Quick) byQuick();
  else if (way == SignIn::Ysdk) byYsdk();
  else if (way == SignIn::Sdk || way == SignIn::SdkOnly) byOrder();
  else byWeixin();
}

void Purchase::cover(double seconds) {
  if (!overlay_) overlay_ = ui::CPayLoadingAniLayer::createLayer();
  // Shared with the order so that a push can remove it through complete. `order_` must be set
  // before this is called.
  order_->overlay = overlay_;
  overlay_->setData(0, seconds);
}

void Purchase::ask(const std::string& name, const Value& body, std::function<void(const Value&)> taken, std::function<void()> failed) {
  // Both callbacks are bound to the life of this object, so callers may use `this` in them.
  messageManager->sendProtocol(
      name, body, MessageHandler(life_.guard([taken](const CSockMessage& reply) { taken(reply.body); }), life_.guard([failed](const CSockMessage&) {
    // Callers such as byQuick pass no handler for a failure.
    if (failed) failed();
  })));
}

void Purchase::waitForCredit() {
  // Ends the listening for the previous order, so one registration exists at a time.
  forgetCredit();
  const char* push = signInOfChannel() == SignIn::Quick ? "QuickSdkRechargeSuc" : "RechargeCallBack";
  credit_ = messageManager->registerCmd(push, life_.guard([this, order = order_](const CSockMessage& message) {
    // While the server still says that the player is paying, complete returns false and the
    // registration stays.
    if (order->complete(message.body)) forgetCredit();
  }));
}

void Purchase::forgetCredit() {
  if (!credit_ || !messageManager) return;
  // `credit_` doesn't tell which of the two names it was registered under, so both are tried.
  for (const char* push : {"QuickSdkRechargeSuc", "RechargeCallBack"}) messageManager->unregisterCmd(push, credit_);
  credit_ = {};
}

void Purchase::byOrder() {
  const auto service = adapter<ServiceAdapter>();
  const Row goods = order_->goods;
  Value request{{"productId", productId(goods)}};
  // This channel's server request needs the `payid` from the last login.
  if (isOneOf({JINLI_SDK}) && service) request.set("ext", service->lastLogin()["payid"].toText());
  // The cast finds an adapter on UC alone, which makes this the test for the channel as well.
  if (const auto uc = adapter<UCSDK>()) request.set("ext", uc->getAccountId());
  const bool garzo = isOneOf({GARZO_ANDROID, GARZO_IOS, TW_ANDROID, TW_IOS});
  cover(garzo || isOneOf({SHAREPAY_SDK}) ? 1 : 2);
  ask("InitiateClientRecharge", request, [=, this](const Value& reply) {
    // The adapter may have been dropped while the server was answering.
    if (!channelSdk) return;
    const Value order = orderFor(::APP_CHANNEL, reply, goods, service ? service->lastLogin() : Value());
    // Uses no member of Purchase, only its own copies, because the service may answer after the
    // window is gone. A success here merely shows a tip; the goods are credited by the push.
    channelSdk->pay(order, [=, overlay = overlay_](const std::string& status, const Value& text) {
      uncover(overlay);
      if (const auto service = adapter<ServiceAdapter>(); garzo && service && status == "success")
        service->sendRoleInfo(
            "PaymentSucc", {{"price", order["realPrice"]},
                            {"productId", order["productId"]},
                            {"quantity", order["buyNum"]},
                            {"productName", order["productName"]},
                            {"currency", goods["moneyType"]}});
      tell(status, text);
    });
  }, [this] { uncover(overlay_); });
}

void Purchase::byQuick() {
  cover(2);
  const Row goods = order_->goods;
  ask("InitiateQuickSdkReg", {{"productId", goods["productid1"]}}, [this, goods](const Value& reply) {
    // Goods of `rechargeType` 1 are sold as a number of ingots: `Count` is their `recharge` and
    // the name is general. Other goods go under their own name with a count of 1; `Amount` is the
    // full price in both cases.
    const bool pack = goods.num("rechargeType") == 1;
    const std::string product = Logic->getAccountInfo()["productCode"].toText();
    const Value order{
        {"GoodsID", goods["productid1"]},
        {"CpOrderID", reply["game_order"].toText()},
        {"GoodsName", pack ? Value("元宝") : goods["name"]},
        {"CallbackUrl", notifyUrl(CHARGE_CALLBACK_URL_FORMAT_QUICKSDK) + (product.empty() ? "" : "?product_code=" + Http::encode(product))},
        {"Count", pack ? goods["recharge"] : Value(1)},
        {"Amount", goods["money"]},
        {"ExtrasParams", ""}};
    if (!channelSdk) return;
    channelSdk->pay(order, [overlay = overlay_](const std::string& event, const Value& text) {
      uncover(overlay);
      // Any event other than success and cancel is told as a failure.
      tell(event == "pay_onSuccess" ? "success" : event == "pay_onCancel" ? "cancel" : "failed", text);
    });
  });
}

void Purchase::doPelmoRechage() {
  const auto pelmo = adapter<PelmoSDK>();
  if (!pelmo) return;
  const Row goods = order_->goods;
  const std::string name = goods.text("name"), product = productId(goods);
  const auto& king = *KingData->BaseInfoData;
  // Off Android the result is the decoded table with an `errorCode`, and no overlay is laid here.
  // The Android part below gets event names instead.
  if (!isOneOf({PELMO_ANDROID}))
    return pelmo->pay(
        {{"productId", product}, {"price", goods["money"].toText()}, {"productName", name}, {"extInfo", product}}, [=](auto&, const Value& result) {
      const bool paid = result["errorCode"].isNumber() && result["errorCode"].num() == 0;
      Tools->delayTips(paid ? "支付成功" : "支付失败");
      if (paid && Tools->isPelmoChannel())
        PelmoSDK::act(102, {{"tranactionId", result["orderId"].toText()},
                            {"currencyType", "CNY"},
                            {"amout", goods["money"]},
                            {"productName", name},
                            {"level", int64_t(KingData->BaseInfoData->usrLv)},
                            {"roleId", std::string(KingData->BaseInfoData->userName)}});
    });
  cover(2);
  // Kind 4 tells the service that the role is about to pay, so it goes out before the order.
  Logic->pelmo_submitChannelData(4);
  // `MarkMsg` joins the goods' id and the channel with "#", so `productid1` "g6" starts it with
  // "g6#".
  const Value order{
      {"ProductId", goods["rechargeId"].toText()},
      {"PriceDesc", name},
      {"UserId", std::string(king.aid)},
      {"CpName", Settings::text("company")},
      {"GoodsName", name},
      {"MarkMsg", goods.text("productid1") + "#" + ::APP_CHANNEL},
      {"Amount", goods["money"]},
      {"NoticeUrl", notifyUrl(CHARGE_CALLBACK_URL_FORMAT_PELMO)}};
  pelmo->pay(order, [=, overlay = overlay_](const std::string& event, const Value& transaction) {
    uncover(overlay);
    // The empty text makes tell show its general message on failure.
    tell(event == "pay_onPaySuccess" ? "success" : event == "pay_onPayCancel" ? "cancel" : "failed", "");
    // Fetched again rather than captured: the adapter keeps this callback in `pay_`, so a captured
    // pointer would make it own itself.
    if (const auto pelmo = adapter<PelmoSDK>(); pelmo && event == "pay_onPaySuccess")
      pelmo->analytics("GSPay", {{"Currency", "CNY"},
                                 {"TransId", transaction.toText()},
                                 {"Amount", goods["money"]},
                                 {"GoodsName", name},
                                 {"Level", int64_t(KingData->BaseInfoData->usrLv)}});
  });
}

void Purchase::doOurIosRechage() {
  cover(15);
  const Row goods = order_->goods;
  const std::string product = productId(goods);
  // No callback is given, so the order is completed by the push alone. act is static and works
  // without a PelmoSDK adapter on this channel.
  PelmoSDK::act(9001, {{"productId", product},
                       {"price", goods["money"].toText()},
                       {"productName", goods["name"]},
                       {"extInfo", product},
                       {"serverUrl", notifyUrl(CHARGE_CALLBACK_URL_FORMAT_OURIOS)}});
}

void Purchase::byYsdk() {
  const auto ysdk = adapter<YSDKLoginPay>();
  if (!ysdk) return;
  cover(15);
  // Ten ingots for each unit of `money`, eleven for `rechargeType` 2: 30 gives 300 or 330.
  const int64_t ingots = order_->goods.num("money") * (order_->goods.num("rechargeType") == 2 ? 11 : 10);
  const Value order{{"zoneId", "1"}, {"saveValue", std::to_string(ingots)}, {"ysdkExt", "ysdkExt"}};
  ysdk->getLoginInfo(life_.guard([order, paid = order_, this](const Value& login) {
    const auto ysdk = adapter<YSDKLoginPay>();
    if (!ysdk) return;
    // Without a valid login the purchase ends here; after logging in the player has to buy again.
    if (login["flagStr"].text() != "Succ") {
      uncover(overlay_);
      return ysdk->askForLogin();
    }
    // The service may answer when the window is closed. `watch` tells that, and then only the
    // captured overlay is used.
    ysdk->pay(order, [=, this, overlay = overlay_, watch = life_.watch()](const std::string& status, const Value& text) {
      if (status == "success" && !watch.expired()) {
        cover(kQuery);
        // cover gives the overlay to the current `order_`, which may be a newer one, so the order
        // that was paid gets it explicitly.
        paid->overlay = overlay_;
        return queryYsdk(paid, login, kRepeats);
      }
      uncover(overlay);
      if (status == "cancel" || status == "failed") tell(status, text);
    });
  }));
}

void Purchase::queryYsdk(const std::shared_ptr<Order>& order, const Value& login, int repeats) {
  // Restarts the overlay's time with every question, so it lasts through the pause until the next
  // one.
  if (order->overlay) order->overlay->setData(0, kQuery);
  // Serves both an answer without `suc` and a failed request. Counting down from 10 allows up to
  // 11 questions before the overlay is taken away.
  const auto again = [=, this] {
    if (!repeats) return uncover(order->overlay);
    updater->once(life_.guard([=, this] { queryYsdk(order, login, repeats - 1); }), 216);
  };
  ask("SelectYsdkRecharge", {{"pf", login["pf"]}, {"pfKey", login["pf_key"]}}, [order, again](const Value& reply) {
    if (!reply["suc"].truthy()) return again();
    // An empty state has no `payType` 1 and so counts as credited. If the push came first,
    // complete doesn't call `bought` again.
    order->complete({});
    Tools->delayTips("充值成功");
  }, again);
}

void Purchase::byWeixin() {
  cover(2);
  ask("InitiateWeiXinReg", {{"id", order_->goods["productid1"]}}, [order = order_](const Value& reply) {
    // Holds the order and its id instead of `this`, as the player may return from WeChat after the
    // window is gone.
    payWithWeixin(reply, [order, orderId = reply["orderId"].text()](const Value& result) {
      const int64_t code = result["errCode"].num();
      uncover(order->overlay);
      if (code == 0) {
        // The push can arrive before WeChat returns; nothing is left to ask then.
        if (order->credited) return;
        // The previous overlay has just been dismissed, and queryWeixin needs one to time its
        // questions.
        order->overlay = ui::CPayLoadingAniLayer::createLayer();
        return queryWeixin(order, orderId);
      }
      Tools->delayTips(code == -1    ? "支付错误"
                       : code == -2  ? "用户取消"
                       : code == -10 ? "不支持的平台!"
                       : code == -20 ? "请安装或升级微信客户端!"
                                     : "未知错误" + std::to_string(code) + "!");
    });
  }, [this] {
    uncover(overlay_);
    // The request failed, so no payment was started and there is no push to wait for.
    forgetCredit();
  });
}
}  // namespace qel::sdk
