#pragma once

#include "engine/Action.h"
#include "engine/Frames.h"

namespace kelvara {

/// Shows the frames of an animation on a sprite, which keeps the last one.
class Animate : public Action {
 public:
  /// Null without frames.
  static Animate* create(Animation* animation) { return make<Animate>(animation); }
  bool init(Animation* animation);

 protected:
  void update(float progress) override;

 private:
  RetainRef<Animation> animation_;
};

}  // namespace kelvara
