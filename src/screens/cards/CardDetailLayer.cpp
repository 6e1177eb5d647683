#include "screens/cards/CardDetailLayer.h"

#include <cstdlib>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "net/messages/BlessMessages.h"
#include "screens/Openers.h"
#include "screens/cards/DropLayer.h"
#include "screens/cards/GrowthScreen.h"
#include "screens/cards/SkillList.h"
#include "screens/cards/SkinDetailLayer.h"
#include "screens/cards/SkinSelectLayer.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/SkeletonAnimation.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

namespace {

// Buttons that only report a result have that result as their id.
// clang-format off
enum Id {
  Panel = DetailResult::Lock + 1, Drawn, Widget, Description, Stair, Skills, Share, Drop, Art,
  Growup, Bless, Compose, Evolve, Enchant, Skin,
  FullView, FullArt, FullPicture, Stars, Level, Preview,
};
// clang-format on
constexpr int kDot = 100;  // added to the id of its button

constexpr Element bottomButton(int id, const char* key, float x) {
  return button(id, key, {x, 50}).textSize(28);
}
constexpr Element greenButton(int id, const char* key, float x) {
  return bottomButton(id, key, x).look("UI/Common/btn_h58S_grn.png", "UI/Common/btn_h58SG.png");
}
constexpr Element smallButton(int id, const char* key, Point place) {
  return button(id, key, place)
      .textSize(28)
      .look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png");
}

constexpr auto kDetail = table(
    picture(kMaskFile, kCentre),
    picture("UI/Common/img_cmnBgL.png", kCentre)
        .id(Panel)
        .holding(
            titleBar("tlt_dtl", {320, 825}), sideFrames(890, {1.24f, 1.24f}),
            frame(kBoxFile, {320, 220}, {570, 220}),
            button(DetailResult::Close, "CARD_CLOSE", {22, 795})
                .look("UI/Common/btn_l.png")
                .anchor({0, 0})
                .z(1),
            greenButton(Share, "SHARE_CARD", 120), greenButton(Drop, "CARD_PIECE_DROP_PLACE", 320),
            group(Drawn, {}).holding(
                group(Widget, {175, 600}).scale(0.9f),
                frame(kBoxFile, {340, 760}, {260, 160}).anchor({0, 1}),
                text(Description, 24, {350, 750}).anchor({0, 1}).wrap({251, 144}),
                picture("UI/CardMenu/img_txtBg279x45.png", {340, 585}).anchor({0, 1}).scale(0.7f),
                text(Stair, 24, {355, 580}).anchor({0, 1}),
                skillList(Skills, {45, 115}, 210).touch(touch::kDetail))));

constexpr auto growthButton(Id id, const char* key, Point place) {
  return smallButton(id, key, place).holding(newsDot({100, 35}).id(kDot + id).hidden());
}

constexpr auto kPowerup =
    table(growthButton(Growup, "GROWUP", {400, 510}), growthButton(Evolve, "EVOLVE", {550, 510}),
          growthButton(Compose, "COMPOSE_STAR", {400, 440}),
          growthButton(Bless, "INSCRIPTION_BLESS", {550, 440}),
          growthButton(Enchant, "RUNE_ENCHANT", {400, 370}), growthButton(Skin, "SKIN", {550, 370}),
          panel("ccbPic/img_2x2.png", {175, 600}).id(Art).size({147.5f, 220}));

struct Growth {
  Id button;
  int screen;
  bool (*isComplete)(const Card&) = nullptr;
};
constexpr Growth kGrowths[] = {
    {Growup, LayerId::CardGrowup, hasTopLevel},
    {Evolve, LayerId::CardEvolve, cannotEvolve},
    {Compose, LayerId::CardCompose, hasAllStars},
    {Bless, LayerId::InscriptionBless},
    {Enchant, LayerId::RuneEnchant},
};

constexpr auto kFullView =
    panel("", kCentre)
        .id(FullView)
        .touch(touch::kDetail - 1)
        .holding(group(FullArt, {320, 160}).scale(1.5f), picture(FullPicture, kCentre).scale(1.5f));

constexpr auto kChangeOrRemove = table(bottomButton(DetailResult::Change, "CARD_CHANGE", 120),
                                       bottomButton(DetailResult::Remove, "CARD_REMOVE", 520));
constexpr auto kIntoDeck = table(bottomButton(DetailResult::IntoDeck, "INTO_DECK", 320));
constexpr auto kSelect = table(bottomButton(DetailResult::Select, "SELECT", 320));
constexpr auto kRemove = table(bottomButton(DetailResult::Remove, "CARD_REMOVE", 320));
constexpr auto kLock = table(bottomButton(DetailResult::Lock, "CARD_LOCK", 520));

constexpr auto numberBox(Id id, Point place, float width, int digits) {
  return table(frame(kBoxFile, place, {width, 50}),
               editBox(id, "UI/Common/input_bg2.png", place, {width - 10, 40})
                   .colour(kBrown)
                   .numeric()
                   .maxLength(digits));
}

constexpr auto kPreview = table(numberBox(Stars, {400, 450}, 50, 1),
                                text("GUIDE_STARS", 28, {450, 450}).wrap({156, 58}).centred(),
                                numberBox(Level, {520, 450}, 70, 2),
                                text("GUIDE_LEVELS", 28, {590, 450}).wrap({156, 58}).centred(),
                                smallButton(Preview, "CONFIRM", {470, 375}));

/// Anything but a number from 1 to `most` is treated as 1.
int32_t numberIn(const std::string& text, int32_t most) {
  const long number = std::strtol(text.c_str(), nullptr, 10);
  return number >= 1 && number <= most ? static_cast<int32_t>(number) : 1;
}

}  // namespace

