#include "base/Log.h"

#include <cstdio>

namespace kelvara {

void Log::write(std::string_view line) {
  // A log that can't be written must not end what it tells of.
  std::fwrite(line.data(), 1, line.size(), stderr);
  std::fputc('\n', stderr);
}

}  // namespace kelvara
