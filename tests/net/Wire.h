#pragma once
#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/Roots.h"
#include "game/Net/MessageManager.h"
#include "game/Net/Session.h"
#include "game/Tools/MsgCenter.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"
#include "standin/GameServer.h"

/// The real client's network and the stand-in, stepped together by the test's clock.
struct Wire : testing::Test {
  struct TestSession : Session {
    int reconnects = 0;
    std::vector<CSockMessage> errors;
    void doReconnectLogic() override { ++reconnects; }
    void doError(const CSockMessage& reply) override { errors.push_back(reply); }
  };

  Wire() {
    holdClock(now);
    qel::eventManager = std::make_shared<UserEventManager>();
    qel::Tools = std::make_shared<CTools>();
    for (auto name : {"NetConnected", "reStartSelect", "SendMessage", "RecvMessage", "WarEnterError"})
      qel::eventManager->listen(name, [this](const std::string& name, const Value&) { ++events[name]; });
    qel::session = &session;
    data::makeRoots();
    qel::messageManager = std::make_shared<CMessageManager>(&center);
    for (int number : {10018, 10048, 10098}) qel::messageManager->registerCmd(number, [this](const CSockMessage& message) { pushes.push_back(message); });
    open("127.0.0.1", server.port());
  }
  ~Wire() override {
    qel::connection = nullptr;
    qel::messageManager = nullptr;
    qel::session = nullptr;
    qel::eventManager = nullptr;
    releaseClock();
  }

  /// A new connection in place of the old.
  void open(const std::string& host, int port) {
    qel::connection = std::make_shared<CSockConnection>(host, port);
    qel::connection->addHandler(*qel::messageManager);
    qel::connection->connect();
  }
  /// One frame of the client and of the server.
  void step() {
    holdClock(now += 22);
    if (const auto connection = qel::connection) connection->update(0, now);
    server.step();
  }
  /// Steps until it holds; false if it doesn't within 90 seconds of the test's time.
  template <class F> bool until(F holds) {
    for (int i = 0; i < 90000 / 22 && !holds(); ++i) step();
    return holds();
  }
  bool working() {
    return until([] { return qel::connection->state() == CSockConnection::state_working; });
  }
  /// Sends a request and waits for the end of it: the reply's body, or nothing if it was refused or never came.
  Value ask(const std::string& name, const Value& body = {}) {
    std::optional<CSockMessage> reply;
    auto take = [&](const CSockMessage& message) { reply = message; };
    qel::messageManager->sendProtocol(name, body, MessageHandler(take, take));
    until([&] { return reply || qel::connection->state() == CSockConnection::state_idle; });
    if (!reply || reply->isErrorMessage()) return {};
    return reply->body.isNothing() ? Value::table() : reply->body;
  }

  /// Logs in and makes a new king.
  void createKing(int64_t countryId = 3) {
    ASSERT_TRUE(working());
    ask("Login", {{"aid", "guest1"}, {"serverId", 28}});
    ask("CreateUser", {{"userName", "关兴"}, {"countryId", countryId}, {"sex", 0}, {"icon", "1"}});
  }

  int64_t now = 1700000000000;
  TestSession session;
  std::map<std::string, int> events;
  std::vector<CSockMessage> pushes;  // of resources, builders and buildings
  CMsgCenter center;
  GameServer server;
};
