#pragma once

#include <functional>
#include <vector>

#include "model/GeneralRewards.h"
#include "ui/widgets/IconGridPopup.h"

// The popups that show several rewards. They are filled before they enter.

namespace kelvara {

/// Offers cards and inscriptions, numbered as `kFirstInscriptionOffer` says, and reports the one
/// that is tapped. It then removes itself, as after a tap outside it.
class RewardIconPopupLayer : public IconGridPopup {
 public:
  RewardIconPopupLayer()
      : IconGridPopup({.captionKey = "SELECT_REWARD_DESC", .barScaleY = 0, .bounces = true}) {}
  static RewardIconPopupLayer* create() { return make<RewardIconPopupLayer>(); }

  void setRewardInfo(std::vector<int> offers) { offers_ = std::move(offers); }
  void setCallback(std::function<void(int)> callback) { callback_ = std::move(callback); }

 private:
  int iconCount() const override { return static_cast<int>(offers_.size()); }
  Node* makeIcon(int index) override;
  void onClickBG() override { removeFromParent(); }

  std::vector<int> offers_;
  std::function<void(int)> callback_;
};

/// What a chest holds. It reports the index of the reward that the player has chosen and confirmed,
/// or -1 for a tap outside it; the opener removes it.
class ChestBoxPopupLayer : public IconGridPopup {
 public:
  ChestBoxPopupLayer() : IconGridPopup({.captionKey = "CHEST_BOX_INFO", .band = touch::kDeck}) {}
  static ChestBoxPopupLayer* create(bool selectable) {
    return make<ChestBoxPopupLayer>(selectable);
  }
  bool init(bool selectable);

  void setRewardInfo(GeneralRewards rewards) { rewards_ = std::move(rewards); }
  void setCallback(std::function<void(int)> callback) { callback_ = std::move(callback); }

 private:
  int iconCount() const override { return rewards_.rewardCount(); }
  Node* makeIcon(int index) override;
  void onClickBG() override { report(-1); }
  void askFor(int index);
  void report(int index);

  bool selectable_ = false;
  GeneralRewards rewards_;
  std::function<void(int)> callback_;
};

/// Lets the player choose from the chest among `rewards`, in a popup on `screen`; `chosen` gets the
/// index. False, with nothing shown, when there is no chest among them.
bool chooseFromChest(Node* screen, const GeneralRewards& rewards, std::function<void(int)> chosen);

/// What a random box may hold, with the chances in per cent.
class RandboxPopupLayer : public IconGridPopup {
 public:
  RandboxPopupLayer()
      : IconGridPopup({.captionKey = "RANDOM_BOX_INFO", .band = touch::kDeck, .rowHeight = 143}) {}
  static RandboxPopupLayer* create() { return make<RandboxPopupLayer>(); }

  void setRewardInfo(GeneralRewards rewards, std::vector<float> chances);
  void setOnCloseCallback(std::function<void()> callback) { onClose_ = std::move(callback); }

 private:
  int iconCount() const override { return rewards_.rewardCount(); }
  Node* makeIcon(int index) override;
  void onClickBG() override;

  GeneralRewards rewards_;
  std::vector<float> chances_;
  std::function<void()> onClose_;
};

/// The first four rewards of a list. A touch outside its panel closes it at once.
class TreasureLayer : public Popup {
 public:
  static TreasureLayer* create(const GeneralRewards& rewards) {
    return make<TreasureLayer>(rewards);
  }
  bool init(const GeneralRewards& rewards);

  void setOnCloseCallback(std::function<void()> callback) { onClose_ = std::move(callback); }
  bool onTouchBegan(const Touch&) override;

 private:
  std::function<void()> onClose_;
};

}  // namespace kelvara
