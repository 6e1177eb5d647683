#include <string>
#include <type_traits>

#include "config/BossConfig.h"
#include "config/CardPool.h"
#include "config/ChestBoxManager.h"
#include "config/CommonConfig.h"
#include "config/CompeteConfig.h"
#include "config/ConfigManager.h"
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
#include "config/RewardManager.h"
#include "config/ShopLookupInfo.h"
#include "config/SmashRog.h"
#include "config/SmeltingInfo.h"
#include "config/SpecialEventRewardConfig.h"
#include "config/StageConfig.h"
#include "config/TablesLock.h"
#include "config/TowerInfo.h"
#include "config/WordFilter.h"

namespace kelvara {

namespace {

struct Step {
  const char* file;
  void (*load)(ConfigManager& tables, const std::string& path);
};

template <class Manager, class Result, class Path>
Manager ownerOf(Result (Manager::*)(Path));

/// Calls `load` on `tables`, or on the singleton of any other class.
template <auto load>
void by(ConfigManager& tables, const std::string& path) {
  using Manager = decltype(ownerOf(load));
  if constexpr (std::is_same_v<Manager, ConfigManager>)
    (tables.*load)(path);
  else
    (Manager::instance().*load)(path);
}

// The order matters: inscriptions and runes take their names from the skills, and the enemies of
// bosses and stages their strength from the cards. The timetable has no step, since it is computed
// from these tables each time.
constexpr Step kSteps[] = {
    {"config/Bag.xml", by<&ConfigManager::loadBagConfig>},
    {"config/CardEvolveConfig.xml", by<&ConfigManager::loadCardEvolveConfig>},
    {"config/CardBaseInfo.xml", by<&ConfigManager::loadCardConfig>},
    {"config/CardSkill.xml", by<&ConfigManager::loadSkillConfig>},
    {"config/Inscription.xml", by<&ConfigManager::loadInscriptionConfig>},
    {"config/Rune.xml", by<&ConfigManager::loadRuneConfig>},
    {"config/Skin.xml", by<&ConfigManager::loadSkinConfig>},
    {"config/Strategy.xml", by<&ConfigManager::loadStrategyConfig>},
    {"config/NumberConfig.xml", by<&ConfigManager::loadNumberConfig>},
    {"config/StrategyExpConfig.xml", by<&ConfigManager::loadStrategyExpConfig>},
    {"config/CardExpConfig.xml", by<&ConfigManager::loadCardExp>},
    {"config/ExpConfig.xml", by<&ConfigManager::loadRoleExp>},
    {"config/VipReward.xml", by<&ConfigManager::loadVipConfig>},
    {"config/CommonConfig.xml", by<&CommonConfig::Load>},
    {"config/Pay.xml", by<&ProductManager::Load>},
    {"config/LevelInfo.xml", by<&LevelInfoManager::load>},
    {"config/TowerInfo.xml", by<&TowerInfoManager::load>},
    {"config/ChestBox.xml", by<&ChestBoxManager::load>},
    {"config/RandomBox.xml", by<&RandomBoxManager::load>},
    {"config/CardPool.xml", by<&CardPool::Load>},
    {"config/Rewards.xml", by<&RewardManager::load>},
    {"config/Smelting.xml", by<&SmeltingInfo::load>},
    {"config/SpecialBossLevelInfo.xml", by<&BossShowInfoManager::load>},
    {"config/GuildBossLevelInfo.xml", by<&BossShowInfoManager::loadGuild>},
    {"config/SpecialBossLevelInfo.xml", by<&BossConfigManager::Load>},
    {"config/GuildBossLevelInfo.xml", by<&GuildBossConfigManager::load>},
    {"config/GuildConfig.xml", by<&GuildConfig::load>},
    {"config/InviteConfig.xml", by<&InviteConfig::load>},
    {"config/GuildInstanceLevelInfo.xml", by<&GuildInstanceConfig::load>},
    {"config/SpecialReward.xml", by<&SpecialEventRewardConfig::load>},
    {"config/ExpeditionInfo.xml", by<&ExpeditionManager::Load>},
    {"config/InsLuckyInfo.xml", by<&InsLuckyInfo::Load>},
    {"config/VipLevelInfo.xml", by<&VipLevelInfo::load>},
    {"config/SmashInfo.xml", by<&SmashManager::load>},
    {"config/EntireCompete.xml", by<&EntireCompeteManager::load>},
    {"config/RogInfo.xml", by<&RogManager::Load>},
    {"config/PVPLevelInfo.xml", by<&PVPConfigManager::load>},
    {"config/wordblock.json", by<&WordFilter::load>},
    {"fonts/tipstext.xml", by<&ConfigManager::loadTipsConfig>},
    {"fonts/help.xml", by<&ConfigManager::loadHelpConfig>},
    {"config/CardGuide.xml", by<&ConfigManager::loadCardGuide>},
    {"config/InscriptionGuide.xml", by<&ConfigManager::loadInscriptionGuide>},
    {"config/RuneGuide.xml", by<&ConfigManager::loadRuneGuide>},
    {"config/SkinGuide.xml", by<&ConfigManager::loadSkinGuide>},
    {"config/Compete.xml", by<&CompeteConfig::load>},
    {"config/ShopLookupInfo.xml", by<&ShopLookupInfo::load>},
    {"config/DialogText.xml", by<&DialogTextInfoManager::load>},
    {"fonts/ItemDesc.xml", by<&ItemDesc::load>},
};

}  // namespace

void ConfigManager::loadConfig(std::string_view prefix) {
  const std::lock_guard lock(tablesLock());
  for (const Step& step : kSteps) step.load(*this, std::string(prefix) + step.file);
}

}  // namespace kelvara
