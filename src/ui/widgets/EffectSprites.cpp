#include "ui/widgets/EffectSprites.h"

#include <fmt/format.h>

#include "engine/Animate.h"
#include "model/Player.h"

namespace kelvara {

namespace {

Sprite* playing(Animation* animation, float delay, bool loop, bool speedAdjust) {
  animation->delay = speedAdjust ? paced(delay) : delay;
  Sprite* sprite = Sprite::create();
  if (Action* animate = Animate::create(animation))
    sprite->runAction(loop ? RepeatForever::create(animate) : animate);
  return sprite;
}

}  // namespace

float paced(float seconds) { return client().battleSpeedTimeAdjust(seconds); }

Sprite* createAnimationEffectByPlist(std::string_view name, int count, float delay, bool loop,
                                     bool speedAdjust) {
  return createAnimationEffectByPlist(name, count, delay, loop, {}, speedAdjust);
}

Sprite* createAnimationEffectByPlist(std::string_view name, int count, float delay, bool loop,
                                     std::span<const int> holds, bool speedAdjust) {
  FrameCache& cache = FrameCache::instance();
  cache.addSheet(fmt::format("Effect/plist/{}.plist", name),
                 fmt::format("Effect/plist/{}.png", name));
  const auto animation = makeRef<Animation>();
  for (int i = 0; i < count; ++i) {
    SpriteFrame* frame = cache.frame(fmt::format("{}_{:02}.png", name, i + 1));
    if (!frame) break;
    const int delays = i < std::ssize(holds) ? std::max(holds[i], 1) : 1;
    animation->frames.insert(animation->frames.end(), delays, frame);
  }
  return playing(animation, delay, loop, speedAdjust);
}

Sprite* createAnimationEffectByFiles(std::string_view name, int count, float delay, bool loop,
                                     bool speedAdjust) {
  const auto animation = makeRef<Animation>();
  for (int i = 1; i <= count; ++i)
    if (!animation->addPicture(fmt::format("Effect/{}/{:02}.png", name, i))) break;
  return playing(animation, delay, loop, speedAdjust);
}

Armature* createArmature(std::string_view folder, std::string_view name) {
  return Armature::create(fmt::format("Effect/dragon/{}/skeleton.xml", folder),
                          fmt::format("Effect/dragon/{}/texture.xml", folder), name);
}

Sprite* createFadeEffect(std::string_view path) {
  Sprite* picture = Sprite::create(path);
  if (picture) riseAndFade(*picture);
  return picture;
}

void riseAndFade(Node& node) {
  node.runAction(Sequence::create(Delay::create(0.5f), FadeOut::create(paced(0.5f))));
  node.runAction(MoveBy::create(paced(1), {0, 80}));
}

}  // namespace kelvara
