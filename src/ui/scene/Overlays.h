#pragma once

#include <cstdint>
#include <functional>
#include <set>

namespace kelvara {

class Control;
class Node;
struct GeneralRewardsReturn;
struct Role;
struct RoleBase;

/// What a reward was given for; it decides the panels that show it.
enum class RewardOccasion {
  Plain = 0,
  BattleWon = 1,
  BattleWonUnpassed = 2,  // a condition of the victory was not met
  BattleLost = 3,
  Explore = 4,
  CampaignWon = 5,
  CampaignLost = 6,
  AllMails = 9,
  OneKeyClear = 10,
};

/// What any screen may raise above itself. Without a running game scene nothing is shown. The
/// `owner` of a function stays alive for as long as that may be called.
namespace Overlays {

using Then = std::function<void()>;

// --- Rewards

/// What a reply with rewards asks for: gives them to the player and shows them. `then` runs after
/// the last panel, and at once when there is none.
void grantRewards(const RoleBase& base, const GeneralRewardsReturn& rewards,
                  RewardOccasion occasion = RewardOccasion::Plain, Node* owner = nullptr,
                  const Then& then = {});
/// For rewards that the player has already. False, and `then` never runs, with nothing to show.
bool showRewardMessage(const Role& before, const Role& after, const GeneralRewardsReturn& rewards,
                       RewardOccasion occasion, Node* owner = nullptr, Then then = {});
/// The plain panels for such rewards, when the player's level is the same as before.
void showRewards(const GeneralRewardsReturn& rewards);
/// Closes the panels; their callback does not run.
void closeRewardMessage();

// --- The story

/// A dialogue that was read before ends within the call. False, and `then` never runs, for an
/// unknown id.
bool showDialog(int32_t id, Node* owner = nullptr, Then then = {});
/// Ends the dialogue; its `then` runs.
void closeDialog();

// --- The tutorial

/// Plays the steps of the player's progress from the first, unless the tutorial is finished.
void showTutorial();
void closeTutorial();
/// The tutorial's finger points at fixed places, so lists have to hold still while it is shown.
bool isTutorialShown();
/// Whether a refusal leads back to the start of the lesson, on the main screen. True only for the
/// first in each: what is refused twice may always be, and the player must find his own way.
bool beginsLessonAnew();
/// Makes a click on the control, after its own handlers, the end of the current step.
void addTutorialListener(Control* control);
void onNextStepTutorial();
/// Makes ready the steps that wait for the events of a battle.
void loadTutorialBattle();
/// True when steps waited for the event; they have begun.
bool checkTutorialBattleEvent(int32_t event);
/// `then` runs once, when the steps that have begun end, if `owner` is on stage at that time.
void setTutorialLayerCallback(Node* owner, Then then);

// --- Banners for what is new

/// Each reward is announced once, none before the end of the tutorial.
void checkNewReward();
/// Announces the slots above `seen`, each once in a run of the game.
void checkNewDeck(int32_t seen, int32_t unlocked);
void checkNewBattleField(const std::set<int32_t>& before, const std::set<int32_t>& after);
void checkNewCampaign(const std::set<int32_t>& before, const std::set<int32_t>& after);

}  // namespace Overlays

}  // namespace kelvara
