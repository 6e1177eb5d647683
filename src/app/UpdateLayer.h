#pragma once

#include <functional>
#include <string>
#include <vector>

#include "net/AgentForms.h"
#include "net/WebClient.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The first screen of the game scene. It downloads the changed files one by one and restarts the
/// game with them. When there are none, it leads to the announcements and the login.
class UpdateLayer : public ScreenLayer {
 public:
  void onEnter() override;
  void onExit() override;

 private:
  void startUpdate();
  /// Requests the server's list until a valid one arrives; `then` runs if it is for this version.
  void requestList(std::function<void()> then);
  void onUpdateResponse(const std::string& body, const std::function<void()>& then);
  void checkLoading();
  void startLoading();
  void loadFiles();
  void updateNextFile();
  void onRequestFile(const WebClient::FileRequestInfo& file);
  /// The next try starts with a new list, since a newer patch may have been published.
  void tellFailed(const std::string& file);
  void showBillboard();

  std::vector<FileInfo> files_;  // still to be fetched
  size_t done_ = 0;              // files fetched
};

}  // namespace kelvara
