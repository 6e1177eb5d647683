#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/Node.h"
#include "net/WebClient.h"

// A request is one call that names what it can deal with, the request's own reply last:
//
//   send(MessageGuildInfo{}, this, onCode("E_EVENT_CLOSE"_code, [this] { close(); }),
//        [this](auto& reply) { show(reply.guild); });

namespace kelvara {

/// Deals with the replies of one result code; made by the functions below.
struct ReplyHandler {
  enum When { Code, OtherCode, Unsent } when = Code;
  int32_t code = 0;
  /// False for a reply of another class than it needs.
  std::function<bool(const Response&)> run;
  bool showsError = false;

  /// The error dialog of the code follows all the same.
  ReplyHandler thenError() const { return {when, code, run, true}; }
};

/// For the replies of one class; a plain function in its place is for the request's own. A `run`
/// without arguments reads no field, and takes any class; one that returns false has not taken the
/// reply after all.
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
ReplyHandler onQuietRefusal(std::function<void()> run = [] {});
/// Runs within `send` when the request doesn't leave, because another one is on its way.
ReplyHandler onUnsent(std::function<void()> run);

/// What `send` is made of, whatever the message.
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

/// Sends a request. `receiver` stays alive until the reply has been dealt with; it may have left
/// the stage by then, so handlers bring the player's state up to date first and touch nodes only
/// while `isOnStage()`. A result code that no handler names is shown as its error text; one that is
/// named, with a reply of a class that is not, counts as no reply. False when another request is on
/// its way.
template <class Message, class... Handlers>
bool send(const Message& message, Node* receiver, Handlers... each) {
  const ReplyHandlers handlers(receiver, {handlerFor<Message>(std::move(each))...});
  if (WebClient::instance().send(message, handlers)) return true;
  handlers.unsent();
  return false;
}

}  // namespace kelvara
