#include "BuildConfig.h"
#include "Channel.h"
#include "engine/Credentials.h"
#include "engine/Settings.h"
#include "engine/Storage.h"
#include "game/SDK/OrvikProtocol.h"
#include "game/SDK/PelmoSDK.h"
#include "game/SDK/QQLoginSDK.h"
#include "game/SDK/QuickSDK.h"
#include "game/SDK/UCSDK.h"
#include "game/SDK/Voice.h"
#include "game/SDK/WeiXinSDKDefine.h"
#include "game/SDK/YSDKLoginPay.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "support/HttpPeer.h"
#include "support/Wait.h"

using namespace qel::sdk;
using namespace qel::APP_CHANNEL;

struct OwnAdapters : Channel {
  struct Case {
    std::string callback, text, told;
  };
  std::string before = ::APP_CHANNEL;
  ~OwnAdapters() override { ::APP_CHANNEL = before; }

  /// Logs in and pays anew before each case.
  void check(ChannelSdkAdapter& sdk, const std::vector<Case>& cases) {
    for (auto& [callback, text, told] : cases) {
      SCOPED_TRACE(text);
      sdk.login(done);
      sdk.pay({}, done);
      call(callback, text);
      EXPECT_EQ(heard(), told);
    }
  }
  /// The result of a login or payment that has no status.
  std::function<void(const Value&)> result = [this](const Value& value) { said += toJson(value); };
  std::string lastCall() const {
    if (native.calls.empty()) return "";
    std::string text = native.calls.back().method;
    for (auto& argument : native.calls.back().arguments) text += " " + argument;
    return text;
  }
  static bool asks() { return bool(qel::opened<qel::ui::CConfirmDialog>(*Director::get().running())); }
};

TEST_F(OwnAdapters, QuickTellsItsOwnEventsOnce) {
  QuickSDK sdk;
  check(sdk, {{"QSDK_notifySDKEvent", R"(login_onSuccess = {"UID":"7"})", R"(login_onSuccess {"UID":"7"})"},
              {"QSDK_notifySDKEvent", "login_onCancel=x", "login_onCancel \"x\""},
              {"QSDK_notifySDKEvent", "pay_onFailed = a=b", "pay_onFailed \"a=b\""},
              {"QSDK_notifySDKEvent", "logout_onSuccess", "logged out"},
              {"QSDK_notifySDKEvent", "logout_onFailed", ""},
              {"QSDK_notifySDKEvent", "", ""},
              {"QuickSDK_OnMapCB", "evt=login_onSuccess\nUID=7", R"(login_onSuccess {"evt":"login_onSuccess","UID":"7"})"},
              {"QuickSDK_OnMapCB", "evt=switch_onSuccess\nUID=8", "logged out"}});
  EXPECT_EQ(qel::Logic->takeQSDKSwitchAccount()["UID"].text(), "8");
  call("QSDK_notifySDKEvent", "pay_onCancel");
  call("QSDK_notifySDKEvent", "pay_onCancel");
  EXPECT_EQ(heard(), "pay_onCancel \"\"");

  play();
  native.calls.clear();
  sdk.report(Moment::RoleCreated);
  ASSERT_EQ(native.calls.size(), 2u);
  EXPECT_EQ(native.calls[0].arguments[1], "true");
  EXPECT_EQ(native.calls[1].arguments[1], "false");
  EXPECT_EQ(fromJson(native.calls[0].arguments[0]),
            fromJson(R"({"ServerID":"4","ServerName":"桃园","GameRoleName":"刘备","GameRoleID":"7","GameUserLevel":"12","VipLevel":"2","GameBalance":"50",
              "PartyName":"无","RoleCreateTime":"1600000000","PartyId":"0","PartyRoleId":"0","PartyRoleName":"无","GameRoleGender":"男","GameRolePower":"0",
              "ProfessionId":"0","Profession":"无","Friendlist":"无"})"));
}

