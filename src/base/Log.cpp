#include "base/Log.h"

#include <cstdio>

namespace kelvara {

void Log::write(std::string_view line) { fmt::print(stderr, "{}\n", line); }

}  // namespace kelvara
