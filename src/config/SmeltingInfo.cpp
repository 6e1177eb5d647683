#include "config/SmeltingInfo.h"

#include "base/Lookup.h"
#include "config/Tables.h"
#include "config/XmlTable.h"

namespace kelvara {

void SmeltingCardExchange::read(const XmlElement& row) {
  row("cardid", cardid, "cost", cost);
  start.setTime_Str(row.text("starttime"));
  end.setTime_Str(row.text("endtime"));
}

void SmeltingInfo::load(std::string_view path) {
  *this = {};
  const XmlFile file(path);
  file("d", values_[0], "c", values_[1], "b", values_[2], "a", values_[3], "s", values_[4]);
  fill(exchanges_, file.children("CardExchange"));
}

int32_t SmeltingInfo::getCardSmeltingValue(int32_t cardId, int32_t count) const {
  const CardConfig* card = tables().getCardConfig(cardId);
  if (!card || card->type != CardConfig::Normal) return 0;
  return count * valueOr(findAt(values_, card->rarity));
}

void SmeltingInfo::getCurrentList(std::vector<SmeltingCardExchange>& exchanges) const {
  const int64_t now = DateTime::now().getTime_t();
  exchanges = exchanges_;
  std::erase_if(exchanges, [&](const SmeltingCardExchange& exchange) {
    return now < exchange.start.getTime_t() || now >= exchange.end.getTime_t();
  });
}

bool SmeltingInfo::getCurrent(int32_t cardId, SmeltingCardExchange& exchange) const {
  std::vector<SmeltingCardExchange> current;
  getCurrentList(current);
  return copyTo(exchange, findBy(current, &SmeltingCardExchange::cardid, cardId));
}

}  // namespace kelvara
