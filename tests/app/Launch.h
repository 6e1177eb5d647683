#pragma once

#include <sodium.h>

#include "app/AppDelegate.h"
#include "app/Native.h"
#include "app/UpdateManager.h"
#include "base/Host.h"
#include "engine/EditBox.h"
#include "server/LocalFiles.h"
#include "tests/game/Game.h"
#include "ui/scene/OverlayLayers.h"

namespace kelvara {

/// A host that only records its calls; tests make the callbacks themselves.
struct HostLog : Host {
  using View = std::string_view;
  void onPrivacyAgreed() override { note(__func__); }
  void requestPermission() override { note(__func__); }
  void initSDK() override { note(__func__); }
  void login() override { note(__func__); }
  void retrieveProducts(View json) override { note(__func__, json); }
  void purchaseProduct(View id) override { note(__func__, id); }
  void consumeOwnedPurchase(View token) override { note(__func__, token); }
  void openUrl(View address) override { note(__func__, address); }
  void pay(View order, View id, int32_t amount) override { note(__func__, order, id, amount); }
  void logPurchase(View id, int32_t amount) override { note(__func__, id, amount); }
  void logCompletedRegistrationEvent(View method) override { note(__func__, method); }
  void setNotification(int32_t id, bool on, View, View, int64_t time) override {
    note(__func__, id, on, time);
  }
  void openKeyboard(Keyboard kind) override { note(__func__, static_cast<int32_t>(kind)); }
  std::string getLocalizedPrice(View id) const override { return id == "ruby60" ? "€0.99" : ""; }
  std::string getDeviceId() const override { return "device-7"; }
  std::optional<std::string> protect(View text) override { return {{text.rbegin(), text.rend()}}; }
  std::optional<std::string> unprotect(View text) override { return protect(text); }

  void note(std::string call, const auto&... values) {
    ((call += fmt::format(" {}", values)), ...);
    calls.push_back(call);
  }
  std::vector<std::string> take() { return std::exchange(calls, {}); }
  std::vector<std::string> calls;
};

/// The whole application before its launch, in the region without a real-name check. The server's
/// veteran is logged in, but this device remembers no account.
struct Launch : Game {
  explicit Launch(Stage::Pictures pictures = Stage::Without) : Game(pictures) {
    local->setResourcePath(BUILD_DIR "/art");
    local->setWritablePath(files.path("written"));
    local->serverUrl = server.url();
    settings->set(stored::kRegion, Region::Overseas);
    settings->set(stored::kRequestPermission, true);
    EXPECT_TRUE(client->init());
  }

  void start() {
    ASSERT_TRUE(application.launch());
    awaitGameScene();
  }
  void awaitGameScene() {
    stage.frame();
    runUntil([] { return LoginScene::getLoginScene(); }, 3);
    settle();
  }
  void closeNews() {
    tap(str("COMMON_CLOSE"));
    stage.run(0.5f);
    ASSERT_EQ(layer(), LayerId::Login);
  }
  void startToLogin() {
    start();
    closeNews();
  }
  void tapEnter() { tap(320, 88); }
  /// Types into the field that shows the text `shown`.
  void type(const std::string& shown, const std::string& text) {
    tap(shown);
    stage.type(text + "\n");
  }
  /// From the launch to the first battle of a new player.
  void signUp() {
    startToLogin();
    tapEnter();
    registerPlayer("wren", "Robin");
  }
  /// The same from the empty registration form on.
  void registerPlayer(const std::string& account, const std::string& name) {
    fillInRegistration(account);
    tap(str("REGISTER"));
    tap(all<EditBox>().at(0));
    stage.type(name + "\n");
    tap(str("CONFIRM"));
  }
  void fillInRegistration(const std::string& account) {
    type(str("USER_NAME_INPUT_TIP"), account);
    type(str("USER_PASSWORD_INPUT_TIP"), "sesame");
    type(str("USER_PASSWORD_CONFIRM_INPUT_TIP"), "sesame");
  }
  void logOut() {
    nativeLogoutCallBack();
    awaitGameScene();
    closeNews();
  }
  /// The tutorial's step; null while its guide isn't shown.
  const TutorialInfo* step() {
    const TutorialLayer* guide = scene().overlays().tutorial;
    return guide ? guide->getCurrentTutorialInfo() : nullptr;
  }
  /// Gives the veteran an account, which this device remembers.
  void rememberVeteran() {
    server.with([](GameWorld& world) { enrolPlayer(world).name = "traveller"; });
    setQuickPassword("secret");
    arrange([](GameWorld&) {});
    client->addAccount("traveller", "secret");
    client->saveUserConfig();
  }
  /// Sets the password of the current account, with a hash that is quick to check.
  void setQuickPassword(std::string_view password) {
    char hash[crypto_pwhash_STRBYTES];
    ASSERT_EQ(crypto_pwhash_str(hash, password.data(), password.size(), crypto_pwhash_OPSLIMIT_MIN,
                                crypto_pwhash_MEMLIMIT_MIN),
              0);
    server.with([&](GameWorld& world) {
      world.book.find(&StoredAccount::id, world.player.accountId)->passwordHash = hash;
    });
  }
  /// What a new process would read from "User.Config".
  ClientManager saved() {
    Installed<Surroundings> surroundings;
    ClientManager read;
    read.init();
    return read;
  }

  Installed<Files, LocalFiles> local;
  Installed<UpdateManager> updates;
  Installed<Host, HostLog> host;
  AppDelegate application;
};

}  // namespace kelvara
