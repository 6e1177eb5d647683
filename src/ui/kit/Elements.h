#pragma once

#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/TableView.h"
#include "ui/kit/CountdownLabel.h"
#include "ui/kit/Element.h"
#include "ui/kit/GameButton.h"
#include "ui/kit/TouchPriority.h"

namespace kelvara {

/// Builds the nodes of tables, and finds them by their ids.
///
///   elements_.build(this, kRename);
///   elements_.setText(Name, player.name);
///   elements_.onClick(Confirm, [this] { rename(); });
///
/// An unknown id gives null or changes nothing, and is logged; `has` checks an id silently.
class Elements {
 public:
  /// `band` is the touch priority of buttons and links. Lists get touches one step before it.
  explicit Elements(int band = touch::kControl) : band_(band) {}
  /// Not copyable: a copy in a handler of its own buttons would keep them alive forever.
  Elements(const Elements&) = delete;
  Elements& operator=(const Elements&) = delete;

  /// Sets the touch priority for what is built from now on.
  void setBand(int band) { band_ = band; }
  /// May be called for several tables.
  void build(Node* parent, std::span<const Element> table);
  void build(Node* parent, const Element& element) { build(parent, {&element, 1}); }
  /// Removes everything that was built.
  void clear();

  using ShowCell = std::function<void(Elements& cell, int index)>;
  /// Gives a list `count` new cells. Each is built from `table` and passed to `show` when it first
  /// scrolls into view. The cell owns its `Elements`: handlers may keep the reference.
  void fill(int id, int count, std::span<const Element> table, ShowCell show,
            CellList::Place place = CellList::ToTop);
  /// Gives a list a cell for each record: `show(cell, record)`, or `show(cell, record, index)`.
  /// Cells are built late, so the list keeps its own copy of the records; handlers may use it.
  template <class Record, class Show>
  void fill(int id, std::vector<Record> records, std::span<const Element> table, Show show,
            CellList::Place place = CellList::ToTop);
  /// Gives a `tableView` its rows and loads them. Each time that a row scrolls into view, it is
  /// rebuilt from `table` and passed to `show`.
  void setRows(int id, std::function<int()> count, Size rowSize, std::span<const Element> table,
               ShowCell show);
  /// A cell of a list or table, to be changed in place. Null while it is not built.
  Elements* row(int id, int index) const;
  /// Makes `widget` the only content of a group. Null empties it.
  void put(int id, Node* widget);

  void onClick(int id, std::function<void()> handler);
  /// For the few buttons that don't wait for the release.
  void onTouchDown(int id, std::function<void()> handler);
  /// For a text of any kind, or a button, which shows it in all its states.
  void setText(int id, std::string_view text);
  void setText(int id, int64_t number) { setText(id, std::to_string(number)); }
  /// A file that is missing leaves the picture empty.
  void setPicture(int id, std::string_view file);
  /// For a button, the colour of its title.
  void setColour(int id, Colour colour);
  /// Fills `part` of a bar, which is clamped to between 0 and 1.
  void setProgress(int id, float part);
  void setVisible(int id, bool visible);
  void setEnabled(int id, bool enabled);

  /// What a text, box or field holds.
  std::string text(int id) const;
  bool has(int id) const { return byId_.contains(id); }
  int band() const { return band_; }
  Node* operator[](int id) const;
  template <class T>
  T* get(int id) const {
    return dynamic_cast<T*>((*this)[id]);
  }
  GameButton* button(int id) const { return get<GameButton>(id); }
  CellList* list(int id) const { return get<CellList>(id); }
  TableView* tableView(int id) const { return get<TableView>(id); }
  CountdownLabel* countdown(int id) const { return get<CountdownLabel>(id); }

 private:
  int band_;
  std::map<int, RetainRef<Node>> byId_;
  std::vector<RetainRef<Node>> outermost_;
};

template <class Record, class Show>
void Elements::fill(int id, std::vector<Record> records, std::span<const Element> table, Show show,
                    CellList::Place place) {
  const auto kept = std::make_shared<const std::vector<Record>>(std::move(records));
  const auto showCell = [kept, show = std::move(show)](Elements& cell, int index) {
    if constexpr (std::is_invocable_v<Show, Elements&, const Record&, int>)
      show(cell, (*kept)[index], index);
    else
      show(cell, (*kept)[index]);
  };
  fill(id, static_cast<int>(kept->size()), table, showCell, place);
}

}  // namespace kelvara
