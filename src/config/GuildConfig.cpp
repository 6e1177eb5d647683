#include "config/GuildConfig.h"

#include "base/Lookup.h"
#include "config/XmlTable.h"

namespace kelvara {

void GuildWelfare::read(const XmlElement& row) {
  row("id", id, "unlock", unlock, "icon", icon, "name", name);
  fill(levels, row.children("Level"), "level", replaceWithLast);
}

const GuildWelfareLevel* GuildWelfare::getWelfareLevelFromLevel(int32_t level) const {
  return findIn(levels, level);
}

const GuildWelfareLevel* GuildWelfare::getWelfareLevelFromExp(int32_t exp) const {
  for (auto number = static_cast<int32_t>(levels.size()); number > 0; --number) {
    const GuildWelfareLevel* level = getWelfareLevelFromLevel(number);
    if (!level || level->exp <= exp) return level;
  }
  return nullptr;
}

bool GuildWelfare::isMaxLevel(int32_t exp) const {
  const GuildWelfareLevel* top = getWelfareLevelFromLevel(static_cast<int32_t>(levels.size()));
  return top && top->exp <= exp;
}

void GuildConfig::load(std::string_view path) {
  *this = {};
  const XmlFile file(path);
  file("CreateCost", createCost_, "ApplyDay1", applyDay1_, "ApplyDay2", applyDay2_);
  fill(welfares_, file.children("Contribute"), "id", replaceWithLast);
}

const GuildWelfare* GuildConfig::getGuildWelfare(int32_t id) const { return findIn(welfares_, id); }

}  // namespace kelvara
