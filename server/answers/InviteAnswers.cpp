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

void tellInvites(GameWorld& world, const MessageInviteInfo&, MessageReturnInviteInfo& reply) {
  reply.invite = inviteOf(world);
}

void receiveForLevel(GameWorld& world, const MessageReceiveInviteLevelReward& request,
                     MessageReturnReceiveInviteLevelReward& reply) {
  PlayerInviteInfo& invite = inviteOf(world);
  const InviteReward* next = nextInviteReward(invite, request.level);
  if (!next) refuse("E_REWARD_NO_FOUND"_code);
  if (invite.getPlayerLevelNum(request.level) < next->PlayerNumber)
    refuse("E_REWARD_CANNOT_RECEIVE"_code);
  invite.increasePlayerLevelReceive(request.level);
  reply.level = request.level;
  reply.rewards = grant(world, *next);
}

void receiveBonus(GameWorld& world, const MessageReceiveInviteBonus&,
                  MessageReturnReceiveInviteBonus& reply) {
  PlayerInviteInfo& invite = inviteOf(world);
  reply.money = inviteBonusLeft(invite);
  if (reply.money <= 0) refuse("E_INVITE_NOT_BONUS"_code);
  invite.bonusTaken += reply.money;
  world.base().money += reply.money;
}

/// The code of any made-up player will do.
void enterCode(GameWorld& world, const MessageCommitInviteKey& request) {
  if (world.base().inviteEntered != 0) refuse("E_ALREADY_COMMIT_INVITE_KEY"_code);
  for (int32_t place = 1; place <= kRivals; ++place) {
    const int32_t id = rival(place).playerId;
    if (InviteKey::getInviteKeyFromRoleId(id) != request.key) continue;
    world.base().inviteEntered = id;
    return;
  }
  refuse("E_INVITE_KEY_ERROR"_code);
}

void redeem(GameWorld& world, const MessageGiftCode& request, MessageReturnGiftCode& reply) {
  const GeneralRewards* gift = findIn(eventCatalogue().giftCodes, request.code);
  if (!gift) refuse("E_GIFT_CODE_NOT_EXITS"_code);
  std::vector<std::string>& used = world.state<UsedCodes>().codes;
  if (contains(used, request.code)) refuse("E_GIFT_CODE_USED"_code);
  used.push_back(request.code);
  reply.rewards = grant(world, *gift);
}

const Answers kAnswers{answer<tellInvites>, answer<receiveForLevel>, answer<receiveBonus>,
                       answer<enterCode>, answer<redeem>};

}  // namespace

}  // namespace kelvara
