#include "screens/shop/SlotShopLayer.h"

#include <algorithm>

#include "base/Settings.h"
#include "config/ConfigManager.h"
#include "config/SpecialLevelShow.h"
#include "engine/ProgressTimer.h"
#include "model/Player.h"
#include "screens/EventHub.h"
#include "screens/shop/ShopParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Motions.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EventClock.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id {
  Interior,
  Hint,
  Money,
  Icons,
  Highlight,
  Lights,
  Gauge,
  Fill,
  Percent,
  Help,
  Go,
  Enter,
  Exit,
  Refresh,
  Lock,
  Popups
};

/// Clockwise from the top.
constexpr Point kCellPlaces[WheelRun::kCells] = {
    {0, 220},  {100, 190},   {190, 100},   {220, 0},  {190, -100}, {100, -190},
    {0, -220}, {-100, -190}, {-190, -100}, {-220, 0}, {-190, 100}, {-100, 190}};
/// These two keep their goods when the player enters the machine.
constexpr int kLitCells[] = {5, 11};

constexpr Point highlightPlace(int cell) { return kCellPlaces[cell] + Point{-10, 10}; }

constexpr Element lightOn(int cell) {
  return picture("Effect/effect_light.png", kCellPlaces[cell] + Point{40, -40}).spin(6);
}

constexpr Element control(int id, const char* key, Point place, const char* look = kPlainButton) {
  return button(id, key, place).look(look, "UI/Common/btn_h58SG.png").textSize(28).hidden();
}

constexpr auto kPage = table(
    picture("UI/BackGround/hj.jpg", {320, 447}),
    group(Interior, {320, 447})
        .hidden()
        .holding(picture("UI/BackGround/hj2.jpg", {}),
                 picture("UI/ActivityMenu/hj2_bak.png", {}).spin(12),
                 picture("UI/ActivityMenu/hj2_bak2.png", {})),
    sideFrames(848), text(Hint, 22, {320, 170}).fit({260, 0}).colour(kGold),
    picture("UI/ActivityMenu/img_txtBg168X56.png", {80, 720}),
    text("EVENT_MONEY_LEFT", 22, {80, 720}), text(Money, 24, {80, 690}).colour(kGold),
    group({280, 500})
        .holding(group(Lights, {}).hidden().holding(lightOn(kLitCells[0]), lightOn(kLitCells[1])),
                 group(Icons, {}),
                 picture("UI/Card/img_hed_light.png", highlightPlace(0))
                     .id(Highlight)
                     .anchor({0, 1})
                     .scale(0.8f)
                     .z(1)
                     .hidden()),
    group(Gauge, {320, 460})
        .holding(picture("UI/ActivityMenu/btn_hj03.png", {}), group(Fill, {}),
                 text("EVENT_SLOT_MONEY", 24, {0, -15}).colour(kGreen),
                 text("EVENT_SLOT_MONEY_DESC", 20, {0, -75}).fit({230, 0}).colour(kGold),
                 text(Percent, 28, {0, 15})),
    cornerButton(Help, "EVENT_HELP"), control(Go, "SLOT_GO", {530, 180}).spends(),
    control(Enter, "SLOT_ENTER", {530, 180}, kYellowButton),
    control(Exit, "SLOT_EXIT", {542, 705}, "UI/Common/btn_h58XS.png"),
    control(Refresh, "", {110, 180}),
    closedBar(kClosedGround.at({320, 420}).id(Lock).z(2).hidden()),
    group(Popups, {}).z(3));  // above the bar

constexpr int32_t kNoReward = -1;  // as a type: an empty frame
constexpr int32_t kFullGauge = 100;
constexpr float kTick = 0.01f, kRestOnResult = 1;  // seconds

WindowTurn currentWindow() {
  const SlotShopInfo& wheel = SpecialLevelShow::instance().slotShop;
  return wrappingTurn({wheel.starttime, wheel.endtime}, DateTime::now());
}

void showGauge(Elements& page, int32_t percent) {
  ProgressTimer* fill = ProgressTimer::create(sprite("UI/ActivityMenu/btn_hj01.png"));
  fill->setMidpoint({1, 0});
  fill->setChangeRate({0, 1});
  fill->setPercentage(static_cast<float>(percent));
  page.put(Fill, fill);
  page.setText(Percent, fmt::format("{}%", percent));
}

}  // namespace

bool SlotShopLayer::init() {
  skipsAnimation_ = Settings::instance().get(stored::kSkipAnimations);
  elements_.build(this, kPage);
  showGauge(elements_, 0);
  elements_.onClick(Help, [this] {
    if (!revealResult()) EventHub::open(HubScreen::SlotShopHelp);
  });
  elements_.onClick(Go, [this] { onGo(); });
  elements_.onClick(Enter, [this] { onBtnEnter(); });
  elements_.onClick(Exit, [this] { onBtnExit(); });
  elements_.onClick(Refresh, [this] { onRefresh(); });
  return true;
}

