#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <utility>
#include <vector>

namespace kelvara {

/// A list of plain values. A short one, of up to `InPlace` items, is stored inside the object, so
/// that the steps of a battle, whose lists are nearly all short, allocate no memory.
template <class T, size_t InPlace = 8>
class SmallList {
 public:
  using value_type = T;
  using iterator = T*;
  using const_iterator = const T*;

  SmallList() = default;
  // A move is a copy, too: otherwise the old list would lose its items but keep its count.
  SmallList(const SmallList&) = default;
  SmallList& operator=(const SmallList&) = default;

  void push_back(T item) {
    if (count_ == room()) {
      std::vector<T> more(2 * count_);
      std::copy(begin(), end(), more.begin());
      far_ = std::move(more);
    }
    begin()[count_++] = item;
  }
  void insert(const_iterator place, T item) {
    const auto index = place - begin();
    push_back(item);
    std::rotate(begin() + index, end() - 1, end());
  }
  void push_front(T item) { insert(begin(), item); }
  void pop_back() { --count_; }
  T takeFront() {
    const T item = front();
    erase(begin());
    return item;
  }
  T takeBack() {
    const T item = end()[-1];
    pop_back();
    return item;
  }
  /// Takes out the first entry that equals the item; false when there is none.
  bool remove(const auto& item) {
    const auto place = std::find(begin(), end(), item);
    if (place == end()) return false;
    erase(place);
    return true;
  }
  void removeIf(auto test) {
    for (auto removed = end() - std::remove_if(begin(), end(), test); removed > 0; --removed)
      pop_back();
  }
  void clear() { count_ = 0; }

  size_t size() const { return count_; }
  bool empty() const { return count_ == 0; }
  bool contains(const auto& item) const { return std::find(begin(), end(), item) != end(); }
  T front() const { return *begin(); }
  T& operator[](size_t index) { return begin()[index]; }
  T operator[](size_t index) const { return begin()[index]; }

  iterator begin() { return far_.empty() ? near_.data() : far_.data(); }
  iterator end() { return begin() + size(); }
  const_iterator begin() const { return far_.empty() ? near_.data() : far_.data(); }
  const_iterator end() const { return begin() + size(); }

 private:
  void erase(iterator place) {
    std::move(place + 1, end(), place);
    pop_back();
  }

  size_t room() const { return far_.empty() ? InPlace : far_.size(); }

  size_t count_ = 0;
  std::array<T, InPlace> near_{};
  std::vector<T> far_;  // holds all items once they don't fit into `near_`
};

}  // namespace kelvara
