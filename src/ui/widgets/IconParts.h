#pragma once

#include <cstdint>
#include <string_view>

#include "engine/FontLabel.h"
#include "model/Card.h"
#include "ui/kit/Looks.h"

// What the pictures of cards and items are made of.

namespace kelvara {

constexpr const char* kHeadGroundFile = "UI/Card/img_headBg.png";
constexpr const char* kPlainBorderFile = "UI/Card/img_hedBd.png";
constexpr const char* kUnknownHeadFile = "card/Small/1000.png";
constexpr const char* kNamePlateFile = "UI/Card/img_lstNamBg.png";
constexpr const char* kStarFile = "UI/Enhance/img_stare01.png";

/// Icons in grids are placed by the upper left corner of a square of 100 points. This is its
/// middle.
constexpr Point kIconMiddle{50, -50};

/// For a text on the plate below an icon.
constexpr Size kPlateRoom{98, 38};

/// The colours of names, by rarity.
Colour inscriptionColour(int32_t rarity);
Colour runeColour(int32_t rarity);
/// For a rich text: the name in the colour of its rarity. Empty for an unknown inscription.
std::string colouredInscriptionName(int32_t id);

template <class T>
T* attach(Node* parent, T* node, Point place = {}, float scale = 1) {
  node->setPosition(place);
  node->setScale(scale);
  parent->addChild(node);
  return node;
}
/// Removes the node, if there is one, and forgets it.
template <class T>
void detach(T*& node) {
  if (node) std::exchange(node, nullptr)->removeFromParent();
}
inline Point middleOf(const Node* node) {
  return {node->contentSize().width / 2, node->contentSize().height / 2};
}

Sprite* spriteOr(std::string_view file, std::string_view fallback);
/// The frame of a small portrait.
std::string borderFile(int32_t rarity);
/// A text in the game's font, with a black shadow unless `shadowSize` is 0.
Label* iconLabel(std::string_view text, float size, Colour colour = kWhite, float shadowSize = 1);
/// Shrinks the text to fit `room`. Names are much longer in some languages than in others.
Label* fitted(Label* label, Size room);
/// A plate with a text, below an icon that is placed by its upper left corner.
void addNamePlate(Node* icon, Label* label);
/// A row of stars around `middle`, each on a whole point.
void addStarRow(Node* parent, int32_t stars, Point middle, float scale);

/// A card that nobody owns. Unlike `makeCard`, this keeps an id that has no configuration: there
/// are portraits without a card.
Card shownCard(int32_t id, int32_t level = 1, int32_t stars = 1);

}  // namespace kelvara
