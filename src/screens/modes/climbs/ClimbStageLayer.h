#pragma once

#include "model/GeneralRewardsReturn.h"
#include "screens/modes/climbs/ClimbViews.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The next floor of a climb before its battle. What it shows is rebuilt for every visit.
class ClimbStageLayer : public ReturnLayer {
 public:
  using ReturnLayer::ReturnLayer;
  void onEnter() override;
  void onExit() override;

 protected:
  enum Id { Name, Progress, Cost, Conditions, Head, kFirstOwnId };

  /// Adds the mode's buttons.
  virtual void build() = 0;
  /// Changes nothing when there is no next floor.
  virtual void showNextFloor() = 0;

  void showStage(const LevelDifficulty& level, const Keeper& keeper, const std::string& progress);
  /// The same for a floor of smash or rog, with its enemies.
  void showRunStage(const ClimbLevel& level, const Keeper& keeper, int32_t progress,
                    int32_t hidden);
  void showRewards(const std::vector<GeneralRewardInfo>& rewards);

  /// False, with a notice, when the player can't pay for the level.
  static bool checkAP(const LevelDifficulty& level);
  /// Grants the rewards of a quick clear, and goes back once they have been shown. `buttons` are
  /// disabled until then.
  void endQuickClear(const RoleBase& base, const GeneralRewardsReturn& rewards,
                     std::initializer_list<int> buttons);

  // The two places at the bottom of a smash or rog stage.
  static constexpr Point kDeckPlace{180, 200}, kFightPlace{440, 200};

  PopupSlot<Node> popup_;  // closes with the visit

 private:
  Elements box_;
};

constexpr const char* kRunButtonFile = "UI/Scene/btn_mdyDeck.png";
/// Adds the caption of a button with that picture, a little below its middle.
void addLoweredCaption(Node* button, const char* key);

}  // namespace kelvara
