#pragma once

#include "ui/kit/Elements.h"
#include "ui/kit/LayerId.h"

namespace kelvara {

/// The tabs of the bags of cards, pieces, inscriptions and runes. Each bag adds the strip once.
class BagTabs : public Node {
 public:
  /// `bag` is the layer id of the bag on which the strip lies.
  bool init(int bag);
  void onEnter() override;

 private:
  /// In the other bags, a red dot marks the pieces' tab while the player has enough for a card.
  void initCardPieceNum();

  int bag_ = LayerId::None;
  Elements elements_;
};

}  // namespace kelvara
