#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"
#include "config/LevelDifficulty.h"
#include "config/RankRewards.h"

// Two weekly events in which the player climbs floors: smash, with their own cards, and rog, with
// borrowed ones.

namespace kelvara {

/// When a climb is open, and what it gives.
struct ClimbConfig {
  int32_t starttime = 0, endtime = 0;  // hours of the week
  std::string desc;
  SpecialReward reward;

  void read(const XmlElement& row);
  bool operator==(const ClimbConfig&) const = default;
};

/// One battle of a climb.
struct ClimbLevel : LevelDifficulty {
  int32_t id = 0;

  void read(const XmlElement& row);
  bool operator==(const ClimbLevel&) const = default;
};

/// The battles that may take place on the floors from `start` to `end`, both included.
struct ClimbSection {
  int32_t start = 0, end = 0;
  int32_t hide = 0;  // how many of the enemy's cards are not shown before the fight
  std::vector<int32_t> levels;

  void read(const XmlElement& row);
  bool operator==(const ClimbSection&) const = default;
};

using SmashConfig = ClimbConfig;
using SmashLevel = ClimbLevel;
using SmashSection = ClimbSection;
using RogConfig = ClimbConfig;
using RogLevel = ClimbLevel;
using RogSection = ClimbSection;

/// The table of one climb.
class Climb {
 public:
  void clear() { *this = {}; }

  std::optional<ClimbConfig> config;

  bool operator==(const Climb&) const = default;

 protected:
  /// False, with everything empty, when the file has no event.
  bool read(std::string_view path);
  const ClimbLevel* level(int32_t id) const;
  /// The id of a random battle of the floor; 1 when it has none.
  int32_t randomId(int32_t floor) const;
  int32_t hide(int32_t floor) const;

 private:
  const ClimbSection* sectionOf(int32_t floor) const;

  std::vector<ClimbLevel> levels_;
  std::vector<ClimbSection> sections_;
};

class SmashManager : public Service<SmashManager>, public Climb {
 public:
  bool load(std::string_view path) { return read(path); }
  const SmashLevel* getSmashLevel(int32_t id) const { return level(id); }
  int32_t randSmashId(int32_t floor) const { return randomId(floor); }
  int32_t getSmashHide(int32_t floor) const { return hide(floor); }

  /// Whether the floor hides its enemy's name and portrait.
  static bool isHeadMasked(int32_t floor);

  bool operator==(const SmashManager&) const = default;
};

class RogManager : public Service<RogManager>, public Climb {
 public:
  bool Load(std::string_view path) { return read(path); }
  const RogLevel* getRogLevel(int32_t id) const { return level(id); }
  int32_t randRogId(int32_t floor) const { return randomId(floor); }
  int32_t getRogHide(int32_t floor) const { return hide(floor); }

  /// What the floor offers: 0 a card, 1 an inscription.
  static int32_t getRogItemType(int32_t floor);
  static int32_t getRogPlayerLevel(int32_t floor);
  static int32_t getRogPlayerHP(int32_t floor);
  static int32_t getRogPlayerCost(int32_t floor);

  bool operator==(const RogManager&) const = default;
};

}  // namespace kelvara
