#include "base/Settings.h"

#include <filesystem>

#include "base/Files.h"
#include "base/Json.h"
#include "base/Log.h"

namespace kelvara {

Settings::Settings(std::string path) : path_(std::move(path)) {
  std::error_code failed;
  if (!std::filesystem::exists(path_, failed)) return;
  if (read(Files().read(path_).value_or(""))) return;
  values_.clear();
  log("{} isn't a valid settings file{}", path_, setAside(path_) ? ", kept as .broken" : "");
}

/// False when `text` is not one object of flags, whole numbers and texts.
bool Settings::read(std::string_view text) {
  rapidjson::Document file;
  if (!parseJson(file, text) || !file.IsObject()) return false;
  for (const auto& [name, value] : file.GetObject()) {
    auto& own = values_[{name.GetString(), name.GetStringLength()}];
    if (value.IsBool())
      own = value.GetBool();
    else if (value.IsInt())
      own = value.GetInt();
    else if (value.IsString())
      own = std::string(value.GetString(), value.GetStringLength());
    else
      return false;
  }
  return true;
}

bool Settings::flush() {
  if (path_.empty()) return true;
  JsonWriter writer;
  writer.putObject([&] {
    for (const auto& entry : values_)
      std::visit([&](const auto& value) { writer(entry.first.c_str(), value); }, entry.second);
  });
  return saveFile(path_, writer.text());
}

}  // namespace kelvara
