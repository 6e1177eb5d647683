#include "screens/battle/effects/StagedEffects.h"

#include <fmt/format.h>

#include "battle/BattleCard.h"
#include "battle/BattlePlayer.h"
#include "config/Tables.h"
#include "config/TextStrings.h"
#include "engine/Action.h"
#include "engine/FontLabel.h"
#include "screens/battle/effects/EffectArt.h"
#include "ui/kit/SoundManager.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

/// The scale of a card that stands out.
constexpr float kSwollenScale = 0.45f;
/// Seconds from the start of a swing to its blow.
constexpr float kSwing = 0.4f;
/// Seconds of a fade too short to be seen, whatever the battle's speed.
constexpr float kAtOnce = 0.01f;

Action* pause(float seconds) { return Delay::create(paced(seconds)); }

template <class... Steps>
void run(Node* node, Steps*... steps) {
  if (node) node->runAction(Sequence::create(steps...));
}

/// Null when the file is missing.
Sprite* addPicture(Node& effect, std::string_view file, Point place, uint8_t opacity, int z = 0) {
  Sprite* picture = Sprite::create(file);
  if (!picture) return nullptr;
  picture->setPosition(place);
  picture->setOpacity(opacity);
  effect.addChild(picture, z);
  return picture;
}

/// Hides a conjured card, and returns the action that lets it appear after a second.
Action* appear(CardSprite& card, float scale) {
  card.setVisible(true);
  card.setOpacity(0);
  card.setScale(scale);
  return Sequence::create(pause(1), FadeIn::create(kAtOnce));
}

void rollDie(GameEffect& effect, const char* name, int32_t face) {
  constexpr Point kPlace{320, 480};
  constexpr float kRoll = 1.6f;
  effect.setLifeTime(2.6f);
  run(sheet(name, 16, 0.1f).at(kPlace).showOn(effect), pause(kRoll), FadeOut::create(paced(0.01f)));
  if (face < 1 || face > 6) return;
  run(addPicture(effect, fmt::format("Effect/Dice/{}Num_{:02}.png", name, face), kPlace, 0),
      pause(kRoll), FadeIn::create(paced(0.01f)));
}

constexpr Point kStrategyStage{320, 500};
/// Seconds until the strategy's lights have reached the stage.
constexpr float kStrategyArrival = 1.4f;

}  // namespace

// --- The acting card, blows and death

GameEffectActive::GameEffectActive(Node* target) : GameEffect(target) {
  setLifeTime(0.5f);
  if (card()) card()->setCardActiveState(true);
}

void GameEffectActive::onExit() {
  if (card()) card()->setCardActiveState(false);
  GameEffect::onExit();
}

GameEffectCardDie::GameEffectCardDie(Node* target) : GameEffect(target) {
  setLifeTime(0.5f);
  run(target, FadeOut::create(0.5f));
}

GameEffectNormalAttack::GameEffectNormalAttack(Node* target) : GameEffect(target) {
  setLifeTime(0.7f);
  scheduleOnce(&GameEffectNormalAttack::startEffect, paced(kSwing));
}

void GameEffectNormalAttack::startEffect(float) {
  sheet("normaldamage", 4, 0.05f).scaled(2.67f).showOn(*this);
  if (CardSprite* card = cardToRefresh()) {
    card->updateCardValues(false, true);
    SoundManager::instance().playSE("sound/NormalDamage.mp3");
  }
}

GameEffectNormalAttackCast::GameEffectNormalAttackCast(Node* target) : GameEffect(target) {
  setLifeTime(0.7f);
  scheduleOnce(&GameEffectNormalAttackCast::startEffect, paced(kSwing));
}

void GameEffectNormalAttackCast::startEffect(float) {
  const BattleCard* attacker = card() ? card()->battleCard() : nullptr;
  const bool downwards = attacker && !attacker->owner->isPlayerDown();
  sheet("NormalAttack", 4, 0.05f).mirroredY(downwards).showOn(*this);
}

