#pragma once

#include "engine/Action.h"

// Endless motions that draw the eye.

namespace kelvara {

/// Clockwise, one turn in `seconds`.
inline Action* spin(float seconds) { return RepeatForever::create(RotateBy::create(seconds, 360)); }

/// Fades out in `seconds`, and in again in as many.
inline Action* blink(float seconds) {
  return RepeatForever::create(Sequence::create(FadeOut::create(seconds), FadeIn::create(seconds)));
}

/// Moves by `way` in `seconds`, and back in as many.
inline Action* bob(Point way, float seconds) {
  return RepeatForever::create(
      Sequence::create(MoveBy::create(seconds, way), MoveBy::create(seconds, way * -1)));
}

}  // namespace kelvara
