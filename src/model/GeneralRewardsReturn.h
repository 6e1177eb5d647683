#pragma once

#include <cstdint>
#include <vector>

#include "model/Card.h"
#include "model/Items.h"

namespace kelvara {

/// What the server credited for one action. The new totals come with the player's `RoleBase`; these
/// are the amounts to show as gained.
struct GeneralRewardsReturn {
  int32_t gold = 0;
  float goldRatio = 1;  // above 1 plays a bonus animation
  int32_t money = 0, ticket = 0, ginseng = 0;
  int32_t exp = 0;
  float expRatio = 1;
  int32_t points = 0;  // of the weekend match and bosses
  float ptsRatio = 1;
  int32_t ap = 0, ganoderma = 0, token = 0, honor = 0, contribute = 0, wood = 0, stone = 0;
  int32_t tiger = 0, jade = 0, dragon = 0, crystal = 0;

  std::vector<Card> cards;
  std::vector<Strategy> strategies;
  std::vector<StrategyPiece> strategyPieces;
  std::vector<InscriptionInfo> inscriptions;
  std::vector<CardPiece> cardPieces;
  std::vector<CardEvolvePill> cardEvolvePills;
  std::vector<FestivalMoney> festivalMoney;
  std::vector<RuneInfo> runes;
  std::vector<SkinInfo> skins;

  /// Resets the amounts and ratios, not the lists.
  void init();
  /// Card pieces, evolve pills and festival money don't count.
  bool haveReward() const;

  /// Adds what another action brought, so that both show as one. Its ratios replace those here.
  void add(const GeneralRewardsReturn& other);

  static auto words(auto& self, auto& io) {
    return io(self.gold, self.goldRatio, self.money, self.ticket, self.ginseng, self.exp,
              self.expRatio, self.points, self.ptsRatio, self.ap, self.ganoderma, self.token,
              self.honor, self.contribute, self.wood, self.stone, self.tiger, self.jade,
              self.dragon, self.crystal);
  }
  static auto lists(auto& self, auto& io) {
    return io(self.cards, self.strategies, self.strategyPieces, self.inscriptions,
              self.cardEvolvePills, self.festivalMoney, self.cardPieces, self.runes, self.skins);
  }
  static bool fields(auto& self, auto& io) { return words(self, io) && lists(self, io); }
  bool operator==(const GeneralRewardsReturn&) const = default;
};

}  // namespace kelvara
