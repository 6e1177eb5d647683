#include <gtest/gtest.h>

#include "base/Files.h"
#include "base/Host.h"
#include "base/Settings.h"
#include "net/ClientManager.h"
#include "net/FilePath.h"
#include "tests/base/LogLines.h"
#include "tests/base/TempFolder.h"
#include "tests/model/Wire.h"

namespace kelvara {
namespace {

/// Protects a text by reversing it. Without its key it can neither protect nor unprotect.
struct TestHost : Host {
  bool hasKey = true;
  int protections = 0;
  std::optional<std::string> protect(std::string_view secret) override {
    ++protections;
    if (!hasKey) return {};
    return std::string(secret.rbegin(), secret.rend());
  }
  std::optional<std::string> unprotect(std::string_view text) override {
    if (!hasKey) return {};
    return std::string(text.rbegin(), text.rend());
  }
};

struct ClientManagerTest : testing::Test {
  TempFolder folder;
  Installed<Settings> settings;
  Installed<Files> files;
  Installed<Host, TestHost> host;
  Installed<Surroundings> surroundings;

  ClientManagerTest() {
    files->setResourcePath(folder / "shipped");
    files->setWritablePath(folder / "own");
    saveFile(folder / "shipped/config/ClientConfig.json",
             R"({"region_1_agentUrl": "a1", "region_1_accountUrl": "b1",
                 "region_2_agentUrl": "a2", "region_2_accountUrl": "b2"})");
  }
};

TEST_F(ClientManagerTest, ChoosesTheRegionOnTheFirstStartAndKeepsIt) {
  ClientManager first;
  first.setLoginType(10002);
  ASSERT_TRUE(first.init());
  EXPECT_EQ(first.region(), 1);
  EXPECT_EQ(first.agentUrl(), "a1");

  ClientManager second;
  ASSERT_TRUE(second.init());
  EXPECT_EQ(second.region(), 1);

  second.setRegion(0);
  EXPECT_FALSE(second.init()) << "there are no addresses for that region";
}

TEST_F(ClientManagerTest, StartsOnlyWithBothAddressesOfTheRegion) {
  const std::pair<const char*, bool> cases[] = {
      {R"({"region_2_agentUrl": "a", "region_2_accountUrl": ""})", true},
      {R"({"region_2_agentUrl": "a", "region_2_accountUrl": 5})", false},
      {R"({"region_2_accountUrl": "b"})", false},
      {R"(["a", "b"])", false},
      {R"({"region_2_agentUrl": "a", )", false},
      {"", false},
  };
  constexpr std::string_view kRefusal =
      "config/ClientConfig.json names no servers for the region ANDORID_CH";
  Installed<Log, LogLines> log;
  for (const auto& [text, starts] : cases) {
    folder.write("shipped/config/ClientConfig.json", text);
    log->lines.clear();
    EXPECT_EQ(ClientManager().init(), starts) << text;
    EXPECT_EQ(std::ranges::count(log->lines, kRefusal), !starts) << text;
  }
}

TEST_F(ClientManagerTest, RemembersAccountsAndProtectsTheirPasswords) {
  ClientManager client;
  ASSERT_TRUE(client.init());
  for (int i = 0; i < 21; ++i) client.addAccount("name" + std::to_string(i), "secret");
  client.addAccount("name5", "changed");
  EXPECT_EQ(client.accounts.size(), 20u);
  client.announcedRewards = {3, 5};
  client.server = {7, 1, "server", "http://game", "code"};
  client.setMusic(false);
  client.setSound(false);

  EXPECT_EQ(host->protections, 20) << "each password once, however often it is saved";
  const std::string file = folder / "own/User.Config";
  EXPECT_EQ(files->read(file)->find("secret"), std::string::npos);
  ClientManager again;
  again.init();
  EXPECT_EQ(again.accounts, client.accounts);
  EXPECT_EQ(again.account, (Account{"name5", "changed"}));
  EXPECT_EQ(again.announcedRewards, client.announcedRewards);
  EXPECT_EQ(again.server, client.server);
  EXPECT_EQ(again.getURL(), "http://game/Game/GameEntry");
  EXPECT_FALSE(again.getMusic());

  // A password that can't be read now is written back as it was, and may be readable later.
  host->hasKey = false;
  ClientManager locked;
  locked.init();
  EXPECT_EQ(locked.account, (Account{"name5", ""})) << "the password can't be read without a key";
  locked.addAccount("name5", "changed");  // typed again
  locked.saveUserConfig();
  host->hasKey = true;
  ClientManager unlocked;
  unlocked.init();
  EXPECT_EQ(unlocked.accounts, client.accounts);
}

TEST_F(ClientManagerTest, AnotherFolderHasNoneOfTheAccountsOfTheLast) {
  ClientManager client;
  client.setLoginType(24);
  client.init();
  client.addAccount("name", "secret");
  client.guestId = "guest";
  client.init();
  EXPECT_EQ(client.account.name, "name") << "the folder is the same, so the account stays";
  files->setWritablePath(folder / "other");
  client.init();
  EXPECT_TRUE(client.accounts.empty() && client.account == Account() && client.guestId.empty());
  EXPECT_EQ(client.loginType(), 24);
}

/// A user file with one account, whose password is stored as given.
std::string userFile(const std::string& password) {
  return fromHex(wire(fmt::format(
      "w43000017 sold s{0} sguest  sserver surl w3 scode w7  b0 b1 b9  w2 w4 w5  w1 snew s{0}",
      password)));
}

TEST_F(ClientManagerTest, ReadsPlainPasswordsOfOlderFilesAndProtectsThem) {
  folder.write("own/User.Config", userFile("plain"));
  ClientManager client;
  client.init();
  EXPECT_EQ(client.getShowVersion(), "Version: 0.43.17");
  EXPECT_EQ(client.account, (Account{"new", "plain"})) << "the first account of the list is chosen";
  EXPECT_EQ(client.guestId, "guest");
  EXPECT_EQ(client.server, (Server{7, 3, "server", "url", "code"}));
  EXPECT_FALSE(client.getMusic());
  EXPECT_TRUE(client.getSound());

  client.account.name = "old";
  ASSERT_TRUE(client.saveUserConfig());
  EXPECT_EQ(toHex(folder.read("own/User.Config")), toHex(userFile("\1key:nialp")));
}

TEST_F(ClientManagerTest, TakesWhatStandsBeforeTheCutOfAShortFileAndKeepsIt) {
  const std::string whole = userFile("\1key:nialp");
  for (size_t length = 0; length < whole.size(); ++length) {
    folder.write("own/User.Config", whole.substr(0, length));
    ClientManager client;
    ASSERT_TRUE(client.init());
    EXPECT_EQ(client.storedVersion, length < 4 ? 0 : 43'000'017) << length;
    EXPECT_EQ(client.account.password, length < 21 ? "" : "plain") << length;
    EXPECT_NE(client.account.name, "new") << length;
    ClientManager again;
    again.init();
    EXPECT_EQ(again.account, client.account) << length;
    EXPECT_EQ(folder.read("own/User.Config.broken"), whole.substr(0, length));
    std::filesystem::remove(folder / "own/User.Config.broken");
  }
}

TEST_F(ClientManagerTest, KeepsWhatCantBeReadOutOfTheWay) {
  std::filesystem::create_directories(folder / "own/User.Config");
  ClientManager client;
  ASSERT_TRUE(client.init());
  EXPECT_TRUE(client.saveUserConfig());
  EXPECT_TRUE(files->exists(folder / "own/User.Config"));
  EXPECT_TRUE(std::filesystem::exists(folder / "own/User.Config.broken"));
}

TEST_F(ClientManagerTest, ADeviceWithoutAKeyLosesNoPasswordAndStoresNoNewOne) {
  Installed<Host> plain;
  folder.write("own/User.Config", userFile("plain"));
  ClientManager client;
  client.init();
  client.account.name = "old";
  ASSERT_TRUE(client.saveUserConfig());
  EXPECT_EQ(toHex(folder.read("own/User.Config")), toHex(userFile("plain")));

  client.addAccount("new", "secret");
  ASSERT_TRUE(client.saveUserConfig());
  EXPECT_EQ(folder.read("own/User.Config").find("secret"), std::string::npos);
}

TEST_F(ClientManagerTest, FindsPatchedFilesAndTheLanguagePackFirst) {
  settings->set(stored::kRegion, 1);
  settings->set(stored::kLanguage, 1);
  Installed<ClientManager> client;
  ASSERT_TRUE(client->init());
  saveFile(folder / "shipped/a.txt", "shipped");
  saveFile(folder / "shipped/lagPack/a.txt", "language");
  EXPECT_EQ(files->read("a.txt"), "language");
  EXPECT_TRUE(FilePath::saveResourceFile("lagPack/a.txt", "patched language"));
  files->purge();
  EXPECT_EQ(files->read("a.txt"), "patched language");
  EXPECT_TRUE(files->exists(folder / "own/overseas/43/lagPack/a.txt"));
  EXPECT_FALSE(FilePath::saveResourceFile("../../a.txt", "outside"));
}

}  // namespace
}  // namespace kelvara
