#include "screens/gear/GearScreen.h"

#include "base/Lookup.h"
#include "base/Settings.h"
#include "engine/Action.h"
#include "engine/Skeleton.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "screens/cards/CardOffers.h"
#include "screens/gear/GearDetailLayer.h"
#include "screens/gear/GearSelectLayer.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr Point kSonPlace{477, 605}, kMeetingPlace{320, 520};
constexpr Point kFoot{0.5f, 0}, kRight{1, 0.5f};
constexpr float kCostY = 350, kNameY = 300;
constexpr float kStepSeconds = 0.1f;

GrowthKind growthOf(const GearPolicy& policy) {
  return {.layerId = policy.layerId,
          .titleKey = policy.titleKey,
          .motherPlace = {144, 590},
          .armature = "xl",
          .armaturePlace = kCentre,
          .sound = "sound/Inscription.mp3"};
}

auto screenOf(const GearPolicy& policy) {
  using enum GearScreen::GearId;
  const auto pressed = [&](Element button) { return policy.buttonsZoom ? button : button.still(); };
  return table(
      picture("UI/Common/img_arrow02.png", {305, 590}),
      picture("UI/Enhance/ing_txtBg349x43.png", {320, kCostY}),
      picture("UI/Common/img_arrow03.png", {300, kCostY}),
      picture("UI/Common/img_arrow03.png", {300, kNameY}),
      cardSlot(GrowthScreen::MotherSlot, {144, 470}, kFoot,
               text("BLESS_CARD_RULE", 26, {5, 0})
                   .from({0.5f, 0.5f})
                   .wrap({140, 200})
                   .align(AlignX::Left, AlignY::Centre)
                   .colour({204, 169, 127})
                   .shadow({90, 61, 31})),
      panel("UI/Enhance/img_bg167X194.png", {475, 500}).id(SonSlot).anchor(kFoot), kGoldLine,
      pressed(selectMotherButton({144, 430})),
      pressed(button(SelectSon, policy.selectKey, {477, 430}).textSize(25)),
      pressed(button(GrowthScreen::Grow, policy.growKey, {530, 180})),
      pressed(cornerButton(Rules, policy.rulesKey)),
      group(Before, {})
          .holding(text(OldCost, 20, {250, kCostY}).anchor(kRight).fit({96, 0}),
                   group(OldName, {250, kNameY})),
      group(After, {}).holding(text(NewCost, 20, {350, kCostY}).anchor(kLeft).colour(kGrown),
                               group(NewName, {350, kNameY})));
}

Action* meet(float scale) {
  return Spawn::create(ScaleTo::create(kStepSeconds, scale),
                       MoveTo::create(kStepSeconds, kMeetingPlace));
}

}  // namespace

GearScreen::GearScreen(const GearPolicy& policy)
    : GrowthScreen(growthOf(policy), screenOf(policy)),
      policy_(policy),
      son_(pickerRecord(CardSelectInfo::PickOne, policy.layerId)) {}

bool GearScreen::init() {
  elements_.onClick(SelectSon, [this] { onSelectSon(); });
  elements_.onClick(SonSlot, [this] {
    if (motherIcon() && !sonIcon_.get() && !isAnimating()) onSelectSon();
  });
  elements_.onClick(Rules, [this] {
    UICommon::visitLayer(policy_.layerId, LayerId::HelpPage, policy_.helpName);
  });
  return true;
}

void GearScreen::onExit() {
  tellOfLeftDecks();
  sonIcon_.close();
  GrowthScreen::onExit();
}

std::optional<int32_t> GearScreen::pickedSon() const {
  if (son_->selected.empty()) return {};
  return static_cast<int32_t>(son_->selected.front());
}

int32_t GearScreen::heldCount(int32_t id) const {
  return valueOr(findIn(rules().held(role()), id));
}

