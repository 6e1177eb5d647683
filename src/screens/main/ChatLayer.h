#pragma once

#include <vector>

#include "model/SocialRecords.h"
#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

struct MessageChatRequest;

/// The chat among all players of the server.
class ChatLayer : public ShieldedLayer {
 public:
  ChatLayer() : ShieldedLayer(touch::kDetail) {}
  bool init();
  void onEnter() override;

 private:
  void onBtnSend();
  void request(const MessageChatRequest& message);
  void updateChatList(const std::vector<ChatMessage>& lines);

  int64_t lastSend_ = 0;  // by the device's clock
};

}  // namespace kelvara
