#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/Node.h"
#include "net/WebClient.h"

// One call sends a request and lists the handlers of its replies, with the normal one last:
//
//   send(MessageGuildInfo{}, this, onCode("E_EVENT_CLOSE"_code, [this] { close(); }),
//        [this](auto& reply) { show(reply.guild); });

namespace kelvara {

/// Handles the replies with certain result codes; made by the functions below.
struct ReplyHandler {
  enum When { Code, OtherCode, Unsent } when = Code;
  int32_t code = 0;
  /// Returns false if it hasn't handled the reply, such as one of the wrong class.
  std::function<bool(const Response&)> run;
  bool showsError = false;

  /// The same handler, followed by the error dialog of the code.
  ReplyHandler thenError() const { return {when, code, run, true}; }
};

/// Handles replies of the class `Message`. A plain function passed to `send` handles the request's
/// own reply. A `run` without arguments takes a reply of any class. One that gets the message may
/// return false if it hasn't handled the reply after all.
template <class Message, class Run>
ReplyHandler on(Run run, int32_t code = 0) {
  return {.code = code, .run = [run = std::move(run)](const Response& reply) mutable {
            if constexpr (std::is_invocable_v<Run>) {
              return run(), true;
            } else {
              Message* message = reply.as<Message>();
              if (!message) return false;
              if constexpr (std::is_same_v<std::invoke_result_t<Run&, Message&>, bool>)
                return run(*message);
              else
                return run(*message), true;
            }
          }};
}

/// For a result code, whatever the class of the reply.
ReplyHandler onCode(int32_t code, std::function<void()> run);
/// For every code that no other handler names. The error dialog follows.
ReplyHandler onRefusal(std::function<void()> run);
ReplyHandler onRefusal(std::function<void(int32_t code)> run);
/// Like `onRefusal`, but what `run` opens comes after the error dialog: for a question that must be
/// answered.
ReplyHandler afterRefusal(std::function<void()> run);
/// Like `onRefusal`, but without the error dialog.
ReplyHandler onQuietRefusal(std::function<void()> run);
/// Runs within `send` when the request isn't sent, because another one is pending.
ReplyHandler onUnsent(std::function<void()> run);

/// The part of `send` that doesn't depend on the type of the message.
class ReplyHandlers {
 public:
  ReplyHandlers(Node* receiver, std::initializer_list<ReplyHandler> handlers)
      : receiver_(receiver), handlers_(handlers) {}
  ReplyState operator()(const Response& reply) const;
  void unsent() const;

 private:
  RetainRef<Node> receiver_;
  std::vector<ReplyHandler> handlers_;
};

template <class Message, class Handler>
ReplyHandler handlerFor(Handler handler) {
  if constexpr (std::is_same_v<Handler, ReplyHandler>)
    return handler;
  else
    return on<typename Message::Reply>(std::move(handler));
}

/// Sends a request. `receiver` stays alive until the reply has been handled; it may have left the
/// stage by then, so handlers update the player's state first and touch nodes only while
/// `isOnStage()`. A result code that no handler names is shown as its error text. If handlers name
/// the code, but none of them takes the class of the reply, the reply is treated as missing. False
/// when another request is pending.
template <class Message, class... Handlers>
bool send(const Message& message, Node* receiver, Handlers... each) {
  const ReplyHandlers handlers(receiver, {handlerFor<Message>(std::move(each))...});
  if (WebClient::instance().send(message, handlers)) return true;
  handlers.unsent();
  return false;
}

}  // namespace kelvara
