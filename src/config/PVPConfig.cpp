#include "config/PVPConfig.h"

#include "config/XmlTable.h"

namespace kelvara {

void PVPConfig::read(const XmlElement& row) {
  row("name", name, "desc", desc, "tip1", tip1, "tip2", tip2, "starttime", starttime, "endtime",
      endtime);
  readIfThere(row, "ap", ap);
  reward.read(row.child("Reward"));
}

bool PVPConfigManager::load(std::string_view path) {
  return readOptional(config, XmlFile(path).child("SpecialLevel"));
}

}  // namespace kelvara
