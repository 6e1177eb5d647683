#include <algorithm>
#include <random>
#include <utility>

#include "base/Fields.h"
#include "tests/battle/BattleFixture.h"

namespace kelvara {
namespace {

/// A battle of cards with random skills and values. The same seed gives the same battle.
class RandomSetup {
 public:
  explicit RandomSetup(uint32_t seed) : random_(seed) {
    for (int32_t type = 0; type < 600; ++type)
      if (findSkillKind(type)) skillTypes_.push_back(type);
  }

  TestSetup make() {
    TestSetup setup{.hp = 1000 + below(3000)};
    for (int32_t id = 1; id <= kSkills; ++id) setup.skills[id] = skill();
    for (int32_t lentByAffliction : {6016, 6017, 6018}) setup.skills[lentByAffliction] = skill();
    for (auto* extras : {&setup.down, &setup.up}) fill(*extras, below(3));
    for (auto* deck : {&setup.downDeck, &setup.upDeck}) fill(*deck, 8);
    for (auto* strategy : {&setup.downStrategy, &setup.upStrategy}) *strategy = this->strategy();
    for (int32_t i = below(60); i > 0; --i)
      setup.rolls.push_back(static_cast<int8_t>(1 + below(100)));
    return setup;
  }

 private:
  static constexpr int32_t kSkills = 20;

  int32_t below(int32_t end) { return static_cast<int32_t>(random_() % end); }

  /// What a skill's value may mean: a choice of a few, a type, a percentage, or a skill or card.
  int32_t value() {
    switch (below(8)) {
      case 0:
        return 100;
      case 1:
        return below(400);
      case 2:
      case 3:
      case 4:
        return below(kSkills) - 1;
      default:
        return below(4);
    }
  }
  TestSkill skill() {
    TestSkill skill{.type = skillTypes_[below(static_cast<int32_t>(skillTypes_.size()))]};
    for (int32_t i = below(6) == 0 ? below(9) : 9; i > 0; --i) skill.values.push_back(value());
    constexpr const char* kConditions[] = {"b1", "c2", "d2", "a11", "e1,f1"};
    if (below(6) == 0) skill.condition = kConditions[below(5)];
    skill.conditionStar = below(2) == 0;
    skill.summon = below(5) == 0;
    return skill;
  }
  TestCard card() {
    TestCard card{.attack = 50 + below(300), .hp = 200 + below(1500)};
    for (int32_t i = 0; i < 4; ++i) card.skills.push_back(skill());
    card.country = below(4);
    card.female = below(2) == 0;
    card.rarity = below(4);
    card.stars = 1 + below(5);
    card.wait = below(4);
    return card;
  }
  void fill(std::vector<TestCard>& cards, int32_t count) {
    while (count-- > 0) cards.push_back(card());
  }
  TestStrategy strategy() {
    TestStrategy strategy{.type = kStrategies[below(std::ssize(kStrategies))].type};
    strategy.value = below(100);
    strategy.cooldown = 1 + below(4);
    strategy.skillId = 1 + below(kSkills);
    strategy.skillValueSlot = below(4);
    return strategy;
  }

  std::mt19937 random_;
  std::vector<int32_t> skillTypes_;
};

/// Whether each card is in the zone of its state, once, and in no other.
bool isSound(const BattlePlayer& side, bool turnOver) {
  const std::pair<const CardList&, BattleCard::State> zones[] = {
      {side.deckCards, BattleCard::InDeck},
      {side.handCards, BattleCard::InHand},
      {side.fieldCards, BattleCard::OnField},
      {side.tombCards, BattleCard::Dead},
  };
  size_t places = 0;
  for (const auto& [zone, state] : zones) {
    places += zone.size();
    for (const BattleCard* card : side.ownCards)
      if (std::ranges::count(zone, card) != (card->state == state)) return false;
  }
  for (const BattleCard* card : side.conjuredCards)
    if (card->state != BattleCard::OnField || std::ranges::count(side.fieldCards, card) != 1)
      return false;
  // A conjured card that was sent back keeps its place until the turn is over.
  const auto gone = static_cast<size_t>(
      std::ranges::count(side.fieldCards, BattleCard::Gone, &BattleCard::state));
  return places == side.ownCards.size() + side.conjuredCards.size() + gone &&
         !(turnOver && gone > 0) && side.handCards.size() <= 5 && side.fieldCards.size() <= 5;
}

/// Plays to the end or for a good while; false when a card got lost.
bool play(TestBattle& battle) {
  for (int32_t steps = 0; steps < 3000 && !battle.step(); ++steps) {
    const bool turnOver = battle->getNextPhase() == BattleLogic::Draw;
    for (const BattlePlayer* side : {battle->getPlayerDown(), battle->getPlayerUp()})
      if (!isSound(*side, turnOver)) return false;
  }
  return true;
}

/// What is left of a replay that was sent to the server and back, and then stored.
BattleReplay travelled(const BattleReplay& replay) {
  SocketPackage package;
  create(replay, package);
  SocketPackageIn received(package.bytes(), true);
  BattleReplay sent, stored;
  EXPECT_TRUE(parse(sent, received));
  EXPECT_TRUE(parseFromJson(stored, createToJson(sent)));
  return stored;
}

TEST(RandomBattles, KeepTheirCardsAndRunTheSameAgain) {
  for (uint32_t seed = 0; seed < 300; ++seed) {
    SCOPED_TRACE(seed);
    const TestSetup setup = RandomSetup(seed).make();
    TestBattle live(setup);
    ASSERT_TRUE(play(live));
    const BattleReplay replay = travelled(live.replay());
    TestBattle again(setup, &replay);
    play(again);
    ASSERT_EQ(again.log(), live.log());
  }
}

}  // namespace
}  // namespace kelvara
