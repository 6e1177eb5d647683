#include "model/SocialRecords.h"

#include <algorithm>

#include "base/Lookup.h"

namespace kelvara {

namespace {

/// The entry of the level; null for one that brings no reward.
template <class Info>
auto* levelIn(Info& info, int32_t level) {
  const auto& levels = PlayerInviteInfo::kLevels;
  const auto found = std::find(levels.begin(), levels.end(), level);
  return found == levels.end() ? nullptr : &info.levels[found - levels.begin()];
}

}  // namespace

void Notice::clone(const Notice& other) {
  kind = other.kind;
  name = other.name;
  time = other.time;
  number = other.number;
  text2 = other.text2;
  card.makeInfo(other.card.id, other.card.level, other.card.stars, other.inscription, other.rune,
                other.skin);
}

int32_t PlayerInviteInfo::getPlayerLevelNum(int32_t level) const {
  const Level* found = levelIn(*this, level);
  return found ? found->players : 0;
}

int32_t PlayerInviteInfo::getPlayerLevelReceive(int32_t level) const {
  const Level* found = levelIn(*this, level);
  return found ? found->received : 0;
}

void PlayerInviteInfo::increasePlayerLevelReceive(int32_t level) {
  if (Level* found = levelIn(*this, level)) ++found->received;
}

const EventExchangeInfo* PlayerEventExchangeInfo::getEventExchangeInfo(int32_t id) const {
  return findBy(exchanges, &EventExchangeInfo::id, id);
}

}  // namespace kelvara
