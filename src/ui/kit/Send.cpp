#include "ui/kit/Send.h"

namespace kelvara {

ReplyHandler onCode(int32_t code, std::function<void()> run) {
  return on<MessageReturn>(std::move(run), code);
}

ReplyHandler onRefusal(std::function<void()> run) {
  return onQuietRefusal(std::move(run)).thenError();
}

ReplyHandler onRefusal(std::function<void(int32_t code)> run) {
  return {.when = ReplyHandler::OtherCode,
          .run = [run = std::move(run)](const Response& reply) { return run(reply.result), true; },
          .showsError = true};
}

ReplyHandler afterRefusal(std::function<void()> run) {
  return {.when = ReplyHandler::OtherCode, .run = [run = std::move(run)](const Response& reply) {
            WebScene::instance().defaultProcessMessage(reply);
            return run(), true;
          }};
}

ReplyHandler onQuietRefusal(std::function<void()> run) {
  ReplyHandler handler = onCode(0, std::move(run));
  handler.when = ReplyHandler::OtherCode;
  return handler;
}

ReplyHandler onUnsent(std::function<void()> run) {
  ReplyHandler handler = onCode(0, std::move(run));
  handler.when = ReplyHandler::Unsent;
  return handler;
}

ReplyState ReplyHandlers::operator()(const Response& reply) const {
  bool isNamed = false;
  for (const ReplyHandler& handler : handlers_) {
    if (handler.when != ReplyHandler::Code || handler.code != reply.result) continue;
    if (handler.run(reply)) return handler.showsError ? ReplyState::Refused : ReplyState::Handled;
    isNamed = true;
  }
  if (isNamed) return ReplyState::Missing;
  bool showsError = true;
  for (const ReplyHandler& handler : handlers_) {
    if (handler.when != ReplyHandler::OtherCode) continue;
    handler.run(reply);
    showsError &= handler.showsError;
  }
  return showsError ? ReplyState::Refused : ReplyState::Handled;
}

void ReplyHandlers::unsent() const {
  for (const ReplyHandler& handler : handlers_)
    if (handler.when == ReplyHandler::Unsent) handler.run(Response());
}

}  // namespace kelvara
