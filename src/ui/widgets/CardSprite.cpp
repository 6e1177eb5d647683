#include "ui/widgets/CardSprite.h"

#include <optional>

#include "base/Random.h"
#include "base/Truncate.h"
#include "battle/BattleCard.h"
#include "battle/BattlePlayer.h"
#include "config/Tables.h"
#include "engine/SceneFile.h"
#include "engine/TextInput.h"
#include "ui/kit/CLabelNumber.h"
#include "ui/kit/SkeletonAnimation.h"
#include "ui/kit/Texts.h"
#include "ui/kit/VerticalNameLabel.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

using Part = CardSprite::Part;

constexpr const char* kDigits = "fonts/number.fnt";
constexpr const char* kNarrowDigits = "fonts/number1.fnt";
constexpr int32_t kMostNormalHP = 999999;
constexpr int32_t kTopRarity = 4;
constexpr int32_t kFirstUncolouredId = 800;

/// What a type does to a part. Without a place or a scale the part keeps the one it has.
struct Placing {
  bool shown;
  std::optional<Point> place = {};
  float scale = 0;
};
constexpr Placing on{true}, off{false};
constexpr Placing at(float x, float y, float scale = 1) { return {true, Point{x, y}, scale}; }
constexpr Placing sized(float scale, bool shown = true) { return {shown, {}, scale}; }

struct Layout {
  Part part;
  Placing columns[5];  // a new card, then by type
};

// clang-format off
constexpr Layout kLayouts[] = {
  //                       new                    Full                  Head Field                 Deck
  {Part::Frame,           {on,                    on,                   off, on,                   on}},
  {Part::Art,             {on,                    on,                   off, on,                   on}},
  {Part::Name,            {at(135, 150),          on,                   off, at(125, 200, 1.3f),   at(125, 145, 1.3f)}},
  {Part::HeadGround,      {sized(2, false),       off,                  on,  off,                  off}},
  {Part::Portrait,        {sized(2, false),       off,                  on,  off,                  off}},
  {Part::AttackIcon,      {at(-70, -180),         at(-70, -180),        off, at(10, -162, 1.4f),   at(-50, -173, 1.2f)}},
  {Part::InscriptionIcon, {at(-70, -140),         on,                   off, off,                  at(-50, -133, 1.2f)}},
  {Part::RuneIcon,        {at(-70, -95),          on,                   off, off,                  at(-50, -88, 1.2f)}},
  {Part::HPIcon,          {at(-70, -214),         at(-70, -214),        off, at(10, -210, 1.4f),   at(-50, -214, 1.2f)}},
  {Part::CostIcon,        {at(90, -214),          on,                   off, off,                  at(75, -214, 1.2f)}},
  {Part::WaitIcon,        {at(90, -177),          on,                   off, off,                  at(75, -170, 1.2f)}},
  {Part::Country,         {at(120, 200, 1.2f),    on,                   off, at(-110, 190, 1.5f),  at(115, 195, 1.3f)}},
  {Part::PieceFrame,      {at(115, 195),          on,                   off, off,                  on}},
  {Part::PieceNumber,     {at(95, -114, 1.8f),    on,                   off, off,                  sized(2)}},
  {Part::StarColumn,      {on,                    on,                   off, on,                   on}},
  {Part::StarRow,         {off,                   off,                  on,  off,                  off}},
  {Part::Attack,          {at(-115, -182, 0.55f), at(-115, -182, 0.5f), off, at(-50, -162, 0.75f), at(-95, -175, 0.6f)}},
  {Part::HP,              {at(-115, -216, 0.55f), at(-115, -216, 0.5f), off, at(-50, -210, 0.75f), at(-95, -216, 0.6f)}},
  {Part::Cost,            {at(110, -216, 0.55f),  on,                   off, off,                  at(95, -216, 0.6f)}},
  {Part::Wait,            {at(110, -179, 0.55f),  at(110, -179, 0.5f),  {false, Point{89, 72}, 0.8f},
                                                                             off,                  at(95, -172, 0.6f)}},
  {Part::Level,           {at(145, -144, 0.55f),  on,                   off, off,                  at(145, -129, 0.6f)}},
  {Part::Inscription,     {at(-140, -142, 0.55f), on,                   off, off,                  at(-130, -135, 0.65f)}},
  {Part::Rune,            {at(-140, -97, 0.55f),  on,                   off, off,                  at(-130, -90, 0.65f)}},
};
/// An HP of seven digits is placed like this, and not as in its row above.
constexpr Layout kBigHP =
  {Part::HP,              {at(-115, -221, 0.7f),  at(-115, -216, 0.7f), off, at(-50, -215),        at(-95, -216, 0.8f)}};
