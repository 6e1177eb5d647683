#pragma once

#include "Wire.h"
#include "model/Card.h"
#include "model/GeneralRewards.h"

// Records that several tests send.

namespace kelvara {

/// Every field has a value of its own, so that two in the wrong order are noticed.
inline const Card kCard{.uid = 1,
                        .id = 2,
                        .attack = 3,
                        .hp = 4,
                        .level = 5,
                        .exp = 6,
                        .stars = 7,
                        .bless = 9,
                        .inscription = 11,
                        .rune = 12,
                        .skin = 13,
                        .evolve = 14,
                        .lucky = 10,
                        .locked = 8,
                        .extraFlag = 15};
inline const std::string kCardBytes = wire("q1 w2 f3 f4 w5 w6 w7 h8 w9 w10 w11 w12 w13 w14 h15");

inline const Strategy kStrategy{.uid = -1, .id = 2, .level = 3, .exp = 4, .locked = 5};
inline const std::string kStrategyBytes = wire("q-1 w2 w3 w4 h5");

inline GeneralRewards money(int32_t n) {
  GeneralRewards rewards;
  rewards.pushMoney(n);
  return rewards;
}

}  // namespace kelvara
