#include "base/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "base/Log.h"

namespace kelvara {

namespace fs = std::filesystem;

namespace {

/// Held while files are looked for, since a local server reads them on a thread of its own.
std::mutex searching;

bool isFile(const fs::path& path) {
  std::error_code unknown;
  return fs::is_regular_file(path, unknown);
}

bool writeAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) return false;
    if (written > 0) bytes.remove_prefix(written);
  }
  return true;
}

/// Keeps other threads and processes from saving into a folder. Released when the process dies.
class FolderLock {
 public:
  explicit FolderLock(const std::string& folder)
      : folder_(::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_CLOEXEC)) {
    while (::flock(folder_, LOCK_EX) != 0 && errno == EINTR) continue;
  }
  ~FolderLock() { ::close(folder_); }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  int folder_;
};

}  // namespace

std::optional<std::string> Files::read(std::string_view path) {
  const std::string found = resolve(path);
  if (found.empty()) return {};
  std::ifstream file(found, std::ios::binary | std::ios::ate);
  if (!file) return {};
  std::string bytes(file.tellg(), '\0');
  if (!file.seekg(0).read(bytes.data(), bytes.size())) return {};
  return bytes;
}

std::string Files::resolve(std::string_view path) {
  if (path.empty()) return {};
  std::string name(path);
  if (fs::path(name).is_absolute()) return isFile(name) ? name : "";
  const std::lock_guard lock(searching);
  if (const auto known = found_.find(name); known != found_.end()) return known->second;
  for (const std::string& folder : folders_)
    if (const fs::path candidate = fs::path(resources_) / folder / name; isFile(candidate))
      return found_[name] = candidate.string();
  const fs::path shipped = fs::path(resources_) / name;
  return isFile(shipped) ? found_[name] = shipped.string() : "";
}

void Files::setSearchPaths(std::vector<std::string> folders) {
  const std::lock_guard lock(searching);
  folders_ = std::move(folders);
  found_.clear();
}

void Files::setResourcePath(std::string folder) {
  const std::lock_guard lock(searching);
  resources_ = std::move(folder);
  found_.clear();
}

std::string Files::shippedPath(std::string_view path) const {
  return fs::absolute(fs::path(resources_) / path).string();
}

void Files::purge() {
  const std::lock_guard lock(searching);
  found_.clear();
}

void Files::setWritablePath(std::string folder) {
  // Absolute, since relative search paths are resolved against the resource folder.
  writable_ = fs::absolute(folder.empty() ? "." : folder).string();
  if (!writable_.ends_with('/')) writable_ += '/';
}

bool replaceFile(const std::string& path, std::string_view bytes) {
  const std::string folder = fs::path(path).parent_path().string();
  if (!folder.empty() && !checkDirectory(folder)) return false;

  // Always the same name, so that the next save removes what an interrupted one left behind.
  const std::string fresh = path + ".saving";
  const FolderLock lock(folder);
  ::unlink(fresh.c_str());
  const int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (file < 0) {
    log("cannot create a temporary file beside {}: {}", path, std::strerror(errno));
    return false;
  }
  bool saved = writeAll(file, bytes) && ::fsync(file) == 0;
  saved = ::close(file) == 0 && saved;
  saved = saved && ::rename(fresh.c_str(), path.c_str()) == 0;
  if (!saved) {
    const int reason = errno;
    ::unlink(fresh.c_str());
    log("cannot save {}: {}", path, std::strerror(reason));
  }
  return saved;
}

bool saveFile(const std::string& path, std::string_view bytes) {
  return !bytes.empty() && replaceFile(path, bytes);
}

bool setAside(const std::string& path) {
  std::error_code failure;
  std::string aside = path + ".broken";
  while (fs::exists(aside, failure)) aside += ".broken";
  fs::rename(path, aside, failure);
  return !failure;
}

bool checkDirectory(const std::string& path) {
  std::error_code unknown;
  if (fs::is_directory(path, unknown)) return true;
  const std::string parent = fs::path(path).parent_path().string();
  if (!parent.empty() && !checkDirectory(parent)) return false;
  // `mkdir` also fails when another process was faster, and for "a/b/", since its parent "a/b",
  // created above, is the same folder.
  if (::mkdir(path.c_str(), 0700) == 0 || fs::is_directory(path, unknown)) return true;
  log("cannot make the folder {}", path);
  return false;
}

bool staysBelow(std::string_view path) {
  if (path.find('\0') != path.npos) return false;  // the system would see the path end there
  const fs::path parts(path);
  return !parts.empty() && !parts.has_root_path() &&
         std::find(parts.begin(), parts.end(), "..") == parts.end();
}

}  // namespace kelvara
