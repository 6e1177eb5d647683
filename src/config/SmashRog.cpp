#include "config/SmashRog.h"

#include <algorithm>

#include "base/Lookup.h"
#include "base/Random.h"
#include "config/Tables.h"
#include "config/XmlTable.h"

namespace kelvara {

namespace {

/// The only multiple of 0 is 0.
bool isMultiple(int64_t number, int64_t of) { return of == 0 ? number == 0 : number % of == 0; }

}  // namespace

void ClimbConfig::read(const XmlElement& row) {
  row("starttime", starttime, "endtime", endtime, "desc", desc);
  reward.read(row.child("Reward"));
}

void ClimbLevel::read(const XmlElement& row) {
  row("id", id);
  LevelDifficulty::read(row);
}

void ClimbSection::read(const XmlElement& row) {
  row("start", start, "end", end, "hide", hide);
  fill(levels, row.children("Level"), "id");
}

bool Climb::read(std::string_view path) {
  clear();
  const XmlFile file(path);
  if (!readOptional(config, file.child("Event"))) return false;
  fill(levels_, file.children("Level"));
  fill(sections_, file.children("Section"));
  return true;
}

const ClimbLevel* Climb::level(int32_t id) const { return findBy(levels_, &ClimbLevel::id, id); }

const ClimbSection* Climb::sectionOf(int32_t floor) const {
  const auto section = std::ranges::find_if(sections_, [=](const ClimbSection& each) {
    return each.start <= floor && floor <= each.end;
  });
  return section == sections_.end() ? nullptr : &*section;
}

int32_t Climb::randomId(int32_t floor) const {
  const ClimbSection* section = sectionOf(floor);
  if (!section || section->levels.empty()) return 1;
  return section->levels[util::random_int<size_t>(0, section->levels.size() - 1)];
}

int32_t Climb::hide(int32_t floor) const {
  const ClimbSection* section = sectionOf(floor);
  return section ? section->hide : 0;
}

bool SmashManager::isHeadMasked(int32_t floor) {
  constexpr int64_t kCountedFrom = 2000;  // in both directions
  const int32_t period = common().SmashHideHeadLevels;
  return period != -1 && isMultiple(floor - kCountedFrom, period);
}

int32_t RogManager::getRogItemType(int32_t floor) {
  return isMultiple(floor, common().RogNewCardLevel) ? 0 : 1;
}

int32_t RogManager::getRogPlayerLevel(int32_t floor) {
  const int64_t floorsPerLevel = common().RogPlayerLevelUp;
  const int64_t extra = floorsPerLevel == 0 ? 0 : floor / floorsPerLevel;
  return static_cast<int32_t>(std::min<int64_t>(common().RogPlayerLevel + extra, 90));
}

int32_t RogManager::getRogPlayerHP(int32_t floor) {
  return tables().getRoleExp(getRogPlayerLevel(floor))->hp;
}

int32_t RogManager::getRogPlayerCost(int32_t floor) {
  return tables().getRoleExp(getRogPlayerLevel(floor))->cost;
}

}  // namespace kelvara