TEST_F(OwnAdapters, UCLoginsAreCheckedByTheAccountService) {
  HttpPeer web;
  web.on("/accountOMS/account/login.htm", {.body = R"({"ret":0,"data":{"uId":7,"token":"t","expire":"9","ext":"uc7"}})"});
  ::APP_CHANNEL = UC_SDK;
  HTTP_URLS[UC_SDK] = web.url("");
  UCSDK sdk;
  check(sdk, {{"UCSDK_OnLogin", "evt=cancel", "cancel \"登录取消\""},
              {"UCSDK_OnLogin", "code=0", "failed1 \"登录失败,请重试\""},  // a text is no code
              {"UCSDK_Callback", R"(login {"code":-600})", ""},
              {"UCSDK_OnPay", "evt=uiexit", "pay_exit \"\""},
              {"UCSDK_OnPay", "evt=success", ""},
              {"UCSDK_Callback", R"(pay = {"code":-500})", "pay_exit \"\""},
              {"UCSDK_Callback", R"(logout {"code":0})", "logged out"},
              {"UCSDK_Callback", "logout", ""}});
  sdk.login(done);
  call("UCSDK_Callback", R"(login {"code":0,"data":"session"})");
  std::string told;
  ASSERT_TRUE(waitUntil([&] { return !(told = heard()).empty(); }));
  EXPECT_EQ(told, R"(success {"name":"","uid":"7","token":"t","expire":"9"})");
  EXPECT_EQ(sdk.getAccountId(), "uc7");
  EXPECT_THAT(web.requests().back(), testing::HasSubstr("session"));
}

TEST_F(OwnAdapters, YsdkAnswersEvenIfTheServiceDoesNot) {
  YSDKLoginPay sdk;
  check(sdk, {{"YSDKPayResult", "success = PAYSTATE_PAYUNKOWN", "success \"PAYSTATE_PAYUNKOWN\""},
              {"YSDKPayResult", "success = PAYSTATE_PAYERROR", "failed \"支付异常\""},
              {"YSDKPayResult", "failed = Pay_User_Cancle", "cancel \"Pay_User_Cancle\""},
              {"YSDKPayResult", "failed = PAYSTATE_PAYSUCC", ""},
              {"YSDKPayResult", "success", ""}});
  EXPECT_FALSE(asks());
  check(sdk, {{"YSDKPayResult", "failed = Login_TokenInvalid", "logout \"\""}});
  EXPECT_TRUE(asks());

  sdk.pay({}, done);
  sdk.loginYSDK("QQ", done);  // leaves the payment its own time
  EXPECT_EQ(lastCall(), "login QQ");
  call("YSDKNotifyLogin", R"({"flagStr":"WX_UserDeny"})");
  EXPECT_EQ(heard(), "failed \"用户拒绝授权,请重试!\"");
  sdk.loginYSDK("WX", done);
  tick(45 * CUpdater::framePerSec() + 2);
  EXPECT_EQ(heard(), "failed \"登录超时,请重试!\"");
  call("YSDKNotifyLogin", R"({"flagStr":"Succ"})");
  EXPECT_EQ(heard(), "");
  tick(15 * CUpdater::framePerSec());
  EXPECT_EQ(heard(), "success \"超时\"");

  call("YSDKOnLoginInfo", "");  // ends what was asked before
  heard();
  sdk.tryGetLoginInfo(done);
  call("YSDKOnLoginInfo", R"({"flagStr":"Succ","openid":"7","accessToken":"t"})");
  EXPECT_EQ(heard(), R"(success {"flagStr":"Succ","openid":"7","accessToken":"t","uid":"7","token":"t"})");
}

TEST_F(OwnAdapters, PelmoOnAndroid) {
  ::APP_CHANNEL = PELMO_ANDROID;
  PelmoSDK sdk;
  EXPECT_EQ(sdk.getLoginInfo(), (Value{{"expire", ""}, {"uId", ""}, {"token", ""}}));
  check(sdk, {{"KDSDK_onEvent", "login_onLoginFailed", "failed \"登录失败，请稍后重试!\""},
              {"KDSDK_onEvent", "login_onLoginSuccess = no JSON", "failed \"登录失败，请稍后重试!\""},
              {"KDSDK_onEvent", "pay_onPaySuccess = id", "pay_onPaySuccess \"id\""},
              {"KDSDK_onEvent", "pay_onPayCancel = id", "pay_onPayCancel \"\""},
              {"KDSDK_onEvent", "action_setLogIn", "logged out"},
              {"KDSDK_onEvent", "login_userId = 7", ""},
              {"KDSDK_onEvent", "login_token = t", ""},
              {"KDSDK_onEvent", "login_extInfo", "logged out"}});  // outside the login scene it is a switch
  EXPECT_EQ(sdk.getLoginInfo(), (Value{{"expire", ""}, {"uId", "7"}, {"token", "t"}}));
  for (const bool open : {true, false}) {
    call("KDSDK_onEvent", "exit_onShowExit");
    tick(30);
    EXPECT_EQ(asks(), open);
  }
  play();
  native.calls.clear();
  sdk.submitChannelData(3);
  sdk.submitChannelData(3);
  EXPECT_EQ(native.calls.size(), 1u);
  sdk.cashChanged(-5);
  EXPECT_EQ(lastCall(), R"(GSMoneyChanged {"Currency":"CNY","GoodsName":"道具","Amount":-5,"Level":12})");
}

