#include "screens/rankings/RuleLayer.h"

#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Text, Steps, OtherTab };

constexpr auto rulePage(RuleBox box) {
  return table(frame(kBoxFile, {320, 680}, {590, box.height}),
               richText(Text, 22, {box.textLeft, 638}, {box.textWidth, 75}).align(AlignX::Centre),
               paperList(Steps, 145, 470));
}

}  // namespace

bool RuleLayer::init() {
  elements_.build(this, rulePage(kind_.box));
  if (kind_.secondTab.rules) {
    elements_.build(this, cornerButton(OtherTab, "").shadow(kBlack));
    elements_.onClick(OtherTab, [this] {
      std::swap(shown_, other_);
      UpdateDisplay();
    });
  }
  if (!isPage()) UpdateDisplay();
  return true;
}

void RuleLayer::onEnter() {
  PaperPage::onEnter();
  if (isPage()) UpdateDisplay();
}

void RuleLayer::UpdateDisplay() {
  const Rules rules = shown_->rules();
  if (rules.hasTitle) setTitle(shown_->titleKey);
  if (elements_.has(OtherTab)) elements_.setText(OtherTab, str(other_->nameKey));
  elements_.setText(Text, rules.text);
  std::vector<RewardStep> steps = rewardSteps(rules.reward, kind_.pointsKey);
  if (rules.killReward) steps.push_back({str("BOSS_KILL_REWARD"), *rules.killReward, true});
  showRewardTable(elements_, Steps, std::move(steps), kind_.icons, this);
}

}  // namespace kelvara
