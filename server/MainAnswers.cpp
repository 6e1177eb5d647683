#include "net/messages/MainMessages.h"
#include "server/Answers.h"

namespace kelvara {

namespace {

int32_t enterMain(GameWorld& world, const MessageMainLayerRequest&,
                  MessageReturnMainLayerRequest& reply) {
  reply.chatMark = world.chatMark;
  return 0;
}

int32_t logError(GameWorld&, const ErrorLogRequest&, ErrorLogResponse&) { return 0; }

const Answers kAnswers{
    answer<enterMain>,
    answer<logError>,
};

}  // namespace

}  // namespace kelvara
