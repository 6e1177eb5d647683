#pragma once

#include <memory>
#include <string_view>

#include "base/Xml.h"

namespace kelvara {

/// Reads what the server sells or gives away. The files are the sample's, even with the tables of
/// another game: whatever those lack is replaced with one of their cards.
std::unique_ptr<tinyxml2::XMLDocument> loadServerFile(std::string_view path);

}  // namespace kelvara
