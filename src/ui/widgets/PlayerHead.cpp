#include "ui/widgets/PlayerHead.h"

#include "ui/kit/Elements.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {

namespace {

constexpr int32_t kFirstFramedVip = 16;

void addVipFrame(Node* head, int32_t vipLevel) {
  enum Id { Badge };
  const auto [width, height] = head->contentSize();
  Elements elements;
  elements.build(
      head,
      table(picture("UI/Card/img_hedBd5.png", {width / 2, height / 2}),
            title(Badge, {width / 2, -5}).font("fonts/font3.fnt").scale(0.4f).anchor({0.5f, 0})));
  elements.setText(Badge, vipTitleText(vipLevel));
}

}  // namespace

Node* playerHead(int32_t cardId, int32_t vipLevel) {
  const bool framed = vipLevel >= kFirstFramedVip;
  CardSpriteMini* head =
      CardSpriteMini::create(cardId, framed ? CardSpriteMini::Bare : CardSpriteMini::PlainBorder);
  head->setEnabled(false);
  head->setAnchorPoint(0, 0);
  if (framed) addVipFrame(head, vipLevel);
  return head;
}

std::string vipTitleText(int32_t vipLevel) {
  return TextStrings::getTitle("tlt_VIP") + std::to_string(vipLevel);
}

}  // namespace kelvara
