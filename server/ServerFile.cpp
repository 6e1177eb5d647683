#include "server/ServerFile.h"

#include "config/ChestBoxManager.h"
#include "config/RandomBoxManager.h"
#include "config/Tables.h"
#include "model/GeneralRewards.h"

namespace kelvara {

namespace {

bool isKnown(const GeneralRewardInfo& goods) {
  std::vector<float> chances;
  switch (goods.type) {
    case RewardType::Card:
      return tables().getCardConfig(goods.card.id);
    case RewardType::CardPiece:
      return tables().getCardConfig(goods.cardPiece.id);
    case RewardType::Strategy:
      return tables().getStrategyConfig(goods.strategy.id);
    case RewardType::Inscription:
      return tables().getInscriptionConfig(goods.inscription.id);
    case RewardType::Rune:
      return tables().getRuneConfig(goods.rune.id);
    case RewardType::Skin:
      return tables().getSkinConfig(goods.skin.id);
    case RewardType::ChestBox:
      return !ChestBoxManager::instance().getChestBoxContent(goods.chestBox.type).items.empty();
    case RewardType::RandomBox:
      return !RandomBoxManager::instance()
                  .getRandomBoxContent(goods.randomBox.type, chances)
                  .items.empty();
  }
  return true;
}

/// Covers all elements below this one, too.
void replaceUnknown(tinyxml2::XMLElement& element) {
  for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
    replaceUnknown(*child);
  GeneralRewardInfo goods;
  const std::vector<int32_t>& cards = tables().all().cardGuide;
  if (cards.empty() || !goods.load(&element) || isKnown(goods)) return;
  element.SetName("Card");
  element.SetAttribute("id", cards[element.UnsignedAttribute("id") % cards.size()]);
  element.DeleteAttribute("value");  // one is enough
}

}  // namespace

std::unique_ptr<tinyxml2::XMLDocument> loadServerFile(std::string_view path) {
  auto file = util::load_xml(path);
  if (file->RootElement()) replaceUnknown(*file->RootElement());
  return file;
}

}  // namespace kelvara
