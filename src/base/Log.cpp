#include "base/Log.h"

#include <cstdio>

namespace kelvara {

void Log::write(std::string_view line) {
  // Never throws: a log that can't be written must not stop the program.
  std::fwrite(line.data(), 1, line.size(), stderr);
  std::fputc('\n', stderr);
}

}  // namespace kelvara
