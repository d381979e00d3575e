#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Value.h"

/// How a request ended: done, refused with another status, or not completed (status 0).
struct HttpReply {
  int status = 0;
  std::string body;
  std::string error;  // why it wasn't completed
  bool unwritten = false;  // that was since the file couldn't be written, as on a full disk

  bool done() const { return status >= 200 && status <= 206; }
  bool completed() const { return status != 0; }
};

/// One request of the web. Addresses may carry secrets, so they are never logged.
struct HttpRequest {
  std::string url;
  bool post = false;
  std::string body = "";
  std::string type = "";  // content type of the body
  std::string file = "";  // full path of a file that gets the answer in place of the reply's body
  std::function<void(int percent)> progress = nullptr;
  double timeout = 8;  // seconds for all of it; 0: as long as data keeps coming
  uint64_t most = 8 << 20;  // bytes of an answer, unpacked; a longer one isn't completed
};

/// The program's way to the web, http and https only, certificates always checked.
/// Requests run beside the frames; their ends arrive on the main thread between frames.
class Http {
 public:
  using Done = std::function<void(const HttpReply&)>;

  static void send(HttpRequest request, Done done);
  static void get(const std::string& url, Done done) { send({url}, std::move(done)); }
  /// Posts a value as JSON text.
  static void postJson(const std::string& url, const Value& body, Done done);

  /// A text made fit to stand as a value in a query or form.
  static std::string encode(const std::string& text);
};
