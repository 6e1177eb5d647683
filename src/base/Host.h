#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/Service.h"

namespace kelvara {

/// What a channel's SDK needs to take the payment for an order.
struct Payment {
  std::string productId, orderId;
  int32_t amount = 0;  // the price
  std::string description, agentUrl, extra;
  std::string loginText;  // as the server gave it with the login
};

/// What the player is going to type. Numbers need only digits, and the keyboard must neither learn
/// nor complete passwords.
enum class Keyboard : int32_t { Text, Number, Password };

/// The application that hosts the library; the plain one does nothing. Calls that take time are
/// answered later, through app/Native.h.
class Host : public Service<Host> {
 public:
  virtual ~Host() = default;

  // --- The start and the end

  virtual void onPrivacyAgreed() {}
  /// Answered by `nativeRequestPermissionCallBack`.
  virtual void requestPermission() {}
  /// Starts the channel's SDKs; never before the player has accepted the privacy agreement.
  virtual void initSDK() {}
  /// Answered by `nativeLoginCallBack`.
  virtual void login() {}
  /// Ends the application as its channel requires, which may mean asking the player first.
  virtual void exit() {}
  // The channel's own dialogs.
  virtual void showPrivacyPolicy() {}
  virtual void antiAddictionQuery() {}
  virtual void realNameRegister() {}

  // --- The store

  /// `json` lists everything that the game sells.
  virtual void retrieveProducts(std::string_view /*json*/) {}
  /// Empty when the store has no price for it.
  virtual std::string getLocalizedPrice(std::string_view /*productId*/) const { return {}; }
  /// Answered by `nativeVerifyPurchase`.
  virtual void purchaseProduct(std::string_view /*productId*/) {}
  /// Answered by `nativeVerifyPurchase` for every receipt that was not consumed.
  virtual void queryPurchases() {}
  virtual void consumeOwnedPurchase(std::string_view /*token*/) {}
  /// Answered by `nativeCheckPurchase`.
  virtual void purchase(const Payment&) {}
  virtual void submitRoleData(int32_t /*roleId*/, std::string_view /*roleName*/, int32_t /*level*/,
                              int64_t /*createTime*/, std::string_view /*serverName*/,
                              int32_t /*serverId*/) {}

  // --- The device

  /// Opens a web address in the player's browser.
  virtual void openUrl(std::string_view /*address*/) {}
  /// The text language that fits the device; 0 is that of the data files.
  virtual int32_t getCurrentLanguage() const { return 0; }
  virtual int32_t getCountry() const { return 0; }
  /// The version of the application; empty when unknown.
  virtual std::string getVersion() const { return {}; }
  /// Identifies this installation to the game server. Never logged.
  virtual std::string getDeviceId() const { return {}; }
  /// Schedules reminder `id` for `time`, in milliseconds since the epoch, or cancels it.
  virtual void setNotification(int32_t /*id*/, bool /*on*/, std::string_view /*title*/,
                               std::string_view /*text*/, int64_t /*time*/) {}
  /// Called when a text field begins to wait for `insertText`, and again whenever the player taps
  /// it, since they may have closed the keyboard.
  virtual void openKeyboard(Keyboard) {}
  virtual void closeKeyboard() {}
  virtual void copyTextToClipboard(std::string_view /*text*/) {}
  /// Lets the player share a text with a title and a link. Answered by `nativeShareResult`.
  virtual void share(std::string_view /*title*/, std::string_view /*text*/,
                     std::string_view /*extra*/, std::string_view /*link*/) {}
  /// Encrypts a text for this device alone. The plain host has no key and returns nothing.
  virtual std::optional<std::string> protect(std::string_view /*secret*/) { return {}; }
  virtual std::optional<std::string> unprotect(std::string_view /*text*/) { return {}; }

  // --- Analytics

  virtual void setAccount(std::string_view /*account*/, int32_t /*level*/, int32_t /*serverId*/) {}
  virtual void pay(std::string_view /*orderId*/, std::string_view /*productId*/,
                   int32_t /*amount*/) {}
  virtual void trackEvent(std::string_view /*name*/, int32_t, int32_t, int32_t, int32_t) {}
  // These four are called only with `LoginType::International`.
  virtual void logLogin() {}
  virtual void logCompletedRegistrationEvent(std::string_view /*method*/) {}
  virtual void logCompletedTutorialEvent(std::string_view /*step*/) {}
  virtual void logPurchase(std::string_view /*productId*/, int32_t /*amount*/) {}

  // --- Crash reports

  enum class CrashLevel : int32_t { Error = 1, Warning, Info };
  virtual void initCrashReport(std::string_view /*applicationId*/, bool /*debug*/) {}
  virtual void setCrashChannel(std::string_view /*channel*/) {}
  virtual void setUserId(std::string_view /*id*/) {}
  virtual void reportException(int32_t /*category*/, std::string_view /*name*/,
                               std::string_view /*reason*/, std::string_view /*stack*/) {}
  virtual void crashLog(CrashLevel, std::string_view /*tag*/, std::string_view /*text*/) {}
};

}  // namespace kelvara
