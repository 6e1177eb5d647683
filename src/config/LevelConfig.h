#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Xml.h"

namespace kelvara {

/// One step in the size of the bag.
struct BagConfig {
  int32_t max = 0;
  int32_t costType = 1;  // the reward type of the price: 0 gold, 1 rubies, 2 ticket
  int32_t cost = 100;

  void read(const XmlElement& row);
  bool operator==(const BagConfig&) const = default;
};

/// What one level of the player grants.
struct RoleExpConfig {
  int32_t exp = 0;  // to the next level
  int32_t ap = 0;
  int32_t cost = 0;  // of a deck, at most
  int32_t slot = 0;  // cards in a deck, from the next level on
  int32_t hp = 0;    // of the player in battle

  void read(const XmlElement& row) {
    row("exp", exp, "ap", ap, "cost", cost, "slot", slot, "hp", hp);
  }
  bool operator==(const RoleExpConfig&) const = default;
};

/// The privileges of one VIP level, named as in the data file.
struct VipConfig {
  int32_t level = 0;
  int32_t limit = 0;  // the rubies that the player must have bought
  int32_t speed = 0;
  int32_t apMax = 0, ppMax = 0;
  int32_t expAdd = 0;
  int32_t head = 0;
  int32_t apRecTime = 0;
  int32_t sceneReset = 0, towerReset = 0, smashReset = 0;
  int32_t smashRefresh = 0, slotRefresh = 0, exchangeRefresh = 0;
  int32_t bag = 0;
  int32_t contribute = 0;
  int32_t eventChance = 0;
  float bless10 = 1, oneKey = 1;  // factors of prices
  float pvpRefresh = 1;           // without effect
  int32_t rogDeck = 1;
  std::vector<std::string> texts;  // one line for each privilege

  void read(const XmlElement& row);
  bool operator==(const VipConfig&) const = default;
};

}  // namespace kelvara
