#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Log.h"

namespace kelvara {

/// Keeps the log's lines instead of printing them.
struct LogLines : Log {
  void write(std::string_view line) override { lines.emplace_back(line); }
  std::vector<std::string> lines;
};

}  // namespace kelvara
