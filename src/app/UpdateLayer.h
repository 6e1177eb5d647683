#pragma once

#include <string>
#include <vector>

#include "net/AgentForms.h"
#include "net/WebClient.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The first screen of the game scene. It fetches the files that have changed, one by one, and
/// starts the game over with them; when there are none it leads to the announcements and the login.
class UpdateLayer : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;

 private:
  void startUpdate();
  void onUpdateResponse(const std::string& body);
  void checkLoading();
  void startLoading();
  void updateNextFile();
  void onRequestFile(const WebClient::FileRequestInfo& file);
  /// The next try begins with the same file.
  void tellFailed(const std::string& file);
  void showBillboard();

  std::vector<FileInfo> files_;
  size_t done_ = 0;
};

}  // namespace kelvara
