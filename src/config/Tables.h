#pragma once

#include "config/CommonConfig.h"
#include "config/ConfigManager.h"

// The tables by their short names. Whoever loads them says `instance()`.

namespace kelvara {

inline const ConfigManager& tables() { return ConfigManager::instance(); }
inline const CommonConfig& common() { return CommonConfig::instance(); }

}  // namespace kelvara
