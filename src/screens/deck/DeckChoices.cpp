#include "screens/deck/DeckChoices.h"

#include "engine/EditBox.h"
#include "model/Player.h"
#include "screens/deck/DeckDraft.h"
#include "ui/kit/Furniture.h"

namespace kelvara {

namespace {

enum Id { Panel, Decks, Name, Confirm, Cancel, Item };

constexpr int kAboveTabs = touch::kDeck - 2;

constexpr auto kDeckList =
    panel(kBoxFile, kCentre).size({480, 620}).holding(list(Decks, {0, 10}, {480, 600}).noBounce());
constexpr float kDeckStep = 60, kDeckMargin = 40;  // between rows, and above and below them all
constexpr Element deckItem(int index, float top) {
  const int row = index / 2;
  return button(Item + index, "",
                {index % 2 ? 330.0f : 150.0f, top - kDeckStep * static_cast<float>(row)})
      .look("UI/Common/btn_h41L.png", "UI/Common/btn_h41SLG.png")
      .textSize(25)
      .fit({115, 30})
      .inList();
}

constexpr auto kStartTurns =
    panel("UI/Common/img_cmnBgM.png", kCentre)
        .id(Panel)
        .holding(title("tlt_embAi", {255, 355}), text("STRATEGY_AI_DESC", 24, {125, 290})
                                                     .anchor({0, 0.5f})
                                                     .wrap({370, 64})
                                                     .align(AlignX::Left, AlignY::Centre)
                                                     .shadow(kShadow, 2));
constexpr Element startTurnItem(int index, bool highlighted) {
  const int row = index / 2;
  return button(Item + index, "",
                {index % 2 ? 380.0f : 135.0f, 220 - 100 * static_cast<float>(row)})
      .look(highlighted ? "UI/Common/btn_h58XL_yellow.png" : "UI/Common/btn_h58XL.png")
      .textSize(25)
      .fit({180, 50})
      .touch(touch::kDetail);
}

constexpr auto kRename =
    panel("UI/Common/img_cmnBgM.png", kCentre)
        .holding(title("tlt_rename", {255, 355}),
                 picture("UI/StartMenu/img_iptBakS.png", {253, 220}),
                 editBox(Name, "UI/Common/input_bg2.png", {253, 220}, {180, 40})
                     .textSize(28)
                     .colour(kBlack)
                     .maxLength(24),
                 button(Confirm, "CONFIRM", {153, 72}), button(Cancel, "CANCEL", {353, 72}));

}  // namespace

void DeckChoiceLayer::onSelect(int index) {
  if (callback_) callback_(index);
}

bool SelectDeckDlgLayer::init() {
  ModalLayer::init(kDeckList, touch::kDetail);
  const int decks = player().deckCount(), lastRow = (decks - 1) / 2;
  CellList* list = elements_.list(Decks);
  list->setContentHeight(kDeckStep * static_cast<float>(lastRow) + 2 * kDeckMargin);
  for (int index = 0; index < decks; ++index) {
    elements_.build(list, deckItem(index, list->contentSize().height - kDeckMargin));
    elements_.setText(Item + index, shownDeckName(role().decks.decks[index].name, index));
    elements_.onClick(Item + index, [this, index] { onSelect(index); });
  }
  return true;
}

void chooseDeck(Node* screen, PopupSlot<Node>& popup, std::function<void(int)> use) {
  SelectDeckDlgLayer* decks = make<SelectDeckDlgLayer>();
  decks->setCallback([&popup, use = std::move(use)](int index) {
    popup.close();
    if (!deckAt(role().decks.decks, index).cards.empty()) use(index);
  });
  popup.open(screen, decks);
}

bool SetAILayer::init() { return ModalLayer::init(kStartTurns, kAboveTabs); }

void SetAILayer::addItem(const std::string& text, bool highlighted) {
  const int index = itemCount_++;
  elements_.build(elements_[Panel], startTurnItem(index, highlighted));
  elements_.setText(Item + index, text);
  elements_.onClick(Item + index, [this, index] { onSelect(index); });
}

bool DeckRenameLayer::init() {
  ModalLayer::init(kRename, kAboveTabs);
  elements_.onClick(Confirm, [this] { onClickRename(); });
  elements_.onClick(Cancel, [this] { removeFromParent(); });
  return true;
}

void DeckRenameLayer::setInputDeckName(const std::string& name, int index) {
  elements_.get<EditBox>(Name)->setText(shownDeckName(name, index));
}

void DeckRenameLayer::onClickRename() {
  const std::string name = elements_.text(Name);
  if (callback_ && !name.empty()) callback_(name);
  removeFromParent();
}

}  // namespace kelvara
