#pragma once

#include <functional>
#include <string>

#include "model/GeneralRewards.h"
#include "ui/kit/PopupSlot.h"
#include "ui/kit/TouchPriority.h"

namespace kelvara {

struct RewardIconOptions {
  /// Receives the popups; it must live as long as the icon is on stage. Null opens none.
  Node* popupParent = nullptr;
  int touchPriority = touch::kControl;
  bool showText = true;
  Colour textColour = kWhite;
  float fontSize = 20;
  std::string title = {};  // below the icon of several rewards
  bool showBorder = true;  // of currencies, pills and boxes
  bool showStars = true;   // of a card reward
  /// Touches on a card must start in this area, in world coordinates; lists clip them anyway.
  Rect scissorRect = {};
  GeneralRewards boxContent = {};  // left out of what a random box shows
};

/// What a reward's icon shows as its amount: a number below 0 means that it isn't known.
int32_t amountOf(const GeneralRewardInfo& reward);

/// The icon of a reward, a price or a whole list of them, with its amount or name below. It is
/// placed by its upper left corner, and a tap on it opens the details.
///
///   elements_.put(Prize, RewardIcon::create(mail.attachment, {.popupParent = this}));
class RewardIcon : public Node {
 public:
  using Options = RewardIconOptions;
  using Callback = std::function<void(RewardIcon*)>;

  static RewardIcon* create(const GeneralRewardInfo& reward, const Options& options) {
    return create(GeneralRewards{{reward}}, options);
  }
  /// Null for an empty list, a chest for more than one reward.
  static RewardIcon* create(const GeneralRewards& rewards, const Options& options) {
    return make<RewardIcon>(rewards, options);
  }
  /// The chest without a list, which opens nothing.
  static RewardIcon* createTreasure(const Options& options) { return make<RewardIcon>(options); }
  bool init(const GeneralRewards& rewards, const Options& options);
  bool init(const Options& options);

  /// Called for taps on a card, piece, inscription, rune or skin, which then open nothing.
  void setCallback(Callback callback) { onClick_ = std::move(callback); }
  /// Called for a long press on a card reward.
  void setLongPressCallback(Callback callback) { onLongPress_ = std::move(callback); }

  const GeneralRewards& rewards() const { return rewards_; }
  /// The amount or name, also when it is not shown.
  const std::string& caption() const { return caption_; }
  /// Null for a thing that the tables lack.
  Node* picture() const { return picture_; }

  void onExit() override;

 private:
  void buildOne(const GeneralRewardInfo& reward);
  void buildGroup();
  void addCaption(const std::string& text, Point anchor);
  void open(Node* popup, int z = 0);

  GeneralRewards rewards_;
  Options options_;
  std::string caption_;
  Callback onClick_, onLongPress_;
  Node* picture_ = nullptr;  // a child
  PopupSlot<Node> popup_;
  bool popupLeavesWithIcon_ = false;
};

/// The first five rewards side by side, around the origin of `row`.
void addRewardRow(Node* row, const GeneralRewards& rewards, const RewardIconOptions& options);
/// All rewards side by side, to the right of the origin of `row`. Four fill the box of a level;
/// more are shrunk to fit it.
void addLevelRewards(Node* row, const std::vector<GeneralRewardInfo>& rewards,
                     const RewardIconOptions& options);

}  // namespace kelvara
