/*
 * Serves plain HTTP over the loopback on a thread of its own, one client after another. `on` fills
 * the table of answers from the test's thread while `serve` reads it and records requests, so both
 * sides take the lock. Each connection gets one answer and is then closed.
 */
#include "support/HttpPeer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>

HttpPeer::HttpPeer() : socket_(socket(AF_INET, SOCK_STREAM, 0)) {
  // The port stays 0, so the system picks a free one, which getsockname then tells.
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
  getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
  port_ = ntohs(address.sin_port);
  listen(socket_, 8);
  thread_ = std::thread([this] { serve(); });
}

HttpPeer::~HttpPeer() {
  // This wakes the thread out of accept, which then fails and ends the loop. Without it join would
  // wait forever; the socket is closed only once the thread no longer uses it.
  shutdown(socket_, SHUT_RDWR);
  thread_.join();
  close(socket_);
}

void HttpPeer::on(const std::string& path, Answer answer) {
  std::lock_guard held(lock_);
  answers_[path] = std::move(answer);
}

std::string HttpPeer::url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

std::vector<std::string> HttpPeer::requests() {
  std::lock_guard held(lock_);
  return requests_;
}

void HttpPeer::serve() {
  for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) answer(client);
}

void HttpPeer::answer(int client) {
  std::string request;
  size_t wanted = std::string::npos;
  char buffer[4096];
  while (request.size() < wanted) {
    const auto got = recv(client, buffer, sizeof buffer, 0);
    if (got <= 0) break;
    request.append(buffer, size_t(got));
    const auto head = request.find("\r\n\r\n");
    if (head == request.npos) continue;
    const auto length = request.find("Content-Length: ");
    // With the head's end at 100 and a Content-Length of 20, 124 bytes are wanted. Without that
    // header `length` is npos, which isn't below `head`, so the request ends with its head.
    wanted = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
  }
  const auto from = request.find(' ') + 1;
  // The path ends at a space or at the query, so "GET /a?b HTTP/1.1" is looked up as "/a".
  const auto path = request.substr(from, request.find_first_of(" ?", from) - from);

  std::lock_guard held(lock_);
  requests_.push_back(request);
  const auto found = answers_.find(path);
  const auto answer = found == answers_.end() ? Answer{.status = 404} : found->second;
  const auto text = "HTTP/1.1 " + std::to_string(answer.status) + " X\r\nConnection: close\r\n" + answer.headers +
                    "Content-Length: " + std::to_string(answer.body.size()) + "\r\n\r\n" + answer.body;
  // A body of 10 bytes with a cut of 3 is announced as 10, but 7 are sent before the connection
  // closes. The cut is held to the body's size, so the head goes out whole.
  for (size_t sent = 0, size = text.size() - std::min(answer.cut, answer.body.size()); sent < size;) {
    const auto part = send(client, text.data() + sent, size - sent, MSG_NOSIGNAL);
    if (part <= 0) break;
    sent += size_t(part);
  }
}
