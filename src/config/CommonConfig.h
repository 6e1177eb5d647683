#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Service.h"

namespace kelvara {

/// The numbers that tune the game as a whole. Each is named after its element in the data file,
/// followed by its attribute unless that is "value". When the element is missing, the default
/// given here applies.
struct CommonConfig : Service<CommonConfig> {
  /// A price that nobody can pay.
  static constexpr int32_t kNotForSale = 9'999'999;

  bool Load(std::string_view path);

  // Growing a card: gold for the cards consumed and the stars gained, and pieces for a whole card
  int32_t getGrowupGold(int32_t cardId, int32_t level, int32_t count) const;
  int32_t getComposeGold(int32_t rarity, int32_t fromLevel, int32_t toLevel) const;
  int32_t getCardPieceNeed(int32_t rarity) const;
  int32_t getStrategyGrowupGold(int32_t rarity, int32_t amount) const;
  int32_t getStrategySellGold(int32_t /*rarity*/) const { return 0; }

  // Inscriptions and runes, by rarity
  int32_t getBlessGold(int32_t rarity) const { return at(BlessGold, rarity); }
  int32_t getEnchantGold(int32_t rarity) const { return at(EnchantGold, rarity); }
  int32_t getInscriptionSellAdd(int32_t rarity) const { return at(InscriptionSell, rarity); }
  /// What the inscription or rune adds to the cost of its card. A rune may lower it.
  int32_t getInscriptionCostAdd(int32_t inscriptionId) const;
  int32_t getRuneCostAdd(int32_t runeId) const;
  /// `base` times the square of the section's rate in per cent; 10,000 for rates from 10,000 on.
  int32_t getBlessUpgradeRate(int32_t section, int32_t base) const;

  // The price of removing a card's inscription, growth, rune or skin
  int32_t getResetCardBlessCost(int32_t rarity) const {
    return at(InscriptionReset, rarity, kNotForSale);
  }
  int32_t getResetCardGrowCost(int32_t step) const { return at(CardGrowReset, step, kNotForSale); }
  int32_t getResetCardEnchantCost(int32_t rarity) const {
    return at(RuneReset, rarity, kNotForSale);
  }
  int32_t getRemoveCardSkinCost(int32_t rarity) const {
    return at(SkinRemove, rarity, kNotForSale);
  }

  /// The price of a refill after `n` on the same day; the last one holds for all further refills.
  int32_t getApRecoverCost(int32_t n) const;
  /// The price of another deck after `n`, and the VIP level needed for it; -1 when there is none.
  int32_t getBuyExtraDeckCost(int32_t n) const;
  int32_t getBuyExtraDeckVip(int32_t n) const;

  // Not in the file. Prices are in money.
  static constexpr int32_t kApRecover = 100, kPpRecover = 6;  // points of one refill
  static constexpr int32_t kPpRecoverMoney = 50;
  static constexpr int32_t kSceneResetMoney = 50;
  static constexpr int32_t kExploreLevel = 10, kExploreVip = 1;  // either of them opens it
  static constexpr int32_t kBless10Money = 10;  // times the factor of the VIP level

  // By rarity or step, from 1. The file sets only the first eight.
  std::array<int32_t, 9> BlessGold{2000, 3000, 5000, 10'000, 20'000, 50'000, 150'000, 500'000};
  std::array<int32_t, 9> InscriptionCost{0, 0, 1, 1, 2, 2, 3, 4};
  std::array<int32_t, 9> InscriptionSell{10, 20, 50, 200, 1000, 5000, 50'000, 500'000};
  std::array<int32_t, 9> InscriptionReset{10, 20, 50, 200, 1000, 5000, 10'000, 20'000};
  std::array<int32_t, 9> CardGrowReset{0, 0, 10, 30, 150, 600, 3000, 15'000};
  std::array<int32_t, 3> EnchantGold{500'000, 1'500'000, 5'000'000};
  std::array<int32_t, 3> RuneCost{1, 2, 3};
  std::array<int32_t, 3> RuneReset{5000, 10'000, 20'000};
  std::array<int32_t, 3> SkinRemove{6000, 12'000, 25'000};

  // Player levels that unlock something
  int32_t OpenEvent = 15, OpenStrategy = 25, OpenDailyrank = 15, OpenBoss = 30;
  int32_t OpenExpedition = 40;
  int32_t OpenSpeed = 5;  // of battles
  int32_t ChatLevelLimit = 40;
  int32_t SellCardLevel = 20, SellInscriptionLevel = 40;
  int32_t ResetCardGrowupLevel = 30, ResetCardBlessLevel = 50, ResetCardEnchantLevel = 60;
  int32_t SmashLevel = 55, EntireLevel = 60, RogLevel = 50, ExchangeShopLevel = 60;
  int32_t BindAccountLevel = 20;  // guests are asked to bind their account

  // Limits
  int32_t ShopMaxRefresh = 20;
  int32_t ChatMaxCache = 20;
  int32_t DailyBlessLimit = 30;  // not shown from 10,000 on
  int32_t MaxEvolveTimes = 7;
  int32_t MinInscriptionSellRare = 6;  // the highest rarity that can be sold
  int32_t GuildContributeMax = 100;

  // Prices in money
  int32_t PlayerRenameMoney = 100, GuildRenameMoney = 500;
  int32_t OneKeyEventCost = 10;

  // Arenas
  int32_t PVPIntervalMinute = 0;
  int32_t PVPIntervalCost = 0, PVPIntervalVip = 0;  // to fight again at once
  int32_t PVPRewardGold = 100, PVPRewardExp = 100;
  int32_t CompeteRefresh = 30;  // seconds to the next list of opponents
  int32_t EntireCompeteMoney = 100;
  int32_t EntireRewardCrystal = 50;
  int32_t EntireDeck = 2;
  int32_t EntireHP = 100;    // per cent
  DateTime ReplayBlockTime;  // records up to it can't be replayed

  // Smash
  int32_t SmashEnemyHP = 3000;  // for floors that name no HP
  int32_t SmashRefresh = 100;   // in money; how often is up to the VIP level
  bool SmashExplore = true;
  int32_t SmashHideHeadLevels = 200;  // every so many floors, -1 none

  // Rog
  int32_t RogEnemyHP = 3000;                          // for floors that name no HP
  int32_t RogPlayerLevel = 50, RogPlayerLevelUp = 5;  // at the start, and floors per further level
  int32_t RogNewCardLevel = 5;                        // every so many floors
  int32_t RogRefreshMoney = 0;                        // in money
  int32_t RogEventMoney = 0, RogRestartMoney = 1;     // in festival money of kind 0
  int32_t RogMoneyLevel = 50;                         // the floor from which events cost something
  int32_t RogMaxReset = 10, RogMaxRefresh = 10, RogMaxRestart = 1;
  bool RogGetInscription = true;

  int32_t GameSpeed = 150;  // the faster one, in per cent
  std::string WikiSite;     // empty: the menu doesn't offer it

  std::map<int32_t, int32_t> BlessUpgrade;  // rates by section
  std::vector<int32_t> APRecoverPrice;
  std::vector<int32_t> ExtraDeckPrice, ExtraDeckVip;

  // Read from the file, but without effect
  bool SellInscription = false, WorldBoss = false;
  int32_t DailyeventIntervalCost = 0;

  bool operator==(const CommonConfig&) const = default;

 private:
  template <size_t n>
  static int32_t at(const std::array<int32_t, n>& values, int32_t number, int32_t outside = 0) {
    return number >= 1 && number <= static_cast<int32_t>(n) ? values[number - 1] : outside;
  }
};

}  // namespace kelvara
