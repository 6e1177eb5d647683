#pragma once

#include <optional>
#include <string>

#include "screens/pvp/PaperPage.h"
#include "screens/pvp/RewardTable.h"

namespace kelvara {

/// What the tables say of a ranked mode; empty when they lack it.
struct Rules {
  std::string text = {};  // rich text, not a key
  SpecialReward reward = {};
  std::optional<GeneralRewards> killReward = {};  // the last row, even when it is empty
};

struct RuleTab {
  const char* titleKey = "";
  Rules (*rules)() = nullptr;
  const char* nameKey = "";  // on the button that leads to it
};

struct RuleKind {
  PaperPlace place = {};
  RuleTab tab;
  RuleTab secondTab = {};  // brings the corner button that changes between the two
  const char* pointsKey = "PVP_REWARD_PTS";
  RewardIcons icons = RewardIcons::Two;
  float boxHeight = 100;  // of the frame around the text
};

/// The rules of a ranked mode above its reward table. It sends nothing.
class RuleLayer : public PaperPage {
 public:
  /// The record must outlive the layer.
  explicit RuleLayer(const RuleKind& kind) : PaperPage(kind.place), kind_(kind) {}
  bool init() override;

 private:
  void UpdateDisplay();

  const RuleKind& kind_;
  const RuleTab *shown_ = &kind_.tab, *other_ = &kind_.secondTab;
};

}  // namespace kelvara
