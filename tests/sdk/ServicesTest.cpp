/*
 * Checks, mostly in tables, how the adapters translate between the game and the login and payment
 * services. A test picks the adapter of a channel with use, starts a login, payment or report, and
 * reads the native call that went out. It then delivers the service's callback as raw text and
 * compares what the caller heard, written as a status and the JSON of the rest. Service state such
 * as the last login and a pending payment lives in the adapter between these steps, so their order
 * matters. Some logins also ask a web server before they answer, and those tests have to wait.
 */
#include "BuildConfig.h"
#include "Channel.h"
#include "engine/Settings.h"
#include "game/SDK/Orders.h"
#include "support/HttpPeer.h"
#include "support/Wait.h"

using namespace qel::APP_CHANNEL;

namespace {
// The token contains an equals sign, so a line must be split at its first one: token=a=b gives the
// value a=b.
const std::string kAccount = "evt=success\nuid=7\ntoken=a=b\nname=刘备";

// The rows are filled by position, so the order of the four fields must stay as it is.
struct Case {
  std::string channel, callback, text, told;  // what the caller hears: the status and the JSON text of the rest, or nothing
};
}  // namespace

TEST_F(Channel, LoginsOfAllServices) {
  // The services name the same things differently, and the adapter brings them to common keys:
  // session, code, gameAuthSign and authtoken all end up as token. Cancelling isn't uniform
  // either: BAIDU_SDK tells the caller, while HUAWEI_SDK and OPPO_SDK stay silent. Where a failure
  // text has room for a code and none was sent, the label remains with nothing after it, as in the
  // second row. An event that isn't known, such as evt=other, is dropped without a word.
  const std::vector<Case> cases{
      {BAIDU_SDK, "BaiduSDKOnLoginResult", kAccount, R"(success {"uid":"7","token":"a=b"})"},
      {BAIDU_SDK, "BaiduSDKOnLoginResult", "evt=failed\ndesc=锁定", "failed \"登录失败:锁定,code=\""},
      {BAIDU_SDK, "BaiduSDKOnLoginResult", "evt=cancel", "cancel \"登录取消\""},
      {BAIDU_SDK, "BaiduSDKOnLoginResult", "evt=other", ""},
      {HYSDK, "HYSDKLoginCallback", "evt=success\nuserId=7\ntoken=t\nchannelUserName=n\nchannelId=3\nchannelType=c",
       R"(success {"uid":"7","token":"t","name":"n","channelId":"3","channelAction":"c"})"},
      {HUAWEI_SDK, "HuaweiSDKLoginCallback", "evt=success\nplayerId=7\ngameAuthSign=t\ndisplayName=n\nts=9",
       R"(success {"uid":"7","token":"t","name":"n","expire":"9"})"},
      {HUAWEI_SDK, "HuaweiSDKLoginCallback", "evt=failed", "failed \"登录失败\""},
      {HUAWEI_SDK, "HuaweiSDKLoginCallback", "evt=cancel", ""},
      {HUAWEI_SDK, "HuaweiSDKLoginCallback", "evt=logout", "logged out"},
      {ORVIK_IAPPPAY, "IAPPPAY_OnLogin", kAccount, R"(success {"uid":"7","token":"a=b","name":"刘备"})"},
      {ORVIK_IAPPPAY, "IAPPPAY_OnLogin", "evt=logout", "logged out"},
      {JINLI_SDK, "JINLISDK_OnLogin", kAccount + "\napikey=k", R"(success {"uid":"7","token":"a=b","appId":"k"})"},
      {LENOVO_SDK, "LENOVOSDK_OnLogin", "evt=success\nuid=7\ncode=c\nappid=k", R"(success {"uid":"7","token":"c","appId":"k"})"},
      {MEIZU_SDK, "MeizuOnLoginResult", "evt=success\nuid=7\nsession=s\nname=n", R"(success {"uid":"7","token":"s","name":"n"})"},
      {MEIZU_SDK, "MeizuOnLoginResult", "evt=failed\nerrMsg=x\ncode=5", "failed \"登录失败:x,code=5\""},
      {MEIZU_SDK, "MeizuOnLoginResult", "evt=logout", "logged out"},
      {OPPO_SDK, "OppoLoginCallback", R"({"event":"success","ssoid":"7","token":"old"})", R"(success {"uid":"7","token":"last"})"},
      {OPPO_SDK, "OppoLoginCallback", R"({"event":"tokenFaild","resultMsg":"x"})", "failed \"x\""},
      {OPPO_SDK, "OppoLoginCallback", R"({"event":"cancel"})", ""},
      {SHAREPAY_SDK, "SHAREPAY_OnLogin", kAccount, R"(success {"uid":"7","token":"a=b"})"},
      {GARZO_ANDROID, "GarzoSDKOnLoginResult", kAccount, R"(success {"uid":"7","token":"a=b"})"},
      {TW_IOS, "GarzoSDKOnLoginResult", "evt=failed", "failed \"登录失败\""},
      {VIVO_SDK, "VivoLoginCallback", R"({"event":"success","openid":"7","authtoken":"t","name":"n"})", R"(success {"uid":"7","token":"t","name":"n"})"},
      {VIVO_SDK, "VivoLoginCallback", R"({"event":"failed"})", "failed \"登录失败,请稍后重试\""},
      {VIVO_SDK, "VivoLoginCallback", R"({"event":"logout"})", "logged out"},
      {XIAOMI_SDK, "XIAOMIOnLogin", "evt=success\nuid=7\nsession=s", R"(success {"uid":"7","token":"s"})"},
      {DOVAN_SDK, "DOVANSDKOnLogin", kAccount + "\nchannel=c", R"(success {"uid":"7","token":"a=b","childChannel":"c"})"},
      {DOVAN_SDK, "DOVANSDKOnLogin", "evt=failed", "failed \"登录失败,请重试\""},
      {YULE_SDK, "SDKYULE_OnLogin", "evt=cancel", "cancel \"登录取消\""},
      {COOLPAD_SDK, "CoolpadSDK_OnLogin", "evt=failed", "failed \"登录失败,请重试.\""},
      {ORVIK_360, "QIHOO360_OnLogin", "evt=cancel", "cancel \"登录取消\""},
  };
  for (auto& [channel, callback, text, told] : cases) {
    SCOPED_TRACE(channel + " " + text);
    use(channel);
    // This service hands over its token in a callback of its own. That one must win over the token
    // in the login's JSON, so the caller hears last and not old.
    if (channel == OPPO_SDK) call("OppoLoginToken", "last");
    adapter->login(done);
    call(callback, text);
    EXPECT_EQ(heard(), told);
  }
  for (auto& service : qel::sdk::services()) {  // what no service should send
    // One channel is enough for each service. A login and a payment are both left waiting, so that
    // a wrongly accepted text has somebody to answer and is heard.
    use(service.channels[0]);
    adapter->login(done);
    adapter->pay({}, done);
    // Pay callbacks are left out because unreadable text can be a proper answer there: HUAWEI_SDK
    // reports it as a failed payment, as the table of payments shows. The texts cover an empty
    // one, an empty key, cut-off JSON, JSON that is no object, and a key without a value.
    for (auto& [callback, what] : service.callbacks)
      if (what == qel::sdk::On::Login || what == qel::sdk::On::Switch || what == qel::sdk::On::Logout)
        for (const char* text : {"", "=", "{", "[1]", "evt", "\n\n=success"}) call(callback, text);
    EXPECT_EQ(heard(), "") << service.name;
  }
}

