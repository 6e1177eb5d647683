#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>

#include "engine/Label.h"
#include "ui/kit/CellList.h"
#include "ui/kit/Looks.h"

// A screen is described by a table of its elements.
//
//   enum Id { Name, Confirm, Cancel };
//   constexpr auto kRename = panel("UI/Common/img_cmnBgS.png", kCentre).holding(
//       title("tlt_rename", {255, 245}),
//       text("RENAME_TIP", 24, {56, 210}).anchor({0, 1}).wrap({407, 67}).colour(kGold),
//       text(Name, 22, {255, 120}),
//       confirmPair(Confirm, Cancel));
//
// `Elements` builds the nodes of a table; ui/kit/Furniture.h has the rows that many tables share.

namespace kelvara {

constexpr Point kCentre{320, 480};
/// As an anchor: the middle of the left edge.
constexpr Point kLeft{0, 0.5f};

/// Everything that a row of a table can specify. Each kind reads only what applies to it.
struct ElementProperties {
  // clang-format off
  enum Kind : uint8_t {
    Group, Picture, Bar, Frame, Text, Countdown, RichText, Title, Button, Box, Field, List, Table
  };
  // clang-format on

  Kind kind = Group;
  std::optional<int> id;
  size_t level = 0;  // nesting depth, 0 for the outermost

  Point place, placeFrom, anchor{0.5f, 0.5f}, scale{1, 1};
  Size size;
  float rotation = 0;
  int z = 0;
  bool visible = true, flipX = false;
  Colour colour;
  uint8_t opacity = 255;
  float spinSeconds = 0;  // 0 stands still

  const char *file = "", *disabledFile = "", *selectedFile = "";

  const char* key = "";
  const char* font = nullptr;  // null is the game's, which depends on the language
  float textSize = 0, lineSpacing = 1;
  Size room;
  AlignX alignX = AlignX::Left;
  AlignY alignY = AlignY::Top;
  Colour shadowColour = kShadow;
  float shadowSize = 1;
  bool ownShadow = false;  // `shadowed` leaves it alone

  int maxLength = 0;
  bool numeric = false, password = false;

  std::optional<int> touchPriority;
  bool enabled = true, zooms = true, inList = false, spends = false, bounces = true;
  CellGrid grid;
};

/// One row of a table. The functions below make one; its modifiers return a changed copy.
struct Element {
  using Properties = ElementProperties;
  Properties properties;

  /// All modifiers call this. Some compilers can't evaluate them unless it is defined first.
  template <class T, class Value>
  constexpr Element with(T Properties::* property, Value value) const {
    Element changed = *this;
    changed.properties.*property = T(value);
    return changed;
  }

  // --- For every kind

  constexpr Element id(int id) const { return with(&Properties::id, id); }
  constexpr Element at(Point place) const { return with(&Properties::place, place); }
  /// Measures the place from this fraction of the parent's size instead of its lower left corner:
  /// for a parent picture whose size the table can't know.
  constexpr Element from(Point part) const { return with(&Properties::placeFrom, part); }
  constexpr Element anchor(Point anchor) const { return with(&Properties::anchor, anchor); }
  constexpr Element z(int z) const { return with(&Properties::z, z); }
  constexpr Element scale(float both) const { return scale(both, both); }
  constexpr Element scale(float x, float y) const { return with(&Properties::scale, Point{x, y}); }
  constexpr Element rotation(float degrees) const { return with(&Properties::rotation, degrees); }
  /// For a button, the colour of its title.
  constexpr Element colour(Colour colour) const { return with(&Properties::colour, colour); }
  constexpr Element opacity(uint8_t opacity) const { return with(&Properties::opacity, opacity); }
  constexpr Element hidden() const { return with(&Properties::visible, false); }
  /// Spins forever; see ui/kit/Motions.h.
  constexpr Element spin(float seconds) const { return with(&Properties::spinSeconds, seconds); }
  /// A table of this element and its children, whose places are relative to its lower left corner.
  template <class... Parts>
  constexpr auto holding(const Parts&... parts) const;

