#include "config/ConfigManager.h"

namespace kelvara {

ConfigManager::ConfigManager(ConfigTables tables) : tables_(std::move(tables)) { indexCards(); }

void ConfigManager::indexCards() {
  cardPlaces_.clear();
  for (size_t i = 0; i < tables_.cards.size(); ++i) cardPlaces_.try_emplace(tables_.cards[i].id, i);
}

}  // namespace kelvara
