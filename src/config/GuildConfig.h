#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "base/Service.h"
#include "base/Xml.h"

namespace kelvara {

/// One level of a welfare, and what it grants.
struct GuildWelfareLevel {
  int32_t level = 0;
  int32_t exp = 0;                            // needed for it
  int32_t value = 0, vice = 0, chairman = 0;  // for members, vice-chairmen and the chairman
  std::string desc;

  void read(const XmlElement& row) {
    row("level", level, "exp", exp, "value", value, "vice", vice, "chairman", chairman, "desc",
        desc);
  }
  bool operator==(const GuildWelfareLevel&) const = default;
};

/// What the members of a guild raise together by their contributions.
struct GuildWelfare {
  std::string name;
  std::string icon;  // picture
  int32_t id = 0;
  int32_t unlock = 0;                           // the guild level from which it applies
  std::map<int32_t, GuildWelfareLevel> levels;  // from 1, without gaps

  // Null when there is none.
  const GuildWelfareLevel* getWelfareLevelFromExp(int32_t exp) const;
  const GuildWelfareLevel* getWelfareLevelFromLevel(int32_t level) const;
  bool isMaxLevel(int32_t exp) const;

  void read(const XmlElement& row);
  bool operator==(const GuildWelfare&) const = default;
};

class GuildConfig : public Service<GuildConfig> {
 public:
  void load(std::string_view path);

  int32_t getGuildCreateCost() const { return createCost_; }
  // Days without a login of the chairman, after which a vice-chairman or a member can take over.
  int32_t getGuildApplyDay1() const { return applyDay1_; }
  int32_t getGuildApplyDay2() const { return applyDay2_; }
  /// Null for an unknown id.
  const GuildWelfare* getGuildWelfare(int32_t id) const;

  bool operator==(const GuildConfig&) const = default;

 private:
  int32_t createCost_ = 0;
  int32_t applyDay1_ = 0, applyDay2_ = 0;
  std::map<int32_t, GuildWelfare> welfares_;
};

}  // namespace kelvara
