#pragma once

#include <vector>

#include "net/messages/ShopMessages.h"
#include "screens/shop/WheelRun.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/kit/Send.h"
#include "ui/widgets/HelpLayer.h"

namespace kelvara {

/// The slot machine, a page of the event hub. Spins outside fill a gauge that opens its inside,
/// where the wheel holds better goods. The server says where the wheel stops; the page only shows
/// the way there.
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

  /// What a spin has brought, until the player has seen it, or has answered whether he takes it.
  struct Result {
    int cell = -1;  // one with an entry in the goods, or -1
    bool needsConfirmation = false;
    GeneralRewardsReturn rewards = {};
  };

  void layout();
  void onBtnEnter();
  void onBtnExit();
  void onRefresh();
  void leaveMachine();
  void refresh();
  ReplyHandler onClosed();

  // A spin, in its order.
  void onGo();
  void onWebBuy(const MessageReturnSlotShopBuy& reply, bool needsConfirmation);
  void startSlot();
  void exec(float dt);
  void endSlot();
  void showSlotReslut();
  /// Ends the run and shows what it has brought; false when nothing was left to be shown.
  bool revealResult();
  void askToTake(const Result& prize);
  void confirmBuy(bool take, const Result& prize);
  void showSpinning(bool spinning);

  void updateShopInfos();
  void showMode();
  void showHint(const std::string& text, bool invites = false);
  void drawSlotItems(const std::vector<GoodsInfo>& goods);
  WheelRun::Cells cellsWithGoods() const;

  MessageReturnSlotShopGet machine_;  // kept up to date by all replies; `entered` is a `State`
  Result result_;
  WheelRun run_;
  bool skipsAnimation_ = false;
};

/// The rules of the slot machine and of the exchange shop. It never changes screens.
struct SlotShopHelpLayer : HelpPageLayer {
  SlotShopHelpLayer() { HelpPageLayer::setParam("Slot"); }
  void onReturn() override { returnToHost(); }
};

}  // namespace kelvara
