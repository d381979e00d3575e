/*
 * Runs web requests on libcurl's multi interface, a little further with each pass of the main
 * thread's queue. A request sent goes to one shared object, which keeps it in a map by its curl
 * handle while it is under way. A posted step moves the transfers on and posts itself again until
 * the map is empty. A finished transfer leaves the map, and its reply reaches the callback through
 * the same queue. Nothing here is locked, so requests must be sent on the thread that runs that
 * queue.
 */
#include "engine/Http.h"

#include <curl/curl.h>

#include <cstdio>
#include <unordered_map>

#include "engine/Json.h"
#include "engine/MainThread.h"

namespace {
struct Transfer {
  HttpRequest request;
  Http::Done done;
  HttpReply reply;
  std::unique_ptr<FILE, int (*)(FILE*)> file{nullptr, std::fclose};
  std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers{nullptr, curl_slist_free_all};
  int percent = -1;
  uint64_t got = 0;
};

/// All transfers under way. Steps itself between frames while there are any.
class Transfers {
 public:
  static Transfers& shared() {
    // Never destroyed, so a posted step that holds `this` still finds it.
    static auto& all = *new Transfers;
    return all;
  }

  void start(HttpRequest request, Http::Done done) {
    // On the heap, since curl keeps plain pointers to the transfer, its body and its headers; the
    // move into the map leaves that address as it is.
    auto transfer = std::make_unique<Transfer>(Transfer{std::move(request), std::move(done)});
    CURL* easy = curl_easy_init();
    prepare(easy, *transfer);
    curl_multi_add_handle(multi_, easy);
    under_way_[easy] = std::move(transfer);
    // With more than one in the map a step is already queued. Posting another would start a second
    // chain that steps twice per frame.
    if (under_way_.size() == 1) MainThread::post([this] { step(); });
  }

 private:
  Transfers() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = curl_multi_init();
  }

  static size_t receive(char* data, size_t, size_t size, void* to) {
    auto& transfer = *static_cast<Transfer*>(to);
    // Returning less than `size` makes curl give up the transfer. The piece that crosses the limit
    // is dropped whole, while an answer of exactly `most` bytes passes. `unwritten` stays false
    // here, which tells this end from a full disk.
    if ((transfer.got += size) > transfer.request.most) return 0;
    if (transfer.request.file.empty()) return transfer.reply.body.append(data, size), size;
    const size_t written = transfer.file ? std::fwrite(data, 1, size, transfer.file.get()) : 0;
    transfer.reply.unwritten = written < size;
    return written;
  }

  static int measure(void* of, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    auto& transfer = *static_cast<Transfer*>(of);
    const int percent = total > 0 ? int(now * 100 / total) : 0;
    // Starts at -1, so 0 is reported too; 512 of 2048 bytes give 25, and an unknown total gives 0.
    // The callback is copied into the post, as the transfer may be gone when it runs.
    if (percent != std::exchange(transfer.percent, percent)) MainThread::post([progress = transfer.request.progress, percent] { progress(percent); });
    return 0;
  }

  static void prepare(CURL* easy, Transfer& transfer) {
    const auto& request = transfer.request;
    const bool secure = request.url.starts_with("https:");
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    if (request.url.starts_with("http://127.0.0.1")) curl_easy_setopt(easy, CURLOPT_PROXY, "");  // the environment's proxy may be elsewhere
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    // A request that began with https can't be redirected to plain http.
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, 10L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // a name that is still looked up doesn't hold the frames when its time is over
    if (request.timeout > 0) {
      curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
    } else {
      // Without a total time, a transfer ends once it has stayed below 1 byte per second for 10
      // seconds.
      curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
      curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, 10L);
    }
    if (request.post) {
      // The size is told apart from the text, so a body may hold zero bytes. curl doesn't copy the
      // body: it must stay unchanged until the handle is cleaned up.
      curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
      curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.c_str());
    }
    if (!request.type.empty()) {
      transfer.headers.reset(curl_slist_append(nullptr, ("Content-Type: " + request.type).c_str()));
      curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers.get());
    }
    if (!request.file.empty()) transfer.file.reset(std::fopen(request.file.c_str(), "wb"));
    if (request.progress) {
      curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, measure);
      curl_easy_setopt(easy, CURLOPT_XFERINFODATA, &transfer);
      curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    }
  }

  void step() {
    int running = 0, left = 0;
    curl_multi_perform(multi_, &running);
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left))
      if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
    if (!under_way_.empty()) MainThread::post([this] { step(); });
  }

  void finish(CURL* easy, CURLcode result) {
    // Taken out of the map but kept alive here, because the handle points into it until the
    // cleanup below. The status must be read before that too.
    auto transfer = std::move(under_way_.extract(easy).mapped());
    auto& reply = transfer->reply;
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    curl_multi_remove_handle(multi_, easy);
    curl_easy_cleanup(easy);
    // Closing writes out what is still buffered, so a full disk may show only now. `release` keeps
    // the deleter from closing the file a second time.
    const bool written = !transfer->file || std::fclose(transfer->file.release()) == 0;
    if (result == CURLE_OK && written) reply.status = int(status);
    else reply = {0, "", result == CURLE_OK ? "the file can't be written" : curl_easy_strerror(result), reply.unwritten || !written};
    // Posted rather than called: a callback that sends a new request from within a step could
    // start a second chain of steps. The shared_ptr is there because std::function needs something
    // it can copy.
    MainThread::post([transfer = std::shared_ptr<Transfer>(std::move(transfer))] { transfer->done(transfer->reply); });
  }

  CURLM* multi_;
  std::unordered_map<CURL*, std::unique_ptr<Transfer>> under_way_;
};
}  // namespace

void Http::send(HttpRequest request, Done done) { Transfers::shared().start(std::move(request), std::move(done)); }

void Http::postJson(const std::string& url, const Value& body, Done done) {
  send({.url = url, .post = true, .body = toJson(body), .type = "application/json"}, std::move(done));
}

std::string Http::encode(const std::string& text) {
  // "a b&c" becomes "a%20b%26c". Empty text and a failed conversion both give "".
  const std::unique_ptr<char, void (*)(void*)> encoded(curl_easy_escape(nullptr, text.c_str(), int(text.size())), curl_free);
  return text.empty() || !encoded ? "" : encoded.get();
}
