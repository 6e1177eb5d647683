#include "config/ConfigManager.h"

#include "base/Log.h"

namespace kelvara {

ConfigManager::ConfigManager(ConfigTables tables) : tables_(std::move(tables)) { indexCards(); }

void ConfigManager::indexCards() {
  cardPlaces_.clear();
  for (size_t i = 0; i < tables_.cards.size(); ++i)
    if (const int32_t id = tables_.cards[i].id; !cardPlaces_.try_emplace(id, i).second)
      log("There are two cards ID=\"{}\"", id);
}

}  // namespace kelvara
