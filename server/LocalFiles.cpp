#include "server/LocalFiles.h"

#include <regex>

namespace kelvara {

std::optional<std::string> LocalFiles::read(std::string_view path) {
  std::optional<std::string> bytes = Files::read(path);
  if (!bytes && path.starts_with("server/")) return Files::read(sample + "/" + std::string(path));
  if (!bytes || path != "config/ClientConfig.json") return bytes;
  return std::regex_replace(*bytes, std::regex(R"(http://127\.0\.0\.1:\d+)"), serverUrl);
}

}  // namespace kelvara
