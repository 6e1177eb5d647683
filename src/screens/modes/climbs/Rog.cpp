#include "screens/modes/climbs/Rog.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "net/messages/SmashRogMessages.h"
#include "screens/deck/RogPickers.h"
#include "screens/modes/climbs/RogDeckLayer.h"
#include "screens/modes/climbs/RogOffers.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr ClimbLook kLook{.layer = LayerId::Rog,
                          .title = "tlt_rog",
                          .background = "UI/BackGround/rog.jpg",
                          .wall = "UI/Tower/img_tower3.png",
                          .slot = rogSlot};
constexpr int kOfferZ = 5, kPickerZ = 10;

const RogLevel* nextLevel(const Role& role) {
  return RogManager::instance().getRogLevel(role.rog.levelId);
}

void markItemTaken(RogInfo& run, const std::vector<Card>& cards) {
  run.cards = cards;
  run.itemTaken = 1;
}

}  // namespace

// --- The floors

RogLayer::RogLayer() : RunLayer(kLook, "Rog", LayerId::RogRank) {}

template <class Request>
void RogLayer::request() {
  send(Request{}, this, onNothingToReset(), [this](auto& reply) {
    if constexpr (requires { reply.rewards; })
      client().updateReward(reply.base, reply.rewards);
    else if constexpr (requires { reply.base; })
      player() = reply.base;
    role().rog = reply.info;
    if (std::is_same_v<Request, MessageRogEventPay> || !isOnStage()) return;
    layout();
    showRestart();
  });
}

template <class Request>
void RogLayer::offerForFestivalMoney(const char* questionKey, int32_t price) {
  UICommon::ask(strf(questionKey, price), this, [this, price] {
    if (countOf(role().festivalMoney, 0) < price)
      return UICommon::showMessageError("E_FESTIVAL_MONEY0_NOT_ENOUGH"_code);
    request<Request>();
  });
}

bool RogLayer::init() {
  if (!RunLayer::init()) return false;
  elements_.build(this, button(Restart, "", {538, 640})
                            .look("UI/Common/btn_h57L_yellow.png")
                            .size({150, 57})
                            .touch(touch::kReturn)  // before a FIGHT button behind it
                            .hidden());
  elements_.onClick(Restart, [this] {
    offerForFestivalMoney<MessageRogRestart>("ROG_RESTART_COMFIRM", common().RogRestartMoney);
  });
  return true;
}

void RogLayer::onExit() {
  picker_.close();
  offer_.close();
  RunLayer::onExit();
}

RunLayer::Run RogLayer::run() const {
  const RogInfo& info = role().rog;
  return {.floor = info.floor,
          .progress = info.progress,
          .resetsLeft = common().RogMaxReset - info.resetCount,
          .refreshesLeft = common().RogMaxRefresh - info.refreshCount,
          .isOver = info.runState == kRunOver,
          .refreshPrice = common().RogRefreshMoney};
}

void RogLayer::showRestart() {
  const int32_t restartsLeft = common().RogMaxRestart - role().rog.restartCount;
  elements_.setVisible(Restart, run().resetsLeft == 0 && restartsLeft > 0);
  elements_.setText(Restart, str("ROG_RESTART", restartsLeft));
}

void RogLayer::fetchRun() { request<MessageRogGet>(); }

void RogLayer::offerRefresh() {
  UICommon::ask(strf("ROG_REFRESH_TIP", run().refreshPrice), this,
                [this] { request<MessageRogRefresh>(); });
}

void RogLayer::onResetClick() {
  UICommon::ask(str("ROG_RESET_TIP"), this, [this] { request<MessageRogReset>(); });
}

void RogLayer::onBattleClick() {
  const RogInfo& info = role().rog;
  if (!isInProggress(RogManager::instance(), DateTime::now()))
    return UICommon::tell(str("SMASH_END"));
  if (run().isOver) return UICommon::tell(str("SMASH_ERROR"));
  if (needsEventPay(info))
    return offerForFestivalMoney<MessageRogEventPay>("ROG_EVENT_PAY_COMFIRM",
                                                     common().RogEventMoney);
  if (!info.itemTaken && isCardFloor(info)) return askForCards();
  if (!info.itemTaken && common().RogGetInscription) return askForInscriptions();
  UICommon::enterLayer(selfId(), LayerId::RogBattle);
}

// --- The item of the floor

void RogLayer::askForCards() {
  send(MessageRogGetCard{}, this, [this](auto& reply) {
    if (!isOnStage()) return;
    auto* popup = RogCardPopupLayer::create(reply.count, reply.cards);
    popup->setCallback([this](const auto& ids) { onSelectCardReturn(ids); });
    offer_.open(this, popup, kOfferZ);
  });
}

void RogLayer::onSelectCardReturn(const std::vector<int32_t>& ids) {
  offer_.close();
  if (ids.empty() || !isCardFloor(role().rog)) return;
  send(MessageRogSelectCard{ids}, this, [](auto& reply) {
    markItemTaken(role().rog, reply.cards);
    GeneralRewardsReturn lent;
    lent.cards = reply.picked;
    Overlays::showRewards(lent);
  });
}

void RogLayer::askForInscriptions() {
  send(MessageRogGetInscription{}, this, [this](auto& reply) {
    if (!isOnStage()) return;
    auto* popup = RogInsPopupLayer::create(1, reply.inscriptions);
    popup->setCallback([this](const auto& ids) { onSelectInscriptionReturn(ids); });
    offer_.open(this, popup, kOfferZ);
  });
}

void RogLayer::onSelectInscriptionReturn(const std::vector<int32_t>& ids) {
  if (!ids.empty()) return showSelectCardLayer(ids.front());
  offer_.close();
  UICommon::ask(str("ROG_GIVEUP_INSCRIPTION_CONFIRM"), this, [this] { bless(0, 0); });
}

void RogLayer::showSelectCardLayer(int32_t inscription) {
  RogBlessCardSelectLayer* picker = RogBlessCardSelectLayer::create();
  picker->initInfo(std::make_shared<CardSelectInfo>(blessingTask(role().rog, inscription)));
  picker->setInscription(inscription);
  picker->setCallback([this, inscription](int32_t cardId) {
    offer_.close();
    if (cardId > 0) bless(cardId, inscription);
  });
  picker_.open(this, picker, kPickerZ);
}

void RogLayer::bless(int32_t cardId, int32_t inscription) {
  send(MessageRogBless{cardId, inscription}, this,
       [](auto& reply) { markItemTaken(role().rog, reply.cards); });
}

// --- The next floor

void RogBattle::build() {
  elements_.build(this, table(button(EditDeck, "", kDeckPlace).look(kRunButtonFile),
                              button(Fight, "", kFightPlace).look(kRunButtonFile).spends()));
  addLoweredCaption(elements_[EditDeck], "MODIFY_DECK");
  addLoweredCaption(elements_[Fight], "FIGHT");
  elements_.onClick(EditDeck, [this] { openRogDecks(this, popup_); });
  elements_.onClick(Fight, [this] { onFight(); });
}

void RogBattle::showNextFloor() {
  const RogInfo& run = role().rog;
  if (const RogLevel* level = nextLevel(role()))
    showRunStage(*level, {level->name, level->icon}, run.progress,
                 RogManager::instance().getRogHide(run.floor));
}

void RogBattle::onFight() {
  if (role().rog.getPlayerCurrentDeck().isEmpty()) return UICommon::tell(str("CURRENT_DECK_EMPTY"));
  const RogLevel* level = nextLevel(role());
  if (!level) return;
  client().battle.rogLevel = level->id;
  startBattle(BattleType::Rog);
}

}  // namespace kelvara
