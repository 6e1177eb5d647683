#include "screens/cards/growth/CardGrowupLayer.h"

#include <cmath>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "engine/Action.h"
#include "model/CardRules.h"
#include "model/Player.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardOffers.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

// clang-format off
enum OwnId {
  OneKey = GrowthScreen::OwnIds, Bar, Exp, Slash, Need, Preview, Gain, Limit,
  LevelMark, Level, Attack, HP, NewLevelMark, NewLevel, NewAttack, NewHP,
  FirstSlot,
};
// clang-format on

constexpr GrowthKind kGrowup{.layerId = LayerId::CardGrowup,
                             .titleKey = "tlt_shengji",
                             .motherPlace = {140, 595},
                             .armature = "sj",
                             .armaturePlace = {310, 470},
                             .sound = "sound/Growup.mp3",
                             .effectsZ = 25,
                             .isComplete = hasTopLevel,
                             .completeKey = "E_CARD_MAX_LEVEL"};

constexpr int32_t kRankA = 3, kRankS = 4;
constexpr Colour kLimitColour{216, 209, 181};

constexpr Point slotPlace(int slot) {
  return {static_cast<float>(365 + slot % 3 * 95), static_cast<float>(685 - slot / 3 * 90)};
}

constexpr auto materialSlot(int slot) {
  return button(FirstSlot + slot, "", slotPlace(slot))
      .look("UI/Common/img_crdHedBg.png")
      .holding(picture("UI/Common/img_crdAdd.png", {7, 7}).anchor({0, 0}).scale(0.5f));
}

constexpr auto plate(float y) {
  return table(picture("UI/Enhance/img_txtBg349x43.png", {315, y}),
               picture("UI/Common/img_arrow03.png", {280, y}));
}

constexpr Element value(OwnId id, float size, Point place) {
  return text(id, size, place).anchor({0, 0.5f});
}

constexpr auto kScreen = table(
    cardSlot(GrowthScreen::MotherSlot, {140, 593}),
    picture("UI/Common/img_arrow02.png", {280, 595}),
    picture("UI/Enhance/img_experience_bg.png", {55, 440}).anchor({0, 0}),
    bar(Bar, "UI/Enhance/img_experience_01.png", {55, 440}).size({188, 12}),
    picture("UI/Enhance/img_exp.png", {55, 447}), text(Exp, 16, {128, 442}).anchor({1, 0}),
    text(Slash, 16, {138, 442}).anchor({0, 0}), text(Need, 16, {156, 442}).anchor({0, 0}),
    plate(340), plate(290), plate(240), picture("UI/Enhance/icon01.png", {165, 290}),
    picture("UI/Enhance/icon01.png", {355, 290}), picture("UI/Enhance/icon02.png", {170, 240}),
    picture("UI/Enhance/icon02.png", {360, 240}), selectMotherButton({143, 395}),
    button(GrowthScreen::Grow, "GROWUP", {500, 180}),
    button(OneKey, "ONEKEY_SELECT", {458, 395}).textSize(25),
    group(Preview, {})
        .holding(picture("UI/Enhance/img_plus.png", {280, 447}),
                 value(Gain, 20, {330, 447}).colour({243, 167, 15}),
                 text(LevelMark, 25, {180, 340}), value(Level, 25, {195, 340}),
                 value(Attack, 20, {187.5f, 290}), value(HP, 20, {187.5f, 240}),
                 text(NewLevelMark, 25, {370, 340}).colour(kGrown),
                 value(NewLevel, 25, {385, 340}).colour(kGrown),
                 value(NewAttack, 20, {377.5f, 290}).colour(kGrown),
                 value(NewHP, 20, {377.5f, 240}).colour(kGrown), kGoldLine,
                 picture("UI/Enhance/img_yingzhangBg.png", {430, 343})
                     .anchor({0, 0.5f})
                     .holding(text("LIMITLEVEL", 16, {50, 9})
                                  .anchor({0.5f, 0})
                                  .fit({76, 0})
                                  .colour(kLimitColour),
                              text(Limit, 16, {100, 9}).anchor({0.5f, 0}).colour(kLimitColour))));

