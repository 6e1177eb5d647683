#pragma once

#include <functional>
#include <utility>

#include "engine/Node.h"
#include "net/WebClient.h"

// A request is one call that names what it can deal with:
//
//   send(MessageGuildInfo{}, this,
//        on<MessageReturnGuildInfo>([this](auto& reply) { show(reply.guild); }),
//        onCode(76, [this] { close(); }));

namespace kelvara {

/// Deals with the replies of one class and one result code.
template <class Message>
struct ReplyHandler {
  std::function<void(Message&)> run;
  int32_t code = 0;

  bool operator()(const Response& reply) const {
    Message* message = reply.as<Message>();
    if (message) run(*message);
    return message;
  }
};

/// Deals with a result code, whatever the class of the reply.
struct CodeHandler {
  std::function<void()> run;
  int32_t code = 0;

  bool operator()(const Response&) const {
    run();
    return true;
  }
};

template <class Message, class Run>
ReplyHandler<Message> on(Run run, int32_t code = 0) {
  return {std::move(run), code};
}

inline CodeHandler onCode(int32_t code, std::function<void()> run) {
  return {std::move(run), code};
}

/// Sends a request. `receiver` stays alive until the reply has been dealt with; it may have left
/// the stage by then, so handlers bring the player's state up to date first and touch nodes only
/// while `isOnStage()`. A result code that no handler names is shown as its error text; one that is
/// named, with a reply of a class that is not, counts as no reply. False when another request is on
/// its way.
template <class Message, class... Handlers>
bool send(const Message& message, Node* receiver, Handlers... handlers) {
  return WebClient::instance().send(
      message, [receiver = RetainRef<Node>(receiver),
                ... handlers = std::move(handlers)](const Response& reply) {
        const auto accepts = [&](const auto& handler) { return handler.code == reply.result; };
        if (!(accepts(handlers) || ...)) return ReplyState::Refused;
        const bool handled = ((accepts(handlers) && handlers(reply)) || ...);
        return handled ? ReplyState::Handled : ReplyState::Missing;
      });
}

}  // namespace kelvara
