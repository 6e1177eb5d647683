#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Helpers for delimited and displayed texts. Delimiters are whole texts, not sets of characters.
namespace kelvara::StringEx {

/// An empty delimiter leaves the text in one piece.
std::vector<std::string> split(std::string_view text, std::string_view delimiter,
                               bool skipEmpty = false);
std::string join(const std::vector<std::string>& pieces, std::string_view separator,
                 bool skipEmpty = false);
/// The pieces that are not empty.
std::vector<std::string> compact(std::vector<std::string> pieces);
std::string replace_all(std::string_view text, std::string_view from, std::string_view to);

/// Removes blanks and line breaks at both ends.
std::string trim(std::string_view text);
/// Short form of a large count: 99999, 100K, 10M.
std::string getCountString(int32_t count);

}  // namespace kelvara::StringEx
