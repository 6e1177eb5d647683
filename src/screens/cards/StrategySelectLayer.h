#pragma once

#include "screens/cards/PickerLayer.h"
#include "screens/cards/StrategyScrollView.h"

namespace kelvara {

constexpr PickerKind kStrategyKind{.layerId = LayerId::StrategyDeckSelect,
                                   .titleKey = "",
                                   .tooManyKey = "E_STRATEGYGROWUP_SONMAX",
                                   .filters = {},
                                   .restoresOnBack = true};

/// The picker of strategies.
class StrategySelectLayer : public PickerLayer {
 public:
  explicit StrategySelectLayer(const PickerShell& shell = kScreenShell,
                               const PickerKind& kind = kStrategyKind)
      : PickerLayer(kind, shell) {}

 protected:
  /// The strategies to list, in any order: by default the candidates that the player owns.
  virtual std::vector<Strategy> findStrategies() const;

  StrategyScrollView* createList() override;
  DetailPopup* createDetail(int64_t id, bool toConfirm) override;
  bool takesLongPress() const override { return true; }
  void updateInfo() override;
};

/// Chooses the strategy of a deck among all that the player owns. On entry, the pick in the record
/// is the one that the deck has now, 0 for none; picking that again removes it.
class StrategyDeckSelectLayer : public StrategySelectLayer {
 public:
  explicit StrategyDeckSelectLayer(const PickerShell& shell = kScreenShell);

 protected:
  std::vector<Strategy> findStrategies() const override;
  StrategyScrollView* createList() override;
  bool takesLongPress() const override { return false; }
};

/// The same as a popup above a deck.
struct DeckStrategySelectLayer : StrategyDeckSelectLayer {
  DeckStrategySelectLayer() : StrategyDeckSelectLayer(kPopupShell) {}
};
using StrategySelectNewLayer = DeckStrategySelectLayer;

/// The bag of strategies, in which they grow.
class StrategyViewLayer : public StrategySelectLayer {
 public:
  StrategyViewLayer()
      : StrategySelectLayer({.bag = true}, kStrategyKind.as(LayerId::StrategyView, "tlt_bingfa")) {}

 private:
  void fillBag(CardSelectInfo& bag) override;
};

}  // namespace kelvara
