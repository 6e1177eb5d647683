#include "server/ShopCatalogue.h"

#include <tinyxml2.h>

#include <sstream>

#include "base/Xml.h"
#include "config/ShopLookupInfo.h"
#include "config/Tables.h"
#include "server/Calendar.h"
#include "server/Ledger.h"
#include "server/ServerFile.h"

namespace kelvara {

namespace {

ShopCatalogue catalogue;

std::map<int32_t, float> readChances(const XmlElement& draw, const char* tag) {
  std::map<int32_t, float> chances;
  for (const XmlElement& share : draw.children(tag)) {
    std::vector<int32_t> ids;
    for (const CardConfig& card : tables().all().cards)
      if (card.rarity == share.number("rare") &&
          ShopLookupInfo::instance().isInCardShop(card.id, 0))
        ids.push_back(card.id);
    for (const int32_t id : ids)
      chances[id] = share.decimal("percent") / static_cast<float>(ids.size());
  }
  return chances;
}

ShopCatalogue::Draw readDraw(const XmlElement& row) {
  ShopCatalogue::Draw draw;
  ShopInfo& offer = draw.offer;
  row("id", offer.id, "name", offer.name, "description", offer.description, "icon", offer.icon,
      "currency", offer.currency, "price", offer.price, "hot", offer.hot, "vip", offer.vip, "count",
      draw.count, "tokens", draw.tokens, "days", draw.days);
  offer.cards = readChances(row, "Cards");
  offer.cards2 = readChances(row, "Pieces");
  return draw;
}

GiftServerInfo readGift(const XmlElement& row) {
  GiftServerInfo gift;
  row("id", gift.id, "name", gift.name, "description", gift.description, "icon", gift.icon,
      "currency", gift.currency, "price", gift.price, "vip", gift.vip, "kind", gift.kind);
  std::istringstream limits(row.text("limits"));
  for (int32_t limit = 0; limits >> limit;) gift.dailyLimits.push_back(limit);
  gift.goods.load(row);
  return gift;
}

std::vector<GoodsInfo> readArticles(const XmlElement& list, int32_t currency = 0) {
  std::vector<GoodsInfo> articles;
  for (const XmlElement& row : list.children("Article")) {
    articles.push_back(
        {row.number("currency", currency), row.number("price"), row.number("stock", 1)});
    articles.back().goods.load(row);
  }
  return articles;
}

ShopCatalogue readCatalogue(const XmlElement& root) {
  ShopCatalogue all;
  for (const XmlElement& row : root.children("Draw")) all.draws.push_back(readDraw(row));
  for (const XmlElement& row : root.children("Discount"))
    all.discounts.push_back({row.number("currency"), row.number("percent"), row.number("days")});
  all.tutorialCards.load(root.child("Tutorial"));
  for (const XmlElement& row : root.children("Gift")) all.gifts.gifts.push_back({readGift(row)});
  for (const XmlElement& shop : root.children("Shop"))
    all.goods[shop.number("kind")] = readArticles(shop, shop.number("currency"));

  const XmlElement slot = root.child("Slot");
  all.slot.loadConfig(slot);
  all.slotOutside = readArticles(slot.child("Outside"));
  all.slotInside = readArticles(slot.child("Inside"));
  all.slotPrizes = readArticles(slot.child("Prizes"));

  all.exchange.loadConfig(root.child("Exchange"));
  for (const XmlElement& row : root.child("Exchange").children("Offer"))
    all.exchangeOffers.emplace_back().load(row);
  return all;
}

}  // namespace

const ShopCatalogue& shopCatalogue() { return catalogue; }

void openShops(GameWorld& world) {
  catalogue = readCatalogue(*loadServerFile("server/Shops.xml"));

  ServerSettings& settings = world.player.settings;
  settings.slotShop = catalogue.slot;
  settings.exchangeShop = catalogue.exchange;
  settings.shop = {};
  const DateTime now = world.now();
  for (const ShopCatalogue::Draw& draw : catalogue.draws) {
    ShopInfo& offer = settings.shop.infos.emplace_back(draw.offer);
    offer.limited = draw.days > 0;
    offer.startTime = now;
    offer.endTime = now.addDays(draw.days);
  }
  for (const auto& [currency, percent, days] : catalogue.discounts)
    settings.shop.discounts.push_back({currency, percent, now, now.addDays(days)});
}

bool Restocking::isDue(const GameWorld& world) {
  if (!isNewDay(world, day)) return false;
  refreshes = 0;
  return true;
}

void Restocking::payRefresh(GameWorld& world, int32_t price, int32_t most) {
  if (isDue(world)) return;
  if (refreshes >= most) refuse("E_REFRESH_ERROR"_code);
  pay(world, RewardType::Money, price);
  ++refreshes;
}

}  // namespace kelvara
