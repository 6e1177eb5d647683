#include "screens/guild/GuildOpenLayer.h"

#include "net/messages/GuildMessages.h"
#include "screens/guild/GuildWithoutLayer.h"
#include "ui/kit/Send.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

void GuildOpenLayer::onEnter() {
  ScreenLayer::onEnter();
  const auto onGuild = [this](const MessageReturnGuildInfo& reply) {
    GuildManager::instance().parseMessage(reply);
    goOn(LayerId::Guild);
  };
  const auto onList = [this](const MessageReturnGuildList& reply) {
    GuildManager::instance().clear();
    if (auto* screen = UICommon::getLayer<GuildWithoutLayer>(LayerId::GuildWithout))
      screen->setGuildList(reply.guilds, reply.applies);
    goOn(LayerId::GuildWithout);
  };
  send(MessageGuildInfo{}, this, on<MessageReturnGuildInfo>(onGuild),
       on<MessageReturnGuildList>(onList), onCode(0, [] {}),
       onRefusal([this] { goOn(LayerId::Main); }));  // there is no BACK here
}

void GuildOpenLayer::goOn(int layer) {
  // The player may have asked for another screen meanwhile.
  if (isOnStage() && !UICommon::isLeaving()) UICommon::enterLayer(LayerId::GuildOpen, layer);
}

}  // namespace kelvara
