#include "engine/Animate.h"

#include <algorithm>

#include "engine/Sprite.h"

namespace kelvara {

bool Animate::init(Animation* animation) {
  animation_ = animation;
  return animation && !animation->frames.empty() && Action::init(animation->seconds());
}

void Animate::update(float progress) {
  const auto& frames = animation_->frames;
  const auto frame = static_cast<size_t>(progress * static_cast<float>(frames.size()));
  if (auto* sprite = dynamic_cast<Sprite*>(target())) {
    sprite->setFrame(frames[std::min(frame, frames.size() - 1)]);
  }
}

}  // namespace kelvara
