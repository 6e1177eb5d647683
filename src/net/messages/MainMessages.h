#pragma once

#include <variant>

#include "model/Deck.h"
#include "net/messages/GuildMessages.h"
#include "net/messages/RewardMessages.h"

// What the main screen fetches when it is entered, the first draw of cards, and the error log.

namespace kelvara {

struct ErrorLogResponse {
  static constexpr int32_t typeId = 13;
};
/// Sent when the server refuses the outcome of the last battle, or when the player replays it from
/// the settings.
struct ErrorLogRequest {
  static constexpr int32_t typeId = 12;
  using Reply = ErrorLogResponse;
  std::string replay;  // as JSON
  std::string playerName;
};

struct MessageReturnMainLayerRequest {
  static constexpr int32_t typeId = 121;
  int32_t chatMark = -1;  // changes with every new line of the chat
  /// A player without a guild receives the list of guilds.
  std::variant<NestedReply<MessageReturnGuildList>, NestedReply<MessageReturnGuildInfo>> guild;
  NestedReply<MessageReturnGetEventRewardInfo> events;

  template <class Io>
  static bool fields(auto& self, Io& io) {
    bool isList = self.guild.index() == 0;
    if (!io(isList, self.chatMark)) return false;
    if constexpr (Io::isReading) {
      if (isList)
        self.guild.template emplace<0>();
      else
        self.guild.template emplace<1>();
    }
    return std::visit([&](auto& reply) { return io(reply); }, self.guild) && io(self.events);
  }
};
struct MessageMainLayerRequest {
  static constexpr int32_t typeId = 120;
  using Reply = MessageReturnMainLayerRequest;
};

struct MessageReturnEndFirstTutorial {
  static constexpr int32_t typeId = 903;
  std::vector<Card> cards;  // drawn
  DeckInfo decks;
  RoleBase base;
};
/// Draws the first cards.
struct MessageEndFirstTutorial {
  static constexpr int32_t typeId = 902;
  using Reply = MessageReturnEndFirstTutorial;
};

using MainMessages = Types<ErrorLogRequest, MessageMainLayerRequest, MessageEndFirstTutorial>;

}  // namespace kelvara
