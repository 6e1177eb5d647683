#pragma once

#include <string>

#include "base/Host.h"

namespace kelvara {

/// The host on a desktop. A random key, kept in `keyFile` since the first start, encrypts secrets
/// and gives the device its id. Answers come in a later frame.
class DesktopHost : public Host {
 public:
  explicit DesktopHost(const std::string& keyFile);

  void requestPermission() override;
  /// Takes no money: tells the local server at once that the order is paid.
  void purchase(const Payment& payment) override;
  void copyTextToClipboard(std::string_view text) override;
  /// Copies the text and the link to the clipboard.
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
