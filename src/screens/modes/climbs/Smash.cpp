#include "screens/modes/climbs/Smash.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/DeckMessages.h"
#include "net/messages/SmashRogMessages.h"
#include "screens/deck/DeckChoices.h"
#include "screens/deck/EditPlayerDeckLayer.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr ClimbLook kLook{.layer = LayerId::Smash,
                          .title = "tlt_smash",
                          .background = "UI/BackGround/ctg.jpg",
                          .wall = "UI/Tower/img_tower2.png",
                          .slot = smashSlot};

const SmashLevel* nextLevel(const Role& role) {
  return SmashManager::instance().getSmashLevel(role.smash.levelId);
}

/// The current deck can only be changed by the request that saves all decks.
MessageUpdatePlayerDeck switchRequest(DeckInfo decks, int index) {
  decks.current = index;
  for (Deck& deck : decks.decks) {
    deck.extraWord = -1;
    if (deck.isEmpty()) deck.cards.clear();
  }
  return {std::move(decks)};
}

}  // namespace

// --- The floors

SmashLayer::SmashLayer() : RunLayer(kLook, "Smash", LayerId::SmashRank) {}

RunLayer::Run SmashLayer::run() const {
  const SmashInfo& info = role().smash;
  const VipConfig& vip = vipOf(player());
  return {.floor = info.floor,
          .progress = info.progress,
          .resetsLeft = vip.smashReset - info.resetCount,
          .refreshesLeft = vip.smashRefresh - info.refreshCount,
          .isOver = info.runState == kRunOver,
          .refreshPrice = common().SmashRefresh};
}

template <class Request>
void SmashLayer::request() {
  send(Request{}, this, onNothingToReset(), [this](auto& reply) {
    if constexpr (requires { reply.base; }) player() = reply.base;
    role().smash = reply.info;
    if (isOnStage()) layout();
  });
}

void SmashLayer::fetchRun() { request<MessageSmashGet>(); }

void SmashLayer::offerRefresh() {
  UICommon::ask(strf("SMASH_REFRESH_TIP", run().refreshPrice), this,
                [this] { request<MessageSmashRefresh>(); });
}

void SmashLayer::onResetClick() {
  UICommon::ask(str("SMASH_RESET_TIP"), this, [this] { request<MessageSmashReset>(); });
}

void SmashLayer::onBattleClick() {
  if (run().isOver) return UICommon::tell(str("SMASH_ERROR"));
  if (!isInProggress(SmashManager::instance(), DateTime::now()))
    return UICommon::tell(str("SMASH_END"));
  UICommon::enterLayer(selfId(), LayerId::SmashBattle);
}

// --- The next floor

bool SmashBattle::init() {
  DeckEditorButton* editor = DeckEditorButton::create();
  backgrounds(editor, kRunButtonFile);
  addLoweredCaption(editor, "MODIFY_DECK");
  editor->setPosition(kDeckPlace);
  editor->setTouchPriority(touch::kStage);
  addChild(editor);
  return true;
}

void SmashBattle::build() {
  static constexpr auto kButtons = table(
      button(Fight, "", kFightPlace).look(kRunButtonFile).spends(),
      button(Explore, "", kFightPlace).look(kRunButtonFile).spends().hidden(),
      cornerButton(SwitchDeck, "SWITCH_DECK").at({618, 760}).anchor({1, 0}).touch(touch::kStage));
  elements_.build(this, kButtons);
  addLoweredCaption(elements_[Fight], "FIGHT");
  addLoweredCaption(elements_[Explore], "EXPLORE");
  elements_.onClick(Fight, [this] { onFight(); });
  elements_.onClick(Explore, [this] { onExplore(); });
  elements_.onClick(SwitchDeck, [this] { onSwitchDeck(); });
}

void SmashBattle::showNextFloor() {
  const SmashInfo& run = role().smash;
  const SmashLevel* level = nextLevel(role());
  if (!level) return;
  showRunStage(*level, smashKeeper(*level, run.floor + 1), run.progress,
               SmashManager::instance().getSmashHide(run.floor));
  elements_.setVisible(Fight, !canExplore(run));
  elements_.setVisible(Explore, canExplore(run));
}

void SmashBattle::onFight() {
  const SmashLevel* level = nextLevel(role());
  if (!level) return;
  client().battle.smashLevelId = level->id;
  startBattle(BattleType::Smash);
}

void SmashBattle::onExplore() {
  const SmashLevel* level = nextLevel(role());
  if (!level || !checkAP(*level)) return;
  // The run in the reply isn't stored: the screen of the floors fetches it and scrolls up to it.
  send(MessageSmashExplore{}, this,
       [this](auto& reply) { endQuickClear(reply.base, reply.rewards, {Fight, Explore}); });
}

void SmashBattle::onSwitchDeck() {
  chooseDeck(this, popup_, [this](int index) {
    send(switchRequest(role().decks, index), this, [index] { role().decks.current = index; });
  });
}

}  // namespace kelvara
