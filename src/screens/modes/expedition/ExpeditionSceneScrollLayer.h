#pragma once

#include <functional>

#include "config/ExpeditionManager.h"
#include "engine/ScrollView.h"

namespace kelvara {

using LevelCallback = std::function<void(const ExpeditionLevelInfo&)>;

/// The head of a level on the map, with its name and stars. Its origin is the middle of its lower
/// edge.
class ExpeditionMapIcon : public Node {
 public:
  /// `level` must be a row of the table. If not `enabled`, it has been cleared, and a tap says so.
  static ExpeditionMapIcon* create(const ExpeditionLevelInfo& level, bool enabled) {
    return make<ExpeditionMapIcon>(level, enabled);
  }
  bool init(const ExpeditionLevelInfo& level, bool enabled);

  void setCallback(LevelCallback callback) { callback_ = std::move(callback); }

 private:
  LevelCallback callback_;
};

/// The landscape of the current battlefield, with the levels that are cleared and the next one.
class ExpeditionSceneScrollLayer : public ScrollView {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;

  void setScenePressCallback(LevelCallback callback) { pressed_ = std::move(callback); }

 private:
  void refresh();
  void layBackground(const std::string& file, float height);

  LevelCallback pressed_;
};

}  // namespace kelvara
