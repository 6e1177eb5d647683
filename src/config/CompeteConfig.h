#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"
#include "config/RankRewards.h"
#include "model/Card.h"

namespace kelvara {

/// One kind of arena.
struct CompeteMode {
  int32_t type = 0;
  int32_t pp = 1;         // cost of a fight
  int32_t specialpp = 2;  // without effect
  int32_t startdayhour = 0, enddayhour = 22;
  std::string name, desc;
  std::string mailtitle, mailtext;

  void read(const XmlElement& row);
  bool operator==(const CompeteMode&) const = default;
};

/// The arena: its kinds, the decks they admit and what they give.
class CompeteConfig : public Service<CompeteConfig> {
 public:
  /// Stops with false at an arena without a type: those before it stay, rewards are not read.
  bool load(std::string_view path);
  void clearCompeteModes() { modes_.clear(); }

  /// The rewards for the player's reward key, those of the first template for an unknown one.
  /// False when there are no templates.
  bool calcReward(int32_t rewardKey, SpecialReward& reward) const;
  /// Puts those rewards into the member `reward`.
  bool calcReward(int32_t rewardKey) { return calcReward(rewardKey, reward); }
  /// False, with `mode` untouched, for an unknown type.
  bool getCompeteMode(int32_t type, CompeteMode& mode) const;
  /// Type 2 admits only cards of one country, 3 only women, 4 no card of the highest rarities; the
  /// others admit all cards. An empty deck is never admitted.
  static bool checkCompeteDeck(const std::vector<Card>& cards, int32_t type);

  const std::vector<CompeteMode>& modes() const { return modes_; }

  SpecialReward reward;

  bool operator==(const CompeteConfig&) const = default;

 private:
  std::vector<CompeteMode> modes_;
  std::vector<RankRewardTemplate> templates_, specialTemplates_;
};

/// One kind of cross-server arena.
struct EntireCompeteMode {
  int32_t type = 0;
  int32_t cardpool = 0;  // the pool that type 9 admits
  std::string name, desc;
  std::string mailtitle, mailtext;

  void read(const XmlElement& row);
  bool operator==(const EntireCompeteMode&) const = default;
};

/// When the cross-server arena is open, and what it gives.
struct EntireCompeteConfig {
  int32_t starttime = 0, endtime = 0;  // hours of the week
  int32_t dailycount = 0;              // fights a day
  std::string desc;
  SpecialReward reward;

  void read(const XmlElement& row);
  bool operator==(const EntireCompeteConfig&) const = default;
};

class EntireCompeteManager : public Service<EntireCompeteManager> {
 public:
  /// False, with everything empty, when the file has no event.
  bool load(std::string_view path);

  /// Null for an unknown type.
  const EntireCompeteMode* getEntireCompeteMode(int32_t type) const;
  static bool checkCompeteDeck(const std::vector<Card>& cards, int32_t type, int32_t pool);
  /// The cards of the catalogue, or of the pool, that a mode admits.
  static std::vector<int32_t> getEntireCompeteCards(int32_t type, int32_t pool);
  /// The points for a victory: more against an opponent who has more, fewer after `count` earlier
  /// fights on the same day.
  static int32_t getPoint(int32_t points, int32_t enemyPoints, int32_t count);

  std::optional<EntireCompeteConfig> config;

  bool operator==(const EntireCompeteManager&) const = default;

 private:
  std::vector<EntireCompeteMode> modes_;
};

}  // namespace kelvara
