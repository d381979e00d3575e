#include "Wire.h"

#include <gmock/gmock.h>

#include "engine/Files.h"
#include "engine/Log.h"
#include "game/Data/CHeroSets.h"
#include "standin/Crowd.h"
#include "standin/Requests.h"
#include "support/TempDir.h"

using testing::ContainsRegex;
using testing::HasSubstr;
using testing::Not;

namespace {
const Value kLogin{{"aid", "liubei"}, {"serverId", "1"}};
}

TEST_F(Wire, LogsInMakesARoleAndAsksForState) {
  ASSERT_TRUE(working());
  EXPECT_EQ(events["NetConnected"], 1);
  auto login = ask("Login", kLogin);
  // An account without a role gets -1; once CreateUser has made one, the login on the next link
  // gives a positive id.
  EXPECT_EQ(login["userId"].num(), -1);
  EXPECT_NEAR(double(login["curT"].num()), double(now), 100);
  EXPECT_EQ(ask("CreateUser", {{"userName", "刘备"}, {"countryId", 3}, {"sex", 0}, {"icon", "4"}})["userinfo"]["userInfo"]["userName"].text(), "刘备");

  qel::connection->reconnect();
  ASSERT_TRUE(working());
  EXPECT_GT(ask("Login", kLogin)["userId"].num(), 0);

  int signalled = 0;
  // Held from before the replacement below, so the later checks read the object that was being
  // filled and not its successor.
  const auto info = qel::KingData->BaseInfoData;
  SigPairs owner;
  // Adding up the ids also counts the calls: a second signal would make 20012.
  info->connect(10006, [&](const Value& body) { signalled += int(body["MSGID"].num()); }, owner);
  info->connect(10022, [&] { qel::KingData = std::make_shared<data::CKingData>(); }, owner);  // a logout in the middle of it
  ask("GetUser");
  EXPECT_EQ(signalled, 10006);
  EXPECT_EQ(info->userName.text(), "刘备");
  EXPECT_EQ(info->stepId, 100);
  ask("FreshCastleData", {{"login", true}});
  EXPECT_GT(info->endTime, now);
  // The replacement is untouched: what was left of the interrupted message didn't go into it.
  EXPECT_FALSE(qel::KingData->BaseInfoData->parsed);
  ask("GetHeroList");
  ask("GetTroop");
  EXPECT_EQ(qel::KingData->heroSets->heros.size(), 10u);
  EXPECT_GT(qel::KingData->heroSets->getTotalFightPower(), 0);
}

TEST_F(Wire, ChangesComeBeforeTheReplyAndLaterOnesInTime) {
  ASSERT_TRUE(working());
  server.begin({{"as", "newcomer"}});
  ask("Login", kLogin);
  auto& me = server.players().front();
  me.builders[1].set("speed", 1000);
  // Follows an edit made behind the server's back; the exact count of pushes below leaves no room
  // for one about the builder's speed.
  me.quiet();
  const auto wood = me.count(ent::mucai);
  const auto started = ask("LvBuilding", {{"casBuiId", 1}, {"casBuilderId", 1}})["casBuild"];
  EXPECT_EQ(started["casBuilderId"].num(), 1);
  EXPECT_NEAR(double(started["finishTime"].num()), double(now + 5000), 100);
  // Resources first, then the builder. Both are in when ask() returns, with no further step.
  ASSERT_EQ(pushes.size(), 2u);
  EXPECT_LT(pushes[0].body["bronzeNum"].num(), wood);
  EXPECT_EQ(pushes[1].body["casBuilder"]["buiId"].num(), 1);

  qel::connection->reconnect();
  ASSERT_TRUE(working());
  ask("Login", kLogin);
  // Two pushes from the start and three from the finish, which arrive over the new link although
  // the work began on the old one.
  ASSERT_TRUE(until([&] { return pushes.size() == 5; }));
  const auto& done = pushes[2].body;
  EXPECT_EQ(pushes[2].cmdNum, 10098u);
  EXPECT_EQ(done["level"].num(), started["level"].num() + 1);
  EXPECT_FALSE(done.has("finishTime"));
  EXPECT_FALSE(pushes[4].body["casBuilder"].has("buiId"));
}

