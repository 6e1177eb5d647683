#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace kelvara {

/// One line of our text format: a word, often followed by a name, and "key=value" pairs (see
/// formats.md).
struct FormLine {
  std::string_view word, name;
  std::vector<std::pair<std::string_view, std::string_view>> values;

  /// Null when the line has no such key.
  const std::string_view* find(std::string_view key) const;
  std::string_view text(std::string_view key, std::string_view missing = {}) const;
  /// Throws for a value that isn't a number.
  float number(std::string_view key, float missing = 0) const;
  /// Throws for one below 0 as well.
  float amount(std::string_view key, float missing = 0) const;
};

/// Takes the first line off `text` and returns it without its line feed.
std::string_view takeLine(std::string_view& text);

/// Reads `path` and calls `take` with each line, including the first, whose word must be `kind`.
/// False, with one log line that names the place, when the file is missing or of another kind, or
/// when `take` throws.
bool readForm(std::string_view path, std::string_view kind,
              const std::function<void(const FormLine&)>& take);

/// The path of a file that another file names: it lies in the same folder.
std::string besideFile(std::string_view path, std::string_view name);

}  // namespace kelvara
