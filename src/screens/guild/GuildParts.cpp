#include "screens/guild/GuildParts.h"

#include "app/LoginRules.h"
#include "config/WordFilter.h"
#include "engine/TextInput.h"
#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "net/messages/GuildMessages.h"
#include "ui/kit/Send.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {

Node* guildHead(int32_t cardId) {
  return CardSpriteMini::create(cardId, CardSpriteMini::PlainBorder);
}

std::string guildLevelText(int32_t level) { return "LV." + std::to_string(level); }

void fetchGuildInstance(Node* page, std::function<void()> show) {
  send(MessageGuildInstanceRefresh{}, page, [page, show = std::move(show)](auto& reply) {
    player() = reply.base;
    client().guildInstance = reply.info;
    if (page->isOnStage()) show();
  });
}

int guildNameError(const std::string& name) {
  constexpr int kMostCharacters = 6;  // fewer than in a player's name; the other rules are the same
  if (const int error = roleNameError(name)) return error;
  return countCharacters(name) > kMostCharacters ? "E_NAME_TOOLONG"_code : 0;
}

int guildTextError(const std::string& text, int mostCharacters) {
  std::string masked = text;
  WordFilter::instance().filterWord(masked);
  if (masked != text) return "E_GUILD_BLOCKED"_code;
  return countCharacters(text) > mostCharacters ? "E_GUILD_TOOLONG"_code : 0;
}

}  // namespace kelvara
