#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "screens/cards/FilterButton.h"
#include "screens/cards/PickerList.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/widgets/DetailPopup.h"

namespace kelvara {

/// What differs between the pickers of cards, strategies, inscriptions and runes.
struct PickerKind {
  int layerId;  // the id under which the picker returns to its opener
  const char* titleKey;
  const char* tooManyKey;
  Filters filters;  // without choices there is no button
  bool restoresOnBack = false;

  /// The same kind on a screen of its own, such as its bag.
  constexpr PickerKind as(int id, const char* title) const {
    return {id, title, tooManyKey, filters, restoresOnBack};
  }
};

/// What stands around the list.
struct PickerShell {
  float listBottom = 140, listHeight = 590;
  bool popup = false;  // lies above its opener, calls it back and removes itself
  bool bag = false;    // has no opener and picks nothing: a tap shows the detail
  bool tabs = false, confirm = false, selectAll = false;
};

constexpr PickerShell kScreenShell;
constexpr PickerShell kPopupShell{.popup = true};
constexpr PickerShell kConfirmShell{.listBottom = 210, .listHeight = 520, .confirm = true};
constexpr PickerShell kSaleShell{
    .listBottom = 210, .listHeight = 520, .confirm = true, .selectAll = true};
constexpr PickerShell kBagShell{.listHeight = 520, .bag = true, .tabs = true};

/// Lets the player pick among the candidates of its opener's record, and leaves the picks there.
/// A subclass says what the ids are: it makes their list and their detail popup.
class PickerLayer : public ReturnLayer {
 public:
  PickerLayer(const PickerKind& kind, const PickerShell& shell);
  bool init() override;
  void onEnter() override;
  void onExit() override;
  bool onTouchBegan(const Touch&) override { return true; }

  /// Both give the picker its record for one visit. Without a record they change nothing.
  void setParam(const ScreenParam& param) override;
  void initInfo(std::shared_ptr<CardSelectInfo> info);
  /// For a popup: called when the picks are in the record.
  void setCallback(std::function<void()> callback) { callback_ = std::move(callback); }

  void setFilter(int32_t filter);
  /// Rebuilds the list.
  void refresh();
  void onReturn() override;
  int endOfDetour(int here) const override { return shell_.bag ? here : info().returnLayer; }

 protected:
  /// The list of the candidates that pass `info().filter`, sorted and in its place: see `listArea`.
  virtual PickerList* createList() = 0;
  /// The detail popup, still without a callback; null shows nothing. With `toConfirm` it confirms a
  /// pick for a deck.
  virtual DetailPopup* createDetail(int64_t id, bool toConfirm) = 0;
  /// A bag fills a new record with what the player holds now.
  virtual void fillBag(CardSelectInfo&) {}
  /// What SELECT ALL picks: all that is listed and not disabled.
  virtual std::vector<int64_t> selectable() const;
  virtual bool takesLongPress() const;
  /// Called after the list was built and after every toggle.
  virtual void updateInfo() {}

  virtual void onClicked(int64_t id);
  virtual void onDetailCallBack(int64_t id, int result);

  void showDetail(int64_t id, bool toConfirm = false);
  /// Makes `id` the only pick and goes back to the opener.
  void pick(int64_t id, const ScreenParam& param = {});
  /// Goes back with the picks as they are.
  void finish(const ScreenParam& param = {});

  CardSelectInfo& info() const { return *info_; }
  /// The picks with which the record came.
  const std::vector<int64_t>& entrySelection() const { return entrySelection_; }
  PickerList* list() const { return list_.get(); }
  DetailPopup* detail() const { return detail_.get(); }
  /// The place of the list: in the middle of the screen, as high as the shell allows.
  Rect listArea(float width) const;
  /// The touch priority of its icons and buttons.
  int band() const;
  bool isPopup() const { return shell_.popup; }

 private:
  void buildShell();
  void forgetInfo();
  void toggle(int64_t id);
  void onSelectAll();
  void onConfirm();
  void showPicks();

  PickerKind kind_;
  PickerShell shell_;
  std::shared_ptr<CardSelectInfo> info_;  // never null: an empty one between visits
  std::vector<int64_t> entrySelection_;
  std::function<void()> callback_;

  Elements shellElements_;
  FilterButton* filterButton_ = nullptr;  // a child
  PopupSlot<PickerList> list_;
  PopupSlot<DetailPopup> detail_;
};

}  // namespace kelvara
