#include "screens/campaign/VipLevelLayer.h"

#include "config/StageConfig.h"
#include "model/Player.h"
#include "screens/campaign/LevelSprite.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/StoryRequests.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Stages, Rule, Stage };

constexpr auto kScreen = table(stageList(Stages), cornerButton(Rule, "GUILD_INSTANCE_RULE"));
constexpr auto kRow = stageRow(Stage);

void fight(int32_t stageId) {
  client().battle.vipStageId = stageId;
  client().setCurrentBattleType(BattleType::VipStage);
  UICommon::enterLayer(LayerId::VipLevel, LayerId::VipLevelDetail, int64_t{stageId});
}

void showRow(Elements& row, const VipLevelBaseInfo& stage) {
  const int32_t tries = VipLevelInfo::instance().count;
  LevelSprite* node = LevelSprite::create(stage.id, stage.name, stage.icon);
  node->setLeftChance(tries - valueOr(role().getVipLevelProcess(stage.id)).times, tries);
  node->setOnFightCallback(fight);
  row.put(Stage, node);
}

}  // namespace

bool VipLevelLayer::init() {
  elements_.build(this, kScreen);
  elements_.onClick(Rule, [] {
    UICommon::visitLayer(LayerId::VipLevel, LayerId::HelpPage, std::string("VipLevel"));
  });
  return true;
}

void VipLevelLayer::onEnter() {
  ReturnLayer::onEnter();
  updateVipProgress(this, [this] {
    std::vector<VipLevelBaseInfo> stages;
    for (const auto& [id, stage] : VipLevelInfo::instance().stages) stages.push_back(stage);
    elements_.fill(Stages, std::move(stages), kRow, showRow, CellList::Keep);
  });
}

void VipLevelLayer::onExit() {
  elements_.list(Stages)->clear();
  ReturnLayer::onExit();
}

}  // namespace kelvara
