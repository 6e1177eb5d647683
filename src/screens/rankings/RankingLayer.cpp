#include "screens/rankings/RankingLayer.h"

#include "screens/Openers.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {
enum Id { Rows, OtherTab, Rule };
}  // namespace

bool RankingLayer::init() {
  elements_.build(this, paperList(Rows));
  if (kind_.secondTab.fetch) {
    elements_.build(this, cornerButton(OtherTab, "").shadow(kBlack));
    elements_.onClick(OtherTab, [this] { showTab(1 - shown_); });
  }
  if (kind_.ruleLayer != LayerId::None) {
    elements_.build(this, cornerButton(Rule, "RULE").shadow(kBlack));
    elements_.onClick(Rule, [this] { UICommon::enterLayer(selfId(), kind_.ruleLayer); });
  }
  return true;
}

void RankingLayer::onEnter() {
  PaperPage::onEnter();
  showTab(shown_);
}

void RankingLayer::onExit() {
  lineup_.close();
  if (isPage()) elements_.list(Rows)->clear();
  PaperPage::onExit();
}

bool RankingLayer::renew() {
  return kept_[shown_].renew(DateTime::now().getTime_t(), tab(shown_).keptSeconds);
}

void RankingLayer::showTab(int index) {
  shown_ = index;
  setTitle(tab(index).titleKey);
  if (elements_.has(OtherTab)) elements_.setText(OtherTab, str(tab(1 - index).nameKey));
  if (!renew()) return updatePlayers();
  tab(index).fetch(this, [this, index](Ranking reply) {
    onRanking(reply);
    kept_[index].reply = std::move(reply);
    if (isOnStage() && index == shown_) updatePlayers();
  });
}

void RankingLayer::updatePlayers() {
  showRanking(elements_, Rows, ranking(), kind_.columns, [this](const BattlePlayerInfo& player) {
    lineup_.open(this, openers::lineup(player));
  });
}

}  // namespace kelvara
