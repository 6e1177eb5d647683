#include "screens/battle/effects/GameEffectManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "battle/GameEvent.h"
#include "engine/Action.h"
#include "engine/Textures.h"
#include "screens/battle/effects/PlainEffects.h"
#include "screens/battle/effects/StagedEffects.h"
#include "ui/kit/SoundManager.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

using enum PlainEffect;

// --- What is built on a target

using Build = GameEffect* (*)(Node*, int32_t value);

template <PlainEffect kEffect>
GameEffect* plain(Node* target, int32_t) {
  return createEffect(kEffect, target);
}

template <PlainEffect kOnUpper, PlainEffect kOnLower>
GameEffect* bySide(Node* target, int32_t) {
  constexpr float kBetweenTheRows = 500;
  return createEffect(target->position().y > kBetweenTheRows ? kOnUpper : kOnLower, target);
}

template <class Effect>
GameEffect* staged(Node* target, int32_t value) {
  if constexpr (std::is_constructible_v<Effect, Node*, int32_t>)
    return GameEffect::create<Effect>(target, value);
  else
    return GameEffect::create<Effect>(target);
}

// --- How long the battle waits. Seconds are those at a speed ratio of 1.

constexpr float kUsualWait = 0.75f, kCooperationWait = 1.66f;

/// What an event adds to the usual wait.
struct Wait {
  float closing = 0;    // once, when there is a target
  float each = 0;       // for every target
  float eachFixed = 0;  // the same, whatever the speed
};
constexpr Wait closing(float seconds) { return {.closing = seconds}; }
constexpr Wait each(float seconds) { return {.each = seconds}; }
constexpr Wait kCast{.eachFixed = 1.2f};

// --- The events

enum Trait {
  kStrike = 1 << 0,             // the acting card swings instead of rising
  kCooperation = 1 << 1,        // the acting card swells, and its targets fly to it
  kAbove = 1 << 2,              // too large to lie between the cards
  kNoRefresh = 1 << 3,          // the target's numbers stay as they are
  kRefreshAtEnd = 1 << 4,       // the same, unless the value is negative
  kPlainWithoutValue = 1 << 5,  // for a value of -1: no closing wait, and no `kAbove`
};

struct Play {
  int32_t type = 0;
  Build build = nullptr;
  const char* sound = nullptr;
  Wait wait = {};
  int traits = 0;

  bool has(Trait trait) const { return (traits & trait) != 0; }
};

