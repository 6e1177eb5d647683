#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Service.h"

namespace kelvara {

struct HttpRequest {
  enum class Method { Get, Post } method = Method::Get;
  std::string url;
  std::string body;
  std::vector<std::string> headers;  // "Name: value"
  std::string tag;
  bool isDownload = false;  // no time limit as long as data keeps arriving
};

struct HttpResponse {
  bool succeeded = false;  // an answer arrived and its code is 200 to 299
  int code = 0;            // HTTP status, 0 when no answer arrived
  std::string body;
  std::string error;
  std::string tag;
};

/// Sends requests concurrently, without waiting. Each `done` is called once, on the main thread.
class Http : public Service<Http> {
 public:
  using Done = std::function<void(const HttpResponse&)>;
  virtual ~Http() = default;
  /// The plain service has no network: the request is logged and `done` is never called.
  virtual void send(HttpRequest request, Done done);
};

}  // namespace kelvara
