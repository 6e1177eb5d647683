#pragma once

#include <array>

#include "screens/guild/GuildListLayer.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// For a player without a guild, who can apply to one, found one, or search.
class GuildWithoutLayer : public ReturnLayer {
 public:
  GuildWithoutLayer() : ReturnLayer(LayerId::GuildWithout, LayerId::Main) {}
  bool init() override;
  void onEnter() override;

  /// To be called before every visit. Of two applications to one guild the later counts.
  void setGuildList(std::vector<Guild> guilds, const std::vector<GuildApply>& applies);

 private:
  void showPage(const Node* shown);
  void showGuilds();
  void onSignalApply(int32_t guildId);
  void onSignalCancel(int32_t guildId);

  // Children.
  GuildListLayer *list_ = nullptr, *search_ = nullptr;
  std::array<Node*, 3> pages_{};

  std::vector<Guild> guilds_;
  GuildApplies applies_;
};

}  // namespace kelvara
