#pragma once

#include <optional>

#include "net/messages/BlessMessages.h"
#include "screens/gear/GearScreen.h"

namespace kelvara {

/// Puts an inscription on a card: one that the player holds, a random one that he may refuse, the
/// best of ten, or one of his choice when the card has gathered enough luck.
class InscriptionBlessLayer : public GearScreen {
 public:
  InscriptionBlessLayer();
  bool init() override;
  void onExit() override;
  /// A roll is paid for: the screen stays until the player has been asked about it.
  bool refusesToLeave(const ScreenRow&) override { return roll_.has_value(); }

 private:
  struct Roll {
    int64_t card;
    int32_t before, rolled;
  };

  void show(const Card* mother) override;
  void showConflicts();

  void putOn(const Card& card, const Gear& inscription) override;
  void onWebBless(const MessageReturnCardBless& reply);
  void onSucceeded() override;

  void askForTen();
  void onWebBlessTen(const MessageReturnBlessTen& reply);
  void onTenChoice(int64_t card, int offer);

  void offerLuckyChoice();

  /// Asks whether that inscription is the one; `then` runs when it is.
  void askToTake(int32_t inscription, std::function<void()> then);
  /// Sends one of the three requests that put a chosen inscription on a card.
  template <class Request>
  void sendChoice(int64_t card, int32_t inscription);

  std::optional<Roll> roll_;  // from the reply to the question
  PopupSlot<Node> grid_;      // conflicts, the ten results or the lucky choice
};

}  // namespace kelvara
