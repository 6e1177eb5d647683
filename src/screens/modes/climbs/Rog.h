#pragma once

#include "screens/modes/climbs/ClimbLayer.h"
#include "screens/modes/climbs/ClimbStageLayer.h"

// Rog: floors without end, fought with cards that the run itself hands out. Before each floor the
// player takes that floor's item: new cards, or an inscription for one of the cards.

namespace kelvara {

class RogLayer : public RunLayer {
 public:
  RogLayer();
  bool init() override;
  void onExit() override;

 private:
  enum Id { Restart = kFirstOwnId };

  Run run() const override;
  void fetchRun() override;
  void offerRefresh() override;
  void onResetClick() override;
  void onBattleClick() override;
  void showRestart();

  /// Sends a request whose reply contains the run.
  template <class Request>
  void request();
  /// Asks whether to pay a price in festival money, and sends such a request if the player agrees.
  template <class Request>
  void offerForFestivalMoney(const char* questionKey, int32_t price);

  // The item of the floor
  void askForCards();
  void onSelectCardReturn(const std::vector<int32_t>& ids);
  void askForInscriptions();
  void onSelectInscriptionReturn(const std::vector<int32_t>& ids);
  void showSelectCardLayer(int32_t inscription);
  /// Two zeros decline the inscription.
  void bless(int32_t cardId, int32_t inscription);

  PopupSlot<Node> offer_, picker_;
};

class RogBattle : public ClimbStageLayer {
 public:
  RogBattle() : ClimbStageLayer(LayerId::RogBattle, LayerId::Rog) {}

 private:
  enum Id { EditDeck = kFirstOwnId, Fight };

  void build() override;
  void showNextFloor() override;
  void onFight();
};

}  // namespace kelvara
