#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "net/AgentForms.h"
#include "net/WebClient.h"

namespace kelvara {

/// Asks the agent server of a region for what `UpdateManager::loadServer` reads.
void requestPatchList(int32_t region, WebClient::Answer done);

/// What the agent server offers, patches and game servers, and the digests of the files as this
/// device has them.
class UpdateManager : public Service<UpdateManager> {
 public:
  static constexpr int32_t kMainVersion = 1'000'000;  // its unit in a full version
  /// The list of digests, among the patched files.
  static constexpr char kLocalList[] = "UpdateFileList.json";

  /// False, with nothing changed, for a list that is malformed or names a file outside the folder
  /// of the patches.
  bool loadServer(std::string_view body);
  /// False when the list of digests is missing or damaged.
  bool loadLocal();
  /// Leaves out `unsure`: the files of which nobody knows whether they are the old or the new ones.
  bool saveLocal(const std::vector<FileInfo>& unsure = {}) const;
  /// Makes the digests anew, of those of the server's files that the device has.
  void calcLocalMD5();
  /// Notes that the device has the server's file now; false when the server has no such file.
  bool updateLocalMD5(const std::string& path);

  int32_t getServerVersion() const { return offer_.version; }
  /// Whether the server's files are for the game's own main version.
  bool checkMainVersionWithServer() const;
  const std::string& getUpdateURL() const { return offer_.updateUrl; }
  /// The server's files that the device lacks or has in another form.
  std::vector<FileInfo> getDifferentFileList() const;
  bool checkMD5WithServer(const std::string& path, std::string_view bytes) const;

  const std::vector<Server>& servers() const { return offer_.servers; }
  std::optional<Server> getServer(int32_t id) const;

 private:
  UpdateFileList offer_;
  std::vector<FileInfo> local_;
};

}  // namespace kelvara
