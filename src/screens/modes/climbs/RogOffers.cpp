#include "screens/modes/climbs/RogOffers.h"

#include <set>

#include "base/Lookup.h"
#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/gear/GearDetailLayer.h"
#include "screens/modes/climbs/ClimbStageLayer.h"
#include "screens/modes/climbs/RogDeckLayer.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

bool RogOfferLayer::init(int pickCount, std::vector<int32_t> offered) {
  const std::set<int32_t> different(offered.begin(), offered.end());
  pickCount_ = std::min(pickCount, static_cast<int>(different.size()));
  offered_ = std::move(offered);
  return true;
}

Node* RogOfferLayer::makeIcon(int index) {
  const int32_t id = offered_[index];
  RewardIcon* icon = RewardIcon::create(rewardOf(id), {.touchPriority = band()});
  icon->setCallback([this, id](RewardIcon*) { onClicked(id); });
  if (contains(chosen_, id)) attach(icon, sprite("UI/Common/selected.png"), kIconMiddle);
  return icon;
}

void RogOfferLayer::onClicked(int32_t id) {
  if (std::erase(chosen_, id) > 0) return refresh();
  if (isFull()) return;
  DetailPopup* detail = createDetail(id);
  detail->setCallback([this, id](int result) { onDetailCallBack(id, result); });
  above_.open(this, detail, DetailPopup::kZ);
}

void RogOfferLayer::onDetailCallBack(int32_t id, int result) {
  above_.close();
  if (result != DetailResult::Select) return;
  chosen_.push_back(id);
  refresh();
  if (isFull()) onChoiceFull();
}

void RogOfferLayer::onClickBG() {
  if (callback_) callback_({});
}

void RogOfferLayer::report() const {
  if (callback_) callback_(chosen_);
}

// --- Cards

std::string RogCardPopupLayer::caption() const {
  return formatText(RogOfferLayer::caption(), pickCount());
}

GeneralRewardInfo RogCardPopupLayer::rewardOf(int32_t id) const {
  GeneralRewardInfo reward;
  reward.type = RewardType::Card;
  reward.card.id = id;
  reward.setCount(1);
  return reward;
}

DetailPopup* RogCardPopupLayer::createDetail(int32_t id) const {
  return cardDetail<CardDetailSelectLayer>(lentCard(role().rog, id));
}

void RogCardPopupLayer::onChoiceFull() {
  UICommon::ask(strf("ROG_SELECT_CARD_COMFIRM", pickCount()), this, [this] {
    if (isOnStage()) report();
  });
}

// --- Inscriptions

void RogInsPopupLayer::refresh() {
  constexpr int kEditDeck = 0;
  RogOfferLayer::refresh();
  // The button is rebuilt after each new panel, so that it lies above the panel of a long offer.
  deckButton_.clear();
  deckButton_.build(this, button(kEditDeck, "", {320, 320}).look(kRunButtonFile));
  addLoweredCaption(deckButton_[kEditDeck], "MODIFY_DECK");
  deckButton_.onClick(kEditDeck, [this] {
    // The button would take the taps on the editor.
    deckButton_.setVisible(kEditDeck, false);
    openRogDecks(this, above_, [this] { deckButton_.setVisible(kEditDeck, true); });
  });
}

GeneralRewardInfo RogInsPopupLayer::rewardOf(int32_t id) const {
  GeneralRewardInfo reward;
  reward.type = RewardType::Inscription;
  reward.inscription.id = id;
  reward.setCount(1);
  return reward;
}

DetailPopup* RogInsPopupLayer::createDetail(int32_t id) const {
  return InscriptionDetailSelectLayer::create(id);
}

}  // namespace kelvara
