#include "screens/cards/PickerLayer.h"

#include "model/Player.h"
#include "screens/cards/BagTabs.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Confirm, SelectAll };

constexpr int kScreenBand = 0;
constexpr int kPopupBand = -851;  // between the decks and the detail popups

constexpr auto kBackdrop =
    picture("UI/Common/img_cmnBg.png", {0, 135}).anchor({0, 0}).z(-4).holding(sideFrames(719));

constexpr Element bottomButton(Id id, const char* key, float x) {
  return button(id, key, {x, 172}).look("UI/Common/btn_h58XS.png").fit({108, 0});
}
constexpr Element kConfirmAlone = bottomButton(Confirm, "CONFIRM", 320);
constexpr auto kConfirmAndAll =
    table(bottomButton(SelectAll, "SELECT_ALL", 200), bottomButton(Confirm, "CONFIRM", 440));

}  // namespace

PickerLayer::PickerLayer(const PickerKind& kind, const PickerShell& shell)
    : ReturnLayer(LayerId::None, LayerId::None, kind.titleKey), kind_(kind), shell_(shell) {
  forgetInfo();
}

bool PickerLayer::init() {
  if (!kind_.filters.choices.empty()) {
    filterButton_ =
        FilterButton::create(kind_.filters, band(), [this](int32_t filter) { setFilter(filter); });
    addChild(filterButton_);
  }
  buildShell();
  return true;
}

void PickerLayer::buildShell() {
  if (shell_.tabs) addChild(make<BagTabs>(kind_.layerId));

  shellElements_.setBand(band());
  if (shell_.selectAll)
    shellElements_.build(this, kConfirmAndAll);
  else if (shell_.confirm)
    shellElements_.build(this, kConfirmAlone);
  if (shell_.confirm) shellElements_.onClick(Confirm, [this] { onConfirm(); });
  if (shell_.selectAll) shellElements_.onClick(SelectAll, [this] { onSelectAll(); });

  if (!shell_.popup) return;
  shellElements_.build(this, kBackdrop);
  for (Node* child : children()) child->setTouchPriority(band());  // BACK is among them
  setTouchPriority(band() + 1);
  setTouchEnabled(true);
}

void PickerLayer::setParam(const ScreenParam& param) {
  if (const auto* info = std::get_if<std::shared_ptr<CardSelectInfo>>(&param)) initInfo(*info);
}

void PickerLayer::initInfo(std::shared_ptr<CardSelectInfo> info) {
  if (!info) return;
  info_ = std::move(info);
  entrySelection_ = info_->selected;
  // A deck applies whatever it finds picked, even if the player leaves without a choice.
  if (info_->mode == CardSelectInfo::PickForDeck) info_->selected.clear();
}

void PickerLayer::forgetInfo() {
  initInfo(std::make_shared<CardSelectInfo>());
  info().returnLayer = LayerId::Main;
  info().filter = kind_.filters.all();
}

void PickerLayer::onEnter() {
  ReturnLayer::onEnter();
  if (shell_.bag) fillBag(info());
  setFilter(info().filter);
  if (shell_.confirm && !shell_.selectAll)
    Overlays::addTutorialListener(shellElements_.button(Confirm));
}

void PickerLayer::onExit() {
  // Going to any other screen than the opener drops all picks, even those confirmed on an earlier
  // visit, so that nothing is used up by mistake. A single pick stays until another replaces it.
  info().selected.clear();
  if (info().mode == CardSelectInfo::PickOne) info().selected = entrySelection_;
  detail_.close();
  list_.close();
  forgetInfo();
  ReturnLayer::onExit();
}

void PickerLayer::setFilter(int32_t filter) {
  info().filter = filter;
  if (filterButton_) filterButton_->showFilterWord(filter);
  refresh();
}

void PickerLayer::refresh() {
  list_.close();
  PickerList* list = createList();
  list->setMarks(info());
  list->setNormalPressCallBack([this](int64_t id) { onClicked(id); });
  if (takesLongPress()) list->setLongPressCallBack([this](int64_t id) { showDetail(id); });
  list_.open(this, list);
  updateInfo();
}

void PickerLayer::onClicked(int64_t id) {
  if (shell_.bag) return showDetail(id);
  if (info().mode == CardSelectInfo::PickOne) return pick(id);
  if (info().mode != CardSelectInfo::PickForDeck) return toggle(id);
  showDetail(id, true);
}

void PickerLayer::toggle(int64_t id) {
  std::vector<int64_t>& picks = info().selected;
  if (const auto picked = std::ranges::find(picks, id); picked != picks.end())
    picks.erase(picked);
  else if (std::ssize(picks) < info().maxCount)
    picks.push_back(id);
  else
    UICommon::tell(str(kind_.tooManyKey, info().maxCount));
  showPicks();
}

void PickerLayer::onSelectAll() {
  info().selected = selectable();
  showPicks();
}

void PickerLayer::onConfirm() {
  info().selected = list()->selected();
  finish();
}

void PickerLayer::showPicks() {
  list()->updateSelected(info().selected);
  updateInfo();
}

void PickerLayer::showDetail(int64_t id, bool toConfirm) {
  DetailPopup* popup = createDetail(id, toConfirm);
  if (popup) popup->setCallback([this, id](int result) { onDetailCallBack(id, result); });
  detail_.open(this, popup, DetailPopup::kZ);
}

void PickerLayer::onDetailCallBack(int64_t id, int result) {
  detail_.close();
  if (info().mode == CardSelectInfo::PickForDeck && result == DetailResult::IntoDeck) pick(id);
}

void PickerLayer::pick(int64_t id, const ScreenParam& param) {
  info().selected = {id};
  finish(param);
}

void PickerLayer::finish(const ScreenParam& param) {
  // The record is the opener's now: taps until the screen has changed only affect a copy.
  info_ = std::make_shared<CardSelectInfo>(info());
  if (!shell_.popup) return UICommon::enterLayer(kind_.layerId, info().returnLayer, param);
  if (callback_) callback_();
  removeFromParent();
}

void PickerLayer::onReturn() {
  if (shell_.popup) return removeFromParent();
  if (kind_.restoresOnBack) info().selected = entrySelection_;
  finish();
}

std::vector<int64_t> PickerLayer::selectable() const {
  std::vector<int64_t> ids = list()->ids();
  std::erase_if(ids, [this](int64_t id) { return info().disabled.contains(id); });
  return ids;
}

bool PickerLayer::takesLongPress() const { return client().isTutorialFinished(); }

Rect PickerLayer::listArea(float width) const {
  return {kCentre.x - width / 2, shell_.listBottom, width, shell_.listHeight};
}

int PickerLayer::band() const { return shell_.popup ? kPopupBand : kScreenBand; }

}  // namespace kelvara
