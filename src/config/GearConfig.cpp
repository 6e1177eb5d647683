#include "config/GearConfig.h"

#include <algorithm>
#include <tuple>

#include "base/Lookup.h"
#include "config/ConfigManager.h"
#include "config/TextStrings.h"
#include "config/XmlTable.h"

namespace kelvara {

namespace {

/// Whether players can put the inscription on a card; the table holds others as well.
bool isObtainable(int32_t inscription) { return inscription >= 1 && inscription <= 2999; }

/// Inscriptions that a rog run never offers.
constexpr int32_t kNotForRog[] = {1145, 1146};

/// Whether a card can take another inscription or rune.
class ConflictTest {
 public:
  ConflictTest(const ConfigManager& manager, int32_t cardId, int32_t star, int32_t otherSkill)
      : manager_(manager), card_(manager.getCardConfig(cardId)) {
    if (!card_) return;
    for (int32_t skill : card_->getSkills(star)) take(skill);
    if (otherSkill > 0) take(otherSkill);
  }

  bool refuses(int32_t newSkill) const {
    const SkillConfig* skill = manager_.getSkillConfig(newSkill);
    if (!card_ || newSkill == 0 || !skill) return false;
    return (!skill->values.empty() && changesNothing(skill->prototype, skill->values[0])) ||
           contains(taken_, skill->prototype);
  }

 private:
  void take(int32_t skillId) {
    const SkillConfig* skill = manager_.getSkillConfig(skillId);
    if (!skill) return;
    taken_.push_back(skill->prototype);
    manager_.addConflictType(skill->prototype, taken_);
  }

  /// True for a skill that would leave the card as it is, or let it act without any wait.
  bool changesNothing(int32_t prototype, int32_t value) const {
    switch (prototype) {
      case 500:  // treated as being of another country
      case 503:  // changes the country
        return card_->country == value;
      case 501:  // treated as being of the other sex
      case 504:  // changes the sex
        return value == (card_->female ? 1 : 0);
      case 505:  // changes the wait
        return card_->wait + value <= 0;
      default:
        return false;
    }
  }

  const ConfigManager& manager_;
  const CardConfig* card_;
  std::vector<int32_t> taken_;  // prototypes
};

/// Inscriptions and runes are named after their skills.
void nameBySkills(auto& table, const ConfigManager& manager) {
  for (auto& [id, gear] : table) {
    if (id == 0)
      gear.name = TextStrings::getString("INSCRIPTION_RANDOM_NAME");
    else if (const SkillConfig* skill = manager.getSkillConfig(id))
      gear.name = skill->name;
  }
}

}  // namespace

void SkinConfig::read(const XmlElement& row) {
  row("id", id, "cardid", cardId, "attack", attack, "hp", hp, "name", name, "rare", rarity, "ani",
      animationId);
  fill(skills, row.children("Skill"), "ID");
  std::erase(skills, 0);
}

void InscriptionConflictTypeSection::read(const XmlElement& row) {
  fill(types, row.children("Skill"), "id");
}

bool inscriptionGuideSortFunction(const InscriptionConfig& a, const InscriptionConfig& b) {
  return std::tie(b.rarity, a.section, b.id) < std::tie(a.rarity, b.section, a.id);
}

bool runeGuideSortFunction(const RuneConfig& a, const RuneConfig& b) {
  return std::tie(b.rarity, b.id) < std::tie(a.rarity, a.id);
}

void ConfigManager::loadInscriptionConfig(std::string_view path) {
  const XmlFile file(path);
  const XmlElement::Children rows = file.child("InscriptionList").children("Inscription");
  refill(tables_.inscriptions, rows, "id", keepFirst);
  nameBySkills(tables_.inscriptions, *this);
  refill(tables_.inscriptionsByRarity, rows, "rare", append,
         [](auto& ids, const XmlElement& row) { ids.push_back(row.number("id")); });
  refill(tables_.conflicts, file.child("ConflictSkills").children("ConflictArray"));
  buildRogInscriptions();
}

void ConfigManager::loadRuneConfig(std::string_view path) {
  refill(tables_.runes, XmlFile(path).child("RuneList").children("Rune"), "id", keepFirst);
  nameBySkills(tables_.runes, *this);
}

void ConfigManager::loadSkinConfig(std::string_view path) {
  refill(tables_.skins, XmlFile(path).child("SkinList").children("Skin"), "id", keepFirst);
}

const InscriptionConfig* ConfigManager::getInscriptionConfig(int32_t id) const {
  return findIn(tables_.inscriptions, id);
}

const InscriptionSkillSection* ConfigManager::getInscriptionSkillSection(int32_t rarity) const {
  return findIn(tables_.inscriptionsByRarity, rarity);
}

const RuneConfig* ConfigManager::getRuneConfig(int32_t id) const {
  return findIn(tables_.runes, id);
}

const SkinConfig* ConfigManager::getSkinConfig(int32_t id) const {
  return findIn(tables_.skins, id);
}

void ConfigManager::addConflictType(int32_t type, std::vector<int32_t>& out) const {
  for (const auto& group : tables_.conflicts) group.addConflictType(type, out);
}

bool ConfigManager::getBlessConflict(int32_t cardId, int32_t star, int32_t otherSkill,
                                     int32_t newSkill) const {
  return ConflictTest(*this, cardId, star, otherSkill).refuses(newSkill);
}

bool ConfigManager::getEnchantConflict(int32_t cardId, int32_t star, int32_t otherSkill,
                                       int32_t newSkill) const {
  return getBlessConflict(cardId, star, otherSkill, newSkill);
}

bool ConfigManager::getBlessConflictList(int32_t cardId, int32_t star, int32_t otherSkill,
                                         std::vector<int32_t>& out) const {
  const ConflictTest test(*this, cardId, star, otherSkill);
  std::vector<InscriptionConfig> conflicts;
  for (const auto& [id, inscription] : tables_.inscriptions)
    if (isObtainable(id) && test.refuses(id)) conflicts.push_back(inscription);
  std::sort(conflicts.begin(), conflicts.end(), inscriptionGuideSortFunction);

  out.clear();
  for (const InscriptionConfig& inscription : conflicts) out.push_back(inscription.id);
  return true;
}

void ConfigManager::buildRogInscriptions() {
  auto& pools = tables_.rogInscriptions;
  pools = {{0, {}}, {1, {}}, {2, {}}, {3, {}}, {4, {}}};
  for (const auto& [id, inscription] : tables_.inscriptions) {
    if (!isObtainable(id) || contains(kNotForRog, id)) continue;
    // Pool 0 holds only rarity 4, pool 1 only rarity 5, and each further one adds the next rarity.
    if (inscription.rarity == 4) pools[0].push_back(id);
    if (inscription.rarity >= 5)
      for (int32_t pool = inscription.rarity - 4; pool <= 4; ++pool) pools[pool].push_back(id);
  }
}

}  // namespace kelvara
