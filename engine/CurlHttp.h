#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "base/Http.h"

namespace kelvara {

/// Sends any number of requests in parallel, on a thread of its own.
class CurlHttp : public Http {
 public:
  /// `post` runs work on the main thread. Requests still pending when the service ends are dropped.
  using Post = std::function<void(std::function<void()>)>;
  /// `certificates` is a file with the certificates of the trusted authorities, for systems where
  /// the library finds none. `patience` is in seconds: how long a request may take in all or, if it
  /// is a download, go without new data.
  explicit CurlHttp(Post post, std::string certificates = {}, long patience = 60);
  ~CurlHttp() override;

  void send(HttpRequest request, Done done) override;

 private:
  struct Transfer;
  void run();

  const Post post_;
  const std::string certificates_;
  const long patience_;
  void* multi_;
  std::mutex lock_;
  std::vector<std::unique_ptr<Transfer>> waiting_;
  // By handle, for `thread_` alone. Not local to `run`, since what the callbacks hold must be
  // destroyed on the main thread.
  std::map<void*, std::unique_ptr<Transfer>> running_;
  std::atomic<bool> ending_ = false;
  std::thread thread_;
};

}  // namespace kelvara