// Types written as numbers have no name in the engine: only the table of skills uses them.
constexpr Play kPlays[] = {
    {event::CardHitsPlayer, staged<GameEffectNormalAttack>, "PhyAtt", {}, kStrike},
    {event::Pierce, plain<GameEffectSkillDoubleAttack>, "PierceWall"},
    {event::PlayerHealed, plain<GameEffectRepairPlayer>, "Heal"},
    {event::StrategyCastRare, staged<GameEffectStrategyNew>, {}, each(3)},
    {event::StrategyCastFine, staged<GameEffectStrategyNew>, {}, each(3)},
    {event::StrategyCastPlain, staged<GameEffectStrategyNew>, {}, each(3)},
    {event::WallAttack, plain<GameEffectSkillAttackPlayer>, "RockFall"},
    {event::CardHitsCard, staged<GameEffectNormalAttack>, "PhyAtt", closing(0.5f), kStrike},
    {event::CardDamaged, plain<GameEffectNone>},
    {event::Refresh, plain<GameEffectDelay>},
    {event::CardMoved, plain<GameEffectDelay>},
    {event::SingleDamage, plain<GameEffectSkillSingleDamage>, "Lighting"},
    {event::MultiDamage, plain<GameEffectSkillSingleDamage>, "Lighting"},
    {event::Stun, plain<GameEffectStun>, "Stun"},
    {event::NoAttack, plain<GameEffectNoAttack>, "NoAttack"},
    {event::NoMagic, plain<GameEffectNoMagic>, "NoMagic"},
    {event::AttackUp, plain<GameEffectSkillAttackUp>, "AttackUp", closing(0.4f)},
    {event::AttackDown, plain<GameEffectSkillAttackDown>, "Weaken"},
    {25, plain<GameEffectSkillDoubleAttack>},
    {event::Heal, plain<GameEffectSkillHeal>, "Heal"},
    {event::Revive, plain<GameEffectSkillRevive>, "Revive"},
    {event::NormalDamageReduced, plain<GameEffectReduceNormalDamage>, "PhyShield"},
    {29, plain<GameEffectSkillCover>},
    {event::DivineDamage, plain<GameEffectSkillShot>, "Shot"},
    {event::Drain, plain<GameEffectSkillDrainHP>, "DrainHP"},
    {32, plain<GameEffectSkillAlienate>},
    {event::Ward, plain<GameEffectSkillAntiAffliction>, "AntiAffliction"},
    {35, plain<GameEffectSkillMagicDodge>, "MagicDodge"},
    {event::MagicDamageReduced, plain<GameEffectSkillReduceMagicDamage>, "MagicShield"},
    {event::Reflect, plain<GameEffectSkillReflect>, "MirrorShield"},
    {39, plain<GameEffectSkillWall>},
    {40, plain<GameEffectSkillReduceNormalDamageLimit>, "PhyShield"},
    {event::Fire, plain<GameEffectSkillBurn>, "Fire"},
    {event::Execute, plain<GameEffectSkillExcute>, "Excute"},
    {event::MaxHpUp, plain<GameEffectSkillHpUp>, "HpUp"},
    {event::Poison, plain<GameEffectSkillPoison>, "Poison"},
    {event::Recover, plain<GameEffectSkillRecover>, "Recover"},
    {46, plain<GameEffectSkillStone>, "RockFall"},
    {event::Splash,
     staged<GameEffectSkillSplashAttack>,
     {},
     closing(-0.5f),
     kStrike | kPlainWithoutValue},
    {event::AttackChanged, plain<GameEffectSkillAttackUp2>, "AttackUp2", closing(0.6f)},
    {event::RevengeReflect, plain<GameEffectSkillNormalReflect>, "PhyReflect"},
    {event::Absorb, plain<GameEffectSkillAbsorbNormal>, "DrainHP"},
    {51, plain<GameEffectSkillAbsorbMagic>, "DrainHP"},
    {event::Wound, plain<GameEffectSkillWound>, "Poison"},
    {event::Curse, plain<GameEffectSkillWound>, "Poison"},
    {event::DeathStrike, plain<GameEffectSkillBoom>, "Fire"},
    {event::WaitChanged, plain<GameEffectSkillCdChange>, {}, closing(-0.7f)},
    {event::ChainStart, plain<GameEffectChainLightingMother>, "Lighting", each(-0.35f), kAbove},
    {event::ChainLeft, plain<GameEffectChainLightingSon_L>, "Lighting", each(-0.45f), kAbove},
    {event::ChainRight, plain<GameEffectChainLightingSon_R>, "Lighting", each(-0.45f), kAbove},
    {event::NoPassive, plain<GameEffectSkillNoPassive>, "NoPassive"},
    {event::SkillCopied, plain<GameEffectSkillCopySkill>, "DrainHP", closing(0.4f), kNoRefresh},
    {61, plain<GameEffectSkillStorm>, "AttackUp"},
    {event::ValuesCopied, plain<GameEffectSkillCopyAttribute>, "DrainHP", closing(0.4f),
     kNoRefresh},
    {63, plain<GameEffectSkillInferno>, "Fire"},
    {64, plain<GameEffectSkillCleave>, "Excute", closing(1)},
    {65, bySide<GameEffectSkillAsura, GameEffectSkillAsura_reverse>, "Excute", closing(0.7f),
     kAbove},
    {event::Combo, staged<GameEffectSkillCombo>, "Excute", closing(1.5f), kRefreshAtEnd},
    {67, staged<GameEffectSkillSkeleton>, "Excute", closing(1.7f), kAbove},
    {event::Shield, plain<GameEffectSkillAddShield>, "PhyShield", closing(0.4f)},
    {event::ChainHop, staged<GameEffectBoomerang>, "PhyShield", closing(0.5f),
     kAbove | kPlainWithoutValue},
    {event::DeathPowerup, plain<GameEffectSkillReap>, "DrainHP"},
    {71, bySide<GameEffectSkillBola, GameEffectSkillBola_reverse>, "Excute", closing(0.3f), kAbove},
    {event::Sacrifice, plain<GameEffectSkillSacrifice>, "AttackUp2", closing(0.4f)},
    {event::SacrificeGift, plain<GameEffectSkillSacrifice2>, "AttackUp2", closing(0.6f)},
    {event::PsychicDamage, plain<GameEffectSkillPsycicDamage>, "Lighting"},
    {100, plain<GameEffectStaticAlienate>},
    {101, plain<GameEffectStaticCounter>, "AttackUp"},
    {102, plain<GameEffectStaticCoverLink>},
    {103, plain<GameEffectStaticDodge>, "PhyDodge"},
    {104, plain<GameEffectStaticDoubleAttack>, "AttackUp"},
    {105, plain<GameEffectStaticExcute>},
    {106, plain<GameEffectStaticMagicDodge>, "MagicDodge"},
    {111, plain<GameEffectStaticSendBack>, "SendBack"},
    {112, plain<GameEffectStaticSplashAttack>, "AttackUp"},
    {115, plain<GameEffectStaticRevive>, "Revive", each(0.05f)},
    {116, plain<GameEffectStaticRecover>},
    {117, plain<GameEffectStaticRecoverAll>},
    {118, plain<GameEffectStaticCover>, "AttackUp"},
    {119, plain<GameEffectStaticResist>, "MagicDodge"},
    {120, plain<GameEffectStaticCdReduce>, "AttackUp"},
    {121, plain<GameEffectStaticCdIncrease>, "SendBack"},
    {122, plain<GameEffectStaticCopyAttribute>, "AttackUp", {}, kNoRefresh},
    {123, plain<GameEffectStaticCopySkill>, "AttackUp", {}, kNoRefresh},
    {124, plain<GameEffectStaticFakeDie>, "Revive"},
    {125, plain<GameEffectStaticHelp>, "Revive"},
    {126, plain<GameEffectStaticChainLighting>, "AttackUp"},
    {127, plain<GameEffectStaticNoPassive>, "AttackUp"},
    {128, plain<GameEffectStaticErupt>, "AttackUp", {}, kNoRefresh},
    {129, plain<GameEffectStaticGuard>, "AttackUp", {}, kNoRefresh},
    {130, plain<GameEffectStaticTiming>, "AttackUp", {}, kNoRefresh},
    {131, plain<GameEffectStaticLucky>, "AttackUp", {}, kNoRefresh},
    {132, plain<GameEffectStaticDoom>, "AttackUp", {}, kNoRefresh},
    {133, plain<GameEffectStaticSneak>, "AttackUp", {}, kNoRefresh},
    {134, plain<GameEffectStaticReap>, "AttackUp", {}, kNoRefresh},
    {event::ChainCast, plain<GameEffectStaticBoomerangCast>, {}, closing(-0.35f), kNoRefresh},
    {event::SkillName, staged<GameEffectSkillName>, {}, closing(-0.25f), kNoRefresh},
    {event::ConditionMet, nullptr, "CooperateEffect", {}, kCooperation},
    {301, plain<GameEffectCoopreteTextEffect>, "AttackUp", {}, kNoRefresh},
    {event::HealAllCast, plain<GameEffectSpecialFlower_1>, {}, closing(-0.4f), kNoRefresh},
    {event::HealAllTargets, plain<GameEffectSpecialFlower_2>, "Heal", closing(0.4f),
     kAbove | kNoRefresh},
    {500, plain<GameEffectCastEffect>, {}, kCast, kNoRefresh},
    {501, plain<GameEffectCastEffectOmbrane>, {}, kCast, kNoRefresh},
    {502, plain<GameEffectCastEffectPellith>, {}, kCast, kNoRefresh},
    {503, plain<GameEffectCastEffectFlower_2>, {}, each(2), kNoRefresh},
    {504, plain<GameEffectCastEffectTavisel>, {}, kCast, kNoRefresh},
    {505, plain<GameEffectCastEffectCorvane>, {}, kCast, kNoRefresh},
    {506, plain<GameEffectCastEffectRusmund>, {}, kCast, kNoRefresh},
    {507, plain<GameEffectCastEffectDravenne>, {}, kCast, kNoRefresh},
    {event::Unlucky, staged<GameEffectSkillDiceDoom>, {}, closing(2), kNoRefresh},
    {event::Lucky, staged<GameEffectSkillDiceLucky>, {}, closing(2), kNoRefresh},
    {event::BarrageCast, plain<GameEffectHolyDamageCast>},
    {event::Barrage, plain<GameEffectHolyDamageAttack>},
    {event::ReflectedOnSelf, plain<GameEffectPunchAttack>},
    {603, plain<GameEffectPunchHit>},
    {event::Conjured, staged<GameEffectSkillConjure>, "AttackUp2", closing(0.8f), kAbove},
    {event::ConjuredFromDead, staged<GameEffectSkillConjure2>, "AttackUp2", closing(0.8f), kAbove},
};
static_assert(std::ranges::is_sorted(kPlays, {}, &Play::type));