TEST_F(Wire, ARefusedRequestChangesNothing) {
  ASSERT_TRUE(working());
  ask("Login", kLogin);
  auto& me = server.players().front();
  const auto gold = me.count(ent::yuanbao);
  // ask() gives nothing for a refusal and a table even for an empty reply, so isTable() tells the
  // two apart.
  EXPECT_FALSE(ask("BuyItem", {{"shopId", 1102001}, {"num", 1000}}).isTable());  // more than a day's
  EXPECT_FALSE(ask("LvBuilding", {{"casBuiId", 5}, {"casBuilderId", 1}}).isTable());  // built already
  // 3 is less than the price of 30, so this purchase must fail for want of cash; the same one
  // succeeds once the old sum is back.
  me.user.set("cash", 3);
  me.quiet();
  EXPECT_FALSE(ask("BuyItem", {{"shopId", 1103001}, {"num", 1}}).isTable());
  EXPECT_EQ(qel::messageManager->takeError(session.errors.back())->message, "元宝不足！");
  EXPECT_EQ(session.errors.back().body["errCode"].num(), Refusal::kShortage);
  me.user.set("cash", gold);
  me.quiet();
  const auto boxes = me.count(30020022);
  EXPECT_TRUE(ask("BuyItem", {{"shopId", 1103001}, {"num", 1}}).isTable());
  EXPECT_EQ(me.count(ent::yuanbao), gold - 30);
  EXPECT_EQ(me.count(30020022), boxes + 1);
  EXPECT_EQ(pushes.back().body["cash"].num(), gold - 30);
}

TEST_F(Wire, ErrorRepliesReachTheSessionFirstThenTheSender) {
  ASSERT_TRUE(working());
  server.spoil("GainMoney", "error 1094");
  std::string order;
  // The sender's error handler writes "error" only if the session has its copy already; the other
  // order would give "?".
  qel::messageManager->sendProtocol("GainMoney", {}, MessageHandler([&] { order += "message"; }, [&] { order += session.errors.size() == 1 ? "error" : "?"; }));
  ASSERT_TRUE(until([&] { return !order.empty(); }));
  EXPECT_EQ(order, "error");
  auto error = qel::messageManager->takeError(session.errors[0]);
  EXPECT_EQ(error->type, 1);
  EXPECT_EQ(error->message, "铜币不足！");
  EXPECT_EQ(session.errors[0].body["code"].num(), 10041);

  ask("ResourceEvent");  // has no answer
  EXPECT_EQ(qel::messageManager->takeError(session.errors.back())->message, "ResourceEvent: the stand-in has no answer");
  server.spoil("WarEnter", "error 1266");
  ask("WarEnter", {{"cityId", 22}});
  // A refused WarEnter does more than reach doError: it raises an event and the session keeps the
  // message.
  EXPECT_EQ(events["WarEnterError"], 1);
  EXPECT_EQ(session.gvgWarEnterErrorMsg.body["errCode"].num(), 1266);
}

TEST_F(Wire, WhatAnAnswerDoesntRepeatHoldsAsItWasAsked) {
  ASSERT_TRUE(working());
  // Keeps the server from answering, so that the test can send a reply of its own under the
  // request's sign.
  server.spoil("PkFief", "silence");
  Value told;
  const auto sign =
      qel::messageManager->sendProtocol("PkFief", {{"cityId", 3}, {"fiefId", 8}, {"pos", 1}}, [&](const CSockMessage& reply) { told = reply.body; });
  ASSERT_TRUE(until([&] { return !server.requests().empty(); }));
  server.sendRaw(server.frame("PkFiefRes", {{"enter", 0}, {"fiefId", 13}}, sign));
  ASSERT_TRUE(until([&] { return !told.isNothing(); }));
  // The reply's own fiefId 13 wins over the 8 that was asked; cityId, which it lacks, comes from
  // the request, and pos isn't added.
  EXPECT_EQ(told, (Value{{"enter", 0}, {"fiefId", 13}, {"cityId", 3}}));
}

