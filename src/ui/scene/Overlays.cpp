#include "ui/scene/Overlays.h"

#include <utility>
#include <vector>

#include "base/Settings.h"
#include "config/RewardManager.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/ClientManager.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/NotificationManager.h"
#include "ui/scene/OverlayLayers.h"

namespace kelvara::Overlays {

namespace {

// Message boxes lie between the rewards and the banners.
constexpr int kTutorialZ = 80, kDialogZ = 90, kRewardsZ = 91, kBannersZ = 2000;
constexpr const char* kTutorialFile = "config/TutorialInfo.xml";

LoginScene* scene() { return LoginScene::getLoginScene(); }

Then keepingAlive(Node* owner, Then then) {
  return [owner = RetainRef<Node>(owner), then = std::move(then)] {
    if (then) then();
  };
}

/// Null until the tutorial was first needed.
TutorialLayer* tutorial() { return scene() ? scene()->overlays().tutorial.get() : nullptr; }

TutorialLayer* buildTutorial() {
  if (scene() && !tutorial()) {
    scene()->overlays().tutorial = make<TutorialLayer>();
    scene()->addChild(tutorial(), kTutorialZ);
  }
  return tutorial();
}

void unlockBattleSpeed(int32_t levelBefore, int32_t levelAfter) {
  constexpr int32_t kFaster = 2;
  const int32_t opens = common().OpenSpeed;
  if (levelBefore >= opens || levelAfter < opens) return;
  Settings::instance().set(stored::kBattleSpeed, kFaster);
  Settings::instance().flush();
  client().battle.speedSetting = kFaster;
}

using Unlocks = std::vector<SPopupType>;

/// Returns those of `ids` that are not in `known` yet, and adds them to it.
Unlocks takeNew(SPopupType::Type type, const std::set<int32_t>& ids, std::set<int32_t>& known) {
  Unlocks unlocks;
  for (const int32_t id : ids)
    if (known.insert(id).second) unlocks.push_back({type, id});
  return unlocks;
}

void announce(const Unlocks& unlocks) {
  RewardPopupLayer* banners = scene()->overlays().banners;
  if (!banners->parent()) scene()->addChild(banners, kBannersZ);
  banners->showReward(unlocks);
}

void announceOnce(SPopupType::Type type, const std::set<int32_t>& ids,
                  std::set<int32_t>& announced) {
  if (!scene()) return;
  const Unlocks unlocks = takeNew(type, ids, announced);
  if (unlocks.empty()) return;
  ClientManager::instance().saveUserConfig();
  announce(unlocks);
}

void announcePlaces(SPopupType::Type type, std::set<int32_t> before,
                    const std::set<int32_t>& after) {
  const Unlocks unlocks = takeNew(type, after, before);
  if (unlocks.empty() || !scene()) return;
  announce(unlocks);
}

}  // namespace

// --- Rewards

void grantRewards(const RoleBase& base, const GeneralRewardsReturn& rewards,
                  RewardOccasion occasion, Node* owner, const Then& then) {
  const Role before = role();
  client().updateReward(base, rewards);
  NotificationManager::notifyApFull(base.ap);
  if (!showRewardMessage(before, role(), rewards, occasion, owner, then) && then) then();
}

bool showRewardMessage(const Role& before, const Role& after, const GeneralRewardsReturn& rewards,
                       RewardOccasion occasion, Node* owner, Then then) {
  unlockBattleSpeed(before.base.level, after.base.level);
  if (!scene()) return false;
  RewardMessageLayer* layer = scene()->overlays().rewards;
  if (!layer->showRewardMessage(before, after, rewards, occasion,
                                keepingAlive(owner, std::move(then))))
    return false;
  if (!layer->parent()) scene()->addChild(layer, kRewardsZ);
  return true;
}

void showRewards(const GeneralRewardsReturn& rewards) {
  showRewardMessage(role(), role(), rewards, RewardOccasion::Plain);
}

void closeRewardMessage() {
  if (scene()) scene()->overlays().rewards->endRewardMessage(false);
}

// --- The story

bool showDialog(int32_t id, Node* owner, Then then) {
  if (!scene() || !DialogTextInfoManager::instance().getDialogText(id)) return false;
  DialogLayer* layer = scene()->overlays().dialog.open(scene(), make<DialogLayer>(), kDialogZ);
  layer->showDialog(id, keepingAlive(owner, std::move(then)));
  return true;
}

void closeDialog() {
  if (DialogLayer* layer = scene() ? scene()->overlays().dialog.get() : nullptr) layer->endDialog();
}

// --- The tutorial

void showTutorial() {
  constexpr int32_t kTries = 4;
  if (client().isTutorialFinished() || !buildTutorial()) return;
  if (++scene()->overlays().lessonStarts[player().tutorialProgress] > kTries)
    return closeTutorial();
  tutorial()->Load(kTutorialFile);
  // Before `refresh`, which hides it again when there are no steps.
  tutorial()->setVisible(true);
  tutorial()->refresh();
}

void closeTutorial() {
  if (tutorial()) tutorial()->close();
}

bool isTutorialShown() { return tutorial() && tutorial()->getCurrentTutorialInfo(); }

bool beginsLessonAnew() {
  const int32_t lesson = player().tutorialProgress;
  return scene() && std::exchange(scene()->overlays().refusedLesson, lesson) != lesson;
}

void addTutorialListener(Control* control) {
  if (!control || !scene()) return;
  if (client().isTutorialFinished() && !isTutorialShown()) return;
  // The handler owns its number, so that the number expires with the control.
  auto& hooks = scene()->overlays().tutorialHooks;
  std::erase_if(hooks, [](const auto& hook) { return hook.second.expired(); });
  if (const auto old = hooks[control].lock()) control->removeHandler(*old);
  const auto number = std::make_shared<int>();
  *number = control->onClick([number] { onNextStepTutorial(); });
  hooks[control] = number;
}

void onNextStepTutorial() {
  if (tutorial()) tutorial()->nextTutorialInfo();
}

void loadTutorialBattle() {
  if (buildTutorial()) tutorial()->LoadBattleTutorial(kTutorialFile);
  closeTutorial();
}

bool checkTutorialBattleEvent(int32_t event) {
  return tutorial() && tutorial()->checkBattleTutorial(event);
}

void setTutorialLayerCallback(Node* owner, Then then) {
  if (!tutorial()) return;
  tutorial()->setCallback([owner = RetainRef<Node>(owner), then = std::move(then)] {
    if (then && (!owner || owner->isOnStage())) then();
  });
}

// --- Banners

void checkNewReward() {
  if (!client().isTutorialFinished()) return;
  std::set<int32_t> keys;
  RewardManager::instance().getAllUnlockedReward(role(), GuildManager::instance().guild, keys);
  announceOnce(SPopupType::Reward, keys, ClientManager::instance().announcedRewards);
}

void checkNewDeck(int32_t seen, int32_t unlocked) {
  std::set<int32_t> slots;
  for (int32_t slot = unlocked; slot > seen; --slot) slots.insert(slot);
  announceOnce(SPopupType::DeckSlot, slots, ClientManager::instance().announcedDecks);
}

void checkNewBattleField(const std::set<int32_t>& before, const std::set<int32_t>& after) {
  announcePlaces(SPopupType::BattleField, before, after);
}

void checkNewCampaign(const std::set<int32_t>& before, const std::set<int32_t>& after) {
  announcePlaces(SPopupType::Campaign, before, after);
}

}  // namespace kelvara::Overlays
