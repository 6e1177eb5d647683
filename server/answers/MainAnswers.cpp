#include "net/messages/MainMessages.h"
#include "server/Answers.h"
#include "server/Gossip.h"
#include "server/Guilds.h"
#include "server/TimedEvents.h"

namespace kelvara {

namespace {

void enterMain(GameWorld& world, const MessageMainLayerRequest&,
               MessageReturnMainLayerRequest& reply) {
  reply.chatMark = world.state<Gossip>().newestLine();
  if (const GuildRoll* roll = visitGuild(world))
    reply.guild.emplace<NestedReply<GuildRoll>>().message = *roll;
  else
    reply.guild.emplace<NestedReply<MessageReturnGuildList>>().message = guildList(world);
  reply.events.message.events = timedEvents(world);
}

void logError(GameWorld&, const ErrorLogRequest&) {}

const Answers kAnswers{
    answer<enterMain>,
    answer<logError>,
};

}  // namespace

}  // namespace kelvara
