#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Service.h"
#include "config/CardConfig.h"
#include "config/GearConfig.h"
#include "config/GuideConfig.h"
#include "config/LevelConfig.h"
#include "config/SkillConfig.h"
#include "config/StrategyConfig.h"

namespace kelvara {

struct Card;
struct Strategy;

/// The core tables of the game. Lists are in the order of their files.
struct ConfigTables {
  std::vector<CardConfig> cards;
  std::map<int32_t, SkillConfig> skills;                          // by id
  std::map<int32_t, std::vector<CardEvolveConfig>> evolvePrices;  // by rarity, then by step
  std::map<int32_t, std::vector<CardExp>> cardExp;                // by grow type and level

  std::vector<StrategyConfig> strategies;
  std::map<int32_t, std::vector<int32_t>> numbers;      // by grow type, from level 1
  std::map<int32_t, std::vector<int32_t>> strategyExp;  // by grow type and level

  std::map<int32_t, InscriptionConfig> inscriptions;  // by id, like runes and skins
  std::map<int32_t, InscriptionSkillSection> inscriptionsByRarity;
  std::vector<InscriptionConflictTypeSection> conflicts;
  std::map<int32_t, std::vector<int32_t>> rogInscriptions;  // by pool, from 0 to 4
  std::map<int32_t, RuneConfig> runes;
  std::map<int32_t, SkinConfig> skins;

  std::vector<BagConfig> bagSteps;
  std::vector<RoleExpConfig> roleLevels;  // by level, from 0
  std::map<int32_t, VipConfig> vipLevels;

  std::vector<std::string> tips;
  std::map<std::string, HelpConfig, std::less<>> help;  // by name
  std::vector<HelpConfig> helpDescriptions;
  std::vector<Billboard> billboards;
  std::vector<int32_t> cardGuide, inscriptionGuide, runeGuide, skinGuide;

  bool operator==(const ConfigTables&) const = default;
};

/// Loads the core tables, finds records and computes what follows from them. Pointers to records
/// are null when there is none, and valid until their table is loaded again.
class ConfigManager : public Service<ConfigManager> {
 public:
  ConfigManager() = default;
  explicit ConfigManager(ConfigTables tables);

  /// Loads the core tables and all others of the game from the files below `prefix`, each after
  /// those that it depends on. Nothing remains of what they held before.
  void loadConfig(std::string_view prefix);

  const ConfigTables& all() const { return tables_; }

  // Cards
  void loadCardConfig(std::string_view path);
  void loadCardEvolveConfig(std::string_view path);
  void loadCardExp(std::string_view path);
  const CardConfig* getCardConfig(int32_t id) const;
  int32_t getCardPower(const Card& card) const;
  /// Sort keys, the higher the stronger: for all cards, and for choosing cards to consume or to
  /// sell, where the fodder for that purpose ranks above all others.
  int64_t getCardSortId(const Card& card) const;
  int64_t getCardExpSortId(const Card& card) const;
  int64_t getCardGoldSortId(const Card& card) const;
  int32_t calcCost(const std::vector<Card>& cards) const;
  /// The price of an evolution, from step 0; false when there is none.
  bool getCardEvolveConfig(int32_t rarity, int32_t step, CardEvolveConfig& out) const;
  /// Adds what the card's evolutions have cost.
  void getTotalEvolves(const Card& card, std::vector<CardEvolveConfig>& out) const;
  /// What it takes from `level` to the next; zero outside the curve.
  CardExp getCardExp(int32_t growType, int32_t level) const;
  CardExp getCardExpByCardId(int32_t cardId, int32_t level) const;
  /// The experience from consuming a card. `count` is its stars, each of them worth a card.
  int32_t getCardSupplyExp(int32_t cardId, int32_t level, int32_t count) const;
  int32_t getCardTotalExp(const Card& card) const;

  // Skills
  void loadSkillConfig(std::string_view path);
  const SkillConfig* getSkillConfig(int32_t id) const;

  // Strategies
  void loadStrategyConfig(std::string_view path);
  void loadNumberConfig(std::string_view path);
  void loadStrategyExpConfig(std::string_view path);
  const StrategyConfig* getStrategyConfig(int32_t id) const;
  std::string getStrategyDescription(const StrategyConfig& config, int32_t level) const;
  /// An entry of a number table, by level from 1 or by index from 0; 0 outside the table.
  int32_t getStrategyParam(int32_t growType, int32_t level) const;
  int32_t getStrategyNumber(int32_t growType, int32_t index) const;
  int32_t getStrategyPower(const Strategy& strategy) const;
  int64_t getStrategySortId(const Strategy& strategy) const;
  int32_t getStrategyExp(int32_t growType, int32_t level) const;
  int32_t getStrategyMaxLevel() const { return 60; }
  int32_t getStrategySupplyExp(int32_t id, int32_t level) const;

