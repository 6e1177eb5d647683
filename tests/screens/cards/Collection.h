#pragma once

#include <algorithm>

#include "model/RoleChanges.h"
#include "tests/game/Game.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

/// Replaces the player's cards with one for each entry of `kinds`, with unique ids from 1.
inline void ownCards(Game& game, const std::vector<int32_t>& kinds) {
  game.arrange([&](GameWorld& world) {
    world.role().cards.clear();
    for (int64_t uid = 0; const int32_t kind : kinds) {
      Card card = makeCard(kind, 1, 1);
      card.uid = ++uid;
      addCard(world.role(), card);
    }
  });
}

/// Changes one of the player's cards, on the server and in the client.
inline void changeCard(Game& game, int64_t uid, const std::function<void(Card&)>& change) {
  game.arrange([&](GameWorld& world) { change(world.role().cards.at(uid)); });
}

/// The unique ids of the cards in sight, in the order in which they were built.
inline std::vector<int64_t> shownCards(Game& game) {
  std::vector<int64_t> uids;
  for (const CardSprite* icon : game.all<CardSprite>()) uids.push_back(icon->card().uid);
  return uids;
}

/// The topmost icon of that card, or null.
inline CardSprite* cardIcon(Game& game, int64_t uid) {
  CardSprite* found = nullptr;
  for (CardSprite* icon : game.all<CardSprite>())
    if (icon->card().uid == uid) found = icon;
  return found;
}

inline bool isEnabled(Game& game, const char* key) {
  for (const GameButton* button : game.all<GameButton>())
    if (button->getTitleLabel() && button->getTitleLabel()->text() == str(key))
      return button->isEnabled();
  ADD_FAILURE() << "no button " << key;
  return false;
}

inline void longPress(Game& game, const Node* icon) {
  const Size size = icon->contentSize();
  game.stage.hold(icon->toWorld({size.width / 2, size.height / 2}), 1.2f);
  game.settle();
}

inline void chooseFilter(Game& game, const char* key) {
  game.tap(570, 790);
  game.tap(str(key));
}

}  // namespace kelvara
