#include "screens/main/MainLayer.h"

#include "app/AccessPlatform.h"
#include "app/Purchasing.h"
#include "base/LoginType.h"
#include "base/Lookup.h"
#include "config/RewardManager.h"
#include "engine/Action.h"
#include "engine/Director.h"
#include "model/CampaignRules.h"
#include "model/Player.h"
#include "net/messages/MainMessages.h"
#include "screens/Openers.h"
#include "screens/main/Badge.h"
#include "screens/main/ChatLayer.h"
#include "screens/main/MainRules.h"
#include "screens/main/MainScenery.h"
#include "screens/main/NavigationButton.h"
#include "screens/rewards/RewardRules.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/NotificationManager.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Scenery };

constexpr auto kScreen = table(picture("UI/BackGround/main.jpg", {0, 100}).anchor({0, 0}).z(-2),
                               group(Scenery, {0, 0}).z(-1));

constexpr Badge kMailBadge{{60, 60}, Badge::Digit};
constexpr Badge kRewardBadge{{60, 60}, Badge::Digit, 1, "fonts/number1.fnt"};
constexpr Badge kStrategyBadge{{60, 60}, Badge::Digit, 1, "fonts/number1.fnt", 0.45f};
constexpr Badge kPieceBadge{{60, 60}, Badge::Plain, 0.9f}, kNewsBadge{{60, 75}, Badge::Plain, 0.9f};

/// Where the buttons of a group lie, in rows, and how they come in from the side.
struct Slide {
  static constexpr int kColumns = 6;
  static constexpr float kWay = 640, kOvershoot = 8, kBeat = 0.1f;

  Point first, step;
  float side;  // from which they come: 1 is the right

  Point home(int n) const {
    const int column = n % kColumns, row = n / kColumns;
    return first + Point{step.x * static_cast<float>(column), step.y * static_cast<float>(row)};
  }
  Point beside(int n, float distance) const { return home(n) + Point{side * distance, 0}; }

  void park(Node* button, int n) const {
    button->stopAllActions();
    button->setPosition(beside(n, kWay));
  }
  void settle(Node* button, int n) const {
    button->stopAllActions();
    button->setPosition(home(n));
  }
  void bringIn(Node* button, int n) const {
    const int beats = n % kColumns + 5 * (n / kColumns) + 1;
    park(button, n);
    button->runAction(Sequence::create(
        MoveTo::create(kBeat * static_cast<float>(beats), beside(n, -kOvershoot)),
        MoveTo::create(kBeat, beside(n, kOvershoot)), MoveTo::create(kBeat, home(n))));
  }
  /// Hidden buttons leave no gap.
  void arrange(const auto& entrances, void (Slide::*move)(Node*, int) const) const {
    int n = 0;
    for (const auto& entrance : entrances)
      if (entrance.button->isVisible()) (this->*move)(entrance.button, n++);
  }
};

constexpr Slide kBottomSlide{{8, 146}, {106, 90}, 1}, kTopSlide{{538, 716}, {-106, -130}, -1};

Label* addCountdown(Node* button, Colour colour) {
  Label* label = shadow(Label::create("", TextStrings::getFontName(), 20));
  label->setAnchorPoint(0.5f, 0);
  label->setPosition(50, -22);
  label->setColour(colour);
  button->addChild(label);
  return label;
}

void takeOver(const NestedReply<MessageReturnGuildInfo>& part) {
  if (part.header.result == 0) GuildManager::instance().parseMessage(part.message);
}

void takeOver(const NestedReply<MessageReturnGuildList>& part) {
  if (part.header.result == 0) GuildManager::instance().clear();
}

}  // namespace

bool MainLayer::init() {
  elements_.build(this, kScreen);
  bottom_ = addButtons(bottomButtons(), "img_navBtmIcn");
  top_ = addButtons(topButtons(), "img_navTopIcn");
  return true;
}

void MainLayer::onEnter() {
  ScreenLayer::onEnter();
  elements_.put(Scenery, make<MainScenery>());
  showBadges();
  execEvent(0);
  schedule(&MainLayer::execEvent, 1);
  stopAnimate();  // now that it is known which buttons are shown
  initTutorial();
  checkRewardLogin();
  askForNews();
}

void MainLayer::onExit() {
  loginReward_.close();
  unschedule(&MainLayer::execEvent);
  for (Entrance& entrance : top_)
    if (Label* countdown = std::exchange(entrance.countdown, nullptr))
      countdown->removeFromParent();
  elements_.put(Scenery, nullptr);
  stopAnimate();
  ScreenLayer::onExit();
}

// --- Buttons

std::vector<MainLayer::Entrance> MainLayer::addButtons(std::span<const MainButton> rows,
                                                       const char* family) {
  std::vector<Entrance> entrances;
  for (const MainButton& row : rows) {
    GameButton* button = navigationButton({family}, row.picture, row.titleKey);
    button->onClick([this, &row] { onClick(row); });
    addChild(button);
    entrances.push_back({&row, button});
  }
  return entrances;
}

GameButton* MainLayer::button(MainButton::Name name) const {
  for (const auto* group : {&bottom_, &top_})
    for (const Entrance& entrance : *group)
      if (entrance.row->name == name) return entrance.button;
  return nullptr;
}

