#pragma once

#include <memory>
#include <string_view>

#include "base/Xml.h"

namespace kelvara {

/// Reads what the server sells or gives away. Its files are the sample's, also beside the tables of
/// another game: a card of that game takes the place of whatever its tables lack.
std::unique_ptr<tinyxml2::XMLDocument> loadServerFile(std::string_view path);

}  // namespace kelvara
