#include "screens/shop/WheelRun.h"

#include <algorithm>

namespace kelvara {

namespace {

constexpr float kSlowing = 0.03f;  // seconds more with every cell, empty ones too
constexpr float kSlowest = 0.3f;

}  // namespace

void WheelRun::start(int result) {
  running_ = true;
  result_ = result;
  elapsed_ = 0;
  step_ = kSlowing;
}

void WheelRun::advance(float dt, Cells withGoods) {
  elapsed_ += dt;
  if (!running_ || elapsed_ < step_) return;
  elapsed_ = 0;
  for (int passed = 0; passed < kCells; ++passed) {
    step_ = std::min(step_ + kSlowing, kSlowest);
    cell_ = (cell_ + 1) % kCells;
    if (withGoods[cell_] || cell_ == result_) break;
  }
  running_ = step_ < kSlowest || cell_ != result_;
}

}  // namespace kelvara
