#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "base/Json.h"
#include "base/Lookup.h"

namespace kelvara {

struct CardConfig;

/// One card as its owner has grown it. Derived values come from the tables, so a card is the same
/// in battle on every device.
struct Card {
  int64_t uid = 0;           // given by the server, 0 for cards that nobody owns
  int32_t id = 0;            // of its configuration
  float attack = 0, hp = 0;  // whole numbers
  int32_t level = 0, exp = 0;
  int32_t stars = 0;
  int32_t bless = 0;
  int32_t inscription = 0, rune = 0;  // also the ids of the skills they grant; 0 none
  int32_t skin = 0;                   // 0 none
  int32_t evolve = 0;
  int32_t lucky = 0;
  int16_t locked = 0;
  int16_t extraFlag = 0;  // above 0: not a card, but this many pieces of it

  /// Turns this into a card of that configuration; false, with nothing changed, when there is none.
  /// Recalculates attack and HP; members that aren't arguments, such as `uid`, stay as they are.
  bool makeInfo(int32_t id, int32_t level, int32_t stars, int32_t inscription = 0, int32_t rune = 0,
                int32_t skin = 0);
  /// Recalculates attack and HP from the tables. Without a configuration they stay as they are.
  void updateInfo();

  int32_t getAttackBase() const;
  int32_t getHPBase() const;
  /// How much of a deck's cost limit the card takes up.
  int32_t getCost() const;
  int32_t getMaxLevel() const { return evolve * 10 + 20; }
  int32_t getCountry() const;  // -1 without configuration
  bool isFemale() const;       // true without configuration
  /// Rounds in hand before the card can be summoned; -1 without configuration.
  int32_t getSpeed() const;
  /// In the order in which the card receives them in battle.
  std::vector<int32_t> getSkills() const;

  static bool fields(auto& self, auto& io) {
    return io(self.uid, self.id, self.attack, self.hp, self.level, self.exp, self.stars,
              self.locked, self.bless, self.lucky, self.inscription, self.rune, self.skin,
              self.evolve, self.extraFlag);
  }
  static bool json(auto& self, auto& io) {
    return io("uid", self.uid, "id", self.id, "attack", self.attack, "hp", self.hp, "level",
              self.level, "exp", self.exp, "stars", self.stars, "locked", self.locked, "bless",
              self.bless, "lucky"_kept, self.lucky, "evolve", self.evolve, "inscription",
              self.inscription, "rune"_orEmpty, self.rune, "skin"_orEmpty, self.skin);
  }
  bool operator==(const Card&) const = default;
};

/// A card that nobody owns; all zero when its configuration is missing.
Card makeCard(int32_t id, int32_t level, int32_t stars, int32_t inscription = 0, int32_t rune = 0,
              int32_t skin = 0);

/// Null for a card that is not in the tables.
const CardConfig* configOf(const Card& card);

/// How many of something the player holds. `Kind` only tells the types apart.
template <class Kind>
struct Counted {
  int32_t id = 0, count = 0;

  bool operator==(const Counted&) const = default;
};

template <class Kind>
int32_t countOf(const std::map<int32_t, Counted<Kind>>& held, int32_t id) {
  const auto* item = findIn(held, id);
  return item ? item->count : 0;
}

using CardPiece = Counted<struct CardPieceKind>;  // by card configuration

}  // namespace kelvara