TEST_F(Wire, FramesArriveCutAnywhereAndGlued) {
  ASSERT_TRUE(working());
  const auto one = server.frame("ResourceEvent", {{"cash", 7}});
  // A step after each byte makes the client meet every possible cut, within the head, the body and
  // between the two frames.
  for (char byte : one + one) {
    server.sendRaw({byte});
    step();
  }
  ASSERT_TRUE(until([&] { return pushes.size() == 2; }));
  EXPECT_EQ(pushes[1].body["cash"].num(), 7);

  std::string many;
  for (int i = 0; i < 225; ++i) many += server.frame("ResourceEvent", {{"cash", i}});
  pushes.clear();
  server.sendRaw(many);
  step();
  // Messages are handed out in fives, so 225 of them need 45 steps; the bound leaves a little room
  // for their arrival.
  for (size_t ticks = 0; pushes.size() < 225; ++ticks) {
    ASSERT_EQ(pushes.size() % 5, 0u);
    ASSERT_LE(ticks, 46u);
    step();
  }
  for (int i = 0; i < 225; ++i) EXPECT_EQ(pushes[size_t(i)].body["cash"].num(), i);
}

TEST_F(Wire, ALongRequestGoesOutInPieces) {
  ASSERT_TRUE(working());
  // 20 MiB, more than one write can be counted on to take. The short request after it must wait
  // until the last piece has gone.
  const std::string sign(20 << 20, 'x');
  qel::messageManager->sendProtocol("ChangeSignature", {{"signature", sign}});
  qel::messageManager->sendProtocol("GetTechList");
  ASSERT_TRUE(until([&] { return server.requests().size() == 2; }));
  // Compared inside EXPECT_TRUE, so that a failure doesn't print both texts.
  EXPECT_TRUE(server.requests()[0]["body"]["signature"].text() == sign);
}

TEST_F(Wire, TheLastWordsBeforeTheEndAreHeard) {
  ASSERT_TRUE(working());
  // With the error that makes 13 messages, at five a step more than two steps' worth, so some can
  // still be waiting when the link closes. They must be handed out before the session hears of the
  // end.
  std::string last;
  for (int i = 0; i < 12; ++i) last += server.frame("ResourceEvent", {{"cash", i}});
  server.sendRaw(last + server.frame("ErrorMsg", {{"errCode", 1137}}));
  server.spoil("GetTime", "close");
  qel::messageManager->sendProtocol("GetTime");
  ASSERT_TRUE(until([&] { return session.reconnects == 1; }));
  EXPECT_EQ(pushes.size(), 12u);
  EXPECT_EQ(session.errors.size(), 1u);
}

/// Whatever the server does, the client stays sound, tells its session once and can go on over a new link.
struct Trouble : Wire, testing::WithParamInterface<const char*> {};
TEST_P(Trouble, EndsTheLinkAndNothingElse) {
  ASSERT_TRUE(working());
  server.spoil("GetTime", GetParam());
  int replies = 0;
  qel::messageManager->sendProtocol("GetTime", {}, [&] { ++replies; });
  ASSERT_TRUE(until([&] { return session.reconnects > 0; }));
  // Time for a second call of doReconnectLogic or a late reply to show itself.
  for (int i = 0; i < 100; ++i) step();
  EXPECT_EQ(session.reconnects, 1);
  EXPECT_EQ(replies, 0);
  EXPECT_GT(events["reStartSelect"], 0);
  EXPECT_EQ(qel::connection->state(), CSockConnection::state_idle);
  qel::connection->reconnect();
  ASSERT_TRUE(working());
  // The order to misbehave was used up by the first GetTime, so this one is answered properly.
  EXPECT_TRUE(ask("GetTime").has("curTime"));
}
// Only orders that end the link belong here, since the test waits for a reconnect. Those that
// leave it standing are tried in FlawedMessagesAreDroppedAlone.
INSTANTIATE_TEST_SUITE_P(All, Trouble, testing::Values("reset", "close", "half", "size 3", "size 0", "size 14", "size 1048577", "restart 1000"));

