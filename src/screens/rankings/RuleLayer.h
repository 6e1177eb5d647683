#pragma once

#include <optional>
#include <string>

#include "screens/rankings/PaperPage.h"
#include "screens/rankings/RewardTable.h"

namespace kelvara {

/// What the tables say about a ranked mode; empty when they lack it.
struct Rules {
  std::string text = {};  // rich text, not a key
  SpecialReward reward = {};
  std::optional<GeneralRewards> killReward = {};  // the last row, even when it is empty
  bool hasTitle = true;
};

struct RuleTab {
  const char* titleKey = "";
  Rules (*rules)() = nullptr;
  const char* nameKey = "";  // on the button that leads to it
};

/// The frame around the text, and where the text lies in it.
struct RuleBox {
  float height = 100, textLeft = 50, textWidth = 560;
};

struct RuleKind {
  PaperPlace place = {};
  RuleTab tab;
  RuleTab secondTab = {};  // if set, adds the corner button that switches between the two
  const char* pointsKey = "PVP_REWARD_PTS";
  RewardIcons icons = RewardIcons::Two;
  RuleBox box = {};
};

/// The rules of a ranked mode above its reward table. It sends no request: a screen reads the
/// tables once, a page on every entry.
class RuleLayer : public PaperPage {
 public:
  /// `kind` must outlive the layer.
  explicit RuleLayer(const RuleKind& kind) : PaperPage(kind.place), kind_(kind) {}
  bool init() override;
  void onEnter() override;

 private:
  void UpdateDisplay();

  const RuleKind& kind_;
  const RuleTab *shown_ = &kind_.tab, *other_ = &kind_.secondTab;
};

}  // namespace kelvara