void SlotShopLayer::onEnter() {
  TitledLayer::onEnter();
  layout();
  schedule(&SlotShopLayer::awaitOpening, 1);
}

void SlotShopLayer::onExit() {
  endSlot();
  TitledLayer::onExit();
}

void SlotShopLayer::awaitOpening(float) {
  if (machine_.entered == Closed && hasBegun(window_, currentWindow())) layout();
}

void SlotShopLayer::layout() {
  window_ = currentWindow();
  send(MessageSlotShopGet{client().shop.shopKind}, this, onClosed(), [this](auto& reply) {
    machine_ = reply;
    updateShopInfos();
  });
}

void SlotShopLayer::onBtnEnter() {
  std::vector<GoodsInfo> meanwhile = machine_.goods;
  for (int cell = 0; cell < std::ssize(meanwhile); ++cell) {
    if (contains(kLitCells, cell) || meanwhile[cell].goods.items.empty()) continue;
    meanwhile[cell].goods.items.front() = {.type = kNoReward};
    meanwhile[cell].stock = 0;
  }
  drawSlotItems(meanwhile);
  const auto redraw = [this] { updateShopInfos(); };
  send(MessageSlotShopEnter{}, this, onClosed(), onRefusal(redraw), onUnsent(redraw),
       [this](auto& reply) {
         machine_.goods = reply.goods;
         machine_.progress = 0;
         machine_.entered = Inside;
         updateShopInfos();
       });
}

void SlotShopLayer::onBtnExit() {
  if (revealResult()) return;
  if (cellsWithGoods().none()) return leaveMachine();
  UICommon::ask(str("SLOT_EXIT_CONFIRM"), this, [this] { leaveMachine(); });
}

void SlotShopLayer::leaveMachine() {
  send(MessageSlotShopExit{}, this, onClosed(), [this] {
    machine_.entered = Outside;
    layout();
  });
}

void SlotShopLayer::onRefresh() {
  UICommon::ask(strf("SLOT_REFRESH_CONFIRM", machine_.refreshPrice), this, [this] { refresh(); });
}

void SlotShopLayer::refresh() {
  send(MessageSlotShopRefresh{client().shop.shopKind}, this, onClosed(), [this](auto& reply) {
    client().updateReward(reply.base, {});
    machine_.refreshesUsed = reply.refreshesUsed;
    machine_.refreshPrice = reply.refreshPrice;
    machine_.goods = reply.goods;
    updateShopInfos();
  });
}

ReplyHandler SlotShopLayer::onClosed() {
  return onCode("E_EVENT_CLOSE"_code, [this] {
    machine_.entered = Closed;
    updateShopInfos();
  });
}

void SlotShopLayer::onGo() {
  send(MessageSlotShopBuy{}, this, onClosed(), onRefusal([this] { endSlot(); }),
       on<MessageReturnSlotShopBuy>([this](auto& reply) { onWebBuy(reply, false); }),
       on<MessageReturnSlotShopBuy>([this](auto& reply) { onWebBuy(reply, true); },
                                    "E_SLOT_BUY_CONFIRM"_code));
}

void SlotShopLayer::onWebBuy(const MessageReturnSlotShopBuy& reply, bool needsConfirmation) {
  const Role before = role();
  client().updateReward(reply.base, reply.rewards);
  machine_.refreshPrice = reply.refreshPrice;
  machine_.goods = reply.goods;
  machine_.progress = reply.progress;
  const bool isOnWheel = reply.landed >= 0 && reply.landed < std::ssize(reply.goods) &&
                         reply.landed < WheelRun::kCells;
  result_ = {isOnWheel ? reply.landed : -1, needsConfirmation, reply.rewards, before};
  if (skipsAnimation_ || !isOnStage() || !isOnWheel || cellsWithGoods().none())
    showSlotReslut();
  else
    startSlot();
}

void SlotShopLayer::startSlot() {
  run_.start(result_.cell);
  showSpinning(true);
  schedule(&SlotShopLayer::exec, kTick);
}

void SlotShopLayer::exec(float dt) {
  run_.advance(dt, cellsWithGoods());
  elements_[Highlight]->setPosition(highlightPlace(run_.cell()));
  if (run_.isRunning()) return;
  endSlot();
  runAction(
      Sequence::create(Delay::create(kRestOnResult), Call::create([this] { showSlotReslut(); })));
}

void SlotShopLayer::endSlot() {
  run_.stop();
  unschedule(&SlotShopLayer::exec);
}

void SlotShopLayer::showSlotReslut() {
  if (result_.needsConfirmation) return askToTake(result_);
  const Result won = std::exchange(result_, {});
  Overlays::showRewardMessage(won.before, role(), won.rewards, RewardOccasion::Plain);
  updateShopInfos();
  showSpinning(false);
}

