#include "screens/shop/BuyCardDetailLayer.h"

#include <utility>

#include "base/Log.h"
#include "config/ConfigManager.h"
#include "engine/SceneFile.h"
#include "engine/Skeleton.h"
#include "model/Player.h"
#include "model/ShopRules.h"
#include "net/messages/CardMessages.h"
#include "net/messages/MainMessages.h"
#include "screens/Openers.h"
#include "screens/shop/ShopParts.h"
#include "ui/kit/Send.h"
#include "ui/kit/SoundManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/DetailPopup.h"
#include "ui/widgets/EffectSprites.h"
#include "ui/widgets/SceneCardNodes.h"

namespace kelvara {

namespace {

enum Id { Offer, NewCards, Continue, Share, Mask, Intro, Reveal, Skip };

constexpr Point kTitlePlace = kTitleGround.properties.place;
constexpr auto kScreen = table(
    kTitleGround, text(Offer, 28, kTitlePlace).align(AlignX::Centre).shadow(kShadow).fit({264, 38}),
    title("tlt_buycard", kTitlePlace).fit(kTitleRoom).id(NewCards),
    button(Continue, "CONTINUE_BUY", {320, 178}).spends(), cornerButton(Share, "SHARE_INVITE"));

constexpr auto kCurtain = mask(Mask).at({0, 0}).anchor({0, 0}).z(10).holding(
    group(Intro, kCentre).hidden(), group(Reveal, {0, 0}),
    button(Skip, "SKIP_ANIM", {540, 178}).look("UI/Common/btn_h58XS.png"));

constexpr int32_t kIntroRarity = 3;
constexpr size_t kTutorialCard = 1;  // its place in the reply

void logReply(int32_t code) { log("return buy card: {}", code); }

}  // namespace

bool BuyCardDetailLayer::init() {
  elements_.build(this, kScreen);
  elements_.onClick(Continue, [this] { onContinue(); });
  elements_.onClick(Share, [] { UICommon::showShareLayer(str("SHARE_CONTENT_BUYCARD")); });
  return true;
}

void BuyCardDetailLayer::onEnter() {
  ReturnLayer::onEnter();
  showButtons(false);
  elements_.setText(Offer, client().shop.buyingItem.name);
  elements_.setVisible(NewCards, false);
  if (client().shop.buyingItem.id != kTutorialOffer) return buyCard();
  send(MessageEndFirstTutorial{}, this, [this](auto& reply) { onWebEndToturial(reply); });
}

void BuyCardDetailLayer::onExit() {
  curtain_.clear();
  summary_.close();
  detail_.close();
  ReturnLayer::onExit();
}

bool BuyCardDetailLayer::prepareToLeave(const ScreenRow&) {
  if (curtain_.has(Mask)) return false;  // the cards have not been seen yet
  showExtras();
  return true;
}

void BuyCardDetailLayer::buyCard() {
  send(MessageBuyCard{client().shop.buyingItem.id}, this, onRefusal(logReply),
       [this](auto& reply) { onWebBuyCard(reply); });
}

void BuyCardDetailLayer::onContinue() {
  const ShopInfo& offer = client().shop.buyingItem;
  const DateTime now = DateTime::now();
  const auto discount = suitableDiscount(client().shop.shopDiscounts, offer.currency, now);
  if (UICommon::checkBagHasRoom() &&
      checkPurse(offer.currency, priceTag(offer, discount, now).cost))
    buyCard();
}

void BuyCardDetailLayer::onWebBuyCard(const MessageReturnBuyCard& reply) {
  logReply(0);
  client().updateReward(reply.base, reply.rewards);
  startAnimation(reply.rewards.cards,
                 {.token = reply.rewards.token, .cardPieces = reply.rewards.cardPieces});
}

void BuyCardDetailLayer::onWebEndToturial(const MessageReturnEndFirstTutorial& reply) {
  for (const Card& card : reply.cards) {
    role().cards.try_emplace(card.uid, card);
    role().updateGuideCard(card.id);
  }
  player() = reply.base;
  role().decks = reply.decks;

  std::vector<Card> shown;
  if (reply.cards.size() > kTutorialCard) shown.push_back(reply.cards[kTutorialCard]);
  startAnimation(std::move(shown), {});
}

void BuyCardDetailLayer::startAnimation(std::vector<Card> cards, GeneralRewardsReturn extras) {
  if (!isOnStage()) return;
  cards_ = std::move(cards);
  extras_ = std::move(extras);
  index_ = -1;
  summary_.close();
  showButtons(false);
  elements_.setText(Offer, "");
  elements_.setVisible(NewCards, true);
  curtain_.clear();
  curtain_.build(this, kCurtain);
  curtain_.onClick(Skip, [this] { showSummary(); });
  intro_ = createArmature("ck", "ck");
  intro_->setCompleteListener([this](std::string_view) { startSceneAnimation(); });
  curtain_.put(Intro, intro_);
  nextCardAnimation();
}

void BuyCardDetailLayer::nextCardAnimation() {
  curtain_.put(Reveal, nullptr);
  while (++index_ < std::ssize(cards_)) {
    const Card& card = cards_[index_];
    if (const CardConfig* config = configOf(card))
      return config->rarity >= kIntroRarity && !card.extraFlag ? playIntro()
                                                               : startSceneAnimation();
  }
  showSummary();
}

void BuyCardDetailLayer::playIntro() {
  curtain_.setVisible(Intro, true);
  intro_->play("crdOutS");
  SoundManager::instance().playSE("sound/GamblePlus.mp3");
}

void BuyCardDetailLayer::startSceneAnimation() {
  const Card& card = cards_[index_];
  curtain_.setVisible(Intro, false);
  SceneFile* reveal =
      readScene("ccbPic/ccbi/eft_crdOutNml.ccbi", {{"crdOut_crd", loader<SceneBuyCardShow>(card)}},
                [this] { nextCardAnimation(); });
  if (reveal->children().empty()) return showSummary();  // the file can't be read
  curtain_.put(Reveal, reveal);
  SoundManager::instance().playSE("sound/Gamble.mp3");
}

void BuyCardDetailLayer::showSummary() {
  curtain_.clear();
  const SceneBuyCardShow::OnClick clicked = [this](const Card& card) { onCardClicked(card); };
  const auto ended = [this] { endAnimation(); };
  summary_.open(
      this,
      cards_.size() == 1
          ? readScene("ccbPic/ccbi/eft_crdOut1.ccbi",
                      {{"crdOut_crd_qut1", loader<SceneBuyCardShow1>(cards_, clicked), kCentre}},
                      ended)
          : readScene("ccbPic/ccbi/eft_crdOut10.ccbi",
                      SceneBuyCardShow10::bindings(cards_, clicked), ended));
}

void BuyCardDetailLayer::endAnimation() {
  showButtons(true);
  showExtras();
}

void BuyCardDetailLayer::showExtras() {
  const GeneralRewardsReturn extras = std::exchange(extras_, {});
  if (extras.token > 0 || !extras.cardPieces.empty()) Overlays::showRewards(extras);
}

void BuyCardDetailLayer::showButtons(bool shown) {
  elements_.setVisible(Continue, shown);
  elements_.setVisible(Share, shown && !client().login.restrictedMode);
}

void BuyCardDetailLayer::onCardClicked(const Card& card) {
  detail_.open(this, openers::cardDetail(card), DetailPopup::kZ);
}

}  // namespace kelvara
