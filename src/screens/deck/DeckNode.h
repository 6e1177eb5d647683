#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "screens/deck/DeckView.h"

namespace kelvara {

/// The panel for popups that edit a single deck. It works on a copy and sends nothing: its host
/// sends `deck().toDeck()`, and on success updates the stored deck with `getDeckInfo`.
class DeckNode : public DeckView {
 public:
  /// The deck's cards come from the player's collection.
  DeckNode();
  explicit DeckNode(std::unique_ptr<DeckSource> source)
      : source_(std::move(source)), deck_(*source_) {}
  bool init(const Style& style = {}) { return DeckView::init(style); }

  /// Runs after every redraw and every swap of two slots.
  void setOnDeckRefreshCallback(std::function<void()> callback) { told_ = std::move(callback); }
  /// Whether the button for the start turn is enabled, with a strategy or without.
  void setAIBtn(bool enabled) { aiButton_ = enabled; }

  // Nothing is drawn before the next `refreshUI` or entry.
  void setDeckInfo(const Deck& stored) {
    deck_.load(stored);
    refused_.reset();
  }
  void setTempDeckInfo(const Deck& other) { deck_.copy(other); }
  void resetStrategyStartTurn() { deck_.resetStrategyStartTurn(); }

  void getDeckInfo(Deck& stored) const { deck_.commit(stored); }
  const DeckDraft& deck() const { return deck_; }

  // The player may leave with a refused deck until it is changed or opened again.
  void setRefused() { refused_ = deck_.toDeck(); }
  bool isRefused() const { return refused_ == deck_.toDeck(); }

 protected:
  DeckDraft& edited() override { return deck_; }
  bool allowsStartTurn() override { return aiButton_; }
  void onRefreshed() override;

 private:
  std::unique_ptr<DeckSource> source_;
  DeckDraft deck_;
  std::optional<Deck> refused_;
  std::function<void()> told_;
  bool aiButton_ = false;
};

/// A `DeckNode` for the cards and strategies that a roguelike run lends.
class RogDeckNode : public DeckNode {
 public:
  RogDeckNode();
  bool init() { return DeckNode::init({.showsLocks = false}); }

 private:
  void openCardPicker(const Task& task) override;
  void openStrategyPicker(const Task& task) override;
  void prepareDetail(CardDetailDeckLayer& detail) override;
};

}  // namespace kelvara
