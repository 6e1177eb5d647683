#include "net/FilePath.h"

#include "base/Files.h"
#include "base/Log.h"
#include "net/ClientManager.h"

namespace kelvara::FilePath {

std::string getResourcePath(std::string_view name) {
  if (!staysBelow(name)) {
    log("{} isn't a path within the patch folder", name);
    return {};
  }
  return ClientManager::instance().getPatchFolder() + "/" + std::string(name);
}

bool saveResourceFile(std::string_view name, std::string_view bytes) {
  const std::string path = getResourcePath(name);
  return !path.empty() && saveFile(path, bytes);
}

}  // namespace kelvara::FilePath
