#pragma once

#include <vector>

#include "config/WeekWindows.h"
#include "model/Role.h"
#include "net/messages/ShopMessages.h"
#include "screens/shop/WheelRun.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/kit/Send.h"
#include "ui/widgets/HelpLayer.h"

namespace kelvara {

/// The slot machine, a page of the event hub. Spins fill a gauge; once it is full, the player can
/// enter the machine, where the wheel holds better goods. The server decides where the wheel stops;
/// the page only animates the way there.
class SlotShopLayer : public TitledLayer {
 public:
  SlotShopLayer() : TitledLayer("tlt_slotShop") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;
  /// A wheel that still turns shows its result at once, and the player stays to see it.
  bool prepareToLeave(const ScreenRow&) override { return !revealResult(); }

 private:
  enum State : int32_t { Closed = -1, Outside, Inside };

  /// What a spin has won, kept until the player has seen it or has decided whether to take it.
  struct Result {
    int cell = -1;  // one with an entry in the goods, or -1
    bool needsConfirmation = false;
    GeneralRewardsReturn rewards = {};
    Role before = {};  // the player before the spin
  };

  /// Loads the page again when a closed wheel opens.
  void awaitOpening(float dt);
  void layout();
  void onBtnEnter();
  void onBtnExit();
  void onRefresh();
  void leaveMachine();
  void refresh();
  ReplyHandler onClosed();

  // The steps of a spin, in order.
  void onGo();
  void onWebBuy(const MessageReturnSlotShopBuy& reply, bool needsConfirmation);
  void startSlot();
  void exec(float dt);
  void endSlot();
  void showSlotReslut();
  /// Stops the wheel and shows the result of the spin; false when there was none to show.
  bool revealResult();
  void askToTake(const Result& prize);
  void confirmBuy(bool take, const Result& prize);
  void showSpinning(bool spinning);

  void updateShopInfos();
  void showMode();
  void showHint(const std::string& text, bool invites = false);
  void drawSlotItems(const std::vector<GoodsInfo>& goods);
  WheelRun::Cells cellsWithGoods() const;

  WindowTurn window_;                 // as of the last `layout`
  MessageReturnSlotShopGet machine_;  // kept up to date by all replies; `entered` is a `State`
  Result result_;
  WheelRun run_;
  bool skipsAnimation_ = false;
};

/// The rules of the slot machine. BACK returns to the machine.
struct SlotShopHelpLayer : HelpPageLayer {
  SlotShopHelpLayer() { HelpPageLayer::setParam("Slot"); }
  void onReturn() override { returnToHost(); }
};

}  // namespace kelvara
