#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Service.h"

namespace kelvara {

/// Reads the game's data by relative path from an ordered list of folders, so that patched files
/// take precedence over those that the game was shipped with.
class Files : public Service<Files> {
 public:
  virtual ~Files() = default;

  /// The whole content, or nothing when no folder holds the file.
  virtual std::optional<std::string> read(std::string_view path);
  /// Where `path` was found: itself when absolute, otherwise below the first folder that has it;
  /// empty when there is none.
  virtual std::string resolve(std::string_view path);
  bool exists(std::string_view path) { return !resolve(path).empty(); }

  /// Folders in the order in which they are searched. Relative ones lie in the resource folder,
  /// which itself is searched last. Implies a `purge`.
  void setSearchPaths(std::vector<std::string> folders);
  /// The folder of the files that the game was shipped with.
  void setResourcePath(std::string folder);
  /// The absolute path that a file has there, even if another folder takes precedence.
  std::string shippedPath(std::string_view path) const;
  /// Forgets where files were found: needed after a patch or a restart.
  void purge();

  /// The folder for everything the game writes; ends with a separator.
  const std::string& writablePath() const { return writable_; }
  void setWritablePath(std::string folder);

 private:
  std::vector<std::string> folders_;
  std::string resources_;
  std::string writable_ = "./";
  std::unordered_map<std::string, std::string> found_;
};

/// Replaces a file atomically: writes a new one beside it and renames that. Missing folders are
/// created, accessible only to their owner. False, with the old file untouched, when a step fails.
bool replaceFile(const std::string& path, std::string_view bytes);
/// The same for files that are never empty: without bytes it returns false, and the old file stays.
bool saveFile(const std::string& path, std::string_view bytes);

/// Renames an unreadable file to `path` + ".broken", out of the way of the next save. While that
/// name is taken, it adds another ".broken". False when the file is missing or can't be moved.
bool setAside(const std::string& path);

/// Creates the folder and its missing parents, accessible only to their owner.
bool checkDirectory(const std::string& path);

/// True for a relative path without "..", which can't lead out of the folder it is appended to.
bool staysBelow(std::string_view path);

}  // namespace kelvara
