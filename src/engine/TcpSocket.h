#pragma once
#include <sys/socket.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// One TCP link that never waits: each call does what can be done at once.
class TcpSocket {
 public:
  struct Address {
    sockaddr_storage data;
    socklen_t size;
  };
  /// Finds the addresses of a host name beside the main thread and hands them to `done` between two frames; none if it has
  /// none. A host given as a number is found at once.
  static void resolve(const std::string& host, int port, std::function<void(std::vector<Address>)> done);

  /// Starts connecting.
  explicit TcpSocket(const Address& address);
  /// Takes over a link that stands.
  explicit TcpSocket(int accepted);
  TcpSocket(const TcpSocket&) = delete;
  ~TcpSocket();

  /// True once the link stands.
  bool connected();
  /// Adds what has arrived to `data`.
  void receive(std::string& data);
  /// Sends what can be sent now and takes it off the front of `data`.
  void send(std::string& data);
  /// Why the link has ended or failed to stand; empty while it is fine.
  const std::string& error() const { return error_; }

 private:
  void fail(int code);
  int socket_;
  bool connected_ = false;
  std::string error_;
};
