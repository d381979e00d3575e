/*
 * Runs purchases from the recharge row to the credit. A row goes to the purchase object, the test
 * answers the order request as the server would, and the order is then read from the native call
 * that carries it. After that the service's callback is delivered by name and the server's credit
 * is pushed. The tests watch whether the loading layer covers the scene and how often the credit
 * callback ran. A channel has to be opened first, because it decides the service, the order
 * request and the format of the answers.
 */
#include "BuildConfig.h"
#include "Channel.h"
#include "StartUp.h"
#include "engine/Files.h"
#include "game/SDK/JoinChannels.h"
#include "game/SDK/Purchase.h"

using namespace qel::APP_CHANNEL;

/// The recharge window's side of a purchase, with the server's answers given by the test.
struct Purchases : Channel {
  // The channel is a global. Its value is taken before open changes it and put back by the
  // destructor, or the next test would start on this one's channel.
  std::string before = ::APP_CHANNEL;
  int bought = 0;
  std::unique_ptr<qel::sdk::Purchase> purchase;

  // The purchase is made last, when the channel is set and joined and the player is there.
  void open(const std::string& channel) {
    ::APP_CHANNEL = channel;
    qel::sdk::joinChannels();
    play();
    purchase = std::make_unique<qel::sdk::Purchase>([this](const Row&) { ++bought; });
  }
  ~Purchases() override {
    // Members die after the destructor's body, so without this line the purchase would outlive the
    // channels that are dropped next.
    purchase = nullptr;
    qel::sdk::dropChannels();
    ::APP_CHANNEL = before;
    setSearchPaths(false);
  }
  void buy(int64_t rechargeId) { purchase->buy(qel::Tools->takeConfig("config/Data/rechargeconfand", rechargeId)), tick(4); }
  // Looks at direct children of the running scene only. A layer that is hidden but still attached
  // counts as no cover.
  bool covered() const {
    for (Node* node : Director::get().running()->childList())
      if (dynamic_cast<qel::ui::CPayLoadingAniLayer*>(node) && node->visible()) return true;
    return false;
  }
  // Reads whatever native call came last, so after a callback it may be a report and no longer the
  // order. At least one call must have been made.
  Value lastOrder() const { return fromJson(native.calls.back().arguments.back()); }
};

TEST_F(Purchases, ADesktopSellsNothing) {
  open(UC_SDK);
  Device::pretend(Device::Platform::Desktop);
  buy(3);
  EXPECT_EQ(toast(), "本平台不支持充值!");
  EXPECT_FALSE(hasSent("InitiateClientRecharge"));
}

TEST_F(Purchases, ARefusedOrderOrAClosedWindowOfTheServiceFreesTheScreen) {
  open(UC_SDK);
  buy(3);
  EXPECT_TRUE(covered());
  refuse("InitiateClientRecharge", 1004);
  tick(2);
  EXPECT_FALSE(covered());
  buy(3);
  reply("InitiateClientRecharge", {{"orderId", "o"}});
  tick(2);
  EXPECT_EQ(lastOrder()["cpOrderId"].text(), "o");
  call("UCSDK_OnPay", "evt=uiexit");
  EXPECT_FALSE(covered());
  EXPECT_EQ(bought, 0);
  // The credit still counts after the service's window was closed, and the second push for the
  // same purchase adds nothing, so bought goes from 0 to 1.
  push("RechargeCallBack");
  push("RechargeCallBack");
  tick(4);
  EXPECT_EQ(bought, 1);
  EXPECT_EQ(toast(), "充值成功!");
}

// Goods 3 and 4 are both under way when the first reply comes. The order must carry the price of
// goods 3, in cents: 6 becomes 600.
TEST_F(Purchases, AnOrderThatComesLateIsForItsOwnGoods) {
  open(BAIDU_SDK);
  buy(3);
  buy(4);
  reply("InitiateClientRecharge", {{"orderId", "first"}});
  tick(2);
  const Row first = qel::Tools->takeConfig("config/Data/rechargeconfand", 3);
  EXPECT_EQ(lastOrder()["OrderId"].text(), "first");
  EXPECT_EQ(lastOrder()["TotalPriceCent"].num(), first.num("money") * 100);
}