TEST_F(Wire, AServerThatIsFarAheadIsLeft) {
  ASSERT_TRUE(working());
  const auto one = server.frame("ResourceEvent", {{"cash", 7}});
  // Stops at the first whole frame that reaches the limit, so it goes over by less than one frame.
  std::string many;
  while (many.size() < CMessageManager::maxWaiting) many += one;
  server.sendRaw(many);
  for (int i = 0; i < 100; ++i) step();
  EXPECT_EQ(session.reconnects, 0) << "this much may wait";
  // The steps in between took only part of the first load, so a second one on top goes beyond what
  // may wait.
  server.sendRaw(many);
  ASSERT_TRUE(until([&] { return session.reconnects > 0; }));
  EXPECT_EQ(qel::connection->state(), CSockConnection::state_idle);
}

TEST_F(Wire, FlawedMessagesAreDroppedAlone) {
  ASSERT_TRUE(working());
  server.spoil("GetTime", "number 7");
  qel::messageManager->sendProtocol("GetTime");
  // No reply can be awaited under a number the request doesn't expect, so the event is the sign
  // that it came.
  ASSERT_TRUE(until([&] { return events["reStartSelect"] == 1; }));
  server.spoil("GetTime", "garbage");
  EXPECT_FALSE(ask("GetTime").has("curTime"));  // comes without its body
  server.spoil("GetTime", "late 5000");
  const auto before = now;
  EXPECT_TRUE(ask("GetTime").has("curTime"));
  // The clock moves only in step(), so the delay costs about 228 frames and no real waiting.
  EXPECT_GE(now, before + 5000);
  EXPECT_EQ(session.reconnects, 0);
}

/// Fields of every wire type and any number, in every message there is.
TEST_F(Wire, OddTypesInEveryFieldDoNoHarm) {
  ASSERT_TRUE(working());
  // One body for each protobuf wire type: varint, 64-bit, length-delimited and 32-bit.
  std::string odd[4];
  for (int field = 1; field < 90; ++field)
    for (int i = 0; i < 4; ++i) {
      const int wire[] = {0, 1, 2, 5}, tag = field << 3 | wire[i];
      // The tag is a varint: seven bits to a byte, the lowest first, with the top bit set if more
      // follow. Field 16 of type 2 has tag 130 and becomes the bytes 130, 1. The largest here,
      // 717, still fits in two.
      odd[i] += tag < 128 ? std::string(1, char(tag)) : std::string{char(tag % 128 + 128), char(tag / 128)};
      // A varint of 2, eight bytes, a length of 2 with its two bytes, or four bytes: each is well
      // formed for its type, so parsing gets on to the next field.
      odd[i] += std::string(i == 0 ? 1 : i == 1 ? 8 : i == 2 ? 3 : 4, '\2');
    }
  size_t messages = 0;
  for (uint32_t number = 10001; number < 20100; ++number)
    if (qel::messageManager->protocol().name(number))
      for (auto& body : odd) {
        CSockMessage message;
        // The number lies big-endian in the ninth and tenth bytes; 10001 is 0x27 0x11. The list
        // keeps the zeros, which a string literal would end at.
        const std::string head = {0, 0, 0, 0, 0, 1, 0, 0, char(number >> 8), char(number), 0, 0, 0, 0, 0};
        ASSERT_TRUE(message.parse(qel::messageManager->protocol(), head + body));
        qel::messageManager->onMessage(message);
        ++messages;
      }
  // At four bodies each, more than 375 kinds of message; without this the test could pass having
  // tried none.
  EXPECT_GT(messages, 1500u);
}

