#include "engine/CurlHttp.h"

#include <curl/curl.h>

#include <chrono>
#include <utility>

namespace kelvara {

namespace {

using Moment = std::chrono::steady_clock;

constexpr long kConnectSeconds = 30;
/// The largest reply, whether or not its header tells the length.
constexpr curl_off_t kMostBytes = 256 << 20;

size_t append(const char* bytes, size_t size, size_t count, void* body) {
  auto& text = *static_cast<std::string*>(body);
  if (text.size() + size * count > kMostBytes) return 0;  // ends the transfer
  text.append(bytes, size * count);
  return size * count;
}

}  // namespace

struct CurlHttp::Transfer {
  Transfer(HttpRequest sent, Done whenDone, long patience)
      : request(std::move(sent)),
        done(std::move(whenDone)),
        easy(curl_easy_init()),
        longestSilence(patience) {
    for (const std::string& header : request.headers)
      headers = curl_slist_append(headers, header.c_str());
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    // With HTTP/2 a connection that died silently, as when the phone leaves its Wi-Fi, would be
    // reused even after requests on it have timed out.
    curl_easy_setopt(easy, CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
    // A connection that was idle for long may be dead too, and a new one costs less than the wait.
    // Once a request has timed out, this also rules out all that were idle meanwhile.
    curl_easy_setopt(easy, CURLOPT_MAXAGE_CONN, patience / 2);
    // A proxy would look for the local server on its own machine. Not set for other addresses,
    // where it would replace the exceptions in the environment.
    if (request.url.find("://127.0.0.1") != request.url.npos)
      curl_easy_setopt(easy, CURLOPT_NOPROXY, "127.0.0.1");
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // or a dead DNS server blocks all requests
    if (request.isDownload) {
      curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
      curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, hasFallenSilent);
      curl_easy_setopt(easy, CURLOPT_XFERINFODATA, this);
    } else {
      curl_easy_setopt(easy, CURLOPT_TIMEOUT, patience);
    }
    curl_easy_setopt(easy, CURLOPT_MAXFILESIZE_LARGE, kMostBytes);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, append);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &response.body);
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, error);
    if (request.method == HttpRequest::Method::Post) {
      curl_easy_setopt(easy, CURLOPT_POST, 1L);
      curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.data());
      curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE,
                       static_cast<curl_off_t>(request.body.size()));
    }
  }
  ~Transfer() {
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;

  /// Called about once a second or more often; true ends the download.
  static int hasFallenSilent(void* self, curl_off_t, curl_off_t received, curl_off_t, curl_off_t) {
    auto& transfer = *static_cast<Transfer*>(self);
    if (std::exchange(transfer.received, received) != received) transfer.lastNews = Moment::now();
    return Moment::now() - transfer.lastNews > transfer.longestSilence;
  }

  void finish(CURLcode result) {
    long code = 0;
    if (result == CURLE_OK) curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
    response.code = static_cast<int>(code);
    response.succeeded = code >= 200 && code < 300;
    if (result != CURLE_OK) {
      response.error = *error ? error : curl_easy_strerror(result);
      response.body.clear();
    }
    response.tag = std::move(request.tag);
  }

  HttpRequest request;
  Done done;
  CURL* easy;
  curl_slist* headers = nullptr;
  char error[CURL_ERROR_SIZE] = "";
  const std::chrono::seconds longestSilence;  // of a download
  Moment::time_point lastNews = Moment::now();
  curl_off_t received = 0;
  HttpResponse response;
};

CurlHttp::CurlHttp(Post post, std::string certificates, long patience)
    : post_(std::move(post)), certificates_(std::move(certificates)), patience_(patience) {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  static_cast<void>(ready);
  multi_ = curl_multi_init();
  thread_ = std::thread([this] { run(); });
}

CurlHttp::~CurlHttp() {
  ending_ = true;
  curl_multi_wakeup(multi_);
  thread_.join();
  curl_multi_cleanup(multi_);
}

void CurlHttp::send(HttpRequest request, Done done) {
  auto transfer = std::make_unique<Transfer>(std::move(request), std::move(done), patience_);
  if (!certificates_.empty())
    curl_easy_setopt(transfer->easy, CURLOPT_CAINFO, certificates_.c_str());
  {
    const std::lock_guard lock(lock_);
    waiting_.push_back(std::move(transfer));
  }
  curl_multi_wakeup(multi_);
}

void CurlHttp::run() {
  while (!ending_) {
    {
      const std::lock_guard lock(lock_);
      for (auto& transfer : waiting_) {
        curl_multi_add_handle(multi_, transfer->easy);
        running_.emplace(transfer->easy, std::move(transfer));
      }
      waiting_.clear();
    }
    int active = 0, left = 0;
    curl_multi_perform(multi_, &active);
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      const CURLcode result = message->data.result;
      const auto found = running_.find(message->easy_handle);
      curl_multi_remove_handle(multi_, found->first);
      // What the callback holds belongs to the main thread, so it is moved there to be destroyed.
      const std::shared_ptr<Transfer> transfer = std::move(found->second);
      running_.erase(found);
      transfer->finish(result);
      post_([done = std::move(transfer->done), response = std::move(transfer->response)] {
        if (done) done(response);
      });
    }
    curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
  }
  for (const auto& [easy, transfer] : running_) curl_multi_remove_handle(multi_, easy);
}

}  // namespace kelvara