TEST_F(Channel, PaymentsOfAllServices) {
  // Three services need care. HUAWEI_SDK goes by errMsg for success, so retCode 0 with another
  // message is a failure, while 30000 is a cancel and 30002 a timeout. ORVIK_360 has a code of its
  // own for an expired login, told as the status logout so that the caller can tell it from a
  // plain failure. VIVO_SDK names its event evt here but event at login, and its cancel is told as
  // a failure.
  const std::vector<Case> cases{
      {BAIDU_SDK, "BaiduSDKOnPayResult", "evt=failed\ndesc=x\ncode=3", "failed \"支付失败:x,code=3\""},
      {COOLPAD_SDK, "CoolpadSDK_OnPay", "evt=success", "success \"支付成功\""},
      {HYSDK, "HYSDKPayCallback", "evt=cancel", "cancel \"取消支付\""},
      {HUAWEI_SDK, "HuaweiSDKPayCallback", R"({"errMsg":"success"})", "success \"\""},
      {HUAWEI_SDK, "HuaweiSDKPayCallback", R"({"retCode":0,"errMsg":"x"})", "failed \"支付失败\""},
      {HUAWEI_SDK, "HuaweiSDKPayCallback", R"({"retCode":30002})", "failed \"支付超时\""},
      {HUAWEI_SDK, "HuaweiSDKPayCallback", R"({"retCode":30000})", "cancel \"取消支付\""},
      {HUAWEI_SDK, "HuaweiSDKPayCallback", "no JSON", "failed \"支付失败\""},
      {ORVIK_IAPPPAY, "IAPPPAY_OnPay", "evt=failed", "failed \"支付失败\""},
      {JINLI_SDK, "JINLISDK_OnPay", "evt=success", "success \"支付成功\""},
      {LENOVO_SDK, "LENOVOSDK_OnPay", "evt=other", ""},
      {MEIZU_SDK, "MeizuOnPayResult", "evt=failed\ncode=3", "failed \"支付失败:,code=3\""},
      {OPPO_SDK, "OppoPayCallback", R"({"event":"cancel","resultMsg":"x"})", "cancel \"x\""},
      {ORVIK_360, "QIHOO360_OnPay", "evt=failed\ncode=4010201", "logout \"登录状态过期,请重新登录后充值!\""},
      {ORVIK_360, "QIHOO360_OnPay", "evt=failed", "failed \"支付失败\""},
      {SHAREPAY_SDK, "SHAREPAY_OnPay", "evt=success", "success \"支付成功\""},
      {TW_ANDROID, "GarzoSDKOnPayResult", "evt=cancel", "cancel \"取消支付\""},
      {VIVO_SDK, "VivoPayCallback", R"({"evt":"success"})", "success \"支付成功\""},
      {VIVO_SDK, "VivoPayCallback", R"({"evt":"cancel"})", "failed \"支付失败\""},
      {XIAOMI_SDK, "XIAOMIOnPay", "evt=success", "success \"支付成功\""},
      {DOVAN_SDK, "DOVANSDKOnPay", "evt=failed", "failed \"支付失败\""},
      {YULE_SDK, "SDKYULE_OnPay", "evt=cancel", "cancel \"取消支付\""},
  };
  for (auto& [channel, callback, text, told] : cases) {
    SCOPED_TRACE(channel + " " + text);
    use(channel);
    call(callback, text);  // nothing is being paid
    EXPECT_EQ(heard(), "");
    // The same text is delivered again, and the waiting payment is the one thing that has changed.
    // An empty order will do, since it is the answer that is compared.
    adapter->pay({}, done);
    call(callback, text);
    EXPECT_EQ(heard(), told);
  }
}

