#pragma once

#include <functional>
#include <vector>

#include "engine/Control.h"

namespace kelvara {

/// Controls of which one is chosen. They belong to their parents.
class Tabs {
 public:
  /// Hears the place of a tab, from 0, when the player chooses another one.
  explicit Tabs(std::function<void(int)> chosen) : chosen_(std::move(chosen)) {}
  Tabs(const Tabs&) = delete;

  void add(Control* tab) {
    const int place = static_cast<int>(tabs_.size());
    tabs_.emplace_back(tab);
    tab->onClick([this, place] {
      if (place == current_) return;
      show(place);
      chosen_(place);
    });
  }
  /// Marks a tab without telling of it.
  void show(int place) {
    current_ = place;
    for (size_t i = 0; i < tabs_.size(); ++i) tabs_[i]->setSelected(static_cast<int>(i) == place);
  }
  int current() const { return current_; }

 private:
  std::function<void(int)> chosen_;
  std::vector<RetainRef<Control>> tabs_;
  int current_ = -1;
};

}  // namespace kelvara
