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
  /// The number of the text language that fits the device; 0 that of the data files.
  virtual int32_t getCurrentLanguage() const { return 0; }
  /// The version of the application; empty when it tells none.
  virtual std::string getVersion() const { return {}; }
  /// Identifies this installation to the game server. Never logged.
  virtual std::string getDeviceId() const { return {}; }
  /// Offers the player to share a text with a title and a link; the answer comes later.
  virtual void share(std::string_view /*title*/, std::string_view /*text*/,
                     std::string_view /*extra*/, std::string_view /*link*/) {}
  /// Ends the application in the way of its channel, which may ask the player first.
  virtual void exit() {}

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
