#pragma once

#include <string>
#include <vector>

#include "tests/game/Game.h"

namespace kelvara {

/// How the client's `Role` differs from the server's, one line for each value. A value is named by
/// the path to it, in which members are numbered from 0:
/// "Role.0 RoleBase.10: 500, the server has 450".
std::vector<std::string> disagreements(Game& game);

}  // namespace kelvara
