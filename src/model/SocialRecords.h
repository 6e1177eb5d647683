#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "model/Card.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// One line of the chat.
struct ChatMessage {
  int32_t serial = 0;  // the server's number of the line; 0 in a line to send
  std::string name;
  int32_t playerId = 0;
  int32_t icon = 0;      // a card id
  std::string time;      // as shown; empty in a line to send
  std::string text;      // as typed
  int32_t filtered = 0;  // -1 in a line to send that holds a blocked word

  bool operator==(const ChatMessage&) const = default;
};

/// One row of a ranking of players.
struct GlobalRankRecord {
  std::string name;
  int32_t serverId = 0;
  int32_t second = 0;  // for the server only
  int32_t icon = 0;    // a card id
  int32_t level = 0, vip = 0;
  int64_t points = 0;

  static bool fields(auto& self, auto& io) {
    return io(self.serverId, self.second, self.points, self.name, self.icon, self.level, self.vip);
  }
  bool operator==(const GlobalRankRecord&) const = default;
};

/// A remembered login.
struct Account {
  std::string name, password;

  bool operator==(const Account&) const = default;
};

struct PayOrderInfo {
  int32_t first = 0, second = 0;
  std::string firstText, secondText;

  bool operator==(const PayOrderInfo&) const = default;
};

struct NoticeKind {
  enum : int32_t {
    None,
    Alert,  // also shown in a message box
    CardDrawn,
    CardComposed,
    CardFromSlot,
    InscriptionFromSlot,
    CardFromBox,
    InscriptionFromBox,
    ArenaTopTen,
    RareCard2,
    RareCard1,
    RuneFromSlot,
    RuneFromBox,
    SkinFromBox,
    FestivalMoneyFromBox,
    Announcement,
  };
};

/// News about one player that all players see in the ticker of the main screen.
struct Notice {
  int32_t kind = NoticeKind::None;
  int32_t second = 0;  // for the server only
  int32_t inscription = 0, rune = 0, skin = 0;
  int32_t number = 0;  // a rank or an amount
  std::string name;    // of the player
  std::string text2;
  Card card;
  DateTime time;

  /// Copies the other notice, but keeps `second` and the three ids, and rebuilds the card.
  void clone(const Notice& other);

  static bool fields(auto& self, auto& io) {
    return io(self.kind, self.second, self.name, self.card, self.inscription, self.rune, self.skin,
              self.time, self.number, self.text2);
  }
  bool operator==(const Notice&) const = default;
};

struct Mail {
  static constexpr int32_t kUnread = 1, kRead = 2, kReceived = 3;

  std::string title, text;
  int64_t id = 0;
  int32_t second = 0;  // for the server only
  int32_t state = 0;
  DateTime time;
  GeneralRewards attachment;

  bool haveAttachment() const { return !attachment.items.empty(); }
  bool canReceive() const { return state <= kRead && haveAttachment(); }
  void clearAttachment() { attachment.items.clear(); }

  static bool fields(auto& self, auto& io) {
    return io(self.id, self.second, self.title, self.text, self.time, self.state, self.attachment);
  }
  bool operator==(const Mail&) const = default;
};

/// What the players invited by this one have reached and paid.
struct PlayerInviteInfo {
  /// The levels of invited players that bring a reward.
  static constexpr std::array<int32_t, 7> kLevels = {1, 10, 20, 30, 40, 50, 60};
  struct Level {
    int32_t players = 0;   // who reached it
    int32_t received = 0;  // rewards taken for it
    bool operator==(const Level&) const = default;
  };

  int32_t paid = 0;        // by all invited players
  int32_t bonusTaken = 0;  // of the bonus, a tenth of `paid`
  std::array<Level, kLevels.size()> levels;

  /// 0 for a level that brings no reward.
  int32_t getPlayerLevelNum(int32_t level) const;
  int32_t getPlayerLevelReceive(int32_t level) const;
  void increasePlayerLevelReceive(int32_t level);

  bool operator==(const PlayerInviteInfo&) const = default;
};

struct PlayerAchievement {
  int32_t value = 0;

  bool operator==(const PlayerAchievement&) const = default;
};

/// How often the player took each offer of one exchange event.
struct EventExchangeInfo {
  int32_t id = 0;  // of the event
  std::vector<int32_t> counts;

  bool operator==(const EventExchangeInfo&) const = default;
};

struct PlayerEventExchangeInfo {
  std::vector<EventExchangeInfo> exchanges;

  /// Null when the player took nothing there.
  const EventExchangeInfo* getEventExchangeInfo(int32_t id) const;

  bool operator==(const PlayerEventExchangeInfo&) const = default;
};

/// Progress on one VIP stage.
struct PlayerVipLevelProcess {
  int32_t id = 0;
  int32_t times = 0;  // won today
  int64_t stamp = 0;  // for the server only

  bool operator==(const PlayerVipLevelProcess&) const = default;
};

/// The guild boss as the server keeps it.
struct BossInfo {
  int32_t id = 0;                 // sent back with the request for a battle
  int32_t second = 0, third = 0;  // for the server only
  int32_t hp = 0;                 // what the boss has left
  int32_t maxHp = 0;              // of the unharmed boss
  DateTime time;

  bool operator==(const BossInfo&) const = default;
};

}  // namespace kelvara
