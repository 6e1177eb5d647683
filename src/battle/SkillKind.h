#pragma once

#include <cstdint>
#include <memory>
#include <span>

namespace kelvara {

class BattleCard;
class PrototypeSkill;

/// The moments at which passive skills wake. Most kinds have one, a few have several. The skill is
/// passed the card that caused the moment; `triggerValue` holds the points in question.
namespace trigger {
enum Moment : uint32_t {
  None = 0,
  // A card attacks the owner.
  BeforeHit = 1 << 1,    // may avoid the hit; value: the attacker's attack
  GuardHit = 1 << 2,     // may change the points; acts at once
  Hit = 1 << 3,          // the points are about to be taken
  HitShielded = 1 << 4,  // the shield took it all
  // The owner attacks.
  HasHitCard = 1 << 5,     // the value is set after the trigger, here and in the next
  HasAttacked = 1 << 6,    // any card, unless it dodged
  AttackOver = 1 << 7,     // the attack of the turn was made
  AttackInstead = 1 << 8,  // acts instead of the attack
  // Magic is cast on the owner.
  BeforeMagic = 1 << 9,        // with damage: may stop it
  BeforeSpell = 1 << 10,       // without damage: the last ward triggered decides
  BeforeMildSpell = 1 << 11,   // the same, but some spells ignore it
  GuardMagic = 1 << 12,        // may change the points, even under no-passive
  MagicHit = 1 << 13,          // the points are about to be taken
  GuardDivine = 1 << 14,       // divine or percentage damage, even under no-passive
  BeforeAffliction = 1 << 15,  // may keep an affliction away, even under no-passive
  // The owner casts.
  RaiseMagic = 1 << 16,     // leaves the percentage to add as its value
  HasDealtMagic = 1 << 17,  // value: the points taken
  // The owner comes, stays, goes.
  FieldChanged = 1 << 18,  // it entered or left the field, even under no-passive
  LethalHit = 1 << 19,
  Died = 1 << 20,
  SkillsOver = 1 << 21,  // the skill phase of its turn ended
  // Others. Both wake the skill even under no-passive.
  SomeoneDied = 1 << 22,
  // May take damage meant for the owner's player. No card is passed; the value is set afterwards.
  PlayerHit = 1 << 23,
};
}  // namespace trigger

/// What a passive avoids or reduces. Some skills hit cards with such a passive harder.
enum class Defence : uint8_t { None, Hits, Magic };

/// What the game calls a prototype: one row for each kind of skill.
struct SkillKind {
  int32_t type = 0;  // below 200 an active skill
  bool magic = false;
  uint32_t trigger = trigger::None;
  Defence defence = Defence::None;
  int32_t sortOrder = 0;  // its place among the card's skills, smallest first
  uint32_t least = 0;     // it doesn't act with fewer values
  std::unique_ptr<PrototypeSkill> (*make)() = nullptr;
};

/// Types that other rules refer to.
enum SkillType : int32_t {
  CopySkillType = 65,
  StealthType = 77,
  FirstPassiveType = 200,
  DodgeType = 203,
  CoverType = 220,
  CoverLinkType = 221,
  AuraAttackUpType = 300,
  AuraHpUpType = 301,
  FakeDieType = 338,
  PercentDefenceType = 340,
  CountryConditionType = 500,
  SexConditionType = 501,
  WildcardType = 502,
};

// The kinds by family, each table at the end of its file in skills/.
using SkillKinds = std::span<const SkillKind>;
extern const SkillKinds kDamageSkills, kControlSkills, kPowerUpSkills, kHealSkills, kChainSkills,
    kCriticalSkills, kGiftSkills, kRepeatSkills, kConjureSkills;
extern const SkillKinds kGuardPassives, kAvoidPassives, kReactionPassives, kFollowUpPassives,
    kAttackPassives, kAuras, kResponsePassives, kDeathPassives, kRepeatPassives, kMarkerPassives;

/// Null for an unknown type.
const SkillKind* findSkillKind(int32_t type);

/// The skill of that id for the card; null when the id or its kind is unknown.
std::unique_ptr<PrototypeSkill> createSkill(int32_t id, BattleCard& owner);

}  // namespace kelvara