void GearScreen::show(const Card* mother) {
  tellOfLeftDecks();
  sonIcon_.close();
  elements_.setVisible(Before, false);
  elements_.setVisible(After, false);
  elements_.setText(Gold, "0");

  if (!mother || (pickedSon() && rules().clashes(*mother, *pickedSon()))) son_->selected.clear();
  elements_.setEnabled(SelectSon, mother);
  elements_.setEnabled(Grow, pickedSon().has_value());
  if (mother && configOf(*mother)) showOldValues(*mother);
  if (const auto id = pickedSon()) showSon(*mother, *id, heldCount(*id));
}

void GearScreen::showSon(const Card& mother, int32_t id, int32_t count) {
  ItemSprite* icon = count > 0 ? policy_.gear.icon(id, count, ItemSprite::Plate) : nullptr;
  if (!sonIcon_.open(this, icon, kCardZ)) return;
  icon->setPosition(kSonPlace);
  icon->setScale(0.9f);
  icon->onClick([this, id] {
    if (heldCount(id) > 0 && !isAnimating()) showDetail(make<GearDetailLayer>(policy_.gear, id));
  });
  if (const auto son = rules().find(id)) showNewValues(mother, *son);
}

void GearScreen::showOldValues(const Card& mother) {
  elements_.setVisible(Before, true);
  elements_.setText(OldCost, str("BLESS_COST", mother.getCost()));
  elements_.put(OldName, gearNamePlate(policy_.gear, mother.*rules().slot, kRight));
}

void GearScreen::showNewValues(const Card& mother, const Gear& son) {
  elements_.setVisible(After, true);
  elements_.setText(NewCost, son.id == kRandomGear
                                 ? str("BLESS_COST_UNKNOW")
                                 : str("BLESS_COST", rules().costWith(mother, son.id)));
  elements_.put(NewName, gearNamePlate(policy_.gear, son.id, kLeft));
  elements_.setText(Gold, rules().gold(son.rarity));
}

void GearScreen::onSelectSon() {
  offerGear(*son_, policy_.gear, role(), mother());
  UICommon::enterLayer(policy_.layerId, policy_.gear.picker.layerId, son_);
}

void GearScreen::grow() {
  const auto id = pickedSon();
  if (!id || !mother() || !configOf(*mother()) || !rules().hasEntry(client(), *id)) return;
  if (const auto son = rules().find(*id)) putOn(*mother(), *son);
}

void GearScreen::onSonUsed(int32_t id) {
  if (id != kRandomGear || heldCount(id) == 0) son_->selected.clear();
}

void GearScreen::store(const Card& card, const std::vector<int32_t>& leftDecks) {
  role().cards[card.uid] = card;
  removeCardFromDecks(role().decks, card.uid, leftDecks);
  overCostPending_ |= !leftDecks.empty();
  if (!isOnStage()) tellOfLeftDecks();
}

void GearScreen::tellOfLeftDecks() {
  if (std::exchange(overCostPending_, false)) UICommon::tell(str("BLESS_CARD_OVER_COST"));
}

void GearScreen::celebrate(std::initializer_list<int> buttons) {
  const bool skips = Settings::instance().get(stored::kSkipAnimations);
  if (skips || !sonIcon_.get() || !startSuccessAnimation(buttons)) return onSucceeded();
  elements_.setEnabled(SelectSon, false);
  sonIcon_.get()->runAction(Sequence::create(
      FadeTo::create(kStepSeconds, 100), Call::create([this] { startMoveEffect(); }), meet(1.9f)));
}

void GearScreen::startMoveEffect() {
  motherIcon()->runAction(
      Sequence::create(meet(0.75f), Call::create([this] {
                         sonIcon_.close();
                         playArmature([this] { onSucceeded(); })->setTimeScale(2);
                       })));
}

void GearScreen::endCelebration() {
  sonIcon_.close();
  if (motherIcon()) motherIcon()->stopAllActions();
  effects()->removeAllChildren();
  onSucceeded();
}

void GearScreen::onSucceeded() {
  if (isOnStage()) refresh();
}

}  // namespace kelvara
