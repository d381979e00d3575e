/*
 * Breaks the link, the server's answers or the network at chosen moments and checks where the
 * player ends up. A test first tells the server how to misbehave, then starts or restarts the
 * session and waits for the scene to settle. Counting Login requests tells a reconnect from a
 * session that simply went on, and the recorded texts show what the player was told.
 */
#include "Game.h"
#include "engine/Native.h"
#include "game/SDK/Player.h"
#include "game/Ui/Comm/CConfirmDialog.h"

using testing::Combine;
using testing::Values;

/// Whatever goes wrong at any step, the player ends in the city, or at the login with a text and a way in.
struct Trouble : Game, testing::WithParamInterface<std::tuple<const char*, const char*>> {
  // Being in the city is enough. At the login there must be a text, and a second start() has to
  // reach the city, which shows that the failure left nothing behind that blocks a new login. A
  // failed ASSERT leaves only this helper, so callers use it as their last step.
  void expectAWayIn() {
    ASSERT_TRUE(until([this] { return inCity() || (atLogin() && !texts.empty()); })) << "scene " << ids.back();
    pass(3);  // a decision may still be due
    if (inCity()) return;
    EXPECT_TRUE(atLogin());
    EXPECT_FALSE(texts.empty());
    start();
    EXPECT_TRUE(until([this] { return inCity(); }));
  }
};

TEST_P(Trouble, WhileLoggingIn) {
  const auto [step, fault] = GetParam();
  server.spoil(step, fault);
  start();
  expectAWayIn();
}

TEST_P(Trouble, WhileReconnecting) {
  const auto [step, fault] = GetParam();
  toCity();
  // The first login has to succeed, so the step is spoiled only for the reconnect.
  server.restart(0);
  server.spoil(step, fault);
  // Without this wait the old city scene would satisfy expectAWayIn() before the client had
  // noticed the loss.
  ASSERT_TRUE(until([this] { return !linked(); }));
  expectAWayIn();
}

// Five steps times nine faults make 45 pairs, and each pair runs through both tests above.
INSTANTIATE_TEST_SUITE_P(Steps, Trouble,
                         Combine(Values("connect", "Login", "GetUser", "GetBlackIdList", "FreshCastleData"),
                                 Values("reset", "close", "silence", "late 3000", "half", "error 1004", "error 1094", "restart 4000", "garbage")));

TEST_F(Game, ARefusedServerLeadsToTheLogin) {
  toCity();
  server.restart(60000);
  ASSERT_TRUE(until([this] { return atLogin(); }));
  pass(1);
  EXPECT_THAT(texts, testing::Contains("您的网络不稳定，请重新登录！"));
}

TEST_F(Game, ARoleThatIsGoneLeadsToTheLogin) {
  toCity();
  // Set after toCity(), so the first login gets a real user and only the reconnect is told -1.
  server.answer("Login", {{"curT", now}, {"userId", -1}});
  server.restart(0);
  ASSERT_TRUE(until([this] { return atLogin(); }));
  pass(1);
  EXPECT_THAT(texts, testing::Contains("重新连接，登录失败！"));
}

TEST_F(Game, AReconnectKeepsServerAndClock) {
  toCity();
  // The fresh castle data holds nothing but a level, so it cannot supply the server id. If that
  // were lost, serverIdOr() would fall back to "0".
  server.answer("FreshCastleData", {{"userInfo", {{"usrLv", 50}}}});
  server.restart(0);
  ASSERT_TRUE(until([this] { return !linked(); }));
  ASSERT_TRUE(until([this] { return inCity(); }));
  EXPECT_EQ(qel::sdk::Player().serverIdOr("0"), "1");
  EXPECT_NEAR(double(qel::Tools->getTime()), double(now), 100);
}

// The server did receive UseItem before the reset, so sending it again could use up a second item.
// SellItem never reached it and is dropped, not queued for the new link.
TEST_F(Game, NothingIsSentTwiceByAReconnect) {
  toCity();
  server.spoil("UseItem", "reset");
  qel::messageManager->sendProtocol("UseItem", {}, [] { ADD_FAILURE() << "the reply of a lost link"; });
  ASSERT_TRUE(until([this] { return !linked(); }));
  qel::messageManager->sendProtocol("SellItem", {});  // tapped on a dead link
  ASSERT_TRUE(until([this] { return inCity(); }));
  pass(5);
  EXPECT_EQ(asked("UseItem"), 1u);
  EXPECT_EQ(asked("SellItem"), 0u);
  EXPECT_EQ(asked("Login"), 2u);
}

