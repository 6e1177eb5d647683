#include "config/ItemDesc.h"

#include "config/XmlTable.h"

namespace kelvara {

void ItemDesc::load(std::string_view path) {
  const XmlFile file(path);
  const auto texts = [&](const char* name) { return file.child(name).children("DescText"); };
  const auto text = [&](const char* name) { return (*texts(name).begin()).text("text"); };
  tiliwanDesc = text("TLWDesc");
  jingliwanDesc = text("JLWDesc");
  crystalDesc = text("CrystalDesc");
  refill(evolvePillDesc, texts("EvolvePillDesc"), "text");
  refill(festivalMoneyDesc, texts("FestivalMoneyDesc"), "text");
}

}  // namespace kelvara
