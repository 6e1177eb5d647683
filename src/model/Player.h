#pragma once

#include "model/ClientInfoManager.h"

// The screens' short names for the logged-in player's state, from the whole to its most used part.
// Rules take what they need as parameters instead.

namespace kelvara {

inline ClientInfoManager& client() { return ClientInfoManager::instance(); }
inline Role& role() { return client().role; }
inline RoleBase& player() { return role().base; }

}  // namespace kelvara
