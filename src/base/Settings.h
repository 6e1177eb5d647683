#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "base/Service.h"

namespace kelvara {

/// Small values that outlive a run, by key; a reader names the answer for a missing key.
/// Without a file they last as long as the process.
class Settings : public Service<Settings> {
 public:
  Settings() = default;
  /// Reads `path` at once and keeps to it; a file that is no settings file is logged, kept as
  /// `path` + ".broken" and replaced by the next flush.
  explicit Settings(std::string path);
  virtual ~Settings() = default;

  bool getBool(std::string_view key, bool missing = false) const;
  int32_t getInt(std::string_view key, int32_t missing = 0) const;
  std::string getText(std::string_view key, std::string_view missing = "") const;
  void set(std::string_view key, bool value);
  void set(std::string_view key, int32_t value);
  void set(std::string_view key, std::string value);
  void set(std::string_view key, const char* value) { set(key, std::string(value)); }
  void remove(std::string_view key);

  /// Writes the file now; false when it could not be written.
  virtual bool flush();

 private:
  using Value = std::variant<bool, int32_t, std::string>;
  void put(std::string_view key, Value value);

  std::string path_;
  std::map<std::string, Value, std::less<>> values_;
};

}  // namespace kelvara
