#include "screens/pvp/RuleLayer.h"

#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Text, Steps, OtherTab };

constexpr auto rulePage(float boxHeight) {
  return table(frame("UI/Common/img_cntBg9Slc.png", {320, 680}, {590, boxHeight}),
               richText("", 22, {40, 630}, {560, 100}).id(Text).align(AlignX::Left, AlignY::Centre),
               paperList(Steps, 145, 470));
}

}  // namespace

bool RuleLayer::init() {
  if (!PaperPage::init()) return false;
  elements_.build(this, rulePage(kind_.boxHeight));
  if (kind_.secondTab.rules) {
    elements_.build(this, cornerButton(OtherTab, "").shadow(kBlack));
    elements_.onClick(OtherTab, [this] {
      std::swap(shown_, other_);
      UpdateDisplay();
    });
  }
  UpdateDisplay();
  return true;
}

void RuleLayer::UpdateDisplay() {
  const Rules rules = shown_->rules();
  setTitle(shown_->titleKey);
  if (elements_.has(OtherTab)) elements_.setText(OtherTab, str(other_->nameKey));
  elements_.setText(Text, rules.text);
  std::vector<RewardStep> steps = rewardSteps(rules.reward, kind_.pointsKey);
  if (rules.killReward) steps.push_back({str("BOSS_KILL_REWARD"), *rules.killReward, true});
  showRewardTable(elements_, Steps, std::move(steps), kind_.icons, this);
}

}  // namespace kelvara
