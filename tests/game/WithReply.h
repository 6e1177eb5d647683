#pragma once

#include "base/Encoding.h"
#include "engine/Director.h"
#include "tests/game/Game.h"

namespace kelvara {

/// Runs `action` and answers its requests with `reply`, which the local server would never send.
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
