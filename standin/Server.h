#pragma once
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string>

#include "engine/TcpSocket.h"

/// One port on the loopback with its links, stepped by whoever has it, and the faults that requests are to meet.
class Server {
 public:
  /// A port of 0 takes a free one.
  explicit Server(int port);
  virtual ~Server();
  Server(const Server&) = delete;

  int port() const { return port_; }
  /// Whether requests are kept for tests to look at; not by who runs for hours.
  bool keepsRequests = true;
  /// Does all that can be done now: takes links, answers, sends what is due by the device clock.
  void step();

  /// Has the next requests of that name meet a fault; "connect" is what a new link asks for. Faults: "reset", "close",
  /// "silence", "late 2000" (milliseconds), "half" (of the answer, then the end), "restart 2000" (down for so long).
  void spoil(const std::string& request, const std::string& fault, int times = 1);
  /// Ends all links and refuses new ones for that many milliseconds.
  void restart(int64_t ms);

 protected:
  struct Link {
    explicit Link(int accepted) : file(accepted), socket(accepted) {}
    int file;
    TcpSocket socket;
    std::string in, out;
    bool ending = false;  // closed once `out` is sent
  };
  using LinkPtr = std::shared_ptr<Link>;

  virtual LinkPtr makeLink(int accepted) { return std::make_shared<Link>(accepted); }
  /// Does what is due by itself, before requests.
  virtual void goOn() {}
  /// Takes one request off the front of `link->in`; false if there is no whole one.
  virtual bool receive(const LinkPtr& link) = 0;

  /// The fault that this request meets, or "". It is used up.
  std::string takeFault(const std::string& request);
  /// Sends the answer to a request, or what the fault makes of it.
  void deliver(const LinkPtr& link, const std::string& answer, const std::string& fault = "");
  /// Calls it once that many milliseconds have passed.
  void after(int64_t ms, std::function<void()> action) { later_.push_back({now() + ms, std::move(action)}); }
  /// The same, if that link is still there.
  void after(int64_t ms, const LinkPtr& link, std::function<void(const LinkPtr&)> action) {
    after(ms, [link = std::weak_ptr(link), action] {
      if (auto there = link.lock()) action(there);
    });
  }

  std::list<LinkPtr> links_;

 private:
  struct Later {
    int64_t due;
    std::function<void()> action;
  };
  static int64_t now();
  void open();
  void close();
  void end(const LinkPtr& link, bool reset);

  int port_, listener_ = -1;
  int64_t downUntil_ = 0;
  std::multimap<std::string, std::string> faults_;
  std::list<Later> later_;
};
