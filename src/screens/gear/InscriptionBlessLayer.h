#pragma once

#include <optional>

#include "net/messages/BlessMessages.h"
#include "screens/gear/GearScreen.h"
#include "ui/kit/Send.h"

namespace kelvara {

/// Puts an inscription on a card: one that the player holds, a random one that they may refuse, the
/// best of ten random ones, or one of their choice once the card has gathered enough luck.
class InscriptionBlessLayer : public GearScreen {
 public:
  InscriptionBlessLayer();
  bool init() override;
  void onExit() override;
  /// What was rolled is paid for: the player stays until they have taken or refused it.
  bool prepareToLeave(const ScreenRow& next) override;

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
  void askAboutRoll(const Roll& roll);

  void askForTen();
  void onWebBlessTen(const MessageReturnBlessTen& reply);
  void onTenChoice(int64_t card, int offer);
  void askToGiveUp();

  void offerLuckyChoice();

  /// Asks the player to confirm the choice of an inscription; `then` runs if they do.
  void askToTake(int32_t inscription, std::function<void()> then);
  /// Sends one of the three requests that put a chosen inscription on a card.
  template <class Request, class... Handlers>
  void sendChoice(int64_t card, int32_t inscription, Handlers... others);
  /// For when the server no longer knows what was rolled.
  ReplyHandler onOfferEnded();

  std::optional<Roll> roll_;  // from the reply until the player has answered
  PopupSlot<Node> ten_;       // the results, until one is taken or all are given up
  PopupSlot<Node> grid_;      // conflicts, or the lucky choice
};

}  // namespace kelvara
