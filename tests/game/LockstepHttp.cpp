#include "tests/game/LockstepHttp.h"

#include <utility>

#include "engine/Director.h"

namespace kelvara {

void LockstepHttp::send(HttpRequest request, Done done) {
  const size_t before = answers_.size();
  network_.send(std::move(request), std::move(done));
  std::unique_lock lock(lock_);
  arrived_.wait(lock, [&] { return answers_.size() > before; });
  deliver();
}

void LockstepHttp::setHeld(bool held) {
  held_ = held;
  deliver();
}

void LockstepHttp::deliver() {
  if (held_) return;
  for (auto& answer : std::exchange(answers_, {})) {
    ++due_;
    Director::instance().post([this, answer = std::move(answer)] { --due_, answer(); });
  }
}

}  // namespace kelvara