TEST_F(Purchases, EditionsWithPricesInHundredthsChargeAndReportWhatAllOthersDo) {
  for (auto& channel : {GARZO_ANDROID, GARZO_IOS, TW_ANDROID, TW_IOS}) {
    SCOPED_TRACE(channel);
    open(channel);
    // Repeated after the channel has changed, so that fullPath finds this edition's table; the
    // base table is read straight from the source tree.
    setSearchPaths(false);
    const std::string file = channel.ends_with("ios") ? "config/Data/rechargeconfios.tsv" : "config/Data/rechargeconfand.tsv";
    const Table goods(file, *Files::read(Files::fullPath(file))), others(file, *Files::read("src/game/" + file));
    for (const Row row : others) EXPECT_EQ(goods[row["rechargeId"]].num("money"), row.num("money") * 100);
    purchase->buy(goods[3]), tick(4);
    reply("InitiateClientRecharge", {{"orderId", "o"}});
    tick(2);
    // The edition's row says 600 where the base row says 6, and the service is charged 600 / 100 =
    // 6.
    EXPECT_EQ(lastOrder()["realPrice"].real(), 6);
    call("GarzoSDKOnPayResult", "evt=success");
    // The success callback makes the adapter send a report, which is now the last native call. Its
    // price is scaled down in the same way.
    EXPECT_EQ(lastOrder()["type"].text(), "PaymentSucc");
    EXPECT_EQ(lastOrder()["price"].real(), 6);
    // Assigning in open builds the new purchase before the old one is destroyed. Dropping it here
    // keeps two from existing at once.
    purchase = nullptr;
  }
}

TEST_F(Purchases, TheServiceAnswersAfterTheWindowIsGone) {
  open(BAIDU_SDK);
  buy(3);
  reply("InitiateClientRecharge", {{"orderId", "o"}});
  tick(2);
  // Freeing the screen and showing the toast must not depend on the purchase object, which is gone
  // when the callback comes.
  purchase = nullptr;
  call("BaiduSDKOnPayResult", "evt=cancel");
  tick(4);
  EXPECT_FALSE(covered());
  EXPECT_EQ(toast(), "用户取消支付!");
}

TEST_F(Purchases, QuickNamesTheProductOfTheAccount) {
  open(QUICKSDK);
  CHARGE_CALLBACK_URL_FORMAT_QUICKSDK = "http://%s:%s/quicksdk/notify.htm";
  // The ampersand would end the query parameter, so it has to be encoded: 7&8 arrives as 7%268 in
  // the callback address.
  qel::Logic->setAccountInfo({{"productCode", "7&8"}});
  buy(3);
  reply("InitiateQuickSdkReg", {{"game_order", "g"}});
  tick(2);
  EXPECT_EQ(lastOrder(),
            (Value{{"GoodsID", "qel.goods3"},
                   {"CpOrderID", "g"},
                   {"GoodsName", "元宝"},
                   {"CallbackUrl", "http://:0/quicksdk/notify.htm?product_code=7%268"},
                   {"Count", 60},
                   {"Amount", 6},
                   {"ExtrasParams", ""}}));
  CHARGE_CALLBACK_URL_FORMAT_QUICKSDK = "";
}

TEST_F(Purchases, YsdkIsAskedForElevenTimes) {
  open(YSDK);
  buy(1);
  call("YSDKOnLoginInfo", R"({"flagStr":"Succ","pf":"p","pf_key":"k"})");
  EXPECT_EQ(lastOrder()["saveValue"].text(), "330");
  call("YSDKPayResult", "success = PAYSTATE_PAYSUCC");
  // Eleven answers of suc 0 are each preceded by a new request within 220 ticks. After the
  // eleventh the asking stops and the screen is freed.
  for (int i = 0; i < 11; ++i) {
    EXPECT_TRUE(covered());
    tick(220);
    EXPECT_EQ(sent("SelectYsdkRecharge"), (Value{{"pf", "p"}, {"pfKey", "k"}}));
    reply("SelectYsdkRecharge", {{"suc", 0}});
  }
  tick(220);
  EXPECT_FALSE(covered());
  EXPECT_FALSE(hasSent("SelectYsdkRecharge"));
}

TEST_F(Purchases, ACreditToldBeforeTheServiceAnswersLeavesTheScreenFree) {
  open(YSDK);
  buy(3);
  call("YSDKOnLoginInfo", R"({"flagStr":"Succ","pf":"p","pf_key":"k"})");
  // The credit overtakes the service's own answer. The later success must neither cover the screen
  // again nor count a second time.
  push("RechargeCallBack");
  call("YSDKPayResult", "success = PAYSTATE_PAYSUCC");
  reply("SelectYsdkRecharge", {{"suc", 1}});
  tick();
  EXPECT_FALSE(covered());
  EXPECT_EQ(bought, 1);
}

