#include "screens/deck/DefensiveDeckLayer.h"

#include "base/Lookup.h"
#include "config/CompeteConfig.h"
#include "model/Player.h"
#include "net/messages/DeckMessages.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr auto descriptions(int ruleId) {
  return shadowed(
      kBlack, frame(kBoxFile, {320, 600}, {540, 120})
                  .holding(deckNote("", 85, 48).id(ruleId), deckNote("COMPETE_DEF_DESC", 35, 48)));
}

Deck& storedDeck() { return role().decks.defensiveDeck; }

}  // namespace

bool DefensiveDeckLayer::init() {
  SingleDeckLayer::init("tlt_defensive_deck", make<DeckNode>(), descriptions(kFirstOwnId));
  offerLoadDeck();
  return true;
}

void DefensiveDeckLayer::onEnter() {
  SingleDeckLayer::onEnter();
  elements_.setText(kFirstOwnId, str(fmt::format("COMPETE_DESC_{}", competeType_).c_str()));
  showDeck(storedDeck());
}

void DefensiveDeckLayer::onSave() {
  if (const char* refusal = whyNoCompeteDeck(node().deck().cards(), competeType_))
    return UICommon::tell(str(refusal));
  MessageUpdatePlayerDefDeck request;
  request.decks.defensiveDeck = node().deck().toDeck();
  send(request, this, [this] {
    node().getDeckInfo(storedDeck());
    if (isOnStage()) node().refreshUI();
    UICommon::tell(str("SAVE_DEFDECK_SUCCESS"));
  });
}

const char* whyNoCompeteDeck(const std::vector<Card>& cards, int32_t competeType) {
  constexpr std::array kByType = {"E_COMPETE_DECK_ERROR", "E_COMPETE_DECK_ERROR",
                                  "E_COMPETE_DECK_ERROR2", "E_COMPETE_DECK_ERROR3",
                                  "E_COMPETE_DECK_ERROR4"};
  if (CompeteConfig::checkCompeteDeck(cards, competeType)) return nullptr;
  return valueOr(findAt(kByType, competeType), kByType[0]);
}

}  // namespace kelvara
