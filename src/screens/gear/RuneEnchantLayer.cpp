#include "screens/gear/RuneEnchantLayer.h"

#include "model/Player.h"
#include "model/RoleChanges.h"
#include "net/messages/BlessMessages.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

RuneEnchantLayer::RuneEnchantLayer()
    : GearScreen({.gear = kRunes,
                  .layerId = LayerId::RuneEnchant,
                  .titleKey = "tlt_enchant",
                  .selectKey = "SELECT_RUNE",
                  .growKey = "RUNE_ENCHANT",
                  .rulesKey = "ENCHANT_DESC",
                  .helpName = "Enchant",
                  .buttonsZoom = false}) {}

void RuneEnchantLayer::putOn(const Card& card, const Gear& rune) {
  if (!takesRune(card, rune)) return UICommon::tell(str("E_ENCHANT_CARD_INVALID"));
  send(MessageCardEnchant{card.uid, rune.id}, this, [this](auto& reply) {
    store(reply.card, reply.leftDecks);
    player().gold = reply.gold;
    takeItem(role().runes, reply.rune);
    onSonUsed(reply.rune);
    celebrate();
  });
}

}  // namespace kelvara
