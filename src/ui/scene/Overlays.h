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

/// What any screen can show above itself. Without a running game scene nothing is shown. An `owner`
/// stays alive for as long as the `then` beside it may be called.
namespace Overlays {

using Then = std::function<void()>;

// --- Rewards

/// Gives the player the rewards of a reply, and shows them. `then` runs after the last panel, or at
/// once when there is none.
void grantRewards(const RoleBase& base, const GeneralRewardsReturn& rewards,
                  RewardOccasion occasion = RewardOccasion::Plain, Node* owner = nullptr,
                  const Then& then = {});
/// Shows rewards that the player already has. If there is nothing to show, it returns false and
/// `then` never runs.
bool showRewardMessage(const Role& before, const Role& after, const GeneralRewardsReturn& rewards,
                       RewardOccasion occasion, Node* owner = nullptr, Then then = {});
/// The same with the plain panels, for rewards that didn't change the player's level.
void showRewards(const GeneralRewardsReturn& rewards);
/// Closes the panels; their callback does not run.
void closeRewardMessage();

// --- The story

/// For a dialogue that was read before, `then` runs within the call. For an unknown id it never
/// runs, and the result is false.
bool showDialog(int32_t id, Node* owner = nullptr, Then then = {});
/// Ends the dialogue; its `then` runs.
void closeDialog();

// --- The tutorial

/// Plays the player's current lesson from its first step, unless the tutorial is finished. A lesson
/// that has begun four times is left out until the next start of the game: the player may be unable
/// to finish it, for example because its card has left the deck.
void showTutorial();
void closeTutorial();
/// The tutorial's finger points at fixed places, so lists have to hold still while it is shown.
bool isTutorialShown();
/// Whether a refused request restarts the lesson, on the main screen. True only once per lesson:
/// what is refused twice may be refused every time, and the player must go on without the tutorial.
bool beginsLessonAnew();
/// A click on the control will end the current step, after its own handlers have run.
void addTutorialListener(Control* control);
void onNextStepTutorial();
/// Loads the steps that wait for events of the battle.
void loadTutorialBattle();
/// Starts the steps that wait for the event. False when there are none.
bool checkTutorialBattleEvent(int32_t event);
/// `then` runs once, when the current steps end, if `owner` is on stage at that time.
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
