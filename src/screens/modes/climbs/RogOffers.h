#pragma once

#include <functional>
#include <vector>

#include "model/GeneralRewards.h"
#include "ui/widgets/IconGridPopup.h"

namespace kelvara {

class DetailPopup;

/// The items that a floor of rog offers. The player chooses a given number of them, or all if there
/// are fewer. A tap opens the details, where an item can be chosen; a tap on a chosen item undoes
/// that. The opener removes the popup.
class RogOfferLayer : public IconGridPopup {
 public:
  /// Called with the full choice, or with an empty one for a tap outside the panel.
  using Callback = std::function<void(std::vector<int32_t> ids)>;

  bool init(int pickCount, std::vector<int32_t> offered);
  void setCallback(Callback callback) { callback_ = std::move(callback); }

 protected:
  explicit RogOfferLayer(const char* captionKey)
      : IconGridPopup({.captionKey = captionKey, .band = touch::kDeck, .barScaleY = 1.1f}) {}

  virtual GeneralRewardInfo rewardOf(int32_t id) const = 0;
  virtual DetailPopup* createDetail(int32_t id) const = 0;
  virtual void onChoiceFull() { report(); }

  void report() const;
  int pickCount() const { return pickCount_; }

  PopupSlot<Node> above_;

 private:
  int iconCount() const override { return static_cast<int>(offered_.size()); }
  Node* makeIcon(int index) override;
  void onClickBG() override;
  void onClicked(int32_t id);
  void onDetailCallBack(int32_t id, int result);
  bool isFull() const { return std::ssize(chosen_) >= pickCount_; }

  std::vector<int32_t> offered_, chosen_;
  int pickCount_ = 0;
  Callback callback_;
};

/// Asks the player to confirm the full choice.
class RogCardPopupLayer : public RogOfferLayer {
 public:
  RogCardPopupLayer() : RogOfferLayer("ROG_SELECT_CARD_INFO") {}
  static RogCardPopupLayer* create(int pickCount, const std::vector<int32_t>& offered) {
    return make<RogCardPopupLayer>(pickCount, offered);
  }

 private:
  std::string caption() const override;
  GeneralRewardInfo rewardOf(int32_t id) const override;
  DetailPopup* createDetail(int32_t id) const override;
  void onChoiceFull() override;
};

/// The decks can be edited from here, to make room for the inscription's cost.
class RogInsPopupLayer : public RogOfferLayer {
 public:
  RogInsPopupLayer() : RogOfferLayer("ROG_SELECT_INSCRIPTION_INFO") {}
  static RogInsPopupLayer* create(int pickCount, const std::vector<int32_t>& offered) {
    return make<RogInsPopupLayer>(pickCount, offered);
  }

 private:
  void refresh() override;
  GeneralRewardInfo rewardOf(int32_t id) const override;
  DetailPopup* createDetail(int32_t id) const override;

  Elements deckButton_{touch::kDeck - 1};  // takes touches before the panel and its icons
};

}  // namespace kelvara
