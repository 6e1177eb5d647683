#include "config/TextStrings.h"

#include "base/Log.h"
#include "base/Surroundings.h"
#include "config/XmlTable.h"

namespace kelvara {

void TextStrings::init() {
  const auto load = [](Texts& texts, const char* path, const char* element, const char* key,
                       const char* value) {
    refill(texts, XmlFile(path).children(element), key, keepFirst,
           [=](std::string& text, const XmlElement& row) { row(value, text); });
  };
  TextStrings& all = instance();
  load(all.texts_, "fonts/TextStrings.xml", "strings", "key", "string");
  load(all.titles_, "fonts/titlestrings.xml", "string", "key", "value");
  load(all.names_, "fonts/namestrings.xml", "string", "s", "t");

  if (Surroundings::instance().language() == 0) return;
  const XmlFile translation("fonts/TextStringsT.xml");
  for (const XmlElement& row : translation.children("strings")) {
    const auto text = all.texts_.find(row.text("key"));
    if (text != all.texts_.end()) row("string", text->second);
  }
}

std::string TextStrings::getString(std::string_view key) {
  if (!key.empty() && !instance().texts_.contains(key)) log("{}: no such text", key);
  return find(instance().texts_, key, "");
}
std::string TextStrings::getTitle(std::string_view key) {
  if (!key.empty() && !instance().titles_.contains(key)) log("{}: no such title", key);
  return find(instance().titles_, key, "");
}
std::string TextStrings::getName(std::string_view name) {
  return find(instance().names_, name, name);
}

std::string TextStrings::find(const Texts& texts, std::string_view key, std::string_view missing) {
  const auto text = texts.find(key);
  return text == texts.end() ? std::string(missing) : text->second;
}

const char* TextStrings::getFontName() {
  return Surroundings::instance().language() == 1 ? "fonts/VrkFontT.ttf" : "fonts/VrkFont.ttf";
}

}  // namespace kelvara
