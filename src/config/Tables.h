#pragma once

#include "config/CommonConfig.h"
#include "config/ConfigManager.h"

// Short names for the two tables that rules read most.

namespace kelvara {

inline const ConfigManager& tables() { return ConfigManager::instance(); }
inline const CommonConfig& common() { return CommonConfig::instance(); }

}  // namespace kelvara