bool CardDetailLayer::init(const Card& card, Callback callback) {
  card_ = card;
  setCallback(std::move(callback));
  elements_.build(this, kDetail);
  reportClicks(DetailResult::Close);
  elements_.build(panel(), form_.buttons);
  for (const Element& button : form_.buttons) reportClicks(*button.properties.id);

  elements_.setVisible(Share, form_.share && !client().login.restrictedMode);
  elements_.onClick(Share, [] { UICommon::showShareLayer(str("SHARE_CONTENT_CARD")); });
  elements_.setVisible(Drop, form_.drop);
  elements_.onClick(Drop, [this] {
    above_.open(this, openers::dropSources(DropLayer::OfCard, card_.id, dropGoto_));
  });
  if (form_.growsFrom != LayerId::None) initPowerupButtons();
  initCardDetail(card_);
  return true;
}

void CardDetailLayer::onEnter() {
  DetailPopup::onEnter();
  const auto offerToTutorial = [this](int button) {
    if (elements_.has(button)) Overlays::addTutorialListener(elements_.button(button));
  };
  // These two even after the tutorial is finished: its last steps may still be on the screen.
  offerToTutorial(DetailResult::Change);
  offerToTutorial(DetailResult::IntoDeck);
  if (client().isTutorialFinished()) return;
  offerToTutorial(DetailResult::Close);
  offerToTutorial(Growup);
}

void CardDetailLayer::onExit() {
  above_.close();
  DetailPopup::onExit();
}

Node* CardDetailLayer::panel() const { return elements_[Panel]; }

void CardDetailLayer::initCardDetail(const Card& card) {
  const CardConfig* config = configOf(card);
  elements_.setVisible(Drawn, config != nullptr);
  if (!config) return;
  elements_.put(Widget, CardSprite::create(card, true));
  elements_.setText(Description, config->description);
  const int32_t stairs = common().MaxEvolveTimes + 1;
  elements_.setText(
      Stair, form_.evolves ? fmt::format("{}: {}/{}", str("EVOLVE_STAIR"), card.evolve + 1, stairs)
                           : fmt::format("{}: N/A", str("EVOLVE_STAIR")));
  showSkills(*elements_.list(Skills), card.getSkills());
  if (elements_.has(Skin)) elements_.setVisible(Skin, card.skin <= 0);
}

void CardDetailLayer::initPowerupButtons() {
  elements_.build(panel(), kPowerup);
  for (const Growth& growth : kGrowths) {
    elements_.setEnabled(growth.button, !growth.isComplete || !growth.isComplete(card_));
    elements_.onClick(growth.button, [this, &growth] {
      enterGrowthScreen(form_.growsFrom, growth.screen, card_);
    });
  }
  elements_.onClick(Skin, [this] { onBtnSkin(); });
  elements_.onClick(Art, [this] { onSpriteOpen(); });
}

void CardDetailLayer::hideGrowthButtons() {
  for (const Growth& growth : kGrowths) elements_.setVisible(growth.button, false);
}

void CardDetailLayer::hideSkinButton() { elements_.setVisible(Skin, false); }

void CardDetailLayer::showNotifications() {
  std::map<Id, bool> due;
  client().checkCardNotify(&card_, due[Growup], due[Bless], due[Compose], due[Evolve], due[Enchant],
                           due[Skin]);
  for (const auto& [button, shown] : due) elements_.setVisible(kDot + button, shown);
}

