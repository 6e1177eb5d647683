#pragma once

#include "ui/kit/Elements.h"
#include "ui/kit/LayerId.h"

namespace kelvara {

/// The strip of tabs between the bags of cards, pieces, inscriptions and runes. A bag adds it once.
class BagTabs : public Node {
 public:
  /// `bag` is the layer id of the bag on which the strip lies.
  bool init(int bag);
  void onEnter() override;

 private:
  /// In the other bags a red dot marks the tab of the pieces while those held would make a card.
  void initCardPieceNum();

  int bag_ = LayerId::None;
  Elements elements_;
};

}  // namespace kelvara
