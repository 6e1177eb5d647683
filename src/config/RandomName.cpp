#include "config/RandomName.h"

#include "base/Files.h"
#include "base/Random.h"
#include "base/StringEx.h"

namespace kelvara {

namespace {

/// Reads a file with one name a line, perhaps after a byte order mark.
void readNames(std::vector<std::string>& names, const char* path) {
  constexpr std::string_view kMark = "\xEF\xBB\xBF";
  if (!names.empty()) return;
  std::string text = Files::instance().read(path).value_or("");
  if (text.starts_with(kMark)) text.erase(0, kMark.size());
  names = StringEx::split(StringEx::replace_all(text, "\r", ""), "\n", true);
}

const std::string& anyOf(const std::vector<std::string>& names) {
  return names[util::random_int<size_t>(0, names.size() - 1)];
}

}  // namespace

void RandomName::load() {
  readNames(lastNames_, "config/Lastname.txt");
  readNames(firstNames_, "config/Firstmalename.txt");
}

std::string RandomName::getRandomName() const {
  if (lastNames_.empty() || firstNames_.empty()) return "";
  return anyOf(lastNames_) + anyOf(firstNames_);
}

}  // namespace kelvara
