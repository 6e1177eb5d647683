#pragma once

#include <cstdint>

#include "base/Settings.h"
#include "engine/Director.h"

/// How fast the whole game runs, in per cent.
namespace kelvara::GameSpeed {

constexpr int32_t kNormal = 100;

/// At a speed of 0 or less the game would stand still for good.
constexpr int32_t usable(int32_t speed) { return speed > 0 ? speed : kNormal; }

inline int32_t get() { return usable(Settings::instance().get(stored::kGameSpeed)); }

inline void apply() { Director::instance().setTimeScale(static_cast<float>(get()) / kNormal); }

inline void set(int32_t speed) {
  Settings::instance().set(stored::kGameSpeed, usable(speed));
  Settings::instance().flush();
  apply();
}

}  // namespace kelvara::GameSpeed
