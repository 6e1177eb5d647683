// The card's own turn, its coming and going, and the skills that others lend it.

#include <algorithm>

#include "battle/BattleCard.h"
#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Auras lend nothing more to a card that has this many skills. Only data in which auras lend each
/// other gets there: without a limit, the skills would double until memory runs out.
constexpr size_t kMostSkills = 1000;

}  // namespace

bool BattleCard::execBattlePhase() {
  if (subPhase_ == EndPhase) return execBattlePhaseEnd();
  if (isHindered()) {
    subPhase_ = EndPhase;
  } else if (subPhase_ == AttackPhase) {
    execBattlePhaseAttack();
    subPhase_ = EndPhase;
    onAttackPhaseOver();
  } else if (execBattlePhaseSkill()) {
    subPhase_ = AttackPhase;
    onSkillPhaseOver();
  }
  return false;
}

/// Whether the rest of the turn is lost. A stun that lands after the skills doesn't stop the
/// attack.
bool BattleCard::isHindered() const {
  if (subPhase_ == SkillPhase) return has(affliction::Stun);
  return has(affliction::NoAttack) || has(affliction::NoAttack2) || isStealth();
}

/// Runs the next skill that can act; true when there are no more.
bool BattleCard::execBattlePhaseSkill() {
  while (skillCursor_ < skills_.size() && !canAct(*skills_[skillCursor_])) ++skillCursor_;
  if (skillCursor_ < skills_.size()) {
    skills_[skillCursor_]->exec();
    ++skillCursor_;  // the skill may have moved it
  }
  if (skillCursor_ < skills_.size()) return false;
  skillCursor_ = 0;
  return true;
}

void BattleCard::onSkillPhaseOver() {
  if (PassiveSkill* skill = awake(trigger::SkillsOver).first()) wake(skill, this);
}

bool BattleCard::canAct(const PrototypeSkill& skill) const {
  if (!skill.isActiveSkill() || skill.summon) return false;
  if (isStealth() && skill.kind->type != StealthType) return false;
  if (skill.isMagicSkill()) return !has(affliction::NoMagic) && !has(affliction::NoMagic2);
  return !isNoPassive() && !skillPhaseRerun_;
}

void BattleCard::execBattlePhaseAttack() {
  BattlePlayer& enemy = *logic().getPlayerIdle();
  if (BattleCard* taunting = enemy.findCardOfTaunt()) return doAttackCard(taunting);
  if (PassiveSkill* splash = awake(trigger::AttackInstead).first()) {
    wake(splash, this);
  } else if (BattleCard* opposite = owner->findOppositeCard(this)) {
    doAttackCard(opposite);
  } else {
    doAttackPlayer(enemy);
  }
}

void BattleCard::onAttackPhaseOver() {
  for (PassiveSkill* skill : awake(trigger::AttackOver)) wake(skill, this);
}

void BattleCard::doAttackPlayer(BattlePlayer& player) {
  logic().post({.type = event::CardHitsPlayer, .card = this});
  player.playerReceiveDamage(getAttack());
}

void BattleCard::doAttackCard(BattleCard* target) {
  logic().post({.type = event::CardHitsCard, .card = this, .cards = CardList(target)});
  bool dodged;
  const int32_t dealt = target->beginReceiveNormalDamage(this, dodged);
  if (dealt > 0) onAttackedCard(target, dealt);
  if (!dodged) onAfterAttackedCard(target, dealt);
}

void BattleCard::onAttackedCard(BattleCard* target, int32_t dealt) {
  if (isNoPassive()) return;
  for (PassiveSkill* skill : passives(trigger::HasHitCard)) {
    wake(skill, target);
    skill->triggerValue = dealt;
    skill->triggerValues.push_back(dealt);
  }
  owner->checkAttackEffectAura(this, target, dealt);
}

void BattleCard::onAfterAttackedCard(BattleCard* target, int32_t value) {
  for (PassiveSkill* skill : awake(trigger::HasAttacked)) {
    wake(skill, target);
    skill->triggerValue = value;
  }
}

