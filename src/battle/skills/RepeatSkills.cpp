// Skills that change waits, copy values or skills, and act again.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Changes how long a card stays in the hand.
struct WaitSkill : ActiveSkill {
  enum { Chance, Turns, Choice };
  CardList chooseInHand(const BattlePlayer& side) const {
    switch (value(Choice)) {
      case 0:
        return side.chooseOneCardFastestInHand();
      case 1:
        return side.chooseOneCardSlowestInHand();
      default:
        return side.chooseOneCardInHand();
    }
  }
  void show(const CardList& cards) const {
    playSkillNameEffect();
    post(event::WaitChanged, owner, cards);
    announce(event::CardDamaged, owner, cards);
  }
};

struct ActiveSkillCdReduce : WaitSkill {
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList cards = chooseInHand(own());
    if (cards.empty() || !checkSkillCondition()) return;
    show(cards);
    BattleCard* card = cards.front();
    card->changePrepareTurns(-value(Turns));
    if (card->wait == 0) own().specialSummonCard(card);
    announce(event::CardMoved, card, card);
  }
};

struct ActiveSkillCdIncrease : WaitSkill {
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList cards = chooseInHand(enemy());
    if (cards.empty() || !checkSkillCondition()) return;
    show(cards);
    for (BattleCard* card : cards)
      if (reaches(*card)) card->changePrepareTurns(value(Turns));
  }
};

/// Raises the caster to the attack, the HP or both of a stronger card.
struct ActiveSkillCopyAttribute : ActiveSkill {
  enum { Chance, Copied, CapFactor, Choice };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const BattleCard* source = chooseSource();
    if (!source) return;
    const int32_t what = value(Copied);
    const bool copyAttack = (what == 0 || what == 2) && owner->getAttack() < source->getAttack();
    const bool copyHp =
        (what == 1 || what == 2) && source->getHP() > 0 && owner->getHP() < source->getHP();
    if ((!copyAttack && !copyHp) || !beginCast()) return;
    announce(event::ValuesCopied, nullptr, owner);
    post(event::Refresh, nullptr, owner);
    const int32_t most =
        (gives(CapFactor) ? value(CapFactor) : 5) * starFactor();  // times the caster's base
    if (copyAttack)
      owner->attackChangeTo(std::min(source->getAttack(), most * owner->getAttackBase()));
    if (copyHp) owner->hpChangeTo(std::min(source->getHP(), most * owner->getHPBase()));
  }

  BattleCard* chooseSource() const {
    const int32_t what = value(Copied);
    const bool byHp = what != 0;
    const int32_t hp = byHp ? owner->getHP() : -1;
    const int32_t attack = what == 1 || what == 2 ? -1 : owner->getAttack();
    switch (value(Choice)) {
      case 1:
        return enemy().chooseOneCardInFiledMoreThenHpAttack(hp, attack, byHp, nullptr);
      case 2:
        return own().chooseOneCardInFiledMoreThenHpAttack(hp, attack, byHp, owner);
      case 3:
        return byHp ? enemy().chooseOneCardHpHighest() : enemy().chooseOneCardAttackHighest();
      default:
        return own().findOppositeCard(owner);
    }
  }
};

/// Casts a magic skill of another card once.
struct ActiveSkillCopySkill : ActiveSkill {
  enum { Chance, Choice, WithCondition };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList sources = chooseSource();
    if (sources.empty()) return;
    const PrototypeSkill* skill = chooseSkill(*sources.front());
    const auto copy = skill ? makeOneCast(skill->config->id) : nullptr;
    if (!copy) return;
    playSkillNameEffect();
    announce(event::SkillCopied, nullptr, owner);
    copy->exec();
  }

  CardList chooseSource() const {
    switch (value(Choice)) {
      case 0:
        return own().findOppositeCard(owner);
      case 1:
        return enemy().chooseCardsMagicSkills(false, value(WithCondition), owner);
      case 2:
        return own().chooseCardsMagicSkills(false, value(WithCondition), owner);
      default:
        return own().chooseCardsMagicSkills(true, value(WithCondition), owner);
    }
  }
  /// Rolled again, so not always the skill for which the card was chosen.
  PrototypeSkill* chooseSkill(BattleCard& source) const {
    if (value(WithCondition) == 0) return source.chooseOneMagicSkill();
    return value(WithCondition) == 1 ? source.chooseOneMagicConditionSkill() : nullptr;
  }
};

/// Starts the skill phase of its card once more, from the second skill on.
struct ActiveSkillDoubleSkill : ActiveSkill {
  enum { Chance };
  void act() override {
    if (rerunPending) {
      rerunPending = false;
      return;
    }
    if (!checkSuccess(value(Chance)) || !beginCast()) return;
    rerunPending = true;
    owner->resetSkillPhase(this);
  }

  bool rerunPending = false;  // until this skill is reached again
};

constexpr SkillKind kKinds[] = {
    {.type = 62, .magic = true, .least = 3, .make = makeSkill<ActiveSkillCdReduce>},
    {.type = 63, .magic = true, .least = 3, .make = makeSkill<ActiveSkillCdIncrease>},
    {.type = 64, .magic = true, .least = 2, .make = makeSkill<ActiveSkillCopyAttribute>},
    {.type = CopySkillType, .magic = true, .least = 3, .make = makeSkill<ActiveSkillCopySkill>},
    {.type = 101, .magic = true, .least = 1, .make = makeSkill<ActiveSkillDoubleSkill>},
};

}  // namespace

const SkillKinds kRepeatSkills = kKinds;

}  // namespace kelvara
