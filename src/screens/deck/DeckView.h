#pragma once

#include <array>
#include <memory>

#include "screens/deck/DeckDraft.h"
#include "ui/kit/Elements.h"
#include "ui/kit/PopupSlot.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

class CardSpriteInDeck;
class PickerLayer;
struct CardDetailDeckLayer;

/// Shows a deck and lets the player edit it: eight slots in two rows, the strategy and the button
/// for its start turn. A subclass provides the deck and overrides what differs for it.
class DeckView : public Layer {
 public:
  struct Style {
    float upperRow = 525;        // the height of the first four slots
    float strategyBottom = 110;  // that of the strategy's box
    int band = touch::kDeck;
    bool showsLocks = true;  // on the slots that are not open yet
    bool dragsInTutorial = true;
    int pickerReturn = LayerId::None;  // for pickers that are screens
  };

  bool init(const Style& style);
  void onEnter() override;
  void onExit() override;

  /// Applies the picks that a picker has left.
  void applyPicks();
  /// The same, and redraws the deck.
  void refreshUI();

 protected:
  using Task = std::shared_ptr<CardSelectInfo>;

  virtual DeckDraft& edited() = 0;
  /// By default both pickers are popups over the player's collection.
  virtual void openCardPicker(const Task& task);
  virtual void openStrategyPicker(const Task& task);
  /// By default the detail leads to no other screen: that would close the popup around the deck and
  /// lose its edits.
  virtual void prepareDetail(CardDetailDeckLayer& detail);
  /// By default the deck needs a strategy for that.
  virtual bool allowsStartTurn() { return edited().strategy().has_value(); }
  /// After every redraw, and after a swap, which needs none.
  virtual void onRefreshed() {}
  /// By default only the card is redrawn: it may have another skin now.
  virtual void onDetailClosed();

  void showPicker(PickerLayer* picker, const Task& task);
  /// Drops picks that were made for another deck.
  void forgetPicks();
  void closeDetail();

  /// The part that is hidden while a card's detail is open.
  Node* content() const;
  /// Null for a slot that is not open.
  CardSpriteInDeck* slotWidget(int slot) const { return slots_.at(slot); }
  Control* strategyWidget() const { return strategy_; }
  Point placeOf(int slot) const;

  /// The one popup that lies above the deck.
  PopupSlot<Node> popup_;

 private:
  void drawSlots();
  void drawCard(int slot);
  void drawStrategy();

  void onCardClicked(int slot);
  void onDeckCardDetailCallBack(int result);
  void showSelectLayer();
  void showStrategySelectLayer();
  void onCardDragEnd(int slot);
  void swapCard(int dragged, int target);
  void onBtnSetAI();
  int slotOf(const Node* widget) const;

  Style style_;
  Elements frame_, marks_;  // the frame is built once, the marks with every refresh
  std::array<CardSpriteInDeck*, kDeckSlots> slots_{};
  Control* strategy_ = nullptr;
  int selectedSlot_ = -1;
  Task cardTask_, strategyTask_;
};

/// The plate that shows a deck's cost. `bottom` is the height of its lower edge.
constexpr auto costPlate(int id, float bottom) {
  return table(picture("UI/CardMenu/img_txtBg279x45.png", {375, bottom}).anchor({0, 0}).scale(0.8f),
               picture("UI/EmbattleMenu/icn_cst.png", {395, bottom}).anchor({0, 0}),
               text(id, 28, {455, bottom}).anchor({0, 0}));
}
/// Red above the cap; the deck can be sent all the same, but the server may refuse it.
void setCost(Elements& plate, int id, const DeckDraft& deck);

/// The name of a strategy on its plate.
constexpr Element strategyName(int id, Point place) { return text(id, 24, place).fit({150, 0}); }
/// Empty for a strategy that the tables lack.
std::string nameOf(const Strategy& strategy);

constexpr float kSlotScale = 0.375f;
constexpr const char* kSlotFile = "UI/BattleMenu/img_btlCrdBg.png";
constexpr const char* kStrategyPlateFile = "UI/Common/img_sttTltFg.png";

}  // namespace kelvara
