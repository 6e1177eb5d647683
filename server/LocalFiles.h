#pragma once

#include <string>

#include "base/Files.h"

namespace kelvara {

/// The game's files, except that in "config/ClientConfig.json" every address at 127.0.0.1 or
/// localhost becomes the local server's, and that files missing in "server/" come from the sample.
class LocalFiles : public Files {
 public:
  std::optional<std::string> read(std::string_view path) override;

  std::string serverUrl;
  std::string sample;  // its folder
};

}  // namespace kelvara
