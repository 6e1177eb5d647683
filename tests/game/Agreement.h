#pragma once

#include <string>
#include <vector>

#include "tests/game/Game.h"

namespace kelvara {

/// How the client's `Role` differs from the server's, one line for each value, which is named by
/// records, keys and indices in `fields`: "RoleBase.10: 500, the server has 450".
std::vector<std::string> disagreements(Game& game);

}  // namespace kelvara
