#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/Service.h"

namespace kelvara {

/// The application around the library. The plain one has nothing to offer.
class Host : public Service<Host> {
 public:
  virtual ~Host() = default;

  /// Opens a web address in the player's browser.
  virtual void openUrl(std::string_view /*address*/) {}
  /// The language of the device, as its two-letter code.
  virtual std::string deviceLanguage() const { return "en"; }
  /// Identifies this installation to the game server. Never logged.
  virtual std::string deviceId() const { return {}; }
  /// Ends the application.
  virtual void quit() {}

  /// The player's account, for the store and the analytics of the channel.
  virtual void submitRoleData(int32_t /*roleId*/, std::string_view /*roleName*/, int32_t /*level*/,
                              int64_t /*createTime*/, std::string_view /*serverName*/,
                              int32_t /*serverId*/) {}
  virtual void setAccount(std::string_view /*account*/, int32_t /*level*/, int32_t /*serverId*/) {}
  virtual void setUserId(std::string_view /*crash reports carry it*/) {}
  virtual void logCompletedTutorialEvent(std::string_view /*step*/) {}

  /// A text that only this device can read again. The plain host has no key and returns nothing.
  virtual std::optional<std::string> protect(std::string_view /*secret*/) { return {}; }
  virtual std::optional<std::string> unprotect(std::string_view /*text*/) { return {}; }
};

}  // namespace kelvara
