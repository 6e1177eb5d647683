#include "screens/campaign/StoryRequests.h"

#include "model/Player.h"
#include "model/RoleChanges.h"
#include "net/messages/BattleMessages.h"
#include "net/messages/CampaignMessages.h"
#include "ui/kit/Send.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

void updateProcess(Node* screen, const std::function<void()>& show) {
  const auto showOnStage = [screen, show] {
    if (screen->isOnStage()) show();
  };
  const auto takeOver = [showOnStage](MessageReturnLevelProcessUpdate& reply) {
    if (Role& role = client().role; reply.changed) {
      role.levelProgress = reply.levels;
      role.dailyEventProgress = reply.dailyEvents;
    }
    showOnStage();
  };
  send(MessageLevelProcessUpdate{}, screen, onQuietRefusal(showOnStage), takeOver);
}

void updateVipProgress(Node* screen, const std::function<void()>& show) {
  send(MessageGetVipLevelInfo{}, screen, [screen, show](auto& reply) {
    role().vipLevelProgress = reply.progress;
    if (screen->isOnStage()) show();
  });
}

void explore(Node* screen, int32_t level, int32_t count, const std::function<void()>& then) {
  send(MessageBattleExplore{level, count}, screen, [then](auto& reply) {
    Overlays::grantRewards(reply.base, reply.rewards, RewardOccasion::Explore);
    putRecord(role().levelProgress, reply.progress);
    then();
  });
}

}  // namespace kelvara
