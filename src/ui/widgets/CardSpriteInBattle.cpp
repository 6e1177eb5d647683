// What a `CardSprite` does on the board: its status icons and its motions.

#include <cmath>

#include "battle/BattleCard.h"
#include "model/Player.h"
#include "ui/kit/CLabelNumber.h"
#include "ui/kit/SimpleAnimation.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/EffectSprites.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

constexpr float kEffectScale = 2.67f;

struct AfflictionLook {
  const char* sheet;  // null for the bomb, which stands still
  int frames;
  float delay;
  Point place;
};

constexpr AfflictionLook kNoAttack{"iconNoAttack", 10, 0.05f, {15, 10}};
constexpr AfflictionLook kNoMagic{"iconNoMagic", 12, 0.05f, {15, 10}};

// The signs of the afflictions, by type.
constexpr AfflictionLook kAfflictions[] = {
    {"iconfire", 5, 0.05f, {0, 10}},
    {"iconPoison", 22, 0.05f, {0, -120}},
    {nullptr, 0, 0, {-75, 95}},
    kNoAttack,
    kNoMagic,
    {"iconstun", 17, 0.05f, {15, 10}},
    {"HPSDot", 20, 0.05f, {0, 0}},
    {"curse", 14, 0.05f, {0, 0}},
    {"iconNoSkill", 21, 0.05f, {15, 10}},
    {"iconWeak", 6, 0.1f, {0, 10}},
    {"iconTaunt", 7, 0.15f, {0, 10}},
    {"iconNormalDamage", 16, 0.1f, {0, 10}},
    {"iconMagicDamage", 16, 0.1f, {0, 10}},
    {"iconDivineDamage", 16, 0.1f, {0, 10}},
    kNoAttack,
    kNoMagic,
};
static_assert(std::size(kAfflictions) == affliction::Count);

}  // namespace

struct CardSprite::CoverLook {
  const char* sheet;
  int frames;
  const char* breakSheet;
  int breakFrames;
  float breakScale;
};

void CardSprite::updateCardValues(bool immediate, bool alternativeShake) {
  if (!battleCard_) return;
  immediate = immediate || type_ == Head;
  attack_->setNumber(battleCard_->getAttack(), immediate, false);
  if (hp_->setNumber(battleCard_->getHP(), immediate, false) < 0 && !immediate)
    alternativeShake ? playSwingEffect2() : playSwingEffect();
  wait_->setVisible(battleCard_->state == BattleCard::InHand);
  updateCardIcons();
}

bool CardSprite::isAffliction(int type) const {
  return battleCard_ && battleCard_->getAffliction(type) > 0;
}

void CardSprite::updateCardIcons() {
  if (!battleCard_) return;
  for (int type = 0; type < affliction::Count; ++type) updateAffliction(type);
  updateCover(stealth_, {"skl_snk", 1, "skl_snk", 4, kEffectScale}, battleCard_->isStealth());
  updateCover(shield_, {"skl_shield_2", 17, "skl_shield_3", 11, 2}, battleCard_->getShield() > 0);

  if (!afflictions_[affliction::Bomb]) return detach(bombCounter_);
  if (!bombCounter_) {
    bombCounter_ = attach(content_, FontLabel::create("", "fonts/number.fnt"), {-55, 80});
    bombCounter_->setAnchorPoint(1, 0.5f);
    bombCounter_->setColour({255, 51, 0});
    bombCounter_->setZ(1);
  }
  bombCounter_->setText(std::to_string(battleCard_->getAffliction(affliction::Bomb) % 100));
}

void CardSprite::updateAffliction(int type) {
  Node*& icon = afflictions_[type];
  if (!isAffliction(type)) return detach(icon);
  if (icon) return;
  const auto& [sheet, frames, delay, place] = kAfflictions[type];
  icon = sheet ? createAnimationEffectByPlist(sheet, frames, delay, true, false)
               : sprite("Effect/bomb.png");
  attach(content_, icon, place, kEffectScale);
}

void CardSprite::updateCover(Cover& cover, const CoverLook& look, bool active) {
  constexpr float kDelay = 0.1f;
  if (active == (cover.icon != nullptr)) return;
  if (active) {
    cover.icon = createAnimationEffectByPlist(look.sheet, look.frames, kDelay, true, false);
    attach(content_, cover.icon, {}, kEffectScale);
    return;
  }
  detach(cover.icon);
  detach(cover.breaking);
  cover.breaking =
      createAnimationEffectByPlist(look.breakSheet, look.breakFrames, kDelay, false, false);
  attach(content_, cover.breaking, {}, look.breakScale);
  scheduleOnce(
      look.breakSheet, [&cover](float) { detach(cover.breaking); },
      kDelay * static_cast<float>(look.breakFrames));
}

void CardSprite::rest() {
  if (!content_) return;
  content_->stopAllActions();
  content_->setPosition(0, 0);
  content_->setRotation(0);
  content_->setScale(1);
}

