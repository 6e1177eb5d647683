#include "screens/pvp/EntireCompeteDeckLayer.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/ArenaMessages.h"
#include "screens/pvp/ArenaRules.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr auto ruleAndTabs(int rule, int tabs) {
  return table(frame(kBoxFile, {320, 652}, {540, 70}).holding(deckNote("", 35, 60).id(rule)),
               picture("UI/CardMenu/img_sptLbr.png", {320, 539}), group(tabs, {40, 539}));
}

auto& storedDecks() { return role().entireCompete.decks; }

}  // namespace

bool EntireCompeteDeckLayer::init() {
  SingleDeckLayer::init("tlt_defensive_deck", make<DeckNode>(), ruleAndTabs(Rule, Slots));
  offerLoadDeck();
  tabs_ = make<DeckTabs>([this](int slot) {
    showSlot(slot);
    elements_.setEnabled(Save, false);
  });
  elements_.put(Slots, tabs_);
  return true;
}

void EntireCompeteDeckLayer::onEnter() {
  SingleDeckLayer::onEnter();
  elements_.setText(Rule, str(fmt::format("ENTIRE_COMPETE_DESC_{}", competeType_).c_str()));
  showSlot(slot_);
}

void EntireCompeteDeckLayer::showSlot(int slot) {
  slot_ = slot;
  showTabs();
  showDeck(storedDecks()[slot]);
}

void EntireCompeteDeckLayer::showTabs() {
  std::vector<std::string> names;
  for (const Deck& deck : storedDecks())
    if (std::ssize(names) < common().EntireDeck) names.push_back(deck.name);
  tabs_->show(names, slot_);
}

void EntireCompeteDeckLayer::onSave() {
  const auto* mode = EntireCompeteManager::instance().getEntireCompeteMode(competeType_);
  if (!mode) return;
  if (const char* refusal = whyNoEntireDeck(node().deck().cards(), *mode))
    return UICommon::tell(str(refusal));
  send(MessageUpdateEntireCompeteDeck{node().deck().toDeck(), slot_}, this, [this] {
    node().getDeckInfo(storedDecks()[slot_]);
    if (isOnStage()) showTabs();
    UICommon::tell(str("SAVE_DEFDECK_SUCCESS"));
  });
}

}  // namespace kelvara
