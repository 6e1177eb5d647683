#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Xml.h"

namespace kelvara {

/// One kind of card.
struct CardConfig {
  enum Type : int32_t { Normal, Gold, Experience };  // the last two are fodder

  std::string name, description;  // in the language of the data files
  int32_t id = 0;
  int32_t country = 0, rarity = 0;
  int32_t wait = 0;  // turns in hand before it can be summoned
  int32_t cost = 0;
  float attack = 0, hp = 0;  // at level 1
  float attackPerLevel = 0, hpPerLevel = 0;
  int32_t profession = 0;
  int32_t growType = 0;
  int32_t gold = 0;  // paid for one when sold
  int32_t exp = 0;   // given by one of level 1 when consumed
  int32_t maxStar = 0;
  int32_t pictureId = 0, animationId = 0;  // see getPicId and getSkeletonId
  int32_t type = Normal;
  bool female = false;
  std::vector<int32_t> skills[5];  // by stars, from 1

  /// Stars out of range give the skills of one star.
  const std::vector<int32_t>& getSkills(int32_t star) const {
    return skills[star >= 1 && star <= 5 ? star - 1 : 0];
  }
  int32_t getPicId() const { return pictureId > 0 ? pictureId : id; }
  int32_t getSkeletonId() const { return animationId != -1 ? animationId : id; }
  int32_t getSellGold(int32_t count) const { return count * gold; }

  void read(const XmlElement& row);
  bool operator==(const CardConfig&) const = default;
};

/// The price of one evolution.
struct CardEvolveConfig {
  int32_t gold = 0;
  int32_t pillType = 0, pillCount = 0;

  void read(const XmlElement& row) {
    row("gold", gold, "pilltype", pillType, "pillcount", pillCount);
  }
  bool operator==(const CardEvolveConfig&) const = default;
};

/// What it takes to reach the next level: experience, and gold for each card consumed.
struct CardExp {
  int32_t exp = 0, gold = 0;

  void read(const XmlElement& row) { row("exp", exp, "gold", gold); }
  bool operator==(const CardExp&) const = default;
};

}  // namespace kelvara
