#include "screens/deck/DeckEditor.h"

#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/deck/DeckChoices.h"
#include "screens/deck/DeckTabs.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

namespace {

enum Id { Cost, Use, Load };

constexpr auto editorContent(const DeckEditor::Form& form) {
  return table(frame(kBoxFile, {320, form.style.upperRow - 95}, {550, 395}).z(-101),
               picture("UI/CardMenu/img_sptLbr.png", {320, form.separator}),
               costPlate(Cost, form.costBottom),
               button(Use, "USE_CUR_DECK", {480, form.useButton})
                   .look("UI/Common/btn_h58XL.png", "UI/Common/btn_h58XLG.png")
                   .textSize(28));
}
constexpr Element kLoad = cornerButton(Load, "LOAD_DECK").size({160, 63});
constexpr Point kTabsPlace{40, 689};
constexpr int kRenameZ = 10;

void tellEmpty() { UICommon::tell(str("CURRENT_DECK_EMPTY")); }

}  // namespace

DeckEditor::DeckEditor() : decks_(role()) {}

bool DeckEditor::init(const Form& form) {
  if (!DeckView::init(form.style)) return false;
  isScreen_ = form.isScreen;
  elements_.setBand(form.style.band);
  elements_.build(content(), editorContent(form));
  elements_.build(this, kLoad.touch(form.style.band - 2));  // before the tabs that slide below it
  elements_.onClick(Use, [this] { onBtnSetCurrent(); });
  elements_.onClick(Load, [this] { onLoadDeck(); });
  tabs_ = make<DeckTabs>([this](int index) { onBtnDeckIndex(index); }, form.style.band);
  tabs_->setPosition(kTabsPlace);
  content()->addChild(tabs_);
  return true;
}

void DeckEditor::onEnter() {
  if (std::exchange(edits_, Open) == Stored) {
    decks_.getDeckInfo();
    refused_.reset();
    forgetPicks();
  }
  DeckView::onEnter();
  client().notices.deckSlotsSeen = player().openSlots();
  LoginScene::getLoginScene()->updateFrames();  // removes the badge for new slots
  tabs_->scrollToTab(decks_.viewedIndex());
}

void DeckEditor::onRefreshed() {
  showTabs();
  setCost(elements_, Cost, edited());
  elements_.setEnabled(Use, decks_.canUseViewed());
  for (Control* step :
       std::initializer_list<Control*>{slotWidget(1), slotWidget(2), strategyWidget()})
    if (step) Overlays::addTutorialListener(step);
}

// --- The viewed deck

void DeckEditor::openCardPicker(const Task& task) {
  if (!isScreen_) return DeckView::openCardPicker(task);
  UICommon::enterLayer(LayerId::EditPlayerDeck, LayerId::CardSelect, task);
}

void DeckEditor::openStrategyPicker(const Task& task) {
  if (!isScreen_) return DeckView::openStrategyPicker(task);
  UICommon::enterLayer(LayerId::EditPlayerDeck, LayerId::StrategyDeckSelect, task);
}

void DeckEditor::prepareDetail(CardDetailDeckLayer& detail) {
  isScreen_ ? detail.showNotifications() : DeckView::prepareDetail(detail);
}

void DeckEditor::onBtnSetCurrent() {
  decks_.useViewed();
  showTabs();
  elements_.setEnabled(Use, false);
}

void DeckEditor::onLoadDeck() {
  SelectDeckDlgLayer* chooser = make<SelectDeckDlgLayer>();
  chooser->setCallback([this](int index) {
    popup_.close();
    decks_.loadDeck(index);
    refreshUI();
  });
  popup_.open(this, chooser);
}

// --- Tabs

void DeckEditor::showTabs() {
  const int usable = player().deckCount();
  const int shown = std::min<int>(usable + 1, std::ssize(role().decks.decks));
  std::vector<std::string> names;
  for (int index = 0; index < shown; ++index) names.push_back(decks_.nameOf(index));
  tabs_->show(names, decks_.viewedIndex(), usable);
  tabs_->showFlag(decks_.currentIndex());
}

