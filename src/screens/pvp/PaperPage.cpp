#include "screens/pvp/PaperPage.h"

#include "ui/kit/Texts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {

namespace {

constexpr int32_t kFirstFramedVip = 16;

void addVipFrame(Node* head, int32_t vipLevel) {
  enum Id { Badge };
  const auto [width, height] = head->contentSize();
  Elements elements;
  elements.build(head, table(picture("UI/Card/img_hedBd5.png", {width / 2, height / 2}),
                             title("", {width / 2, -5})
                                 .id(Badge)
                                 .font("fonts/font3.fnt")
                                 .scale(0.4f)
                                 .anchor({0.5f, 0})));
  elements.setText(Badge, TextStrings::getTitle("tlt_VIP") + std::to_string(vipLevel));
}

}  // namespace

Node* playerHead(int32_t cardId, int32_t vipLevel) {
  const bool framed = vipLevel >= kFirstFramedVip;
  CardSpriteMini* head =
      CardSpriteMini::create(cardId, framed ? CardSpriteMini::Bare : CardSpriteMini::PlainBorder);
  if (!head) return nullptr;
  head->setEnabled(false);
  head->setAnchorPoint(0, 0);
  if (framed) addVipFrame(head, vipLevel);
  return head;
}

void PaperPage::onEnter() {
  ReturnLayer::onEnter();
  if (place_.hidesBackground) showCommonBackground(false);
}

void PaperPage::onExit() {
  if (place_.restoresBackground) showCommonBackground(true);
  ReturnLayer::onExit();
}

void PaperPage::onReturn() {
  if (isPage())
    returnToHost();
  else
    ReturnLayer::onReturn();
}

void showCommonBackground(bool shown) {
  if (LoginScene* scene = LoginScene::getLoginScene()) scene->showBG(shown);
}

void leaveClosedEvent() {
  UICommon::tell(str("E_EVENT_CLOSE"), nullptr,
                 [] { UICommon::enterLayer(LayerId::WorkdayEvent, LayerId::Main); });
}

}  // namespace kelvara
