#include "net/ClientManager.h"

#include <fmt/format.h>

#include <utility>

#include "base/Fields.h"
#include "base/Files.h"
#include "base/Host.h"
#include "base/Log.h"
#include "base/LoginType.h"
#include "base/Lookup.h"
#include "base/Settings.h"
#include "config/LoadJson.h"
#include "config/TextStrings.h"
#include "net/Message.h"

namespace kelvara {

namespace {

constexpr size_t kAccounts = 20;
constexpr char kAddressFile[] = "config/ClientConfig.json";

/// Marks a stored password that only this device can decrypt. No typed password begins like this.
constexpr std::string_view kProtected = "\x01key:";

struct RegionRow {
  const char* folder;
  const char* name;
  const char* agentKey;  // in the file of addresses
  const char* accountKey;
};
constexpr RegionRow kRegions[] = {
    {"ios_ch", "IOS_CH", "region_0_agentUrl", "region_0_accountUrl"},
    {"overseas", "OVERSEAS", "region_1_agentUrl", "region_1_accountUrl"},
    {"andorid_ch", "ANDORID_CH", "region_2_agentUrl", "region_2_accountUrl"},
};

const RegionRow& regionOf(int32_t region) {
  return kRegions[region == 1 || region == 2 ? region : 0];
}

std::string userFile() { return Files::instance().writablePath() + "User.Config"; }

void store(const Setting<int32_t>& setting, int32_t value) {
  Settings::instance().set(setting, value);
  Settings::instance().flush();
}

}  // namespace

ClientManager::~ClientManager() {
  if (&Surroundings::instance() == this) Surroundings::install(nullptr);
}

bool ClientManager::init() {
  Surroundings::install(this);
  enterFolder(Files::instance().writablePath());
  initLanguage();
  initRegion();
  initUserConfig();
  // After a restart the game would still read patched files here. The addresses must be those that
  // it was shipped with: if a patch broke them, no server could be reached to repair them.
  if (!addresses_.empty()) Files::instance().setSearchPaths({});
  if (!initAddresses()) return false;
  Files::instance().setSearchPaths(getWritablePath());
  TextStrings::instance().init();
  return true;
}

void ClientManager::enterFolder(const std::string& folder) {
  if (!folder_.empty() && folder_ != folder) {
    const int32_t channel = loginType_;
    *this = ClientManager();
    loginType_ = channel;
    Files::instance().setSearchPaths({});
  }
  folder_ = folder;
}

void ClientManager::initLanguage() {
  int32_t language = Settings::instance().get(stored::kLanguage);
  if (language == stored::kUnset) language = Host::instance().getCurrentLanguage();
  setLanguage(language);
}

void ClientManager::initRegion() {
  int32_t region = Settings::instance().get(stored::kRegion);
  if (region == stored::kUnset) {
    const bool abroad =
        loginType_ == LoginType::SocialSite || loginType_ == LoginType::International;
    region = abroad ? Region::Overseas : Region::AndroidCh;
  }
  setRegion(region);
}

void ClientManager::setLanguage(int32_t language) {
  if (std::exchange(language_, language) != language) store(stored::kLanguage, language);
}

void ClientManager::setRegion(int32_t region) {
  if (std::exchange(region_, region) != region) store(stored::kRegion, region);
}

void ClientManager::initUserConfig() {
  const auto bytes = Files::instance().read(userFile());
  if (!bytes) {  // an existing file that can't be read must survive the next save
    if (setAside(userFile())) log("User.Config can't be read, kept as .broken");
    return;
  }
  SocketPackageIn package(*bytes, true);
  const bool isWhole = parse(*this, package);
  unprotect(account);
  for (Account& known : accounts) unprotect(known);
  if (!isWhole) {
    log("User.Config is cut short{}", setAside(userFile()) ? ", kept as .broken" : "");
    saveUserConfig();  // what could be read
  } else if (!accounts.empty()) {
    account = accounts.front();
  }
}

bool ClientManager::saveUserConfig() {
  ClientManager stored = *this;
  protect(stored.account);
  for (Account& known : stored.accounts) protect(known);
  SocketPackage package;
  create(stored, package);
  return package.isSound() && saveFile(userFile(), package.bytes());
}

void ClientManager::protect(Account& stored) {
  const auto known = inFile_.find(stored.name);
  const bool isUnchanged = known != inFile_.end() && known->second.opened == stored.password;
  const bool isProtected = known != inFile_.end() && known->second.stored.starts_with(kProtected);
  if (isUnchanged && isProtected) {
    // Kept even if it can't be decrypted now: the key may be back one day.
    stored.password = known->second.stored;
    return;
  }
  if (stored.password.empty()) return;
  if (const auto text = Host::instance().protect(stored.password)) {
    const std::string opened = std::exchange(stored.password, std::string(kProtected) + *text);
    inFile_[stored.name] = {stored.password, opened};
  } else if (isProtected) {
    stored.password = known->second.stored;  // perhaps the player has typed the same again
  } else if (!isUnchanged) {
    log("a password can't be protected on this device and is not kept");
    stored.password.clear();
  }
}

void ClientManager::unprotect(Account& stored) {
  const std::string text = stored.password;  // plain in an older file
  if (text.starts_with(kProtected))
    stored.password = Host::instance().unprotect(text.substr(kProtected.size())).value_or("");
  inFile_[stored.name] = {text, stored.password};
}

bool ClientManager::initAddresses() {
  addresses_.clear();
  try {
    const nlohmann::json file = util::load_json(kAddressFile);
    for (const auto& [key, address] : file.items())
      if (address.is_string()) addresses_[key] = address;
  } catch (const nlohmann::json::exception& error) {
    log("{} can't be read: {}", kAddressFile, error.what());
  }
  const RegionRow& region = regionOf(region_);
  agentUrl_ = agentUrl(region_);
  accountUrl_ = getAddress(region.accountKey);
  if (!hasServers(region_)) log("{} names no servers for the region {}", kAddressFile, region.name);
  return hasServers(region_);
}

bool ClientManager::hasServers(int32_t region) const {
  const RegionRow& row = regionOf(region);
  return addresses_.contains(row.agentKey) && addresses_.contains(row.accountKey);
}

std::string ClientManager::agentUrl(int32_t region) const {
  return getAddress(regionOf(region).agentKey);
}

std::string ClientManager::getAddress(const std::string& key) const {
  return valueOr(findIn(addresses_, key));
}

std::string ClientManager::getPackageMarker() const {
  const std::string marker = getAddress("packageMarker");
  return marker.empty() ? std::string(kPackageMarker) : marker;
}

int32_t ClientManager::getLastBattleType() const {
  return Settings::instance().get(stored::kLastBattleType);
}

void ClientManager::setLastBattleType(int32_t type) { store(stored::kLastBattleType, type); }

std::string ClientManager::getShowVersion() const {
  std::string version = Host::instance().getVersion();
  if (version.empty()) version = fmt::format("{}.{}", 0, getMainVersion());
  return fmt::format("Version: {}.{}", version, getDataVersion());
}

std::string ClientManager::getPathName() const { return regionOf(region_).folder; }
const char* ClientManager::getRegionName(int32_t region) { return regionOf(region).name; }

std::string ClientManager::getPatchFolder() const {
  return fmt::format("{}{}/{}", Files::instance().writablePath(), getPathName(), getMainVersion());
}

std::vector<std::string> ClientManager::getWritablePath() const {
  const std::string base = getPatchFolder();
  if (language_ == 0) return {base};
  return {base + "/lagPack", "lagPack", base};
}

void ClientManager::addAccount(const std::string& name, const std::string& password) {
  account = {name, password};
  std::erase_if(accounts, [&](const Account& known) { return known.name == name; });
  accounts.insert(accounts.begin(), account);
  if (accounts.size() > kAccounts) accounts.resize(kAccounts);
}

void ClientManager::setMusic(bool on) {
  music_ = on;
  saveUserConfig();
}

void ClientManager::setSound(bool on) {
  sound_ = on;
  saveUserConfig();
}

}  // namespace kelvara
