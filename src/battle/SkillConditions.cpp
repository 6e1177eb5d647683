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

enum Verdict { Failed, Met, AllMet };

/// A wildcard card serves one condition only, unless it meets them all. Cards recorded for earlier
/// conditions count towards `wanted` as well.
Verdict checkArbitrarilyCard(const CardList& field, int32_t wanted, CardList& recorded,
                             int32_t& stars) {
  for (BattleCard* card : field) {
    const int32_t wildcard = card->getArbitrarily();
    if (wildcard < 0) continue;
    stars += card->stars;
    if (wildcard == 1) return AllMet;
    if (recorded.contains(card)) return Failed;
    recorded.push_back(card);
    if (std::ssize(recorded) >= wanted) return Met;
  }
  return Failed;
}

/// Tests one condition against the owner's field, and adds the cards that count, and their stars.
Verdict checkCondition(const SkillCondition& condition, const BattleCard& owner, CardList& recorded,
                       int32_t& stars) {
  const CardList field = owner.owner->getAllCardsInField();
  const int32_t wanted = condition.kind == SkillCondition::SpecialCard ? 1 : condition.value;
  int32_t missing = wanted;
  for (BattleCard* card : field) {
    if (!counts(condition, owner, *card)) continue;
    if (!recorded.contains(card)) recorded.push_back(card);
    stars += card->stars;
    if (--missing == 0) return Met;
  }
  return checkArbitrarilyCard(field, wanted, recorded, stars);
}

}  // namespace

ConditionCheck checkConditions(std::span<const SkillCondition> conditions,
                               const BattleCard& owner) {
  ConditionCheck check;
  for (const SkillCondition& condition : conditions) {
    int32_t stars = 0;
    const Verdict verdict = checkCondition(condition, owner, check.recorded, stars);
    check.met = verdict != Failed;
    if (check.met) check.stars += stars;
    if (verdict != Met) break;
  }
  return check;
}

}  // namespace kelvara
