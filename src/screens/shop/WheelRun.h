#pragma once

#include <bitset>

namespace kelvara {

/// The light that goes round the slot machine's wheel: ever slower, past empty cells, until it
/// rests on the result. Every run begins where the last one ended.
class WheelRun {
 public:
  static constexpr int kCells = 12;
  using Cells = std::bitset<kCells>;

  void start(int result);
  void stop() { running_ = false; }
  /// Moves at most once, however long `dt` is.
  void advance(float dt, Cells withGoods);

  bool isRunning() const { return running_; }
  int cell() const { return cell_; }

 private:
  bool running_ = false;
  int cell_ = 0, result_ = 0;
  float elapsed_ = 0, step_ = 0;  // seconds since the last move, and between two
};

}  // namespace kelvara
