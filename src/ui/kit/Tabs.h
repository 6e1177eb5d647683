#pragma once

#include <functional>
#include <vector>

#include "engine/Control.h"

namespace kelvara {

/// Controls of which one is selected. To be kept by the screen on which they lie.
class Tabs {
 public:
  /// `chosen` hears the place of a tab, from 0, when the player turns to another one.
  explicit Tabs(std::function<void(int)> chosen) : chosen_(std::move(chosen)) {}
  Tabs(const Tabs&) = delete;
  Tabs& operator=(const Tabs&) = delete;

  /// Takes the place of those before, for screens that build theirs with every entry.
  void set(const std::vector<Control*>& tabs, int current = 0);
  /// Selects a tab without telling of it.
  void show(int place);

  int current() const { return current_; }

 private:
  struct Tab {
    RetainRef<Control> control;
    int handler;
  };
  void onClick(int place);

  std::function<void(int)> chosen_;
  std::vector<Tab> tabs_;
  int current_ = -1;
};

}  // namespace kelvara
