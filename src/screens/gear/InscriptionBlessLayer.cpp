#include "screens/gear/InscriptionBlessLayer.h"

#include "base/Lookup.h"
#include "config/InsLuckyInfo.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "screens/gear/BlessPopups.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/GuideIcon.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/RewardPopups.h"

namespace kelvara {

namespace {

enum OwnId { Lucky = GearScreen::GearIds, Daily, Conflicts, BlessTen, Choose, Limit };

constexpr int kGridZ = 50;
constexpr int32_t kHighestShownLimit = 9999;

constexpr auto kScreen =
    table(text(Lucky, 26, {400, 250}).anchor({1, 0.5f}),
          text(Daily, 24, {600, 720}).anchor({1, 0.5f}).colour(kGold),
          button(Conflicts, "", {595, 430}).look("UI/Common/btn_help.png"),
          button(BlessTen, "BLESSTEN", {350, 180}), button(Choose, "BLESS", {500, 250}));

constexpr auto kLimitBadge =
    picture("UI/Enhance/img_yingzhangBg.png", {460, 300})
        .anchor({0, 0.5f})
        .holding(richText(Limit, 20, {55, 12}, {100, 20}).anchor({0.5f, 0}));

int32_t dailyLimit() { return common().DailyBlessLimit; }

ReplyHandler onDailyLimit() {
  return onCode("E_BLESS_DAILY_LIMITED"_code,
                [] { UICommon::tell(str("BLESS_DAILY_LIMIT", dailyLimit())); });
}

}  // namespace

InscriptionBlessLayer::InscriptionBlessLayer()
    : GearScreen({.gear = kInscriptions,
                  .layerId = LayerId::InscriptionBless,
                  .titleKey = "tlt_xilian",
                  .selectKey = "SELECT_SONCARDINSCRIPTION",
                  .growKey = "INSCRIPTION_BLESS",
                  .rulesKey = "INSCRIPTION_DESC",
                  .helpName = "Bless",
                  .buttonsZoom = true}) {}

bool InscriptionBlessLayer::init() {
  if (!GearScreen::init()) return false;
  elements_.build(this, kScreen);
  elements_.build(elements_[After], kLimitBadge);
  elements_.setVisible(Daily, dailyLimit() <= kHighestShownLimit);
  elements_.onClick(Conflicts, [this] { showConflicts(); });
  elements_.onClick(BlessTen, [this] { askForTen(); });
  elements_.onClick(Choose, [this] { offerLuckyChoice(); });
  return true;
}

void InscriptionBlessLayer::onExit() {
  grid_.close();
  GearScreen::onExit();
}

bool InscriptionBlessLayer::prepareToLeave(const ScreenRow&) {
  if (!UICommon::isShowingMessage()) {
    if (roll_) endCelebration();  // then asks whether to take the roll
    if (ten_.get()) askToGiveUp();
  }
  return !roll_ && !ten_.get();
}

void InscriptionBlessLayer::show(const Card* mother) {
  GearScreen::show(mother);
  elements_.setText(Daily, str("BLESS_DAILY_LIMIT_HINT", player().blessValue, dailyLimit()));
  elements_.setEnabled(Choose, mother && isLucky(*mother));
  elements_.setVisible(Lucky, mother);
  if (!mother) return;
  elements_.setText(Lucky,
                    str("LUCKY_VALUE", mother->lucky, InsLuckyInfo::instance().getLuckyValue()));
  elements_.setText(Limit, strf("LIMITLEVEL2", kInscriptionRules.topRarity(*mother)));
}

void InscriptionBlessLayer::showConflicts() {
  const Card* card = mother();
  if (!card || !tables().getCardConfig(card->id)) return;
  std::vector<int32_t> ids;
  tables().getBlessConflictList(card->id, card->stars, card->rune, ids);
  grid_.open(this, make<InspConflictPopupLayer>(ids), kGridZ);
}

template <class Request, class... Handlers>
void InscriptionBlessLayer::sendChoice(int64_t card, int32_t inscription, Handlers... others) {
  send(Request{card, inscription}, this, std::move(others)..., [this](auto& reply) {
    ten_.close();
    store(reply.card, reply.leftDecks);
    if (isOnStage()) refresh();
  });
}

ReplyHandler InscriptionBlessLayer::onOfferEnded() {
  return onCode("E_RANDOM_BLESS_VALID"_code, [this] { ten_.close(); }).thenError();
}

void InscriptionBlessLayer::askToTake(int32_t inscription, std::function<void()> then) {
  const Gear gear = kInscriptionRules.find(inscription).value_or(Gear{});
  UICommon::ask(strf("SELECT_REWARD_COMFIRM2", gear.name), this, std::move(then));
}

// --- One

void InscriptionBlessLayer::putOn(const Card& card, const Gear& inscription) {
  send(MessageCardBless{card.uid, inscription.id}, this, onDailyLimit(),
       [this](auto& reply) { onWebBless(reply); });
}

void InscriptionBlessLayer::onWebBless(const MessageReturnCardBless& reply) {
  player().gold = reply.gold;
  player().blessValue = reply.blessCount;
  takeItem(role().inscriptions, reply.inscription);
  onSonUsed(reply.inscription);

  Card card = reply.card;
  if (reply.rolled) {
    card = valueOr(findIn(role().cards, card.uid), card);
    card.bless = reply.card.bless;
    card.lucky = reply.card.lucky;
    roll_ = {card.uid, card.inscription, reply.card.inscription};
  }
  store(card, reply.leftDecks);
  celebrate({Choose});
}

void InscriptionBlessLayer::onSucceeded() {
  if (!roll_) return GearScreen::onSucceeded();
  if (motherIcon()) motherIcon()->removeFromParent();
  elements_.setVisible(After, false);
  askAboutRoll(*roll_);
}

void InscriptionBlessLayer::askAboutRoll(const Roll& roll) {
  roll_ = roll;  // until the player has answered
  const std::string question = str("BLESS_CONFRIM", colouredInscriptionName(roll.before),
                                   colouredInscriptionName(roll.rolled));
  UICommon::showMessage(MessageType::ConfirmCancel, question, this, [this, roll](auto answer) {
    roll_.reset();
    GearScreen::onSucceeded();  // even if a request follows, since that may be refused
    if (answer != MessageReturnType::Confirm) return;
    const auto askAgain = [this, roll] { askAboutRoll(roll); };
    sendChoice<MessageConfirmRandomBless>(roll.card, roll.rolled, onOfferEnded(),
                                          afterRefusal(askAgain), onUnsent(askAgain));
  });
}

// --- The best of ten

void InscriptionBlessLayer::askForTen() {
  if (!mother() || roll_) return;
  const int32_t price = tenBlessPrice(player());
  if (!UICommon::checkMoney(price)) return;
  if (countOf(role().inscriptions, kRandomGear) < kTenBlessCount)
    return UICommon::showMessageError("E_INSCRIPTION_NOT_ENOUGH"_code);
  UICommon::ask(strf("BLESSTENCONFIRM", price), this, [this, card = mother()->uid] {
    if (!isOnStage()) return;  // the results could not be shown
    send(MessageBlessTen{card}, this, onDailyLimit(),
         [this](auto& reply) { onWebBlessTen(reply); });
  });
}

void InscriptionBlessLayer::onWebBlessTen(const MessageReturnBlessTen& reply) {
  player() = reply.base;
  takeItem(role().inscriptions, kRandomGear, kTenBlessCount);
  store(reply.card, {});
  const auto chosen = [this, card = reply.card.uid](int offer) { onTenChoice(card, offer); };
  ten_.open(this, make<BlessTenShowLayer>(reply.inscriptions, chosen), DetailPopup::kZ);
}

void InscriptionBlessLayer::onTenChoice(int64_t card, int offer) {
  refresh();
  if (offer == BlessTenShowLayer::kGiveUp) return askToGiveUp();
  const int32_t inscription = offer - kFirstInscriptionOffer;
  if (inscription == kRandomGear) return;
  // The results stay until the server has put one on: after a refusal the player chooses again.
  askToTake(inscription, [this, card, inscription] {
    sendChoice<MessageConfirmBlessTen>(card, inscription, onOfferEnded());
  });
}

void InscriptionBlessLayer::askToGiveUp() {
  UICommon::ask(str("SELECT_INSCRIPTION_GIVEUP"), this, [this] { ten_.close(); });
}

// --- For a lucky card

void InscriptionBlessLayer::offerLuckyChoice() {
  if (!mother() || !tables().getCardConfig(mother()->id)) return;
  std::vector<int> offers = luckyInscriptions(*mother());
  for (int& offer : offers) offer += kFirstInscriptionOffer;

  RewardIconPopupLayer* popup = RewardIconPopupLayer::create();
  popup->setRewardInfo(std::move(offers));
  popup->setCallback([this, card = mother()->uid](int offer) {
    const int32_t inscription = offer - kFirstInscriptionOffer;
    askToTake(inscription,
              [this, card, inscription] { sendChoice<MessageInsBless>(card, inscription); });
  });
  grid_.open(this, popup, kGridZ);
}

}  // namespace kelvara
