#pragma once

#include <functional>
#include <map>
#include <span>
#include <string_view>
#include <vector>

#include "ui/kit/CountdownLabel.h"
#include "ui/kit/Element.h"
#include "ui/kit/GameButton.h"
#include "ui/kit/TouchPriority.h"

namespace kelvara {

/// Makes nodes of tables and finds them again by their ids.
///
///   elements_.build(this, kRename);
///   elements_.setText(Name, player.name);
///   elements_.onClick(Confirm, [this] { rename(); });
///
/// An id that no table had, or that is of another kind, finds null and changes nothing.
class Elements {
 public:
  /// `band` is the touch priority of the buttons; lists stand one step before it.
  explicit Elements(int band = touch::kControl) : band_(band) {}
  /// No copies: in the handler of one of its own buttons a copy would keep them all for ever.
  Elements(const Elements&) = delete;
  Elements& operator=(const Elements&) = delete;

  /// For what is built from now on.
  void setBand(int band) { band_ = band; }
  /// May be called for several tables.
  void build(Node* parent, std::span<const Element> table);
  void build(Node* parent, const Element& element) { build(parent, {&element, 1}); }
  /// Removes all that was built.
  void clear();

  using ShowCell = std::function<void(Elements& cell, int index)>;
  /// Gives a list `count` new cells. Each is built from `table`, which must outlive the list, and
  /// handed to `show` when it first comes into sight.
  void fill(int id, int count, std::span<const Element> table, ShowCell show,
            CellList::Place place = CellList::ToTop);
  /// Makes `widget` the only content of a group. Null empties it.
  void put(int id, Node* widget);

  void onClick(int id, std::function<void()> handler);
  /// For the few that don't wait for the release.
  void onTouchDown(int id, std::function<void()> handler);
  /// Of a text of any kind, or of a button in all its states.
  void setText(int id, std::string_view text);
  /// A file that is missing leaves the picture empty.
  void setPicture(int id, std::string_view file);
  void setVisible(int id, bool visible);
  void setEnabled(int id, bool enabled);

  Node* operator[](int id) const;
  template <class T>
  T* get(int id) const {
    return dynamic_cast<T*>((*this)[id]);
  }
  GameButton* button(int id) const { return get<GameButton>(id); }
  CellList* list(int id) const { return get<CellList>(id); }
  CountdownLabel* countdown(int id) const { return get<CountdownLabel>(id); }

 private:
  int band_;
  std::map<int, RetainRef<Node>> byId_;
  std::vector<RetainRef<Node>> outermost_;
};

}  // namespace kelvara
