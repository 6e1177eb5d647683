#include "tests/game/Agreement.h"

#include <fmt/format.h>

#include <map>

#include "base/Clock.h"
#include "config/Tables.h"
#include "model/RoleChanges.h"

namespace kelvara {

namespace {

/// All values of a record, by their paths.
using Values = std::map<std::string, std::string>;

template <class T>
void list(const T& value, const std::string& way, Values& values);

struct FieldLister {
  [[maybe_unused]] static constexpr bool isReading = false;
  bool operator()(const auto&... fields) {
    (list(fields, fmt::format("{}.{}", way, place++), values), ...);
    return true;
  }
  std::string way;
  Values& values;
  int place = 0;
};

template <class T>
void list(const T& value, const std::string& way, Values& values) {
  if constexpr (std::is_scalar_v<T> || std::is_same_v<T, std::string>) {
    values[way] = testing::PrintToString(value);
  } else if constexpr (std::is_same_v<T, DateTime>) {
    list(value.getTime_t(), way, values);
  } else if constexpr (requires { typename T::mapped_type; }) {
    for (const auto& [key, item] : value) list(item, fmt::format("{}[{}]", way, key), values);
  } else if constexpr (requires { value.begin(); }) {
    for (int i = 0; const auto& item : value) list(item, fmt::format("{}[{}]", way, i++), values);
  } else {
    const std::string type = testing::internal::GetTypeName<T>();
    FieldLister lister{way + " " + type.substr(type.rfind(':') + 1), values};
    if constexpr (isListless<T>)
      eachMember(value, lister);
    else
      T::fields(value, lister);
  }
}

/// The role without what each side may change by itself.
Role comparable(Role role) {
  RoleBase& base = role.base;
  const DateTime now(Clock::instance().seconds());  // the client's may be a second behind
  regenerateAP(base, now);
  regeneratePP(base, now);
  // While an energy is full, its time isn't used, and may differ: each side sets it when it first
  // finds the energy full.
  const VipConfig vip = tables().getVipConfig(base.vipLevel);
  if (base.ap >= vip.apMax) base.apTime = {};
  if (base.pp >= vip.ppMax) base.ppTime = {};
  // Only the client keeps a blank record of an arena that the player has seen but not joined.
  std::erase_if(role.dailyRanks, [](const auto& arena) { return arena.second.opponents.empty(); });
  return role;
}

}  // namespace

std::vector<std::string> disagreements(Game& game) {
  Role client = comparable(game.role());
  const Role server = comparable(game.serverRole());
  // The client keeps yesterday's count of blessings until the first one of the new day.
  if (server.base.blessValue == 0) client.base.blessValue = 0;
  if (client == server) return {};
  Values ours, theirs;
  list(client, "", ours);
  list(server, "", theirs);
  for (const auto& [way, value] : theirs) ours.try_emplace(way, "nothing");
  std::vector<std::string> lines;
  for (const auto& [way, value] : ours)
    if (const std::string& other = theirs.try_emplace(way, "nothing").first->second; other != value)
      lines.push_back(fmt::format("{}: {}, the server has {}", way.substr(1), value, other));
  return lines;
}

}  // namespace kelvara