  // --- Pictures

  constexpr Element flipX() const { return with(&Properties::flipX, true); }
  /// The size to which a frame or the background of a button is stretched.
  constexpr Element size(Size size) const { return with(&Properties::size, size); }

  // --- Texts, those of buttons too

  /// An empty name is the font that covers every script: the one for names of players.
  constexpr Element font(const char* file) const { return with(&Properties::font, file); }
  constexpr Element textSize(float size) const { return with(&Properties::textSize, size); }
  /// A size of 0 takes the shadow away.
  constexpr Element shadow(Colour colour, float size = 1) const {
    return with(&Properties::shadowColour, colour)
        .with(&Properties::shadowSize, size)
        .with(&Properties::ownShadow, true);
  }
  /// The box in which a text wraps. Text too tall for it is shrunk; a height of 0 is no limit.
  constexpr Element wrap(Size box) const { return size(box); }
  /// Text that is wider than `room` is shrunk to fit, see `Label::setRoom`; so is a rich text that
  /// is taller. By default, the title of a button is shrunk to fit the width of its picture.
  constexpr Element fit(Size room) const { return with(&Properties::room, room); }
  /// Where a text lies in its box, if not at the top left.
  constexpr Element align(AlignX x, AlignY y = AlignY::Top) const {
    return with(&Properties::alignX, x).with(&Properties::alignY, y);
  }
  constexpr Element centred() const { return align(AlignX::Centre, AlignY::Centre); }
  /// The gap between the lines of a rich text.
  constexpr Element lineSpacing(float gap) const { return with(&Properties::lineSpacing, gap); }

  // --- Buttons

  /// The pictures of the background: the usual one, the disabled one and the selected one.
  constexpr Element look(const char* file, const char* disabled = "",
                         const char* selected = "") const {
    return with(&Properties::file, file)
        .with(&Properties::disabledFile, disabled)
        .with(&Properties::selectedFile, selected);
  }
  constexpr Element disabled() const { return with(&Properties::enabled, false); }
  /// Does not shrink while it is pressed.
  constexpr Element still() const { return with(&Properties::zooms, false); }
  /// For a button in a list: a touch that drags the list isn't a click.
  constexpr Element inList() const { return with(&Properties::inList, true); }
  /// See `GameButton::setSpends`.
  constexpr Element spends() const { return with(&Properties::spends, true); }
  /// For a button or list that needs a different touch priority from the rest of its `Elements`.
  constexpr Element touch(int priority) const { return with(&Properties::touchPriority, priority); }

  // --- Text input

  /// Counts characters in an `editBox`, bytes in a `textField`.
  constexpr Element maxLength(int most) const { return with(&Properties::maxLength, most); }
  constexpr Element numeric() const { return with(&Properties::numeric, true); }
  constexpr Element password() const { return with(&Properties::password, true); }

  // --- Lists and tables

