#include "screens/deck/DeckView.h"

#include <algorithm>

#include "config/Tables.h"
#include "engine/Action.h"
#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardSelectLayer.h"
#include "screens/cards/StrategySelectLayer.h"
#include "screens/deck/DeckChoices.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {

namespace {

enum Id { Content, StrategyPlace, StrategyName, StrategyHint, StartTurn, UnlockLevel };

constexpr int kGroundZ = -100, kEmptyZ = -1, kPickerZ = 10;

constexpr auto strategyCorner(float bottom) {
  return group({0, bottom})
      .holding(frame(kBoxFile, {47, 0}, {280, 116})
                   .anchor({0, 0})
                   .holding(picture(kStrategyPlateFile, {110, 75}).anchor({0, 0}),
                            strategyName(StrategyName, {188, 88})),
               group(StrategyPlace, {105, 58}),
               button(StartTurn, "STRATEGY_AI", {240, 37}).textSize(28));
}

constexpr Element kStrategyHint = picture("UI/Strategy/stg_hint.png", {}).id(StrategyHint);
constexpr Element kSlotGround = picture(kSlotFile, {}).z(kGroundZ);
constexpr Element kLock = picture("UI/EmbattleMenu/img_embLck.png", {}).z(kEmptyZ);

constexpr auto unlockHint(Point place) {
  return table(picture("UI/EmbattleMenu/img_tipCrdLckBg.png", place).z(kEmptyZ),
               text(UnlockLevel, 22, place).fit({104, 0}).colour(kGold).z(kEmptyZ));
}

Action* pulse() {
  return RepeatForever::create(Sequence::create(FadeIn::create(0.6f), FadeOut::create(1.2f)));
}

std::optional<int64_t> takePick(CardSelectInfo& task) {
  const std::vector<int64_t> picks = std::exchange(task.selected, {});
  return picks.empty() ? std::nullopt : std::optional(picks.front());
}

}  // namespace

bool DeckView::init(const Style& style) {
  style_ = style;
  frame_.setBand(style.band);
  frame_.build(this, group(Content, {}));
  for (int slot = 0; slot < kDeckSlots; ++slot)
    frame_.build(content(), kSlotGround.at(placeOf(slot)));
  frame_.build(content(), strategyCorner(style.strategyBottom));
  frame_.onClick(StartTurn, [this] { onBtnSetAI(); });

  const CardSelectInfo task{
      .mode = CardSelectInfo::PickForDeck, .returnLayer = style.pickerReturn, .maxCount = 1};
  cardTask_ = std::make_shared<CardSelectInfo>(task);
  strategyTask_ = std::make_shared<CardSelectInfo>(task);
  return true;
}

void DeckView::onEnter() {
  Layer::onEnter();
  refreshUI();
}

void DeckView::onExit() {
  closeDetail();
  Layer::onExit();
}

Node* DeckView::content() const { return frame_[Content]; }

Point DeckView::placeOf(int slot) const {
  const int column = slot % 4, row = slot / 4;
  return {128 + 128 * static_cast<float>(column), style_.upperRow - 190 * static_cast<float>(row)};
}

int DeckView::slotOf(const Node* widget) const {
  return static_cast<int>(std::ranges::find(slots_, widget) - slots_.begin());
}

// --- Drawing

void DeckView::refreshUI() {
  applyPicks();
  edited().tidy();
  marks_.clear();
  drawSlots();
  drawStrategy();
  frame_.setEnabled(StartTurn, allowsStartTurn());
  onRefreshed();
}

void DeckView::applyPicks() {
  if (const auto card = takePick(*cardTask_)) edited().put(selectedSlot_, *card);
  if (const auto strategy = takePick(*strategyTask_)) edited().pickStrategy(*strategy);
}

void DeckView::forgetPicks() {
  cardTask_->selected.clear();
  strategyTask_->selected.clear();
}

void DeckView::drawSlots() {
  for (CardSpriteInDeck* widget : std::exchange(slots_, {}))
    if (widget) widget->removeFromParent();
  const DeckSource& source = edited().source();
  const int open = source.slotCount();
  for (int slot = 0; slot < open; ++slot) drawCard(slot);

  if (!style_.showsLocks || open == kDeckSlots) return;
  for (int slot = open; slot < kDeckSlots; ++slot) marks_.build(content(), kLock.at(placeOf(slot)));
  if (const auto level = source.nextSlotLevel()) {
    marks_.build(content(), unlockHint(placeOf(open)));
    marks_.setText(UnlockLevel, str("SLOT_UNLOCK_LEVEL", *level));
  }
}

