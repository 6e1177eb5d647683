#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"
#include "config/BattleFields.h"
#include "config/LevelDifficulty.h"
#include "config/RankRewards.h"
#include "model/Card.h"

namespace kelvara {

struct Role;

/// One battle of the expedition.
struct ExpeditionLevelInfo : LevelEnemy {
  int32_t id = 0, preid = 0;
  int32_t star = 0;  // given by a victory
  int32_t pp = 0;
  int32_t x = 0, y = 0;  // on the map

  void read(const XmlElement& row);
  bool operator==(const ExpeditionLevelInfo&) const = default;
};

/// A chain of battles, for decks of some countries.
struct ExpeditionBattleField {
  int32_t bfid = 0;
  std::string name;
  std::string bgstr;  // picture behind the map
  int32_t AI = 0;     // the round from which enemies may cast strategies; a level can set its own
  std::vector<int32_t> countries;
  std::vector<int32_t> levels;  // all in the table of levels

  bool operator==(const ExpeditionBattleField&) const = default;
};

/// The expedition, a weekly event.
class ExpeditionManager : public Service<ExpeditionManager>,
                          public BattleFields<ExpeditionLevelInfo, ExpeditionBattleField> {
 public:
  /// False, with everything reset, when the file has no expedition.
  bool Load(std::string_view path);
  void clear() { *this = {}; }

  /// The level's place in the battlefield, from 0; -1 when it isn't in it.
  int32_t getBattleFieldLevelIndex(int32_t bfid, int32_t levelId) const;
  /// The stars of a battlefield up to and including that level; 0 when the level isn't in it.
  int32_t getBattleFieldStars(int32_t bfid, int32_t levelId) const;
  /// All stars of the battlefield at that place, from 0 to 3.
  int32_t getBattleFieldTotalStars(int32_t index) const;

  /// What the expedition gives on that day.
  SpecialReward rewardAt(const DateTime& now) const;
  /// Sets `reward` to what the expedition gives today; false when there are no rewards.
  bool getCurrentReward();

  // Whether all cards are of these countries, and whether all have survived the battles so far.
  // Decks are given by unique ids, with 0 for an empty slot.
  static bool checkDeckCardCountry(const std::vector<Card>& cards,
                                   const std::vector<int32_t>& countries);
  static bool checkDeckCardCountry(const Role& role, const std::vector<int64_t>& cardUids,
                                   const std::vector<int32_t>& countries);
  static bool checkDeckCardLive(const Role& role, const std::vector<Card>& cards);
  static bool checkDeckCardLive(const Role& role, const std::vector<int64_t>& cardUids);

  int32_t starttime = 0, endtime = 120;  // hours of the week; defaults apply only without a file
  int32_t costpp = 0;
  std::string eventdesc;
  std::vector<int32_t> recoverPrices;  // of the first healing, the second ...
  SpecialReward reward;

  bool operator==(const ExpeditionManager&) const = default;

 private:
  int32_t starsOf(const ExpeditionBattleField& field, size_t levels) const;

  std::vector<RankRewardTemplate> templates_;
};

}  // namespace kelvara
