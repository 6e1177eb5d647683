#include <gmock/gmock.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <string>
#include <tuple>
#include <typeinfo>

#include "base/Files.h"
#include "config/BossConfig.h"
#include "config/CardPool.h"
#include "config/ChestBoxManager.h"
#include "config/CompeteConfig.h"
#include "config/DialogTextInfoManager.h"
#include "config/ExpeditionManager.h"
#include "config/GuildConfig.h"
#include "config/InsLuckyInfo.h"
#include "config/InviteConfig.h"
#include "config/ItemDesc.h"
#include "config/LevelInfoManager.h"
#include "config/PVPConfig.h"
#include "config/ProductManager.h"
#include "config/RandomBoxManager.h"
#include "config/RandomName.h"
#include "config/RewardManager.h"
#include "config/ShopLookupInfo.h"
#include "config/SmashRog.h"
#include "config/SmeltingInfo.h"
#include "config/SpecialEventRewardConfig.h"
#include "config/StageConfig.h"
#include "config/Tables.h"
#include "config/TextStrings.h"
#include "config/TowerInfo.h"
#include "config/WordFilter.h"
#include "config/XmlTable.h"
#include "model/BattleReplay.h"
#include "model/GearRules.h"
#include "model/GrowthRules.h"
#include "tests/base/LogLines.h"