TEST_F(Channel, EachServiceGetsAnOrderOfItsOwn) {
  // One reply carries the fields of every service in the table, with a different value in each, so
  // a field taken from the wrong place shows up in the order.
  const Value reply{{"orderId", "o"}, {"otherOrderId", "o2"}, {"sign", "s"}, {"notifyUrl", "u"}, {"ext", "e"}, {"productId", "p"}, {"createTs", "9"}};
  const Row goods = qel::Tools->takeConfig("config/Data/rechargeconfand", 3);  // 60元宝 for 6 yuan
  // The price of 6 yuan takes several forms: 600 in cents, the text 6.00 for HUAWEI_SDK, and plain
  // 6 for XIAOMI_SDK. GARZO_ANDROID and TW_IOS get 0.06, because their adapters divide by 100 for
  // tables priced in hundredths and this row comes from the base table. Some services have a
  // single free field, into which two values are joined: SHAREPAY_SDK gets e,o and YULE_SDK gets
  // o,u.
  const std::vector<std::tuple<std::string, std::string, std::string>> cases{
      {VIVO_SDK, "pay", R"({"transNo":"o2","accessKey":"s","productName":"60元宝","productDes":"60元宝","price":600,"blance":"50","vip":"2","level":"12",
        "party":"无","roleId":"7","roleName":"刘备","serverName":"桃园","extInfo":"","logOnOff":0})"},
      {OPPO_SDK, "pay", R"({"orderId":"o","attach":"","amount":600,"ProductName":"60元宝","ProductDesc":"60元宝","CallbackUrl":"u"})"},
      {HUAWEI_SDK, "callPay", R"({"requestId":"o","sign":"s","productName":"60元宝","productDesc":"60元宝","cpName":"Q","price":"6.00","notifyUrl":"u"})"},
      {HYSDK, "callPay", R"({"Amount":600,"Exchange":10,"ProductId":"qel.goods3","ProductName":"60元宝","CallBackUrl":"u","GameOrderId":"o","AppExtInfo":""})"},
      {XIAOMI_SDK, "callPay", R"({"CpOrderId":"o","CpUserInfo":"u","MiBi":6,"blance":"50","vip":"2","level":"12","party_name":"无工会","role_name":"刘备",
        "role_id":"7","server_name":"桃园"})"},
      {MEIZU_SDK, "callPay", R"({"UserUid":"77","OrderId":"o","ProductId":"p","ProductUnit":"个","BuyCount":1,"ProductSubject":"购买1个60元宝",
        "ProductBody":"60元宝","PerPrice":"6","OrderAmount":"6","CreateTime":"9","CpUserInfo":"u","Sign":"s"})"},
      {BAIDU_SDK, "callPay", R"({"OrderId":"o","ProductName":"60元宝","TotalPriceCent":600,"Ratio":10,"ExtInfo":"u"})"},
      {DOVAN_SDK, "callPay", R"({"gameOrderId":"o","price":"600","extInfo":"u","title":"60元宝","desc":"60元宝","gameArea":"","gameAreaId":"",
        "gameServer":"桃园","gameServerId":"4","gameRoleName":"刘备","gameRoleId":"7"})"},
      {GARZO_ANDROID, "callPay", R"({"productId":"p","buyNum":1,"realPrice":0.06,"productName":"60元宝","extInfo":"o","notifyUrl":"u"})"},
      {TW_IOS, "callGarzoApi", R"({"productId":"p","buyNum":1,"realPrice":0.06,"productName":"60元宝","extInfo":"o","notifyUrl":"u"})"},
      {ORVIK_360, "callPay", R"({"amount":600,"productName":"60元宝","productId":"p","notifyUrl":"u","count":1,"exchangeRate":10,"cpOrderId":"o",
        "yuanbaoName":"元宝","qihooId":"36","roleId":"7","roleName":"刘备","ext1":"","ext2":"","serverId":"4","serverName":"桃园","roleLevel":12,
        "balance":50,"vipLv":"2","guildName":"无"})"},
      {ORVIK_IAPPPAY, "callPay", R"({"price":6,"CpOrderId":"o","transId":"o2","NotifyUrl":"u","UserData":"p","Appuserid":"7"})"},
      {COOLPAD_SDK, "callPay", R"({"price":600,"cpOrder":"o","productName":"60元宝","productNumber":3,"cpPrivate":"u","openId":"5","accessToken":"t"})"},
      {LENOVO_SDK, "callPay", R"({"price":600,"cpOrderId":"o","waresid":3,"notifyurl":"u","cpprivate":"u"})"},
      {JINLI_SDK, "callPay", R"({"cpOrderId":"o","submitTime":"e"})"},
      {SHAREPAY_SDK, "callPay", R"({"orderId":"e,o","money":600,"productName":"60元宝","desc":"60元宝","sign":"s"})"},
      {YULE_SDK, "callPay", R"({"roleId":7,"money":6,"serverId":"4","productName":"60元宝","productDesc":"60元宝","attach":"o,u"})"},
  };
  HttpPeer web;
  // COOLPAD_SDK trades the token of its callback for these two values, which come back in its
  // order as openId and accessToken.
  web.on("/vorlundOMS/notify/get-coolpad-token.htm", {.body = R"({"openid":5,"access_token":"t"})"});
  // ORVIK_360 fetches its user here, and the number 36 returns as qihooId in its order.
  web.on("/user/me.json", {.body = R"({"id":36})"});
  HTTP_OMS_URL = web.url("/vorlundOMS");
  Settings::set("360.server", web.url(""));
  // Becomes cpName in the order for HUAWEI_SDK.
  Settings::set("company", "Q");
  // The role has to be known before any order is built, since many carry its name, level, balance
  // and server.
  play();
  for (auto& [channel, method, json] : cases) {
    SCOPED_TRACE(channel);
    use(channel);
    adapter->login(done);
    const auto& service = *qel::sdk::serviceOf(channel);
    const bool meizu = channel == MEIZU_SDK;
    // The orders of these three contain ids that come from a finished login, so the login must be
    // answered first. The others are paid for with the login still open.
    if (meizu || channel == ORVIK_360 || channel == COOLPAD_SDK) {
      // Relies on the login callback being the first one in the service's list. The uid 77 differs
      // from the role's id 7, so the order shows which of them was used.
      call(service.callbacks[0].first, meizu ? "evt=success\nuid=77" : "evt=success\ntoken=a=b");
      // Two of the three ask the web server before they answer, so success comes some time after
      // the callback. The test stops here on a timeout, as the order would lack its ids.
      ASSERT_TRUE(waitUntil([&] { return heard().starts_with("success"); }));
    }
    adapter->pay(qel::sdk::orderFor(channel, reply, goods, adapter->lastLogin()), done);
    const auto& last = native.calls.back();
    EXPECT_EQ(last.method, method);
    // Both sides are parsed first, so the line breaks and spaces in the expected text make no
    // difference.
    EXPECT_EQ(fromJson(last.arguments.back()), fromJson(json)) << last.arguments.back();
  }
  // The equals sign inside the token must be sent as %3D. The space at the end of the pattern is
  // the one that follows the address in an HTTP request line, so nothing may come after the token.
  EXPECT_THAT(web.requests(), testing::Contains(testing::HasSubstr("access_token=a%3Db ")));
}

