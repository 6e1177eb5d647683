#include "screens/deck/RogPickers.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "screens/deck/DeckSource.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

RogDeckSource lent() { return RogDeckSource(role()); }

}  // namespace

std::optional<Card> RogDeckCardSelectLayer::findCard(int64_t id) const { return lent().card(id); }

void RogBlessCardSelectLayer::onClicked(int64_t id) {
  const auto cardId = static_cast<int32_t>(id);
  const CardConfig* card = tables().getCardConfig(cardId);
  if (!card) return;
  const std::string question =
      strf("ROG_CARD_BLESS_COMFIRM", card->name, colouredInscriptionName(inscription_));
  UICommon::ask(question, this, [this, cardId] {
    if (bless_) bless_(cardId);
    removeFromParent();
  });
}

std::vector<Strategy> RogDeckStrategySelectLayer::findStrategies() const {
  const RogDeckSource source = lent();
  std::vector<Strategy> strategies;
  for (const int64_t id : source.strategyIds())
    if (const auto strategy = source.strategy(id)) strategies.push_back(*strategy);
  return strategies;
}

}  // namespace kelvara
