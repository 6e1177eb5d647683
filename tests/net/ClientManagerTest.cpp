#include <gtest/gtest.h>

#include <fstream>

#include "../base/TempFolder.h"
#include "base/Files.h"
#include "base/Host.h"
#include "base/Settings.h"
#include "net/ClientManager.h"
#include "net/FilePath.h"

namespace kelvara {
namespace {

/// Protects by turning the text round; without its key it can't read what it wrote.
struct TestHost : Host {
  bool hasKey = true;
  std::optional<std::string> protect(std::string_view secret) override {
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
  Surroundings* before = Surroundings::install(nullptr);

  ClientManagerTest() {
    files->setResourcePath(folder / "shipped");
    files->setWritablePath(folder / "own");
    saveFile(folder / "shipped/config/ClientConfig.json",
             R"({"region_1_agentUrl": "a1", "region_1_accountUrl": "b1",
                 "region_2_agentUrl": "a2", "region_2_accountUrl": "b2"})");
  }
  ~ClientManagerTest() override { Surroundings::install(before); }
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

TEST_F(ClientManagerTest, RemembersAccountsAndProtectsTheirPasswords) {
  ClientManager client;
  ASSERT_TRUE(client.init());
  for (int i = 0; i < 21; ++i) client.addAccount("name" + std::to_string(i), "secret");
  client.addAccount("name5", "changed");
  EXPECT_EQ(client.accounts.size(), 20u);
  client.announcedRewards = {3, 5};
  client.server = {7, 1, "server", "http://game", "code"};
  client.setMusic(false);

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

  // What this device can't open now is written back and may be opened later.
  host->hasKey = false;
  ClientManager locked;
  locked.init();
  locked.saveUserConfig();
  host->hasKey = true;
  ClientManager unlocked;
  unlocked.init();
  EXPECT_EQ(unlocked.accounts, client.accounts);
}

TEST_F(ClientManagerTest, ReadsPlainPasswordsOfOlderFiles) {
  using namespace std::string_literals;
  const std::string old = "\xD1\x20\x90\x02"s + "\1\0a\2\0pw"s + "\0\0\0\0\0\0\0\0\0\0"s +
                          "\0\0\0\0\0\0"s + "\0\1\0"s + "\0\0\0\0"s + "\1\0\0\0\1\0a\2\0pw"s;
  saveFile(folder / "own/User.Config", old);
  ClientManager client;
  client.init();
  EXPECT_EQ(client.storedVersion, 43'000'017);
  EXPECT_EQ(client.getShowVersion(), "Version: 0.43.17");
  EXPECT_EQ(client.accounts, (std::vector<Account>{{"a", "pw"}}));
  EXPECT_FALSE(client.getMusic());
  EXPECT_TRUE(client.getSound());
}

TEST_F(ClientManagerTest, FindsPatchedFilesAndTheLanguagePackFirst) {
  settings->set("country", 1);
  settings->set("language", 1);
  ClientManager client;
  ClientManager* known = ClientManager::install(&client);
  ASSERT_TRUE(client.init());
  saveFile(folder / "shipped/a.txt", "shipped");
  saveFile(folder / "shipped/lagPack/a.txt", "language");
  EXPECT_EQ(files->read("a.txt"), "language");
  EXPECT_TRUE(FilePath::saveResourceFile("lagPack/a.txt", "patched language"));
  files->purge();
  EXPECT_EQ(files->read("a.txt"), "patched language");
  EXPECT_TRUE(files->exists(folder / "own/overseas/43/lagPack/a.txt"));
  EXPECT_FALSE(FilePath::saveResourceFile("../../a.txt", "outside"));
  ClientManager::install(known);
}

}  // namespace
}  // namespace kelvara