GameEffectSkillSplashAttack::GameEffectSkillSplashAttack(Node* target, int32_t kind)
    : GameEffect(target), main_(kind != -1) {
  scheduleOnce(&GameEffectSkillSplashAttack::startEffect, paced(kSwing));
}

void GameEffectSkillSplashAttack::startEffect(float) {
  const EffectArt art = main_ ? sheet("SplashMain", 12, 0.05f) : sheet("SplashSide", 11, 0.05f);
  setLifeTime(static_cast<float>(art.frames) * art.delay);
  art.scaled(2.67f).showOn(*this);
  if (main_) SoundManager::instance().playSE("sound/Splash.mp3");
  if (CardSprite* card = cardToRefresh()) card->updateCardValues(false, true);
}

GameEffectDie::GameEffectDie(Node* target, int32_t delayTenths) : GameEffect(target) {
  setLifeTime(2);
  scheduleOnce(&GameEffectDie::startEffect, static_cast<float>(delayTenths) / 10);
}

void GameEffectDie::startEffect(float) {
  sheet("die", 31, 0.025f).scaled(2.67f).showOn(*this);
  SoundManager::instance().playSE("sound/Die.mp3");
}

// --- Conjuring and co-operation. The actions that they start on the card may outlast them.

GameEffectSkillConjure::GameEffectSkillConjure(Node* target) : GameEffect(target) {
  setLifeTime(1.5f);
  sheet("conjure", 37, 0.04f).scaled(4).showOn(*this);
  if (card())
    run(card(), appear(*card(), kSwollenScale), ScaleTo::create(paced(0.3f), kBoardCardScale));
}

GameEffectSkillConjure2::GameEffectSkillConjure2(Node* target) : GameEffect(target) {
  setLifeTime(1);
  sheet("conjure2", 26, 0.04f).scaled(2).at({0, 100}).showOn(*this);
  if (card())
    run(card(), appear(*card(), kBoardCardScale / 10), ScaleTo::create(paced(0.3f), kSwollenScale),
        ScaleTo::create(paced(0.3f), kBoardCardScale));
}

GameEffectCoopreteCasterEffectNew::GameEffectCoopreteCasterEffectNew(Node* target)
    : GameEffect(target) {
  setLifeTime(1.9f);
  run(target, ScaleTo::create(paced(0.2f), kSwollenScale));
  scheduleOnce(&GameEffectCoopreteCasterEffectNew::startEffect, paced(1.1f));
}

void GameEffectCoopreteCasterEffectNew::startEffect(float) {
  sheet("coop", 15, 0.05f).showOn(*this)->setBlend(Blend::Additive);
  run(target(), ScaleTo::create(paced(0.2f), kBoardCardScale));
}

GameEffectCoopreteEffectNew::GameEffectCoopreteEffectNew(Node* target) : GameEffect(target) {
  setLifeTime(1.5f);
  const BattleCard* partner = card() ? card()->battleCard() : nullptr;
  if (!partner) return;
  Sprite* likeness =
      addPicture(*this, fmt::format("card/StandardS/{}.png", partner->config->getPicId()), {}, 0);
  if (!likeness) likeness = addPicture(*this, "card/StandardS/1.png", {}, 0);
  if (!likeness) return;
  likeness->setBlend(Blend::Additive);
  run(likeness, FadeTo::create(paced(0.15f), 255), ScaleTo::create(paced(0.4f), 1.2f), pause(0.5f),
      FadeOut::create(paced(0.25f)));
}

// --- Over the whole board