  /// The list or table stops at its ends.
  constexpr Element noBounce() const { return with(&Properties::bounces, false); }
};

/// An empty node for other elements, or for a widget that is set with `Elements::put`.
constexpr Element group(Point place) { return {{.place = place}}; }
constexpr Element group(int id, Point place) { return group(place).id(id); }

constexpr Element picture(const char* file, Point place) {
  return {{.kind = ElementProperties::Picture, .place = place, .file = file}};
}
/// Set later with `Elements::setPicture`.
constexpr Element picture(int id, Point place) { return picture("", place).id(id); }

/// A progress bar, placed by its lower left corner: `Elements::setProgress` shows the left part of
/// the picture. With a `size`, only that much of the picture is the full bar.
constexpr Element bar(int id, const char* file, Point place) {
  return Element{{.kind = ElementProperties::Bar, .id = id, .place = place, .file = file}}.anchor(
      {0, 0});
}

/// A picture whose middle stretches.
constexpr Element frame(const char* file, Point place, Size size = {}) {
  return {{.kind = ElementProperties::Frame, .place = place, .size = size, .file = file}};
}

/// A white text in the game's font, with its shadow.
constexpr Element text(const char* key, float size, Point place) {
  return {{.kind = ElementProperties::Text, .place = place, .key = key, .textSize = size}};
}
/// Set later with `Elements::setText`, as are all texts that have an id instead of a key.
constexpr Element text(int id, float size, Point place) { return text("", size, place).id(id); }

/// A text that is a `CountdownLabel`.
constexpr Element countdown(int id, float size, Point place) {
  return {{.kind = ElementProperties::Countdown, .id = id, .place = place, .textSize = size}};
}

/// A text whose sections have looks and links of their own. Its anchor is at the lower left.
constexpr Element richText(const char* key, float size, Point place, Size box) {
  return Element{{.kind = ElementProperties::RichText, .place = place, .key = key}}
      .textSize(size)
      .wrap(box)
      .anchor({0, 0});
}
constexpr Element richText(int id, float size, Point place, Size box) {
  return richText("", size, place, box).id(id);
}

/// A text in a painted font, from the table of titles. With another `font` it serves for painted
/// digits too.
constexpr Element title(const char* key, Point place) {
  return {
      {.kind = ElementProperties::Title, .place = place, .key = key, .font = "fonts/font1.fnt"}};
}
constexpr Element title(int id, Point place) { return title("", place).id(id); }

/// A `GameButton` in the size of its background.
constexpr Element button(std::optional<int> id, const char* key, Point place) {
  return Element{{.kind = ElementProperties::Button, .id = id, .place = place, .key = key}}
      .textSize(30)
      .look("UI/Common/btn_h58S.png", "UI/Common/btn_h58SG.png");
}

/// An `EditBox` on a stretched picture.
constexpr Element editBox(int id, const char* file, Point place, Size size,
                          const char* placeholderKey = "") {
  return Element{{.kind = ElementProperties::Box,
                  .id = id,
                  .place = place,
                  .size = size,
                  .file = file,
                  .key = placeholderKey}}
      .textSize(24);
}

/// A `CursorTextField`, opened by taps within `area`. `colour` applies to its placeholder too.
constexpr Element textField(int id, const char* placeholderKey, float size, Point place,
                            Size area) {
  return Element{{.kind = ElementProperties::Field,
                  .id = id,
                  .place = place,
                  .size = area,
                  .key = placeholderKey}}
      .textSize(size);
}

/// A `TableView`, placed by its lower left corner. It reuses its rows, for lists that can be long.
constexpr Element tableView(int id, Point place, Size view) {
  return Element{{.kind = ElementProperties::Table, .id = id, .place = place}}.size(view).anchor(
      {0, 0});
}

/// A `CellList`, placed by its lower left corner. Without a grid it scrolls the elements in it.
constexpr Element list(int id, Point place, Size view, CellGrid grid = {}) {
  return Element{{.kind = ElementProperties::List, .id = id, .place = place, .grid = grid}}
      .size(view)
      .anchor({0, 0});
}

constexpr std::array<Element, 1> rowsOf(const Element& element) { return {element}; }
template <size_t N>
constexpr std::array<Element, N> rowsOf(const std::array<Element, N>& rows) {
  return rows;
}

/// Joins elements and smaller tables into one. Later elements are drawn above earlier ones.
template <class... Parts>
constexpr auto table(const Parts&... parts) {
  std::array<Element, (std::tuple_size_v<decltype(rowsOf(parts))> + ...)> rows;
  auto next = rows.begin();
  ((next = std::ranges::copy(rowsOf(parts), next).out), ...);
  return rows;
}

/// Gives a shadow of this colour to all texts of the table that don't set their own.
template <size_t N>
constexpr auto shadowed(Colour colour, std::array<Element, N> rows) {
  for (Element& element : rows)
    if (!element.properties.ownShadow) element = element.shadow(colour);
  return rows;
}

template <class... Parts>
constexpr auto Element::holding(const Parts&... parts) const {
  auto inner = table(parts...);
  for (Element& element : inner) ++element.properties.level;
  return table(*this, inner);
}

}  // namespace kelvara
