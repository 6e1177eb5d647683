#include "base/Settings.h"

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <filesystem>
#include <fstream>
#include <iterator>

#include "base/Files.h"
#include "base/Log.h"

namespace kelvara {

namespace {

/// The value under `key` when it is there and of type T.
template <class T, class Values>
const T* find(const Values& values, std::string_view key) {
  const auto entry = values.find(key);
  return entry == values.end() ? nullptr : std::get_if<T>(&entry->second);
}

/// False when `text` is not one object of flags, whole numbers and texts.
template <class Values>
bool readSettings(const std::string& text, Values& values) {
  rapidjson::Document file;
  file.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
  if (file.HasParseError() || !file.IsObject()) return false;
  for (const auto& [name, value] : file.GetObject()) {
    auto& stored = values[{name.GetString(), name.GetStringLength()}];
    if (value.IsBool())
      stored = value.GetBool();
    else if (value.IsInt())
      stored = value.GetInt();
    else if (value.IsString())
      stored = std::string(value.GetString(), value.GetStringLength());
    else
      return false;
  }
  return true;
}

}  // namespace

Settings::Settings(std::string path) : path_(std::move(path)) {
  std::error_code failed;
  if (!std::filesystem::exists(path_, failed)) return;
  std::ifstream file(path_, std::ios::binary);
  const std::string text(std::istreambuf_iterator<char>(file), {});
  if (readSettings(text, values_)) return;
  values_.clear();
  std::filesystem::rename(path_, path_ + ".broken", failed);
  log("{} is no settings file{}", path_, failed ? "" : ", kept as .broken");
}

bool Settings::getBool(std::string_view key, bool missing) const {
  const auto* value = find<bool>(values_, key);
  return value ? *value : missing;
}

int32_t Settings::getInt(std::string_view key, int32_t missing) const {
  const auto* value = find<int32_t>(values_, key);
  return value ? *value : missing;
}

std::string Settings::getText(std::string_view key, std::string_view missing) const {
  const auto* value = find<std::string>(values_, key);
  return value ? *value : std::string(missing);
}

void Settings::set(std::string_view key, bool value) { put(key, value); }
void Settings::set(std::string_view key, int32_t value) { put(key, value); }
void Settings::set(std::string_view key, std::string value) { put(key, std::move(value)); }

void Settings::put(std::string_view key, Value value) {
  values_.insert_or_assign(std::string(key), std::move(value));
}

void Settings::remove(std::string_view key) {
  if (const auto entry = values_.find(key); entry != values_.end()) values_.erase(entry);
}

bool Settings::flush() {
  if (path_.empty()) return true;
  rapidjson::StringBuffer text;
  rapidjson::Writer writer(text);
  const auto write = [&](const auto& value) {
    if constexpr (std::is_same_v<decltype(value), const bool&>)
      writer.Bool(value);
    else if constexpr (std::is_same_v<decltype(value), const int32_t&>)
      writer.Int(value);
    else
      writer.String(value.data(), value.size());
  };
  writer.StartObject();
  for (const auto& [key, value] : values_) {
    writer.Key(key.data(), key.size());
    std::visit(write, value);
  }
  writer.EndObject();
  return saveFile(path_, {text.GetString(), text.GetSize()});
}

}  // namespace kelvara
