#include "screens/battle/effects/PlainEffects.h"

#include "screens/battle/effects/EffectArt.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

namespace {

using enum PlainEffect;

/// What an effect does to its card.
enum class OnCard {
  Numbers,       // shows the new attack and HP
  Raise,         // the same, and keeps the card above its neighbours meanwhile
  PrepareTurns,  // shows the new wait
};

/// Keeps the default life of a `GameEffect`: one second, whatever the battle's speed.
constexpr float kOwnLife = 0;

struct Row {
  PlainEffect effect;
  float life;  // seconds at a speed ratio of 1; it cuts a longer animation short
  EffectArt art = {};
  OnCard onCard = OnCard::Numbers;
};

// clang-format off
constexpr Row kRows[] = {
    {GameEffectSkillAttackPlayer,            0.8f, sheet("lapidation", 8, 0.3f).scaled(2.5f)},
    {GameEffectSkillSingleDamage,            0.6f, sheet("Lighting", 7, 0.1f).scaled(3)},
    {GameEffectStun,                         0.7f, sheet("Stun", 12, 0.05f).scaled(2.5f)},
    {GameEffectNoAttack,                     0.6f, sheet("NoAttack", 9, 0.06f).scaled(2.67f).at({10, 10})},
    {GameEffectNoMagic,                      1.2f, sheet("NoMagic", 24, 0.04f).scaled(2.67f)},
    {GameEffectSkillAttackUp,                1.3f, sheet("AttackUp", 26, 0.05f).scaled(3.6f).at({0, 20})},
    {GameEffectSkillAttackDown,              1.2f, sheet("Weaken", 24, 0.05f).scaled(3.6f)},
    {GameEffectSkillDoubleAttack,            0.7f, sheet("DoubleAttack", 11, 0.06f).scaled(2)},
    {GameEffectSkillHeal,                    1,    sheet("Heal", 20, 0.04f).scaled(2.67f).at({-10, 5})},
    {GameEffectReduceNormalDamage,           0.9f, sheet("Shield", 18, 0.05f).scaled(2.67f)},
    {GameEffectSkillRevive,                  0.9f, sheet("Revive", 18, 0.05f).scaled(1.5f).at({0, 30}), OnCard::Raise},
    {GameEffectSkillCover,                   0.9f, files("Cover", 17, 0.05f).scaled(2)},
    {GameEffectSkillShot,                    1.2f, sheet("Shot", 24, 0.05f).scaled(3).at({130, 80})},
    {GameEffectSkillDrainHP,                 0.9f, sheet("DrainHp", 17, 0.05f).scaled(3)},
    {GameEffectSkillAlienate,                0.9f, sheet("Alienate", 17, 0.05f).scaled(4)},
    {GameEffectSkillAntiAffliction,          1.3f, sheet("AntiAffliction", 25, 0.05f).scaled(3)},
    {GameEffectSkillMagicDodge,              0.9f, files("MagicDodge", 17, 0.05f).scaled(4)},
    {GameEffectSkillReduceMagicDamage,       0.9f, sheet("MagicShield", 18, 0.04f).scaled(3)},
    {GameEffectSkillReflect,                 0.9f, sheet("MirrorShield", 17, 0.05f).scaled(3)},
    {GameEffectSkillWall,                    1.4f, files("Wall", 35, 0.04f).scaled(4)},
    {GameEffectSkillReduceNormalDamageLimit, 0.9f, sheet("Shields", 17, 0.05f).scaled(4)},
    {GameEffectSkillBurn,                    0.7f, sheet("Burn", 12, 0.05f).scaled(2)},
    {GameEffectSkillExcute,                  0.8f, sheet("Execute", 16, 0.04f).scaled(3.5f)},
    {GameEffectSkillHpUp,                    1.3f, sheet("HpUp", 25, 0.05f).scaled(2.67f).at({15, 0})},
    {GameEffectSkillPoison,                  0.5f, sheet("Poison", 10, 0.05f).scaled(3).at({10, 10})},
    {GameEffectSkillRecover,                 1.3f, sheet("Recover", 26, 0.05f).scaled(2.67f)},
    {GameEffectSkillStone,                   0.7f, sheet("Stone", 8, 0.08f).scaled(2.67f)},
    {GameEffectSkillAttackUp2,               1.6f, sheet("AttackUp2", 32, 0.05f).scaled(3.2f).at({0, 20})},
    {GameEffectSkillNormalReflect,           0.8f, sheet("NormalReflect", 16, 0.05f).scaled(2)},
    {GameEffectSkillAbsorbNormal,            0.7f, sheet("ADTA", 12, 0.05f).scaled(2)},
    {GameEffectSkillAbsorbMagic,             0.7f, sheet("MDTA", 12, 0.05f).scaled(2)},
    {GameEffectSkillWound,                   1,    sheet("HPSDot", 20, 0.05f).scaled(2)},
    {GameEffectSkillCurse,                   0.7f, sheet("curse", 14, 0.05f).scaled(2)},
    {GameEffectSkillBoom,                    0.9f, sheet("boom", 6, 0.15f).scaled(2)},
    {GameEffectStaticBoomerangCast,          0.4f, sheet("skl_bmr_1", 4, 0.1f).scaled(2)},
    {GameEffectChainLightingMother,          0.9f, sheet("skl_fls_1", 18, 0.05f).scaled(2).at({0, 222}).looping()},
    {GameEffectChainLightingSon_L,           0.8f, sheet("skl_fls_2", 16, 0.05f).scaled(2).at({62, -2})},
    {GameEffectChainLightingSon_R,           0.8f, sheet("skl_fls_2", 16, 0.05f).scaled(2).at({-62, -2}).mirroredX()},
    {GameEffectSkillNoPassive,               1.5f, sheet("NoSkill", 30, 0.04f).scaled(2.67f)},
    {GameEffectSkillCopySkill,               1.2f, sheet("skl_lkn", 12, 0.1f).scaled(2.67f)},
    {GameEffectSkillStorm,                   0.8f, sheet("skl_stm", 16, 0.05f).scaled(2.67f)},
    {GameEffectSkillCopyAttribute,           1.2f, sheet("skl_lknBlu", 12, 0.1f).scaled(2.67f)},
    {GameEffectSkillInferno,                 0.9f, sheet("skl_firPlr", 18, 0.05f).scaled(2.67f).at({10, 25})},
    {GameEffectSkillCleave,                  1.7f, sheet("skl_cleave", 14, 0.12f).scaled(2.67f).at({50, 0})},
    {GameEffectSkillAsura,                   1.4f, sheet("skl_asura", 19, 0.07f).scaled(2.67f).at({0, -100})},
    {GameEffectSkillAsura_reverse,           1.4f, sheet("skl_asura", 19, 0.07f).scaled(2.67f).at({0, 100}).mirroredY()},
    {GameEffectSkillAddShield,               1.1f, sheet("skl_shield_1", 11, 0.1f).scaled(2.67f)},
    {GameEffectSkillReap,                    1,    sheet("skl_reap", 19, 0.05f).scaled(2.67f).at({0, 100})},
    {GameEffectSkillBola,                    1.1f, sheet("skl_bola", 11, 0.1f).scaled(2.67f).at({0, -100})},
    {GameEffectSkillBola_reverse,            1.1f, sheet("skl_bola", 11, 0.1f).scaled(2.67f).at({0, 100}).mirroredY()},
    {GameEffectSkillSacrifice,               1.4f, sheet("sacrifice", 34, 0.04f).scaled(5.34f)},
    {GameEffectSkillSacrifice2,              1.3f, sheet("sacrifice2", 32, 0.04f).scaled(5.34f).at({0, 50})},
    {GameEffectSkillPsycicDamage,            0.6f, sheet("Psychic", 7, 0.1f).scaled(3)},
    {GameEffectRepairPlayer,                 1,    sheet("Heal", 20, 0.04f).scaled(1.5f, 1).at({60, 10})},
    {GameEffectHolyDamageCast,               1.3f, sheet("holylight_cast", 13, 0.1f).scaled(2.5f)},
    {GameEffectHolyDamageAttack,             1,    sheet("holylight_attack", 10, 0.1f).scaled(2.5f)},
    {GameEffectPunchAttack,                  0.6f, sheet("punch_attack", 6, 0.1f).scaled(2.5f)},
    {GameEffectPunchHit,                     1.1f, sheet("punch_hit", 11, 0.1f).scaled(2.5f).at({0, 50})},

    {GameEffectStaticAlienate,               1,    mark("Alienate")},
    {GameEffectStaticCounter,                1,    mark("Counter")},
    {GameEffectStaticCoverLink,              1,    mark("CoverLink")},
    {GameEffectStaticDodge,                  1,    mark("Dodge")},
    {GameEffectStaticDoubleAttack,           1,    mark("DoubleAttack")},
    {GameEffectStaticExcute,                 1,    mark("Execute")},
    {GameEffectStaticMagicDodge,             1,    mark("MagicDodge")},
    {GameEffectStaticSendBack,               1,    mark("SendBack")},
    {GameEffectStaticSplashAttack,           1,    mark("SplashAttack")},
    {GameEffectStaticRevive,                 1,    mark("Revive")},
    {GameEffectStaticRecover,                1,    mark("Recover")},
    {GameEffectStaticRecoverAll,             1,    mark("RecoverAll")},
    {GameEffectStaticCover,                  1,    mark("Cover")},
    {GameEffectStaticResist,                 1,    mark("skl_rst")},
    {GameEffectStaticCdReduce,               1,    mark("skl_speed"), OnCard::PrepareTurns},
    {GameEffectStaticCdIncrease,             1,    mark("skl_stroll"), OnCard::PrepareTurns},
    {GameEffectStaticCopyAttribute,          1,    mark("skl_likeness")},
    {GameEffectStaticCopySkill,              1,    mark("skl_copy")},
    {GameEffectStaticFakeDie,                1,    mark("skl_feigndeath")},
    {GameEffectStaticHelp,                   1,    mark("skl_shield")},
    {GameEffectStaticChainLighting,          1,    mark("skl_interlink")},
    {GameEffectStaticNoPassive,              1,    mark("skl_seal")},
    {GameEffectStaticErupt,                  1,    mark("Erupt")},
    {GameEffectStaticGuard,                  1,    mark("Guard")},
    {GameEffectStaticTiming,                 1,    mark("Timing")},
    {GameEffectStaticLucky,                  1,    mark("Lucky")},
    {GameEffectStaticDoom,                   1,    mark("Doom")},
    {GameEffectStaticSneak,                  1,    mark("Sneak")},
    {GameEffectStaticReap,                   1,    mark("Reap")},

    {GameEffectSkillCdChange,                1.6f, {}, OnCard::PrepareTurns},
    {GameEffectNone,                         0.001f},
    {GameEffectDelay,                        0.5f},
    {GameEffectMiss,                         kOwnLife},
    {GameEffectFire,                         kOwnLife},
    {GameEffectSkillCounter,                 kOwnLife},
    {GameEffectSkillPoisonBlade,             kOwnLife},
    {GameEffectStrategyRare0,                kOwnLife},
    {GameEffectStrategyRare1,                kOwnLife},
    {GameEffectStrategyRare2,                kOwnLife},
    {GameEffectCoopreteTextEffect,           kOwnLife},
    {GameEffectCoopreteCasterEffect,         kOwnLife},
    {GameEffectCoopreteEffect,               kOwnLife},
    {GameEffectSpecialFlower_1,              kOwnLife},
    {GameEffectSpecialFlower_2,              kOwnLife},
    {GameEffectCastEffect,                   kOwnLife},
    {GameEffectCastEffectOmbrane,            kOwnLife},
    {GameEffectCastEffectPellith,            kOwnLife},
    {GameEffectCastEffectFlower_2,           kOwnLife},
    {GameEffectCastEffectTavisel,            kOwnLife},
    {GameEffectCastEffectCorvane,            kOwnLife},
    {GameEffectCastEffectRusmund,            kOwnLife},
    {GameEffectCastEffectDravenne,           kOwnLife},
};
// clang-format on

constexpr bool isInOrderOfTheNames() {
  for (size_t i = 0; i < std::size(kRows); ++i)
    if (static_cast<size_t>(kRows[i].effect) != i) return false;
  return true;
}
static_assert(isInOrderOfTheNames());

class EffectOfRow : public GameEffect {
 public:
  EffectOfRow(Node* target, const Row* row) : GameEffect(target), onCard_(row->onCard) {
    if (row->life != kOwnLife) setLifeTime(row->life);
    row->art.showOn(*this);
    if (onCard_ == OnCard::Raise && target) target->setZ(2);
  }

  void onExit() override {
    if (onCard_ == OnCard::Raise && parent()) parent()->setZ(0);
    GameEffect::onExit();
  }

 private:
  void execFirstTime() override {
    if (onCard_ != OnCard::PrepareTurns)
      GameEffect::execFirstTime();
    else if (CardSprite* card = cardToRefresh())
      card->updatePrepareTurns();
  }

  OnCard onCard_;
};

}  // namespace

GameEffect* createEffect(PlainEffect effect, Node* target) {
  return GameEffect::create<EffectOfRow>(target, &kRows[static_cast<size_t>(effect)]);
}

}  // namespace kelvara
