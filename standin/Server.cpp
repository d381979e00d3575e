/*
 * Runs a TCP server on the loopback address, driven by repeated calls of step() without blocking
 * in accept. One step reopens the port after a restart, accepts links, does what is due and then
 * lets each link receive, answer and send. Faults set by spoil() are used up one at a time by
 * takeFault(), and deliver() turns them into lost, late or broken answers.
 */
#include "Server.h"

#include <fcntl.h>
#include <netinet/in.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>
#include <utility>

#include "engine/Clock.h"
#include "engine/Log.h"

Server::Server(int port) : port_(port) { open(); }
Server::~Server() { close(); }
int64_t Server::now() { return deviceTime(); }

void Server::open() {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(uint16_t(port_));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  const int on = 1;
  listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
  setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  fcntl(listener_, F_SETFL, O_NONBLOCK);
  if (::bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(listener_, 64) != 0)
    throw std::system_error(errno, std::generic_category(), "port " + std::to_string(port_));
  // With port 0 the system picks one; keeping its number lets open() take the same port again
  // after a restart.
  getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
  port_ = ntohs(address.sin_port);
}

void Server::close() {
  if (listener_ >= 0) ::close(std::exchange(listener_, -1));
}

void Server::step() {
  if (listener_ < 0 && deviceTime() >= downUntil_) open();
  // listener_ is tested each time round because a "restart" fault on connecting closes it inside
  // the loop.
  for (int accepted; listener_ >= 0 && (accepted = ::accept(listener_, nullptr, nullptr)) >= 0;) {
    auto link = links_.emplace_back(makeLink(accepted));
    if (auto fault = takeFault("connect"); !fault.empty()) deliver(link, "", fault);
  }
  guarded("what is due", [&] { goOn(); });
  for (auto later = later_.begin(); later != later_.end();) {
    if (later->due > deviceTime()) {
      ++later;
      continue;
    }
    // Taken out of the list before it runs, so that no later pass finds it again. Due steps run in
    // list order, not by their times.
    auto due = std::move(*later);
    later = later_.erase(later);
    guarded("a later step", due.action);
  }
  // Goes over a copy, since requests and faults can remove links meanwhile. One that was cut is
  // still visited here, but `ending` keeps it from being answered.
  for (auto& link : std::list(links_)) {
    link->socket.receive(link->in);
    for (bool more = true; more;) {
      more = false;
      guarded("a request", [&] { more = !link->ending && receive(link); });
    }
    link->socket.send(link->out);
    // A link that is ending stays until its output has gone out, so half an answer still reaches
    // the client.
    if (!link->socket.error().empty() || (link->ending && link->out.empty())) links_.remove(link);
  }
}

void Server::spoil(const std::string& request, const std::string& fault, int times) {
  while (times-- > 0) faults_.emplace(request, fault);
}

std::string Server::takeFault(const std::string& request) {
  auto known = faults_.find(request);
  return known != faults_.end() ? faults_.extract(known).mapped() : "";
}

// Only the listener and the links go; waiting steps and unused faults stay. step() opens the port
// again once the time is over.
void Server::restart(int64_t ms) {
  downUntil_ = deviceTime() + ms;
  close();
  for (auto& link : std::list(links_)) end(link, true);
}

void Server::end(const LinkPtr& link, bool reset) {
  if (!reset) {
    link->ending = true;
    return;
  }
  const linger now{1, 0};  // closing resets the link
  setsockopt(link->file, SOL_SOCKET, SO_LINGER, &now, sizeof now);
  link->out.clear();
  link->ending = true;
  links_.remove(link);
}

void Server::deliver(const LinkPtr& link, const std::string& answer, const std::string& fault) {
  // "late 500" gives 500, as stoll skips the blank; a fault without a blank gives 0. Whatever
  // follows a blank must begin with a number, or stoll throws.
  const auto number = fault.find(' ') == fault.npos ? 0 : std::stoll(fault.substr(fault.find(' ')));
  if (fault == "reset") end(link, true);
  else if (fault == "close") end(link, false);
  else if (fault == "half") link->out += answer.substr(0, answer.size() / 2), end(link, false);
  else if (fault.starts_with("late")) after(number, link, [answer](auto& link) { link->out += answer; });
  else if (fault.starts_with("restart")) restart(number);
  else if (fault != "silence") link->out += answer;
}