namespace kelvara {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
namespace fs = std::filesystem;

std::string contentOf(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

/// The project's sample data, or the folder that GAME_DATA names. `change` may alter what is read.
struct SampleFiles : Files {
  using Change = std::optional<std::string> (*)(std::string content);

  SampleFiles() : before(install(this)) {
    const char* own = std::getenv("GAME_DATA");
    setResourcePath(own ? own : PROJECT_DIR "/sample/data/");
  }
  ~SampleFiles() override { install(before); }

  std::optional<std::string> read(std::string_view path) override {
    paths.emplace(path);
    const auto content = Files::read(path);
    return content && change ? change(*content) : content;
  }

  Change change = nullptr;
  std::set<std::string> paths;  // of all files that were read
  Files* before;
};

/// Replaces all tables that the game loads at its start with newly loaded ones.
template <class... Tables>
struct FreshOf {
  std::tuple<Installed<Tables>...> tables;

  FreshOf() { load(); }
  void load() {
    TextStrings::init();
    ConfigManager::instance().loadConfig("");
  }

  void expectSame(FreshOf& other) {
    const auto same = [&]<class Table>(Installed<Table>& own) {
      EXPECT_TRUE(*own == *std::get<Installed<Table>>(other.tables)) << typeid(Table).name();
    };
    std::apply([&](auto&... own) { (same(own), ...); }, tables);
  }
  void expectNoneEmpty() {
    const auto holdsSomething = []<class Table>(Installed<Table>& own) {
      EXPECT_FALSE(*own == Table()) << typeid(Table).name();
    };
    std::apply([&](auto&... own) { (holdsSomething(own), ...); }, tables);
  }
};
using Fresh = FreshOf<TextStrings, ConfigManager, CommonConfig, ProductManager, LevelInfoManager,
                      TowerInfoManager, ChestBoxManager, RandomBoxManager, CardPool, RewardManager,
                      SmeltingInfo, BossShowInfoManager, BossConfigManager, GuildBossConfigManager,
                      GuildConfig, InviteConfig, GuildInstanceConfig, SpecialEventRewardConfig,
                      ExpeditionManager, InsLuckyInfo, VipLevelInfo, SmashManager,
                      EntireCompeteManager, RogManager, PVPConfigManager, WordFilter, CompeteConfig,
                      ShopLookupInfo, DialogTextInfoManager, ItemDesc>;

struct SampleData : testing::Test {
  SampleFiles files;
  Installed<Log, LogLines> log;
};

TEST_F(SampleData, FillsEveryTableWithoutComplaint) {
  Fresh all;
  all.expectNoneEmpty();
  EXPECT_EQ(files.paths.size(), 46 + 3) << "46 data files and 3 with texts";
  Installed<RandomName> names;
  names->load();
  EXPECT_NE(names->getRandomName(), "");
  BattleReplay firstBattle;
  EXPECT_TRUE(firstBattle.load("config/FirstBattle.xml"));
  ConfigManager::instance().loadBillboardInfo("config/Billboard.xml");
  EXPECT_FALSE(tables().all().billboards.empty());
  EXPECT_THAT(log->lines, IsEmpty());
}

/// An attribute whose value is the id of a record in another table.
struct Reference {
  const char *element, *attribute;
  bool (*exists)(int32_t id);
};

bool isCard(int32_t id) { return tables().getCardConfig(id); }
bool makesCard(int32_t pieces) { return piecesNeeded(pieces) > 0; }
bool isSkill(int32_t id) { return tables().getSkillConfig(id); }
bool isInscription(int32_t id) { return tables().getInscriptionConfig(id); }
bool isRune(int32_t id) { return tables().getRuneConfig(id); }
bool isSkin(int32_t id) { return tables().getSkinConfig(id); }
bool isStrategy(int32_t id) { return tables().getStrategyConfig(id); }
bool isPill(int32_t type) {
  return !TextStrings::getString("GET_CARD_EVOLVE_PILL" + std::to_string(type)).empty();
}
bool isFestivalMoney(int32_t id) {
  return !TextStrings::getString("GET_FESTIVAL_MONEY" + std::to_string(id)).empty();
}
bool isLevel(int32_t id) {
  return LevelInfoManager::instance().getLevelInfo(id) ||
         ExpeditionManager::instance().getLevelInfo(id);
}
bool isChest(int32_t type) {
  return ChestBoxManager::instance().getChestBoxContent(type).rewardCount() > 0;
}
bool isBox(int32_t type) {
  std::vector<float> rates;
  return RandomBoxManager::instance().getRandomBoxContent(type, rates).rewardCount() > 0;
}

constexpr Reference kReferences[] = {
    {"Card", "id", isCard},
    {"CardPiece", "id", makesCard},
    {"RandomCard", "id", isCard},
    {"SpecialCard", "id", isCard},
    {"AbandonCard", "id", isCard},
    {"CardExchange", "cardid", isCard},
    {"Skin", "cardid", isCard},
    {"c", "v", isCard},
    {"sentence", "icon", isCard},
    {"Skill", "ID", isSkill},
    {"Strategy", "SkillID", isSkill},
    {"Inscription", "id", isInscription},
    {"Ins", "id", isInscription},
    {"Card", "ins", isInscription},
    {"Card", "inscription", isInscription},
    {"Rune", "id", isRune},
    {"Card", "rune", isRune},
    {"Skin", "id", isSkin},
    {"Card", "skin", isSkin},
    {"Strategy", "id", isStrategy},
    {"StrategyPiece", "id", isStrategy},
    {"Difficulty", "StrategyID", isStrategy},
    {"Floor", "StrategyID", isStrategy},
    {"Battle", "StrategyID", isStrategy},
    {"Level", "StrategyID", isStrategy},
    {"BattleId", "id", isLevel},
    {"Story", "preid", [](int32_t id) { return id < 0 || isLevel(id); }},
    {"Level", "StoryLock", isLevel},
    {"CampaignId", "id",
     [](int32_t id) -> bool { return LevelInfoManager::instance().getCampaignInfo(id); }},
    {"Dialog", "id",
     [](int32_t id) -> bool { return DialogTextInfoManager::instance().getDialogText(id); }},
    {"CardEvolvePill", "type", isPill},
    {"FestivalMoney", "id", isFestivalMoney},
    {"ChestBox", "type", isChest},
    {"RandomBox", "type", isBox},
};

void expectReferences(const std::string& file, const XmlElement& element) {
  for (const Reference& each : kReferences) {
    const int32_t id = std::string_view(element.name()) == each.element
                           ? element.number(each.attribute)
                           : 0;  // which stands for none
    EXPECT_TRUE(id == 0 || each.exists(id))
        << file << ": " << each.element << " " << each.attribute << " " << id;
  }
  for (const XmlElement& child : element.children()) expectReferences(file, child);
}

TEST_F(SampleData, NamesOnlyWhatExists) {
  Fresh all;
  files.paths.insert({"config/FirstBattle.xml", "server/Events.xml", "server/Shops.xml"});
  for (const std::string& path : std::set(files.paths))
    if (path.ends_with(".xml")) expectReferences(path, XmlFile(path));
  for (const auto& [id, inscription] : tables().all().inscriptions)
    EXPECT_TRUE(id == 0 || isSkill(id)) << "inscription " << id;
  for (const auto& [id, rune] : tables().all().runes)
    EXPECT_TRUE(id == 0 || isSkill(id)) << "rune " << id;
  for (int32_t id : {6016, 6017, 6018}) EXPECT_TRUE(isSkill(id)) << "afflictions lend this skill";
  for (const int32_t id : {0, 6})
    EXPECT_TRUE(LevelInfoManager::instance().getWorkdayEventInfo(id)) << id;
  EXPECT_THAT(log->lines, Each(Not(HasSubstr("can't be read"))));
}

using Gift = std::pair<int32_t, int32_t>;  // the reward's kind and its id

void addGifts(const GeneralRewards& given, std::set<Gift>& gifts) {
  for (const GeneralRewardInfo& gift : given.items)
    if (const RewardWord& id = getRewardKind(gift.type)->words[0])
      gifts.emplace(gift.type, id(gift));
}

/// Collects everything that the element and those in it give, sell or may contain.
void collectGifts(const XmlElement& element, std::set<Gift>& gifts) {
  constexpr std::string_view kGivers[] = {"Reward",  "RewardInfo", "FirstReward", "SlayReward",
                                          "Goods",   "Article",    "Gift",        "Box",
                                          "Rewards", "ChestBoxs"};
  GeneralRewards given;
  if (std::ranges::count(kGivers, element.name())) given.load(element);
  addGifts(given, gifts);
  for (const XmlElement& child : element.children()) collectGifts(child, gifts);
}

TEST_F(SampleData, GivesAllThatCanBeCollected) {
  Fresh all;
  files.paths.insert({"server/Events.xml", "server/Shops.xml"});
  std::set<Gift> gifts, collection;
  for (const std::string& path : std::set(files.paths))
    if (path.ends_with(".xml")) collectGifts(XmlFile(path), gifts);

  for (const int32_t id : tables().all().cardGuide)
    if (!ShopLookupInfo::instance().isInCardShop(id, 0)) collection.emplace(RewardType::Card, id);
  for (const int32_t id : {411, 412, 413}) collection.emplace(RewardType::Card, id);
  for (const auto& [id, inscription] : tables().all().inscriptions)
    collection.emplace(RewardType::Inscription, id);
  for (const auto& [id, rune] : tables().all().runes) collection.emplace(RewardType::Rune, id);
  for (const int32_t id : tables().all().skinGuide) collection.emplace(RewardType::Skin, id);
  for (int32_t type = 1; type <= 4; ++type) {
    collection.emplace(RewardType::RandomBox, type);
    collection.emplace(RewardType::ChestBox, type);
  }
  std::vector<Gift> missing;
  std::ranges::set_difference(collection, gifts, std::back_inserter(missing));
  EXPECT_THAT(missing, IsEmpty());
}

TEST_F(SampleData, GivesACardSomethingNewWithEachStar) {
  Fresh all;
  for (const int32_t id : tables().all().cardGuide) {
    const CardConfig& card = *tables().getCardConfig(id);
    for (int32_t star = 2; star <= card.maxStar; ++star)
      EXPECT_NE(card.getSkills(star), card.getSkills(star - 1)) << card.name << ", star " << star;
  }
}

TEST_F(SampleData, HasNoGearThatNoCardCanTake) {
  Fresh all;
  const auto isTaken = [](const GearRules& rules, int32_t id) {
    return std::ranges::any_of(tables().all().cardGuide, [&](int32_t cardId) {
      const Card card{.id = cardId,
                      .stars = tables().getCardConfig(cardId)->maxStar,
                      .evolve = common().MaxEvolveTimes};
      return rules.find(id)->rarity <= rules.topRarity(card) && !rules.clashes(card, id);
    });
  };
  for (const auto& [id, inscription] : tables().all().inscriptions)
    EXPECT_TRUE(isTaken(kInscriptionRules, id)) << inscription.name;
  for (const auto& [id, rune] : tables().all().runes)
    EXPECT_TRUE(isTaken(kRuneRules, id)) << rune.name;
}

TEST_F(SampleData, GivesCardsWhereTheirSourcesLead) {
  Fresh all;
  const LevelInfoManager& story = LevelInfoManager::instance();
  std::set<Gift> vaults;
  collectGifts(XmlFile("config/GuildInstanceLevelInfo.xml"), vaults);
  std::map<int32_t, std::set<int32_t>> explored;  // by card, the levels that give it
  for (const auto& [id, chapter] : story.battleFields())
    for (const int32_t level : chapter.levels) {
      std::set<Gift> gifts;
      if (const auto& explore = story.getLevelInfo(level)->explore)
        addGifts(explore->reward, gifts);
      for (const auto& [type, card] : gifts)
        if (type == RewardType::Card || type == RewardType::CardPiece) explored[card].insert(level);
    }
  for (const CardConfig& card : tables().all().cards) {
    EXPECT_EQ(vaults.contains({RewardType::Card, card.id}),
              ShopLookupInfo::instance().isInGiuldInstance(card.id, 0))
        << card.name;
    const LevelDropInfo* drops = story.getDropInfo(card.id);
    EXPECT_EQ(drops ? drops->levels : std::set<int32_t>(), explored[card.id]) << card.name;
  }
}

TEST_F(SampleData, HasSkillsAndStrategiesOfEveryKind) {
  Fresh all;
  std::set<int32_t> kinds, strategies;
  for (const auto& [id, skill] : tables().all().skills) kinds.insert(skill.prototype);
  for (const StrategyConfig& each : tables().all().strategies) strategies.insert(each.prototype);
  constexpr std::pair<int32_t, int32_t> kKinds[] = {
      {1, 18},    {40, 44},   {50, 66},   {68, 71},   {73, 77},   {79, 81},
      {84, 85},   {91, 105},  {200, 200}, {202, 208}, {220, 221}, {230, 238},
      {240, 241}, {250, 253}, {260, 262}, {270, 270}, {300, 304}, {310, 311},
      {330, 332}, {334, 334}, {336, 351}, {500, 507}};
  for (const auto& [first, last] : kKinds)
    for (int32_t kind = first; kind <= last; ++kind) EXPECT_TRUE(kinds.contains(kind)) << kind;
  for (int32_t kind = 1; kind <= 20; ++kind)
    EXPECT_TRUE(strategies.contains(kind) || kind == 19) << kind;
}

TEST_F(SampleData, TrainsNoStrategyForNothing) {
  Fresh all;
  for (const StrategyConfig& each : tables().all().strategies)
    for (int32_t level = 2; level <= tables().getStrategyMaxLevel(); ++level)
      EXPECT_TRUE(tables().getStrategyExp(each.growType, level) == 0 ||
                  tables().getStrategyDescription(each, level) !=
                      tables().getStrategyDescription(each, level - 1))
          << each.name << " at level " << level;
}

TEST_F(SampleData, TellsWhatAVipLevelGives) {
  Fresh all;
  for (const auto& [level, vip] : tables().all().vipLevels) {
    std::vector<std::string> perks{
        fmt::format("Vigour up to {}", vip.apMax), fmt::format("Room for {} cards", vip.bag),
        fmt::format("{} reset{} a day for each story battle", vip.sceneReset,
                    vip.sceneReset == 1 ? "" : "s"),
        fmt::format("Carving ten Blanks costs {} rubies", tenBlessPrice(vip.bless10))};
    if (vip.speed == 4) perks.emplace_back("The fastest battles");
    EXPECT_EQ(vip.texts, perks) << level;
  }
}

TEST_F(SampleData, TellsWhichSkillsAreCastOnlyOnEntry) {
  Fresh all;
  for (const auto& [id, skill] : tables().all().skills)
    EXPECT_EQ(skill.description.starts_with("As it enters, "), skill.summon) << id;
}

TEST_F(SampleData, TellsHowMuchLessACardCostsWithAFeather) {
  Fresh all;
  for (const int32_t id : {5071, 5072})
    EXPECT_EQ(tables().getSkillConfig(id)->description,
              fmt::format("Costs {} less.", -common().getRuneCostAdd(id)));
}

TEST_F(SampleData, LeavesNothingBehindWhateverIsLoadedNext) {
  const std::pair<const char*, SampleFiles::Change> kNext[] = {
      {"other numbers",
       [](std::string text) {
         std::ranges::replace(text, '1', '2');
         return std::optional(text);
       }},
      {"cut in the middle",
       [](std::string text) { return std::optional(text.substr(0, text.size() / 2)); }},
      {"XML instead of JSON, and the other way round",
       [](std::string text) {
         return std::optional<std::string>(text[0] == '<' ? "[\"a\"]" : "<A/>");
       }},
      {"only a root", [](std::string) { return std::optional<std::string>("<A/>"); }},
      {"empty", [](std::string) { return std::optional<std::string>(""); }},
      {"missing", [](std::string) { return std::optional<std::string>(); }},
  };
  for (const auto& [name, change] : kNext) {
    SCOPED_TRACE(name);
    files.change = nullptr;
    Fresh reloaded;
    files.change = change;
    reloaded.load();
    Fresh().expectSame(reloaded);
  }
}

/// Whatever looks like a text key, and everything that is passed to `getString`.
std::set<std::string> keysIn(const fs::path& source) {
  const auto isKey = [](std::string_view text) {
    return text.starts_with("tlt_") ||
           (text.find('_') != text.npos && std::isupper(text[0]) &&
            text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_{}") == text.npos);
  };
  std::set<std::string> keys;
  std::istringstream lines(contentOf(source));
  for (std::string line; std::getline(lines, line);) {
    line.resize(std::min(line.size(), line.find("//")));
    size_t start = 0, end = 0;
    while ((start = line.find('"', end)) != line.npos &&
           (end = line.find('"', start + 1)) != line.npos) {
      const std::string text = line.substr(start + 1, end++ - start - 1);
      if (isKey(text) || line.substr(0, start).ends_with("getString(")) keys.insert(text);
    }
  }
  return keys;
}

bool hasText(std::string key) {
  const auto has = [](const std::string& key) {
    return TextStrings::getString(key) + TextStrings::getTitle(key) != "";
  };
  // Some are made with a number, in their middle or at their end.
  if (const size_t place = key.find("{}"); place != key.npos) key.replace(place, 2, "1");
  return has(key) || has(key + "1");
}

TEST_F(SampleData, HasEveryTextThatTheCodeAsksFor) {
  Fresh all;
  for (const auto& file : fs::recursive_directory_iterator(PROJECT_DIR "/src")) {
    if (!file.is_regular_file()) continue;
    for (const std::string& key : keysIn(file.path()))
      EXPECT_TRUE(hasText(key)) << key << " in " << file.path().filename();
  }
}

}  // namespace
}  // namespace kelvara
