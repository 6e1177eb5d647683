#pragma once

#include <string>

#include "config/Tables.h"
#include "model/Player.h"
#include "ui/kit/Texts.h"

// The texts that offer to refill an energy for money. The text of `key` takes the number of this
// refill on this day, its price and its points.

namespace kelvara {

inline int32_t refillsToday(const DateTime& last, int32_t count) {
  return DateTime::isSameDay(last, DateTime::now()) ? count : 0;
}

inline std::string apOffer(const char* key) {
  const int32_t bought = refillsToday(player().apBuyTime, player().apBuyCount);
  return strf(key, bought + 1, common().getApRecoverCost(bought), CommonConfig::kApRecover);
}

inline std::string ppOffer(const char* key) {
  return strf(key, refillsToday(player().ppBuyTime, player().ppBuyCount) + 1,
              CommonConfig::kPpRecoverMoney, CommonConfig::kPpRecover);
}

}  // namespace kelvara
