#pragma once

#include <functional>
#include <map>
#include <optional>

#include "base/Random.h"
#include "server/Battles.h"
#include "tests/game/Directly.h"
#include "tests/game/Game.h"

namespace kelvara {

/// Plays without screens and without cunning: visits no shop, claims no gifts and ignores skills.
/// Between battles it draws cards, fields the strongest and trains them, all on a Sunday evening.
class PlainPlayer {
 public:
  static constexpr int32_t kStages = 24;

  explicit PlainPlayer(uint32_t luck);

  /// Fights one battle of the story. False when the server allows none.
  bool playOn();

  /// Nothing for a refusal.
  template <class Request>
  std::optional<typename Request::Reply> ask(const Request& request) {
    const auto [code, reply] = askDirectly(game_.server, request);
    role_ = game_.serverRole();
    return code == 0 ? std::optional(reply) : std::nullopt;
  }

  /// Whether the battle was won; nothing when the server refused to start it.
  template <class Start, class End>
  std::optional<bool> fight(const Start& start, End end) {
    const auto reply = ask(start);
    if (!reply) return {};
    end.outcome = playOut(planBattle(start, *reply, role_));
    EXPECT_TRUE(ask(end));
    wait(kBattleSeconds);
    return end.outcome.result == BattleOutcome::Won;
  }

  void field(const Deck& deck);
  void wait(int seconds);

  /// The best of `cards` that leave enough of the cost to fill the other slots with cheap ones.
  static std::vector<Card> strongest(std::vector<Card> cards, int32_t cost, int32_t slots);
  using Admits = std::function<bool(const Card&)>;
  Deck bestDeck(const Admits& admits = {}) const;

  const Role& role() const { return role_; }
  int32_t nextStage() const;
  int minutes() const { return seconds_ / 60; }
  int defeats() const { return defeats_; }

 private:
  static constexpr int kBattleSeconds = 90;  // with the taps before and after it

  bool fightStage(int32_t stage, int32_t difficulty);
  void prepare();

  Game game_{Game::Newcomer};
  Installed<Random, RepeatableRandom> random_;
  Role role_;
  int seconds_ = 0, defeats_ = 0;  // the latter at stages not won before
  bool hasLost_ = false;
  std::map<std::pair<int32_t, int32_t>, int> tries_;
};

}  // namespace kelvara
