#pragma once

#include <vector>

#include "server/GameWorld.h"

namespace kelvara {

/// What all players can read: the notices of the ticker and the chat, both with the oldest first.
struct Gossip {
  static constexpr const char* kName = "gossip";

  std::vector<Notice> notices;
  std::vector<ChatMessage> chat;

  void start(GameWorld& world);
  /// Adds the line, with its number and time. Only the last ones are kept.
  void say(ChatMessage line, const DateTime& time);
  int32_t newestLine() const { return chat.empty() ? -1 : chat.back().serial; }
};

}  // namespace kelvara
