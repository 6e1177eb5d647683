#include "net/messages/MainMessages.h"
#include "server/Answers.h"
#include "server/Gossip.h"
#include "server/TimedEvents.h"

namespace kelvara {

namespace {

int32_t enterMain(GameWorld& world, const MessageMainLayerRequest&,
                  MessageReturnMainLayerRequest& reply) {
  reply.chatMark = world.state<Gossip>().newestLine();
  reply.events.message.events = timedEvents(world);
  return 0;
}

int32_t logError(GameWorld&, const ErrorLogRequest&, ErrorLogResponse&) { return 0; }

const Answers kAnswers{
    answer<enterMain>,
    answer<logError>,
};

}  // namespace

}  // namespace kelvara
