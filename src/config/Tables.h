#pragma once

#include "config/CommonConfig.h"
#include "config/ConfigManager.h"

// Short names for reading the tables. To load them, use `instance()`, which isn't const.

namespace kelvara {

inline const ConfigManager& tables() { return ConfigManager::instance(); }
inline const CommonConfig& common() { return CommonConfig::instance(); }

}  // namespace kelvara
