#include "screens/modes/climbs/RogDeckLayer.h"

#include <utility>

#include "config/Tables.h"
#include "model/ClimbRules.h"
#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "net/messages/SmashRogMessages.h"
#include "screens/deck/DeckTabs.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr Point kTabsPlace{40, 539};
constexpr int kZ = 10;

constexpr auto description(int ruleId) {
  return table(frame(kBoxFile, {320, 640}, {540, 70})
                   .holding(deckNote("", 35, 60).id(ruleId).shadow(kBlack)),
               picture("UI/CardMenu/img_sptLbr.png", {320, 516}));
}

}  // namespace

bool RogDeckLayer::init() {
  SingleDeckLayer::init("tlt_deck", make<RogDeckNode>(), description(kFirstOwnId));
  elements_.setText(kFirstOwnId,
                    str("ROG_RULE_DESC", common().RogPlayerLevel, common().RogPlayerLevelUp));
  tabs_ = make<DeckTabs>([this](int index) {
    showTab(index);
    elements_.setEnabled(Save, false);
  });
  tabs_->setPosition(kTabsPlace);
  tabs_->setBounces(false);
  getRoot()->addChild(tabs_);
  showTab(std::clamp<int>(role().rog.currentDeck, 0, std::ssize(role().rog.decks) - 1));
  tabs_->scrollToTab(chosenDeck_);
  return true;
}

void RogDeckLayer::showTab(int index) {
  const auto& decks = role().rog.decks;
  std::vector<std::string> names;
  for (const Deck& deck : std::span(decks).first(rogDeckCount(role()))) names.push_back(deck.name);
  chosenDeck_ = index;
  tabs_->show(names, index);
  showDeck(decks[index]);
}

void RogDeckLayer::onSave() {
  save([] { UICommon::tell(str("SAVE_DEFDECK_SUCCESS")); });
}

void RogDeckLayer::onReturn() {
  const RogInfo& run = role().rog;
  const bool isStored =
      chosenDeck_ == run.currentDeck && !node().deck().differsFrom(run.decks[chosenDeck_]);
  if (!isStored && !node().deck().isEmpty() && !node().isRefused())
    return save([this] {
      if (isOnStage()) returnToHost();
    });
  returnToHost();
}

void RogDeckLayer::save(std::function<void()> then) {
  send(MessageRogUpdateDeck{node().deck().toDeck(), chosenDeck_}, this,
       onCode("E_UPDATE_DECK_COST_ERROR"_code,
              [this] {
                node().setRefused();
                UICommon::tell(str("ROG_UPDATE_DECK_COST_ERROR"));
              }),
       onRefusal([this] { node().setRefused(); }), [this, then = std::move(then)] {
         node().getDeckInfo(role().rog.decks[chosenDeck_]);
         role().rog.currentDeck = chosenDeck_;
         then();
       });
}

void openRogDecks(Node* host, PopupSlot<Node>& slot, std::function<void()> closed) {
  auto* editor = make<RogDeckLayer>();
  editor->setOnReturnCallback([editor, closed = std::move(closed)] {
    editor->removeFromParent();
    closed();
  });
  slot.open(host, editor, kZ);
}

}  // namespace kelvara
