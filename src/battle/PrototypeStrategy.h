#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "battle/CardList.h"

namespace kelvara {

class BattleLogic;
class BattlePlayer;
struct StrategyConfig;

/// A side's strategy: a spell, usually on all cards of one side. Each kind is a class with little
/// more than `cast`.
class PrototypeStrategy {
 public:
  virtual ~PrototypeStrategy() = default;

  /// Counts down the cool-down; true when the strategy is ready. The first call, and the first
  /// after each cast, only start the cool-down.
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
  /// The strategy's strength at its level; 0 if the tables have none.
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

/// Defined in strategies/Strategies.cpp.
extern const std::span<const StrategyKind> kStrategies;

/// Null when the id or its kind is unknown.
std::unique_ptr<PrototypeStrategy> createPrototypeStrategy(int32_t id, int32_t level,
                                                           BattlePlayer& owner);

}  // namespace kelvara
