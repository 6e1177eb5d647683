#include "screens/campaign/VipLevelDetailLayer.h"

#include "model/Player.h"
#include "model/StoryRules.h"
#include "screens/Openers.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/StoryRequests.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/StartBattle.h"
#include "ui/widgets/EventClock.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Lineup, Fight, Paper, Drops, Countdown, Chances, Closed, Locked, Requirement, Popups,
  Name, Cost, Icon, Condition, Drop
};
// clang-format on

constexpr Element kBar = picture(kLockBarFile, {}).z(2).hidden();
constexpr Point kBarMiddle{280, 30}, kPicturePlace{110, 85};

constexpr auto kScreen = table(
    kTitleGround.z(-1), stageButtons(Lineup, Fight),
    kStagePaper.id(Paper).holding(picture("UI/Common/img_headBak.png", kPicturePlace)),
    kDropBox.id(Drops).holding(picture("UI/Scene/img_dropLst.png", {0, 190}),
                               picture("UI/Scene/img_dropSingle.png", {0, 45})),
    text(Countdown, 20, {110, 720}).fit({180, 0}), richText(Chances, 20, {270, 700}, {300, 30}),
    kBar.at({320, 480}).id(Closed).holding(text("VIPLEVEL_DISABLE", 28, kBarMiddle)),
    kBar.at({320, 360}).id(Locked).holding(text(Requirement, 28, kBarMiddle)),
    group(Popups, {}).z(3));

constexpr auto kStage = table(text(Name, 40, {320, 792}).fit(kTitleRoom),
                              text(Cost, 20, {520, 720}).colour({245, 245, 245}));
constexpr auto kOnPaper = table(picture(Icon, kPicturePlace),
                                text(Condition, 20, {220, 90}).anchor(kLeft).fit({360, 60}));

}  // namespace

std::map<int, GeneralRewardInfo> dropSlots(const VipLevelBaseInfo& stage) {
  std::map<int, GeneralRewardInfo> slots;
  const auto place = [&](const GeneralRewards& drops, int slot) {
    for (const GeneralRewardInfo& drop : itemsOf(drops)) slots[slot++] = drop;
  };
  place(stage.rewardDisplay, 0);
  place(stage.rewardDisplay2, std::max(static_cast<int>(slots.size()), kDropsInRow));
  return slots;
}

bool VipLevelDetailLayer::init() {
  elements_.build(this, kScreen);
  elements_.onClick(Lineup, [this] { onClickLineup(); });
  elements_.onClick(Fight, [this] { onClickFight(); });
  return true;
}

void VipLevelDetailLayer::setParam(const ScreenParam& stage) {
  if (const auto* id = std::get_if<int64_t>(&stage)) stageId_ = static_cast<int32_t>(*id);
}

void VipLevelDetailLayer::onEnter() {
  ReturnLayer::onEnter();
  showUI();
}

void VipLevelDetailLayer::onExit() {
  elements_.put(Popups, nullptr);
  stageElements_.clear();
  ReturnLayer::onExit();
}

void VipLevelDetailLayer::showUI() {
  exec(0);
  schedule(&VipLevelDetailLayer::exec, 1);
  showChances();
  const VipLevelBaseInfo* shown = stage();
  if (!shown) return;
  elements_.setText(Requirement, str("VIP_UNLOCK_LEVEL", shown->unlockLevel));
  stageElements_.build(this, kStage);
  stageElements_.build(elements_[Paper], kOnPaper);
  stageElements_.setText(Name, shown->name);
  stageElements_.setText(Cost, str("TOWER_COST", shown->ap));
  stageElements_.setPicture(Icon, shown->icon);
  stageElements_.setText(Condition, shown->special.getConditionDescription());
  showDrops(*shown);
}

void VipLevelDetailLayer::showChances() {
  elements_.setText(Chances,
                    strf("GUILD_INSTANCE_CHANCE", VipLevelInfo::instance().count - chancesUsed()));
}

void VipLevelDetailLayer::showDrops(const VipLevelBaseInfo& stage) {
  for (const auto& [slot, drop] : dropSlots(stage)) {
    stageElements_.build(elements_[Drops], dropSlot(slot).id(Drop + slot));
    stageElements_.put(Drop + slot, RewardIcon::create(drop, {.popupParent = elements_[Popups],
                                                              .touchPriority = kDropBand}));
  }
}

void VipLevelDetailLayer::exec(float) {
  const VipLevelInfo& times = VipLevelInfo::instance();
  const WindowTurn window =
      turnInOneWeek({times.weekstarthour, times.weekendhour}, DateTime::now());
  showEventClock(elements_, Countdown, window);

  const int32_t vipLevel = player().vipLevel;
  const bool locked = stage() && vipLevel < stage()->unlockLevel;
  const bool open = stage() && window.running;
  for (const Id button : {Lineup, Fight}) elements_.setEnabled(button, open && !locked);
  elements_.setVisible(Closed, !open && !locked);
  elements_.setVisible(Locked, locked);
}

void VipLevelDetailLayer::onClickLineup() {
  if (stage()) elements_.put(Popups, openers::lineup(stage()->battle));
}

void VipLevelDetailLayer::onClickFight() {
  const auto* progress = role().getVipLevelProcess(stageId_);
  if (progress && progress->times >= VipLevelInfo::instance().count)
    return refuseForToday(str("E_VIPLEVEL_CHANCE_NOT_ENOUGH"),
                          [this] { updateVipProgress(this, [this] { showChances(); }); });
  client().battle.vipStageId = stageId_;
  startBattle(BattleType::VipStage);
}

const VipLevelBaseInfo* VipLevelDetailLayer::stage() const {
  return VipLevelInfo::instance().getVipLevelInfo(stageId_);
}

int32_t VipLevelDetailLayer::chancesUsed() const {
  return valueOr(role().getVipLevelProcess(stageId_)).times;
}

}  // namespace kelvara
