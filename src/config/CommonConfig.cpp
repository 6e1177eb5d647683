#include "config/CommonConfig.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "config/XmlTable.h"

namespace kelvara {

namespace {

/// The skill prototype by which a rune lowers the cost of its card.
constexpr int32_t kReduceCost = 507;

constexpr const char* kLevels[] = {"L1", "L2", "L3", "L4", "L5", "L6", "L7", "L8"};

template <size_t n>
void readLevels(std::array<int32_t, n>& values, const XmlElement& element) {
  if (!element) return;
  for (size_t i = 0; i < std::min(n, std::size(kLevels)); ++i)
    values[i] = element.number(kLevels[i]);
}

/// Defaults are only for a missing element: when it is there, the attributes that it lacks are 0.
template <class Field, class... Rest>
void readAll(const XmlElement& element, const char* name, Field& field, Rest&&... rest) {
  if (!element) return;
  field = Field();
  element(name, field);
  if constexpr (sizeof...(rest) > 0) readAll(element, rest...);
}

/// Reads each field from the attribute "value" of the element with its name.
template <class Field, class... Rest>
void readValues(const XmlElement& root, const char* name, Field& field, Rest&&... rest) {
  readAll(root.child(name), "value", field);
  if constexpr (sizeof...(rest) > 0) readValues(root, rest...);
}

}  // namespace

bool CommonConfig::Load(std::string_view path) {
  *this = CommonConfig();
  const XmlFile root(path);

  readLevels(BlessGold, root.child("BlessGold"));
  readLevels(InscriptionCost, root.child("InscriptionCost"));
  readLevels(InscriptionSell, root.child("InscriptionSell"));
  readLevels(InscriptionReset, root.child("InscriptionReset"));
  readLevels(CardGrowReset, root.child("CardGrowReset"));
  readLevels(EnchantGold, root.child("EnchantGold"));
  readLevels(RuneCost, root.child("RuneCost"));
  readLevels(RuneReset, root.child("RuneReset"));
  readLevels(SkinRemove, root.child("SkinRemove"));

  readAll(root.child("Open"), "event", OpenEvent, "strategy", OpenStrategy, "dailyrank",
          OpenDailyrank, "boss", OpenBoss, "expedition", OpenExpedition, "speed", OpenSpeed);
  readAll(root.child("PVPInterval"), "minute", PVPIntervalMinute, "cost", PVPIntervalCost, "vip",
          PVPIntervalVip);
  readAll(root.child("DailyeventInterval"), "cost", DailyeventIntervalCost);
  readAll(root.child("OneKeyEvent"), "cost", OneKeyEventCost);
  // In these two, a single missing attribute keeps its default.
  root.child("PVPReward")("gold", PVPRewardGold, "exp", PVPRewardExp);
  root.child("BindAccount")("level", BindAccountLevel);
  ReplayBlockTime.setTime_Str(root.child("ReplayBlock").text("time"));

  readValues(root, "ShopMaxRefresh", ShopMaxRefresh, "ChatMaxCache", ChatMaxCache, "ChatLevelLimit",
             ChatLevelLimit, "DailyBlessLimit", DailyBlessLimit, "MaxEvolveTimes", MaxEvolveTimes,
             "SellCardLevel", SellCardLevel, "SellInscriptionLevel", SellInscriptionLevel,
             "MinInscriptionSellRare", MinInscriptionSellRare, "ResetCardGrowupLevel",
             ResetCardGrowupLevel, "ResetCardBlessLevel", ResetCardBlessLevel,
             "ResetCardEnchantLevel", ResetCardEnchantLevel, "SellInscription", SellInscription,
             "PlayerRenameMoney", PlayerRenameMoney, "GuildRenameMoney", GuildRenameMoney,
             "GuildContributeMax", GuildContributeMax, "WorldBoss", WorldBoss);
  readValues(root, "CompeteRefresh", CompeteRefresh, "SmashLevel", SmashLevel, "SmashEnemyHP",
             SmashEnemyHP, "SmashRefresh", SmashRefresh, "SmashExplore", SmashExplore,
             "SmashHideHeadLevels", SmashHideHeadLevels, "EntireCompeteMoney", EntireCompeteMoney,
             "EntireLevel", EntireLevel, "EntireRewardCrystal", EntireRewardCrystal, "EntireDeck",
             EntireDeck, "EntireHP", EntireHP);
  readValues(root, "RogLevel", RogLevel, "RogPlayerLevel", RogPlayerLevel, "RogNewCardLevel",
             RogNewCardLevel, "RogEnemyHP", RogEnemyHP, "RogRefreshMoney", RogRefreshMoney,
             "RogMaxReset", RogMaxReset, "RogMaxRefresh", RogMaxRefresh, "RogPlayerLevelUp",
             RogPlayerLevelUp, "RogGetInscription", RogGetInscription, "RogEventMoney",
             RogEventMoney, "RogMoneyLevel", RogMoneyLevel, "RogRestartMoney", RogRestartMoney,
             "RogMaxRestart", RogMaxRestart);
  readValues(root, "ExchangeShopLevel", ExchangeShopLevel, "GameSpeed", GameSpeed, "WikiSite",
             WikiSite);

  fill(BlessUpgrade, root.child("BlessUpgrade").children("Section"), "id", keepFirst,
       [](int32_t& rate, const XmlElement& row) { row("rate", rate); });
  fill(APRecoverPrice, root.child("APRecoverPrice").children("apr"), "price");
  fill(ExtraDeckPrice, root.child("ExtraDeck").children("deck"), "price");
  fill(ExtraDeckVip, root.child("ExtraDeck").children("deck"), "vip");
  return static_cast<bool>(root);
}

int32_t CommonConfig::getGrowupGold(int32_t cardId, int32_t level, int32_t count) const {
  return count * tables().getCardExpByCardId(cardId, level).gold;
}

int32_t CommonConfig::getComposeGold(int32_t rarity, int32_t fromLevel, int32_t toLevel) const {
  int32_t price = at<5>({0, 2000, 4000, 6000, 10'000}, rarity + 1);
  int32_t gold = 0;
  for (int32_t level = 1; level < toLevel; ++level, price *= 2)
    if (level >= fromLevel) gold += price;
  return gold;
}

int32_t CommonConfig::getCardPieceNeed(int32_t rarity) const {
  return at<5>({0, 0, 0, 20, 30}, rarity + 1);
}

int32_t CommonConfig::getStrategyGrowupGold(int32_t rarity, int32_t amount) const {
  return rarity >= 0 && rarity <= 4 ? amount : 0;
}

int32_t CommonConfig::getInscriptionCostAdd(int32_t inscriptionId) const {
  const InscriptionConfig* inscription = tables().getInscriptionConfig(inscriptionId);
  return inscription ? at(InscriptionCost, inscription->rarity) : 0;
}

int32_t CommonConfig::getRuneCostAdd(int32_t runeId) const {
  const RuneConfig* rune = tables().getRuneConfig(runeId);
  if (!rune) return 0;
  const SkillConfig* skill = tables().getSkillConfig(runeId);
  const bool reduces = skill && skill->prototype == kReduceCost && !skill->values.empty();
  return at(RuneCost, rune->rarity) - (reduces ? skill->values[0] : 0);
}

int32_t CommonConfig::getBlessUpgradeRate(int32_t section, int32_t base) const {
  constexpr int32_t kMost = 10'000;
  const int32_t* rate = findIn(BlessUpgrade, section);
  if (!rate) return 0;
  return *rate >= kMost ? kMost : static_cast<int32_t>(int64_t{base} * *rate * *rate / kMost);
}

int32_t CommonConfig::getApRecoverCost(int32_t n) const { return priceAfter(APRecoverPrice, n); }

int32_t CommonConfig::getBuyExtraDeckCost(int32_t n) const {
  return valueOr(findAt(ExtraDeckPrice, n), -1);
}

int32_t CommonConfig::getBuyExtraDeckVip(int32_t n) const {
  return valueOr(findAt(ExtraDeckVip, n), -1);
}

}  // namespace kelvara
