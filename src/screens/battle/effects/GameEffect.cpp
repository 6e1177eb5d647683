#include "screens/battle/effects/GameEffect.h"

#include "ui/widgets/CardSprite.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

GameEffect::GameEffect(Node* target) : target_(target) {
  if (target) setPosition(target->contentSize().width / 2, target->contentSize().height / 2);
  schedule(&GameEffect::exec);
}

void GameEffect::addAwayFromTarget(Node& parent, int z) {
  if (&parent != target_) held_ = target_;
  parent.addChild(this, z);
}

float GameEffect::battleSpeedTimeAdjust(float seconds) { return paced(seconds); }

CardSprite* GameEffect::card() const { return dynamic_cast<CardSprite*>(target_); }

void GameEffect::execFirstTime() {
  if (CardSprite* card = cardToRefresh()) card->updateCardValues(false, false);
}

// An effect ends one tick after its time is up, so that even the shortest gets its first tick.
void GameEffect::exec(float dt) {
  if (lifeTime <= 0) return removeFromParent();
  lifeTime -= dt;
  if (!std::exchange(firstTickDone_, true)) execFirstTime();
}

}  // namespace kelvara
