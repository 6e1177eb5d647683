#pragma once

#include "model/GearRules.h"
#include "screens/cards/PickerLayer.h"
#include "ui/kit/Looks.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {

/// How inscriptions and runes differ on the screen.
struct GearKind {
  const GearRules& rules;
  /// Returns null for an id that the tables lack.
  ItemSprite* (*icon)(int32_t id, int32_t count, int labelStyle);
  Colour (*colour)(int32_t rarity);
  std::string (*unknownName)();
  const char* randomDescriptionKey;
  PickerKind picker;
  bool listBounces;
};

extern const GearKind kInscriptions, kRunes;

/// The name on a plate, in the colour of its rarity. The anchor is that of the plate.
Node* gearNamePlate(const GearKind& kind, int32_t id, Point anchor);

}  // namespace kelvara
