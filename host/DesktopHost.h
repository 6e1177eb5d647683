#pragma once

#include <string>

#include "base/Host.h"

namespace kelvara {

/// What a desktop offers the game. One key, made at the first start and kept in a file of the
/// player's own, protects secrets and tells the device from others. Its answers come on a later
/// frame.
class DesktopHost : public Host {
 public:
  explicit DesktopHost(const std::string& keyFile);

  void requestPermission() override;
  /// Takes no money: the local server hears at once that the order is paid.
  void purchase(const Payment& payment) override;
  void copyTextToClipboard(std::string_view text) override;
  /// Shares by way of the clipboard.
  void share(std::string_view title, std::string_view text, std::string_view extra,
             std::string_view link) override;
  void openUrl(std::string_view address) override;
  std::string getDeviceId() const override { return deviceId_; }
  void exit() override;
  std::optional<std::string> protect(std::string_view secret) override;
  std::optional<std::string> unprotect(std::string_view text) override;

 private:
  std::string key_, deviceId_;
};

}  // namespace kelvara