void CardDetailLayer::onBtnSkin() {
  if (!hasAllStars(card_)) return UICommon::tell(str("E_CARD_CHANGE_SKIN_INVALID"));
  std::vector<SkinInfo> skins;
  if (!client().getSkinByCard(card_.id, skins)) return UICommon::tell(str("E_CARD_HAS_NOT_SKIN"));
  above_.open(this, SkinSelectLayer::create(skins, card_.skin, [this](int32_t skin) {
                if (skin > 0) changeSkin(skin);
                above_.close();
              }));
}

void CardDetailLayer::onSpriteOpen() {
  if (card_.skin <= 0) return showFullView();
  above_.open(this, skinDetail<SkinRemoveDetailLayer>(card_.skin, [this](int result) {
                if (result == DetailResult::Remove) changeSkin(0);
                above_.close();
              }));
}

void CardDetailLayer::showFullView() {
  const CardConfig config = valueOr(configOf(card_));
  Elements view;
  view.build(above_.open(this, Node::create()), kFullView);
  backgrounds(view.button(FullView), fmt::format("UI/Card/img_crdBg2_{}.png", config.rarity));
  view.onClick(FullView, [this] { above_.close(); });
  Skeleton* figure = config.getSkeletonId() == 0
                         ? nullptr
                         : SkeletonAnimation::createCard(std::to_string(config.getSkeletonId()),
                                                         SkeletonAnimation::kCardScale);
  if (!figure)
    return view.setPicture(FullPicture, fmt::format("card/Standard/{}.png", config.getPicId()));
  figure->setAnimation(0, "animation", true);
  view.put(FullArt, figure);
}

void CardDetailLayer::changeSkin(int32_t skin) {
  send(MessageCardChangeSkin{.card = card_.uid, .skin = skin}, this,
       [this](auto& reply) { onSkinChanged(reply); });
}

void CardDetailLayer::onSkinChanged(const MessageReturnCardChangeSkin& reply) {
  if (Card* owned = findIn(role().cards, reply.card.uid)) {
    owned->attack = reply.card.attack;
    owned->hp = reply.card.hp;
    owned->skin = reply.card.skin;
    card_ = *owned;
    initCardDetail(card_);
  }
  if (reply.card.skin <= 0) return Overlays::grantRewards(reply.base, reply.rewards);
  player() = reply.base;
  takeItem(role().skins, reply.card.skin);
}

CardDetailDeckLayer::CardDetailDeckLayer()
    : CardDetailLayer(
          {.buttons = kChangeOrRemove, .drop = true, .growsFrom = LayerId::EditPlayerDeck}) {}

CardEnhanceDetailLayer::CardEnhanceDetailLayer()
    : CardDetailLayer({.buttons = kChangeOrRemove, .drop = true}) {}

CardDetailDeckSelectLayer::CardDetailDeckSelectLayer() : CardDetailLayer({.buttons = kIntoDeck}) {}

CardDetailSelectLayer::CardDetailSelectLayer()
    : CardDetailLayer({.buttons = kSelect, .evolves = false}) {}

SonCardDetailLayer::SonCardDetailLayer() : CardDetailLayer({.buttons = kRemove}) {}

CardLockDetailLayer::CardLockDetailLayer()
    : CardDetailLayer(
          {.buttons = kLock, .share = true, .drop = true, .growsFrom = LayerId::CardView}) {}

bool CardLockDetailLayer::init(const Card& card, Callback callback) {
  if (!CardDetailLayer::init(card, std::move(callback))) return false;
  if (card.locked) elements_.setText(DetailResult::Lock, str("CARD_UNLOCK"));
  return true;
}

bool CardGuideDetailLayer::init(const Card& card, Callback callback) {
  if (!CardDetailLayer::init(card, std::move(callback))) return false;
  elements_.build(panel(), kPreview);
  for (const Id box : {Stars, Level}) elements_.setText(box, "1");
  elements_.onClick(Preview, [this] { RefreshCardMaxInfo(); });
  return true;
}

void CardGuideDetailLayer::RefreshCardMaxInfo() {
  constexpr int32_t kHighestLevel = 9999;
  const CardConfig* config = configOf(card());
  if (!config) return;
  const int32_t level = numberIn(elements_.text(Level), kHighestLevel);
  const int32_t stars = numberIn(elements_.text(Stars), config->maxStar);
  elements_.setText(Level, level);
  elements_.setText(Stars, stars);
  initCardDetail(makeCard(card().id, level, stars));
}

}  // namespace kelvara
