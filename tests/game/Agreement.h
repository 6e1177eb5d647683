#pragma once

#include <string>
#include <vector>

#include "tests/game/Game.h"

namespace kelvara {

/// Where the client's `Role` is not the server's, one line for each value. A line names the way to
/// it by records, keys and places in `fields`, from 0: "RoleBase.10: 500, the server has 450".
std::vector<std::string> disagreements(Game& game);

}  // namespace kelvara
