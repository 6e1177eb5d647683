#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

#include "base/Files.h"

namespace kelvara::util {

/// The value in a JSON file. Throws nlohmann::json::parse_error when the file is missing or broken.
inline nlohmann::json load_json(std::string_view path) {
  return nlohmann::json::parse(Files::instance().read(path).value_or(""));
}

}  // namespace kelvara::util
