#include "screens/battle/effects/EffectArt.h"

#include <fmt/format.h>

#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

Sprite* spriteOf(const EffectArt& art) {
  switch (art.source) {
    case EffectArt::Sheet:
      return createAnimationEffectByPlist(art.name, art.frames, art.delay, art.loop, art.holds,
                                          true);
    case EffectArt::Files:
      return createAnimationEffectByFiles(art.name, art.frames, art.delay, art.loop, true);
    case EffectArt::Mark:
      return createFadeEffect(fmt::format("Effect/Static/{}.png", art.name));
    case EffectArt::Nothing:
      break;
  }
  return nullptr;
}

}  // namespace

Sprite* EffectArt::showOn(Node& effect) const {
  Sprite* sprite = spriteOf(*this);
  if (!sprite) return nullptr;
  sprite->setScale(scale.x, scale.y);
  sprite->setPosition(offset);
  sprite->setFlipX(flipX);
  sprite->setFlipY(flipY);
  effect.addChild(sprite);
  return sprite;
}

}  // namespace kelvara
