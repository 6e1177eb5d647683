#include "base/Lookup.h"
#include "model/InviteRules.h"
#include "net/messages/InviteMessages.h"
#include "server/Answers.h"
#include "server/EventCatalogue.h"
#include "server/Rivals.h"

namespace kelvara {

namespace {

struct UsedCodes {
  static constexpr const char* kName = "giftCodes";
  std::vector<std::string> codes;
  static bool fields(auto& self, auto& io) { return io(self.codes); }
};

/// The player's friends are made up: one joins with every tenth level, and keeps pace from then on.
PlayerInviteInfo& inviteOf(GameWorld& world) {
  constexpr int32_t kLevelsApart = 10, kPaidPerLevel = 5;
  PlayerInviteInfo& invite = world.role().invite;
  invite.paid = 0;
  for (PlayerInviteInfo::Level& level : invite.levels) level.players = 0;
  for (int32_t level = world.base().level - kLevelsApart + 1; level >= 1; level -= kLevelsApart) {
    invite.paid += level * kPaidPerLevel;
    for (size_t i = 0; i < invite.levels.size(); ++i)
      invite.levels[i].players += level >= PlayerInviteInfo::kLevels[i];
  }
  return invite;
}

int32_t tellInvites(GameWorld& world, const MessageInviteInfo&, MessageReturnInviteInfo& reply) {
  reply.invite = inviteOf(world);
  return 0;
}

int32_t receiveForLevel(GameWorld& world, const MessageReceiveInviteLevelReward& request,
                        MessageReturnReceiveInviteLevelReward& reply) {
  PlayerInviteInfo& invite = inviteOf(world);
  const InviteReward* next = nextInviteReward(invite, request.level);
  if (!next) return "E_REWARD_NO_FOUND"_code;
  if (invite.getPlayerLevelNum(request.level) < next->PlayerNumber)
    return "E_REWARD_CANNOT_RECEIVE"_code;
  invite.increasePlayerLevelReceive(request.level);
  reply.level = request.level;
  return reward(world, reply, *next);
}

int32_t receiveBonus(GameWorld& world, const MessageReceiveInviteBonus&,
                     MessageReturnReceiveInviteBonus& reply) {
  PlayerInviteInfo& invite = inviteOf(world);
  reply.money = inviteBonusLeft(invite);
  if (reply.money <= 0) return "E_INVITE_NOT_BONUS"_code;
  invite.bonusTaken += reply.money;
  world.base().money += reply.money;
  return 0;
}

/// The code of any made-up player will do.
int32_t enterCode(GameWorld& world, const MessageCommitInviteKey& request,
                  MessageReturnCommitInviteKey& reply) {
  if (world.base().inviteEntered != 0) return "E_ALREADY_COMMIT_INVITE_KEY"_code;
  for (int32_t place = 1; place <= kRivals; ++place) {
    const int32_t id = rival(place).playerId;
    if (InviteKey::getInviteKeyFromRoleId(id) != request.key) continue;
    world.base().inviteEntered = id;
    reply.base = world.base();
    return 0;
  }
  return "E_INVITE_KEY_ERROR"_code;
}

int32_t redeem(GameWorld& world, const MessageGiftCode& request, MessageReturnGiftCode& reply) {
  const GeneralRewards* gift = findIn(eventCatalogue().giftCodes, request.code);
  if (!gift) return "E_GIFT_CODE_NOT_EXITS"_code;
  std::vector<std::string>& used = world.state<UsedCodes>().codes;
  if (contains(used, request.code)) return "E_GIFT_CODE_USED"_code;
  used.push_back(request.code);
  return reward(world, reply, *gift);
}

const Answers kAnswers{answer<tellInvites>, answer<receiveForLevel>, answer<receiveBonus>,
                       answer<enterCode>, answer<redeem>};

}  // namespace

}  // namespace kelvara
