#include "config/CardPool.h"

#include "config/XmlTable.h"

namespace kelvara {

bool CardPool::Load(std::string_view path) {
  const XmlFile root(path);
  refill(abandoned_, root.child("Abandon").children("Card"), "id");
  refill(notCopyable_, root.child("NotCopyable").children("Card"), "id");
  refill(broadcast_, root.child("Broadcast").children("Card"), "id");
  refill(conjure_, root.children("Conjure"), "type", keepFirst, listOf("Card", "id"));
  refill(rog_, root.children("Rog"), "type", keepFirst, listOf("Card", "id"));
  refill(entire_, root.children("EntireCompete"), "type", keepFirst, listOf("Card", "id"));
  return static_cast<bool>(root);
}

}  // namespace kelvara
