#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "base/DateTime.h"
#include "model/BattlePlayerInfo.h"
#include "model/Card.h"
#include "model/Deck.h"
#include "model/Items.h"
#include "model/SocialRecords.h"

namespace kelvara {

/// The player's run through the smash floors.
struct SmashInfo {
  int32_t serverWord1 = 0;
  int32_t levelId = 0;   // of the floor to fight
  int32_t floor = 0;     // cleared in this run
  int32_t progress = 0;  // the furthest this week; floors up to it can be quick-cleared
  DateTime time;
  int32_t resetCount = 0, refreshCount = 0;
  int32_t runState = 0;  // 1: over, needs a reset

  bool operator==(const SmashInfo&) const = default;
};

/// The player's run through the rog floors, with the cards lent for it. These have no unique ids:
/// decks name them by configuration id.
struct RogInfo {
  int32_t serverWord1 = -1;
  int32_t levelId = 0;   // of the floor to fight
  int32_t floor = 0;     // cleared in this run
  int32_t progress = 0;  // the furthest this week
  DateTime time;
  int32_t resetCount = 0, refreshCount = 0;
  int32_t runState = 0;   // 1: over, needs a reset or restart
  int32_t itemTaken = 0;  // not 0 once this floor's card or blessing was taken
  int32_t restartCount = 0;
  DateTime time2;
  int32_t eventPaid = 0;
  std::vector<Card> cards;
  std::vector<int32_t> list1, list2;
  std::array<Deck, 6> decks;
  int32_t currentDeck = 0;

  bool haveRogCards(int32_t cardId) const;
  bool getRogCardInfo(int32_t cardId, Card& card) const;
  /// The strategy at its highest level; false, with `strategy` untouched, when there is none.
  bool getRogStrategyInfo(int32_t strategyId, Strategy& strategy) const;

  const Deck& getPlayerCurrentDeck() const { return deckAt(decks, currentDeck); }
  /// The lent cards that a deck names, in the order of its slots.
  std::vector<Card> cardsOf(const Deck& deck) const;
  std::vector<Card> getPlayerCurrentDeckInfo() const { return cardsOf(getPlayerCurrentDeck()); }
  Strategy getPlayerCurrentStrategyInfo() const;
  int32_t getPlayerCurrentStrategyStartTurn() const {
    return getPlayerCurrentDeck().strategyStartTurn;
  }

  static bool fields(auto& self, auto& io) {
    return io(self.serverWord1, self.levelId, self.floor, self.progress, self.time, self.resetCount,
              self.refreshCount, self.runState, self.itemTaken, self.restartCount, self.time2,
              self.eventPaid, self.cards, self.list1, self.list2, self.decks, self.currentDeck);
  }
  bool operator==(const RogInfo&) const = default;
};

/// The player in the cross-server arena.
struct EntireCompeteInfo {
  int32_t serverWord1 = -1;
  int32_t points = 0;
  int32_t battlesToday = 0;
  int32_t joined = 0;  // not 0 once the fee is paid
  DateTime time;
  std::array<Deck, 4> decks;
  std::vector<BattlePlayerInfo> opponents;
  // After the last fight: the opponent's points, and what the player and the opponent gained.
  int32_t enemyPoints = 0, pointsGained = 0, enemyPointsGained = 0;

  bool IsDeckEmpty() const;

  bool operator==(const EntireCompeteInfo&) const = default;
};

/// The player in one kind of arena.
struct DailyRankInfo {
  int32_t type = -1;  // below 1: the player hasn't joined
  int32_t rewardKey = 0;
  std::vector<int32_t> points;  // the opponents' ranks
  std::vector<BattlePlayerInfo> opponents;

  void clear();
  int32_t getOpponentCount() const { return static_cast<int32_t>(opponents.size()); }
  // The opponent's rank and battle side; 0 and an empty one for an index out of range.
  int32_t getBattlePlayerPts(int32_t index) const;
  const BattlePlayerInfo& getBattlePlayerInfo(int32_t index) const;

  bool operator==(const DailyRankInfo&) const = default;
};

/// The player in the ranking match of the weekend.
struct PVPEventInfo {
  int32_t serverWord1 = -1;
  int32_t combo = 1;  // 1 without a streak
  int32_t points = 0;
  int32_t rank = -1;  // below 1: none
  std::vector<BattlePlayerInfo> opponents;
  std::vector<int32_t> values;  // the points that a win over each opponent gives

  void clear() { *this = {}; }
  static float calcPtsParam(int32_t combo);
  static int32_t calcPts(const BattlePlayerInfo& opponent);

  bool operator==(const PVPEventInfo&) const = default;
};

/// The player against the boss of the day.
struct BossEventInfo {
  int32_t serverWord1 = -1;
  int64_t points = 0;
  int32_t rank = -1;  // below 1: none
  int32_t chancesLeft = 0;
  int32_t testCount = 0;  // test fights bought
  int32_t highScore = 0;
  int32_t serverWord2 = 0;
  int64_t totalDamage = 0;

  /// Keeps the high score.
  void clear();
  /// The factor on the points of a fight. Each card that the boss favours raises it.
  static float calcPtsParam(const BattlePlayerInfo& deck, int32_t bossId);

  bool operator==(const BossEventInfo&) const = default;
};

/// The player against the boss that the guild fights together.
struct GuildBossEventInfo {
  int32_t serverWord1 = -1;
  int32_t points = 0;
  int32_t rank = -1;  // below 1: none
  int32_t chancesLeft = 0;
  int32_t testCount = 0;  // test fights bought
  int32_t serverWord2 = -1;
  int32_t guildPoints = 0;
  int32_t serverWord3 = 0;
  BossInfo boss;

  /// Keeps the guild's points and the boss.
  void clear();
  static float CalcPtsParam(const BattlePlayerInfo& deck, int32_t bossId);

  bool operator==(const GuildBossEventInfo&) const = default;
};

/// The player's expedition. Cards keep their wounds from one battle to the next.
struct ExpeditionInfo {
  int32_t serverWord1 = -1;
  int32_t totalStars = 0;
  int32_t serverWord2 = 0;
  int32_t rank = -1;               // below 1: none
  int32_t heals = 0;               // recoveries used, the index of the next price
  std::vector<Card> woundedCards;  // one for each configuration, as the last fights left it
  int32_t serverWord3 = -1;
  std::vector<Card> serverCards1, serverCards2, serverCards3;
  std::array<Deck, 3> decks;                     // by battlefield
  std::array<int32_t, 3> lastLevel{-1, -1, -1};  // cleared, by battlefield; -1 none

  /// Keeps the decks.
  void clear();
  /// Lowers the values to what the card has left; false when it was never wounded.
  bool getCardAtkHP(int32_t cardId, float& attack, float& hp) const;
  void processPlayerCard(std::vector<Card>& cards) const;

  static bool fields(auto& self, auto& io) {
    return io(self.serverWord1, self.totalStars, self.serverWord2, self.rank, self.heals,
              self.woundedCards, self.serverWord3, self.serverCards1, self.serverCards2,
              self.serverCards3, self.decks, self.lastLevel);
  }
  bool operator==(const ExpeditionInfo&) const = default;
};

/// One row of a list of the ten best.
struct PlayerInfoTop10 {
  int32_t serverWord1 = 0;
  int64_t points = 0;
  BattlePlayerInfo player;

  bool operator==(const PlayerInfoTop10&) const = default;
};

}  // namespace kelvara
