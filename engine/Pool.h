#pragma once

#include <utility>

#include "engine/Ref.h"

namespace kelvara {

/// Gives up one ownership of `object` at the end of the frame, so that whoever is still working
/// with it can finish.
void releaseLater(Ref* object);

/// The end of the frame; the director calls it.
void releasePooled();

/// What every `create` is made of: constructs a `T`, runs its `init` and hands it to the end of
/// the frame. Null when `init` fails.
template <class T, class... Args>
T* make(Args&&... args) {
  T* object = new T;
  releaseLater(object);
  return object->init(std::forward<Args>(args)...) ? object : nullptr;
}

}  // namespace kelvara