TEST_F(Channel, RoleReports) {
  using enum qel::sdk::Moment;
  use(HYSDK);
  // Calls made while the adapter was chosen would otherwise be counted as reports.
  native.calls.clear();
  adapter->report(CityEntered);  // the server hasn't told of the role
  EXPECT_TRUE(native.calls.empty());
  play();
  // The last field lists all reports that one moment causes, in order. TW_ANDROID sends two on
  // entering the city, while VIVO_SDK sends none on a level up, and its method name is then not
  // looked at. The text for having no guild also differs between the services.
  const std::vector<std::tuple<std::string, qel::sdk::Moment, std::string, std::vector<std::string>>> cases{
      {HYSDK, LevelUp, "callSendRoleInfo", {R"({"RoleId":"7","RoleName":"刘备","RoleLevel":"12","ZoneId":"4","ZoneName":"桃园","Balance":"50","Vip":"2",
        "PartyName":"无帮派","CreateTime":"1600000000","TypeId":2})"}},
      {HUAWEI_SDK, CityEntered, "callSendRoleInfo", {R"({"level":"12","name":"刘备","server":"4","guild":"无"})"}},
      {OPPO_SDK, CityEntered, "reportRoleInfo", {R"({"level":"12","role":"刘备","server":"4"})"}},
      {VIVO_SDK, CityEntered, "reportRoleInfo", {R"({"roleId":"7","roleLevel":"12","roleName":"刘备","serviceAreaID":"4","serviceAreaName":"桃园"})"}},
      {VIVO_SDK, LevelUp, "", {}},
      {ORVIK_360, RoleCreated, "callSendRoleInfo", {R"({"type":"createRole","zoneid":4,"zonename":"桃园","roleid":"7","rolename":"刘备","professionid":0,
        "profession":"无","gender":"女","rolelevel":12,"power":0,"vip":2,"partyid":0,"partyname":"无","partyroleid":0,"partyrolename":"无","friendlist":"无"})"}},
      {TW_ANDROID,
       CityEntered,
       "callSendRoleInfo",
       {R"({"type":"InitGameInfo","gameRoleId":"7","gameRoleName":"刘备","gameServerId":"4","gameServerName":"桃园"})",
        R"({"type":"LoginSucc","gameRoleId":"7"})"}},
      {GARZO_IOS, RoleCreated, "callGarzoApi", {R"({"type":"RegisterSucc","gameRoleId":"7"})"}},
  };
  for (auto& [channel, moment, method, reports] : cases) {
    SCOPED_TRACE(channel);
    use(channel);
    native.calls.clear();
    adapter->report(moment);
    // Must stop the test on a mismatch, because the loop below indexes the calls by the number of
    // expected reports.
    ASSERT_EQ(native.calls.size(), reports.size());
    for (size_t i = 0; i < reports.size(); ++i) {
      EXPECT_EQ(native.calls[i].method, method);
      EXPECT_EQ(fromJson(native.calls[i].arguments.back()), fromJson(reports[i])) << native.calls[i].arguments.back();
    }
  }
}

