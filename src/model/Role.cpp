#include "model/Role.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"

namespace kelvara {

const VipConfig& vipOf(const RoleBase& player) { return tables().getVipConfig(player.vipLevel); }

Card Role::getCard(int64_t uid) const { return valueOr(findIn(cards, uid)); }

int32_t Role::getPayCount(const std::string& productId) const {
  return valueOr(findIn(payCounts, productId));
}

const Progress* Role::getRewardProgress(int32_t id) const { return findIn(rewardProgress, id); }

const EventRewardProgress* Role::getEventRewardProgress(int32_t id) const {
  return findBy(eventRewardProgress, &EventRewardProgress::id, id);
}

const PlayerVipLevelProcess* Role::getVipLevelProcess(int32_t id) const {
  return findIn(vipLevelProgress, id);
}

const DailyRankInfo* Role::getCompeteInfo(int32_t kind) const { return findIn(dailyRanks, kind); }

const Mail* Role::getMail(int64_t id) const { return findBy(mails, &Mail::id, id); }
Mail* Role::getMail(int64_t id) { return findBy(mails, &Mail::id, id); }

void Role::setVipLevelProcess(const PlayerVipLevelProcess& progress) {
  vipLevelProgress[progress.id] = progress;
}

void Role::removeMail(int64_t id) {
  const auto mail = std::ranges::find(mails, id, &Mail::id);
  if (mail != mails.end()) mails.erase(mail);
}

int32_t Role::calcMailUnreadCount() const {
  return static_cast<int32_t>(std::ranges::count(mails, Mail::kUnread, &Mail::state));
}

std::vector<Card> heldCards(const Role& role, const std::vector<int64_t>& uids) {
  std::vector<Card> cards;
  for (const int64_t uid : uids)
    if (const Card* card = uid != 0 ? findIn(role.cards, uid) : nullptr) cards.push_back(*card);
  return cards;
}

}  // namespace kelvara