void CardSprite::playSwingEffect() {
  if (!content_ || std::abs(content_->position().y) > 0.1f) return;
  content_->runAction(Sequence::create(MoveTo::create(paced(0.05f), {-10, 0}),
                                       MoveTo::create(paced(0.1f), {10, 0}),
                                       MoveTo::create(paced(0.05f), {0, 0})));
}

void CardSprite::playSwingEffect2() {
  playKeyFrames("damage", "Effect/Animation/damage.xml", lowerSide_);
}

void CardSprite::playAnimationEffect() {
  playKeyFrames("atkEr", "Effect/Animation/atk.xml", !lowerSide_);
}

void CardSprite::playKeyFrames(const char* name, const char* file, bool flipY) {
  if (!content_) return;
  rest();
  auto& store = SimpleAnimationDataManager::instance();
  if (!store.getAnimationData(name)) store.loadData(file);
  const float speed = client().getBattleSpeedRatio();
  if (Action* frames = SimpleAnimation::create(store.getAnimationData(name), speed, flipY))
    content_->runAction(frames);
}

void CardSprite::setCardActiveState(bool active) {
  rest();
  if (content_ && active) content_->setPositionY(lowerSide_ ? 20 : -20);
}

void CardSprite::runActionMoveTo(Point target, float delay, bool showAtEnd, bool checkState) {
  move(MoveTo::create(paced(0.2f), target), delay, showAtEnd, checkState);
}

void CardSprite::runActionMoveTo2(Point target, bool upperSide, float delay, bool showAtEnd,
                                  bool checkState) {
  overshoot(target, {5, upperSide ? -5.0f : 5.0f}, delay, showAtEnd, checkState);
}

void CardSprite::runActionMoveTo3(Point target, bool upperSide, float delay, bool showAtEnd,
                                  bool checkState) {
  overshoot(target, {upperSide ? 5.0f : -5.0f, 0}, delay, showAtEnd, checkState);
}

void CardSprite::overshoot(Point target, Point beyond, float delay, bool showAtEnd,
                           bool checkState) {
  move(Sequence::create(MoveTo::create(paced(0.4f), target + beyond),
                        MoveTo::create(paced(0.2f), target)),
       delay, showAtEnd, checkState);
}

void CardSprite::move(Action* way, float delay, bool showAtEnd, bool checkState) {
  delay = std::max(delay, 0.0f);
  moving_ = true;
  runAction(Sequence::create(Delay::create(delay), way));
  const auto arrive = [this, showAtEnd, checkState](float) {
    moving_ = false;
    setVisible(showAtEnd);
    if (content_) content_->setVisible(true);  // a death may have hidden it
    if (!battleCard_) return;
    if (checkState && battleCard_->state == BattleCard::OnField) setCardSpriteType(Field);
    if (battleCard_->state == BattleCard::Dead) setCardSpriteType(Head);
  };
  scheduleOnce("arrive", arrive, delay + way->duration());
}

void CardSprite::runActionMoveToDie(Point target, float delay) {
  delay = std::max(delay, 0.0f);
  const float vanishes = delay + paced(0.35f);
  runActionMoveTo(target, vanishes);
  if (!content_) return;
  content_->runAction(
      Sequence::create(Delay::create(delay), ScaleTo::create(paced(0.15f), 1.2f, 0.8f),
                       ScaleTo::create(paced(0.2f), 0.8f, 1.2f), ScaleTo::create(paced(0.1f), 1)));
  runAction(Sequence::create(Delay::create(delay + 0.2f), FadeOut::create(paced(0.1f)),
                             Delay::create(paced(0.2f)), FadeIn::create(paced(0.2f))));
  const auto vanish = [this](float) {
    attack_->clearEffect();
    hp_->clearEffect();
    // At a high speed one frame can hold both the vanishing and the arrival.
    if (moving_) content_->setVisible(false);
  };
  scheduleOnce("vanish", vanish, vanishes);
}

void CardSprite::runActionConjureDestory(float delay) {
  battleCard_ = nullptr;
  Action* fade =
      Sequence::create(Delay::create(std::max(delay, 0.0f)), FadeOut::create(paced(0.5f)));
  runAction(fade);
  scheduleOnce("go", [this](float) { removeFromParent(); }, fade->duration());
}

void CardSprite::setShowPrepareTurns(bool shown, bool withHourglass) {
  if (wait_) wait_->setVisible(shown);
  if (withHourglass) showPrepareSprite(shown);
}

void CardSprite::showPrepareSprite(bool shown) {
  if (!shown) return detach(hourglass_);
  if (content_ && !hourglass_)
    hourglass_ = attach(content_, sprite("ccbPic/icn_hrg/icn_hrg.png"), {30, 70}, 1.5f);
}

void CardSprite::updatePrepareTurns() {
  if (battleCard_) wait_->setText(std::to_string(std::min(battleCard_->wait, 9)));
}

void CardSprite::startSandClockAnimation() {
  if (!hourglass_) return;
  const float turn = paced(0.3f);
  hourglass_->runAction(Sequence::create(RotateTo::create(turn, 180), RotateTo::create(turn, 0)));
  scheduleOnce("turned", [this](float) { updatePrepareTurns(); }, 2 * turn);
}

}  // namespace kelvara
