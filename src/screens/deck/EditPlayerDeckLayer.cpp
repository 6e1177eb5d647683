#include "screens/deck/EditPlayerDeckLayer.h"

#include "model/Player.h"
#include "screens/deck/DeckEditor.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/Screens.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr DeckEditor::Form kScreenForm{.style = {.upperRow = 575,
                                                 .strategyBottom = 150,
                                                 .band = touch::kControl,
                                                 .dragsInTutorial = false,
                                                 .pickerReturn = LayerId::EditPlayerDeck},
                                       .separator = 670,
                                       .costBottom = 225,
                                       .useButton = 185,
                                       .isScreen = true};

constexpr DeckEditor::Form kPopupForm{
    .style = {.upperRow = 565, .strategyBottom = 150, .dragsInTutorial = false},
    .separator = 656,
    .costBottom = 220,
    .useButton = 180,
    .isScreen = false};

enum Id { Back };
constexpr auto kPopupFrame =
    table(panel(kMaskFile, kCentre), picture("UI/Common/img_cmnBg.png", {0, 135}).anchor({0, 0}),
          sideFrames(848), titleBar("tlt_deck"),
          backButton(Back).at({102, 790}).anchor({0.5f, 0.5f}).size({160, 63}));
constexpr int kPopupZ = 100;

}  // namespace

bool EditPlayerDeckLayer::init() {
  addChild(editor_ = make<DeckEditor>(kScreenForm));
  return true;
}

bool EditPlayerDeckLayer::prepareToLeave(const ScreenRow& next) {
  if (next.id == LayerId::EditPlayerDeck && isOnStage()) editor_->keepEdits();  // the player stays
  if (!(next.flags & kEndsDeckEditing)) return true;
  if (!editor_->isEditing()) {
    editor_->dropEdits();
    return true;
  }
  editor_->applyPicks();  // the player may leave before the last pick shows in its slot
  if (editor_->checkCurrentDeckEmpty()) {
    returnToEmptyDeck();
    return false;
  }
  return sendMessageAndEnterLayer(next.id);
}

/// An empty deck can only be filled here.
void EditPlayerDeckLayer::returnToEmptyDeck() {
  if (!isOnStage()) UICommon::enterLayer(LayerId::None, LayerId::EditPlayerDeck);
}

bool EditPlayerDeckLayer::sendMessageAndEnterLayer(int to) {
  return editor_->leave([self = RetainRef(this), to](bool saved) {
    if (!saved) return self->returnToEmptyDeck();
    client().updatePlayerTutorialProgress(player(), MessageReturnUpdatePlayerDeck::typeId);
    UICommon::visitLayer(LayerId::EditPlayerDeck, to);
  });
}

bool EditPlayerDeckNewLayer::init() {
  elements_.build(this, kPopupFrame);
  elements_.onClick(Back, [this] { onReturn(); });
  addChild(editor_ = make<DeckEditor>(kPopupForm));
  return true;
}

bool EditPlayerDeckNewLayer::prepareToLeave(const ScreenRow& next) {
  return !(next.flags & kEndsDeckEditing) || editor_->leave([to = next.id](bool saved) {
    if (saved) UICommon::enterLayer(LayerId::None, to);
  });
}

void EditPlayerDeckNewLayer::onReturn() {
  const auto close = [self = RetainRef<Node>(this)](bool saved) {
    if (saved) self->removeFromParent();
  };
  if (editor_->leave(close)) removeFromParent();
}

bool DeckEditorButton::init() {
  onClick([this] { showEditDeckLayer(); });
  return true;
}

void DeckEditorButton::showEditDeckLayer() {
  auto* popup = make<EditPlayerDeckNewLayer>();
  popup->setPosition(0, -parent()->position().y);
  parent()->addChild(popup, kPopupZ);
}

}  // namespace kelvara