TEST_F(Wire, HandlersMayDoAnythingWhileTheyAreCalled) {
  ASSERT_TRUE(working());
  std::string order;
  auto& manager = *qel::messageManager;
  MessageHandler second = [&] { order += "2"; };
  manager.registerCmd("GetTimeRes", [&] {
    order += "1";
    manager.unregisterCmd("GetTimeRes", second);               // before its turn
    manager.registerCmd("GetTimeRes", [&] { order += "3"; });  // hears of the next one
  });
  manager.registerCmd("GetTimeRes", second);
  // Declared first because the callback reads it; the reply comes in a later step, after the
  // assignment.
  uint32_t signal = 0;
  signal = manager.sendProtocol("GetTime", {}, [&] {
    order += "a";
    manager.cancelHandler(signal);
  }, [&] { order += "b"; });
  ASSERT_TRUE(until([&] { return !order.empty(); }));
  // "2" was removed before its turn, "3" came too late for this message, and the sender's own
  // callback runs after the registered ones.
  EXPECT_EQ(order, "1a");

  // Closing, and another connection in the place of the one that is calling.
  order.clear();
  // Without a handler given, this removes all that are left for the name, so "3" can't mix into
  // the order below.
  manager.unregisterCmd("GetTimeRes");
  manager.sendProtocol("GetTime", {}, [&] {
    order += "a";
    qel::connection->close();
  }, [&] { order += "b"; });
  // Still unanswered when the callback before it closes the link; its reply must not be handed
  // out, then or after the reconnect.
  manager.sendProtocol("GetTime", {}, [&] { order += "c"; });
  ASSERT_TRUE(until([&] { return !order.empty(); }));
  qel::connection->reconnect();
  ASSERT_TRUE(working());
  manager.sendProtocol("GetTime", {}, [&] {
    order += "d";
    // Replaces qel::connection while the old one is still in the middle of calling this handler;
    // the exception after it must not get out of step() either.
    open("127.0.0.1", server.port());
    throw std::runtime_error("a flaw");
  });
  ASSERT_TRUE(until([&] { return order.size() > 1; }));
  ASSERT_TRUE(working());
  EXPECT_EQ(order, "ad");
  EXPECT_TRUE(ask("GetTime").has("curTime"));
}

TEST_F(Wire, RequestsAreNumberedAndUnknownOnesRefused) {
  // There is no wait for working() here: the requests are sent before the link is up and must be
  // kept until it is.
  auto& manager = *qel::messageManager;
  EXPECT_EQ(manager.sendProtocol("GetTime"), 1u);
  EXPECT_EQ(manager.sendProtocol("NoSuchMessage"), 0u);
  EXPECT_EQ(manager.sendProtocol(9), 0u);
  // 2 and not 4: the refused requests used up no numbers.
  EXPECT_EQ(manager.sendMessage(CSockMessage(10069)), 2u);
  EXPECT_THROW(manager.sendMessage(CSockMessage()), std::invalid_argument);
  EXPECT_EQ(events["SendMessage"], 2);
  ASSERT_TRUE(until([&] { return server.requests().size() == 2; }));  // they waited for the link
  EXPECT_EQ(server.requests()[1]["name"].text(), "GetHeroList");

  // A known code brings its own text. From 65536 on, the errDesc sent along is used, and without
  // one, or for an unknown code such as 4242, the general text. No errCode means no error at all.
  EXPECT_EQ(manager.takeError(CSockMessage(99998, {{"errCode", 65535}}))->type, 1);
  EXPECT_EQ(manager.takeError(CSockMessage(99998, {{"errCode", 65536}, {"errDesc", "不可"}}))->message, "不可");
  for (int code : {4242, 65537}) EXPECT_EQ(manager.takeError(CSockMessage(99998, {{"errCode", code}}))->message, "操作失败，请稍后再试！");
  EXPECT_FALSE(manager.takeError(CSockMessage(99998)));
}

TEST_F(Wire, ChosenValuesBringWhatLiesBehindThem) {
  ASSERT_TRUE(working());
  server.begin({{"as", "newcomer"}, {"maxSceneId_1", 310}, {"vipLv", 2}, {"hpPoint", 7}});
  ask("Login", kLogin);
  auto& me = server.players().front();
  // Only the scene reached was chosen; the level and the full bag follow from it, as payPoint
  // follows from vipLv. hpPoint is taken as given.
  EXPECT_GT(me.user["usrLv"].num(), 5);
  EXPECT_GT(me.bag.size(), 5u);
  EXPECT_EQ(me.user["payPoint"].num(), 500);
  EXPECT_EQ(me.user["hpPoint"].num(), 7);
}