float expPart(const Card& card) {
  const int32_t need = neededExp(card);
  return need > 0 ? static_cast<float>(card.exp) / static_cast<float>(need) : 0;
}

}  // namespace

CardGrowupLayer::CardGrowupLayer()
    : GrowthScreen(kGrowup, kScreen),
      materials_(pickerRecord(CardSelectInfo::PickMaterials, kGrowup.layerId, kMaterialSlots)) {}

bool CardGrowupLayer::init() {
  elements_.setText(Slash, "/");
  for (const OwnId mark : {LevelMark, NewLevelMark}) elements_.setText(mark, "LV.");
  elements_.onClick(OneKey, [this] { onOnekeySelect(); });
  for (int slot = 0; slot < kMaterialSlots; ++slot) {
    elements_.build(this, materialSlot(slot));
    elements_.onClick(FirstSlot + slot, [this] { onSelectSonCard(); });
  }
  return true;
}

void CardGrowupLayer::onEnter() {
  GrowthScreen::onEnter();
  if (client().isTutorialFinished()) return;
  Overlays::addTutorialListener(elements_.button(Grow));
  for (int slot = 0; slot < kMaterialSlots; ++slot)
    Overlays::addTutorialListener(elements_.button(FirstSlot + slot));
}

void CardGrowupLayer::onExit() {
  for (auto& icon : materialIcons_) icon.close();
  if (!std::exchange(toPicker_, false)) materials_->selected.clear();
  GrowthScreen::onExit();
}

std::vector<Card> CardGrowupLayer::materials() const {
  return heldCards(role(), materials_->selected);
}

void CardGrowupLayer::show(const Card* mother) {
  offerMaterials(mother);
  showMaterials();
  updateMotherExp(mother);
  elements_.setEnabled(Grow, mother && !materials_->selected.empty());
  elements_.setEnabled(OneKey, mother);
  elements_.setVisible(Preview, mother);
  if (mother) setLevelAttackHP(*mother);
}

void CardGrowupLayer::offerMaterials(const Card* mother) {
  clearOffer(*materials_);
  for (const auto& [uid, card] : role().cards)
    if (&card != mother) offerToUseUp(*materials_, role(), card);
  dropUnoffered(*materials_);
}

void CardGrowupLayer::showMaterials() {
  for (int slot = 0; slot < kMaterialSlots; ++slot) {
    elements_.setEnabled(FirstSlot + slot, true);
    materialIcons_[slot].close();
    const Card* card = findIn(role().cards, valueOr(findAt(materials_->selected, slot)));
    if (!card) continue;
    CardSprite* icon = showCard(materialIcons_[slot], *card, slotPlace(slot),
                                [this, card = *card] { onSonCardClicked(card); });
    icon->setShowStars(true);
    icon->setCardSpriteType(CardSprite::Head);
    icon->setScale(0.4f);
    icon->setZ(20);
  }
}

void CardGrowupLayer::updateMotherExp(const Card* mother) {
  elements_.setText(Exp, mother ? mother->exp : 0);
  elements_.setText(Need, mother ? neededExp(*mother) : 0);
  elements_.setProgress(Bar, mother ? expPart(*mother) : 0);
}

void CardGrowupLayer::setLevelAttackHP(const Card& mother) {
  int32_t gain = 0;
  for (const Card& material : materials()) gain += supplyExp(material);
  const Card before = makeCard(mother.id, mother.level, mother.stars);
  const Card after = makeCard(mother.id, fed(mother, gain).level, mother.stars);
  const int32_t gold = common().getGrowupGold(mother.id, mother.level,
                                              static_cast<int32_t>(materials_->selected.size()));

  const std::pair<int, int32_t> numbers[] = {
      {Gain, gain},
      {Level, before.level},
      {Attack, before.getAttackBase()},
      {HP, before.getHPBase()},
      {NewLevel, after.level},
      {NewAttack, after.getAttackBase()},
      {NewHP, after.getHPBase()},
      {Gold, gold},
      {Limit, mother.getMaxLevel()},
  };
  for (const auto& [id, number] : numbers) elements_.setText(id, number);
}

