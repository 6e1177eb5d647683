#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "model/GeneralRewardsReturn.h"
#include "model/RoleBase.h"
#include "net/Message.h"

// Parts that several replies share.

namespace kelvara {

/// The replies that bring the player's new base record and nothing else.
struct RoleBaseReply {
  RoleBase base;
};

/// What the server credited for an action, and the base record that holds the new totals.
struct RewardReply {
  GeneralRewardsReturn rewards;
  RoleBase base;
};

/// Everything the player holds of the kinds that an exchange can cost. It replaces the cached
/// items: what is missing here is gone.
struct HeldItems {
  std::map<int32_t, FestivalMoney> festivalMoney;
  std::map<int32_t, CardEvolvePill> evolvePills;
  std::map<int32_t, InscriptionInfo> inscriptions;
  std::map<int32_t, RuneInfo> runes;
  std::map<int32_t, SkinInfo> skins;
  std::map<int64_t, Card> cards;
};

/// A running ranking, the best first.
template <class Row>
struct RankingReply {
  std::vector<Row> rows;
};

/// The ranking of the previous event, and the player's place in it.
template <class Row, class Points>
struct LastRankingReply {
  std::vector<Row> rows;
  Points points = 0;
  int32_t rank = 0;
};

}  // namespace kelvara