bool SlotShopLayer::revealResult() {
  if (result_.cell < 0) return false;
  if (UICommon::isShowingMessage()) return true;  // the player may already be asked about it
  endSlot();
  stopAllActions();  // the wheel may already rest on its result
  showSlotReslut();
  return true;
}

void SlotShopLayer::askToTake(const Result& prize) {
  if (prize.cell < 0 || prize.cell >= std::ssize(machine_.goods)) return;
  result_ = prize;  // until the player has answered
  std::string names;
  for (const std::string& name : machine_.goods[prize.cell].goods.getRewardsName()) names += name;
  // Gold and strategies have no name.
  const std::string question =
      names.empty() ? str("E_SLOT_BUY_CONFIRM") : str("SLOT_BUY_CONFIRM", names);
  UICommon::showMessage(MessageType::ConfirmCancel, question, this,
                        [this, prize](MessageReturnType answer) {
                          result_ = {};
                          confirmBuy(answer == MessageReturnType::Confirm, prize);
                        });
}

void SlotShopLayer::confirmBuy(bool take, const Result& prize) {
  const auto askAgain = [this, prize] { askToTake(prize); };
  const auto loadAnew = [this] {
    showSpinning(false);
    layout();
  };
  send(MessageSlotShopBuyConfirm{take}, this, onClosed(),
       onCode("E_NOT_FIND_GOODS"_code, loadAnew).thenError(),
       afterRefusal([=] { take ? askAgain() : loadAnew(); }), onUnsent(askAgain),
       [this, loadAnew](auto& reply) {
         if (reply.taken == 1) {
           machine_.entered = Outside;
           Overlays::grantRewards(reply.base, reply.rewards);
         }
         loadAnew();
       });
}

void SlotShopLayer::showSpinning(bool spinning) {
  elements_.setVisible(Highlight, spinning);
  elements_.setEnabled(Go, !spinning);
  elements_.setEnabled(Refresh, !spinning);
}

void SlotShopLayer::updateShopInfos() {
  drawSlotItems(machine_.goods);
  elements_.setVisible(Lock, machine_.entered == Closed);
  if (machine_.entered == Closed) {
    elements_.setVisible(Gauge, false);
    showHint(str("EVENT_SLOT_HINT3"));
  } else if (machine_.entered == Inside || machine_.entered == Outside) {
    showMode();
  }
  const RoleBase& base = player();
  const int32_t refreshes = vipOf(base).slotRefresh;
  elements_.setText(Money, base.money);
  elements_.setText(Refresh, str("SHOP_REFRESH", refreshes - machine_.refreshesUsed));
}

void SlotShopLayer::showMode() {
  const bool isInside = machine_.entered == Inside;
  const bool mayEnter = !isInside && machine_.progress >= kFullGauge;
  for (const Id id : {Interior, Refresh, Exit}) elements_.setVisible(id, isInside);
  for (const Id id : {Gauge, Lights}) elements_.setVisible(id, !isInside);
  elements_.setVisible(Go, isInside ? cellsWithGoods().any() : !mayEnter);
  elements_.setVisible(Enter, mayEnter);
  if (!isInside) showGauge(elements_, machine_.progress);
  if (mayEnter)
    showHint(str("EVENT_SLOT_HINT2"), true);
  else
    showHint(str("EVENT_SLOT_HINT1", isInside ? machine_.hintAfter : machine_.hintBefore));
}

void SlotShopLayer::showHint(const std::string& text, bool invites) {
  elements_.setText(Hint, text);
  elements_.setColour(Hint, invites ? kGreen : kGold);
  Node* hint = elements_[Hint];
  hint->stopAllActions();
  hint->setOpacity(255);
  if (invites) hint->runAction(blink(0.6f));
}

void SlotShopLayer::drawSlotItems(const std::vector<GoodsInfo>& goods) {
  const GoodsInfo nothing{.goods = {{{.type = kNoReward}}}};
  Node* icons = elements_[Icons];
  icons->removeAllChildren();
  for (int cell = 0; cell < WheelRun::kCells; ++cell) {
    const bool isFilled = cell < std::ssize(goods) && !goods[cell].goods.items.empty();
    const GoodsInfo& entry = isFilled ? goods[cell] : nothing;
    RewardIcon* icon = RewardIcon::create(entry.goods, {.popupParent = elements_[Popups]});
    attach(icons, icon, kCellPlaces[cell], 0.8f);
    if (entry.stock < 1) attach(icon, sprite("UI/Card/img_headMask.png"), kIconMiddle);
  }
}

WheelRun::Cells SlotShopLayer::cellsWithGoods() const {
  WheelRun::Cells cells;
  for (size_t cell = 0; cell < std::min(cells.size(), machine_.goods.size()); ++cell)
    cells[cell] = machine_.goods[cell].stock >= 1;
  return cells;
}

}  // namespace kelvara
