#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "model/GeneralRewards.h"
#include "model/GeneralRewardsReturn.h"
#include "ui/kit/Elements.h"
#include "ui/widgets/SceneNodes.h"

// The panels of the reward sequence. Each is complete after `make`, and centred on its origin.

namespace kelvara {

class CLabelNumber;
struct EntireCompeteInfo;

class RewardMessageNode : public Node {
 public:
  /// Its own effects begin once it has arrived.
  void startMoveIn();
  /// Whether a touch may cut it short now.
  bool isSkippable() const { return skippable_; }

 protected:
  struct Badge {
    std::function<Node*()> content;
    Point place;
  };

  virtual void endMoveIn();
  void addBadge(Node* parent, const Badge& badge, std::function<void()> ended = {});
  /// A multiplier gets a badge only when it is above 1.
  void queueBadges(float expRatio, Point expPlace, float goldRatio, Point goldPlace);
  void showAmounts(int32_t exp, int32_t gold);
  /// A tip after a defeat, and buttons that lead to where the player can grow stronger.
  void initGotoButtons();

  Elements elements_{touch::kRewards};
  /// By default the badges play on arrival, one after the other, and the panel waits for them.
  std::vector<Badge> badges_;
  bool skippable_ = true;
};

/// One thing that was received.
struct RewardMessageItemNode : RewardMessageNode {
  bool init(const GeneralRewardInfo& item);
};

struct RewardMessageGoldNode : RewardMessageNode {
  bool init(int32_t gold, float ratio);
};

/// The result of an ordinary battle.
struct RewardMessageExpGoldNode : RewardMessageNode {
  /// A `condition` of the victory gets a stamp that tells whether it `held`, but only in battle.
  bool init(const GeneralRewardsReturn& rewards, bool won, const std::string& condition, bool held,
            bool inBattle = true);
};

/// Experience, gold and a grid of all other things. Its badges play together and can be skipped.
class RewardMessageItemListNode : public RewardMessageNode {
 public:
  bool init(const GeneralRewardsReturn& rewards);

 protected:
  /// `head` is the first heading, with the row below it.
  void initList(std::span<const Element> head, const GeneralRewardsReturn& rewards);
  void initItems(const GeneralRewards& items, float top);
  void endMoveIn() override;
};

struct RewardMessageItemListNodeWithoutExp : RewardMessageItemListNode {
  bool init(const GeneralRewardsReturn& rewards);
};

struct RewardMessageGuildInstanceNode : RewardMessageItemListNode {
  bool init(const GeneralRewardsReturn& rewards, int32_t damage);
};

struct RewardMessageEntireCompeteNode : RewardMessageItemListNode {
  bool init(const GeneralRewardsReturn& rewards, const EntireCompeteInfo& standing);
};

/// Shows the points gained, then the total and the multiplier, then rolls the total up.
class RewardMessagePointsNode : public RewardMessageNode {
 protected:
  struct Points {
    int64_t gained = 0, before = 0, after = 0;
    float ratio = 1;
  };
  void initPoints(std::span<const Element> look, const Points& points);
  void endMoveIn() override;
  virtual void changePts();

  Node* content_ = nullptr;  // clipped to the inside of the panel

 private:
  void showPts(float dt);
  void showAllPts(float dt);

  Points points_;
  CLabelNumber *gained_ = nullptr, *total_ = nullptr;
};

/// The points of the weekend match, by default after a victory.
class RewardMessagePVPNode : public RewardMessagePointsNode {
 public:
  bool init(int32_t before, int32_t after, int32_t gained, float ratio, int32_t winStreak,
            bool won = true);

 private:
  void endMoveIn() override;
  void changePts() override;

  int32_t winStreak_ = 0;
  bool reachedReward_ = false;
};

struct RewardMessagePVPFailNode : RewardMessageNode {
  bool init();
};

class RewardMessageBossNode : public RewardMessagePointsNode {
 public:
  /// `count` tells which of the day's fights it was. The points of a test don't add to the total.
  bool init(int64_t before, int64_t gained, int32_t count, float ratio, bool test);

 private:
  void endMoveIn() override;

  std::string fight_;
};

struct RewardMessageLevelupNode : RewardMessageNode {
  bool init(const RoleBase& before, const RoleBase& after);
};

}  // namespace kelvara
