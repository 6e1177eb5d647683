#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "net/AgentForms.h"
#include "net/WebClient.h"

namespace kelvara {

/// Requests from a region's agent server the list that `UpdateManager::loadServer` reads.
void requestPatchList(int32_t region, WebClient::Answer done);

/// The patches and game servers that the agent server offers, and the digests of the local files.
class UpdateManager : public Service<UpdateManager> {
 public:
  static constexpr int32_t kMainVersion = 1'000'000;  // full version / this = main version
  /// The file with the device's digests, stored among the patched files.
  static constexpr char kLocalList[] = "UpdateFileList.json";

  /// Changes nothing and returns false for a list that is malformed or names a file outside the
  /// folder of the patches.
  bool loadServer(std::string_view body);
  /// False when the list of digests is missing or damaged.
  bool loadLocal();
  /// Leaves out `unsure`, the files that may be either the old or the new ones.
  bool saveLocal(const std::vector<FileInfo>& unsure = {}) const;
  /// Computes the digests of those of the server's files that the device has.
  void calcLocalMD5();
  /// Notes that the device now has the server's file; false when the server has no such file.
  bool updateLocalMD5(const std::string& path);

  int32_t getServerVersion() const { return offer_.version; }
  /// Whether the server's files are for the game's own main version.
  bool checkMainVersionWithServer() const;
  const std::string& getUpdateURL() const { return offer_.updateUrl; }
  /// The server's files that the device lacks or has in another version.
  std::vector<FileInfo> getDifferentFileList() const;
  bool checkMD5WithServer(const std::string& path, std::string_view bytes) const;

  const std::vector<Server>& servers() const { return offer_.servers; }
  std::optional<Server> getServer(int32_t id) const;

 private:
  UpdateFileList offer_;
  std::vector<FileInfo> local_;
};

}  // namespace kelvara
