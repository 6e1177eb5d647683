#include "engine/Form.h"

#include <cmath>
#include <stdexcept>
#include <string>

#include "base/Decimal.h"
#include "base/Files.h"
#include "base/Log.h"

namespace kelvara {

namespace {

constexpr std::string_view kSpaces = " \t\r";

/// Empty at the end of the line and at a comment. Spaces between quotes belong to the word.
std::string_view takeWord(std::string_view& text) {
  text.remove_prefix(std::min(text.find_first_not_of(kSpaces), text.size()));
  if (text.starts_with('#')) return {};
  size_t end = text.find_first_of(kSpaces);
  if (const size_t quote = text.substr(0, end).find('"'); quote != text.npos)
    end = text.find_first_of(kSpaces, text.find('"', quote + 1));
  const std::string_view word = text.substr(0, end);
  text.remove_prefix(word.size());
  return word;
}

std::string_view unquoted(std::string_view text) {
  const bool quoted = text.size() >= 2 && text.starts_with('"') && text.ends_with('"');
  return quoted ? text.substr(1, text.size() - 2) : text;
}

FormLine splitLine(std::string_view text) {
  FormLine line;
  line.word = takeWord(text);
  for (std::string_view part; !(part = takeWord(text)).empty();) {
    const size_t equals = part.find('=');
    if (equals != part.npos)
      line.values.emplace_back(part.substr(0, equals), unquoted(part.substr(equals + 1)));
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
  const std::string text(*value);
  char* end;
  const double number = readDecimal(text.c_str(), &end);
  if (text.empty() || end != text.c_str() + text.size() || !std::isfinite(number) ||
      std::abs(number) > 1e6)
    throw std::runtime_error(fmt::format("{}={} isn't a valid number", key, *value));
  return static_cast<float>(number);
}

float FormLine::amount(std::string_view key, float missing) const {
  const float value = number(key, missing);
  if (value < 0) throw std::runtime_error(fmt::format("{}={} is below 0", key, value));
  return value;
}

std::string_view takeLine(std::string_view& text) {
  const std::string_view line = text.substr(0, text.find('\n'));
  text.remove_prefix(std::min(line.size() + 1, text.size()));
  return line;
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
      const std::string_view text = takeLine(rest);
      std::string_view unread = text;
      const std::string_view word = takeWord(unread);
      if (word.empty()) continue;
      if (!known && word != kind) break;
      known = true;
      take(splitLine(text));
    }
    if (!known) throw std::runtime_error(fmt::format("the file does not begin with \"{}\"", kind));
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
