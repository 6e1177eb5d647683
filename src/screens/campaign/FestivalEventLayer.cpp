#include "screens/campaign/FestivalEventLayer.h"

#include "app/AppUtils.h"
#include "base/Lookup.h"
#include "model/Player.h"
#include "net/messages/RewardMessages.h"
#include "screens/EventHub.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Description, Period, Rows, Row };

constexpr auto kPage =
    table(picture("UI/Festival/FestivalBg.jpg", {320, 663})
              .holding(frame("UI/Common/img_cntBg9.png", {450, 100}, {320, 130})
                           .holding(text(Description, 20, {160, 65})
                                        .wrap({280, 116})
                                        .centred()
                                        .colour(kBrown)
                                        .shadow({}, 0)),
                       picture("UI/Common/img_txtBg282x35.png", {448, 20})
                           .holding(text(Period, 18, {141, 16}).fit({262, 0}).colour(kGold))),
          picture("UI/Festival/img_Bg_640X440.png", {320, 355}), sideFrames(848),
          tableView(Rows, {28.5f, 140}, {583, 415}), titleBar("tlt_eventFestival"));
constexpr auto kRow = table(group(Row, {}));

}  // namespace

FestivalEventLayer::FestivalEventLayer()
    : counter_(
          this, HubPage::Festival, [this](const ExchangeOrder& order) { exchange(order); },
          [this] { layout(); }) {}

bool FestivalEventLayer::init() {
  elements_.build(this, kPage);
  elements_.tableView(Rows)->setFillsFromTop(true);
  elements_.setRows(
      Rows, [this] { return rowCount(); }, kEventRowSize, kRow,
      [this](Elements& row, int index) { row.put(Row, makeRow(index)); });
  return true;
}

void FestivalEventLayer::onExit() {
  if (rowCount() > 0) client().picker.festivalListOffset = elements_.tableView(Rows)->depth();
  EventPageLayer::onExit();
}

void FestivalEventLayer::showEvent(const MessageReturnGetEventRewardInfo2& reply) {
  const DateTime &start = event_.start, &end = event_.end;
  elements_.setText(
      Period, str("EVENT_TIME", start.month, start.day, start.hour, end.month, end.day, end.hour));
  elements_.setText(Description, event_.title);
  const bool opens = rowCount() == 0;
  offers_ = event_.getExchangeInfo();
  steps_ = unclaimedSteps();
  showRows(reply.exchanges);
  if (opens) elements_.tableView(Rows)->scrollTo(client().picker.festivalListOffset);
}

void FestivalEventLayer::showRows(const EventExchangeInfo& exchanges) {
  for (size_t i = 0; i < std::min(offers_.size(), exchanges.counts.size()); ++i)
    offers_[i].used = exchanges.counts[i];
  elements_.tableView(Rows)->reload();
}

Node* FestivalEventLayer::makeRow(int index) {
  if (const EventExchangeOffer* offer = findAt(offers_, index))
    return counter_.makeRow(*offer, index);
  const EventRewardInfo& step = steps_[index - offers_.size()];
  return makeStepRow(step, step.require, progressText(step), kOfferLayout);
}

void FestivalEventLayer::exchange(const ExchangeOrder& order) {
  send(MessageFestivalEventExchange{type_, order.position, order.choice, order.cards}, this,
       [this](auto& reply) {
         counter_.complete(reply.base, reply.rewards, reply.items);
         showRows(reply.exchanges);
       });
  AppUtils::trackEvent("#Festival", order.position, order.choice, 0, 1);
}

}  // namespace kelvara
