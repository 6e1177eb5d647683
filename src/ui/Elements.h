#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string_view>

#include "engine/FontLabel.h"
#include "engine/NineSlice.h"
#include "engine/Sprite.h"
#include "ui/GameButton.h"
#include "ui/Looks.h"
#include "ui/TouchPriority.h"

// A screen is a table of what it shows. Positions stand there and nowhere else.
//
//   enum Id { Panel, Name, Confirm };
//   constexpr Element kRename[] = {
//       frame("UI/Common/img_cmnBgS.png", {320, 480}).id(Panel),
//       text("RENAME_TIP", 24, {56, 180}).in(Panel).anchor({0, 1}).wrap({407, 67}).colour(kGold),
//       text("", 22, {255, 120}).in(Panel).id(Name),
//       button(Confirm, "CONFIRM", {420, 40}).in(Panel).touch(touch::kPopup),
//   };
//   elements_.build(this, kRename);
//   elements_.onClick(Confirm, [this] { rename(); });

namespace kelvara {

/// One row of such a table. It is made by the functions below; the modifiers return a changed copy.
struct Element {
  enum Kind : uint8_t { Picture, Frame, Text, RichText, Title, Button, Group };
  static constexpr int kNone = -1;

  Kind kind = Group;
  const char* file = "";  // picture, background or painted font
  const char* greyFile = "";
  const char* key = "";  // of the text
  Point place, pivot{0.5f, 0.5f};
  Size box;
  float fontSize = 0, scaleX = 1, scaleY = 1;
  AlignX alignX = AlignX::Centre;
  AlignY alignY = AlignY::Centre;
  Colour tint, shade = kShadow;
  float shadowSize = 1;
  int number = kNone, parent = kNone;
  int depth = 0, priority = touch::kControl;
  bool shown = true, enabled = true, zooms = true, mirrored = false, listed = false;

  constexpr Element id(int id) const { return with(&Element::number, id); }
  /// Positions then count from that earlier element.
  constexpr Element in(int id) const { return with(&Element::parent, id); }
  constexpr Element at(Point place) const { return with(&Element::place, place); }
  constexpr Element anchor(Point anchor) const { return with(&Element::pivot, anchor); }
  constexpr Element z(int z) const { return with(&Element::depth, z); }
  constexpr Element scale(float scale) const { return this->scale(scale, scale); }
  constexpr Element scale(float x, float y) const {
    return with(&Element::scaleX, x).with(&Element::scaleY, y);
  }
  constexpr Element hidden() const { return with(&Element::shown, false); }
  constexpr Element flipX() const { return with(&Element::mirrored, true); }
  /// What a frame or the background of a button is stretched to.
  constexpr Element size(Size size) const { return with(&Element::box, size); }

  constexpr Element colour(Colour colour) const { return with(&Element::tint, colour); }
  /// A size of 0 takes the shadow away.
  constexpr Element shadow(Colour colour, float size = 1) const {
    return with(&Element::shade, colour).with(&Element::shadowSize, size);
  }
  /// The box in which a text is wrapped and aligned; a height of 0 is as much as it needs.
  constexpr Element wrap(Size box, AlignX x = AlignX::Left, AlignY y = AlignY::Top) const {
    return with(&Element::box, box).with(&Element::alignX, x).with(&Element::alignY, y);
  }
  /// For a font other than the game's; an empty name is the one that covers every script.
  constexpr Element font(const char* file) const { return with(&Element::file, file); }

  /// The background of a button, and that of a disabled one.
  constexpr Element look(const char* file, const char* disabled = "") const {
    return with(&Element::file, file).with(&Element::greyFile, disabled);
  }
  constexpr Element textSize(float size) const { return with(&Element::fontSize, size); }
  constexpr Element touch(int priority) const { return with(&Element::priority, priority); }
  constexpr Element disabled() const { return with(&Element::enabled, false); }
  constexpr Element still() const { return with(&Element::zooms, false); }
  /// In a list: a touch that drags the list is no click.
  constexpr Element inList() const { return with(&Element::listed, true); }

 private:
  template <class T>
  constexpr Element with(T Element::*member, T value) const {
    Element changed = *this;
    changed.*member = value;
    return changed;
  }
};

constexpr Element picture(const char* file, Point place) {
  return {.kind = Element::Picture, .file = file, .place = place};
}
/// A picture whose middle stretches.
constexpr Element frame(const char* file, Point place, Size size = {}) {
  return {.kind = Element::Frame, .file = file, .place = place, .box = size};
}
/// A text in the game's font. An empty key is filled in later, with `setText`.
constexpr Element text(const char* key, float size, Point place) {
  return {.kind = Element::Text, .file = nullptr, .key = key, .place = place, .fontSize = size};
}
/// The same with sections that have looks and links of their own. It needs a box.
constexpr Element richText(const char* key, float size, Point place, Size box) {
  return {.kind = Element::RichText,
          .file = nullptr,
          .key = key,
          .place = place,
          .box = box,
          .fontSize = size};
}
/// A painted title, from the table of titles.
constexpr Element title(const char* key, Point place) {
  return {.kind = Element::Title, .file = "fonts/font1.fnt", .key = key, .place = place};
}
constexpr Element button(int id, const char* key, Point place) {
  return {.kind = Element::Button,
          .file = "UI/Common/btn_h58S.png",
          .greyFile = "UI/Common/btn_h58SG.png",
          .key = key,
          .place = place,
          .fontSize = 30,
          .number = id};
}
/// A place for other elements.
constexpr Element group(int id, Point place) { return {.place = place, .number = id}; }

/// What a table has built, by id. The nodes belong to their parents; an id counts until `clear`.
class Elements {
 public:
  /// `parent` takes all elements that are in no other. May be called for several tables.
  void build(Node* parent, std::span<const Element> table);
  /// Removes all that was built.
  void clear();

  /// Null for an id that no table had.
  Node* operator[](int id) const;
  template <class T>
  T* get(int id) const {
    return dynamic_cast<T*>((*this)[id]);
  }
  GameButton* button(int id) const { return get<GameButton>(id); }

  void onClick(int id, std::function<void()> handler);
  /// Of a text, a title, or a button in all its states.
  void setText(int id, std::string_view text);
  void setVisible(int id, bool visible);
  void setEnabled(int id, bool enabled);

 private:
  std::map<int, RetainRef<Node>> byId_;
  std::vector<RetainRef<Node>> roots_;
};

/// One element by itself.
Node* build(const Element& element);

}  // namespace kelvara
