#pragma once

#include <utility>

#include "engine/Ref.h"

namespace kelvara {

/// Releases `object` at the end of the frame, so that code that is still using it can finish.
void releaseLater(Ref* object);

/// Carries out these releases; the director calls it at the end of each frame.
void releasePooled();

/// Every `create` calls this: it constructs a `T` and runs its `init`. Unless something takes
/// ownership, the object is deleted at the end of the frame. Null when `init` fails.
template <class T, class... Args>
T* make(Args&&... args) {
  T* object = new T;
  releaseLater(object);
  return object->init(std::forward<Args>(args)...) ? object : nullptr;
}

}  // namespace kelvara
