#include "screens/modes/climbs/ClimbStageLayer.h"

#include "model/Player.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/CardSpriteMini.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

constexpr auto figureBox(int id, float x) {
  return picture("UI/Common/img_txtBg210x35.png", {x, 730})
      .anchor({0, 1})
      .holding(text(id, 20, {20, 0}).anchor({0, 0}).wrap({200, 28}));
}

constexpr int kBox = 0;

constexpr auto contentBox(float y, float height, const char* badge, float badgeY) {
  return frame(kBoxFile, {80, y}, {500, height})
      .id(kBox)
      .anchor({0, 0.5f})
      .holding(picture(badge, {0, badgeY}));
}

constexpr auto kRewardBox = contentBox(420, 140, "UI/Scene/img_msnLst.png", 60);
constexpr auto kEnemyBox = contentBox(380, 250, "UI/Scene/img_enemy.png", 165);

constexpr Point enemyPlace(int index) {
  const int column = index % 4, row = index / 4;
  return {95 + 110 * static_cast<float>(column), 232 - 120 * static_cast<float>(row)};
}

}  // namespace

void ClimbStageLayer::onEnter() {
  static constexpr auto kStage =
      table(kTitleGround.z(-1), kelvara::text(Name, 45, {320, 793}).fit({225, 0}),
            figureBox(Progress, 50), figureBox(Cost, 400),
            picture("UI/ActivityMenu/img_paper591X162.png", {27, 683})
                .anchor({0, 1})
                .holding(picture("UI/ActivityMenu/img_titleBg419X46.png", {140, 138})
                             .anchor({0, 1})
                             .holding(title("tlt_tgtj", {210, 8}).anchor({0.5f, 0})),
                         kelvara::text(Conditions, 25, {150, 92}).anchor({0, 1}).wrap({420, 67}),
                         group(Head, {90, 80})));
  ReturnLayer::onEnter();
  elements_.build(this, kStage);
  build();
  showNextFloor();
}

void ClimbStageLayer::onExit() {
  popup_.close();
  box_.clear();
  elements_.clear();
  ReturnLayer::onExit();
}

void ClimbStageLayer::showStage(const LevelDifficulty& level, const Keeper& keeper,
                                const std::string& progress) {
  elements_.setText(Name, keeper.name);
  elements_.setText(Progress, progress);
  elements_.setText(Cost, str("TOWER_COST", level.ap));
  elements_.setText(Conditions, level.special.getConditionDescription());

  CardSprite* head = CardSprite::create(keeper.icon);
  head->setCardSpriteType(CardSprite::Head);
  head->setScale(0.5f);
  head->setShowSmallBorder(false, true);
  elements_.put(Head, head);
}

void ClimbStageLayer::showRunStage(const ClimbLevel& level, const Keeper& keeper, int32_t progress,
                                   int32_t hidden) {
  showStage(level, keeper, str("SMASH_PROGRESS") + std::to_string(progress));
  box_.clear();
  box_.build(this, kEnemyBox);
  for (int index = 0; const CardLevelInfo& card : shownEnemies(level, hidden)) {
    auto* head = CardSpriteMini::create(card.id, card.level, card.star, CardSpriteMini::WithStars);
    attach(box_[kBox], head, enemyPlace(index++))->setAnchorPoint({0.5f, 1});
  }
}

void ClimbStageLayer::showRewards(const std::vector<GeneralRewardInfo>& rewards) {
  box_.clear();
  box_.build(this, kRewardBox);
  addLevelRewards(attach(box_[kBox], Node::create(), {40, 72}), rewards, {.popupParent = this});
}

bool ClimbStageLayer::checkAP(const LevelDifficulty& level) {
  if (player().ap >= level.ap) return true;
  UICommon::tell(str("E_NOT_ENOUGH_AP"));
  return false;
}

void ClimbStageLayer::endQuickClear(const RoleBase& base, const GeneralRewardsReturn& rewards,
                                    std::initializer_list<int> buttons) {
  Overlays::grantRewards(base, rewards, RewardOccasion::Explore, this, [this] {
    if (isOnStage()) onReturn();
  });
  if (!isOnStage()) return;
  showNextFloor();
  for (const int button : buttons) elements_.setEnabled(button, false);
}

void addLoweredCaption(Node* button, const char* key) {
  Elements().build(
      button, text(key, 28, middleOf(button) + Point{0, -5}).fit(roomOn(button->contentSize())));
}

}  // namespace kelvara
