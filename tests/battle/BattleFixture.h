#pragma once

#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "battle/Skill.h"
#include "config/ConfigManager.h"
#include "tools/battle/BattleRun.h"

namespace kelvara {

/// A skill by its type and values. The other members are those of `SkillConfig`.
struct TestSkill {
  int32_t type = 0;
  std::vector<int32_t> values = {};
  std::string condition = {};
  std::string nameEffect = {};
  int32_t effect = -1, activeEffect = -1;
  bool summon = false, conditionStar = false;
};

struct TestCard {
  int32_t attack = 100, hp = 1000;
  std::vector<TestSkill> skills = {};
  int32_t country = 0;
  bool female = false;
  int32_t rarity = 1, stars = 1, wait = 1;
  int32_t inscription = 0, rune = 0;
};

struct TestStrategy {
  int32_t type = 0;
  int32_t value = 0;  // its strength at level 1
  int32_t cooldown = 0;
  int32_t rarity = 0;
  int32_t skillId = 0, skillValueSlot = -1;
};

/// Everything that determines a battle. The cards of `down` and `up` are on the field from the
/// start. Their ids are 1, 2 ... and 101, 102 ..., those of the decks' cards 11 ... and 111 ...
struct TestSetup {
  std::vector<TestCard> down = {}, up = {}, downDeck = {}, upDeck = {};
  std::vector<int8_t> rolls = {};
  std::map<int32_t, TestSkill> skills = {};  // by id, for others to refer to
  std::map<int32_t, TestCard> cards = {};    // by id, for cards to conjure
  TestStrategy downStrategy = {}, upStrategy = {};
  int32_t hp = 10000;                              // of both players
  std::function<void(BattleInputs&)> adjust = {};  // for everything else
};

/// A small battle with tables of its own.
///
///   TestBattle battle({.down = {{.attack = 15, .skills = {{1, {10, 50, 0, 100}}}}},
///                      .up = {{.hp = 100}}});
///   battle.cast(battle.down(0));
///   EXPECT_EQ(battle.events(), "16 d1>u1");
///   EXPECT_EQ(battle.changes(), "u1 hp 83");
class TestBattle {
 public:
  /// With a replay, runs that battle again on the tables of the setup.
  explicit TestBattle(const TestSetup& setup, const BattleReplay* replay = nullptr)
      : config_(tablesOf(setup)),
        inputs_(replay ? BattleInputs{*replay} : inputsOf(setup)),
        run_(listener()) {
    run_.start(inputs_);
    down_ = run_.logic.getPlayerDown()->fieldCards;
    up_ = run_.logic.getPlayerUp()->fieldCards;
    changes();
    settle();  // the auras
  }

  /// The cards that stood on the field at the start, from 0.
  BattleCard& down(size_t index = 0) const { return *down_[index]; }
  BattleCard& up(size_t index = 0) const { return *up_[index]; }
  BattleLogic* operator->() { return &run_.logic; }

  /// Runs one of the card's skills now, then everything that waits for a later step.
  void cast(BattleCard& card, size_t skill = 0) {
    card.getSkills().at(skill)->exec();
    settle();
  }
  /// The card makes its normal attack now, as if it were its turn.
  void attack(BattleCard& card, BattleCard& target) {
    card.doAttackCard(&target);
    settle();
  }
  /// Runs everything that waits for a later step.
  void settle() {
    for (int steps = 0; steps < 1000; ++steps) {
      run_.logic.execNewConjureCard();
      if (run_.logic.isQuiet()) return;
      run_.step();
    }
  }
  /// True when the battle is over.
  bool step() { return run_.step(); }
  /// Plays on until that turn begins or the battle is over.
  void playTo(int32_t turn) {
    while (run_.logic.getCurrentTurn() < turn && run_.steps < 100'000 && !run_.step()) {
    }
  }
  void finish() { run_.finish(); }

  /// What was posted since the last call, as "type actor>targets=value" with "; " between.
  std::string events() { return fmt::format("{}", fmt::join(std::exchange(events_, {}), "; ")); }
  /// What has changed since the last call, such as "d2 dead, u1 hp 900 stun 1, u hp 9950".
  std::string changes() {
    constexpr const char* kStates[] = {" in the deck", " in hand", "", " dead", " gone"};
    std::vector<std::string> changed;
    const auto compare = [&](const void* who, std::string name, int32_t state, const Values& now) {
      Values& known = known_[who];
      std::string text = std::exchange(known["state"], state) == state ? "" : kStates[state];
      for (const auto& [value, number] : now)
        if (std::exchange(known[value], number) != number)
          text += fmt::format(" {} {}", value, number);
      if (!text.empty()) changed.push_back(name + text);
    };
    for (const BattlePlayer* side : {run_.logic.getPlayerDown(), run_.logic.getPlayerUp()}) {
      for (const CardList& cards : {side->ownCards, side->conjuredCards})
        for (const BattleCard* card : cards)
          compare(card, nameOf(card), card->state, valuesOf(*card));
      compare(side, side->isPlayerDown() ? "d" : "u", 0, {{"hp", side->getPlayerHP()}});
    }
    return fmt::format("{}", fmt::join(changed, ", "));
  }
  /// The whole log in the form of the battle program, a line for each event and one for the end.
  std::string log() const { return fmt::format("{}\n{}\n", fmt::join(log_, "\n"), endLine(run_)); }
  /// What the game stores of the battle.
  BattleReplay replay() const {
    BattleReplay replay = inputs_;
    replay.turnsOfStrategy = run_.strategyTurns;
    return replay;
  }

