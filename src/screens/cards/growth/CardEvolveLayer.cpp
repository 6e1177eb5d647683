#include "screens/cards/growth/CardEvolveLayer.h"

#include "config/Tables.h"
#include "model/GrowthRules.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "net/messages/CardMessages.h"
#include "screens/Openers.h"
#include "screens/cards/DropLayer.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {

namespace {

// clang-format off
enum OwnId {
  Drop = GrowthScreen::OwnIds, Price, Pill, PillCount, Preview,
  Stage, NewStage, TopLevel, NewTopLevel, TopRarity, NewTopRarity,
};
// clang-format on

constexpr GrowthKind kEvolve{.layerId = LayerId::CardEvolve,
                             .titleKey = "tlt_jingjie",
                             .motherPlace = {144, 590},
                             .armature = "jj",
                             .armaturePlace = {490, 490},
                             .sound = "sound/Evolve.mp3",
                             .isComplete = hasAllEvolutions,
                             .completeKey = "E_CARD_MAX_EVOLVE"};

constexpr auto change(OwnId before, OwnId after, Point arrow) {
  return table(picture("UI/Enhance/img_arrow01.png", arrow),
               text(before, 20, {280, arrow.y}).anchor({1, 0.5f}).fit({160, 0}),
               text(after, 20, {360, arrow.y}).anchor({0, 0.5f}).fit({160, 0}).colour(kGrown));
}

constexpr auto kScreen = table(
    cardSlot(GrowthScreen::MotherSlot, {144, 592}),
    picture("UI/Enhance/ing_txtBg349x43.png", {320, 350}),
    picture("UI/Enhance/img_txtBg429x43.png", {320, 300}),
    picture("UI/Enhance/img_txtBg429x43.png", {320, 250}),
    picture("UI/Common/img_arrow02.png", {320, 590}),
    frame("UI/Common/img_cntBg9.png", {480, 585}, {175, 175})
        .holding(group(Price, {35, 50}).holding(group(Pill, {}), text(PillCount, 20, {50, 10}))),
    selectMotherButton({144, 430}), button(GrowthScreen::Grow, "EVOLVE", {480, 180}),
    button(Drop, "EVOLVE_DROP", {480, 430}),
    group(Preview, {})
        .holding(change(Stage, NewStage, {320, 350}), change(TopLevel, NewTopLevel, {310, 300}),
                 change(TopRarity, NewTopRarity, {320, 250}), kGoldLine));

/// The highest rarity of inscription that the card can take.
int32_t topRarity(const Card& card) { return std::min(card.evolve, common().MaxEvolveTimes) + 1; }

}  // namespace

CardEvolveLayer::CardEvolveLayer() : GrowthScreen(kEvolve, kScreen) {}

bool CardEvolveLayer::init() {
  elements_.onClick(Drop, [this] { onDrop(); });
  return true;
}

void CardEvolveLayer::onExit() {
  drops_.close();
  GrowthScreen::onExit();
}

void CardEvolveLayer::show(const Card* mother) {
  for (const int button : {+Grow, +Drop}) elements_.setEnabled(button, mother);
  const bool isKnown = mother && configOf(*mother);
  for (const int part : {Price, Preview}) elements_.setVisible(part, isKnown);
  if (isKnown) setLevel(*mother);
}

void CardEvolveLayer::setLevel(const Card& mother) {
  Card evolved = mother;
  ++evolved.evolve;
  elements_.setText(Stage, str("EVOLVE_STAIR2", mother.evolve + 1));
  elements_.setText(NewStage, str("EVOLVE_STAIR2", evolved.evolve + 1));
  elements_.setText(TopLevel, str("MAX_LEVEL", mother.getMaxLevel()));
  elements_.setText(NewTopLevel, str("MAX_LEVEL", evolved.getMaxLevel()));
  elements_.setText(TopRarity, str("MAX_INSCRIPTION", topRarity(mother)));
  elements_.setText(NewTopRarity, str("MAX_INSCRIPTION", topRarity(evolved)));
  showPrice(evolvePrice(mother));
}

void CardEvolveLayer::showPrice(const CardEvolveConfig& price) {
  auto* pill = EvolvePillSprite::create(price.pillType, 1, ItemSprite::Plate);
  pill->setAnchorPoint(0, 0);
  elements_.put(Pill, pill);
  const int32_t held = countOf(role().evolvePills, price.pillType);
  elements_.setText(PillCount, fmt::format("{}/{}", held, price.pillCount));
  elements_.setColour(PillCount, held < price.pillCount ? kRed : kWhite);
  elements_.setText(Gold, price.gold);
}

void CardEvolveLayer::onDrop() {
  drops_.open(this,
              openers::dropSources(DropLayer::OfEvolvePill, evolvePrice(*mother()).pillType, true),
              DetailPopup::kZ);
}

void CardEvolveLayer::grow() {
  send(MessageCardEvolve{.card = mother()->uid}, this, [this](auto& reply) { onWebEvolve(reply); });
}

void CardEvolveLayer::onWebEvolve(const MessageReturnCardEvolve& reply) {
  player().gold = reply.gold;
  role().cards[reply.card.uid] = reply.card;
  putRecord(role().evolvePills, reply.pill);
  if (startSuccessAnimation({Drop})) playArmature([this] { endSuccessAnimation(); });
}

}  // namespace kelvara
