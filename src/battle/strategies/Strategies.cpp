#include "battle/BattleLogic.h"
#include "battle/PrototypeStrategy.h"

namespace kelvara {
namespace {

struct StrategyDamageAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = enemy().getAllCardsInField();
    post(event::MultiDamage, targets);
    const int32_t damage = value();
    for (BattleCard* target : targets) target->beginReceiveMagicDamage(nullptr, damage);
  }
};

/// Puts an affliction on every enemy card that a roll hits.
template <int32_t type, int32_t strength = 1>
struct AfflictAll : PrototypeStrategy {
  void cast() override {
    const CardList targets = enemy().getAllCardsInField();
    const int32_t chance = value();
    post(affliction::effectOf(type), targets);
    for (BattleCard* target : targets)
      if (chance >= logic().getRandomValue())
        target->beginReceiveAffliction(type, strength, nullptr, true);
  }
};

using StrategyNoMagicAll = AfflictAll<affliction::NoMagic>;

constexpr StrategyKind kKinds[] = {
    {.type = 1, .make = makeStrategy<StrategyDamageAll>},
    {.type = 3, .make = makeStrategy<StrategyNoMagicAll>},
};

}  // namespace

const std::span<const StrategyKind> kStrategies = kKinds;

}  // namespace kelvara