void MainLayer::onClick(const MainButton& row) {
  if (row.name == MainButton::Chat) {
    chat_.open(parent(), make<ChatLayer>());
    kNewsBadge.show(button(MainButton::Chat), 0);
  } else if (row.gate()) {
    UICommon::enterLayer(LayerId::Main, row.layer);
  }
}

void MainLayer::stopAnimate() {
  slidIn_ = false;
  kBottomSlide.arrange(bottom_, &Slide::park);
  kTopSlide.arrange(top_, &Slide::park);
}

void MainLayer::startAnimate() {
  if (std::exchange(slidIn_, true)) return;
  kBottomSlide.arrange(bottom_, &Slide::bringIn);
  kTopSlide.arrange(top_, &Slide::bringIn);
}

// --- What needs no request

void MainLayer::showBadges() {
  showRewardBadge();
  kMailBadge.show(button(MainButton::Mailbox), role().calcMailUnreadCount());
  kPieceBadge.show(button(MainButton::Cards), client().checkCardPieceExchangeNum());
}

void MainLayer::showRewardBadge() {
  std::vector<RewardInfo> rewards;
  RewardManager::instance().checkAllNextReward(role(), GuildManager::instance().guild, rewards,
                                               isRewardOffered);
  kRewardBadge.show(button(MainButton::Rewards), static_cast<int>(rewards.size()));
}

void MainLayer::refreshCanExchangeNumber() {
  kStrategyBadge.show(button(MainButton::Strategies), client().checkCanExchangeStrategyNumber());
}

void MainLayer::initTutorial() {
  if (client().isTutorialFinished()) return Overlays::closeTutorial();
  startAnimate();
  Overlays::showTutorial();
  Overlays::addTutorialListener(button(MainButton::Menu));
  Overlays::addTutorialListener(button(MainButton::Cards));
}

void MainLayer::execEvent(float) {
  // A button must not move away from under a finger.
  if (slidIn_ && Director::instance().touches().isDown()) return;
  SpecialLevelShow::instance().getAllQuickEventShow(events_);
  const bool anyRuns = openAnnounced(rewardEvents_, client().notices, events_);
  kNewsBadge.show(button(MainButton::Events), anyRuns || !playableEvents(role()).empty());

  const auto update = [this](std::vector<Entrance>& group, const Slide& slide) {
    bool changed = false;
    for (Entrance& entrance : group) {
      const bool isShown = entrance.row->exists() && updateCountdown(entrance);
      changed |= isShown != entrance.button->isVisible();
      entrance.button->setVisible(isShown);
    }
    if (changed) slide.arrange(group, slidIn_ ? &Slide::settle : &Slide::park);
  };
  update(bottom_, kBottomSlide);
  update(top_, kTopSlide);
}

bool MainLayer::updateCountdown(Entrance& entrance) const {
  auto& [row, button, countdown] = entrance;
  if (!row->event) return true;
  const WindowTurn& turn = events_.events[*row->event];
  const std::optional<bool> announced = isAnnounced(client().notices, *row->event);
  if (!announced.value_or(turn.running)) return false;
  const DateTime now = DateTime::now();
  const bool isAhead = announced && DateTime::timeSpan(turn.start, now) > 0;
  if (!countdown) countdown = addCountdown(button, isAhead ? kGreen : kGold);
  countdown->setText(quickEventText(turn, announced.has_value(), now));
  return true;
}

void MainLayer::checkRewardLogin() {
  if (!client().isTutorialFinished() || !std::exchange(client().login.showLoginReward, 0)) return;
  loginReward_.open(parent(), openers::loginCalendar());
}

// --- News from the server

void MainLayer::askForNews() {
  // If the request is refused, the buttons slide in all the same, and no error is shown.
  send(MessageMainLayerRequest{}, this, onQuietRefusal([this] { startAnimate(); }),
       [this](auto& reply) { onWebMainLayerNotify(reply); });
}

void MainLayer::onWebMainLayerNotify(const MessageReturnMainLayerRequest& reply) {
  std::visit([](const auto& part) { takeOver(part); }, reply.guild);
  showRewardBadge();  // the guild in the reply may have a gift too
  if (reply.events.header.result == 0) onWebActivityInfo(reply.events.message);
  startAnimate();
  kNewsBadge.show(button(MainButton::Chat), reply.chatMark != client().notices.lastChatId);
  checkPurchase();
}

void MainLayer::onWebActivityInfo(const MessageReturnGetEventRewardInfo& reply) {
  const std::vector<int32_t> waits =
      activityWaits(SpecialLevelShow::instance().activities, role().activity, DateTime::now());
  NotificationManager::notifyActivities(waits);
  rewardEvents_ = reply.events;
  const bool anyClaimable =
      readEventRewards(rewardEvents_, player().level, client().notices, events_);
  kNewsBadge.show(button(MainButton::Activities), anyClaimable || contains(waits, 0));
  if (isOnStage()) execEvent(0);
}

void MainLayer::checkPurchase() {
  Purchasing::checkPurchase();
  const bool hasReceipts =
      AccessPlatform::hasStoreKit() || AccessPlatform::loginType() == LoginType::OwnStore;
  if (hasReceipts && !std::exchange(observesPurchases_, true)) Purchasing::addTransactionObserver();
}

}  // namespace kelvara
