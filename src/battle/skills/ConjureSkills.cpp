// Skills that make new cards appear on a field.

#include <algorithm>

#include "battle/Skill.h"
#include "config/CardPool.h"
#include "config/Tables.h"

namespace kelvara {
namespace {

/// Modes 1 and 2 pass on the caster's inscription, 2 also its rune, unless the card can't take it.
void inherit(Card& card, int32_t mode, const BattleCard& caster) {
  const auto fits = [&](int32_t skill) {
    return !tables().getBlessConflict(card.id, card.stars, 0, skill);
  };
  if ((mode == 1 || mode == 2) && fits(caster.inscription)) card.inscription = caster.inscription;
  if (mode == 2 && fits(caster.rune)) card.rune = caster.rune;
}

/// Conjures copies of a card; the field may hold only so many that this caster made.
struct ActiveSkillConjure : ActiveSkill {
  enum { Chance, CardId, Stars, Limits = 4, Inherits };
  void act() override { conjureOnto(own()); }

  void conjureOnto(BattlePlayer& side) {
    const int32_t id = value(CardId), most = value(Limits) / 10, atOnce = value(Limits) % 10;
    const auto existing = static_cast<int32_t>(side.getAllConjureCardsInField(owner, id).size());
    const int32_t count = std::min({most - existing, side.freePlaces(), atOnce});
    if (count < 1 || !checkSuccess(value(Chance)) || !checkSkillCondition()) return;
    CardList conjured;
    for (int32_t i = 0; i < count; ++i) {
      Card record = makeCard(id, owner->level, value(Stars));
      inherit(record, value(Inherits), *owner);
      BattleCard* card = side.conjureCard(record, owner, false);
      if (!card) return;
      conjured.push_back(card);
    }
    playSkillNameEffect();
    announce(event::Conjured, owner, conjured);
  }
};

struct ActiveSkillConjureForEnemy : ActiveSkillConjure {
  void act() override { conjureOnto(enemy()); }
};

/// Conjures a single card onto the caster's own field.
struct ConjureOne : ActiveSkill {
  bool hasPlace() const { return own().freePlaces() > 0; }
  void conjure(const Card& record, int32_t effect, bool keepValues = false) {
    BattleCard* card = own().conjureCard(record, owner, keepValues);
    if (!card) return;
    playSkillNameEffect();
    announce(effect, owner, card);
  }
};

struct ActiveSkillConjureRandom : ConjureOne {
  enum { Chance, Country, Rarity, Sex, Stars, Inherits };
  void act() override {
    if (!hasPlace() || !checkSuccess(value(Chance)) || !checkSkillCondition()) return;
    const int32_t id = tables().getBattleRandomCard([&] { return logic().getRandomValue(); },
                                                    value(Country), value(Rarity), value(Sex));
    if (id <= 0) return;
    Card record = makeCard(id, owner->level, value(Stars));
    inherit(record, value(Inherits), *owner);
    conjure(record, event::Conjured);
  }
};

/// Copies a dead card of either side.
struct ActiveSkillConjureRandomDied : ConjureOne {
  enum { Chance, OwnTomb };
  void act() override {
    if (!hasPlace() || !checkSuccess(value(Chance)) || !checkSkillCondition()) return;
    const BattleCard* dead = (value(OwnTomb) != 0 ? own() : enemy()).chooseOneCardInDied();
    if (!dead) return;
    conjure(makeCard(dead->id, dead->level, dead->stars, dead->inscription, dead->rune, dead->skin),
            event::ConjuredFromDead);
  }
};

/// Copies an enemy card, with the attack and HP of its level or with 1 of each.
struct ActiveSkillConjureRandomEnemyField : ConjureOne {
  enum { Chance, Choice, Weakened, WithRune };
  void act() override {
    if (!hasPlace() || !checkSuccess(value(Chance)) || !checkSkillCondition()) return;
    const CardList sources = own().chooseOppositeOrRandomCards(1, value(Choice), owner);
    if (sources.empty()) return;
    const BattleCard& source = *sources.front();
    if (CardPool::instance().isNotCopyableCard(source.id)) return;
    Card record = makeCard(source.id, source.level, source.stars, source.inscription,
                           value(WithRune) == 1 ? source.rune : 0, source.skin);
    const bool weak = value(Weakened) == 1;
    if (weak) record.attack = record.hp = 1;
    if (weak || value(Weakened) == 0) conjure(record, event::Conjured, weak);
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 94, .magic = true, .least = 6, .make = makeSkill<ActiveSkillConjure>},
    {.type = 98, .magic = true, .least = 6, .make = makeSkill<ActiveSkillConjureRandom>},
    {.type = 99, .magic = true, .least = 2, .make = makeSkill<ActiveSkillConjureRandomDied>},
    {.type = 100, .magic = true, .least = 3, .make = makeSkill<ActiveSkillConjureRandomEnemyField>},
    {.type = 105, .magic = true, .least = 6, .make = makeSkill<ActiveSkillConjureForEnemy>},
};

}  // namespace

const SkillKinds kConjureSkills = kKinds;

}  // namespace kelvara
