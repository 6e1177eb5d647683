#include "screens/guild/GuildInstanceMainLayer.h"

#include "model/GuildRules.h"
#include "model/Player.h"
#include "screens/campaign/LevelSprite.h"
#include "screens/campaign/StageParts.h"
#include "screens/guild/GuildParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Part { Rule, Stages, Stage };

constexpr auto kPage = table(cornerButton(Rule, "GUILD_INSTANCE_RULE"), stageList(Stages));
constexpr auto kRow = stageRow(Stage);

void fight(int32_t levelId) {
  client().battle.guildInstanceLevel = levelId;
  UICommon::enterLayer(LayerId::Guild, LayerId::GuildInstanceDetail);
}

void refreshDetail(Elements& row, const GuildInstanceDetailConfig& stage) {
  const GuildInstanceInfo& info = client().guildInstance;
  LevelSprite* node = LevelSprite::create(stage.id, stage.name, stage.icon);
  node->setOnFightCallback(fight);
  node->setEnable(GuildManager::instance().guild.level >= stage.unlockLevel,
                  str("GUILD_UNLOCK_LEVEL", stage.unlockLevel));
  node->setHp(bossHpOf(info, stage), stage.baseHP);
  node->setChance(effortOf(info, player().playerId, stage.id).chancesUsed);
  row.put(Stage, node);
}

void onInstanceRule() {
  UICommon::visitLayer(LayerId::Guild, LayerId::HelpPage, std::string("Instance"));
}

}  // namespace

bool GuildInstanceMainLayer::init() {
  elements_.build(this, kPage);
  elements_.onClick(Rule, onInstanceRule);
  return true;
}

void GuildInstanceMainLayer::onExit() {
  elements_.list(Stages)->clear();
  GuildPage::onExit();
}

void GuildInstanceMainLayer::layout() {
  fetchGuildInstance(this, [this] { refreshConfig(); });
}

void GuildInstanceMainLayer::refreshConfig() {
  std::vector<GuildInstanceDetailConfig> stages;
  for (const auto& [id, stage] : GuildInstanceConfig::instance().stages) stages.push_back(stage);
  elements_.fill(Stages, std::move(stages), kRow, refreshDetail);
}

}  // namespace kelvara
