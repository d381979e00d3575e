#pragma once
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/MsgCenter.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"
#include "support/Named.h"

/// Screens without a window: a running scene, the services, a clock that the test sets, and a peer for messages, which go
/// both ways as bytes: what the protocol doesn't know fails the test.
/// Steps count updater ticks; each lets 22 ms pass.
class Stage : public testing::Test {
 protected:
  Stage();
  ~Stage() override;

  /// Runs that many frames.
  void tick(int frames = 1);
  /// Opens a screen on the running scene, ready to be tapped.
  template <class T> Ref<T> open(std::unique_ptr<T> screen) {
    const auto opened = scene().add(std::move(screen));
    settle();
    return opened;
  }
  /// Lets opening animations end.
  void settle() { tick(20); }
  Scene& scene() { return *Director::get().running(); }

  /// Presses a node in its visible middle as a finger would; fails if another node takes the touch.
  void tap(Node& node);
  template <class T> void tap(const Ref<T>& node) { tap(*node); }
  /// Presses the node of that name in a screen, or the one below it.
  template <class Screen, class... Names> void tap(const Screen& screen, std::string_view name, Names... below) { tap(named(screen, name, below...)); }

  /// The body of the last request of that name that hasn't been asked for; fails and gives nothing if there is none.
  Value sent(const std::string& name);
  /// True if a request of that name waits to be asked for.
  bool hasSent(const std::string& name) const;
  /// Answers the oldest open request of that name. The body must fit the protocol.
  void reply(const std::string& name, const Value& body = Value::table());
  /// Refuses it.
  void refuse(const std::string& name, int64_t code);
  /// Sends a message of the server's own.
  void push(const std::string& name, const Value& body = Value::table());
  /// The text of the toast on screen, or "".
  std::string toast() const;

  int64_t now = 1700000000000;

 private:
  struct Request {
    std::string name;
    Value body;
    uint32_t sign;
    bool asked = false, answered = false;
  };
  static Value read(const std::string& name, const Value& body);
  Request* openRequest(const std::string& name);
  void receive(CSockMessage message);
  std::vector<Request> requests_;
  std::unique_ptr<CMsgCenter> center_;
};
