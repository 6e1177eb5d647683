#include "screens/campaign/ExchangeCounter.h"

#include "base/StringEx.h"
#include "model/Player.h"
#include "screens/campaign/WorkdayEventLayer.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/RewardPopups.h"

namespace kelvara {

namespace {

enum Id { Title, Count, Costs, Goods, Exchange, Caption, Plus };

constexpr auto kRow = eventRow(
    kOfferLayout, Title, Count, picture("UI/Festival/exchange.png", {265, 50}).anchor({0, 0.5f}),
    eventRowButton(Exchange, "FESTIVAL_EXCHANGE", kOfferLayout.buttonHeight),
    group(Costs, kOfferLayout.icons), group(Goods, {320, 90}));

// What lies on the icon of a cost.
constexpr Element kPlus = picture("UI/Festival/img_add.png", {52, -52}).id(Plus);
constexpr Element kAmounts = text(Caption, 22, {52, -95}).anchor({0.5f, 0}).fit({92, 0});

constexpr Colour kTooFew{255, 112, 96};

void addAmounts(Node* icon, const GeneralRewardInfo& cost) {
  const int32_t needed = cost.getCount(), held = client().getPlayerRewardCount(cost);
  Elements label;
  label.build(icon, kAmounts);
  label.setText(Caption, fmt::format("{}/{}", StringEx::getCountString(needed),
                                     StringEx::getCountString(held)));
  if (held < needed) label.setColour(Caption, kTooFew);
}

}  // namespace

ExchangeCounter::ExchangeCounter(Node* page, int id, Place place, std::function<void()> renew)
    : page_(page),
      asksForVip_(id == HubPage::Festival),
      place_(std::move(place)),
      renew_(std::move(renew)) {
  const auto* hub = UICommon::getLayer<WorkdayEventLayer>(LayerId::WorkdayEvent);
  draft_ = hub ? hub->exchangeDraft() : std::make_shared<ExchangeDraft>();
  draft_->resume(id);
}

Node* ExchangeCounter::makeRow(const EventExchangeOffer& offer, int32_t position) {
  Node* node = Node::create();
  Elements row;
  row.build(node, kRow);
  const int32_t left = offer.count - offer.used;
  setTitleBar(row, Title, offer.title, Count,
              offer.count >= 0 ? strf("ACTIVITY_GIFT_COUNT", left, offer.count) : "");
  for (int k = 0; k < offer.cost.rewardCount(); ++k)
    row[Costs]->addChild(makeCost(offer, position, k));
  for (int k = 0; k < offer.goods.rewardCount(); ++k)
    row[Goods]->addChild(
        namedRowIcon(k, kOfferLayout.iconStep, offer.goods.getReward(k), page_, offer.cost));
  row.onClick(Exchange, [this, offer, position] {
    UICommon::ask(strf("EXCHANGE_COMFIRM", offer.title), page_,
                  [this, offer, position] { order(offer, position); });
  });
  return node;
}

Node* ExchangeCounter::makeCost(const EventExchangeOffer& offer, int32_t position, int32_t k) {
  const GeneralRewardInfo& cost = offer.cost.getReward(k);
  RewardIcon* icon = rowIcon(k, kOfferLayout.iconStep, cost, page_);
  if (cost.type != RewardType::Card) {
    addAmounts(icon, cost);
    return icon;
  }
  Elements mark;
  mark.build(icon, kPlus);
  mark.setVisible(Plus, draft_->cardsFor(offer, position, role())[k] == ExchangeDraft::kNotPicked);
  const ExchangeDraft::Slot slot{position, offer.id, k};
  icon->setCallback([draft = draft_, slot, wanted = cost.card, plus = mark[Plus]](RewardIcon*) {
    draft->drop(slot);
    if (!plus->isVisible()) return plus->setVisible(true);
    UICommon::enterLayer(LayerId::WorkdayEvent, LayerId::CardSelect,
                         draft->pickFor(slot, wanted, role()));
  });
  return icon;
}

void ExchangeCounter::order(const EventExchangeOffer& offer, int32_t position) {
  if (asksForVip_ && !UICommon::checkVipLevel(offer.vip)) return;
  const std::vector<int64_t> cards = draft_->cardsFor(offer, position, role());
  if (const char* reason = whyNotExchange(offer, cards)) return refuseForToday(str(reason), renew_);
  const auto place = [this, position, cards](int choice) { place_({position, choice, cards}); };
  if (!chooseFromChest(page_, offer.goods, place)) place(0);
}

void ExchangeCounter::complete(const RoleBase& base, const GeneralRewardsReturn& rewards,
                               const HeldItems& items) {
  const Role before = role();
  client().updateReward(base, rewards);
  role().festivalMoney = items.festivalMoney;
  role().evolvePills = items.evolvePills;
  role().inscriptions = items.inscriptions;
  role().runes = items.runes;
  role().skins = items.skins;
  role().cards = items.cards;
  forgetPicks();
  Overlays::showRewardMessage(before, role(), rewards, RewardOccasion::Plain);
}

void ExchangeCounter::forgetPicks() { draft_->clear(); }

}  // namespace kelvara
