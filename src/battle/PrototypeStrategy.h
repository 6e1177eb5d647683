#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "battle/CardList.h"

namespace kelvara {

class BattleLogic;
class BattlePlayer;
struct StrategyConfig;

/// The strategy of a side, a spell on a whole side. Each kind is a class with little more than
/// `cast`.
class PrototypeStrategy {
 public:
  virtual ~PrototypeStrategy() = default;

  /// Counts the cool-down; true when the strategy is ready. The first check only starts it.
  bool checkCD();
  int32_t getCD() const { return cd_; }
  void exec();

  const StrategyConfig* config = nullptr;
  BattlePlayer* owner = nullptr;
  int32_t level = 0;

 protected:
  virtual void cast() = 0;

  BattleLogic& logic() const;
  BattlePlayer& own() const { return *owner; }
  BattlePlayer& enemy() const;
  /// The strength at the strategy's level; 0 without one.
  int32_t value() const;
  void post(int32_t type, const CardList& targets, BattleCard* card = nullptr) const;

 private:
  int32_t cd_ = NotArmed;
  static constexpr int32_t NotArmed = -1;
};

/// One row for each kind of strategy.
struct StrategyKind {
  int32_t type = 0;
  std::unique_ptr<PrototypeStrategy> (*make)() = nullptr;
};

template <class Strategy>
std::unique_ptr<PrototypeStrategy> makeStrategy() {
  return std::make_unique<Strategy>();
}

/// Stands in strategies/Strategies.cpp.
extern const std::span<const StrategyKind> kStrategies;

/// Null when the id or its kind is unknown.
std::unique_ptr<PrototypeStrategy> createPrototypeStrategy(int32_t id, int32_t level,
                                                           BattlePlayer& owner);

}  // namespace kelvara