TEST_F(Channel, AnAccountSwitchLogsOutAndIsTakenByTheNextLogin) {
  // The account signed in is 7. BAIDU_SDK and HYSDK ignore a switch to the same account, while
  // SHAREPAY_SDK logs out even then. The last field says whether a logout is expected.
  const std::vector<std::tuple<std::string, std::string, std::string, bool>> cases{
      {BAIDU_SDK, "BaiduSDKOnChangeAccount", "uid=7", false},
      {BAIDU_SDK, "BaiduSDKOnChangeAccount", "uid=8", true},
      {HYSDK, "HYSDKSwitchUser", "userId=7", false},
      {HYSDK, "HYSDKSwitchUser", "userId=8", true},
      {SHAREPAY_SDK, "SHAREPAY_OnChangeAccount", "uid=7", true}};
  for (auto& [channel, callback, user, switches] : cases) {
    SCOPED_TRACE(channel + " " + user);
    use(channel);
    qel::Logic->setAccountInfo({{"uId", "7"}});
    call(callback, "evt=success\n" + user);
    EXPECT_EQ(heard(), switches ? "logged out" : "");
    // After a switch the first login is answered from the account that was kept, without a native
    // call, and uses it up. The second has to go to the service again. For uid=8 the rounds expect
    // true, then false; for uid=7 both expect false.
    for (const bool kept : {switches, false}) {
      native.calls.clear();
      adapter->login(done);
      EXPECT_EQ(heard().starts_with("success"), kept);
      EXPECT_EQ(native.calls.empty(), kept);
    }
  }
  use(BAIDU_SDK);
  // A switch that fails names no new account, yet the player is still logged out.
  call("BaiduSDKOnChangeAccount", "evt=failed");
  EXPECT_EQ(heard(), "logged out");
}