  // Inscriptions, runes and skins
  void loadInscriptionConfig(std::string_view path);
  void loadRuneConfig(std::string_view path);
  void loadSkinConfig(std::string_view path);
  const InscriptionConfig* getInscriptionConfig(int32_t id) const;
  const InscriptionSkillSection* getInscriptionSkillSection(int32_t rarity) const;
  const RuneConfig* getRuneConfig(int32_t id) const;
  const SkinConfig* getSkinConfig(int32_t id) const;
  /// Adds the skill prototypes that a card can't have together with `type`.
  void addConflictType(int32_t type, std::vector<int32_t>& out) const;
  /// True when a card of that kind and stars can't take the inscription `newSkill`. `otherSkill` is
  /// the rune it carries, or 0.
  bool getBlessConflict(int32_t cardId, int32_t star, int32_t otherSkill, int32_t newSkill) const;
  /// True when such a card can't take the rune `newSkill`. `otherSkill` is its inscription, or 0.
  bool getEnchantConflict(int32_t cardId, int32_t star, int32_t otherSkill, int32_t newSkill) const;
  /// All inscriptions that the card can't take, in the order of the catalogue.
  bool getBlessConflictList(int32_t cardId, int32_t star, int32_t otherSkill,
                            std::vector<int32_t>& out) const;

  // Levels of the player
  void loadBagConfig(std::string_view path);
  void loadRoleExp(std::string_view path);
  void loadVipConfig(std::string_view path);
  /// The next step for a bag of that size; false for the largest one.
  bool getBagConfig(int32_t bagSize, BagConfig& out) const;
  /// A level outside the table gives the nearest one; never null.
  const RoleExpConfig* getRoleExp(int32_t level) const;
  int32_t getRoleMaxLevel() const { return static_cast<int32_t>(tables_.roleLevels.size()); }
  /// The privileges of a VIP level; for one that the table lacks, those of the next lower one.
  const VipConfig& getVipConfig(int32_t level) const;
  int32_t getVipLevel(int32_t amount) const;

  // Texts and catalogues
  void loadTipsConfig(std::string_view path);
  void loadHelpConfig(std::string_view path);
  void loadCardGuide(std::string_view path);
  void loadInscriptionGuide(std::string_view path);
  void loadRuneGuide(std::string_view path);
  void loadSkinGuide(std::string_view path);
  /// Not part of `loadConfig`: the announcements are read when they are shown.
  void loadBillboardInfo(std::string_view path);
  std::string getTip() const;
  HelpConfig getHelpConfig(std::string_view name) const;
  void getCardGuideList(std::vector<int32_t>& out) const { out = tables_.cardGuide; }
  void getInscriptionGuideList(std::vector<int32_t>& out) const { out = tables_.inscriptionGuide; }
  void getRuneGuideList(std::vector<int32_t>& out) const { out = tables_.runeGuide; }
  void getSkinGuideList(std::vector<int32_t>& out) const { out = tables_.skinGuide; }

  // Random picks
  /// The next number of a roll list.
  using Roll = std::function<int32_t()>;
  /// A card to conjure in battle, chosen by one roll; 0, and no roll used, when none fits. Country
  /// 4, rarity type 4 and sex 2 accept all; rarity types 0 to 3 mean rarities 4 to 1. A country of
  /// 10 or more is the type of a pool, and the rest is ignored.
  int32_t getBattleRandomCard(const Roll& roll, int32_t country, int32_t rarityType,
                              int32_t sex) const;
  /// Up to `n` random entries of a pool, without the excluded ones. A pool of at most `n` entries,
  /// however, is returned whole, including the excluded ones.
  std::vector<int32_t> getRogRandomCard(int32_t n, const std::vector<int32_t>& exclude,
                                        int32_t poolType) const;
  std::vector<int32_t> getRogRandomInscription(int32_t n, int32_t poolKey) const;

  bool operator==(const ConfigManager&) const = default;

 private:
  void indexCards();
  void buildRogInscriptions();

  ConfigTables tables_;
  std::unordered_map<int32_t, size_t> cardPlaces_;  // the first of each id
};

}  // namespace kelvara
