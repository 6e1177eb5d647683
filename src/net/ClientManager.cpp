#include "net/ClientManager.h"

#include <algorithm>
#include <exception>
#include <nlohmann/json.hpp>

#include "base/Fields.h"
#include "base/Files.h"
#include "base/Format.h"
#include "base/Host.h"
#include "base/Log.h"
#include "base/Settings.h"
#include "config/TextStrings.h"

namespace kelvara {

namespace {

constexpr size_t kAccounts = 20;
constexpr char kAddressFile[] = "config/ClientConfig.json";

struct Region {
  const char* folder;
  const char* name;
};
constexpr Region kRegions[] = {
    {"ios_ch", "IOS_CH"}, {"overseas", "OVERSEAS"}, {"andorid_ch", "ANDORID_CH"}};

const Region& regionOf(int32_t region) { return kRegions[region == 1 || region == 2 ? region : 0]; }

/// What stands in front of a password that only this device can open. No typed one begins so.
constexpr std::string_view kProtected = "\x01key:";

std::string protect(const std::string& password) {
  // One that could not be opened is still in its protected form and goes back as it came.
  if (password.empty() || password.starts_with(kProtected)) return password;
  const auto text = Host::instance().protect(password);
  if (text) return std::string(kProtected) + *text;
  log("a password can't be protected on this device and is not kept");
  return {};
}

std::string unprotect(const std::string& stored) {
  if (!stored.starts_with(kProtected)) return stored;
  const auto password =
      Host::instance().unprotect(std::string_view(stored).substr(kProtected.size()));
  return password.value_or(stored);
}

}  // namespace

/// The fields of the user file in their order. Passwords stand in it protected.
template <class Self, class Io>
bool ClientManager::userConfig(Self& self, Io& io) {
  // Reading begins with what is known, so that a file cut short leaves the rest as it was.
  std::string password = self.account.password;
  std::vector<Account> accounts = self.accounts;
  const auto eachPassword = [&](std::string (*change)(const std::string&)) {
    password = change(password);
    for (Account& account : accounts) account.password = change(account.password);
  };
  if (!Io::isReading) eachPassword(protect);
  const bool whole =
      io(self.storedVersion, self.account.name, password, self.guestId, self.server.name,
         self.server.url, self.server.state, self.server.code, self.server.id, self.music_,
         self.sound_, self.reserved_, self.announcedRewards, accounts);
  if constexpr (Io::isReading) {
    eachPassword(unprotect);
    self.account.password = password;
    self.accounts = accounts;
  }
  return whole;
}

bool ClientManager::init() {
  Surroundings::install(this);
  initLanguage();
  initRegion();
  initUserConfig();
  if (!initAddresses()) return false;
  Files::instance().setSearchPaths(getWritablePath());
  TextStrings::instance().init();
  return true;
}

void ClientManager::initLanguage() {
  int32_t language = Settings::instance().getInt("language", -1);
  if (language == -1) language = Host::instance().getCurrentLanguage();
  setLanguage(language);
}

void ClientManager::initRegion() {
  int32_t region = Settings::instance().getInt("country", -1);
  if (region == -1) region = loginType_ == 62 || loginType_ == 10002 ? 1 : 2;
  setRegion(region);
}

void ClientManager::setLanguage(int32_t language) {
  if (language == language_) return;
  language_ = language;
  Settings::instance().set("language", language);
  Settings::instance().flush();
}

void ClientManager::setRegion(int32_t region) {
  if (region == region_) return;
  region_ = region;
  Settings::instance().set("country", region);
  Settings::instance().flush();
}

void ClientManager::initUserConfig() {
  const auto bytes = Files::instance().read(Files::instance().writablePath() + "User.Config");
  if (!bytes) return;
  SocketPackageIn package(*bytes, true);
  FieldReader reader(package);
  if (!userConfig(*this, reader))
    log("User.Config is cut short");
  else if (!accounts.empty())
    account = accounts.front();
}

bool ClientManager::saveUserConfig() const {
  SocketPackage package;
  FieldWriter writer(package);
  userConfig(*this, writer);
  return package.isSound() &&
         saveFile(Files::instance().writablePath() + "User.Config", package.bytes());
}

bool ClientManager::initAddresses() {
  addresses_.clear();
  try {
    const auto file = nlohmann::json::parse(Files::instance().read(kAddressFile).value_or(""));
    for (const auto& [key, address] : file.items())
      if (address.is_string()) addresses_[key] = address;
  } catch (const std::exception& error) {
    log("{} can't be read: {}", kAddressFile, error.what());
  }
  const int32_t region = region_ == 1 || region_ == 2 ? region_ : 0;
  agentUrl_ = getAddress(formatText("region_{}_agentUrl", region));
  accountUrl_ = getAddress(formatText("region_{}_accountUrl", region));
  return !agentUrl_.empty() && !accountUrl_.empty();
}

std::string ClientManager::getAddress(const std::string& key) const {
  const auto found = addresses_.find(key);
  return found == addresses_.end() ? "" : found->second;
}

int32_t ClientManager::getLastBattleType() const {
  return Settings::instance().getInt("LastBattleType");
}

void ClientManager::setLastBattleType(int32_t type) {
  Settings::instance().set("LastBattleType", type);
  Settings::instance().flush();
}

std::string ClientManager::getShowVersion() const {
  std::string version = Host::instance().getVersion();
  if (version.empty()) version = formatText("{}.{}", 0, getMainVersion());
  return formatText("Version: {}.{}", version, getDataVersion());
}

std::string ClientManager::getPathName() const { return regionOf(region_).folder; }
std::string ClientManager::getRegionName() const { return regionOf(region_).name; }

std::vector<std::string> ClientManager::getWritablePath() const {
  const std::string base =
      formatText("{}{}/{}", Files::instance().writablePath(), getPathName(), getMainVersion());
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
