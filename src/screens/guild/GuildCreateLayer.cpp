#include "screens/guild/GuildCreateLayer.h"

#include "config/GuildConfig.h"
#include "model/Player.h"
#include "net/messages/GuildMessages.h"
#include "screens/Openers.h"
#include "screens/guild/GuildParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {

namespace {

enum Id { FirstFlag, PickedFlag, ChangeFlag, Input, Price, Create };

constexpr auto kPage =
    frame(kBoxFile, {28, 660}, {585, 385})
        .anchor({0, 1})
        .holding(guildLine("GUILD_FLAG", 20, {40, 355}, {100, 24}), group(FirstFlag, {293, 306}),
                 group(PickedFlag, {293, 296}),
                 button(ChangeFlag, "GUILD_MODIFY_FLAG", {294, 213}).textSize(24),
                 guildLine("GUILD_NAME", 20, {40, 165}, {100, 24}),
                 guildNameInput(Input, {155, 172}, 145),
                 richText(Price, 20, {40, 116}, {300, 24}).anchor({0, 1}),
                 button(Create, "CREATE", {294, 45}).textSize(28).spends());

int32_t price() { return GuildConfig::instance().getGuildCreateCost(); }

void onWebCreate() {
  player().money -= price();  // the reply doesn't say how much is left
  UICommon::enterLayer(LayerId::GuildWithout, LayerId::GuildOpen);
}

}  // namespace

bool GuildCreateLayer::init() {
  elements_.build(this, kPage);
  elements_.put(FirstFlag, CardSpriteMini::create(flag_, CardSpriteMini::WithStars));
  elements_.setText(Price, strf("GUILD_CREATE_COST", price()));
  elements_.onClick(ChangeFlag, [this] { onBtnFlag(); });
  elements_.onClick(Create, [this] { onBtnCreate(); });
  return true;
}

void GuildCreateLayer::onBtnFlag() {
  const auto picked = [this](int cardId) {
    if (cardId == 0) return;
    flag_ = cardId;
    elements_.put(FirstFlag, nullptr);
    elements_.put(PickedFlag, CardSpriteMini::create(flag_, CardSpriteMini::WithStars));
  };
  picker_.open(this, openers::cardCatalogue(picked));
}

void GuildCreateLayer::onBtnCreate() {
  const std::string name = elements_.text(Input);
  if (const int error = guildNameError(name)) return UICommon::showMessageError(error);
  send(MessageGuildCreate{name, flag_}, this, onCode(0, onWebCreate));
}

}  // namespace kelvara