TEST_F(OwnAdapters, WeChatAndQQ) {
  ::APP_CHANNEL = ONLINE;
  Settings::set("weixin.appid", "app");
  WeiXinLoginSDK weixin;
  weixin.apiLogin(result);
  EXPECT_EQ(lastCall(), "initApi app");
  call("WeiXinLoginInitFinish", "false");
  EXPECT_EQ(heard(), R"({"errCode":-20})");
  weixin.apiLogin(result);
  call("WeiXinLoginInitFinish", "true");
  EXPECT_EQ(lastCall(), "login 0");
  call("WeiXinLoginOnResp", "errCode=0;code=a==;x");
  EXPECT_EQ(heard(), R"({"errCode":"0","code":"a=="})");
  EXPECT_THAT(WeiXinSDKDefine::accessTokenUrl("a&b"), testing::HasSubstr("&code=a%26b&"));

  Device::pretend(Device::Platform::IOS);
  WeiXinPaySDK().apiPay({}, result);
  EXPECT_EQ(heard(), R"({"errCode":-10})");

  QQLoginSDK qq;
  qq.apiLogin(result);
  for (auto& [callback, text, told] : std::vector<Case>{
           {"QQLoginComplete", "", R"({"errCode":-1})"},
           {"QQLoginComplete", "no JSON", ""},
           {"QQLoginComplete", R"({"ret":"100"})", R"({"errCode":100})"},
           {"QQLoginCancel", "", R"({"errCode":-2,"errMessage":"用户取消"})"},
           {"QQLoginComplete", R"({"ret":0,"openid":"7","access_token":"secret","expires_in":9})",
            R"({"errCode":0,"openid":"7","access_token":"secret","expires_in":"9"})"}}) {
    call(callback, text);
    EXPECT_EQ(heard(), told);
  }
  qq.apiLogin(result);
  EXPECT_EQ(lastCall(), "login 7 secret 9");
  EXPECT_EQ(storage().text("QQLoginToken"), "");
}

TEST_F(OwnAdapters, ThePublishersAccountsKeepTheirTokenOutOfTheStorage) {
  HttpPeer web;
  Settings::set("orvik.accounts", web.url(""));
  storage().remove("OrvikUser");
  OrvikProtocol sdk;
  std::string told;
  const auto answer = [&](const char* body) {
    web.on("/dialog.php", {.body = body});
    sdk.registerAccount("zhao", "pw", done);
    EXPECT_TRUE(waitUntil([&] { return !(told = heard()).empty(); }));
  };
  answer(R"({"flag":"1","token":"secret"})");
  EXPECT_TRUE(told.starts_with("success")) << told;
  EXPECT_THAT(storage().text("OrvikUser"), testing::Not(testing::HasSubstr("secret")));
  OrvikProtocol later;
  later.login(done);
  EXPECT_THAT(heard(), testing::HasSubstr("secret"));
  later.resetAccountData();
  later.login(done);
  EXPECT_EQ(heard(), "autologin_failed \"\"");
  EXPECT_EQ(later.getLatestAccountName(), "zhao");
  answer(R"({"flag":0,"msg_code":"名字已用"})");
  EXPECT_EQ(told, "failed \"名字已用\"");
}

TEST_F(OwnAdapters, SpeechReachesTheListenerUntilItIsCancelled) {
  CVoice voice;
  const CVoiceListener listener{
      .onError = [this](auto& error) { said += error; }, .onResults = [this](auto& results) { said += results["content"]["item"].at(0).text(); }};
  voice.startSpeech({}, listener);
  EXPECT_EQ(lastCall(), "BaiduVoiceStart {}");
  EXPECT_EQ(heard(), "not available");
  native.answers = {{"BaiduVoiceStart", "GVoiceOnReadyForSpeech"}};
  voice.startSpeech({}, listener);
  voice.finishSpeech();
  call("GVoiceOnEvent", "x");
  call("GVoiceOnResults", R"({"content":{"item":["攻城"]}})");
  EXPECT_EQ(heard(), "攻城");
  voice.cancelSpeech();
  call("GVoiceOnResults", R"({"content":{"item":["攻城"]}})");
  EXPECT_EQ(heard(), "");
}
