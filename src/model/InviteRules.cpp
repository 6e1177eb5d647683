#include "model/InviteRules.h"

#include <algorithm>

#include "base/Lookup.h"

namespace kelvara {

namespace {

float shareOf(const PlayerInviteInfo& invite) { return static_cast<float>(invite.paid) * 0.1f; }

}  // namespace

std::string InviteKey::getInviteKeyFromRoleId(int32_t roleId) {
  constexpr std::string_view kDigits = "ABCDEFGHJKLMNPQRSTUVWXYZ123456789";  // no I, O or 0
  constexpr size_t kBase = kDigits.size(), kLeastDigits = 6;
  std::string digits;
  size_t sum = 0;
  for (size_t rest = std::max(roleId, 0); rest > 0 || digits.size() < kLeastDigits; rest /= kBase) {
    digits.insert(digits.begin(), kDigits[rest % kBase]);
    sum += rest % kBase;
  }
  return kDigits[sum % kBase] + digits;
}

const InviteReward* nextInviteReward(const PlayerInviteInfo& invite, int32_t level) {
  const InvitePlayerLevel* record = findIn(InviteConfig::instance().levels, level);
  return record ? findIn(record->rewards, invite.getPlayerLevelReceive(level) + 1) : nullptr;
}

int32_t inviteBonus(const PlayerInviteInfo& invite) {
  return static_cast<int32_t>(shareOf(invite));
}

int32_t inviteBonusLeft(const PlayerInviteInfo& invite) {
  return static_cast<int32_t>(shareOf(invite) - static_cast<float>(invite.bonusTaken));
}

}  // namespace kelvara
