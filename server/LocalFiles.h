#pragma once

#include <string>

#include "base/Files.h"

namespace kelvara {

/// The game's files, but where "config/ClientConfig.json" names a server on this machine it names
/// the local one, whatever port that has found free. The tables of that server are not the game's:
/// those of the sample stand in.
class LocalFiles : public Files {
 public:
  std::optional<std::string> read(std::string_view path) override;

  std::string serverUrl;
  std::string sample;  // its folder
};

}  // namespace kelvara
