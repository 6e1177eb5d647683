#include "model/GeneralRewardsReturn.h"

#include <tuple>
#include <type_traits>

namespace kelvara {

namespace {

/// Calls `act` with each field of one record and the same field of the other.
template <class Mine, class Theirs, class Act>
void inPairs(Mine mine, Theirs theirs, Act act) {
  const auto withMine = [&](auto&... a) {
    std::apply([&](auto&... b) { (act(a, b), ...); }, theirs);
  };
  std::apply(withMine, mine);
}

constexpr auto tie = [](auto&... fields) { return std::tie(fields...); };

}  // namespace

void GeneralRewardsReturn::init() {
  const GeneralRewardsReturn fresh;
  words(*this, tie) = words(fresh, tie);
}

bool GeneralRewardsReturn::haveReward() const {
  const auto counts = [](const auto&... amounts) {
    const auto isGained = [](auto amount) {
      return std::is_integral_v<decltype(amount)> && amount != 0;
    };
    return (isGained(amounts) || ...);
  };
  return words(*this, counts) || !cards.empty() || !strategies.empty() || !strategyPieces.empty() ||
         !inscriptions.empty() || !runes.empty() || !skins.empty();
}

void GeneralRewardsReturn::add(const GeneralRewardsReturn& other) {
  inPairs(words(*this, tie), words(other, tie), [](auto& mine, const auto& theirs) {
    if constexpr (std::is_integral_v<std::remove_reference_t<decltype(mine)>>) {
      mine += theirs;
    } else {
      mine = theirs;
    }
  });
  inPairs(lists(*this, tie), lists(other, tie), [](auto& mine, const auto& theirs) {
    mine.insert(mine.end(), theirs.begin(), theirs.end());
  });
}

}  // namespace kelvara
