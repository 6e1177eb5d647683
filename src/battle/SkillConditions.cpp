#include "battle/SkillConditions.h"

#include "battle/BattleCard.h"
#include "battle/BattlePlayer.h"
#include "config/CardConfig.h"

namespace kelvara {
namespace {

bool counts(const SkillCondition& condition, const BattleCard& owner, const BattleCard& card) {
  switch (condition.kind) {
    case SkillCondition::SpecialCard:
      return card.id == condition.value;
    case SkillCondition::MaleCards:
      return card.isSameSex(false);
    case SkillCondition::FemaleCards:
      return card.isSameSex(true);
    case SkillCondition::SameCountry:
      return card.isSameCountry(owner.country);
    case SkillCondition::Rarity3:
      return card.config->rarity == 3;
    case SkillCondition::Rarity2:
      return card.config->rarity == 2;
  }
  return false;
}

/// The test of one condition against the owner's field.
class ConditionTest {
 public:
  enum Verdict { Failed, Met, AllMet };

  ConditionTest(const SkillCondition& condition, const BattleCard& owner, CardList& recorded)
      : condition_(condition), owner_(owner), recorded_(recorded) {}

  Verdict checkCondition() {
    int32_t missing = wanted();
    for (BattleCard* card : field_) {
      if (!counts(condition_, owner_, *card)) continue;
      if (!recorded_.contains(card)) recorded_.push_back(card);
      stars_ += card->stars;
      if (--missing == 0) return Met;
    }
    return checkArbitrarilyCard();
  }
  int32_t getConditionStars() const { return stars_; }

 private:
  int32_t wanted() const {
    return condition_.kind == SkillCondition::SpecialCard ? 1 : condition_.value;
  }
  /// A wildcard card serves one condition only, unless it meets them all. The cards recorded for
  /// earlier conditions count with it.
  Verdict checkArbitrarilyCard() {
    for (BattleCard* card : field_) {
      const int32_t wildcard = card->getArbitrarily();
      if (wildcard < 0) continue;
      stars_ += card->stars;
      if (wildcard == 1) return AllMet;
      if (recorded_.contains(card)) return Failed;
      recorded_.push_back(card);
      if (std::ssize(recorded_) >= wanted()) return Met;
    }
    return Failed;
  }

  const SkillCondition& condition_;
  const BattleCard& owner_;
  const CardList field_ = owner_.owner->getAllCardsInField();
  CardList& recorded_;
  int32_t stars_ = 0;
};

}  // namespace

ConditionCheck checkConditions(std::span<const SkillCondition> conditions,
                               const BattleCard& owner) {
  ConditionCheck check;
  for (const SkillCondition& condition : conditions) {
    ConditionTest test(condition, owner, check.recorded);
    const ConditionTest::Verdict verdict = test.checkCondition();
    check.met = verdict != ConditionTest::Failed;
    if (check.met) check.stars += test.getConditionStars();
    if (verdict != ConditionTest::Met) break;
  }
  return check;
}

}  // namespace kelvara
