#include "screens/deck/DeckTabs.h"

#include <algorithm>

#include "screens/deck/DeckDraft.h"

namespace kelvara {

namespace {

enum Id { Name, Lock, Flag };

constexpr const char* kPlainTab = "UI/EmbattleMenu/btn_lbrEmb_1.png";
constexpr const char* kChosenTab = "UI/EmbattleMenu/btn_lbrEmb_2.png";
constexpr Point kRaisedName{55, 40}, kRestingName{55, 35};
constexpr auto kTab = table(
    text(Name, 25, kRaisedName).align(AlignX::Centre).fit({100, 26}),
    picture("UI/EmbattleMenu/img_embLck.png", {70, 37}).id(Lock).rotation(90).scale(0.45f, 0.8f));

constexpr Size kStrip{580, 200};
constexpr float kTabTop = 51;
constexpr Point kOnTab{100, 38};
constexpr Element kFlag = picture("UI/EmbattleMenu/FightFlag.png", kOnTab).id(Flag).z(1).hidden();

constexpr float leftOf(auto index) { return 120 * static_cast<float>(index); }

}  // namespace

bool DeckIndexButton::init(int band) {
  backgrounds(this, kPlainTab, kPlainTab, kChosenTab);
  setBackground(NineSlice::create(kChosenTab), Highlighted);
  setAnchorPoint(0, 1);
  setZoomsOnTouch(false);
  setTouchPriority(band);
  setEnableTouchMove(true);
  elements_.build(this, kTab);
  return true;
}

void DeckIndexButton::setDeckName(const std::string& name, int index) {
  elements_.setText(Name, shownDeckName(name, index));
}

void DeckIndexButton::setLock(bool locked) { elements_.setVisible(Lock, locked); }

void DeckIndexButton::setSelected(bool selected) {
  GameButton::setSelected(selected);
  elements_[Name]->setPosition(selected ? kRaisedName : kRestingName);
  elements_.setColour(Name, selected ? kGold : kWhite);
}

bool DeckTabs::init(std::function<void(int)> tapped, int band) {
  tapped_ = std::move(tapped);
  if (!ScrollView::init(kStrip)) return false;
  setDirection(Horizontal);
  setTouchPriority(band - 1);
  elements_.setBand(band);
  elements_.build(this, kFlag);
  return true;
}

void DeckTabs::show(const std::vector<std::string>& names, int selected, size_t firstLocked) {
  for (; tabs_.size() > names.size(); tabs_.pop_back()) tabs_.back()->removeFromParent();
  for (int index = static_cast<int>(tabs_.size()); index < std::ssize(names); ++index) {
    DeckIndexButton* tab = tabs_.emplace_back(DeckIndexButton::create(elements_.band()));
    tab->setPosition(leftOf(index), kTabTop);
    tab->onClick([this, index] { tapped_(index); });
    addChild(tab);
  }
  for (int index = 0; index < std::ssize(names); ++index) {
    tabs_[index]->setDeckName(names[index], index);
    tabs_[index]->setLock(static_cast<size_t>(index) >= firstLocked);
    tabs_[index]->setSelected(index == selected);
  }
  setContentSize(leftOf(names.size()), kStrip.height);
}

void DeckTabs::showFlag(int index) {
  elements_[Flag]->setPosition(kOnTab + Point{leftOf(index), 0});
  elements_.setVisible(Flag, true);
}

void DeckTabs::scrollToTab(int index) { setContentOffset({-leftOf(std::max(index - 3, 0)), 0}); }

}  // namespace kelvara
