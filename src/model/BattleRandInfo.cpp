#include "model/BattleRandInfo.h"

#include "base/Random.h"

namespace kelvara {

void BattleRandInfo::makeRandomValue(int32_t n) {
  std::mt19937 source = Random::instance().generator();
  std::uniform_int_distribution<int32_t> roll(1, 100);
  rolls.clear();
  for (; n > 0; --n) rolls.push_back(static_cast<int8_t>(roll(source)));
  resetPosition();
}

}  // namespace kelvara
