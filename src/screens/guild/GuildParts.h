#pragma once

#include <string>

#include "ui/kit/Element.h"

// What the pages of the guild screens share.

namespace kelvara {

constexpr Size kGuildRowSize{604, 143};
constexpr Element kGuildRow =
    picture("UI/ActivityMenu/img_paper604X134.png", {0, 143}).anchor({0, 1});

/// A page full of such rows.
constexpr Element guildRows(int id) { return tableView(id, {16, 138}, {604, 612}); }

/// The place of a head or a flag in such a row.
constexpr Element guildRowHead(int id) { return group(id, {90, 69}); }

/// A line of text, placed by its top left corner.
constexpr Element guildLine(const char* key, float size, Point place, Size box) {
  return text(key, size, place).anchor({0, 1}).wrap(box);
}
/// A line of text that is filled later.
constexpr Element guildValue(int id, float size, Point place, Size box) {
  return guildLine("", size, place, box).id(id);
}

constexpr Element guildPageButton(int id, const char* key, Point place) {
  return button(id, key, place).look("UI/Common/btn_h41L.png").size({127, 41}).textSize(22);
}
constexpr Element guildActionButton(int id, const char* key, Point place) {
  return guildPageButton(id, key, place)
      .look("UI/Common/btn_h41SL.png", "UI/Common/btn_h41SLG.png");
}
constexpr Element guildBlueButton(int id, const char* key, Point place) {
  return button(id, key, place)
      .look("UI/Common/btn_h57L_blue.png", "UI/Common/btn_h57LG.png")
      .size({150, 57})
      .textSize(28);
}

/// The plate on which a guild's name is typed; the middle of the box lies at `x` on it.
constexpr auto guildNameInput(int id, Point place, float x) {
  return picture("UI/Common/input_bg.png", place)
      .anchor({0, 1})
      .holding(editBox(id, "UI/Common/input_blank.png", {x, 20}, {260, 30})
                   .colour(kBrown)
                   .maxLength(18));
}

/// A member's portrait or a guild's flag.
Node* guildHead(int32_t cardId);
std::string guildLevelText(int32_t level);

/// Fetches today's state of the guild instance; `show` runs if the page is still on stage by then.
void fetchGuildInstance(Node* page, std::function<void()> show);

// The result code that refuses what was typed, or 0.
int guildNameError(const std::string& name);
int guildTextError(const std::string& text, int mostCharacters);

}  // namespace kelvara
