#include "screens/cards/GrowthScreen.h"

#include "base/Lookup.h"
#include "engine/Skeleton.h"
#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardOffers.h"
#include "ui/kit/SoundManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

GrowthScreen::GrowthScreen(const GrowthKind& kind, std::span<const Element> table)
    : ReturnLayer(kind.layerId, LayerId::CardView, kind.titleKey),
      kind_(kind),
      mother_(pickerRecord(CardSelectInfo::PickOne, kind.layerId)) {
  mother_->showSelected = false;
  elements_.build(this, table);
  elements_.setText(Gold, "0");
  elements_.onClick(MotherSlot, [this] {
    if (!motherIcon() && !animating_) onSelectMotherCard();
  });
  elements_.onClick(SelectMother, [this] { onSelectMotherCard(); });
  elements_.onClick(Grow, [this] { grow(); });
  elements_.button(Grow)->setSpends(true);
}

void GrowthScreen::onEnter() {
  ReturnLayer::onEnter();
  effects_.open(this, Node::create(), kind_.effectsZ);
  refresh();
}

void GrowthScreen::onExit() {
  if (std::exchange(animating_, false) && isMotherComplete()) mother_->selected.clear();
  detail_.close();
  motherIcon_.close();
  effects_.close();
  ReturnLayer::onExit();
}

void GrowthScreen::refresh() {
  animating_ = false;
  motherIcon_.close();
  const Card* card = mother();
  if (card) showMother(*card);
  elements_.setEnabled(SelectMother, true);
  show(card);
}

std::set<int64_t> GrowthScreen::motherCandidates() const {
  std::set<int64_t> uids;
  for (const auto& [uid, card] : role().cards)
    if (!kind_.isComplete || !kind_.isComplete(card)) uids.insert(uid);
  return uids;
}

void GrowthScreen::onSelectMotherCard() {
  clearOffer(*mother_);
  for (const int64_t uid : motherCandidates()) offerToGrow(*mother_, role(), role().cards.at(uid));
  UICommon::enterLayer(kind_.layerId, LayerId::CardSelect, mother_);
}

void GrowthScreen::showMother(const Card& card) {
  showCard(motherIcon_, card, kind_.motherPlace, [this, card] {
    showDetail(cardDetail<CardEnhanceDetailLayer>(card),
               [this](int result) { onCardDetailCallBack(result); });
  });
}

void GrowthScreen::onCardDetailCallBack(int result) {
  if (result == DetailResult::Change) onSelectMotherCard();
  if (result != DetailResult::Remove) return;
  mother_->selected.clear();
  onMotherRemoved();
  refresh();
}

CardSprite* GrowthScreen::showCard(PopupSlot<CardSprite>& slot, const Card& card, Point place,
                                   std::function<void()> tapped) {
  CardSprite* icon = CardSprite::create(card, true);
  icon->setPosition(place);
  icon->setScale(kCardScale);
  icon->onClick([this, tapped = std::move(tapped)] {
    if (!animating_) tapped();
  });
  return slot.open(this, icon, kCardZ);
}

void GrowthScreen::showDetail(DetailPopup* popup, DetailPopup::Callback callback) {
  if (!detail_.open(this, popup, DetailPopup::kZ)) return;
  popup->setCallback([this, callback = std::move(callback)](int result) {
    if (callback) callback(result);
    detail_.close();
  });
}

bool GrowthScreen::startSuccessAnimation(std::initializer_list<int> buttons) {
  if (!isOnStage()) return false;
  animating_ = true;
  for (const int id : {SelectMother, Grow}) elements_.setEnabled(id, false);
  for (const int id : buttons) elements_.setEnabled(id, false);
  SoundManager::instance().playSE(kind_.sound);
  return true;
}

Armature* GrowthScreen::playArmature(std::function<void()> ended) {
  auto* armature = createArmature(kind_.armature, kind_.armature);
  armature->setPosition(kind_.armaturePlace);
  if (ended) armature->setCompleteListener([ended = std::move(ended)](auto) { ended(); });
  armature->play("btlOp");
  effects()->addChild(armature);
  return armature;
}

void GrowthScreen::endSuccessAnimation() {
  if (!isMotherComplete()) return refresh();
  UICommon::tell(str(kind_.completeKey), this, [this] {
    mother_->selected.clear();
    if (isOnStage()) refresh();
  });
}

const Card* GrowthScreen::mother() const {
  return mother_->selected.empty() ? nullptr : findIn(role().cards, mother_->selected.front());
}

bool GrowthScreen::isMotherComplete() const {
  return kind_.isComplete && mother() && kind_.isComplete(*mother());
}

void enterGrowthScreen(int from, int to, const Card& card) {
  if (auto* screen = UICommon::getLayer<GrowthScreen>(to)) screen->setSelect(card);
  UICommon::visitLayer(from, to);
}

}  // namespace kelvara
