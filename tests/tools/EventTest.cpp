/*
 * Tests the two ways of passing news on: UserEventManager calls listeners by the name of an event,
 * CSignal calls the slots connected to it. Each callback adds its mark to one string, which thus
 * shows who was called and in what order. A listener counts once for a name, however often it is
 * added, while a slot is called for each of its connections.
 */
#include <gtest/gtest.h>

#include "game/Tools/Signal.h"
#include "game/Tools/UserEventManager.h"

namespace {
struct BusTest : testing::Test {
  // Held by pointer so that a test can destroy the bus during a send.
  std::unique_ptr<UserEventManager> bus = std::make_unique<UserEventManager>();
  std::string calls;
  Listener a{[this] { calls += "a"; }}, b{[this](const Value& data) { calls += "b" + data.toText(); }};
  std::string sent(const Value& data = {}) {
    calls.clear();
    bus->sendEvent("E", data);
    return calls;
  }
};

struct SignalTest : testing::Test {
  std::unique_ptr<CSignal> signal = std::make_unique<CSignal>();
  std::string calls;
  Slot a{[this] { calls += "a"; }}, b{[this](const Value& body) { calls += "b" + body["id"].toText(); }};
  std::string triggered() {
    calls.clear();
    signal->trigger({{"id", 7}});
    return calls;
  }
};
}  // namespace

TEST_F(BusTest, ListenersAreCalledOnceInOrder) {
  EXPECT_EQ(sent(), "");
  EXPECT_TRUE(bus->listen("E", a) == a);
  bus->listen("E", a);
  bus->listen("E", b);
  EXPECT_EQ(sent(5), "ab5");
  bus->ignore("E", a);
  bus->listen("E", a);
  // Listening again after ignore() puts a at the end, behind b.
  EXPECT_EQ(sent(), "ba");
  EXPECT_FALSE(bus->listen("", a));
  EXPECT_FALSE(bus->listen("E", {}));
}

TEST_F(BusTest, AListenerThatFailsEndsAlone) {
  bus->listen("E", [] { throw std::runtime_error("he fails"); });
  bus->listen("E", a);
  EXPECT_EQ(sent(), "a");
}

TEST_F(SignalTest, ASlotThatFailsEndsAlone) {
  signal->connect([] { throw std::runtime_error("he fails"); });
  signal->connect(a);
  EXPECT_EQ(triggered(), "a");
}

TEST_F(BusTest, AListChangesWhileItIsSent) {
  Listener first;
  first = [&](const std::string& name, const Value& data) {
    calls += "1";
    bus->ignore(name, first);
    bus->ignore(name, a);
    bus->listen(name, b);
    if (data.num() > 0) bus->sendEvent(name, data.num() - 1);
  };
  Listener last = [&] { calls += "z"; };
  for (auto& listener : {first, a, last}) bus->listen("E", listener);
  // The first listener removes itself and a, then adds b. The inner send gives "zb0"; the outer
  // one goes on with "z" and even reaches the new b, "b1".
  EXPECT_EQ(sent(1), "1zb0zb1");  // the inner send skips nobody of the outer one
  EXPECT_EQ(sent(), "zb");
}

TEST_F(BusTest, ABusMayGoWhileItSends) {
  bus->listen("E", [&] { bus.reset(); });
  bus->listen("E", a);
  // The call to a comes after the bus is gone, so a send can't rely on the bus still being there.
  EXPECT_EQ(sent(), "a");
}

TEST_F(SignalTest, EveryConnectionCounts) {
  SigPairs pairs;
  signal->connect(a, pairs);
  signal->connect(b);
  signal->connect(a, pairs);
  EXPECT_EQ(triggered(), "ab7a");
  // Takes away one connection, the oldest: "ab7a" becomes "b7a".
  signal->disConnect(a);
  EXPECT_EQ(triggered(), "b7a");
  // Ends only the connections made with pairs, so b stays.
  pairs.disConnect();
  EXPECT_EQ(triggered(), "b7");
  signal->disConnect(a);
  signal->connect(a, pairs);
  signal.reset();  // its owner's list outlives it
}

TEST_F(SignalTest, ATriggerCoversTheConnectionsOfItsBeginning) {
  Slot closing;
  closing = [&] {
    calls += "c";
    signal->disConnect(closing);
    signal->disConnect(a);
    signal->connect(a);
    signal->trigger({{"id", 1}});
  };
  for (auto& slot : {closing, a, b}) signal->connect(slot);
  // After "c" the inner trigger gives "b1a", as a now stands last. The outer one skips the old a,
  // which is disconnected, and the new one, which came too late, and ends with "b7".
  EXPECT_EQ(triggered(), "cb1ab7");
  EXPECT_EQ(triggered(), "b7a");
}

TEST(Signal, ElementPosInTable) {
  EXPECT_EQ(qel::elementPosInTable(std::vector{5, 7, 7}, 7), 2);
  EXPECT_EQ(qel::elementPosInTable(std::vector<int>{}, 1), -1);
}
