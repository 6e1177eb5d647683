#include "ui/widgets/RewardIcon.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/ChestBoxManager.h"
#include "config/RandomBoxManager.h"
#include "config/Tables.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/CardSpriteMini.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/ItemDetailLayer.h"
#include "ui/widgets/ItemSprite.h"
#include "ui/widgets/Openers.h"
#include "ui/widgets/RewardPopups.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {

namespace {

using Reward = GeneralRewardInfo;
using Options = RewardIconOptions;

// --- What a reward stands for. Only for rewards of known types.

int32_t idOf(const Reward& reward) { return getRewardKind(reward.type)->words[0](reward); }

Card cardOf(const Reward& reward) {
  if (reward.type == RewardType::CardInstance) return reward.cardInstance;
  if (reward.type == RewardType::CardPiece) return shownCard(reward.cardPiece.id);
  return shownCard(reward.card.id, reward.card.level, reward.card.star);
}

Strategy strategyOf(const Reward& reward) {
  if (reward.type == RewardType::StrategyInstance) return reward.strategyInstance;
  return {.id = reward.strategy.id, .level = reward.strategy.level};
}

// --- Pictures

template <CommonSprite::Kind kind>
Node* plainIcon(const Reward&, const Options& options) {
  CommonSprite* picture = CommonSprite::create(kind, 0, options.showBorder);
  picture->showName(kind == CommonSprite::RandomBox || kind == CommonSprite::ChestBox);
  return picture;
}

template <class Item>
Node* item(const Reward& reward, const Options&) {
  return Item::create(idOf(reward), amountOf(reward), ItemSprite::Across);
}

template <CardSpriteMini::Style style>
Node* head(const Reward& reward, const Options& options) {
  CardSpriteMini* picture = CardSpriteMini::create(cardOf(reward), style);
  if (reward.type == RewardType::Card) {
    picture->setStarsVisible(options.showStars);
    picture->setCheckScissor(true, options.scissorRect);
    picture->enableLongPress(true);  // so that a card that is held opens nothing
  }
  return picture;
}

Node* strategyIcon(const Reward& reward, const Options&) {
  Node* picture = StrategySprite::create(strategyOf(reward), StrategySprite::Icon);
  picture->setScale(0.5f);
  return picture;
}

Node* barePill(const Reward&, const Options&) { return sprite("UI/Icon/icn_tiliwan.png"); }

// --- Captions

std::string amount(const Reward& reward) {
  const int32_t count = amountOf(reward);
  return count < 0 ? str("REWARD_ICON_COUNT_UNKNOWN") : fmt::format("X {}", count);
}

std::string named(const auto* config, const Reward& reward) {
  if (!config) return "";
  const int32_t count = amountOf(reward);
  if (count == 1) return config->name;
  if (count < 1) return fmt::format("{} {}", config->name, str("REWARD_ICON_COUNT_UNKNOWN"));
  return fmt::format("{} X{}{}", config->name, reward.type == RewardType::CardPiece ? "" : " ",
                     count);
}

std::string cardName(const Reward& reward) {
  return named(tables().getCardConfig(cardOf(reward).id), reward);
}

std::string strategyName(const Reward& reward) {
  return named(tables().getStrategyConfig(strategyOf(reward).id), reward);
}

// --- Popups. They close by themselves, since the icon may be gone by then.

Node* cardPopup(const Reward& reward, const Options&) {
  return openers::cardDetail(cardOf(reward));
}

Node* strategyPopup(const Reward& reward, const Options&) {
  return openers::strategyDetail(strategyOf(reward));
}

template <Node* (*detail)(int32_t)>
Node* byId(const Reward& reward, const Options&) {
  return detail(idOf(reward));
}

template <class Detail>
Node* detailOf(int32_t id) {
  Detail* popup = make<Detail>();
  popup->initType(id);
  return popup;
}

template <CommonSprite::Kind kind>
Node* pillPopup(const Reward&, const Options&) {
  return detailOf<ItemDetailLayer>(kind);
}

Node* randomBoxPopup(const Reward& reward, const Options& options) {
  std::vector<float> chances;
  const GeneralRewards content =
      RandomBoxManager::instance().getRandomBoxContent(idOf(reward), chances, &options.boxContent);
  RandboxPopupLayer* popup = RandboxPopupLayer::create();
  popup->setRewardInfo(content, chances);
  return popup;
}

Node* chestBoxPopup(const Reward& reward, const Options&) {
  ChestBoxPopupLayer* popup = ChestBoxPopupLayer::create(false);
  popup->setRewardInfo(ChestBoxManager::instance().getChestBoxContent(idOf(reward)));
  popup->setCallback([popup](int) { popup->removeFromParent(); });
  return popup;
}

struct RewardPopup {
  Node* (*make)(const Reward&, const Options&) = nullptr;
  bool pickable = false;  // the icon's callback, if any, is called instead
  bool leavesWithIcon = false;
  int z = 0;
};
constexpr RewardPopup kCardPopup{cardPopup, /*pickable=*/true, /*leavesWithIcon=*/true, 50};
constexpr RewardPopup kStrategyPopup{.make = strategyPopup, .leavesWithIcon = true};

struct RewardLook {
  int32_t type;
  Node* (*picture)(const Reward&, const Options&);
  std::string (*caption)(const Reward&) = amount;
  RewardPopup popup = {};
};

constexpr RewardLook kLooks[] = {
    {RewardType::Gold, plainIcon<CommonSprite::Gold>},
    {RewardType::Money, plainIcon<CommonSprite::Money>},
    {RewardType::Ginseng,
     plainIcon<CommonSprite::Ginseng>,
     amount,
     {pillPopup<CommonSprite::Ginseng>}},
    {RewardType::Exp, plainIcon<CommonSprite::Exp>},
    {RewardType::Card, head<CardSpriteMini::WithStars>, cardName, kCardPopup},
    {RewardType::Strategy, strategyIcon, strategyName, kStrategyPopup},
    {RewardType::CardInstance, head<CardSpriteMini::WithStars>, cardName, kCardPopup},
    {RewardType::StrategyInstance, strategyIcon, strategyName, kStrategyPopup},
    {RewardType::AP, barePill},
    {RewardType::Ganoderma,
     plainIcon<CommonSprite::Ganoderma>,
     amount,
     {pillPopup<CommonSprite::Ganoderma>}},
    {RewardType::Token, plainIcon<CommonSprite::Token>},
    {RewardType::Inscription,
     item<InscriptionSprite>,
     amount,
     {.make = byId<openers::inscriptionDetail>, .pickable = true, .leavesWithIcon = true}},
    {RewardType::CardPiece, head<CardSpriteMini::WithPieceTag>, cardName, kCardPopup},
    {RewardType::Rune,
     item<RuneSprite>,
     amount,
     {.make = byId<openers::runeDetail>, .pickable = true}},
    {RewardType::CardEvolvePill,
     item<EvolvePillSprite>,
     amount,
     {byId<detailOf<EvolvePillDetailLayer>>}},
    {RewardType::Honor, plainIcon<CommonSprite::Honor>},
    {RewardType::Contribute, plainIcon<CommonSprite::Contribute>},
    {RewardType::Tiger, plainIcon<CommonSprite::Tiger>},
    {RewardType::Jade, plainIcon<CommonSprite::Jade>},
    {RewardType::Dragon, plainIcon<CommonSprite::Dragon>},
    {RewardType::FestivalMoney,
     item<FestivalMoneySprite>,
     amount,
     {byId<detailOf<FestivalMoneyDetailLayer>>}},
    {RewardType::RandomBox, plainIcon<CommonSprite::RandomBox>, amount, {randomBoxPopup}},
    {RewardType::Crystal, plainIcon<CommonSprite::Crystal>},
    {RewardType::ChestBox, plainIcon<CommonSprite::ChestBox>, nullptr, {chestBoxPopup}},
    {RewardType::Skin,
     item<SkinSprite>,
     amount,
     {.make = byId<openers::skinDetail>, .pickable = true}},
};
constexpr RewardLook kUnknownLook{-1, plainIcon<CommonSprite::Unknown>,
                                  [](const Reward&) -> std::string { return "X ?"; }};

const RewardLook& lookOf(const Reward& reward) {
  const RewardLook* look = findBy(kLooks, &RewardLook::type, reward.type);
  return look ? *look : kUnknownLook;
}

}  // namespace

