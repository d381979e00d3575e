/*
 * Tests what the player sees of the network: the busy overlay, the warning after a timeout, and
 * chat. The overlay's hooks are replaced by a counter, and the server is told beforehand to delay
 * or swallow the reply to a named request. Time is then passed in seconds, and the count shows
 * when the screen was taken and given back.
 */
#include "Game.h"

/// The busy overlay as a count of its holds.
struct Busy : Game {
  int holds = 0;
  std::function<void()> onTimeout;
  // The hooks are replaced before the login, so its holds are counted too and must be back at zero
  // when the city is reached.
  Busy() {
    qel::hooks::busyTryCreate = [this](double, double, std::function<void()> f) { ++holds, onTimeout = f; };
    qel::hooks::busyTryClose = [this] { --holds; };
    // Closing gives back one hold, while dismissing drops all of them at once.
    qel::hooks::busyDismiss = [this] { holds = 0; };
    toCity();
  }
  ~Busy() override {
    qel::hooks::busyTryCreate = [](double, double, auto) {};
    qel::hooks::busyTryClose = qel::hooks::busyDismiss = [] {};
  }
};

TEST_F(Busy, APurchaseHoldsTheScreenUntilItsOwnReply) {
  EXPECT_EQ(holds, 0);
  // The reply comes after 4 seconds. At 1 second another message has arrived but the hold remains;
  // at 5 seconds it is gone.
  server.spoil("UseItem", "late 4000");
  qel::messageManager->sendProtocol("UseItem", {{"id", 1}});
  EXPECT_EQ(holds, 1);
  server.push("NotifyEvent", {{"notifyType", "NewMailEvent"}});
  pass(1);
  EXPECT_TRUE(qel::Logic->checkNotifyEventFlag("NewMailEvent"));
  EXPECT_EQ(holds, 1);
  pass(4);
  EXPECT_EQ(holds, 0);
}

TEST_F(Busy, OthersCoverTheScreenOnceNothingComes) {
  server.spoil("GetTechList", "silence", 2);
  server.push("TimeMsg", {{"curTime", now}});  // its answer has no reply
  pass(4);
  EXPECT_EQ(holds, 0);
  qel::messageManager->sendProtocol("GetTechList");
  qel::messageManager->sendProtocol("GetTechList");
  // Nothing shows after 2 seconds of silence, but by 4 seconds the screen is covered, with one
  // hold for both requests. Here any message from the server lifts it.
  pass(2);
  EXPECT_EQ(holds, 0);
  pass(2);
  EXPECT_EQ(holds, 1);
  server.push("NotifyEvent", {{"notifyType", "NewMailEvent"}});
  pass(1);
  EXPECT_EQ(holds, 0);
}

TEST_F(Busy, ATimeoutFreesTheScreenForAll) {
  int told = 0;
  qel::eventManager->listen("NET_MSG_TIMEOUT", [&] { ++told; });
  server.spoil("UseItem", "late 3000", 2);
  for (int i = 0; i < 2; ++i) qel::messageManager->sendProtocol("UseItem", {{"id", 1}});
  // Two requests hold the screen, and a single timeout clears both and is told once. Their replies
  // come 3 seconds after sending and must not push the count below zero.
  onTimeout();
  EXPECT_EQ(holds, 0);
  EXPECT_EQ(told, 1);
  pass(4);
  EXPECT_EQ(holds, 0);  // the late replies take nothing away
  EXPECT_THAT(texts, testing::Contains("网络状况不佳"));
}

TEST_F(Busy, AReplyThatStaysAwayIsToldThoughOthersCome) {
  int told = 0;
  qel::eventManager->listen("NET_MSG_TIMEOUT", [&] { ++told; });
  server.spoil("GetTechList", "silence");
  qel::messageManager->sendProtocol("GetTechList", {}, [] {});
  // A message every second proves that the link is alive, but not that this reply will come. The
  // timeout is told between 10 and 13 seconds.
  for (int i = 0; i < 10; ++i) server.push("NotifyEvent", {{"notifyType", "NewMailEvent"}}), pass(1);
  EXPECT_EQ(told, 0);
  pass(3);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(holds, 0);
}

TEST_F(Busy, ALinkThatHasGoneDeafIsGivenUp) {
  // With a message at second 5 the link counts as alive and is kept, so there is one login.
  // Without it, nothing was heard for 9 seconds; the timeout gives the link up and the player logs
  // in again, which makes two.
  for (bool heard : {true, false}) {
    server.spoil("GetTechList", "silence");
    qel::messageManager->sendProtocol("GetTechList");
    pass(5);
    if (heard) server.push("NotifyEvent", {{"notifyType", "NewMailEvent"}});
    pass(4);
    onTimeout();
    pass(5);
    EXPECT_EQ(asked("Login"), heard ? 1u : 2u);
    EXPECT_TRUE(inCity());
  }
}

TEST_F(Game, ChatOfIgnoredPlayersIsDropped) {
  std::vector<Value> lines;
  qel::hooks::broadcast = [&](const Value& line) { lines.push_back(line); };
  // The list the server sends replaces this one. It holds 5 and 6, then 6 is released, so of the
  // three speakers only 5 is dropped and two lines remain.
  qel::blackList = {7};  // the last account's
  server.answer("GetBlackIdList", {{"userId", Value::list({5, 6})}});
  toCity();
  EXPECT_EQ(qel::blackList, (std::set<int64_t>{5, 6}));
  server.push("ReleaseFromBlackRes", {{"targetUserId", 6}});
  for (int user : {5, 6, 7})
    server.push("ChatContextRes", {{"fromUserId", user}, {"fromUserName", "张飞"}, {"channelType", "item"}, {"context", "得到\\n宝刀"}});
  pass(1);
  EXPECT_EQ(qel::dataCenter->cache().count("ChatHistory"), 2u);
  // The server sends a backslash and an n as two characters. The history turns them into a line
  // break, the running line into a space.
  EXPECT_EQ(qel::dataCenter->cache().select("ChatHistory", 1)["context"].text(), "得到\r\n宝刀");
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[0], (Value{{"type", "post"}, {"words", "[*【张飞】]得到 宝刀"}}));

  // An overlong text full of opening brackets, which also start the markup, is cut to 20000
  // characters.
  server.push("ChatContextRes", {{"channelType", "world"}, {"context", std::string(900000, '[')}});
  pass(1);
  EXPECT_EQ(qel::dataCenter->cache().select("ChatHistory", 3)["context"].text().size(), 20000u);

  // Away from the city a notice waits in the message cache.
  ids = {qel::SceneId::Login};
  server.push("ChatContextRes", {{"channelType", "notice"}, {"context", "维护"}});
  pass(1);
  ASSERT_EQ(qel::Logic->getMessageCache().size(), 1u);
  EXPECT_EQ(qel::Logic->getMessageCache()[0]["words"].text(), "[@【系统公告】]维护");
  // The hook refers to a local variable of this test and must not outlive it.
  qel::hooks::broadcast = [](auto&) {};
}