void DeckEditor::onBtnDeckIndex(int index) {
  if (index >= player().deckCount()) return buyExtraDeck();
  if (index == decks_.viewedIndex()) return renameDeck();
  forgetPicks();
  decks_.view(index);
  refreshUI();
}

void DeckEditor::renameDeck() {
  DeckRenameLayer* rename = make<DeckRenameLayer>();
  rename->setInputDeckName(edited().name(), decks_.viewedIndex());
  rename->setCallback([this](std::string name) {
    edited().rename(std::move(name));
    showTabs();
  });
  popup_.open(this, rename, kRenameZ);
}

void DeckEditor::buyExtraDeck() {
  const auto [kind, figure] = extraDeckOffer(player(), isScreen_);
  if (kind == ExtraDeckOffer::Closed) return UICommon::tell(str("CURRENT_DECK_CLOSE"));
  if (kind == ExtraDeckOffer::NeedsVip)
    return UICommon::tell(strf("E_NOT_ENOUGH_VIP_LEVEL", figure));
  UICommon::ask(strf("E_BUY_EXTRA_DECK_CONFIRM", figure), this, [this] {
    send(MessageBuyExtraDeck{}, this,
         onCode("E_NOT_ENOUGH_MONEY"_code, [this] { tellOfLackingMoney(); }), [this](auto& reply) {
           player().extraDeckCount = reply.extraDeckCount;
           player().money = reply.money;
           showTabs();
         });
  });
}

void DeckEditor::tellOfLackingMoney() {
  if (isScreen_) return UICommon::showMessageError("E_NOT_ENOUGH_MONEY"_code);
  // Going to the recharge screen would lose the popup's edits.
  UICommon::tell(str("E_NOT_ENOUGH_MONEY"));
}

// --- Leaving

bool DeckEditor::checkCurrentDeckEmpty() const {
  if (decks_.isCurrentEmpty()) tellEmpty();
  return decks_.isCurrentEmpty();
}

bool DeckEditor::leave(Answered answered) {
  if (edits_ == Saving) return true;   // everything is being saved already
  if (edits_ == Asking) return false;  // the player's answer saves them
  // After a refusal the stored decks are back. They must not keep the player here while untouched.
  const bool wereRefused = refused_ == decks_.request().decks;
  switch (wereRefused ? PlayerDecks::Leaving::Free : decks_.leaving()) {
    case PlayerDecks::Leaving::Free:
      dropEdits();
      return true;
    case PlayerDecks::Leaving::Refused:
      tellEmpty();
      answered(false);
      break;
    case PlayerDecks::Leaving::Save:
      sendUpdateDeckMessage(answered);
      break;
    case PlayerDecks::Leaving::AskAndSave:
      edits_ = Asking;
      UICommon::showMessage(MessageType::ConfirmCancel, str("DECK_MODIFY_INFO"), this,
                            [this, answered = std::move(answered)](MessageReturnType answer) {
                              if (answer == MessageReturnType::Confirm) decks_.useViewed();
                              sendUpdateDeckMessage(answered);
                            });
      break;
  }
  return false;
}

void DeckEditor::sendUpdateDeckMessage(const Answered& answered) {
  const MessageUpdatePlayerDeck request = decks_.request();
  edits_ = Saving;
  send(request, this, onUnsent([this, answered] {
         keepEdits();
         answered(false);
       }),
       onRefusal([this, answered] {
         decks_.getDeckInfo();
         refused_ = decks_.request().decks;
         forgetPicks();
         if (!isOnStage()) return dropEdits();
         keepEdits();
         closeDetail();  // its slot may hold another card now
         refreshUI();
         tabs_->scrollToTab(decks_.viewedIndex());
         answered(false);
       }),
       [this, decks = request.decks, answered] {
         setDeckInfo(role().decks, decks);
         dropEdits();
         answered(true);
       });
}

}  // namespace kelvara