void DeckView::drawCard(int slot) {
  const std::optional<Card> card = edited().card(slot);
  CardSpriteInDeck* widget = card ? CardSpriteInDeck::create(*card) : CardSpriteInDeck::create();
  if (!widget) return;
  slots_[slot] = widget;
  widget->setPosition(placeOf(slot));
  widget->setScale(kSlotScale);
  widget->setTouchPriority(style_.band);
  // Swaps move widgets between slots, so each looks up its slot when it is touched.
  widget->onClick([this, widget] { onCardClicked(slotOf(widget)); });
  if (card) {
    widget->setCardSpriteType(CardSprite::Deck);
    widget->setDraggable(style_.dragsInTutorial || client().isTutorialFinished());
    widget->addHandler(CardSpriteInDeck::kDragEnd,
                       [this](Control* sender, int) { onCardDragEnd(slotOf(sender)); });
  }
  content()->addChild(widget, card ? 0 : kEmptyZ);
}

void DeckView::drawStrategy() {
  const Strategy strategy = edited().strategy().value_or(Strategy{});
  strategy_ = StrategySprite::create(strategy, StrategySprite::Icon);
  strategy_->setTouchPriority(style_.band);
  strategy_->onClick([this] { showStrategySelectLayer(); });
  frame_.put(StrategyPlace, strategy_);
  frame_.setText(StrategyName, nameOf(strategy));
  if (strategy.id != 0) return;
  marks_.build(frame_[StrategyPlace], kStrategyHint);
  marks_[StrategyHint]->runAction(pulse());
}

// --- Cards

void DeckView::onCardClicked(int slot) {
  selectedSlot_ = slot;
  const std::optional<Card> card = edited().card(slot);
  if (!card) return showSelectLayer();
  auto* detail = cardDetail<CardDetailDeckLayer>(
      *card, [this](int result) { onDeckCardDetailCallBack(result); });
  if (!popup_.open(this, detail)) return;
  prepareDetail(*detail);
  content()->setVisible(false);
}

void DeckView::prepareDetail(CardDetailDeckLayer& detail) {
  detail.setExpeditionDeck(true);
  detail.setDropGotoEnable(false);
}

void DeckView::onDeckCardDetailCallBack(int result) {
  closeDetail();
  if (result == DetailResult::Remove) {
    edited().put(selectedSlot_, 0);
    return refreshUI();
  }
  onDetailClosed();
  if (result == DetailResult::Change) showSelectLayer();
}

void DeckView::onDetailClosed() {
  slots_[selectedSlot_]->removeFromParent();
  drawCard(selectedSlot_);
}

void DeckView::closeDetail() {
  popup_.close();
  content()->setVisible(true);
}

void DeckView::onCardDragEnd(int slot) {
  if (slot == kDeckSlots) return;  // the click came first and has replaced the deck's widgets
  const Point dropped = slots_[slot]->position();
  for (int other = 0; other < kDeckSlots; ++other)
    if (other != slot && slots_[other] && slots_[other]->boundingBox().contains(dropped))
      return swapCard(slot, other);
  slots_[slot]->setPosition(placeOf(slot));
}

void DeckView::swapCard(int dragged, int target) {
  edited().swapCard(dragged, target);
  std::swap(slots_[dragged], slots_[target]);
  for (const int slot : {dragged, target}) slots_[slot]->runActionMoveTo(placeOf(slot));
  onRefreshed();
}

// --- Pickers

void DeckView::showSelectLayer() {
  edited().offerCards(selectedSlot_, *cardTask_);
  openCardPicker(cardTask_);
}

void DeckView::showStrategySelectLayer() {
  edited().offerStrategies(*strategyTask_);
  openStrategyPicker(strategyTask_);
}

void DeckView::openCardPicker(const Task& task) { showPicker(make<DeckCardSelectLayer>(), task); }

void DeckView::openStrategyPicker(const Task& task) {
  showPicker(make<DeckStrategySelectLayer>(), task);
}

void DeckView::showPicker(PickerLayer* picker, const Task& task) {
  picker->initInfo(task);
  picker->setCallback([this] { refreshUI(); });
  popup_.open(this, picker, kPickerZ);
}

void DeckView::onBtnSetAI() {
  const std::optional<int32_t> first = edited().firstStartTurn();
  if (!first) return;
  SetAILayer* turns = make<SetAILayer>();
  for (int choice = 0; choice < DeckDraft::kStartTurnChoices; ++choice)
    turns->addItem(str("SET_AI_BTN_LABEL", *first + choice), choice == edited().startTurnChoice());
  turns->setCallback([this](int choice) {
    popup_.close();
    edited().chooseStartTurn(choice);
  });
  popup_.open(this, turns);
}

void setCost(Elements& plate, int id, const DeckDraft& deck) {
  const int32_t cost = deck.calcCost(), cap = deck.source().costCap();
  plate.setText(id, fmt::format("{}/{}", cost, cap));
  plate.setColour(id, cost > cap ? kRed : kWhite);
}

std::string nameOf(const Strategy& strategy) {
  const StrategyConfig* config = tables().getStrategyConfig(strategy.id);
  return config ? config->name : "";
}

}  // namespace kelvara
