#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

#include "base/Service.h"

namespace kelvara {

/// Where the log lines go: the standard error stream unless another `Log` is installed.
class Log : public Service<Log> {
 public:
  virtual ~Log() = default;
  virtual void write(std::string_view line);
};

/// Writes one line. `text` has to be a literal; templates from data files go through `Format.h`.
template <class... Args>
void log(fmt::format_string<Args...> text, Args&&... args) {
  Log::instance().write(fmt::format(text, std::forward<Args>(args)...));
}

}  // namespace kelvara
