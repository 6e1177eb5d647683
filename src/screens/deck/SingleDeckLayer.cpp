#include "screens/deck/SingleDeckLayer.h"

#include "model/Player.h"
#include "screens/deck/DeckChoices.h"
#include "ui/kit/Furniture.h"

namespace kelvara {

namespace {

constexpr float kButtonRow = 725;
constexpr Point kNodePlace{0, -100};
constexpr int kNodeZ = 10;

}  // namespace

bool SingleDeckLayer::init(const char* titleKey, DeckNode* node, std::span<const Element> own) {
  setTouchEnabled(true);
  elements_.build(this, picture(kMaskFile, kCentre));
  elements_.build(
      this,
      picture("UI/Scene/img_msnBg.png", kCentre)
          .id(Root)
          .holding(sideFrames(798, {1, 1.12f}),
                   kTitleGround.at({320, 695})
                       .anchor({0.5f, 0})
                       .holding(title(titleKey, {}).fit(kTitleRoom).from({0.5f, 0.5f})),
                   backButton(Back).at({102, kButtonRow}).anchor({0.5f, 0.5f}), costPlate(Cost, 90),
                   button(Save, "SAVE_DEFENSIVE_DECK", {480, 50})
                       .look("UI/Common/btn_h58XL.png", "UI/Common/btn_h58XLG.png")));
  elements_.build(getRoot(), own);
  elements_.onClick(Back, [this] { onReturn(); });
  elements_.onClick(Save, [this] { onSave(); });

  node_ = node;
  node->setPosition(kNodePlace);
  node->setOnDeckRefreshCallback([this] { onDeckRefresh(); });
  node->setAIBtn(false);
  getRoot()->addChild(node, kNodeZ);
  return true;
}

void SingleDeckLayer::offerLoadDeck() {
  elements_.build(getRoot(), cornerButton(Load, "LOAD_DECK").at({618, kButtonRow}));
  elements_.onClick(Load,
                    [this] { chooseDeck(this, chooser_, [this](int index) { loadDeck(index); }); });
}

void SingleDeckLayer::loadDeck(int index) {
  node_->setTempDeckInfo(role().decks.decks[index]);
  node_->resetStrategyStartTurn();
  node_->refreshUI();
}

void SingleDeckLayer::showDeck(const Deck& stored) {
  node_->setDeckInfo(stored);
  if (node_->isOnStage()) node_->refreshUI();
}

void SingleDeckLayer::onDeckRefresh() {
  elements_.setEnabled(Save, !node_->deck().isEmpty());
  setCost(elements_, Cost, node_->deck());
}

}  // namespace kelvara
