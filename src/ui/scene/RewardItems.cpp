#include "ui/scene/RewardItems.h"

#include <algorithm>
#include <utility>

#include "base/Lookup.h"
#include "config/Tables.h"

namespace kelvara {

namespace {

using Granted = GeneralRewardsReturn;

constexpr std::pair<int32_t, int32_t Granted::*> kAmounts[] = {
    {RewardType::Money, &Granted::money},
    {RewardType::Honor, &Granted::honor},
    {RewardType::Contribute, &Granted::contribute},
    {RewardType::Tiger, &Granted::tiger},
    {RewardType::Jade, &Granted::jade},
    {RewardType::Dragon, &Granted::dragon},
    {RewardType::Crystal, &Granted::crystal},
    {RewardType::Ginseng, &Granted::ginseng},
    {RewardType::AP, &Granted::ap},
    {RewardType::Ganoderma, &Granted::ganoderma},
    {RewardType::Token, &Granted::token},
};

void pushAmounts(GeneralRewards& items, const Granted& rewards) {
  for (const auto& [type, amount] : kAmounts)
    if (rewards.*amount > 0) items.pushValue(type, rewards.*amount);
}

void pushStrategies(GeneralRewards& items, const Granted& rewards) {
  for (const Strategy& strategy : rewards.strategies)
    items.pushStrategy({strategy.id, strategy.level}, 1);
}

CardRewardInfo asReward(const Card& card) { return {card.id, card.level, card.stars}; }

/// Adds up things with the same id, at the place of the first of them.
template <class Thing>
std::vector<Thing> groupItems(const std::vector<Thing>& things) {
  std::vector<Thing> groups;
  for (const Thing& thing : things) {
    if (Thing* group = findBy(groups, &Thing::id, thing.id))
      group->count += thing.count;
    else
      groups.push_back(thing);
  }
  return groups;
}

bool cardPieceSortFunc(const CardPiece& a, const CardPiece& b) {
  const auto key = [](const CardPiece& piece) {
    const CardConfig* card = tables().getCardConfig(piece.id);
    return std::pair(card ? card->rarity : 0, piece.id);
  };
  return key(a) > key(b);
}

void pushGroups(GeneralRewards& items, const Granted& rewards) {
  for (const auto& thing : groupItems(rewards.inscriptions)) items.pushInscriptionInstance(thing);
  for (const auto& thing : groupItems(rewards.cardEvolvePills)) items.pushCardEvolvePill(thing);
  for (const auto& thing : groupItems(rewards.festivalMoney)) items.pushFestivalMoney(thing);
  for (const auto& thing : rewards.runes) items.pushRuneInstance(thing);
  for (const auto& thing : rewards.skins) items.pushSkinInstance(thing);
  std::vector<CardPiece> pieces = groupItems(rewards.cardPieces);
  std::ranges::sort(pieces, cardPieceSortFunc);
  for (const CardPiece& piece : pieces) items.pushCardPiece(piece);
}

}  // namespace

GeneralRewards singleItems(const Granted& rewards) {
  GeneralRewards items;
  pushAmounts(items, rewards);
  for (const Card& card : rewards.cards) items.pushCard({.id = card.id, .star = card.stars}, 1);
  pushStrategies(items, rewards);
  for (const auto& thing : rewards.inscriptions) items.pushInscriptionInstance(thing);
  for (const auto& thing : rewards.cardPieces) items.pushCardPiece(thing);
  for (const auto& thing : rewards.cardEvolvePills) items.pushCardEvolvePill(thing);
  for (const auto& thing : rewards.festivalMoney) items.pushFestivalMoney(thing);
  for (const auto& thing : rewards.runes) items.pushRuneInstance(thing);
  for (const auto& thing : rewards.skins) items.pushSkinInstance(thing);
  return items;
}

GeneralRewards listedItems(const Granted& rewards) {
  GeneralRewards items;
  pushAmounts(items, rewards);
  for (const Card& card : rewards.cards) items.pushCard(asReward(card), 1);
  pushStrategies(items, rewards);
  pushGroups(items, rewards);
  return items;
}

GeneralRewards listedItemsWithGold(const Granted& rewards) {
  GeneralRewards items;
  if (rewards.gold > 0) items.pushGold(rewards.gold);
  pushAmounts(items, rewards);
  for (const Card& card : rewards.cards) {
    const auto same = std::ranges::find_if(items.items, [&](const GeneralRewardInfo& item) {
      return item.type == RewardType::Card && item.card.id == card.id;
    });
    if (same == items.items.end())
      items.pushCard(asReward(card), 1);
    else
      ++same->value;
  }
  pushStrategies(items, rewards);
  pushGroups(items, rewards);
  return items;
}

}  // namespace kelvara