TEST_F(Game, TheNextFightIsShownAfterTheLinkBrokeOverOne) {
  toCity();
  server.answer("GetCombat", {{"combatId", "C_2"}});
  server.spoil("GetCombat", "reset");
  // This attempt never gets its answer. It must not stay pending, or the call for C_2 would be
  // held up by it.
  qel::Logic->tryEnterCombat("C_1");
  ASSERT_TRUE(until([this] { return !linked(); }));
  ASSERT_TRUE(until([this] { return inCity(); }));
  qel::Logic->tryEnterCombat("C_2");
  ASSERT_TRUE(until([this] { return !changes.empty(); }, 5));
  EXPECT_EQ(changes[0]["data"]["combatId"].text(), "C_2");
}

TEST_F(Game, AFightThatWasGivenUpDoesNotStandForTheNext) {
  const auto before = qel::hooks::coverScreen;
  std::function<void()> timeIsUp;
  // Keeps the timeout callback so the test can fire it by hand, and returns an empty function to
  // the caller.
  qel::hooks::coverScreen = [&](double, const auto& onTimeout) { return timeIsUp = onTimeout, [] {}; };
  toCity();
  // The answer names no fight, so the id in the scene change has to come from the call it belongs
  // to.
  server.answer("GetCombat", Value::table());
  server.spoil("GetCombat", "late 3000");
  qel::Logic->tryEnterCombat("C_1");
  pass(1);
  timeIsUp();
  server.spoil("GetCombat", "late 4000");
  qel::Logic->tryEnterCombat("C_2");
  // The first answer is due at second 3 and the second at 1 + 4 = 5. At second 4 the late first
  // one has arrived and must open nothing; by second 6 the second one has opened C_2.
  pass(3);
  EXPECT_TRUE(changes.empty());
  pass(2);
  ASSERT_EQ(changes.size(), 1u);
  EXPECT_EQ(changes[0]["data"]["combatId"].text(), "C_2");
  qel::hooks::coverScreen = before;
}

TEST_F(Game, ANetworkChangeRestartsAReconnect) {
  toCity();
  qel::Logic->doConnectionChange();
  // Two changes in a row make one reconnect, hence two logins so far. The third change comes while
  // that Login is unanswered and starts over, which makes three.
  qel::Logic->doConnectionChange();
  server.spoil("Login", "silence");
  ASSERT_TRUE(until([this] { return asked("Login") == 2; }));
  EXPECT_EQ(ids, std::vector<int>{qel::SceneId::Loading});
  qel::Logic->doConnectionChange();
  ASSERT_TRUE(until([this] { return inCity(); }, 5));
  EXPECT_EQ(asked("Login"), 3u);
  EXPECT_TRUE(texts.empty());
}

TEST_F(Game, ALongAbsenceReconnects) {
  // The limit lies between 119 and 121 seconds. The counts include the login by toCity(), and the
  // second round goes on with the link of the first.
  for (auto [seconds, logins] : {std::pair(119, 1u), {121, 2u}}) {
    if (!linked()) toCity();
    qel::Logic->doApplicationDidEnterBackground();
    now += seconds * 1000;
    step();
    qel::Logic->doApplicationWillEnterForeground();
    pass(5);
    EXPECT_TRUE(inCity());
    EXPECT_EQ(asked("Login"), logins) << seconds;
  }
}

struct NoNetwork : Game {
  std::string online = "false";
  NoNetwork() {
    // The shell reads online at each call, so a test can switch the network by assigning the
    // string. It holds this, so the destructor has to take it out again.
    Native::setShell([this](auto&, const std::string& method, auto&) { return method == "gIsNetworkConnected" ? std::optional(online) : std::nullopt; });
  }
  ~NoNetwork() override { Native::setShell({}); }
  Ref<qel::ui::CConfirmDialog> dialog() { return qel::opened<qel::ui::CConfirmDialog>(scene()); }
  void answer(const char* button) {
    ASSERT_TRUE(until([this] { return bool(dialog()); }, 5));
    pass(0.5);
    tap(*dialog(), button);
  }
};

TEST_F(NoNetwork, FourRetriesThenTheLogin) {
  toCity();
  qel::Logic->doReconnectLogic();
  // The first four answers each bring the question back with the city still shown, and the fifth
  // leads to the login.
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(ids.back(), qel::SceneId::Main_City);
    answer("YESbtn");
  }
  EXPECT_TRUE(until([this] { return atLogin(); }, 1));
  pass(3);
  EXPECT_FALSE(dialog());
}

TEST_F(NoNetwork, TheReturnOfTheNetworkEndsTheQuestion) {
  toCity();
  qel::Logic->doConnectionChange();
  ASSERT_TRUE(until([this] { return bool(dialog()); }, 5));
  online = "true";
  qel::Logic->doConnectionChange();
  // Nobody taps the dialog here: the second change alone must lead to the new login.
  ASSERT_TRUE(until([this] { return asked("Login") == 2 && inCity(); }, 10));
}