TEST_F(Wire, AChosenPostBringsAGuildOfSixty) {
  ASSERT_TRUE(working());
  server.begin({{"guildPost", 1}, {"warPeriod", 3}});
  ask("Login", kLogin);
  ask("CreateUser", {{"userName", "刘备"}, {"countryId", 2}, {"sex", 0}, {"icon", "4"}});
  auto& me = server.players().front();
  // Starts at one for the player, who isn't among the Crowd's people; the other 59 come from the
  // loop. The player holds post 1, so none of them may.
  int members = 1, leaders = 0;
  for (auto& [id, person] : me.world.of<Crowd>().people)
    if (person["guildId"] == me.user["guildId"]) {
      members++;
      leaders += person["guildPostId"].num() == 1;
      // The country is chosen in CreateUser, after begin(), and the guild has to follow it.
      EXPECT_EQ(person["countryId"].num(), 2);
    }
  EXPECT_EQ(members, 60);
  EXPECT_EQ(leaders, 0);
  const Value map = ask("GetGlobalCity");
  EXPECT_EQ(map["currPeriod"].num(), 3);
  EXPECT_EQ(map["globalCitys"].at(0)["guildName"], me.user["guildName"]);
}

TEST_F(Wire, TheLogTellsWhatGoesOutAndComesInWithoutSecrets) {
  TempDir folder;
  setLogging(true, folder.path + "log");
  ASSERT_TRUE(working());
  ask("Login", {{"aid", "liubei"}, {"serverId", "1"}, {"token", "pearl"}});
  setLogging(false);
  const auto log = *Files::read(folder.path + "log");
  // The dots stand for the brackets and the quote mark's neighbours, which would otherwise need
  // escaping in the pattern.
  EXPECT_THAT(log, ContainsRegex("..:..:..[.]... .[0-9]+.Login .\"aid\":\"liubei\""));
  EXPECT_THAT(log, ContainsRegex("..:..:..[.]... .[0-9]+.LoginRes "));
  EXPECT_THAT(log, Not(HasSubstr("pearl")));
}

/// All that the stand-in sends has fields that the protocol knows, and nothing that it is asked confuses it.
TEST_F(Wire, EveryAnswerFits) {
  std::vector<CSockMessage> requests;
  const auto& protocol = qel::messageManager->protocol();
  // The name must be one the protocol knows, since its number is used unchecked.
  const auto add = [&](const std::string& name) {
    const Value request{{"casBuiId", 2}, {"casBuilderId", 1}, {"id", 1001}, {"num", 1}, {"userId", 5}, {"troop", {{"formationId", 1}}}};
    requests.emplace_back(uint32_t(*protocol.number(name)), protocol.decode(name, protocol.encode(name, request)));  // less what isn't this one's
  };
  for (auto& [name, handler] : handlers()) add(name);
  for (auto& file : Files::list("standin/replies")) add(file.substr(0, file.find('.')));

  TempDir folder;
  setLogging(true, folder.path + "log");
  ASSERT_TRUE(working());
  ask("Login", kLogin);
  ask("CreateUser", {{"userName", "刘备"}, {"countryId", 3}, {"sex", 0}, {"icon", "4"}});
  for (auto& request : requests) {
    qel::messageManager->sendMessage(request);
    // Steps a fixed number of frames instead of waiting for a reply, as some requests may get
    // none.
    for (int i = 0; i < 5; ++i) step();
  }
  setLogging(false);
  for (auto& reply : session.errors)
    if (reply.body["errDesc"].text().find(": ") != std::string::npos) ADD_FAILURE() << reply.body["errDesc"].text();
  std::istringstream log(*Files::read(folder.path + "log"));
  // Fields the protocol doesn't know are reported only in the log, which is why it is on while the
  // requests run.
  for (std::string line; std::getline(log, line);)
    if (line.find(" has no field ") != line.npos) ADD_FAILURE() << line;
}
