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

/// The network: a thread of its own carries any number of requests side by side.
class CurlHttp : public Http {
 public:
  /// `post` brings work to the main thread; requests that are still under way when the service
  /// ends are dropped.
  using Post = std::function<void(std::function<void()>)>;
  /// `certificates` is a file with those of the authorities to trust, for a system that has none
  /// where the library looks. `patience` is how many seconds a request may take in all, and a
  /// download may bring nothing new.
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
  // By handle, for `thread_` alone; but what their callbacks hold must end on the main thread.
  std::map<void*, std::unique_ptr<Transfer>> running_;
  std::atomic<bool> ending_ = false;
  std::thread thread_;
};

}  // namespace kelvara
