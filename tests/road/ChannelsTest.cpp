#include "road/Road.h"

#include "engine/Settings.h"
#include "game/Logic/Login.h"
#include "game/SDK/JoinChannels.h"
#include "game/SDK/Purchase.h"
#include "game/SDK/ScriptedNative.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CRegisterLayer.h"
#include "game/Ui/Start/CRegisterSuccessLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/Channels.h"

namespace qel::ui {
/// Each channel with the native side of standin/native.json, as a desktop plays it.
struct ChannelsTest : Road {
  ~ChannelsTest() override { sdk::ScriptedNative::follow("", ""); }

  void use(const std::string& channel) {
    ::APP_CHANNEL = channel;
    HTTP_URLS[channel] = HTTP_OMS_URL = web.url();
    // Without this the account left by the channel before could be remembered, and signIn expects
    // a player who has none.
    for (const char* key : {"SavedAccount", "OrvikUser"}) storage().remove(key);
    // Login and the scripted native side are set up for the new channel before joinChannels runs
    // and before the login screen opens, so neither begins with the state of the last channel.
    Login::inst() = Login();
    sdk::ScriptedNative::follow("standin/native.json", channel);
    sdk::joinChannels();
    Director::get().replace(sceneOf<CLoginLayer>());
    frame();
  }

  /// Signs in as a player would who has no account yet.
  void signIn() {
    const auto fill = [](const char* field, const char* text) { dynamic_cast<Input&>(named(shown<CRegisterLayer>(), field, "inputinfo")).setText(text); };
    // Test and Protocol both end on the registration form, but Test first opens it with LOG_btn
    // and only Protocol fills in a password. A way with no branch below, such as Sdk or Pelmo,
    // needs no tap from the player here.
    const SignIn way = signInOfChannel();
    if (way == SignIn::Test) ASSERT_TRUE(reach<CLoginLayer>("LOG_btn"));
    if (way == SignIn::Test || way == SignIn::Protocol) {
      ASSERT_TRUE(reach<CRegisterLayer>());
      fill("userIDbkg", "zhaoyun1");
      if (way == SignIn::Protocol) fill("passWordbkg", "123456");
      ASSERT_TRUE(reach<CRegisterLayer>("login_btn"));
    } else if (::APP_CHANNEL == qel::APP_CHANNEL::PREVIEW || way == SignIn::Form) {
      ASSERT_TRUE(reach<CLoginLayer>("fast_btn"));
      ASSERT_TRUE(reach<CRegisterSuccessLayer>("login_btn"));
    } else if (way == SignIn::Own) {
      ASSERT_TRUE(reach<CLoginLayer>("QQ_btn"));
    }
  }
};

TEST_F(ChannelsTest, PlayersOfAllSignInAndPay) {
  using namespace qel::APP_CHANNEL;
  for (const char* name : {"360.server", "orvik.accounts", "weixin.server"}) Settings::set(name, web.url());
  startOn<CLoginLayer>();
  // Payments need no more than the link to the game server.
  connection = std::make_shared<CSockConnection>("127.0.0.1", game.port());
  // The handlers are added before connect, so no message can arrive with nobody to take it.
  connection->addHandler(*messageManager);
  connection->connect();
  updater->always(*connection);

  // clang-format off
  for (auto& channel : {BAIDU_SDK, COOLPAD_SDK, HUAWEI_SDK, HYSDK, IOS_NORMAL, JINLI_SDK, LENOVO_SDK, MEIZU_SDK, ONLINE, OPPO_SDK, PREVIEW,
                        QUICKSDK, ORVIK_360, ORVIK_IAPPPAY, ORVIK_PROTO_ANDROID, ORVIK_PROTO_IOS, ORVIK_QUICK_SDK, SHAREPAY_SDK, PELMO,
                        PELMO_ANDROID, PELMO_TEST, TEST, GARZO_ANDROID, GARZO_IOS, TRY, TW_ANDROID, TW_IOS, UC_SDK, VIVO_SDK, XIAOMI_SDK,
                        DOVAN_SDK, YSDK, YULE_SDK}) {
  // clang-format on
    SCOPED_TRACE(channel);
    use(channel);
    signIn();
    // The layer alone is not enough: it must also hold a server, which shows that the sign-in was
    // answered.
    ASSERT_TRUE(until([] { return isShown<CSelectServerLayer>() && !shown<CSelectServerLayer>()->dataServer().isNothing(); })) << toast();

    int bought = 0;
    // The ids are added up rather than the deliveries counted. Item 3 delivered once gives 3,
    // twice gives 6, and any other item gives its own number, so the check for 3 catches them all.
    sdk::Purchase purchase([&](const Row& goods) { bought += int(goods.num("rechargeId")); });
    purchase.buy(Tools->takeConfig(Tools->isIOSPlat() ? TableName("config/Data/rechargeconfios") : "config/Data/rechargeconfand", 3));
    // This channel signs in like a player but refuses to sell, so its toast is the expected end
    // and no delivery is awaited.
    if (channel == PREVIEW) {
      EXPECT_TRUE(until([] { return toast() == "暂不支持充值,敬请期待!"; }));
      continue;
    }
    // These services tell the game server by themselves.
    if (signInOfChannel() == SignIn::Pelmo || (Tools->isIOSPlat() && signInOfChannel() != SignIn::Sdk)) game.push("RechargeCallBack", Value::table());
    EXPECT_TRUE(until([&] { return bought == 3; })) << toast();
    EXPECT_TRUE(until([] { return !isShown<CPayLoadingAniLayer>(); }));
  }
}
}  // namespace qel::ui