/// The damaging afflictions one by one, then everything that ends with the turn.
bool BattleCard::execBattlePhaseEnd() {
  skillPhaseRerun_ = false;
  while (afflictionIndex_ <= affliction::Bomb) {
    const int32_t type = afflictionIndex_++;
    if (!afflictions_[type].present) continue;
    if (execAffliction(type)) removeAffliction(type);
    return false;
  }
  execNoEffectAffliction();
  removeOnceSkills();
  afflictionIndex_ = 0;
  attackBonusOneTurnClear();
  subPhase_ = SkillPhase;
  execSkillCD();
  return true;
}

void BattleCard::execSkillCD() {
  for (PrototypeSkill* skill : skills_) ++skill->turnCounter;
}

void BattleCard::execNoEffectAffliction() {
  bool changed = has(affliction::Bomb);
  for (int32_t type = affliction::Bomb + 1; type < affliction::Count; ++type)
    if (afflictions_[type].present && execAffliction(type)) changed |= removeAffliction(type);
  if (shield_ > 0 && shieldTurn_ < logic().getCurrentTurn()) {
    shield_ = 0;
    changed = true;
  }
  if (changed) logic().post({.type = event::CardDamaged, .cards = CardList(this)});
}

void BattleCard::resetAttackPhase() { subPhase_ = AttackPhase; }

void BattleCard::resetSkillPhase() {
  subPhase_ = SkillPhase;
  skillPhaseRerun_ = true;
  for (PrototypeSkill* skill : skills_) skill->turnCounter = PrototypeSkill::Rested;
}

void BattleCard::resetSkillPhase(PrototypeSkill* keep) {
  const int32_t turns = keep->turnCounter;
  resetSkillPhase();
  keep->turnCounter = turns;
  skillCursor_ = 0;
}

// Coming and going

void BattleCard::enterField(bool summonSkills, bool playerTrigger) {
  for (PassiveSkill* skill : passives(trigger::FieldChanged)) wake(skill, this);
  if (summonSkills)
    for (PrototypeSkill* skill : skills_)
      if (skill->isActiveSkill() && skill->summon) logic().triggerSummonSkill(skill);
  if (hasSomeDieTrigger) logic().addTrigger(trigger::SomeoneDied, this);
  if (hasPlayerDamagedTrigger && playerTrigger) logic().addTrigger(trigger::PlayerHit, this);
}

void BattleCard::onGotoField() { enterField(true, true); }
void BattleCard::onGotoFieldWithoutSummonSkill() { enterField(false, false); }
void BattleCard::onStayFieldWithoutSummonSkill() { enterField(false, true); }

void BattleCard::onLeaveField(bool died) {
  position = -1;
  for (PassiveSkill* skill : passives(trigger::FieldChanged)) wake(skill, this);
  died ? removeAfflictionAllExceptCurse() : removeAfflictionAll();
  shield_ = std::min(shield_, 0);
  logic().removeTrigger(trigger::SomeoneDied, this);
  logic().removeTrigger(trigger::PlayerHit, this);
}

void BattleCard::triggerCardWhenSomeDie(BattleCard* died) {
  for (PassiveSkill* skill : passives(trigger::SomeoneDied)) wake(skill, died);
}

bool BattleCard::triggerCardWhenPlayerDamaged(BattleCard* card, int32_t value) {
  for (PassiveSkill* skill : passives(trigger::PlayerHit)) {
    const bool takenOver = wake(skill, card);
    skill->triggerValue = value;
    skill->triggerValues.push_back(value);
    if (takenOver) return true;
  }
  return false;
}

// Skills that come and go. The cursor stays on its skill when another is added, or is removed with
// its affliction; any other removal sends the cursor back to the first skill.

PrototypeSkill* BattleCard::addSkill(std::unique_ptr<PrototypeSkill> skill) {
  const auto place =
      std::ranges::upper_bound(skills_, skill->kind->sortOrder, {},
                               [](const PrototypeSkill* other) { return other->kind->sortOrder; });
  if (static_cast<size_t>(place - skills_.begin()) <= skillCursor_) ++skillCursor_;
  return *skills_.insert(place, logic().keepSkill(std::move(skill)));
}

