#pragma once

#include "base/Encoding.h"
#include "engine/Director.h"
#include "tests/game/Game.h"

namespace kelvara {

/// Answers what `action` asks the server with a reply that the local one would never give.
template <class Reply>
void withReply(Game& game, const Reply& reply, const std::function<void()>& action) {
  struct Canned : Http {
    void send(HttpRequest request, Done done) override {
      response.tag = request.tag;
      Director::instance().post([done, response = response] { done(response); });
    }
    HttpResponse response;
  };
  Installed<Http, Canned> http;
  http->response.succeeded = true;
  http->response.code = 200;
  http->response.body = base64_encode(replyPackage(reply));
  action();
  game.settle();
}

}  // namespace kelvara
