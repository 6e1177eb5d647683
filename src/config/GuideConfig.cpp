#include "config/GuideConfig.h"

#include "base/Random.h"
#include "config/ConfigManager.h"
#include "config/XmlTable.h"

namespace kelvara {

void HelpContent::read(const XmlElement& row) {
  row("title", title);
  fill(details, row.children());
}

void HelpConfig::read(const XmlElement& row) {
  row("title", title);
  fill(contents, row.children("Desc"));
}

void Billboard::read(const XmlElement& row) {
  row("title", title);
  fill(contents, row.children("Content"));
}

void ConfigManager::loadTipsConfig(std::string_view path) {
  refill(tables_.tips, XmlFile(path).children("Tips"), "text");
}

void ConfigManager::loadHelpConfig(std::string_view path) {
  const XmlFile file(path);
  refill(tables_.help, file.children("Help"), "name", keepFirst);
  refill(tables_.helpDescriptions, file.children("HelpDesc"));
}

void ConfigManager::loadCardGuide(std::string_view path) {
  refill(tables_.cardGuide, XmlFile(path).children("Card"), "id");
}

void ConfigManager::loadInscriptionGuide(std::string_view path) {
  refill(tables_.inscriptionGuide, XmlFile(path).children("Inscription"), "id");
}

void ConfigManager::loadRuneGuide(std::string_view path) {
  refill(tables_.runeGuide, XmlFile(path).children("Rune"), "id");
}

void ConfigManager::loadSkinGuide(std::string_view path) {
  refill(tables_.skinGuide, XmlFile(path).children("Skin"), "id");
}

void ConfigManager::loadBillboardInfo(std::string_view path) {
  refill(tables_.billboards, XmlFile(path).children("Board"));
}

std::string ConfigManager::getTip() const {
  if (tables_.tips.empty()) return {};
  return tables_.tips[util::random_int<size_t>(0, tables_.tips.size() - 1)];
}

HelpConfig ConfigManager::getHelpConfig(std::string_view name) const {
  const auto entry = tables_.help.find(name);
  return entry == tables_.help.end() ? HelpConfig{} : entry->second;
}

}  // namespace kelvara
