#pragma once

#include <string>
#include <string_view>

/// Where patched files are stored: a folder for each region and main version. They take precedence
/// over the files that the game was shipped with.
namespace kelvara::FilePath {

/// Empty for a name that would leave the folder.
std::string getResourcePath(std::string_view name);
/// False when nothing was written; an older file then stays.
bool saveResourceFile(std::string_view name, std::string_view bytes);

}  // namespace kelvara::FilePath
