#pragma once

#include "model/ClientInfoManager.h"

// Shorthands for the logged-in player's state. Rules take what they need as parameters instead.

namespace kelvara {

inline ClientInfoManager& client() { return ClientInfoManager::instance(); }
inline Role& role() { return client().role; }
inline RoleBase& player() { return role().base; }

}  // namespace kelvara
