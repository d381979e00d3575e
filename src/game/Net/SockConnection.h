#pragma once
#include <memory>
#include <optional>

#include "engine/Life.h"
#include "engine/TcpSocket.h"
#include "game/Tools/Updater.h"

class CSockConnection;

/// What went wrong with a connection.
struct NetError {
  enum Kind { Socket = 1, Logic = 3 };
  int kind;
  std::string text;
};

/// Hears of a connection; override what matters. Whoever goes is taken off his connection.
class ConnectionHandler {
 public:
  CSockConnection* connection = nullptr;  // set while it hears of one

  virtual void onConnected() {}
  virtual void onClosed() {}
  virtual void onError(const NetError&) {}
  /// No connection came about: none within the time-out, or none of the server's addresses takes one.
  virtual void onTimeout() {}
  /// Told at the tick after the change.
  virtual void onStateChanged(int /*oldState*/, int /*newState*/) {}
  virtual void onData(const std::string&) {}
  /// Called once a tick, after the connection's own step.
  virtual void update() {}
  /// True while something received waits to be handled: a link that has ended is closed only after that.
  virtual bool isBusy() const { return false; }

 protected:
  ConnectionHandler() = default;
  ConnectionHandler(const ConnectionHandler&) = delete;
  ~ConnectionHandler();
};

/// The link to the game server, stepped once a frame: tries each address of the server until one takes the connection,
/// then moves bytes and tells its handlers. It never connects again by itself.
class CSockConnection : public Updating, public std::enable_shared_from_this<CSockConnection> {
 public:
  enum { state_none = 1, state_idle, state_connecting, state_working };

  CSockConnection(std::string host, int port);
  ~CSockConnection();

  void connect();
  void reconnect();
  /// Drops the link and what wasn't sent. Handlers hear of it in any state.
  void close();
  /// Closes and has the session controller decide how to go on.
  void doConnectError();
  /// Adds bytes that go out as soon as the link stands.
  void send(const std::string& bytes) { toSend_ += bytes; }
  /// Tells the handlers of an error that one of them found in the data.
  void logicError(const std::string& text) { report({NetError::Logic, text}); }

  void addHandler(ConnectionHandler& handler);
  void removeHandler(ConnectionHandler& handler);

  int state() const { return state_; }
  /// Seconds within which a connection must come about.
  void setTimeout(double seconds) { timeout_ = seconds; }

  void update(int frame, int64_t nowMs) override;

 private:
  void resolve();
  void doConnecting();
  void doWorking();
  void giveUp();
  void report(const NetError& error);
  /// Calls every handler, but none that is taken off meanwhile.
  template <class Call> void tell(Call call);

  const std::string host_;
  const int port_;
  std::vector<TcpSocket::Address> addresses_;
  bool resolving_ = false;
  size_t countTcpTimes_ = 0;  // place of the address being tried
  std::unique_ptr<TcpSocket> socket_;
  std::vector<ConnectionHandler*> handlers_;
  int state_ = state_idle, lastState_ = state_none;
  bool closing_ = false;
  double stateStart_ = 0, timeout_ = 15;
  std::string toSend_;
  Life life_;
};

namespace qel {
inline std::shared_ptr<CSockConnection> connection;
}
