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

/// A wildcard card serves one condition only, unless it meets them all.
int32_t checkArbitrarilyCard(SkillCondition& condition, const CardList& field, CardList& recorded) {
  for (BattleCard* card : field) {
    const int32_t wildcard = card->getArbitrarily();
    if (wildcard < 0) continue;
    condition.conditionStars += card->stars;
    if (wildcard == 1) return 1;
    if (recorded.contains(card)) return -1;
    recorded.push_back(card);
    if (condition.kind == SkillCondition::SpecialCard ||
        static_cast<int32_t>(recorded.size()) >= condition.value)
      return 0;
  }
  return -1;
}

}  // namespace

int32_t checkCondition(SkillCondition& condition, BattleCard& owner, CardList& recorded) {
  const CardList field = owner.owner->getAllCardsInField();
  int32_t missing = condition.kind == SkillCondition::SpecialCard ? 1 : condition.value;
  for (BattleCard* card : field) {
    if (!counts(condition, owner, *card)) continue;
    if (!recorded.contains(card)) recorded.push_back(card);
    condition.conditionStars += card->stars;
    if (--missing == 0) return 0;
  }
  return checkArbitrarilyCard(condition, field, recorded);
}

}  // namespace kelvara
