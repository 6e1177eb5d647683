#pragma once

#include <string>

#include "base/Host.h"

namespace kelvara {

/// What a desktop offers the game. One key, made at the first start and kept in a file of the
/// player's own, protects secrets and tells the device from others.
class DesktopHost : public Host {
 public:
  explicit DesktopHost(const std::string& keyFile);

  void openUrl(std::string_view address) override;
  std::string getDeviceId() const override { return deviceId_; }
  void exit() override;
  std::optional<std::string> protect(std::string_view secret) override;
  std::optional<std::string> unprotect(std::string_view text) override;

 private:
  std::string key_, deviceId_;
};

}  // namespace kelvara
