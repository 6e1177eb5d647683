#pragma once

#include <deque>

#include "base/Encoding.h"
#include "base/Http.h"
#include "net/WebClient.h"

namespace kelvara {

/// Keeps what is sent until the test answers it, the oldest first.
struct ScriptedHttp : Http {
  struct Sent {
    HttpRequest request;
    Done done;
  };
  std::deque<Sent> waiting;

  void send(HttpRequest request, Done done) override {
    waiting.push_back({std::move(request), std::move(done)});
  }
  void answer(int code, const std::string& body) {
    const Sent sent = waiting.front();
    waiting.pop_front();
    sent.done({.succeeded = code == 200, .code = code, .body = body, .tag = sent.request.tag});
  }
  /// Answers as the game server does.
  template <class Reply>
  void reply(const Reply& reply, int32_t result = 0) {
    answer(200, base64_encode(replyPackage(reply, result)));
  }
  /// The header of the oldest waiting request.
  RequestHeader header() const {
    SocketPackageIn package(base64_decode(waiting.front().request.body));
    return parseRequestHeader(package).value();
  }
};

}  // namespace kelvara
