#pragma once

#include <ostream>
#include <span>
#include <string>

namespace kelvara {

/// `battle [--json] --data DIR SETUP.json` plays one battle and prints it: for people, or as a line
/// of JSON for each event. The result is the program's exit status.
int battleProgram(std::span<const std::string> arguments, std::ostream& out, std::ostream& errors);

}  // namespace kelvara
