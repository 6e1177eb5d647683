#include "engine/Form.h"

#include <charconv>
#include <cmath>
#include <stdexcept>
#include <string>

#include "base/Files.h"
#include "base/Log.h"

namespace kelvara {

namespace {

constexpr std::string_view kSpaces = " \t\r";

std::string_view takeWord(std::string_view& text) {
  text.remove_prefix(std::min(text.find_first_not_of(kSpaces), text.size()));
  const std::string_view word = text.substr(0, text.find_first_of(kSpaces));
  text.remove_prefix(word.size());
  return word;
}

FormLine splitLine(std::string_view text) {
  FormLine line;
  line.word = takeWord(text);
  for (std::string_view part; !(part = takeWord(text)).empty();) {
    const size_t equals = part.find('=');
    if (equals != part.npos)
      line.values.emplace_back(part.substr(0, equals), part.substr(equals + 1));
    else if (line.name.empty() && line.values.empty())
      line.name = part;
    else
      throw std::runtime_error(fmt::format("\"{}\" has no value", part));
  }
  return line;
}

}  // namespace

const std::string_view* FormLine::find(std::string_view key) const {
  for (const auto& [own, value] : values)
    if (own == key) return &value;
  return nullptr;
}

std::string_view FormLine::text(std::string_view key, std::string_view missing) const {
  const std::string_view* value = find(key);
  return value ? *value : missing;
}

float FormLine::number(std::string_view key, float missing) const {
  const std::string_view* value = find(key);
  if (!value) return missing;
  float number = 0;
  const auto [end, error] = std::from_chars(value->data(), value->data() + value->size(), number);
  if (error != std::errc() || end != value->data() + value->size() || !std::isfinite(number) ||
      std::abs(number) > 1e6f)
    throw std::runtime_error(fmt::format("{}={} is no number", key, *value));
  return number;
}

bool readForm(std::string_view path, std::string_view kind,
              const std::function<void(const FormLine&)>& take) {
  const auto content = Files::instance().read(path);
  if (!content) {
    log("{}: no such file", path);
    return false;
  }
  int number = 0;
  bool known = false;
  try {
    for (std::string_view rest = *content; !rest.empty();) {
      ++number;
      const std::string_view whole = rest.substr(0, rest.find('\n'));
      rest.remove_prefix(std::min(whole.size() + 1, rest.size()));
      const FormLine line = splitLine(whole.substr(0, whole.find('#')));
      if (line.word.empty()) continue;
      if (!known && line.word != kind) break;
      known = true;
      take(line);
    }
    if (!known) throw std::runtime_error(fmt::format("this is no {} file", kind));
  } catch (const std::exception& error) {
    log("{}, line {}: {}", path, number, error.what());
    return false;
  }
  return true;
}

std::string besideFile(std::string_view path, std::string_view name) {
  return std::string(path.substr(0, path.rfind('/') + 1)).append(name);
}

}  // namespace kelvara
