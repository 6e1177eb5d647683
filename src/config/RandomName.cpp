#include "config/RandomName.h"

#include "base/Files.h"
#include "base/Random.h"
#include "base/StringEx.h"

namespace kelvara {

namespace {

/// Reads a file with one name a line, after a byte order mark.
void readNames(std::vector<std::string>& names, const char* path) {
  constexpr size_t kMark = 3;
  if (!names.empty()) return;
  const std::string text = Files::instance().read(path).value_or("");
  if (text.size() > kMark) names = StringEx::split(text.substr(kMark), "\n", true);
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
