#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <vector>

namespace kelvara {

class BattleCard;

/// Cards in order. A few are kept in place, so that choosing targets takes no memory.
class CardList {
 public:
  using value_type = BattleCard*;
  using iterator = BattleCard**;
  using const_iterator = BattleCard* const*;

  CardList() = default;
  /// That card alone; nothing without one.
  CardList(BattleCard* card) {
    if (card) push_back(card);
  }

  void push_back(BattleCard* card) {
    if (far_.empty() && count_ < near_.size()) {
      near_[count_++] = card;
      return;
    }
    if (far_.empty()) far_.assign(near_.begin(), near_.end());
    far_.push_back(card);
    count_ = 0;
  }
  void insert(const_iterator place, BattleCard* card) {
    const auto index = place - begin();
    push_back(card);
    std::rotate(begin() + index, end() - 1, end());
  }
  void push_front(BattleCard* card) { insert(begin(), card); }
  void pop_back() { far_.empty() ? void(--count_) : far_.pop_back(); }
  void erase(const_iterator place) {
    const auto index = place - begin();
    std::move(begin() + index + 1, end(), begin() + index);
    pop_back();
  }
  /// Takes out the first entry of the card; false when there is none.
  bool remove(const BattleCard* card) {
    const auto place = std::find(begin(), end(), card);
    if (place == end()) return false;
    erase(place);
    return true;
  }
  BattleCard* takeFront() {
    BattleCard* card = front();
    erase(begin());
    return card;
  }
  void clear() {
    count_ = 0;
    far_.clear();
  }

  size_t size() const { return far_.empty() ? count_ : far_.size(); }
  bool empty() const { return size() == 0; }
  bool contains(const BattleCard* card) const { return std::find(begin(), end(), card) != end(); }
  BattleCard* front() const { return *begin(); }
  BattleCard*& operator[](size_t index) { return begin()[index]; }
  BattleCard* operator[](size_t index) const { return begin()[index]; }

  iterator begin() { return far_.empty() ? near_.data() : far_.data(); }
  iterator end() { return begin() + size(); }
  const_iterator begin() const { return far_.empty() ? near_.data() : far_.data(); }
  const_iterator end() const { return begin() + size(); }

 private:
  std::array<BattleCard*, 8> near_{};
  size_t count_ = 0;              // of those in place
  std::vector<BattleCard*> far_;  // all of them once there are more
};

}  // namespace kelvara