int32_t amountOf(const GeneralRewardInfo& reward) {
  const RewardKind* kind = getRewardKind(reward.type);
  if (kind && kind->count) return kind->count(reward);
  return kind && kind->value == RewardKind::NoValue ? 1 : reward.value;
}

bool RewardIcon::init(const GeneralRewards& rewards, const Options& options) {
  if (rewards.items.empty()) return false;
  rewards_ = rewards;
  options_ = options;
  if (rewards.items.size() == 1)
    buildOne(rewards_.items.front());
  else
    buildGroup();
  return true;
}

bool RewardIcon::init(const Options& options) {
  options_ = options;
  buildGroup();
  return true;
}

void RewardIcon::buildOne(const Reward& reward) {
  const RewardLook& look = lookOf(reward);
  picture_ = look.picture(reward, options_);
  auto* control = dynamic_cast<Control*>(picture_);
  if (control) control->setPosition(kIconMiddle);
  if (picture_ && !control) picture_->setAnchorPoint(0, 1);
  if (picture_) addChild(picture_);

  if (look.caption) caption_ = look.caption(reward);
  if (options_.showText) addCaption(caption_, {0.5f, 1});

  if (!control) return;
  if (look.popup.make || reward.type == RewardType::Token)
    control->setTouchPriority(options_.touchPriority);
  if (!look.popup.make) return;
  popupLeavesWithIcon_ = look.popup.leavesWithIcon;
  control->onClick([this, &popup = look.popup] {
    if (popup.pickable && onClick_) return onClick_(this);
    open(popup.make(rewards_.items.front(), options_), popup.z);
  });
  control->addHandler(Control::LongPress, [this](Control*, int) {
    if (onLongPress_) onLongPress_(this);
  });
}