GameEffectStrategyNew::GameEffectStrategyNew(Node* target, int32_t strategyCode)
    : GameEffect(target) {
  lifeTime = 1.8f;
  const Point icon{572, strategyCode > kLowerSide ? 137.0f : 895.0f};
  sheet("strategy_a", 16, 0.08f).at(icon).showOn(*this);
  for (const float start : {0.8f, 0.9f, 1.0f, 1.1f})
    if (Sprite* light = addPicture(*this, "Effect/strategy_c.png", icon, 255)) {
      light->setScale(1.7f);
      run(light, pause(start), MoveTo::create(paced(0.6f), kStrategyStage),
          FadeOut::create(paced(0.1f)));
    }

  Sprite* name = addPicture(*this, fmt::format("Effect/Strategy/{}.png", strategyCode % kLowerSide),
                            kStrategyStage, 0, 1);
  run(name, pause(kStrategyArrival), FadeIn::create(paced(0.2f)), pause(1),
      FadeOut::create(paced(0.4f)));
  run(name, pause(kStrategyArrival), ScaleTo::create(0.2f, 2));
  scheduleOnce(&GameEffectStrategyNew::startEffect, paced(kStrategyArrival));
}

void GameEffectStrategyNew::startEffect(float) {
  sheet("strategy_b", 25, 0.08f).at(kStrategyStage).scaled(3).showOn(*this);
}

GameEffectSkillDiceDoom::GameEffectSkillDiceDoom(Node* target, int32_t face) : GameEffect(target) {
  rollDie(*this, "skl_dicDom", face);
}

GameEffectSkillDiceLucky::GameEffectSkillDiceLucky(Node* target, int32_t face)
    : GameEffect(target) {
  rollDie(*this, "skl_dicLky", face);
}

// --- Skills

GameEffectSkillName::GameEffectSkillName(Node* target, int32_t skillId) : GameEffect(target) {
  setLifeTime(1);
  const SkillConfig* skill = tables().getSkillConfig(skillId);
  if (!skill || skill->nameEffect.empty()) return;
  Label* name = Label::create(skill->nameEffect, TextStrings::getFontName(), 24);
  name->setRoom({84, 0});  // as wide as a card's place on the board
  name->setScale(4);
  name->setColour({254, 254, 0});
  name->setShadow(1, 1, kBlack);
  addChild(name);
  riseAndFade(*name);
}

GameEffectSkillCombo::GameEffectSkillCombo(Node* target, int32_t code) : GameEffect(target) {
  constexpr int32_t kMostNumbers = 5;
  setLifeTime(2.5f);
  sheet("skl_combo", 25, 0.1f).at({30, 0}).scaled(2.67f).showOn(*this);
  for (int32_t hit = 0; hit < std::min(code % 100, kMostNumbers); ++hit) {
    FontLabel* damage = FontLabel::create(std::to_string(code / 100), "fonts/number.fnt");
    damage->setOpacity(0);
    damage->setColour({255, 0, 0});
    addChild(damage);
    run(damage, pause(static_cast<float>(hit) * 0.3f), FadeIn::create(kAtOnce),
        MoveBy::create(paced(0.3f), {0, 50}), FadeOut::create(paced(0.2f)));
  }
}

GameEffectBoomerang::GameEffectBoomerang(Node* target, int32_t direction) : GameEffect(target) {
  constexpr EffectArt kHit = sheet("skl_bmr_3", 7, 0.1f), kFlight = sheet("skl_bmr_2", 12, 0.1f);
  const EffectArt art = direction == -1  ? kHit
                        : direction == 1 ? kFlight.at({110, 0}).mirroredX()
                                         : kFlight.at({-110, 0});
  setLifeTime(static_cast<float>(art.frames) * art.delay);
  art.scaled(2.67f).showOn(*this);
}

GameEffectSkillSkeleton::GameEffectSkillSkeleton(Node* target) : GameEffect(target) {
  constexpr int kHolds[] = {1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 5, 1};
  setLifeTime(2.3f);
  sheet("skl_spine", 15, 0.12f).holding(kHolds).at({0, -30}).scaled(2).showOn(*this);
}

}  // namespace kelvara
