/*
 * Exercises the login service: accounts are registered, signed in, saved and switched, against a
 * test web server or a peer with fixed replies. Results reach the test through the done callback,
 * which stores them in answer; a server that can't be reached shows up as a toast instead, with no
 * answer. Clock, storage, the toast function and the server address are globals shared with other
 * tests, so the fixture sets up the ones it needs before it makes the service.
 */
#include <gmock/gmock.h>

#include "BuildConfig.h"
#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Storage.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Login.h"
#include "game/Tools/Tips.h"
#include "standin/WebServer.h"
#include "support/HttpPeer.h"
#include "support/Wait.h"

using testing::ElementsAre;

struct Accounts : testing::Test {
  int64_t now = 1700000000000;
  std::optional<std::pair<bool, Value>> answer;
  std::string toast;
  // Members are initialised before the constructor's body runs, so this still holds the original
  // function when the body replaces it.
  const decltype(showTips) shown = showTips;
  std::unique_ptr<Login> service;
  Login::Done done = [this](bool ok, const Value& result) { answer = {ok, result}; };

  Accounts() {
    holdClock(now);
    // Must come before the service is made, which reads the saved accounts when it starts.
    storage().remove("SavedAccount");
    service = std::make_unique<Login>();
    showTips = [this](const std::string& text) { toast = text; };
  }
  ~Accounts() override {
    releaseClock();
    showTips = shown;
  }
  // Each use moves the clock on by a second, so that no two accounts share a time of use and their
  // order is certain.
  void use(const std::string& account) {
    holdClock(now += 1000);
    service->setTokenForTest({{"uId", "u" + account}, {"token", "t" + account}, {"expire", "1"}, {"account", account}, {"passwd", "p" + account}});
  }
};

TEST_F(Accounts, AreKeptInOrderOfUseWithoutTheirSecrets) {
  // Using A again moves it to the front and makes no second entry, hence A, B. The level saved
  // next belongs to A, as the latest.
  for (auto account : {"A", "B", "A"}) use(account);
  service->saveUsrLvOfLateAcount(12);
  EXPECT_THAT(service->takeSavedAccount(), ElementsAre("A", "B"));
  const auto stored = storage().text("SavedAccount");
  // The token must not be readable in storage, yet it has to be recoverable: after the restart
  // below, B still gives tB.
  EXPECT_EQ(stored.find("tA"), stored.npos);
  EXPECT_EQ(stored.find("pA"), stored.npos);

  service = std::make_unique<Login>();  // the next start
  EXPECT_EQ(service->takeOneAccount()["usrLv"].num(), 12);
  holdClock(now += 1000);
  service->changeAccount("B");
  EXPECT_EQ(service->takeToken()["token"].text(), "tB");
  service->changeAccount("C", done);
  EXPECT_EQ(*answer, std::pair(false, Value("账号错误!")));
  // Signing in afresh replaces the saved entry, and the level stored with it is gone.
  use("A");
  EXPECT_FALSE(service->takeOneAccount().has("usrLv"));
}

TEST_F(Accounts, AreMadeAndSignedInAtTheService) {
  WebServer server;
  HTTP_URLS[APP_CHANNEL] = server.url();
  // The server runs in the test's own thread and has to be stepped while waiting, or no reply
  // would ever come.
  const auto ends = [&] {
    return waitUntil([&] {
      server.step();
      return answer.has_value();
    });
  };
  // Empties answer as it takes the result. Otherwise the next wait would end at once on the old
  // one.
  const auto take = [&] {
    EXPECT_TRUE(ends());
    return *std::exchange(answer, std::nullopt);
  };
  service->fastRegister(done);
  const auto made = take().second;
  service->loginWithAccount(made["accName"].text(), made["passwd"].text(), done);
  EXPECT_TRUE(take().first);
  EXPECT_EQ(service->takeToken()["account"], made["accName"]);
  service->loginWithAccount(made["accName"].text(), "wrong", done);
  EXPECT_EQ(take(), std::pair(false, Value("账号或密码错误！")));
  service->register_(made["accName"].text(), "x", done);
  EXPECT_EQ(take(), std::pair(false, Value("该账号已被注册！")));

  // A code of -4 is told as the user's refusal. The original hook is kept, because it is a global
  // and has to be put back at the end.
  const auto signIn = std::exchange(qel::hooks::signIn, [](auto&, auto done) { done({{"errCode", "-4"}}); });
  service->loginWithWeixin(done);
  EXPECT_EQ(take(), std::pair(false, Value("用户拒绝授权")));
  qel::hooks::signIn = [](auto&, auto done) { done({{"errCode", 0}, {"openid", "o"}, {"access_token", "a"}}); };
  service->loginWithQQ(done);
  EXPECT_EQ(take().second["account"].text(), "QQ登录");
  qel::hooks::signIn = signIn;
}

TEST_F(Accounts, ABrokenReplyIsNoLogin) {
  HttpPeer peer;
  HTTP_URLS[APP_CHANNEL] = peer.url("");
  use("A");
  // In the first reply a uId and a token alone don't make an account. The rest lack the data,
  // aren't JSON or carry another status, and all end in the same message.
  const HttpPeer::Answer broken[] = {
      {.body = R"({"ret":0,"data":{"uId":"1","token":"2"}})"},
      {.body = R"({"ret":0})"},
      {.body = "{}"},
      {.body = "<html>"},
      {.status = 207, .body = R"({"ret":0})"},
      {.status = 500}};
  for (auto& reply : broken) {
    peer.on("/accountOMS/account/login.htm", reply);
    answer.reset();
    service->loginWithAccount("B", "b", done);
    ASSERT_TRUE(waitUntil([&] { return answer.has_value(); }));
    EXPECT_EQ(*answer, std::pair(false, Value("登录失败,请重试!"))) << reply.body;
  }
  // None of the failed logins may leave B among the saved accounts.
  EXPECT_THAT(service->takeSavedAccount(), ElementsAre("A"));

  answer.reset();
  HTTP_URLS[APP_CHANNEL] = "http://127.0.0.1:1";
  service->loginWithAccount("B", "b", done);
  ASSERT_TRUE(waitUntil([&] { return !toast.empty(); }));
  EXPECT_FALSE(answer);
}

TEST_F(Accounts, TheScreenIsCoveredWhileOneIsMadeHoweverItEnds) {
  const auto before = qel::hooks::coverScreen;
  int covers = 0;
  // The hook returns the function that lifts the cover, so the count is 1 while the request runs
  // and 0 after it has failed.
  qel::hooks::coverScreen = [&](double, const auto&) { return ++covers, [&] { --covers; }; };
  HTTP_URLS[APP_CHANNEL] = "http://127.0.0.1:1";
  service->fastRegister(done);
  EXPECT_EQ(covers, 1);
  ASSERT_TRUE(waitUntil([&] { return !toast.empty(); }));
  EXPECT_EQ(covers, 0);
  qel::hooks::coverScreen = before;
}