/// An empty row for a type that shows nothing.
Play playOf(int32_t type) {
  const Play* found = std::ranges::lower_bound(kPlays, type, {}, &Play::type);
  return found != std::end(kPlays) && found->type == type ? *found : Play{};
}

constexpr int32_t kPreloadedTypes[] = {0,  11, 12, 13, 14, 16, 17, 19, 20, 21, 23, 24, 25, 26, 27,
                                       28, 30, 31, 33, 36, 37, 40, 41, 42, 43, 44, 45, 46, 47, 48};
constexpr std::pair<const char*, int> kPreloadedIcons[] = {{"iconfire", 5},
                                                           {"iconPoison", 22},
                                                           {"iconstun", 17},
                                                           {"iconNoAttack", 10},
                                                           {"iconNoMagic", 5}};

/// While it lives, new textures take half the memory.
class CoarseTextures {
 public:
  CoarseTextures() { TextureCache::instance().setDefaultFormat(PixelFormat::Rgba4444); }
  ~CoarseTextures() { TextureCache::instance().setDefaultFormat(before_); }
  CoarseTextures(const CoarseTextures&) = delete;
  CoarseTextures& operator=(const CoarseTextures&) = delete;

 private:
  PixelFormat before_ = TextureCache::instance().defaultFormat();
};