TEST_F(Purchases, WeChatIsAskedForUntilItKnows) {
  open(TRY);
  // An entry names a native method, the callback that answers it and the arguments; a fourth
  // number, where given, delays the answer.
  native.answers = {{"initApi", "WeiXinPayInitFinish", {"true"}}, {"pay", "WeiXinPayOnResp", {"errCode=0"}}};
  buy(3);
  reply("InitiateWeiXinReg", {{"orderId", "o"}});
  for (int i = 0; i < 8; ++i) tick(), MainThread::run();
  // USERPAYING keeps the question open, so another request follows after five seconds of 45 ticks
  // and a few to spare. The state is accepted in small letters here and in capitals in the next
  // test.
  for (const char* state : {"USERPAYING", "success"}) {
    EXPECT_TRUE(covered());
    EXPECT_EQ(sent("SelectWeiXinReg")["orderId"].text(), "o");
    reply("SelectWeiXinReg", {{"info", {{"payType", 1}, {"trade_state", state}}}});
    tick(5 * 45 + 10);
  }
  EXPECT_FALSE(covered());
  EXPECT_FALSE(hasSent("SelectWeiXinReg"));
  EXPECT_EQ(bought, 1);
}

TEST_F(Purchases, WeChatMayTakeItsTime) {
  open(TRY);
  native.answers = {{"initApi", "WeiXinPayInitFinish", {"true"}}, {"pay", "WeiXinPayOnResp", {"errCode=0"}, 450}};
  const auto pay = [&](const char* order) {
    buy(3);
    reply("InitiateWeiXinReg", {{"orderId", order}});
    // 440 rounds stop short of the 450 of the delay, and the 20 of wait go past it. The screen
    // must be free in between, while the service is still silent.
    for (int i = 0; i < 440; ++i) tick(), MainThread::run();
    EXPECT_FALSE(covered());
  };
  const auto wait = [&] {
    for (int i = 0; i < 20; ++i) tick(), MainThread::run();
  };
  pay("o");
  wait();
  EXPECT_TRUE(covered());
  EXPECT_EQ(sent("SelectWeiXinReg")["orderId"].text(), "o");
  reply("SelectWeiXinReg", {{"info", {{"payType", 1}, {"trade_state", "SUCCESS"}}}});
  tick(4);
  EXPECT_FALSE(covered());
  EXPECT_EQ(toast(), "购买成功");
  EXPECT_EQ(bought, 1);

  pay("p");
  push("RechargeCallBack");
  wait();
  EXPECT_FALSE(hasSent("SelectWeiXinReg")) << "the server has told already";
  EXPECT_EQ(bought, 2);

  pay("q");
  purchase = nullptr;
  wait();
  EXPECT_EQ(sent("SelectWeiXinReg")["orderId"].text(), "q") << "he has paid, though the window is gone";
}

TEST_F(Purchases, OfTwoPaymentsAtOnceBothAreAskedFor) {
  open(TRY);
  native.answers = {{"initApi", "WeiXinPayInitFinish", {"true"}}, {"pay", "WeiXinPayOnResp", {"errCode=0"}, 100}};
  const auto wait = [&](int ticks) {
    while (ticks--) tick(), MainThread::run();
  };
  for (const char* order : {"o", "p"}) {
    buy(3);
    reply("InitiateWeiXinReg", {{"orderId", order}});
    wait(20);
  }
  wait(110);
  // Each call of sent takes another request, so two different order ids show that neither payment
  // replaced the other. Which one comes first doesn't matter.
  EXPECT_NE(sent("SelectWeiXinReg")["orderId"].text(), sent("SelectWeiXinReg")["orderId"].text());
}

TEST_F(Purchases, APaymentThatTheServerNeverTellsOfFreesTheScreen) {
  open(TRY);
  native.answers = {{"initApi", "WeiXinPayInitFinish", {"true"}}, {"pay", "WeiXinPayOnResp", {"errCode=0"}}};
  buy(3);
  reply("InitiateWeiXinReg", {{"orderId", "o"}});
  for (int i = 0; i < 8; ++i) tick(), MainThread::run();
  for (int i = 0; i < 11; ++i) {
    EXPECT_TRUE(covered());
    EXPECT_TRUE(hasSent("SelectWeiXinReg"));
    // hasSent leaves the request where it is. Taking it here makes the next round's check depend
    // on a new one.
    sent("SelectWeiXinReg");
    tick(5 * 45 + 10);
  }
  EXPECT_FALSE(covered());
  push("RechargeCallBack");  // late, but it counts
  EXPECT_EQ(bought, 1);
}
