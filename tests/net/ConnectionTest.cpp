/*
 * Drives the client's connection against a local server and against ports that never let it in. A
 * handler writes each callback and change of state into one string, so that a single comparison
 * checks both what was told and in which order. Time is mostly the test's own clock, which moves
 * with the steps; only the lookup of a host name needs real time.
 */
#include <netinet/in.h>
#include <unistd.h>

#include "Wire.h"
#include "engine/MainThread.h"

namespace {
/// A port that takes no connection: refused at once, or never answered.
struct DeadPort {
  int listener = socket(AF_INET, SOCK_STREAM, 0), port;
  std::vector<int> waiting;
  explicit DeadPort(bool silent) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto at = reinterpret_cast<sockaddr*>(&address);
    // The port in the address is still 0, so the system picks a free one, and getsockname tells
    // which.
    bind(listener, at, size);
    getsockname(listener, at, &size);
    port = ntohs(address.sin_port);
    // Without listen the system refuses a connection at once. With it, the sockets below fill the
    // short queue, and whoever comes later gets no answer.
    if (silent) listen(listener, 0);
    for (int i = 0; silent && i < 4; ++i) {  // more than it has room for
      waiting.push_back(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0));
      connect(waiting.back(), at, size);
    }
  }
  ~DeadPort() {
    // The waiting sockets stay open until here, because closing one earlier could make room in the
    // queue.
    waiting.push_back(listener);
    for (int file : waiting) close(file);
  }
};

struct Recorder : ConnectionHandler {
  std::string heard;
  void onConnected() override { heard += "connected "; }
  void onClosed() override { heard += "closed "; }
  void onTimeout() override { heard += "timeout "; }
  void onError(const NetError& error) override { heard += "(" + error.text + ") "; }
  void onStateChanged(int from, int to) override { heard += std::to_string(from) + "-" + std::to_string(to) + " "; }
};

struct Connection : Wire {
  Recorder recorder;
  void open(const std::string& host, int port) {
    Wire::open(host, port);
    qel::connection->addHandler(recorder);
  }
  bool idle() {
    return until([] {
      // Work queued for the main thread has to run between the steps, or the state might never
      // change.
      MainThread::run();
      return qel::connection->state() == CSockConnection::state_idle;
    });
  }
};
}  // namespace

TEST_F(Connection, TellsItsStates) {
  open("127.0.0.1", server.port());
  ASSERT_TRUE(working());
  step();
  qel::connection->close();
  step();
  EXPECT_EQ(recorder.heard, "1-3 connected 3-4 closed 4-2 ");
}

TEST_F(Connection, ARefusalCountsAsATimeout) {
  DeadPort port(false);
  open("127.0.0.1", port.port);
  ASSERT_TRUE(idle());
  EXPECT_EQ(recorder.heard, "1-3 (connecting:Connection refused) timeout closed ");
  EXPECT_EQ(session.reconnects, 1);
  EXPECT_EQ(events["reStartSelect"], 2);
}

TEST_F(Connection, SilenceEndsAfterFifteenSeconds) {
  DeadPort port(true);
  const auto start = now;
  open("127.0.0.1", port.port);
  ASSERT_TRUE(idle());
  EXPECT_EQ(recorder.heard, "1-3 timeout closed ");
  // The clock counts milliseconds, and the half second above the limit leaves room for the steps.
  EXPECT_GT(now - start, 15000);
  EXPECT_LT(now - start, 15500);
}

TEST_F(Connection, AServerWithoutAddressIsTold) {
  open("no-such-host.invalid", 1);
  qel::connection->setTimeout(1e9);  // names are looked up in real time
  while (!recorder.heard.ends_with("closed ")) {
    MainThread::run();
    step();
  }
  EXPECT_EQ(recorder.heard, "1-3 (connecting:no address for the server) timeout closed ");
}

TEST_F(Connection, AHandlerThatReconnectsWhenToldOfTheEndIsNotCutOff) {
  // The end is told as an error first and as closed afterwards, so this close comes when the new
  // connection has already been asked for, and must not end it.
  struct Stubborn : ConnectionHandler {
    void onError(const NetError&) override { connection->reconnect(); }
    void onClosed() override { connection->close(); }
  } stubborn;
  ASSERT_TRUE(working());
  qel::connection->addHandler(stubborn);
  server.spoil("GetTime", "reset");
  qel::messageManager->sendProtocol("GetTime");
  ASSERT_TRUE(until([] { return qel::connection->state() != CSockConnection::state_working; }));
  ASSERT_TRUE(working());
  EXPECT_TRUE(ask("GetTime").has("curTime"));
}

TEST_F(Connection, HalfAFrameDiesWithItsConnection) {
  ASSERT_TRUE(working());
  qel::messageManager->sendProtocol("GetTime", {}, [] { ADD_FAILURE() << "the reply of a dropped connection"; });
  // Sixteen bytes of a frame stay unfinished. If they outlived the connection, the next one would
  // read its first reply as their continuation.
  server.sendRaw(server.frame("ResourceEvent", {{"cash", 1}}).substr(0, 16));
  for (int i = 0; i < 3; ++i) step();
  open("127.0.0.1", server.port());
  ASSERT_TRUE(working());
  EXPECT_TRUE(ask("GetTime").has("curTime"));
}

TEST_F(Connection, ResetsAtEveryStepOfALoginEndInASecondTry) {
  const char* const steps[] = {"connect", "Login", "CreateUser", "GetUser", "FreshCastleData"};
  for (auto spoilt : steps) {
    server.spoil(spoilt, "reset");
    int tries = 0;
    for (bool in = false; !in && tries < 3; ++tries) {
      // The requests of a try stop at the first one without a reply. The user name carries the
      // number of the try, so the second doesn't ask for the name of the first.
      qel::connection->reconnect();
      until([] { return qel::connection->state() != CSockConnection::state_connecting; });
      in = !ask("Login", {{"aid", spoilt}}).isNothing() && !ask("CreateUser", {{"userName", spoilt + std::to_string(tries)}}).isNothing() &&
           !ask("GetUser").isNothing() && !ask("FreshCastleData").isNothing();
    }
    // The count is raised after each try, the successful one too: 2 means that the first failed
    // and the second went through.
    EXPECT_EQ(tries, 2) << spoilt;
  }
}
