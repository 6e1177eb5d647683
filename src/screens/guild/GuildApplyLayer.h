#pragma once

#include "screens/guild/GuildPage.h"

namespace kelvara {

/// The players who want to join, for the officers to accept or refuse.
class GuildApplyLayer : public GuildPage {
 public:
  using Callback = std::function<void(int32_t roleId, bool accept)>;

  bool init();
  void onEnter() override;
  void layout() override;

  void setOnAgreeCallback(Callback callback) { onAgree_ = std::move(callback); }

 private:
  void setGuildApply(Elements& row, const GuildApply& apply);

  Callback onAgree_;
};

}  // namespace kelvara
