#include "base/StringEx.h"

#include <fmt/ranges.h>

namespace kelvara::StringEx {

std::vector<std::string> split(std::string_view text, std::string_view delimiter, bool skipEmpty) {
  std::vector<std::string> pieces;
  for (;;) {
    const size_t end = delimiter.empty() ? text.npos : text.find(delimiter);
    const std::string_view piece = text.substr(0, end);
    if (!skipEmpty || !piece.empty()) pieces.emplace_back(piece);
    if (end == text.npos) return pieces;
    text.remove_prefix(end + delimiter.size());
  }
}

std::string join(const std::vector<std::string>& pieces, std::string_view separator,
                 bool skipEmpty) {
  return fmt::format("{}", fmt::join(skipEmpty ? compact(pieces) : pieces, separator));
}

std::vector<std::string> compact(std::vector<std::string> pieces) {
  std::erase(pieces, "");
  return pieces;
}

std::string replace_all(std::string_view text, std::string_view from, std::string_view to) {
  return join(split(text, from), to);
}

std::string trim(std::string_view text) {
  constexpr std::string_view kBlanks = "\r\n\t ";
  const size_t start = text.find_first_not_of(kBlanks);
  if (start == text.npos) return {};
  return std::string(text.substr(start, text.find_last_not_of(kBlanks) - start + 1));
}

std::string getCountString(int32_t count) {
  if (count < 100'000) return std::to_string(count);
  if (count < 10'000'000) return fmt::format("{}K", count / 1000);
  return fmt::format("{}M", count / 1'000'000);
}

}  // namespace kelvara::StringEx