void CardGrowupLayer::onSelectSonCard() {
  if (!mother()) return;
  toPicker_ = true;
  UICommon::enterLayer(kGrowup.layerId, LayerId::ExpCardSelect, materials_);
}

void CardGrowupLayer::onSonCardClicked(const Card& card) {
  showDetail(cardDetail<SonCardDetailLayer>(card), [this, uid = card.uid](int result) {
    if (result != DetailResult::Remove) return;
    std::erase(materials_->selected, uid);
    refresh();
  });
}

void CardGrowupLayer::onOnekeySelect() {
  materials_->selected = oneKeyMaterials(role(), *mother());
  refresh();
}

void CardGrowupLayer::grow() {
  const int32_t rarity = highestRarity(materials());
  if (rarity < kRankA || !client().isTutorialFinished()) return askAboutStars();
  UICommon::ask(str("CARDGROWUP_COMFIRM1", rarity >= kRankS ? "S" : "A"), this,
                [this] { askAboutStars(); });
}

void CardGrowupLayer::askAboutStars() {
  if (std::ranges::none_of(materials(), [](const Card& card) { return card.stars > 1; }))
    return sendGrowup();
  UICommon::ask(str("CARDGROWUP_COMFIRM2"), this, [this] { sendGrowup(); });
}

void CardGrowupLayer::sendGrowup() {
  if (!mother()) return;
  MessageCardGrowup request{.mother = mother()->uid};
  for (int slot = 0; slot < kMaterialSlots; ++slot)
    request.materials[slot] = role().getCard(valueOr(findAt(materials_->selected, slot))).uid;
  send(request, this, [this](auto& reply) { onWebGrowup(reply); });
}

void CardGrowupLayer::onWebGrowup(const MessageReturnCardGrowup& reply) {
  player().gold = reply.gold;
  const Card before = std::exchange(role().cards[reply.card.uid], reply.card);
  useUpCards(reply.materials);
  materials_->selected.clear();
  if (startSuccessAnimation({OneKey}) && mother()) flyMaterialsIn(before);
  client().updatePlayerTutorialProgress(player(), MessageReturnCardGrowup::typeId);
}

void CardGrowupLayer::flyMaterialsIn(const Card& before) {
  constexpr float kFade = 0.3f;
  Node* flock = attach(effects(), Node::create());
  float firstArrival = 0;
  for (int slot = 0; slot < kMaterialSlots; ++slot) {
    elements_.setEnabled(FirstSlot + slot, false);
    CardSprite* icon = materialIcons_[slot].get();
    if (!icon) continue;
    icon->setVisible(false);
    const std::string file = fmt::format("card/Small/{}.png", configOf(icon->card())->getPicId());
    Sprite* art = attach(flock, spriteOr(file, "card/StandardS/1.png"), slotPlace(slot));
    art->setBlend(Blend::Additive);
    const float flight = 0.3f + 0.1f * static_cast<float>(slot);
    art->runAction(
        Sequence::create(FadeTo::create(kFade, 100), MoveTo::create(flight, kGrowup.motherPlace)));
    if (firstArrival == 0) firstArrival = kFade + flight;
  }
  flock->runAction(Sequence::create(Delay::create(firstArrival), Call::create([=, this] {
                                      flock->removeFromParent();
                                      swellMother(before);
                                    })));
}

void CardGrowupLayer::swellMother(const Card& before) {
  playArmature();
  motherIcon()->runAction(Sequence::create(
      Delay::create(0.3f), ScaleTo::create(0.3f, 0.6f), ScaleTo::create(0.2f, kCardScale),
      Call::create([=, this] { updateExpAnimation(before); })));
}

void CardGrowupLayer::updateExpAnimation(const Card& before) {
  constexpr float kSeconds = 0.3f;
  if (before.level >= mother()->level) return endSuccessAnimation();
  showMother(*mother());
  effects()->schedule("bar", [this, from = expPart(before), done = 0.0f](float dt) mutable {
    done += dt / kSeconds;
    elements_.setProgress(Bar, std::lerp(from, 1.0f, done));
    if (done < 1) return;
    effects()->unschedule("bar");
    endSuccessAnimation();
  });
}

}  // namespace kelvara
