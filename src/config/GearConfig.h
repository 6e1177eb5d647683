#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Lookup.h"
#include "base/Xml.h"

// What a card can carry: an inscription and a rune, each with the id of its skill, and a skin.

namespace kelvara {

struct InscriptionConfig {
  int32_t id = 0;
  int32_t rarity = 0;
  int32_t section = 0;  // orders inscriptions of one rarity
  int32_t price = 0;
  std::string name;

  void read(const XmlElement& row) {
    row("id", id, "rare", rarity, "section", section, "price", price);
  }
  bool operator==(const InscriptionConfig&) const = default;
};

struct RuneConfig {
  int32_t id = 0;
  int32_t rarity = 0;
  int32_t price = 0;
  std::string name;

  void read(const XmlElement& row) { row("id", id, "rare", rarity, "price", price); }
  bool operator==(const RuneConfig&) const = default;
};

/// Raises the stats of the one kind of card it is made for, and replaces its skills.
struct SkinConfig {
  int32_t id = 0;
  int32_t cardId = 0;
  int32_t attack = 0, hp = 0;
  int32_t rarity = 0;
  int32_t animationId = 0;
  std::string name;
  std::vector<int32_t> skills;

  void read(const XmlElement& row);
  bool operator==(const SkinConfig&) const = default;
};

/// The inscriptions of one rarity.
using InscriptionSkillSection = std::vector<int32_t>;

/// Skill prototypes that exclude each other on one card.
struct InscriptionConflictTypeSection {
  std::vector<int32_t> types;

  /// Adds the whole group when `type` belongs to it.
  void addConflictType(int32_t type, std::vector<int32_t>& out) const {
    if (contains(types, type)) out.insert(out.end(), types.begin(), types.end());
  }
  void read(const XmlElement& row);
  bool operator==(const InscriptionConflictTypeSection&) const = default;
};

/// The order of the catalogues: the rarest first.
bool inscriptionGuideSortFunction(const InscriptionConfig& a, const InscriptionConfig& b);
bool runeGuideSortFunction(const RuneConfig& a, const RuneConfig& b);

}  // namespace kelvara
