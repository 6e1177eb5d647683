#pragma once

#include <cstdint>

#include "engine/Label.h"

namespace kelvara {

/// A text that counts down by the server's clock. It is kept up to date while it is on stage.
class CountdownLabel : public Label {
 public:
  /// Replaces any earlier countdown. It shows the `clockText` of `runningKey`, and at the end the
  /// text of `overKey`.
  void start(int64_t seconds, const char* runningKey, const char* overKey);
  /// Leaves the label empty.
  void stop();
  void onEnter() override;

 private:
  void tick(float dt);

  int64_t end_ = 0;
  const char *runningKey_ = nullptr, *overKey_ = nullptr;
};

}  // namespace kelvara
