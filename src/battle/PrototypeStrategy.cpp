#include "battle/PrototypeStrategy.h"

#include "base/Lookup.h"
#include "battle/BattleLogic.h"
#include "config/Tables.h"

namespace kelvara {

bool PrototypeStrategy::checkCD() {
  if (cd_ == 0) return true;
  const bool armed = cd_ > 0;
  cd_ = armed ? cd_ - 1 : config->cooldown + config->cooldownPerLevel * (level - 1);
  post(event::CooldownChanged, {});
  return armed && cd_ == 0;
}

void PrototypeStrategy::exec() {
  cd_ = NotArmed;
  constexpr int32_t kCasts[] = {event::StrategyCastPlain, event::StrategyCastFine,
                                event::StrategyCastRare};
  if (config->rarity >= 0 && config->rarity < 3) post(kCasts[config->rarity], {});
  cast();
}

BattleLogic& PrototypeStrategy::logic() const { return *owner->logic; }

BattlePlayer& PrototypeStrategy::enemy() const { return *owner->getEnemyPlayer(); }

int32_t PrototypeStrategy::value() const { return tables().getStrategyParam(config->param, level); }

void PrototypeStrategy::post(int32_t type, const CardList& targets, BattleCard* card) const {
  logic().post({.type = type, .card = card, .cards = targets});
}

std::unique_ptr<PrototypeStrategy> createPrototypeStrategy(int32_t id, int32_t level,
                                                           BattlePlayer& owner) {
  const StrategyConfig* config = tables().getStrategyConfig(id);
  if (!config) return nullptr;
  const StrategyKind* kind = findBy(kStrategies, &StrategyKind::type, config->prototype);
  if (!kind) return nullptr;
  auto strategy = kind->make();
  strategy->config = config;
  strategy->owner = &owner;
  strategy->level = level;
  return strategy;
}

}  // namespace kelvara
