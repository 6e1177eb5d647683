#include "model/Progress.h"

#include "base/Lookup.h"

namespace kelvara {

PlayerRankInfo PlayerLevelRank::getRankById(int32_t place) const {
  return valueOr(findIn(ranks, place));
}

bool ClaimedIndexes::hasReceiveIndex(int32_t index) const {
  return (',' + text + ',').find(',' + std::to_string(index) + ',') != std::string::npos;
}

void ClaimedIndexes::addReceiveIndex(int32_t index) {
  if (hasReceiveIndex(index)) return;
  if (!text.empty()) text += ',';
  text += std::to_string(index);
}

}  // namespace kelvara