TEST_F(Channel, ServersThatRefuseOrAreGoneFailALogin) {
  HttpPeer web;
  // The reply lacks the access token, which makes the login of COOLPAD_SDK fail. For ORVIK_360 the
  // server has no answer prepared at all.
  web.on("/notify/get-coolpad-token.htm", {.body = R"({"openid":5})"});
  Settings::set("360.server", web.url(""));
  HTTP_OMS_URL = web.url("");
  // The first entry spells out the tuple so that the type of the list can be deduced; the second
  // is converted to it.
  for (auto [channel, callback, told] :
       {std::tuple(COOLPAD_SDK, "CoolpadSDK_OnLogin", "failed \"登录失败,请重试\""), {ORVIK_360, "QIHOO360_OnLogin", "failed \"token错误,请重试\""}}) {
    use(channel);
    adapter->login(done);
    call(callback, "evt=success");
    std::string said;
    // The failure arrives after the web request has ended. The text that ended the wait is kept
    // for the comparison.
    ASSERT_TRUE(waitUntil([&] { return !(said = heard()).empty(); }));
    EXPECT_EQ(said, told);
  }
}

TEST_F(Channel, ALoginThatIsTakenOnce) {
  use(ORVIK_IAPPPAY);
  // One login call gets two answers, a cancel after 2 rounds and a success after 3. The first
  // settles the login, and the six rounds below give the second time to arrive and be ignored.
  native.answers = {{"callLogin", "IAPPPAY_OnLogin", {"evt=cancel"}, 2}, {"callLogin", "IAPPPAY_OnLogin", {kAccount}, 3}};
  adapter->login(done);
  for (int i = 0; i < 6; ++i) tick(), MainThread::run();
  EXPECT_EQ(heard(), "cancel \"登录取消\"");
}
