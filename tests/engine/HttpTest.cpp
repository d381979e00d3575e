/*
 * Checks requests against a small server inside the test: their outcomes, timeouts, JSON posts,
 * downloads into files and limits on the length of an answer. Nearly all go through `sent`, which
 * turns the callback into a return value by waiting for it.
 */
#include "engine/Http.h"

#include <gmock/gmock.h>

#include "engine/Files.h"
#include "support/HttpPeer.h"
#include "support/TempDir.h"
#include "support/Wait.h"

using testing::EndsWith;
using testing::HasSubstr;

namespace {
/// Sends a request and waits for its end.
HttpReply sent(HttpRequest request) {
  std::optional<HttpReply> reply;
  Http::send(std::move(request), [&](const HttpReply& r) { reply = r; });
  EXPECT_TRUE(waitUntil([&] { return reply.has_value(); }));
  // If no callback came in time, a reply made with -1 is returned, so the caller's checks fail
  // instead of reading nothing.
  return reply.value_or(HttpReply{-1});
}
}  // namespace

// A reply is done, or completed with a status that is no success such as 418, or not completed at
// all and then with an error text.
TEST(Http, HasThreeOutcomes) {
  HttpPeer peer;
  peer.on("/ok", {.status = 206, .body = "hello"});
  peer.on("/moved", {.status = 302, .headers = "Location: /ok\r\n"});
  peer.on("/file", {.status = 302, .headers = "Location: file:///etc/hostname\r\n"});
  peer.on("/cut", {.body = "hello", .cut = 2});
  peer.on("/teapot", {.status = 418, .body = "no"});

  for (auto path : {"/ok", "/moved"}) {
    const auto reply = sent({peer.url(path)});
    EXPECT_TRUE(reply.done());
    EXPECT_EQ(reply.body, "hello");
  }
  EXPECT_FALSE(sent({peer.url("/teapot")}).done());
  EXPECT_EQ(sent({peer.url("/teapot")}).status, 418);
  // A file address is refused both when asked for directly and when a redirect leads to it.
  for (auto url : {peer.url("/cut"), peer.url("/file"), std::string("file:///etc/hostname"), std::string("http://127.0.0.1:1/"), std::string()}) {
    const auto reply = sent({url});
    EXPECT_FALSE(reply.completed()) << url;
    EXPECT_FALSE(reply.error.empty());
  }
}

TEST(Http, APeerThatNeverAnswersIsGivenUp) {
  HttpPeer peer;
  HttpRequest request{peer.url("/")};
  // Turns "http" into "https" while the peer speaks no TLS.
  request.url.replace(0, 4, "https");  // the peer waits for more, so does the handshake
  request.timeout = 0.2;
  EXPECT_FALSE(sent(request).completed());
}

TEST(Http, PostsJson) {
  HttpPeer peer;
  peer.on("/", {});
  bool replied = false;
  Http::postJson(peer.url("/"), {{"a", 1}}, [&](const HttpReply&) { replied = true; });
  EXPECT_TRUE(waitUntil([&] { return replied; }));
  // The body must follow the blank line behind the headers at once, written without spaces.
  EXPECT_THAT(peer.requests()[0], AllOf(HasSubstr("application/json"), EndsWith("\r\n\r\n{\"a\":1}")));
  // Each byte is encoded by itself, so 刘 with its three UTF-8 bytes becomes three groups.
  EXPECT_EQ(Http::encode("a&b=刘"), "a%26b%3D%E5%88%98");
  EXPECT_EQ(Http::encode(""), "");
}

TEST(Http, DownloadsIntoAFile) {
  HttpPeer peer;
  TempDir dir;
  const std::string big(3000000, 'x');
  peer.on("/big", {.body = big});
  std::vector<int> percents;
  const auto reply = sent({.url = peer.url("/big"), .file = dir.path + "f", .progress = [&](int p) { percents.push_back(p); }, .timeout = 0});
  EXPECT_TRUE(reply.done());
  EXPECT_EQ(Files::read(dir.path + "f"), big);
  // Progress may repeat a value but never falls back, and it must end at 100.
  EXPECT_TRUE(std::is_sorted(percents.begin(), percents.end()));
  EXPECT_EQ(percents.back(), 100);
  // A target that can't be opened ends the request without a completed reply.
  EXPECT_FALSE(sent({.url = peer.url("/big"), .file = dir.path + "no/such/folder"}).completed());
}

TEST(Http, AnAnswerHasItsLimitAndAFullDiskIsToldApart) {
  HttpPeer peer;
  peer.on("/", {.body = std::string(2000, 'x')});
  EXPECT_TRUE(sent({.url = peer.url("/"), .most = 2000}).done());
  // The limit itself is allowed: 2000 bytes pass with `most` 2000 and fail with 1999. On Linux
  // each write to /dev/full fails as if the disk were full, which sets `unwritten`; an answer that
  // is too long must not.
  const auto long_ = sent({.url = peer.url("/"), .most = 1999}), full = sent({.url = peer.url("/"), .file = "/dev/full"});
  EXPECT_FALSE(long_.completed() || long_.unwritten);
  EXPECT_TRUE(!full.completed() && full.unwritten);
}
