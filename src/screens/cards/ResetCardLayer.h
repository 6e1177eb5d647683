#pragma once

#include "model/Card.h"
#include "screens/cards/RecyclingScreen.h"

namespace kelvara {

struct MessageReturnCardReset;
struct ResetKind;

/// Undoes one kind of growth of a card, for crystals. The server decides what the player gets back.
class ResetCardLayer : public RecyclingScreen {
 public:
  bool init() override;

 protected:
  explicit ResetCardLayer(const ResetKind& kind);

 private:
  void offer(CardSelectInfo& info) override;
  void showPicks() override;
  void recycle() override;
  void sendReset(int64_t uid);
  /// False for a reset of another kind.
  bool onWebResetCard(const MessageReturnCardReset& reply);

  /// Null while none is picked.
  const Card* card() const;

  const ResetKind& kind_;
};

struct ResetCardGrowupLayer : ResetCardLayer {
  ResetCardGrowupLayer();
};

struct ResetCardBlessLayer : ResetCardLayer {
  ResetCardBlessLayer();
};

struct ResetCardEnchantLayer : ResetCardLayer {
  ResetCardEnchantLayer();
};

}  // namespace kelvara
