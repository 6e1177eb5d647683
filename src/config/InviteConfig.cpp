#include "config/InviteConfig.h"

#include "config/XmlTable.h"

namespace kelvara {

void InviteReward::read(const XmlElement& row) {
  row("Index", Index, "PlayerNumber", PlayerNumber, "Desc", Desc);
  load(row);
}

void InvitePlayerLevel::read(const XmlElement& row) {
  row("id", id, "Title", Title);
  fill(rewards, row.children("Reward"), "Index", replaceWithLast);
}

void InviteConfig::load(std::string_view path) {
  refill(levels, XmlFile(path).children("PlayerLevel"), "id", replaceWithLast);
}

}  // namespace kelvara
