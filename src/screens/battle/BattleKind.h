#pragma once

#include <cstdint>
#include <span>
#include <variant>

#include "model/ClientInfoManager.h"
#include "net/messages/BattleMessages.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

using StartRequest =
    std::variant<MessageBattleStart, MessageCampaignStart, MessagePVPStart, MessageCompeteStart,
                 MessageTowerStart, MessageBossStart, MessageGuildBossStart,
                 MessageGuildInstanceStart, MessageExpeditionStart, MessageVipLevelStart,
                 MessageSmashStart, MessageEntireCompeteStart, MessageRogStart>;
using EndRequest =
    std::variant<MessageBattleEnd, MessageCampaignEnd, MessagePVPEnd, MessageCompeteEnd,
                 MessageTowerEnd, MessageBossEnd, MessageGuildBossEnd, MessageGuildInstanceEnd,
                 MessageExpeditionEnd, MessageVipLevelEnd, MessageSmashEnd, MessageEntireCompeteEnd,
                 MessageRogEnd>;

/// The values that fill the start and end requests of a battle.
struct BattleWords : BattleLaunch {
  int16_t deck = 0;
  int16_t expeditionField = 0;  // the battlefield of the level, -1 for none
  int32_t towerFloor = 0;
  int32_t guildInstanceProgress = 0;
  int32_t campaignToken = 0;  // from the reply to the start
};

/// What follows when the server refuses a request.
struct Refusals {
  struct Notice {
    int32_t code;
    int32_t toldAs = code;  // the code whose text is shown
  };

  std::span<const Notice> notices{};   // a message, and then the main screen
  std::span<const int32_t> staying{};  // no new screen: the error dialog ends or restarts the game
  const char* logLine = nullptr;       // for all other codes, which get the error dialog
  int layer = LayerId::Main;           // the screen that opens below that dialog
};

struct Destination {
  int layer = LayerId::Main;
  ScreenParam param{};
};

/// Everything in which the types of battle differ on the screen and in their requests. Sides, boss
/// and turn limit follow from the start request: see net/BattleRules.h.
struct BattleKind {
  enum Trait : uint8_t {
    GivesUp = 1,          // can be given up; the others can be skipped
    Automatic = 2,        // never asks whether to cast the strategy
    NeutralEnding = 4,    // against a boss only the damage counts
    CampaignRewards = 8,  // the rewards show no victory condition
    StepsUnseen = 16,     // the first steps run before the cards have widgets
  };

  int background = 1;  // number of the picture
  uint8_t traits = 0;
  StartRequest (*start)(const BattleWords&) = nullptr;
  Refusals startRefusals;
  EndRequest (*end)(const BattleWords&) = nullptr;  // fills in all but the outcome
  Refusals endRefusals;
  /// Makes the mode's page fetch its data again.
  void (*markStale)(ClientInfoManager&) = [](ClientInfoManager&) {};
  /// Where the player goes after the rewards.
  Destination (*wayBack)(ClientInfoManager&) = nullptr;

  bool has(Trait trait) const { return traits & trait; }
};

/// The row of a `BattleType`. An unknown type gets a row without requests or a way back.
const BattleKind& battleKind(int32_t type);

BattleWords battleWords(const ClientInfoManager& info);

}  // namespace kelvara