/// Shows an effect over the card, but doesn't let it move or scale with the card. Null for a card
/// that has left the board.
template <class Effect>
GameEffect* showBeside(Node* card) {
  if (!card || !card->parent()) return nullptr;
  GameEffect* effect = GameEffect::create<Effect>(card);
  effect->refreshCard = false;
  effect->setPosition(card->position());
  effect->addAwayFromTarget(*card->parent(), 10);
  return effect;
}

/// Builds the effect of a row for its target, and adds it to `above` when that is given.
void show(const Play& row, Node& target, int32_t value, Node* above) {
  if (!row.build) return;
  GameEffect* effect = row.build(&target, value);
  effect->refreshCard = row.has(kRefreshAtEnd) ? value < 0 : !row.has(kNoRefresh);
  if (!above) return target.addChild(effect, 1);
  effect->setPosition(target.position());
  effect->setScale(0.5f);
  effect->addAwayFromTarget(*above, 1);
}

}  // namespace

int32_t GameEffectManager::lastType() { return std::rbegin(kPlays)->type; }

void GameEffectManager::playEffect(GameEffectData request) {
  if (isWaiting())
    effectQueue_.push_back(std::move(request));
  else
    play(request);
}

void GameEffectManager::playEffect(Node* node, std::span<Node* const> targets, int32_t type,
                                   int32_t value) {
  playEffect({node, {targets.begin(), targets.end()}, type, value});
}