template <class Test>
void BattleCard::removeSkills(Test test) {
  const size_t removed = std::erase_if(skills_, [&](PrototypeSkill* skill) {
    if (!test(*skill)) return false;
    logic().dropSkill(skill);
    return true;
  });
  if (removed > 0) skillCursor_ = 0;
}

void BattleCard::addAfflictionSkill(int32_t type, int32_t skillId, int32_t value) {
  if (PrototypeSkill* skill = lendSkill(skillId, value, 0)) skill->sourceAffliction = type;
}

void BattleCard::removeAfflictionSkill(int32_t type) {
  const PrototypeSkill* next = skillCursor_ < skills_.size() ? skills_[skillCursor_] : nullptr;
  removeSkills([&](const PrototypeSkill& skill) { return skill.sourceAffliction == type; });
  skillCursor_ = std::ranges::find(skills_, next) - skills_.begin();
}

void BattleCard::initExtraSkill(std::span<const int32_t> ids) {
  for (int32_t skillId : ids)
    if (auto skill = createSkill(skillId, *this)) addSkill(std::move(skill));
}

void BattleCard::initExtraAuraSkill(std::span<const int32_t> ids, int32_t tag) {
  if (skills_.size() >= kMostSkills) return;
  for (int32_t skillId : ids)
    if (auto skill = createSkill(skillId, *this)) {
      skill->auraTag = tag;
      skill->copyable = false;
      addSkill(std::move(skill));
    }
}

void BattleCard::removeExtraAuraSkills() {
  removeSkills([](const PrototypeSkill& skill) { return skill.auraTag > 0; });
}

void BattleCard::removeExtraAuraSkills(int32_t tag) {
  removeSkills([&](const PrototypeSkill& skill) { return skill.auraTag == tag; });
}

/// Adds the skill with one of its values replaced. If it has no such value, adds nothing and
/// returns null.
PrototypeSkill* BattleCard::lendSkill(int32_t skillId, int32_t value, int32_t index) {
  auto made = createSkill(skillId, *this);
  if (!made) return nullptr;
  if (made->replaceValue(index, value)) return addSkill(std::move(made));
  made->left();
  return nullptr;
}

void BattleCard::addStrategySkill(int32_t skillId, int32_t value, int32_t index) {
  if (PrototypeSkill* skill = lendSkill(skillId, value, index)) skill->strategySkill = true;
}

void BattleCard::removeStrategySkills() {
  removeSkills([](const PrototypeSkill& skill) { return skill.strategySkill; });
}

void BattleCard::triggerAttackEffectAura(BattleCard* target, int32_t value, int32_t skillId,
                                         int32_t skillValue, int32_t index) {
  auto made = onceSkills_.size() < kMostSkills ? createSkill(skillId, *this) : nullptr;
  if (!made) return;
  made->replaceValue(index - 1, skillValue);
  PrototypeSkill* skill = logic().keepSkill(std::move(made));
  onceSkills_.push_back(skill);
  if (skill->isActiveSkill()) return;
  auto* passive = static_cast<PassiveSkill*>(skill);
  wake(passive, target);
  passive->triggerValue = value;
  passive->triggerValues.push_back(value);
}

void BattleCard::removeOnceSkills() {
  for (PrototypeSkill* skill : onceSkills_) logic().dropSkill(skill);
  onceSkills_.clear();
}

PrototypeSkill* BattleCard::chooseMagicSkill(bool withConditions) const {
  SmallList<PrototypeSkill*> candidates;
  for (PrototypeSkill* skill : skills_)
    if (skill->canBeCopied() && skill->hasSkillCondition() == withConditions &&
        skill->checkSkillConditionWithoutEffect())
      candidates.push_back(skill);
  return candidates.empty() ? nullptr : candidates[logic().rollIndex(candidates.size())];
}

}  // namespace kelvara
