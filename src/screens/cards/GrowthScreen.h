#pragma once

#include <functional>
#include <memory>
#include <set>
#include <span>

#include "model/Card.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/DetailPopup.h"

namespace kelvara {

class Armature;

/// What differs between the screens on which a card grows.
struct GrowthKind {
  int layerId;
  const char* titleKey;
  Point motherPlace;
  const char* armature;  // of the success animation, and the name of its folder
  Point armaturePlace;
  const char* sound;
  int effectsZ = 100;
  /// Whether a card can't grow any further in this way; null if there is no limit. Such a card is
  /// not offered, and a mother that gets there is taken off the screen with a notice.
  bool (*isComplete)(const Card&) = nullptr;
  const char* completeKey = "";
};

/// A screen on which one card, the mother, grows. It manages the mother, her picker and detail
/// popup, and the start and end of the success animation; a subclass fills its own table in `show`.
class GrowthScreen : public ReturnLayer {
 public:
  /// The ids that every table has. A subclass's own ids begin at `OwnIds`.
  enum Id { MotherSlot, SelectMother, Grow, Gold, OwnIds };

  GrowthScreen(const GrowthKind& kind, std::span<const Element> table);
  void onEnter() override;
  void onExit() override;

  /// Makes `card` the one to work on at the next entry.
  void setSelect(const Card& card) { mother_->selected = {card.uid}; }

 protected:
  static constexpr float kCardScale = 0.5f;
  static constexpr int kCardZ = 15;

  /// Redraws everything but the mother, and enables or disables `Grow` and the subclass's own
  /// buttons. `mother` is null while there is none.
  virtual void show(const Card* mother) = 0;
  /// The click on `Grow`.
  virtual void grow() = 0;
  virtual std::set<int64_t> motherCandidates() const;
  /// Called when the player has removed the mother.
  virtual void onMotherRemoved() {}

  /// Shows the current picks, and ends a success animation.
  void refresh();
  void onSelectMotherCard();
  void showMother(const Card& card);
  /// Shows a card instead of the one in `slot`. It ignores taps during a success animation.
  CardSprite* showCard(PopupSlot<CardSprite>& slot, const Card& card, Point place,
                       std::function<void()> tapped);
  /// Any result closes it. Null shows nothing.
  void showDetail(DetailPopup* popup, DetailPopup::Callback callback = {});

  /// Plays the sound; `SelectMother`, `Grow` and `buttons` are disabled until the next `refresh`.
  /// False off stage, where there is nothing to animate.
  bool startSuccessAnimation(std::initializer_list<int> buttons = {});
  Armature* playArmature(std::function<void()> ended = {});
  /// Calls `refresh`; if the mother is complete, only after a notice.
  void endSuccessAnimation();
  bool isAnimating() const { return animating_; }
  /// Exists only while the screen is on stage; its children, actions and timers end with it.
  Node* effects() const { return effects_.get(); }

  /// The mother's current state; null when none is picked, or the player no longer has the card.
  const Card* mother() const;
  CardSprite* motherIcon() const { return motherIcon_.get(); }

 private:
  bool isMotherComplete() const;
  void onCardDetailCallBack(int result);

  GrowthKind kind_;
  std::shared_ptr<CardSelectInfo> mother_;
  PopupSlot<CardSprite> motherIcon_;
  PopupSlot<DetailPopup> detail_;
  PopupSlot<Node> effects_;
  bool animating_ = false;
};

/// Enters the growth screen `to` with that card; its BACK then leads to `from`.
void enterGrowthScreen(int from, int to, const Card& card);

// The rows that the tables of growth screens share.

constexpr Colour kGrown{15, 225, 75};  // of the values after the growth

/// The empty place of a card, with `parts` on it.
template <class... Parts>
constexpr auto cardSlot(int id, Point place, Point anchor = {0.5f, 0.5f}, const Parts&... parts) {
  return panel("UI/Common/img_crdBgM.png", place)
      .id(id)
      .anchor(anchor)
      .holding(picture("UI/Common/img_crdAdd.png", {15, 55}).anchor({0, 0}), parts...);
}

constexpr Element selectMotherButton(Point place) {
  return button(GrowthScreen::SelectMother, "SELECT_MOTHERCARD", place).textSize(25);
}

constexpr auto kGoldLine =
    table(text("CARDGROWUP_GOLD", 20, {40, 165}).anchor({0, 0}).fit({54, 0}),
          picture("UI/Icon/icn_goldS.png", {110, 177}).scale(0.9f),
          text(GrowthScreen::Gold, 24, {140, 163}).anchor({0, 0}).colour(kGold));

}  // namespace kelvara
