#pragma once

#include <map>

#include "model/Guild.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The player's applications, by guild id.
using GuildApplies = std::map<int32_t, GuildApply>;

/// Guilds to apply to. The button of a row withdraws an application already made.
class GuildListLayer : public ScreenLayer {
 public:
  using Callback = std::function<void(int32_t guildId)>;

  bool init();

  void setGuildList(std::vector<Guild> guilds, GuildApplies applies);
  void setOnApplyCallback(Callback callback) { onApply_ = std::move(callback); }
  void setOnCancelCallback(Callback callback) { onCancel_ = std::move(callback); }

 protected:
  void build(std::span<const Element> page);
  /// Shows the guilds that have `wanted()` in their names.
  void layout();
  virtual std::string wanted() const { return ""; }

 private:
  void setGuild(Elements& row, const Guild& guild, bool applied);
  void onSignalApply(int32_t guildId);

  std::vector<Guild> guilds_, shown_;
  GuildApplies applies_;
  Callback onApply_, onCancel_;
};

/// The same list, filtered on the device by a part of the name.
class GuildSearchLayer : public GuildListLayer {
 public:
  bool init();

 private:
  std::string wanted() const override;
};

}  // namespace kelvara
