#include "battle/SkillKind.h"

#include <fmt/format.h>

#include <array>
#include <stdexcept>
#include <utility>

#include "battle/Skill.h"
#include "config/Tables.h"

namespace kelvara {

namespace {

constexpr int32_t kMostTypes = 512;

/// Whether skills that copy others may take this one.
bool isCopyable(int32_t skill) { return skill < 8000 || skill > 8999; }

}  // namespace

const SkillKind* findSkillKind(int32_t type) {
  static const auto table = [] {
    std::array<const SkillKind*, kMostTypes> rows{};
    for (const SkillKinds family :
         {kDamageSkills, kControlSkills, kPowerUpSkills, kHealSkills, kChainSkills, kCriticalSkills,
          kGiftSkills, kRepeatSkills, kConjureSkills, kGuardPassives, kAvoidPassives,
          kReactionPassives, kFollowUpPassives, kAttackPassives, kAuras, kResponsePassives,
          kDeathPassives, kRepeatPassives, kMarkerPassives})
      for (const SkillKind& row : family)
        if (std::exchange(rows.at(row.type), &row))
          throw std::logic_error(fmt::format("two skills have the type {}", row.type));
    return rows;
  }();
  return type >= 0 && type < kMostTypes ? table[type] : nullptr;
}

std::unique_ptr<PrototypeSkill> createSkill(int32_t id, BattleCard& owner) {
  const SkillConfig* config = tables().getSkillConfig(id);
  const SkillKind* kind = config ? findSkillKind(config->prototype) : nullptr;
  if (!kind) return nullptr;
  auto skill = kind->make();
  skill->kind = kind;
  skill->config = config;
  skill->owner = &owner;
  for (int32_t value : config->values) skill->values.push_back(value);
  skill->summon = config->summon;
  skill->copyable = isCopyable(id);
  skill->joined();
  return skill;
}

}  // namespace kelvara