// clang-format on
constexpr size_t kNew = 0;
constexpr Placing kWaitOfNewBattleCard{false, Point{-60, -100}};

void apply(const Placing& placing, Node* node) {
  if (!node) return;
  node->setVisible(placing.shown);
  if (placing.place) node->setPosition(*placing.place);
  if (placing.scale != 0) node->setScale(placing.scale);
}

template <class T>
T* anchored(T* node, float x, float y = 0.5f) {
  node->setAnchorPoint(x, y);
  return node;
}

FontLabel* rightAligned(const std::string& text) {
  return anchored(FontLabel::create(text, kDigits), 1);
}

/// The name from top to bottom, below the origin. A long one shrinks, to end above the numbers.
Node* nameColumn(std::string_view name) {
  constexpr float kRoom = 200, kLetterHeight = 50;
  Node* label = VerticalNameLabel::create(VerticalNameLabel::Column, name, "fonts/name.fnt");
  Node* holder = Node::create();
  holder->setCascadeColour(true);
  holder->setCascadeOpacity(true);
  // The label's box is that of the untranslated name: only the letters tell where it ends.
  const auto& letters = label->children();
  const float length = letters.empty() ? 0
                                       : letters.front()->position().y -
                                             letters.back()->position().y + kLetterHeight;
  attach(holder, anchored(label, 0.5f, 1), {}, kRoom / std::max(kRoom, length));
  return holder;
}

Colour nameColour(const Card& card) {
  const InscriptionConfig* inscription = card.inscription > 0 && card.id < kFirstUncolouredId
                                             ? tables().getInscriptionConfig(card.inscription)
                                             : nullptr;
  if (!inscription) return {244, 240, 226};
  // The plainer inscriptions are all shown in blue.
  return inscription->rarity < 0 ? kWhite : inscriptionColour(std::max(inscription->rarity, 3));
}

/// Shows a value in the colour for its difference from the base; without a base the colour stays.
void showValue(CLabelNumber* label, int32_t value, std::optional<int32_t> base) {
  if (base) label->setNumber(*base, true, true);
  label->setNumber(value, true, false);
}

void showGrownValue(CLabelNumber* label, float grown, int32_t base) {
  const int32_t value = trunc32(grown);
  showValue(label, value, value == base ? std::nullopt : std::optional(base));
}

/// Flashes every few seconds, at a different time on every card.
Node* sparkle() {
  SceneFile* scene = SceneLibrary().read("ccbPic/ccbi/eft_sFls.ccbi");
  const auto again = [scene](std::string_view) {
    scene->play({}, 2 + static_cast<float>(util::random_int(0, 3999)) / 1000);
  };
  scene->setCompleteListener(again);
  again({});
  return scene;
}

}  // namespace

CardSprite* CardSprite::create(int cardId, int level, int stars) {
  return create(shownCard(cardId, level, stars), false);
}

bool CardSprite::init(const Card& card, bool bigPicture) {
  card_ = card;
  build(bigPicture);
  return true;
}

bool CardSprite::init(BattleCard* card, bool bigPicture) {
  if (!card) return true;
  battleCard_ = card;
  card_ = {.uid = card->uid,
           .id = card->id,
           .level = card->level,
           .stars = card->stars,
           .inscription = card->inscription,
           .rune = card->rune,
           .skin = card->skin,
           .evolve = card->evolve};
  lowerSide_ = card->owner->isPlayerDown();
  setCascadeOpacity(true);
  build(bigPicture);
  apply(kWaitOfNewBattleCard, wait_);
  return true;
}

template <class T>
T* CardSprite::add(Part part, T* node) {
  parts_[static_cast<size_t>(part)] = node;
  content_->addChild(node);
  return node;
}

void CardSprite::build(bool bigPicture) {
  config_ = tables().getCardConfig(card_.id);
  Sprite* frame =
      spriteOr(fmt::format("UI/Card/img_crdBg{}.png", rarity()), "UI/Card/img_crdBg0.png");
  setContentSize(frame->contentSize());
  outer_ = attach(this, Node::create(), middleOf(this));
  content_ = attach(outer_, Node::create());

  add(Part::Frame, frame);
  add(Part::Art, buildArt(bigPicture));
  add(Part::Name, nameColumn(config_ ? config_->name : ""))->setColour(nameColour(card_));
  buildPortrait();
  add(Part::AttackIcon, sprite("UI/Card/Attack.png"));
  add(Part::HPIcon, sprite("UI/Card/HP.png"));
  add(Part::CostIcon, sprite("UI/Card/Cost.png"));
  add(Part::WaitIcon, sprite("UI/Card/Prepare.png"));
  showRareSprite(true);
  const int32_t country = battleCard_ ? battleCard_->country : card_.getCountry();
  add(Part::Country,
      country < 0 ? Sprite::create() : sprite(fmt::format("UI/Card/country{}.png", country)));
  if (config_ && isPiece()) {
    add(Part::PieceFrame, sprite(fmt::format("UI/Card/img_crdSol{}.png", rarity())));
    add(Part::PieceNumber,
        FontLabel::create(str("CARD_PIECE_NUMBER", card_.extraFlag), kNarrowDigits))
        ->setColour(kGreen);
  }
  buildStars();
  buildNumbers();
  buildGear();
  arrange(kNew);
}

