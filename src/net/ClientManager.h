#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/Service.h"
#include "base/Surroundings.h"
#include "model/SocialRecords.h"

namespace kelvara {

/// A game server that the player can choose.
struct Server {
  int32_t id = 0, state = 0;
  std::string name, url, code;
  static bool json(auto& self, auto& io) {
    return io("code", self.code, "id", self.id, "name", self.name, "state", self.state, "url",
              self.url);
  }
  bool operator==(const Server&) const = default;
};

/// Where the game is published; each has servers and patches of its own.
struct Region {
  enum : int32_t { IosCh, Overseas, AndroidCh };
};

/// The client's settings: where the servers are, the language and region, the version of the data,
/// the accounts that this device remembers, and the sound switches.
class ClientManager : public Service<ClientManager>, public Surroundings {
 public:
  using Service<ClientManager>::instance;
  using Service<ClientManager>::install;
  ~ClientManager() override;

  /// Reads everything that outlives a run. False when the file of server addresses is missing or
  /// lacks those of the region: the game can't start then.
  bool init();
  /// Writes "User.Config". False when it could not be written; the old file then stays.
  bool saveUserConfig();

  int32_t language() const override { return language_; }
  int32_t loginType() const override { return loginType_; }
  int32_t lastBattleType() const override { return getLastBattleType(); }
  void setLastBattleType(int32_t type) override;
  int32_t getLastBattleType() const;

  // The new language and region take effect at the next `init`.
  void setLanguage(int32_t language);
  void setRegion(int32_t region);
  int32_t region() const { return region_; }
  /// The channel that the host named.
  void setLoginType(int32_t type) { loginType_ = type; }

  int32_t getMainVersion() const { return 43; }
  int32_t getDataVersion() const { return storedVersion % 10'000; }
  /// The version sent with every request.
  int32_t getLocalVersion() const { return getMainVersion() * 1'000'000 + getDataVersion(); }
  std::string getShowVersion() const;

  std::string getPathName() const;  // of the region's folder
  /// The text key of the region's name.
  std::string getRegionName() const { return getRegionName(region_); }
  static const char* getRegionName(int32_t region);
  /// Whether the game can start there.
  bool hasServers(int32_t region) const;
  /// Where the patched files of this region and main version are stored.
  std::string getPatchFolder() const;
  /// The folders searched before the resource folder, in order of precedence.
  std::vector<std::string> getWritablePath() const;
  /// The address that every package of the game is posted to.
  std::string getURL() const { return server.url + "/Game/GameEntry"; }
  /// The marker at the start of every package.
  std::string getPackageMarker() const;
  /// Any other text of "config/ClientConfig.json", such as "storePage"; empty without it.
  std::string getAddress(const std::string& key) const;
  const std::string& agentUrl() const { return agentUrl_; }
  std::string agentUrl(int32_t region) const;
  const std::string& accountUrl() const { return accountUrl_; }

  /// Makes this the current account and the first of the remembered ones.
  void addAccount(const std::string& name, const std::string& password);

  bool getMusic() const { return music_; }
  bool getSound() const { return sound_; }
  void setMusic(bool on);
  void setSound(bool on);

  int32_t storedVersion = 0;
  std::set<int32_t> announcedRewards;  // the player has been told that these are unlocked
  std::set<int32_t> announcedDecks;    // the same for deck slots, for this run only
  // A stored password that this device can't decrypt is empty here.
  Account account;                // of the last login
  std::vector<Account> accounts;  // newest first
  std::string guestId;            // as good as a password: never logged
  Server server;

  /// The content of "User.Config".
  static bool fields(auto& self, auto& io) {
    return io(self.storedVersion, self.account, self.guestId, self.server.name, self.server.url,
              self.server.state, self.server.code, self.server.id, self.music_, self.sound_,
              self.reserved_, self.announcedRewards, self.accounts);
  }

 private:
  /// Forgets everything but the channel if the folder has changed: the new one is another player's.
  void enterFolder(const std::string& folder);
  void initLanguage();
  void initRegion();
  void initUserConfig();
  bool initAddresses();
  void protect(Account& stored);
  void unprotect(Account& stored);

  std::string folder_;  // of "User.Config"
  int32_t loginType_ = 0;
  int32_t language_ = 0;
  int32_t region_ = 0;
  std::map<std::string, std::string> addresses_;
  std::string agentUrl_, accountUrl_;
  struct Password {
    std::string stored, opened;
  };
  std::map<std::string, Password> inFile_;  // by account
  bool music_ = true, sound_ = true;
  uint8_t reserved_ = 0;
};

}  // namespace kelvara
