#pragma once

#include <span>

#include "model/Card.h"
#include "ui/widgets/DetailPopup.h"

namespace kelvara {

struct MessageReturnCardChangeSkin;

/// One card with its picture, description and skills. The classes below add the buttons of the
/// place from which it is opened:
///
///   detail_.open(this, cardDetail<CardDetailDeckLayer>(card, [this](int result) { ... }));
class CardDetailLayer : public DetailPopup {
 public:
  struct Form {
    std::span<const Element> buttons;  // their ids are the results that they report
    bool share = false, drop = false;
    int growsFrom = LayerId::None;  // where growth screens return to; `None` for no growth buttons
    bool evolves = true;            // false for a card that is only lent
  };

  CardDetailLayer() : CardDetailLayer({.buttons = {}, .share = true, .drop = true}) {}
  virtual bool init(const Card& card, Callback callback);
  void onEnter() override;
  void onExit() override;

  /// Whether the player can go to where the card drops. Off in a battle, and above a popup that
  /// edits a deck, since its edits would be lost.
  void setDropGotoEnable(bool enabled) { dropGoto_ = enabled; }
  /// Puts a red dot on each growth button that leads to something the player can do now.
  void showNotifications();

  const Card& card() const { return card_; }

 protected:
  explicit CardDetailLayer(const Form& form) : form_(form) {}

  /// Draws that card, which need not be the popup's own.
  void initCardDetail(const Card& card);
  /// Hides all growth buttons but that of the skin.
  void hideGrowthButtons();
  void hideSkinButton();
  Node* panel() const;

 private:
  void initPowerupButtons();
  void onBtnSkin();
  void onSpriteOpen();
  void showFullView();
  void changeSkin(int32_t skin);
  void onSkinChanged(const MessageReturnCardChangeSkin& reply);

  Form form_;
  Card card_;
  bool dropGoto_ = true;
  PopupSlot<Node> above_;  // the full view, the drop places or a popup about skins
};

template <class Detail = CardDetailLayer>
Detail* cardDetail(const Card& card, DetailPopup::Callback callback = {}) {
  return make<Detail>(card, std::move(callback));
}

/// A card in a deck: `Change`, `Remove`, and the growth buttons.
struct CardDetailDeckLayer : CardDetailLayer {
  CardDetailDeckLayer();
  /// Hides the growth buttons: for every deck that is edited outside `EditPlayerDeckLayer`, not
  /// only for an expedition's.
  void setExpeditionDeck(bool expedition) {
    if (expedition) hideGrowthButtons();
  }
  /// For a card that is only lent.
  using CardDetailLayer::hideSkinButton;
};

/// The card that a growth screen works on: `Change`, `Remove`.
struct CardEnhanceDetailLayer : CardDetailLayer {
  CardEnhanceDetailLayer();
};

/// A pick for a deck: `IntoDeck`.
struct CardDetailDeckSelectLayer : CardDetailLayer {
  CardDetailDeckSelectLayer();
};

/// A card that the roguelike mode offers: `Select`.
struct CardDetailSelectLayer : CardDetailLayer {
  CardDetailSelectLayer();
};

/// A material of a level-up: `Remove`.
struct SonCardDetailLayer : CardDetailLayer {
  SonCardDetailLayer();
};

/// A card of the bag: `Lock`, and the growth buttons.
struct CardLockDetailLayer : CardDetailLayer {
  CardLockDetailLayer();
  bool init(const Card& card, Callback callback) override;
};

/// A card of a shop's pool: only to be looked at.
struct CardShowDetailLayer : CardDetailLayer {
  CardShowDetailLayer() : CardDetailLayer(Form{}) {}
};

/// A card of the catalogue, which the player can preview with other stars and levels.
class CardGuideDetailLayer : public CardDetailLayer {
 public:
  CardGuideDetailLayer() : CardDetailLayer(Form{}) {}
  bool init(const Card& card, Callback callback) override;

 private:
  void RefreshCardMaxInfo();
};

}  // namespace kelvara