Node* CardSprite::buildArt(bool bigPicture) {
  using SkeletonAnimation::kCardScale;
  const bool skinned = card_.skin > 0;
  if (skinned) {
    const SkinConfig* skin = tables().getSkinConfig(card_.skin);
    if (skin && skin->animationId == 1)
      skeleton_ = SkeletonAnimation::createSkin(std::to_string(card_.skin), kCardScale);
  } else if (config_ && config_->getSkeletonId() != 0) {
    skeleton_ = SkeletonAnimation::createCard(std::to_string(config_->getSkeletonId()), kCardScale);
  }

  Node* holder = Node::create();
  holder->setCascadeOpacity(true);
  if (skeleton_) {
    attach(holder, skeleton_, {0, -220}, skeleton_->scale())->setAnimation(0, "animation", true);
    return holder;
  }
  const char* set = bigPicture ? "Standard" : "StandardS";
  Sprite* still =
      spriteOr(fmt::format("card/{}{}/{}.png", skinned ? "skin/" : "", set, pictureId()),
               fmt::format("card/{}/1.png", set));
  attach(holder, still, {}, bigPicture ? 1 : 2.67f);
  return holder;
}

void CardSprite::buildPortrait() {
  add(Part::HeadGround, sprite(kHeadGroundFile));
  const char* folder = card_.skin > 0 ? "card/skin/Small" : "card/Small";
  Sprite* portrait = add(Part::Portrait,
                         spriteOr(fmt::format("{}/{}.png", folder, pictureId()), kUnknownHeadFile));
  border_ = attach(portrait, sprite(borderFile(rarity())), middleOf(portrait));
}

void CardSprite::buildStars() {
  Node* column = add(Part::StarColumn, Node::create());
  Node* row = add(Part::StarRow, Node::create());
  column->setCascadeOpacity(true);
  row->setCascadeOpacity(true);
  if (!config_) return;
  for (int32_t i = 0; i < config_->maxStar; ++i)
    column->addChild(sprite(i < card_.stars ? kStarFile : "UI/Enhance/img_stare01_bg.png"));
  arrangeStarColumn(-140, 30, 1.2f);
  addStarRow(row, card_.stars, {0, 75}, 1.5f);
}

void CardSprite::buildNumbers() {
  bigHP_ = battleCard_ ? battleCard_->getHP() > kMostNormalHP : card_.hp > kMostNormalHP;
  attack_ = add(Part::Attack, anchored(CLabelNumberAttack::create(kDigits), 0));
  hp_ = add(Part::HP, anchored(CLabelNumberHP::create(bigHP_ ? kNarrowDigits : kDigits), 0));
  if (battleCard_) {
    showValue(attack_, battleCard_->getAttack(), battleCard_->getAttackBase());
    showValue(hp_, battleCard_->getHP(), battleCard_->getHPBase());
    attack_->useChangeEffect(this, middleOf(this) + Point{-65, -182}, 0.7f);
    hp_->useChangeEffect(this, middleOf(this) + Point{-65, -216}, 0.7f, kDigits);
  } else {
    const Card plain =
        makeCard(card_.id, card_.level, card_.stars, card_.inscription, card_.rune, card_.skin);
    showGrownValue(attack_, card_.attack, plain.getAttackBase());
    showGrownValue(hp_, card_.hp, plain.getHPBase());
  }
  const int32_t wait = battleCard_ ? battleCard_->wait : config_ ? card_.getSpeed() : 0;
  add(Part::Cost, rightAligned(std::to_string(config_ ? card_.getCost() : 0)));
  wait_ = add(Part::Wait, rightAligned(std::to_string(wait)));
  if (!isPiece()) add(Part::Level, rightAligned(fmt::format("Lv. {}", card_.level)));
}

void CardSprite::buildGear() {
  const auto addGear = [this](Part icon, Part name, const auto* gear, Colour (*colourOf)(int32_t)) {
    if (!gear) return;
    add(icon, sprite("UI/Card/Inscription.png"));
    add(name, anchored(fitted(iconLabel(gear->name, 64, colourOf(gear->rarity)), {275, 0}), 0));
  };
  if (card_.inscription > 0)
    addGear(Part::InscriptionIcon, Part::Inscription,
            tables().getInscriptionConfig(card_.inscription), inscriptionColour);
  if (card_.rune > 0)
    addGear(Part::RuneIcon, Part::Rune, tables().getRuneConfig(card_.rune), runeColour);
}

