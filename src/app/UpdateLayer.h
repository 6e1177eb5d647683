#pragma once

#include <functional>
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
  /// Asks for the server's list until it can be read; `then` runs when it suits this version.
  void requestList(std::function<void()> then);
  void onUpdateResponse(const std::string& body, const std::function<void()>& then);
  void checkLoading();
  void startLoading();
  void loadFiles();
  void updateNextFile();
  void onRequestFile(const WebClient::FileRequestInfo& file);
  /// The next try goes on with a new list: a newer patch may have come meanwhile.
  void tellFailed(const std::string& file);
  void showBillboard();

  std::vector<FileInfo> files_;  // still to be fetched
  size_t done_ = 0;              // files fetched
};

}  // namespace kelvara
