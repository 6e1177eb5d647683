#include "model/Card.h"

#include <algorithm>

#include "base/Truncate.h"
#include "config/Tables.h"

namespace kelvara {
namespace {

/// The effect of a rune that changes the card itself; false for a rune of another prototype.
class RuneEffect {
 public:
  enum Prototype : int32_t { Country = 503, Sex = 504, Wait = 505, Strength = 506 };

  RuneEffect(int32_t rune, Prototype prototype) {
    if (rune <= 0) return;
    skill_ = tables().getSkillConfig(rune);
    if (skill_ && skill_->prototype != prototype) skill_ = nullptr;
  }
  explicit operator bool() const { return skill_; }
  int32_t operator[](size_t i) const { return i < skill_->values.size() ? skill_->values[i] : 0; }

 private:
  const SkillConfig* skill_ = nullptr;
};

/// Attack and HP grow alike; `change` is the index of the rune's value that applies.
int32_t grown(const Card& card, float base, float perLevel, int32_t SkinConfig::* ofSkin,
              size_t change) {
  int32_t sum = trunc32(base) + trunc32(perLevel) * (card.level - 1);
  if (card.skin > 0)
    if (const SkinConfig* skin = tables().getSkinConfig(card.skin))
      sum += std::max(skin->*ofSkin, 0);
  if (const RuneEffect rune{card.rune, RuneEffect::Strength}) {
    const bool inPercent = rune[0] != 0;
    sum = inPercent ? sum * (rune[change] + 100) / 100 : sum + rune[change];
    return std::max(sum, 0);
  }
  return sum;
}

}  // namespace

const CardConfig* configOf(const Card& card) { return tables().getCardConfig(card.id); }

Card makeCard(int32_t id, int32_t level, int32_t stars, int32_t inscription, int32_t rune,
              int32_t skin) {
  Card card;
  card.makeInfo(id, level, stars, inscription, rune, skin);
  return card;
}

bool Card::makeInfo(int32_t newId, int32_t newLevel, int32_t newStars, int32_t newInscription,
                    int32_t newRune, int32_t newSkin) {
  const CardConfig* config = tables().getCardConfig(newId);
  if (!config) return false;
  id = newId;
  level = newLevel;
  stars = std::min(newStars, config->maxStar);
  inscription = newInscription;
  rune = newRune;
  skin = newSkin;
  updateInfo();
  return true;
}

void Card::updateInfo() {
  if (!configOf(*this)) return;
  attack = static_cast<float>(getAttackBase());
  hp = static_cast<float>(getHPBase());
}

int32_t Card::getAttackBase() const {
  const CardConfig* config = configOf(*this);
  return config ? grown(*this, config->attack, config->attackPerLevel, &SkinConfig::attack, 1) : 0;
}

int32_t Card::getHPBase() const {
  const CardConfig* config = configOf(*this);
  return config ? grown(*this, config->hp, config->hpPerLevel, &SkinConfig::hp, 2) : 0;
}

int32_t Card::getCost() const {
  const CardConfig* config = configOf(*this);
  int32_t cost = config ? config->cost : 0;
  if (inscription > 0) cost += common().getInscriptionCostAdd(inscription);
  if (rune > 0) cost += common().getRuneCostAdd(rune);
  return cost;
}

int32_t Card::getCountry() const {
  const CardConfig* config = configOf(*this);
  if (!config) return -1;
  const RuneEffect change{rune, RuneEffect::Country};
  return change ? change[0] : config->country;
}

bool Card::isFemale() const {
  const CardConfig* config = configOf(*this);
  if (!config) return true;
  const RuneEffect change{rune, RuneEffect::Sex};
  return change ? change[0] != 0 : config->female;
}

int32_t Card::getSpeed() const {
  const CardConfig* config = configOf(*this);
  if (!config) return -1;
  const RuneEffect change{rune, RuneEffect::Wait};
  return change ? std::max(config->wait + change[0], 1) : config->wait;
}

std::vector<int32_t> Card::getSkills() const {
  std::vector<int32_t> skills;
  if (skin > 0) {
    const SkinConfig* worn = tables().getSkinConfig(skin);
    if (!worn) return {};
    skills = worn->skills;
  } else {
    const CardConfig* config = configOf(*this);
    if (!config) return {};
    skills = config->getSkills(stars);
  }
  if (inscription > 0) skills.push_back(inscription);
  if (rune > 0) skills.push_back(rune);
  return skills;
}

}  // namespace kelvara
