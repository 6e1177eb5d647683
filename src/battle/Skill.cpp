#include "battle/Skill.h"

#include "battle/SkillConditions.h"

namespace kelvara {

bool PrototypeSkill::checkSuccess(int32_t code) {
  if (code <= 100) return chance(code);
  if (code < 200) return turnCounter > code - 100;
  // For codes from 200 on, the turns before the skill first acts count, too.
  if (turnCounter >= NeverActed) turnCounter -= NeverActed - 1;
  if (code < 300) return turnCounter > code - 200;
  delayPassed_ |= turnCounter > code - 300;
  return delayPassed_;
}

bool PrototypeSkill::checkSkillCondition() {
  auto [met, recorded, stars] = checkConditions(config->conditions, *owner);
  conditionStars = stars;
  if (!met) return false;
  if (!recorded.empty()) {
    recorded.remove(owner);
    post(event::ConditionMet, owner, recorded);
  }
  clearTurnCount();
  return true;
}

bool PrototypeSkill::beginCast() {
  if (!checkSkillCondition()) return false;
  playSkillNameEffect();
  return true;
}

bool PrototypeSkill::beginCast(int32_t type, const CardList& targets) {
  if (targets.empty() || !beginCast()) return false;
  announce(type, owner, targets);
  return true;
}

bool PrototypeSkill::checkSkillConditionWithoutEffect() const {
  return checkConditions(config->conditions, *owner).met;
}

void PrototypeSkill::playSkillNameEffect() const {
  if (!config->nameEffect.empty()) post(event::SkillName, nullptr, owner, config->id);
}

bool PrototypeSkill::replaceValue(int32_t index, int32_t value) {
  if (index < 0 || index >= std::ssize(values)) return false;
  values[index] = value;
  return true;
}

bool PrototypeSkill::canBeCopied() const {
  return isMagicSkill() && copyable && !strategySkill && !summon && kind->type != CopySkillType &&
         kind->type != StealthType;
}

std::unique_ptr<PrototypeSkill> PrototypeSkill::makeOneCast(int32_t skillId) const {
  auto skill = createSkill(skillId, *owner);
  if (!skill) return nullptr;
  if (!skill->isActiveSkill()) {
    skill->left();
    return nullptr;
  }
  skill->turnCounter = Rested;
  return skill;
}

int32_t PassiveSkill::takeOldest(int32_t none) {
  return triggerValues.empty() ? none : triggerValues.takeFront();
}

int32_t PassiveSkill::takeNewest(int32_t none) {
  return triggerValues.empty() ? none : triggerValues.takeBack();
}

void PassiveSkill::castOnce(int32_t skillId) const {
  const auto skill = makeOneCast(skillId);
  if (!skill) return;
  playSkillNameEffect();
  skill->exec();
}

void PassiveSkillAura::onTrigger(BattleCard*) {
  targets.clear();
  onField_ = owner->state == BattleCard::OnField;
}

}  // namespace kelvara
