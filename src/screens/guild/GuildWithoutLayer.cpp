#include "screens/guild/GuildWithoutLayer.h"

#include "net/ErrorKeys.h"
#include "net/messages/GuildMessages.h"
#include "screens/guild/GuildCreateLayer.h"
#include "screens/guild/GuildParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"

namespace kelvara {

namespace {

enum Tab { List, Create, Search };

constexpr auto kScreen =
    table(titleBar("tlt_guild"), guildPageButton(List, "GUILD_JOIN", {127, 705}).textSize(20),
          guildPageButton(Create, "GUILD_CREATE", {320, 705}).textSize(20),
          guildPageButton(Search, "GUILD_SEARCH", {513, 705}).textSize(20));

}  // namespace

bool GuildWithoutLayer::init() {
  elements_.build(this, kScreen);
  list_ = make<GuildListLayer>();
  search_ = make<GuildSearchLayer>();
  pages_ = {list_, make<GuildCreateLayer>(), search_};
  for (const Tab tab : {List, Create, Search}) {
    addChild(pages_[tab]);
    elements_.onClick(tab, [this, tab] { showPage(pages_[tab]); });
  }
  for (GuildListLayer* page : {list_, search_}) {
    page->setOnApplyCallback([this](int32_t guildId) { onSignalApply(guildId); });
    page->setOnCancelCallback([this](int32_t guildId) { onSignalCancel(guildId); });
  }
  return true;
}

void GuildWithoutLayer::onEnter() {
  ReturnLayer::onEnter();
  showPage(list_);
}

void GuildWithoutLayer::setGuildList(std::vector<Guild> guilds,
                                     const std::vector<GuildApply>& applies) {
  guilds_ = std::move(guilds);
  applies_.clear();
  for (const GuildApply& apply : applies) applies_[apply.guildId] = apply;
  showGuilds();
}

void GuildWithoutLayer::showPage(const Node* shown) {
  for (Node* page : pages_) page->setVisible(page == shown);
}

void GuildWithoutLayer::showGuilds() {
  for (GuildListLayer* page : {list_, search_}) page->setGuildList(guilds_, applies_);
}

void GuildWithoutLayer::onSignalApply(int32_t guildId) {
  send(MessageGuildApply{guildId}, this, [this](auto& reply) {
    applies_[reply.apply.guildId] = reply.apply;
    showGuilds();
  });
}

void GuildWithoutLayer::onSignalCancel(int32_t guildId) {
  const auto forget = [this, guildId] {
    applies_.erase(guildId);
    showGuilds();
  };
  // An officer may have refused the application meanwhile.
  send(MessageGuildCancelApply{guildId}, this,
       onCode("E_GUILD_NOT_HAS_APPLY"_code, forget).thenError(), forget);
}

}  // namespace kelvara
