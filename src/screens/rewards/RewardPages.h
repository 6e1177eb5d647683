#pragma once

#include <functional>
#include <vector>

#include "screens/rewards/RewardRules.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// A page of the rewards screen: entries of the reward rules, to be claimed.
class RewardPage : public TitledLayer {
 public:
  void onEnter() override;

  /// Runs when the rows have changed after a tap.
  void setOnReceiveCallback(std::function<void()> callback) { onReceive_ = std::move(callback); }
  virtual void showRewards() = 0;
  virtual bool hasReceivable() const = 0;

 protected:
  void claim(int32_t ruleId, int32_t index);
  void renew();

 private:
  std::function<void()> onReceive_;
};

/// The sign-in page: a row for each gift that comes every day, or once.
class RewardDailyLayer : public RewardPage {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

  void showRewards() override;
  bool hasReceivable() const override;

 private:
  void showRow(Elements& row, const SignInRow& gift);
  void onAppCommentBack();
};

/// The milestones of one rule that are not claimed yet.
class RewardDetailLayer : public RewardPage {
 public:
  bool init() override;
  void onEnter() override;
  /// The rule; to be set before the first entry.
  void setInfo(int32_t id) { ruleId_ = id; }

  void showRewards() override;
  bool hasReceivable() const override;

 private:
  void showRow(Elements& row, const RewardInfo& entry);

  int32_t ruleId_ = 0;
  std::vector<RewardInfo> entries_;
};

}  // namespace kelvara
