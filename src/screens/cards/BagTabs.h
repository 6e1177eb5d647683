#pragma once

#include "ui/kit/Elements.h"

namespace kelvara {

/// The strip of tabs between the bags of cards, pieces, inscriptions and runes. A bag adds it once.
class BagTabs : public Node {
 public:
  /// `bag` is the layer id of the one on which it lies.
  static BagTabs* create(int bag) { return make<BagTabs>(bag); }
  bool init(int bag);
  void onEnter() override;

  /// A red dot while the pieces held would make a card.
  void initCardPieceNum();

 private:
  Elements elements_;
};

}  // namespace kelvara
