#include "app/UpdateManager.h"

#include <algorithm>
#include <cctype>
#include <unordered_map>
#include <utility>

#include "base/Encoding.h"
#include "base/Files.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Lookup.h"
#include "base/StringEx.h"
#include "net/FilePath.h"

namespace kelvara {

namespace {

bool hasPlainPath(const FileInfo& file) {
  const auto isName = [](const std::string& part) {
    return !part.empty() && part != "." && part != "..";
  };
  return !file.path.empty() &&
         file.path.find_first_of(std::string_view("\\\0", 2)) == std::string::npos &&
         std::ranges::all_of(StringEx::split(file.path, "/"), isName);
}

}  // namespace

void requestPatchList(int32_t region, WebClient::Answer done) {
  const ClientManager& client = ClientManager::instance();
  WebClient::instance().get(fmt::format("{}{}?mainVersion={}", client.agentUrl(region),
                                        UpdateFileList::path, client.getMainVersion()),
                            std::move(done));
}

bool UpdateManager::loadServer(std::string_view body) {
  UpdateFileList offer;
  if (!parseFromJson(offer, body) || !std::ranges::all_of(offer.files, hasPlainPath)) return false;
  for (FileInfo& file : offer.files)  // some tools write digests in capitals
    std::ranges::transform(file.md5, file.md5.begin(),
                           [](unsigned char c) { return std::tolower(c); });
  offer_ = std::move(offer);
  return true;
}

bool UpdateManager::checkMainVersionWithServer() const {
  return offer_.version / kMainVersion == ClientManager::instance().getMainVersion();
}

bool UpdateManager::loadLocal() {
  const auto text = Files::instance().read(FilePath::getResourcePath(kLocalList));
  return text && parseFromJson(local_, *text);
}

bool UpdateManager::saveLocal(const std::vector<FileInfo>& unsure) const {
  std::vector<FileInfo> sure = local_;
  std::erase_if(sure,
                [&](const FileInfo& own) { return findBy(unsure, &FileInfo::path, own.path); });
  return FilePath::saveResourceFile(kLocalList, createToJson(sure));
}

void UpdateManager::calcLocalMD5() {
  local_.clear();
  Files& files = Files::instance();
  for (const FileInfo& file : offer_.files) {
    // `read(file.path)` could return a translated file, which is listed with a path of its own.
    const std::string patched = FilePath::getResourcePath(file.path);
    if (const auto bytes =
            files.read(files.exists(patched) ? patched : files.shippedPath(file.path)))
      local_.push_back({file.path, md5::MD5(*bytes).toStr(), static_cast<uint32_t>(bytes->size())});
  }
}

bool UpdateManager::updateLocalMD5(const std::string& path) {
  const FileInfo* offered = findBy(offer_.files, &FileInfo::path, path);
  if (!offered) return false;
  FileInfo* own = findBy(local_, &FileInfo::path, path);
  (own ? *own : local_.emplace_back()) = *offered;
  return true;
}

std::vector<FileInfo> UpdateManager::getDifferentFileList() const {
  std::unordered_map<std::string_view, std::string_view> digests;  // a map: there may be thousands
  for (const FileInfo& file : local_) digests.emplace(file.path, file.md5);
  std::vector<FileInfo> different;
  for (const FileInfo& file : offer_.files)
    if (const auto own = digests.find(file.path); own == digests.end() || own->second != file.md5)
      different.push_back(file);
  return different;
}

bool UpdateManager::checkMD5WithServer(const std::string& path, std::string_view bytes) const {
  const FileInfo* offered = findBy(offer_.files, &FileInfo::path, path);
  return offered && offered->md5 == md5::MD5(bytes).toStr();
}

std::optional<Server> UpdateManager::getServer(int32_t id) const {
  const Server* server = findBy(servers(), &Server::id, id);
  return server ? std::optional(*server) : std::nullopt;
}

}  // namespace kelvara
