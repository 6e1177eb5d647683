#pragma once

#include <array>

#include "screens/guild/GuildPage.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

struct MessageReturnGuildApplyDispose;
struct MessageReturnGuildContribute;

/// The player's guild, on six pages. The pages report what the player wants; this screen sends the
/// request, updates `GuildManager`, and lays out the pages concerned.
class GuildLayer : public ReturnLayer {
 public:
  GuildLayer() : ReturnLayer(LayerId::Guild, LayerId::Main) {}
  bool init() override;
  void onEnter() override;
  void update(float dt) override;
  void onReturn() override;

 private:
  template <class Page>
  Page* addPage(GuildPage::Id id);
  void addInfoPage();
  void layout(std::initializer_list<GuildPage::Id> pages);
  /// The page changes once BACK has slid out and in again.
  void slideTo(GuildPage::Id page);
  void pageLayer();

  /// Requests a new value for one field of the guild, and stores the one that the reply confirms.
  template <class Request, class T>
  void change(const T& value, T Request::Reply::* confirmed, T Guild::* field);
  template <class Request>
  void leaveAfter(const char* question);
  void onSignalExit();
  void onSignalRename();
  void onSignalOffice(int32_t roleId, int32_t office);
  void onSignalKick(int32_t roleId);
  void onFuncApply(int32_t roleId, bool accept);
  void onSignalContribute(int32_t welfareId, int32_t units);
  void onWebApply(const MessageReturnGuildApplyDispose& reply);
  void onWebContribute(const MessageReturnGuildContribute& reply);

  std::array<GuildPage*, GuildPage::kCount> pages_{};  // children
  GuildPage::Id current_ = GuildPage::Info;
  PopupSlot<Node> rename_;
};

}  // namespace kelvara
