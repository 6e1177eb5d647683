#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "base/Service.h"

namespace kelvara {

/// A flag, a whole number or a text: its key, and its value until it is first set.
template <class T>
struct Setting {
  std::string_view key;
  std::conditional_t<std::is_same_v<T, std::string>, std::string_view, T> missing{};
};

/// All stored settings but those in the user file, "User.Config".
namespace stored {
constexpr int32_t kUnset = -1;

/// The privacy agreement was accepted and the host has answered the request for permissions.
constexpr Setting<bool> kRequestPermission{"RequestPermission", false};
constexpr Setting<int32_t> kGameSpeed{"speed", 100};      // per cent
constexpr Setting<int32_t> kBattleSpeed{"speed_new", 1};  // a step from 1 on; less is treated as 1
constexpr Setting<bool> kAutoBattle{"auto", false};
constexpr Setting<bool> kSkipAnimations{"anim", false};  // of enchanting, blessing, the slot shop
constexpr Setting<std::string> kTipTime{"tip_time"};     // of the newest notice shown
constexpr Setting<std::string> kReplay{"replay"};        // the last battle, as JSON
constexpr Setting<int32_t> kReplayType{"replay_type", 0};
constexpr Setting<std::string> kReplayBoss{"replay_boss"};  // its `BossFight`, as JSON
constexpr Setting<int32_t> kLanguage{"language", kUnset};
constexpr Setting<int32_t> kRegion{"country", kUnset};
constexpr Setting<int32_t> kLastBattleType{"LastBattleType", 0};
constexpr Setting<int32_t> kAppCommentState{"AppCommentState", 0};  // 1: saw the review page
constexpr Setting<int32_t> kDialogProcess{"DialogProcess", 0};      // the last dialogue shown
constexpr Setting<std::string> kPlayer{"player"};  // whose dialogues, rewards and replay are stored
}  // namespace stored

/// Small values that outlive a run. Without a file they last as long as the process.
class Settings : public Service<Settings> {
 public:
  Settings() = default;
  /// Reads `path`, to which `flush` then writes. A file that isn't a settings file is logged, kept
  /// as `path` + ".broken" and replaced by the next flush.
  explicit Settings(std::string path);
  virtual ~Settings() = default;

  template <class T>
  void set(const Setting<T>& setting, std::type_identity_t<T> value) {
    values_.insert_or_assign(std::string(setting.key), std::move(value));
  }
  /// Writes the file now; false when it could not be written.
  virtual bool flush();

  /// A stored value of another type is treated as missing.
  template <class T>
  T get(const Setting<T>& setting) const {
    const auto entry = values_.find(setting.key);
    const T* value = entry == values_.end() ? nullptr : std::get_if<T>(&entry->second);
    return value ? *value : T(setting.missing);
  }

 private:
  bool read(std::string_view text);

  std::string path_;
  std::map<std::string, std::variant<bool, int32_t, std::string>, std::less<>> values_;
};

}  // namespace kelvara