void RewardIcon::buildGroup() {
  enum { Chest };
  Elements elements(options_.touchPriority);
  elements.build(this, panel("UI/Icon/icn_treasure.png", {}).id(Chest).anchor({0, 1}).inList());
  picture_ = elements[Chest];
  elements.setEnabled(Chest, !rewards_.items.empty());
  elements.onClick(Chest, [this] { open(TreasureLayer::create(rewards_)); });
  caption_ = options_.title;
  addCaption(caption_, {1, 1});
}

void RewardIcon::addCaption(const std::string& text, Point anchor) {
  if (text.empty()) return;
  Label* label =
      fitted(iconLabel(text, options_.fontSize, options_.textColour), {kPlateRoom.width, 0});
  attach(this, shadow(label), {50, -75})->setAnchorPoint(anchor);
  label->setZ(1);  // above a plate that is added later
}

void RewardIcon::open(Node* popup, int z) {
  if (options_.popupParent) popup_.open(options_.popupParent, popup, z);
}

void RewardIcon::onExit() {
  if (popupLeavesWithIcon_) popup_.close();
  Node::onExit();
}

constexpr float kStep = 110;  // from one icon of a row to the next

void addRewardRow(Node* row, const GeneralRewards& rewards, const Options& options) {
  constexpr int kMost = 5;
  const int count = std::min(rewards.rewardCount(), kMost);
  for (int i = 0; i < count; ++i)
    attach(row, RewardIcon::create(rewards.getReward(i), options),
           {kStep * (static_cast<float>(i) - static_cast<float>(count) / 2), 0});
}

void addLevelRewards(Node* row, const std::vector<GeneralRewardInfo>& rewards,
                     const Options& options) {
  constexpr float kHalfIcon = 48;
  float width = 0;
  for (const GeneralRewardInfo& reward : rewards)
    attach(row, RewardIcon::create(reward, options),
           {std::exchange(width, width + kStep), kHalfIcon});
  if (width > 4 * kStep) row->setScale(4 * kStep / width);
}

}  // namespace kelvara
