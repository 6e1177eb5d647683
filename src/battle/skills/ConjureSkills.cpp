// Skills that make new cards appear on a field.

#include <algorithm>

#include "battle/Skill.h"
#include "config/ConfigManager.h"

namespace kelvara {
namespace {

/// Passes the caster's inscription on, and for 2 its rune too, unless they conflict with the card.
void inherit(Card& card, int32_t mode, const BattleCard& caster) {
  const auto fits = [&](int32_t skill) {
    return !ConfigManager::instance().getBlessConflict(card.id, card.stars, 0, skill);
  };
  if ((mode == 1 || mode == 2) && fits(caster.inscription)) card.inscription = caster.inscription;
  if (mode == 2 && fits(caster.rune)) card.rune = caster.rune;
}

/// Conjures copies of a card; the field may hold only so many that this caster made.
struct ActiveSkillConjure : ActiveSkill {
  void act() override { conjureOnto(own()); }

  void conjureOnto(BattlePlayer& side) {
    const int32_t id = value(1), most = value(4) / 10, atOnce = value(4) % 10;
    const int32_t places = 5 - static_cast<int32_t>(side.fieldCards.size());
    const auto existing = static_cast<int32_t>(side.getAllConjureCardsInField(owner, id).size());
    const int32_t count = std::min({most - existing, places, atOnce});
    if (count < 1 || !checkSuccess(value(0)) || !checkSkillCondition()) return;
    CardList conjured;
    for (int32_t i = 0; i < count; ++i) {
      Card record = makeCard(id, owner->level, value(2));
      inherit(record, value(5), *owner);
      BattleCard* card = side.conjureCard(record, owner, false);
      if (!card) return;
      conjured.push_back(card);
    }
    playSkillNameEffect();
    announce(event::Conjured, owner, conjured);
  }
};

/// The same on the enemy's field.
struct ActiveSkillConjureForEnemy : ActiveSkillConjure {
  void act() override { conjureOnto(enemy()); }
};

constexpr SkillKind kKinds[] = {
    {.type = 94, .magic = true, .least = 6, .make = make<ActiveSkillConjure>},
    {.type = 105, .magic = true, .least = 6, .make = make<ActiveSkillConjureForEnemy>},
};

}  // namespace

const SkillKinds kConjureSkills = kKinds;

}  // namespace kelvara