 private:
  BattleRun::Listener listener() {
    return [this](const BattleRun& run, const GameEvent& event) {
      log_.push_back(eventLine(run, event));
      std::string targets;
      for (const BattleCard* card : event.cards)
        targets += (targets.empty() ? ">" : ",") + nameOf(card);
      events_.push_back(fmt::format("{}{}{}{}{}", event.type, event.card ? " " : "",
                                    event.card ? nameOf(event.card) : "", targets,
                                    event.value == -1 ? "" : fmt::format("={}", event.value)));
    };
  }
  static std::string nameOf(const BattleCard* card) {
    return fmt::format("{}{}", card->owner->isPlayerDown() ? 'd' : 'u', card->id % 100);
  }

  using Values = std::map<std::string, int32_t>;
  static Values valuesOf(const BattleCard& card) {
    constexpr const char* kAfflictions[affliction::Count] = {
        "fire",  "poison", "bomb",       "no-attack", "no-magic", "stun",
        "wound", "curse",  "no-passive", "weak",      "taunt",    "normal",
        "magic", "divine", "no-attack2", "no-magic2"};
    if (card.state == BattleCard::InHand) return {{"wait", card.wait}};
    if (card.state != BattleCard::OnField) return {};
    const int32_t attack = card.getAttackWithoutBonus();
    Values values{{"attack", attack},
                  {"bonus", card.getAttack() - attack},
                  {"hp", card.getHP()},
                  {"max", card.getMaxHP()},
                  {"shield", std::max(card.getShield(), 0)}};
    for (int32_t type = 0; type < affliction::Count; ++type)
      values[kAfflictions[type]] = card.getAffliction(type);
    return values;
  }

  static void addSkill(ConfigTables& tables, int32_t id, const TestSkill& skill) {
    SkillConfig config;
    config.id = id;
    config.prototype = skill.type;
    config.values = skill.values;
    config.nameEffect = skill.nameEffect;
    config.effect = skill.effect;
    config.activeEffect = skill.activeEffect;
    config.summon = skill.summon;
    config.conditionStar = skill.conditionStar;
    config.initCondition(skill.condition);
    tables.skills.emplace(id, config);
  }
  /// The skills of card 7 have the ids 10070, 10071 ...
  static void addCard(ConfigTables& tables, int32_t id, const TestCard& card) {
    CardConfig config;
    config.id = id;
    config.name = fmt::format("card {}", id);
    config.attack = static_cast<float>(card.attack);
    config.hp = static_cast<float>(card.hp);
    config.country = card.country;
    config.female = card.female;
    config.rarity = card.rarity;
    config.wait = card.wait;
    config.maxStar = 5;
    for (size_t i = 0; i < card.skills.size(); ++i) {
      const int32_t skillId = 10000 + id * 10 + static_cast<int32_t>(i);
      addSkill(tables, skillId, card.skills[i]);
      for (auto& list : config.skills) list.push_back(skillId);
    }
    tables.cards.push_back(config);
  }
  static void addCards(ConfigTables& tables, int32_t firstId, const std::vector<TestCard>& cards) {
    for (const TestCard& card : cards) addCard(tables, firstId++, card);
  }
  static void addStrategy(ConfigTables& tables, const TestStrategy& strategy) {
    StrategyConfig config;
    config.id = config.param = static_cast<int32_t>(tables.strategies.size()) + 1;
    config.prototype = strategy.type;
    config.cooldown = strategy.cooldown;
    config.rarity = strategy.rarity;
    config.skillId = strategy.skillId;
    config.skillValueSlot = strategy.skillValueSlot;
    tables.numbers[config.param] = {strategy.value};
    tables.strategies.push_back(config);
  }
  static ConfigTables tablesOf(const TestSetup& setup) {
    ConfigTables tables;
    addCards(tables, 1, setup.down);
    addCards(tables, 11, setup.downDeck);
    addCards(tables, 101, setup.up);
    addCards(tables, 111, setup.upDeck);
    for (const auto& [id, card] : setup.cards) addCard(tables, id, card);
    for (const auto& [id, skill] : setup.skills) addSkill(tables, id, skill);
    addStrategy(tables, setup.downStrategy);
    addStrategy(tables, setup.upStrategy);
    return tables;
  }

  static BattleInputs inputsOf(const TestSetup& setup) {
    BattleInputs battle;
    battle.live = true;
    battle.playerInfoDown = sideOf(setup.downDeck, 11, setup.hp, setup.downStrategy.type ? 1 : 0);
    battle.playerInfoUp = sideOf(setup.upDeck, 111, setup.hp, setup.upStrategy.type ? 2 : 0);
    battle.randInfo.rolls = setup.rolls;
    addExtras(battle.specialInfo, setup.down, 1, true);
    addExtras(battle.specialInfo, setup.up, 101, false);
    if (setup.adjust) setup.adjust(battle);
    return battle;
  }
  static BattlePlayerInfo sideOf(const std::vector<TestCard>& deck, int32_t firstId, int32_t hp,
                                 int32_t strategyId) {
    BattlePlayerInfo side;
    side.hp = hp;
    side.strategy.id = strategyId;
    side.strategy.level = 1;
    for (const TestCard& card : deck) {
      side.cards.push_back(makeCard(firstId, 1, card.stars, card.inscription, card.rune));
      side.cards.back().uid = firstId++;
    }
    return side;
  }
  static void addExtras(BattleSpecialInfo& special, const std::vector<TestCard>& cards, int32_t id,
                        bool down) {
    for (const TestCard& card : cards)
      special.extraCards.push_back({.down = down,
                                    .id = id++,
                                    .level = 1,
                                    .star = card.stars,
                                    .ins = card.inscription,
                                    .rune = card.rune});
  }

  Installed<ConfigManager> config_;
  BattleInputs inputs_;
  std::vector<std::string> log_, events_;
  std::map<const void*, Values> known_;  // of each card and player
  BattleRun run_;
  CardList down_, up_;
};

}  // namespace kelvara
