#include "config/WordFilter.h"

#include "base/Log.h"
#include "config/LoadJson.h"

namespace kelvara {

void WordFilter::load(std::string_view path) {
  cleanUp();
  try {
    words_ = util::load_json(path).get<std::vector<std::string>>();
    std::erase(words_, "");
  } catch (const nlohmann::json::exception& error) {
    log("{} holds no list of words: {}", path, error.what());
  }
}

bool WordFilter::filterWord(std::string& text) const {
  const std::string written = text;  // words may overlap
  bool found = false;
  for (const std::string& word : words_) {
    for (size_t at = 0; (at = written.find(word, at)) != std::string::npos; at += word.size()) {
      text.replace(at, word.size(), word.size(), '*');
      found = true;
    }
  }
  return found;
}

}  // namespace kelvara
