#include "battle/BattleCard.h"

#include <algorithm>

#include "battle/Skill.h"
#include "config/CardConfig.h"

namespace kelvara {
namespace {

constexpr int32_t kNothingLanded = -1;

enum { Mark };  // the one value of a skill that only marks its card

}  // namespace

BattleCard::BattleCard(const Card& card, const CardConfig& cardConfig, BattlePlayer& side,
                       bool keepValues)
    : owner(&side),
      config(&cardConfig),
      uid(card.uid),
      id(card.id),
      level(card.level),
      stars(card.stars),
      exp(card.exp),
      inscription(card.inscription),
      rune(card.rune),
      skin(card.skin),
      evolve(card.evolve),
      country(card.getCountry()),
      female(card.isFemale()),
      attackBase_(card.getAttackBase()),
      hpBase_(card.getHPBase()),
      baseWait_(card.getSpeed()) {
  attack_ = keepValues ? trunc32(card.attack) : attackBase_;
  hp_ = keepValues ? trunc32(card.hp) : hpBase_;
  maxHp_ = hpBase_;
  wait = baseWait_;
  initExtraSkill(card.getSkills());
  for (PassiveSkill* skill : passives(trigger::BeforeAffliction))
    afflictionSkills_.push_back(skill);
  for (const PrototypeSkill* skill : skills_)
    if (skill->kind->type == PercentDefenceType && skill->gives(Mark)) {
      hasPercentDefence = true;
      percentDefence = skill->value(Mark);
    }
  skillCursor_ = 0;
}

BattleLogic& BattleCard::logic() const { return *owner->logic; }

PassiveWalk BattleCard::passives(uint32_t moments) const { return {skills_, moments}; }

PassiveWalk BattleCard::awake(uint32_t moments) const {
  return isNoPassive() ? PassiveWalk() : passives(moments);
}

bool BattleCard::wake(PassiveSkill* skill, BattleCard* cause) const {
  return logic().triggerPassiveSkill(skill, cause);
}

// A hit goes through avoidance, shield, guards, reactions and covers; the rest is taken as damage.

int32_t BattleCard::beginReceiveNormalDamage(BattleCard* attacker, bool& dodged) {
  dodged = isStealth();
  if (dodged) return kNothingLanded;
  bool avoided = false;
  for (PassiveSkill* skill : awake(trigger::BeforeHit)) {
    skill->triggerValue = attacker->getAttack();
    avoided |= wake(skill, attacker);
    dodged |= avoided && skill->kind->type == DodgeType;
  }
  return avoided ? kNothingLanded : duringReceiveNormalDamage(attacker);
}

int32_t BattleCard::duringReceiveNormalDamage(BattleCard* attacker) {
  int32_t points = attacker->getAttack();
  if (shieldTakes(points)) {
    for (PassiveSkill* skill : awake(trigger::HitShielded)) {
      skill->triggerValue = points;
      wake(skill, attacker);
    }
    return 0;
  }
  if (guard(awake(trigger::GuardHit), attacker, points)) {
    logic().addCardDamageTemp({CardDamageTemp::Normal, points, attacker, this});
    return kNothingLanded;
  }
  return receiveNormalDamage(attacker, points);
}

int32_t BattleCard::receiveNormalDamage(BattleCard* attacker, int32_t points) {
  int32_t covered = 0;
  bool isCovered = false;
  for (PassiveSkill* skill : awake(trigger::Hit)) {
    skill->triggerValue = points;
    wake(skill, attacker);
    const int32_t type = skill->kind->type;
    if (covered < 1 && (type == CoverType || type == CoverLinkType)) {
      covered = skill->triggerValue;
      isCovered = skill->activated;
    }
  }
  return isCovered ? covered : receiveDamage(points);
}

/// Deducts from the points what the shield absorbs; true when none are left.
bool BattleCard::shieldTakes(int32_t& points) {
  if (shield_ <= 0) return false;
  const int32_t held = shield_;
  shield_ -= points;
  points -= held;
  return points < 1;
}

/// Lets each guard change the points. True when one did: a hit or spell then lands in a later step,
/// after the guards' events.
bool BattleCard::guard(PassiveWalk guards, BattleCard* cause, int32_t& points) const {
  bool changed = false;
  for (PassiveSkill* skill : guards)
    if (wake(skill, cause)) {
      points = static_cast<PassiveProtectSkill*>(skill)->calcDamage(points);
      changed = true;
    }
  return changed;
}

// Magic goes through wards, shield, guards and reactions. The caster's own passives act before and
// after the damage.

int32_t BattleCard::beginReceiveMagicDamage(BattleCard* source, int32_t points) {
  return checkCanBeMagic(source, points) ? duringReceiveMagicDamage(source, points)
                                         : kNothingLanded;
}

int32_t BattleCard::beginReceiveMagicDamagePercent(BattleCard* source, int32_t percent) {
  return beginReceiveMagicDamage(source, percentOfHp(percent));
}

bool BattleCard::checkCanBeMagic(BattleCard* source, int32_t points, int32_t sourceType,
                                 bool ignoreAntiAffliction) {
  if (isStealth()) return false;
  if (isNoPassive()) return true;
  const bool harmless = points < 0;
  const uint32_t moments = !harmless              ? trigger::BeforeMagic
                           : ignoreAntiAffliction ? trigger::BeforeSpell
                                                  : trigger::BeforeSpell | trigger::BeforeMildSpell;
  bool stopped = false;
  for (PassiveSkill* skill : passives(moments)) {
    skill->triggerValue = points;
    skill->triggerValues.push_back(sourceType);
    stopped = wake(skill, source);
    if (stopped && !harmless) break;
  }
  return !stopped;
}

int32_t BattleCard::duringReceiveMagicDamage(BattleCard* source, int32_t points) {
  if (shieldTakes(points)) return 0;
  if (guard(passives(trigger::GuardMagic), source, points)) {
    logic().addCardDamageTemp({CardDamageTemp::Magic, points, source, this});
    return 0;
  }
  receiveMagicDamage(source, points);
  return points;
}

int32_t BattleCard::receiveMagicDamage(BattleCard* source, int32_t points) {
  for (PassiveSkill* skill : awake(trigger::MagicHit)) {
    skill->triggerValue = points;
    wake(skill, source);
  }
  if (!source) return receiveDamage(points);
  for (PassiveSkill* skill : source->awake(trigger::RaiseMagic)) {
    wake(skill, source);
    points = share(skill->triggerValue + 100, points);
  }
  const int32_t dealt = receiveDamage(points);
  for (PassiveSkill* skill : source->awake(trigger::HasDealtMagic)) {
    skill->triggerValue = dealt;
    wake(skill, source);
  }
  return dealt;
}

// Damage that no ward or shield stops, and the end of every damage path.

int32_t BattleCard::receiveDivineDamage(int32_t points, BattleCard* source) {
  guard(passives(trigger::GuardDivine), source, points);
  return receiveDamage(points);
}

int32_t BattleCard::receiveDamagePercent(int32_t percent) {
  return receiveDivineDamage(percentOfHp(percent));
}

int32_t BattleCard::percentOfHp(int32_t percent) const {
  return share(percent, percentDefence > 0 ? percentDefence : maxHp_);
}

int32_t BattleCard::receiveDamageExecute() {
  return percentDefence > 0 ? 0 : receiveDamage(maxHp_);
}

int32_t BattleCard::receiveDamage(int32_t points) {
  if (isStealth()) return kNothingLanded;
  if (points < 0) return 0;
  const int32_t before = hp_;
  hp_ -= points;
  if (hp_ > 0) return points;
  if (undying && !isNoPassive()) {
    hp_ = 1;
    return before - 1;
  }
  if (before > 0)
    for (PassiveSkill* skill : awake(trigger::LethalHit))
      if (wake(skill, this) && skill->kind->type == FakeDieType) {
        hp_ = 1;
        undying = true;
        return before;
      }
  owner->dieCard(this);
  return before;
}

void BattleCard::receiveHeal(int32_t points) {
  if (points >= 0 && !isFullHp()) hp_ = std::min(hp_ + calcHealReduce(points), maxHp_);
}

int32_t BattleCard::calcHealReduce(int32_t points) const {
  const int32_t wound = getAffliction(affliction::Wound);
  return wound ? std::max(share(100 - wound, points), 0) : points;
}

void BattleCard::onDied() {
  logic().post({.type = event::CardMoved, .card = this});
  if (isNoPassive()) return;
  for (PassiveSkill* skill : passives(trigger::Died)) wake(skill, this);
  logic().execTriggerCardWhenSomeDie(this);
}

void BattleCard::attackChange(int32_t change) { attackChangeTo(attack_ + change); }

void BattleCard::attackChangeTo(int32_t value) { attack_ = std::max(value, 0); }

void BattleCard::addAttackBonusOneTurn(int32_t change) {
  attackBonus_ += change;
  if (getAttack() < 0) attackBonus_ = -attack_;
}

void BattleCard::attackBonusOneTurnClear() {
  if (attackBonus_ == 0) return;
  logic().post({.type = event::Refresh, .cards = CardList(this)});
  attackBonus_ = 0;
}

void BattleCard::hpMaxChange(int32_t change) {
  maxHp_ += change;
  if (change > 0) {
    hp_ += change;
    return;
  }
  if (maxHp_ < 1) maxHp_ = hp_ = 0;
  hp_ = std::min(hp_, maxHp_);
  if (change < 0 && state == OnField) receiveDamage(0);  // so that a card without HP dies
}

void BattleCard::hpChangeTo(int32_t value) {
  hp_ = std::max(value, 1);
  maxHp_ = std::max(maxHp_, hp_);
}

void BattleCard::setShield(int32_t points) {
  const int32_t turn = logic().getCurrentTurn();
  if (shield_ >= points && shieldTurn_ >= turn) return;
  shield_ = points;
  shieldTurn_ = turn;
}

void BattleCard::changePrepareTurns(int32_t change) { wait = std::max(wait + change, 0); }

void BattleCard::makeBoss(int32_t hp) {
  boss = true;
  hp_ = hpBase_ = hp;
}

void BattleCard::resetAttribute(bool full) {
  if (full) {
    attack_ = attackBase_;
    hp_ = hpBase_;
  }
  maxHp_ = hpBase_;
  position = -1;
  luck = stealth = 0;
  wait = baseWait_;
  attackBonus_ = shield_ = 0;
  undying = false;
  subPhase_ = SkillPhase;
  afflictionIndex_ = 0;
  fakeDieLeft = fakeDieCount;

  removeAfflictionAll();
  removeStrategySkills();
  removeOnceSkills();
  removeExtraAuraSkills();
  skillCursor_ = 0;
  for (PrototypeSkill* skill : skills_) skill->reset();
  if (boss) hp_ = std::min(hp_, logic().getBossHp());
}

float BattleCard::getHPPercent() const {
  return maxHp_ > 0 ? static_cast<float>(hp_) / static_cast<float>(maxHp_) : 0.0f;
}

bool BattleCard::isCardCanAttack() const {
  return !has(affliction::Stun) && !has(affliction::NoAttack) && !has(affliction::NoAttack2);
}

bool BattleCard::isSameCountry(int32_t asked) const {
  return country == asked || hasMark(CountryConditionType, asked);
}

bool BattleCard::isSameSex(bool asked) const {
  return female == asked || hasMark(SexConditionType, asked);
}

bool BattleCard::hasMark(int32_t type, int32_t value) const {
  return std::ranges::any_of(skills_, [&](const PrototypeSkill* skill) {
    return skill->kind->type == type && skill->gives(Mark) && skill->value(Mark) == value;
  });
}

int32_t BattleCard::getArbitrarily() const {
  for (const PrototypeSkill* skill : skills_)
    if (skill->kind->type == WildcardType && skill->gives(Mark)) return skill->value(Mark);
  return -1;
}

int32_t BattleCard::getPositionInHand() const {
  const auto place = std::ranges::find(owner->handCards, this);
  return place == owner->handCards.end() ? -1
                                         : static_cast<int32_t>(place - owner->handCards.begin());
}

// Afflictions

int32_t BattleCard::getAffliction(int32_t type) const {
  return affliction::exists(type) && afflictions_[type].present ? afflictions_[type].value : 0;
}

bool BattleCard::isAfflicted() const {
  return std::ranges::any_of(afflictions_, &CardAffliction::present);
}

void BattleCard::beginReceiveAffliction(int32_t type, int32_t value, BattleCard* source,
                                        bool magic) {
  const auto arrive = [&] {
    if (!magic || checkCanBeMagic()) receiveAffliction(type, value);
  };
  if (afflictionSkills_.empty()) arrive();
  // The affliction lands for each guard that lets it through: only all of them together stop it.
  for (PassiveSkill* skill : afflictionSkills_) {
    const bool wardedOff = wake(skill, source);
    if (magic) {
      skill->triggerValues.push_back(type);
      skill->triggerValues.push_back(value);
      if (wardedOff) continue;
    } else {
      skill->activated = false;
      if (!skill->targets.empty()) skill->targets.pop_back();
    }
    arrive();
  }
}

void BattleCard::receiveAffliction(int32_t type, int32_t value) {
  if (!affliction::exists(type)) return;
  if (state != OnField && type != affliction::Curse) return;
  if (percentDefence > 0 && (type == affliction::NoAttack || type == affliction::NoMagic ||
                             type == affliction::Stun || type == affliction::NoPassive))
    return;

  CardAffliction& place = afflictions_[type];
  if (place.present) {
    if (type != affliction::Bomb) place.value = std::max(place.value, value);
    return;
  }
  place = {true, value};
  if (const int32_t skillId = affliction::kindOf(type).lentSkill)
    addAfflictionSkill(type, skillId, value);
}

bool BattleCard::removeAffliction(int32_t type) {
  if (!affliction::exists(type) || !afflictions_[type].present) return false;
  afflictions_[type] = {};
  if (affliction::kindOf(type).lentSkill) removeAfflictionSkill(type);
  return true;
}

void BattleCard::removeAfflictionsExcept(std::initializer_list<int32_t> kept) {
  for (int32_t type = 0; type < affliction::Count; ++type)
    if (std::ranges::find(kept, type) == kept.end()) removeAffliction(type);
}

void BattleCard::removeAfflictionAllExceptIncreaseDamage() {
  removeAfflictionsExcept({affliction::Taunt, affliction::NormalDamage, affliction::MagicDamage,
                           affliction::DivineDamage});
}

/// True when the affliction is over.
bool BattleCard::execAffliction(int32_t type) {
  const affliction::Kind& kind = affliction::kindOf(type);
  return kind.exec ? kind.exec(*this, afflictions_[type].value) : kind.endsWithTurn;
}

}  // namespace kelvara
