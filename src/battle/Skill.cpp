#include "battle/Skill.h"

#include <utility>

#include "battle/SkillConditions.h"

namespace kelvara {

bool PrototypeSkill::checkSuccess(int32_t code) {
  if (code <= 100) return chance(code);
  if (code < 200) return turnCounter > code - 100;
  // The count starts with the battle.
  if (turnCounter >= NeverActed) turnCounter -= NeverActed - 1;
  if (code < 300) return turnCounter > code - 200;
  delayPassed_ |= turnCounter > code - 300;
  return delayPassed_;
}

bool PrototypeSkill::meetsConditions(CardList& recorded) {
  conditionStars = 0;
  for (SkillCondition condition : config->conditions) {
    const int32_t result = checkCondition(condition, *owner, recorded);
    if (result == -1) return false;
    conditionStars += condition.conditionStars;
    if (result == 1) break;
  }
  return true;
}

bool PrototypeSkill::checkSkillCondition() {
  CardList recorded;
  if (!meetsConditions(recorded)) return false;
  if (!recorded.empty()) {
    recorded.remove(owner);
    post(event::ConditionMet, owner, recorded);
  }
  turnCounter = 0;
  return true;
}

bool PrototypeSkill::checkSkillConditionWithoutEffect() {
  CardList recorded;
  return meetsConditions(recorded);
}

void PrototypeSkill::playSkillNameEffect() const {
  if (!config->nameEffect.empty()) post(event::SkillName, nullptr, owner, config->id);
}

bool PrototypeSkill::isNormalShieldDodgeSkill() const {
  const int32_t type = kind->type;
  return type == 200 || type == 203 || type == 206 || type == 207;
}

bool PrototypeSkill::isMagicShieldDodgeSkill() const {
  const int32_t type = kind->type;
  return type == 230 || type == 231 || type == 233 || type == 240 || type == 241 || type == 331;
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
  if (triggerValues.empty()) return none;
  const int32_t oldest = triggerValues.front();
  triggerValues.erase(triggerValues.begin());
  return oldest;
}

int32_t PassiveSkill::takeNewest(int32_t none) {
  if (triggerValues.empty()) return none;
  const int32_t newest = triggerValues.back();
  triggerValues.pop_back();
  return newest;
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

void PassiveSkillAura::left() {
  own().auraRemove(this);
  own().attackEffectAuraRemove(this);
}

}  // namespace kelvara