void CardSprite::arrange(size_t column) {
  for (const Layout& layout : kLayouts)
    apply((bigHP_ && layout.part == Part::HP ? kBigHP : layout).columns[column], part(layout.part));
  if (!showStars_) part(Part::StarRow)->setVisible(false);
}

void CardSprite::arrangeStarColumn(float x, float step, float scale) {
  float y = 100;
  for (Node* star : part(Part::StarColumn)->children()) {
    apply(at(x, y, scale), star);
    y -= step;
  }
}

void CardSprite::setCardSpriteType(int type) {
  if (type == type_ || type < Full || type > Deck || !content_) return;
  type_ = type;
  arrange(kNew + 1 + type);
  const bool detailed = type == Full || type == Deck;
  if (detailed && isPiece()) part(Part::Country)->setVisible(false);
  showRareSprite(detailed);
  showPrepareSprite(false);
  if (type == Head) {
    attack_->clearEffect();
    hp_->clearEffect();
  } else if (type == Deck) {
    arrangeStarColumn(-135, 37.5f, 1.5f);
    if (skeleton_) skeleton_->clearTracks();
  }
}

void CardSprite::setShowCardImage(bool shown) {
  if (outer_) outer_->setVisible(shown);
}

void CardSprite::setShowSmallBorder(bool byRarity, bool shown) {
  if (!border_) return;
  if (!byRarity) border_->setPicture(kPlainBorderFile);
  border_->setVisible(shown);
}

void CardSprite::showRareSprite(bool shown) {
  if (!shown) return detach(badge_);
  if (badge_ || !config_) return;
  badge_ = attach(content_, sprite(fmt::format("UI/Card/Rare{}.png", rarity())), {-120, 175});
  if (rarity() == kTopRarity) attach(badge_, sparkle(), middleOf(badge_));
}

void CardSprite::setOpacity(uint8_t opacity) {
  if (!content_) return;
  MarkedIcon::setOpacity(opacity);
  for (Node* child : content_->children()) child->setOpacity(opacity);
}

void CardSprite::setCardEnabled(bool enabled, int32_t reason) {
  setVeiled(!enabled, "UI/Card/disable.png");
  const int32_t code = DisableReason::codeOf(reason);
  if (enabled || code == DisableReason::LowEvolve) return;  // that stamp is for gear
  Node* mark = stamp(code);
  if (code == DisableReason::OverCost) {
    const std::string cost = std::to_string(DisableReason::numberOf(reason));
    attach(mark, anchored(FontLabel::create(cost, kNarrowDigits), 0.5f, 0), {80, -4}, 0.75f)
        ->setColour({255, 204, 0});
  }
  setStatusMark(mark);
}

void CardSprite::setCardLock(bool locked) {
  if (!locked) return detach(lock_);
  if (!lock_) lock_ = addMark(sprite("UI/CardMenu/img_lock.png"));
}

int32_t CardSprite::rarity() const { return config_ ? config_->rarity : 0; }

int32_t CardSprite::pictureId() const {
  if (card_.skin > 0) return card_.skin;
  return config_ ? config_->getPicId() : card_.id;
}

bool CardSprite::isTouchInside(const Touch& touch) const {
  const Node* ground = part(type_ == Head ? Part::HeadGround : Part::Frame);
  return ground && ground->isHit(touch.location);
}

void CardSprite::onExit() {
  showPrepareSprite(false);
  showRareSprite(false);
  MarkedIcon::onExit();
}

CardSpriteInDeck* CardSpriteInDeck::create() {
  CardSpriteInDeck* slot = create(shownCard(0, 1, 0));
  slot->setShowCardImage(false);
  return slot;
}

void CardSpriteInDeck::onTouchMoved(const Touch& touch) {
  CardSprite::onTouchMoved(touch);
  if (!canBeDragged()) return;
  if (dragStart_) return setPosition(parent()->toNode(touch.location));
  PressTracker press;
  press.follow(touch);
  if (!press.hasMoved()) return;
  dragStart_ = position();
  setZ(100);
}

void CardSpriteInDeck::onTouchEnded(const Touch& touch) {
  CardSprite::onTouchEnded(touch);
  if (!canBeDragged()) return;
  drop();
  sendEvent(kDragEnd);
}

void CardSpriteInDeck::onTouchCancelled(const Touch& touch) {
  if (dragStart_) {
    setPosition(*dragStart_);
    drop();
  }
  CardSprite::onTouchCancelled(touch);
}

void CardSpriteInDeck::drop() {
  dragStart_.reset();
  setZ(0);
}

}  // namespace kelvara
