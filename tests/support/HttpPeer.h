#pragma once
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// A web server on this machine that answers, or misbehaves, as the test says.
class HttpPeer {
 public:
  struct Answer {
    int status = 200;
    std::string body = "";
    std::string headers = "";  // more header lines, each with its line end
    size_t cut = 0;            // bytes of the body that are announced and never sent
  };

  HttpPeer();
  ~HttpPeer();
  /// What a path answers; other paths answer 404.
  void on(const std::string& path, Answer answer);
  /// The address of a path.
  std::string url(const std::string& path) const;
  /// The requests so far, head and body.
  std::vector<std::string> requests();

 private:
  void serve();
  void answer(int client);
  int socket_, port_ = 0;
  std::mutex lock_;
  std::map<std::string, Answer> answers_;
  std::vector<std::string> requests_;
  std::thread thread_;
};
