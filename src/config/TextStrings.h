#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "base/Service.h"

namespace kelvara {

/// Every text that the player reads, by key, in the language of the settings. Texts may hold
/// placeholders for values: fill them with the functions of base/Format.h.
class TextStrings : public Service<TextStrings> {
 public:
  /// To be called again after a change of the language.
  static void init();

  /// Empty for an unknown key.
  static std::string getString(std::string_view key);
  static std::string getTitle(std::string_view key);
  /// Translates a name from the tables, or returns it as it is.
  static std::string getName(std::string_view name);
  static const char* getFontName();

  bool operator==(const TextStrings&) const = default;

 private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  using Texts = std::unordered_map<std::string, std::string, Hash, std::equal_to<>>;

  static std::string find(const Texts& texts, std::string_view key, std::string_view missing);

  Texts texts_, titles_, names_;
};

}  // namespace kelvara
