#include "screens/cards/BagTabs.h"

#include "model/Player.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/LayerId.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

// The id of a tab is that of its bag.
constexpr int kPieceDot = 0;
constexpr int kBags[] = {LayerId::CardView, LayerId::CardPieceView, LayerId::InscriptionView,
                         LayerId::RuneView};

/// The tab of the open bag is disabled.
constexpr Element tab(int bag, float x, const char* file, const char* open) {
  return button(bag, "", {x, 740}).look(file, open).anchor({0, 1}).still();
}

constexpr auto kTabs =
    table(picture("UI/CardMenu/img_sptLbr.png", {320, 656}),
          tab(kBags[0], 22, "UI/CardMenu/btn_lbrCrd1_1.png", "UI/CardMenu/btn_lbrCrd1_2.png"),
          tab(kBags[1], 167, "UI/CardMenu/btn_lbrCrd2_1.png", "UI/CardMenu/btn_lbrCrd2_2.png")
              .holding(newsDot({110, 40}).id(kPieceDot)),
          tab(kBags[2], 312, "UI/CardMenu/btn_lbrCrd3_1.png", "UI/CardMenu/btn_lbrCrd3_2.png"),
          tab(kBags[3], 457, "UI/CardMenu/btn_lbrCrd4_1.png", "UI/CardMenu/btn_lbrCrd4_2.png"));

}  // namespace

bool BagTabs::init(int bag) {
  bag_ = bag;
  setZ(1);  // the strip covers the edge of the list
  elements_.build(this, kTabs);
  for (const int other : kBags)
    elements_.onClick(other, [bag, other] { UICommon::enterLayer(bag, other); });
  elements_.setEnabled(bag, false);
  return true;
}

void BagTabs::onEnter() {
  Node::onEnter();
  initCardPieceNum();
}

void BagTabs::initCardPieceNum() {
  elements_.setVisible(kPieceDot,
                       bag_ != LayerId::CardPieceView && client().checkCardPieceExchangeNum() > 0);
}

}  // namespace kelvara
