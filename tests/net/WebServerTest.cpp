/*
 * Sends real HTTP requests to a WebServer held by the fixture and checks accounts, unreadable
 * requests, answers from files and ordered misbehaviour. ask() posts if it is given a body and
 * gets if not, then steps the server until the callback has stored a reply; account() adds the
 * account path and parses the answer. Each wait steps the server itself, and a new one has to do
 * the same.
 */
#include "standin/WebServer.h"

#include <gtest/gtest.h>

#include "engine/Http.h"
#include "engine/Json.h"
#include "support/Wait.h"

namespace {
struct Web : testing::Test {
  WebServer server;
  HttpReply ask(const std::string& path, const Value& body = {}) {
    std::optional<HttpReply> reply;
    auto done = [&](const HttpReply& r) { reply = r; };
    body.isNothing() ? Http::get(server.url() + path, done) : Http::postJson(server.url() + path, body, done);
    waitUntil([&] {
      server.step();
      return reply.has_value();
    });
    // A wait that gives up yields a default reply, so the caller's checks fail instead of hanging.
    return reply.value_or(HttpReply{});
  }
  Value account(const std::string& path, const Value& body = {}) { return fromJson(ask("/accountOMS/account/" + path, body).body); }
};
}  // namespace

TEST_F(Web, KeepsAccounts) {
  const Value wei{{"accName", "曹操"}, {"passwd", "123"}}, wrong{{"accName", "曹操"}, {"passwd", "124"}};
  EXPECT_EQ(account("register.htm", wei)["data"], wei);
  // The same name a second time is refused, with a non-zero ret.
  EXPECT_NE(account("register.htm", wei)["ret"].num(), 0);
  EXPECT_NE(account("login.htm", {{"loginWith", {{"loginType", "account"}, {"account", wrong}}}})["ret"].num(), 0);
  auto login = account("login.htm", {{"loginWith", {{"loginType", "account"}, {"account", wei}}}})["data"];
  EXPECT_TRUE(login.has("uId") && login.has("token") && login.has("expire"));
  auto guest = account("generateAccount.htm")["data"];
  EXPECT_EQ(account("login.htm", {{"loginWith", {{"loginType", "account"}, {"account", guest}}}})["ret"].num(), 0);

  const auto kept = server.records();
  // 曹操 and the guest: the refused second registration left no record of its own.
  EXPECT_EQ(kept.size(), 2u);
  for (auto& [name, record] : kept) EXPECT_EQ(toJson(record).find(guest["passwd"].text()), std::string::npos);
  WebServer later;
  later.restore(kept);
  EXPECT_EQ(later.records(), kept);
}

TEST_F(Web, ARequestThatCantBeReadEndsItsLink) {
  // "many" is no length and %zz no pair of hex digits; either must end the link without an answer.
  for (std::string request : {"GET /list.htm HTTP/1.1\r\nContent-Length: many\r\n\r\n", "GET /list.htm?accName=%zz HTTP/1.1\r\n\r\n"}) {
    std::unique_ptr<TcpSocket> socket;
    TcpSocket::resolve("127.0.0.1", server.port(), [&](auto addresses) { socket = std::make_unique<TcpSocket>(addresses.at(0)); });
    std::string answer;
    EXPECT_TRUE(waitUntil([&] {
      server.step();
      if (socket && socket->connected()) socket->send(request), socket->receive(answer);
      return socket && !socket->error().empty();
    })) << request;
    EXPECT_EQ(answer, "");
  }
}

TEST_F(Web, AnswersFromFilesAndMisbehaves) {
  server.gamePort = 4711;
  // %E6%9B%B9 is 曹 in UTF-8, and the query's fields are recorded decoded, as the request's body.
  auto list = fromJson(ask("/vorlundOMS/server/list.htm?accName=%E6%9B%B9&serverType=test").body);
  EXPECT_EQ(list["groups"]["serverList"].at(0)["port"].num(), 4711);
  EXPECT_EQ(server.requests()[0]["body"]["accName"].text(), "曹");
  EXPECT_EQ(ask("/nothing.htm").status, 404);
  server.spoil("list", "error 500");
  EXPECT_EQ(ask("/vorlundOMS/server/list.htm").status, 500);
  server.spoil("list", "half");
  EXPECT_FALSE(ask("/vorlundOMS/server/list.htm").completed());
}
