#include "server/LocalFiles.h"

#include <regex>

namespace kelvara {

std::optional<std::string> LocalFiles::read(std::string_view path) {
  std::optional<std::string> bytes = Files::read(path);
  if (!bytes && path.starts_with("server/")) return Files::read(sample + "/" + std::string(path));
  if (!bytes || path != "config/ClientConfig.json") return bytes;
  static const std::regex kThisMachine(R"(http://(127\.0\.0\.1|localhost)(:\d+)?(?=[/"]))");
  return std::regex_replace(*bytes, kThisMachine, serverUrl);
}

}  // namespace kelvara
