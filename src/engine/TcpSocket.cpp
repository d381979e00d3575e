/*
 * Wraps one non-blocking stream socket that its owner polls: `connected` until the link stands,
 * then `receive` and `send` as often as needed. The error text is the shared state: once it is
 * set, receiving and sending do nothing. Name lookups that could wait run on a worker instead.
 */
#include "engine/TcpSocket.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

#include "engine/MainThread.h"

namespace {
// These codes mean that nothing can be done right now; the link itself is still good.
bool passing(int code) { return code == EAGAIN || code == EWOULDBLOCK || code == EINTR; }

std::vector<TcpSocket::Address> addresses(const std::string& host, int port, int flags) {
  addrinfo hints{}, *found = nullptr;
  hints.ai_socktype = SOCK_STREAM;
  hints.ai_flags = flags | AI_NUMERICSERV;
  std::vector<TcpSocket::Address> list;
  if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found) != 0) return list;
  for (auto info = found; info; info = info->ai_next) {
    TcpSocket::Address address{{}, info->ai_addrlen};
    std::memcpy(&address.data, info->ai_addr, info->ai_addrlen);
    list.push_back(address);
  }
  freeaddrinfo(found);
  return list;
}
}  // namespace

void TcpSocket::resolve(const std::string& host, int port, std::function<void(std::vector<Address>)> done) {
  // AI_NUMERICHOST rules out a name lookup, so this can't wait, and `done` runs before `resolve`
  // returns.
  if (auto list = addresses(host, port, AI_NUMERICHOST); !list.empty()) return done(std::move(list));
  MainThread::work([host, port] { return addresses(host, port, AI_ADDRCONFIG); }, std::move(done));
}

// The other constructor runs first and makes the socket non-blocking, so `connect` returns at
// once, mostly with EINPROGRESS. It also sets `connected_`, which has to be taken back here.
TcpSocket::TcpSocket(const Address& address) : TcpSocket(::socket(address.data.ss_family, SOCK_STREAM, 0)) {
  connected_ = false;
  if (error_.empty() && ::connect(socket_, reinterpret_cast<const sockaddr*>(&address.data), address.size) != 0 && errno != EINPROGRESS) fail(errno);
}

TcpSocket::TcpSocket(int accepted) : socket_(accepted), connected_(true) {
  if (socket_ < 0) fail(errno);
  const int on = 1;
  fcntl(socket_, F_SETFL, fcntl(socket_, F_GETFL) | O_NONBLOCK);
  fcntl(socket_, F_SETFD, FD_CLOEXEC);
  setsockopt(socket_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
#ifdef SO_NOSIGPIPE
  setsockopt(socket_, SOL_SOCKET, SO_NOSIGPIPE, &on, sizeof on);
#endif
}

TcpSocket::~TcpSocket() {
  if (socket_ >= 0) ::close(socket_);
}

void TcpSocket::fail(int code) { error_ = code ? std::strerror(code) : "closed"; }

bool TcpSocket::connected() {
  pollfd state{socket_, POLLOUT, 0};
  // A pending connect makes the socket writable when it succeeds and also when it fails; SO_ERROR
  // below tells which.
  if (connected_ || !error_.empty() || ::poll(&state, 1, 0) <= 0) return connected_;
  int code = 0;
  socklen_t size = sizeof code;
  if (getsockopt(socket_, SOL_SOCKET, SO_ERROR, &code, &size) != 0) code = errno;
  if (code) fail(code);
  return connected_ = !code;
}

void TcpSocket::receive(std::string& data) {
  char chunk[1 << 16];
  // 64 chunks of 65536 bytes make at most 4 MiB a call; the rest stays in the socket for the next
  // one.
  for (int i = 0; i < 64 && error_.empty(); ++i) {  // a peer that never stops doesn't hold up the frame
    auto size = ::recv(socket_, chunk, sizeof chunk, 0);
    if (size < 0 && passing(errno)) return;
    // A size of 0 means that the peer has closed its side; it becomes the error "closed".
    if (size <= 0) return fail(size ? errno : 0);
    data.append(chunk, size_t(size));
  }
}

void TcpSocket::send(std::string& data) {
#ifndef MSG_NOSIGNAL
  constexpr int MSG_NOSIGNAL = 0;
#endif
  if (data.empty() || !error_.empty()) return;
  // Without MSG_NOSIGNAL, or SO_NOSIGPIPE where that exists, writing to a closed link would raise
  // SIGPIPE and by default end the program.
  auto size = ::send(socket_, data.data(), data.size(), MSG_NOSIGNAL);
  if (size > 0) data.erase(0, size_t(size));
  else if (size < 0 && !passing(errno)) fail(errno);
}
