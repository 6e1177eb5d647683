#include "screens/guild/GuildInstanceDetailLayer.h"

#include "model/GuildRules.h"
#include "model/Player.h"
#include "model/StoryRules.h"
#include "net/ErrorKeys.h"
#include "net/messages/GuildMessages.h"
#include "screens/Openers.h"
#include "screens/campaign/StageParts.h"
#include "screens/guild/GuildParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EventClock.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Lineup, Fight, Reset, Paper, Bar, Chances, Used, Dealt, Countdown, Closed, Popups,
  Name, Rewards, Icon, Turns, HP, FirstReward
};
// clang-format on

constexpr Element note(int id, Point place) { return richText(id, 20, place, {300, 30}); }

constexpr auto kPaper = kStagePaper.id(Paper).holding(
    text("BOSS_TURN", 20, {220, 90}).anchor(kLeft),
    picture("UI/ActivityMenu/img_bosHpBg.png", {220, 115})
        .anchor({0, 0})
        .scale(1.1f)
        .holding(bar(Bar, "UI/ActivityMenu/img_bosHp.png", {}).size({205, 19}).scale(1.1f)),
    note(Used, {220, 50}).anchor(kLeft), note(Dealt, {220, 20}).anchor(kLeft));

constexpr auto kScreen = table(
    kTitleGround, stageButtons(Lineup, Fight),
    guildActionButton(Reset, "RESET_GUILD_INSTANCE_CHANCE", {550, 720}).textSize(24), kPaper,
    note(Chances, {320, 700}).wrap({164, 30}),
    text(Countdown, 20, {110, 720}).shadow(kBlack).fit({180, 0}),
    picture(kLockBarFile, {320, 480})
        .z(2)
        .id(Closed)
        .holding(
            text("GUILD_INSTANCE_DISABLE", 28, {190, 30}).anchor(kLeft).colour({245, 245, 245})),
    group(Popups, {}).z(3));  // above the bar

// Shown only if the tables have the chosen stage.
constexpr auto kStage =
    table(text(Name, 40, {320, 792}).fit(kTitleRoom),
          kDropBox.id(Rewards).holding(picture("UI/Scene/img_dropLst.png", {0, 180})));
constexpr auto kStageOnPaper = table(
    picture("UI/Common/img_headBak.png", {110, 85}), picture(Icon, {110, 85}),
    text(Turns, 20, {340, 90}).colour(kGold), text(HP, 22, {225, 123}).anchor(kLeft).fit({236, 0}));

const GuildInstanceConfig& config() { return GuildInstanceConfig::instance(); }

const GuildInstanceDetailConfig* chosenStage() {
  return config().getInstanceById(client().battle.guildInstanceLevel);
}

}  // namespace

bool GuildInstanceDetailLayer::init() {
  elements_.build(this, kScreen);
  elements_.onClick(Lineup, [this] { onClickLineup(); });
  elements_.onClick(Fight, [this] { onClickFight(); });
  elements_.onClick(Reset, [this] { onClickReset(); });
  return true;
}

void GuildInstanceDetailLayer::onEnter() {
  ReturnLayer::onEnter();
  refresh();
}

void GuildInstanceDetailLayer::onExit() {
  elements_.put(Popups, nullptr);
  stageElements_.clear();
  ReturnLayer::onExit();
}

void GuildInstanceDetailLayer::refresh() {
  MLProcess effort;
  stageElements_.clear();
  elements_.setProgress(Bar, 1);
  if (const GuildInstanceDetailConfig* stage = chosenStage()) {
    showStage(*stage);
    effort = effortOf(client().guildInstance, player().playerId, stage->id);
  }
  elements_.setText(Chances, strf("GUILD_INSTANCE_CHANCE", player().guildInstanceChances));
  elements_.setText(Used, strf("E_GUILD_INSTANCE_ALREADY_CHANCE", effort.chancesUsed));
  elements_.setText(Dealt, strf("E_GUILD_INSTANCE_ALREADY_DAMAGE", effort.damage));

  exec(0);
  schedule(&GuildInstanceDetailLayer::exec, 1);
}

void GuildInstanceDetailLayer::showStage(const GuildInstanceDetailConfig& stage) {
  stageElements_.build(this, kStage);
  stageElements_.build(elements_[Paper], kStageOnPaper);
  stageElements_.setText(Name, stage.name);
  stageElements_.setPicture(Icon, stage.icon);
  stageElements_.setText(Turns, stage.limitTurn);
  const int32_t hp = bossHpOf(client().guildInstance, stage);
  stageElements_.setText(HP, fmt::format("{} / {}", hp, stage.baseHP));
  if (stage.baseHP >= 1)
    elements_.setProgress(Bar, static_cast<float>(hp) / static_cast<float>(stage.baseHP));
  showRewards(stage.rewardDisplay);
}

void GuildInstanceDetailLayer::showRewards(const GeneralRewards& rewards) {
  int slot = 0;
  for (const GeneralRewardInfo& reward : itemsOf(rewards)) {
    const int id = FirstReward + slot;
    stageElements_.build(stageElements_[Rewards], dropSlot(slot++).id(id));
    stageElements_.put(id, RewardIcon::create(reward, {.popupParent = elements_[Popups],
                                                       .touchPriority = kDropBand}));
  }
}

void GuildInstanceDetailLayer::exec(float) {
  const WindowTurn window = instanceWindow(config(), DateTime::now());
  showEventClock(elements_, Countdown, window);
  for (const Id control : {Lineup, Fight, Reset}) elements_.setEnabled(control, window.running);
  elements_.setVisible(Closed, !window.running);
}

void GuildInstanceDetailLayer::onClickLineup() {
  if (const GuildInstanceDetailConfig* stage = chosenStage()) client().enemyLineup = stage->battle;
  elements_.put(Popups, openers::lineup(client().enemyLineup));
}

void GuildInstanceDetailLayer::onClickFight() {
  if (player().guildInstanceChances >= 1) return startBattle(BattleType::GuildInstance);
  refuseForToday(str("E_GUILD_INSTANCE_CHANCE_NOT_ENOUGH"), [this] { renew(); });
}

void GuildInstanceDetailLayer::onClickReset() {
  if (player().guildInstanceChances >= 1)
    return UICommon::tell(str("E_GUILD_INSTANCE_NONEED_RECOVER_CHANCE"));
  const int32_t price = config().getResetChanceCost(player().guildInstanceResetCount);
  UICommon::ask(strf("RESET_INSTANCE_CHANCE_MESSAGE", price, config().count), this,
                [this] { buyChances(); });
}

void GuildInstanceDetailLayer::buyChances() {
  send(MessageGuildInstanceBuyChance{}, this,
       onCode("E_GUILD_INSTANCE_NONEED_RECOVER_CHANCE"_code, [this] { renew(); }).thenError(),
       [this](auto& reply) {
         player() = reply.base;
         if (isOnStage()) refresh();
       });
}

void GuildInstanceDetailLayer::renew() {
  fetchGuildInstance(this, [this] { refresh(); });
}

}  // namespace kelvara
