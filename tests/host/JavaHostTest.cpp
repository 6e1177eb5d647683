#include <gmock/gmock.h>

#include <cstdio>
#include <filesystem>

#include "net/ClientManager.h"
#include "server/GameServer.h"
#include "server/LocalFiles.h"
#include "tests/engine/Samples.h"

extern "C" const char *__asan_default_options(), *__ubsan_default_options();

namespace kelvara {
namespace {

using namespace std::literals;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;

/// Everything that the command has printed.
std::string run(const std::string& command) {
  std::string output;
  FILE* pipe = popen((command + " 2>&1").c_str(), "r");
  for (int c; (c = std::fgetc(pipe)) != EOF;) output += static_cast<char>(c);
  EXPECT_EQ(pclose(pipe), 0) << output;
  return output;
}

TEST(JavaHost, ShowsTheGameAndSellsThroughItsChannel) {
  Samples files;
  GameServer server;
  server.with([](GameWorld& world) {
    world.base().name = "Åsa 🐉";
    world.base().createTime = DateTime(int64_t{4'000'000'000});
    enrolPlayer(world).owner = ownerKey("user 🐉", 24);
    StoredAccount& recruit = world.book.add();
    recruit.owner = ownerKey("a recruit", 24);
    recruit.role = world.role();
    recruit.role.base.firstBattle = 0;
  });
  // The game's files, but with the address of that server.
  namespace fs = std::filesystem;
  fs::create_directory(files.path("art"));
  for (const fs::path& entry : fs::directory_iterator(BUILD_DIR "/art"))
    if (entry.filename() != "config")
      fs::create_symlink(entry, files.path("art") / entry.filename());
  fs::copy(BUILD_DIR "/art/config", files.path("art/config"));
  LocalFiles local;
  local.setResourcePath(BUILD_DIR "/art");
  local.serverUrl = server.url();

  files.write("art/config/ClientConfig.json", local.read("config/ClientConfig.json").value());
  // A player whose password an older version has stored as it is.
  ClientManager older;
  older.addAccount("wren", "open.sesame");
  SocketPackage settings;
  create(older, settings);
  fs::create_directory(files.path("player"));
  files.write("player/User.Config", settings.bytes());

  const std::string classes =
      "-cp /usr/share/java/jogl2.jar:/usr/share/java/gluegen2-rt.jar:" + files.path("classes");
  run(fmt::format("{}c {} -d {} '{}'", JAVA, classes, files.path("classes"),
                  PROJECT_DIR "/tests/host/java/GameActivity.java"));
  fs::create_directories(BUILD_DIR "/pictures");
  // Java uses signals that the sanitizer would take for crashes, and never frees all its memory. A
  // display restarts when its last client has gone, and then refuses the next for a moment. Without
  // a message bus SDL forks to start one, and the sanitizer may then wait forever.
  const std::string output = run(
      fmt::format("SDL_AUDIODRIVER=disk SDL_DISKAUDIOFILE={} "
                  "ASAN_OPTIONS={}:handle_segv=0:detect_leaks=0 UBSAN_OPTIONS={} "
                  "DBUS_SESSION_BUS_ADDRESS=none: "
                  "xvfb-run -a -s '-noreset -screen 0 640x480x24' env LD_PRELOAD={} {} "
                  "-Djava.awt.headless=true {} org.kelvara.host.GameActivity '{}' {} {} '{}'",
                  files.path("sound"), __asan_default_options(), __ubsan_default_options(),
                  JAVA_PRELOAD, JAVA, classes, BUILD_DIR "/host/libkelvara_java.so",
                  files.path("art"), files.path("player"), BUILD_DIR "/pictures/java-store.png"));

  for (const char* line :
       {"SetLoginType : huawei", "without a context: false",
        "nativeCheckPurchase comes before the game scene", "stopped: true",
        "nativeVerifyPurchase comes at the wrong time",
        "nativeLoginCallBack comes at the wrong time",
        "onPrivacyAgreed\ncrashes|kelvara-sample|false\nchannel|24\nonPrivacyAgreed\n",
        "told: the host's initSDK()V has failed: java.lang.IllegalStateException: a kit that fails",
        "told: the host's retrieveProducts(Ljava/lang/String;)V is missing",
        "after the loss: the same", "submitRoleData|1001|Åsa 🐉|65|4000000000|Harbour|1",
        "consumed: receipt", "purchase|ruby300|2-", "openKeyboard|0", "ShareResult : sent 🐉 100",
        "runs: false"})
    EXPECT_THAT(output, HasSubstr(line));
  EXPECT_THAT(output, Not(testing::ContainsRegex("a telephone|token|protect|open.sesame")));
  EXPECT_EQ(output.find("purchase|"), output.rfind("purchase|")) << "one payment for one order";
  const auto content = [&](const char* file) { return local.read(files.path(file)).value_or(""); };
  EXPECT_THAT(content("player/User.Config"),
              AllOf(HasSubstr("wren"), Not(HasSubstr("open.sesame"))));
  EXPECT_THAT(content("player/other/User.Config"),
              AllOf(HasSubstr("Harbour"), Not(HasSubstr("wren"))));
  EXPECT_NE(content("sound").find_first_not_of('\0'), std::string::npos) << "the game plays music";
  server.with([](GameWorld& world) {
    const StoredAccount* buyer = world.book.find(&StoredAccount::owner, ownerKey("user 🐉", 24));
    EXPECT_THAT(buyer->role.payCounts, ElementsAre(Pair("ruby300", 1), Pair("ruby60", 1)));
  });

  ASSERT_THAT(server.received(), Not(testing::IsEmpty()));
  const std::string bytes = server.received().front();
  SocketPackageIn package(bytes);
  MessageLogin login;
  ASSERT_TRUE(parseRequestHeader(package) && parse(login, package));
  EXPECT_EQ(login.token, "token\0é"s);
  EXPECT_EQ(login.deviceId, "a telephone");
}

}  // namespace
}  // namespace kelvara