void GameEffectManager::playEffect(CardSprite* card, std::span<CardSprite* const> targets,
                                   int32_t type, int32_t value) {
  playEffect({card, {targets.begin(), targets.end()}, type, value});
}

void GameEffectManager::exec(float dt) {
  if (!isWaiting()) return;
  waitTime_ -= dt;
  if (isWaiting()) return;
  waitTime_ = 0;
  if (effectQueue_.empty()) return;
  const GameEffectData next = std::move(effectQueue_.front());
  effectQueue_.pop_front();
  play(next);
}

void GameEffectManager::clear() {
  effectQueue_.clear();
  waitTime_ = 0;
}

float GameEffectManager::battleSpeedTimeAdjust(float seconds) { return paced(seconds); }

int GameEffectManager::battleSpeedFrameAdjust(int frames) {
  return static_cast<int>(paced(static_cast<float>(frames)));
}

void GameEffectManager::play(const GameEffectData& request) {
  const CoarseTextures textures;
  const auto& [node, targets, type, value] = request;
  const Play row = playOf(type);

  if (row.has(kStrike)) {
    playEffectActiveNormalAttack(node);
  } else if (row.has(kCooperation)) {
    playCooperateEffectCaster(node);
    if (node) waitTime_ += paced(kCooperationWait);
  } else if (type <= lastType()) {
    playEffectActive(node);
  }

  const bool inFull = value != -1 || !row.has(kPlainWithoutValue);
  float closingWait = 0;
  for (Node* target : targets) {
    if (!target) continue;
    if (row.has(kCooperation)) playCooperateEffectCoop(node, target);
    show(row, *target, value, inFull && row.has(kAbove) ? aboveEffectNode_ : nullptr);
    waitTime_ += paced(row.wait.each) + row.wait.eachFixed;
    if (inFull) closingWait = row.wait.closing;
    if (row.sound) SoundManager::instance().playSE(fmt::format("sound/{}.mp3", row.sound));
  }
  // Never 0: the queue moves on only when a wait runs out.
  waitTime_ = std::max(waitTime_ + paced(closingWait) + paced(kUsualWait), 0.001f);
}

void GameEffectManager::playEffectActive(Node* node) {
  if (node) node->addChild(GameEffect::create<GameEffectActive>(node));
}

void GameEffectManager::playEffectActiveNormalAttack(Node* node) {
  auto* card = dynamic_cast<CardSprite*>(node);
  if (!card) return;
  card->playAnimationEffect();
  showBeside<GameEffectNormalAttackCast>(card);
}

void GameEffectManager::playCooperateEffectCaster(Node* node) {
  showBeside<GameEffectCoopreteCasterEffectNew>(node);
}

GameEffect* GameEffectManager::playCooperateEffectCoop(Node* caster, Node* partner) {
  GameEffect* effect = caster ? showBeside<GameEffectCoopreteEffectNew>(partner) : nullptr;
  if (effect)
    effect->runAction(Sequence::create(Delay::create(paced(0.7f)),
                                       MoveTo::create(paced(0.5f), caster->position())));
  return effect;
}

void GameEffectManager::preLoadEffect(int32_t type) {
  if (std::ranges::count(kPreloadedTypes, type) == 0) return;
  // The pictures of a drain can wait until its first play.
  playOf(type == event::Drain ? event::Heal : type).build(nullptr, -1);
}

void GameEffectManager::preLoadAllEffects() {
  if (std::exchange(effectsPreloaded_, true)) return;
  const CoarseTextures textures;
  for (const int32_t type : kPreloadedTypes) preLoadEffect(type);
  for (const auto& [name, frames] : kPreloadedIcons)
    createAnimationEffectByPlist(name, frames, 0.05f, true, false);
}

}  // namespace kelvara
