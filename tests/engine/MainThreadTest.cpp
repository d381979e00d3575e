/*
 * Checks how callbacks, timers, results of background jobs and calls from the platform's shell
 * reach the main thread. They wait in a queue until `MainThread::run` is called, which these tests
 * do themselves or leave to `waitUntil`.
 */
#include "engine/MainThread.h"

#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Native.h"
#include "support/Wait.h"

TEST(MainThread, CallbacksRunBetweenFrames) {
  std::string calls;
  MainThread::post([&] {
    calls += "a";
    MainThread::post([&] { calls += "c"; });
    throw std::runtime_error("ends this one alone");
  });
  MainThread::post([&] { calls += "b"; });
  EXPECT_EQ(calls, "");
  MainThread::run();
  // The exception ends only its own callback, so "b" still runs. "c" was posted during the run and
  // has to wait for the next one.
  EXPECT_EQ(calls, "ab");
  MainThread::run();
  EXPECT_EQ(calls, "abc");
}

TEST(MainThread, TimersFollowTheClock) {
  holdClock(10000);
  int calls = 0;
  MainThread::after(3, [&] { ++calls; });
  // 3 seconds after 10000 is 13000; one millisecond earlier nothing may happen, and the second run
  // at 13000 must not fire again.
  holdClock(12999);
  MainThread::run();
  EXPECT_EQ(calls, 0);
  holdClock(13000);
  MainThread::run();
  MainThread::run();
  EXPECT_EQ(calls, 1);
  releaseClock();
}

TEST(MainThread, AJobEndsOnTheMainThreadEvenIfItFails) {
  const auto here = std::this_thread::get_id();
  std::string results;
  auto note = [&](std::string result) {
    EXPECT_TRUE(std::this_thread::get_id() == here);
    results += "[" + result + "]";
  };
  MainThread::work([] { return std::string("done"); }, note);
  EXPECT_TRUE(waitUntil([&] { return results == "[done]"; }));
  // A job that throws still reports, with an empty result.
  MainThread::work([]() -> std::string { throw std::runtime_error("no disk"); }, note);
  EXPECT_TRUE(waitUntil([&] { return results == "[done][]"; }));
}

TEST(Native, CallsGoBothWays) {
  EXPECT_EQ(Native::call("SDK", "login"), std::nullopt);
  Native::setShell([](auto&, auto& method, auto& args) -> std::optional<std::string> {
    if (method != "login") return {};
    Native::notify("onLogin", args);
    return "begun";
  });
  Native::Args got;
  Native::on("onLogin", [&](const Native::Args& args) { got = args; });
  EXPECT_EQ(Native::call("SDK", "login", {"a", "b"}), "begun");
  EXPECT_EQ(Native::call("SDK", "other"), std::nullopt);
  // A notification sent during the call is only queued; the listener gets it with the next run.
  EXPECT_TRUE(got.empty());
  Native::notify("nobody");
  MainThread::run();
  EXPECT_EQ(got, (Native::Args{"a", "b"}));
  // The shell is shared by the process, so it is taken out again.
  Native::setShell({});
}
