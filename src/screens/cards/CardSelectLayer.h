#pragma once

#include <optional>

#include "model/Card.h"
#include "model/CardRules.h"
#include "screens/cards/CardFilters.h"
#include "screens/cards/PickerLayer.h"

namespace kelvara {

constexpr PickerKind kCardKind{.layerId = LayerId::CardSelect,
                               .titleKey = "tlt_selectcard",
                               .tooManyKey = "E_CARDGROWUP_SONMAX",
                               .filters = {.choices = cardFilters::kOfBag, .shadow = kShadow},
                               .restoresOnBack = true};

/// The picker of cards. As a popup it closes together with its first detail popup.
class CardSelectLayer : public PickerLayer {
 public:
  explicit CardSelectLayer(const PickerShell& shell = kScreenShell,
                           const PickerKind& kind = kCardKind,
                           CardSortKey order = &ConfigManager::getCardSortId)
      : PickerLayer(kind, shell), order_(order) {}

 protected:
  /// The card of a candidate, as it is to be shown: by default the player's own. Its unique id must
  /// be `id`. Without a card the candidate is not listed.
  virtual std::optional<Card> findCard(int64_t id) const;

  PickerList* createList() override;
  DetailPopup* createDetail(int64_t id, bool toConfirm) override;
  void onDetailCallBack(int64_t id, int result) override;

 private:
  CardSortKey order_;
};

/// The materials of a level-up. Cards made for that come first.
struct ExpCardSelectLayer : CardSelectLayer {
  ExpCardSelectLayer()
      : CardSelectLayer(kConfirmShell, kCardKind, &ConfigManager::getCardExpSortId) {}
};

/// Cards to sell or to reset. Cards made to be sold come first.
struct SellCardSelectLayer : CardSelectLayer {
  SellCardSelectLayer()
      : CardSelectLayer(kSaleShell, kCardKind, &ConfigManager::getCardGoldSortId) {}
};

/// The picker as a popup above a deck.
struct DeckCardSelectLayer : CardSelectLayer {
  DeckCardSelectLayer() : CardSelectLayer(kPopupShell) {}
};
using CardSelectNewLayer = DeckCardSelectLayer;

}  // namespace kelvara
