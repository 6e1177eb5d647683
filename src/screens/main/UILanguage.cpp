#include "screens/main/UILanguage.h"

#include "net/ClientManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { First, Second, Heading, Panel };  // the first two are the numbers of their languages

constexpr const char* kNameKeys[] = {"SCN", "TCN"};

constexpr Element choice(Id id, Point place) {
  return button(id, kNameKeys[id], place).look("UI/Common/btn_h41L.png").textSize(20);
}

// Places are parts of the panel's size.
constexpr auto kPopup =
    panel("UI/Common/img_cmnBgS.png", kCentre)
        .id(Panel)
        .holding(richText("", 24, {0.5f, 0.7f}, {510, 24}).id(Heading).anchor({0.5f, 0.5f}),
                 choice(First, {0.25f, 0.45f}), choice(Second, {0.75f, 0.45f}));

}  // namespace

bool UILanguage::init() {
  if (!ModalLayer::init(kPopup)) return false;
  const Size size = elements_[Panel]->contentSize();
  for (const Id id : {Heading, First, Second}) {
    const Point part = elements_[id]->position();
    elements_[id]->setPosition(part.x * size.width, part.y * size.height);
  }
  const char* current = kNameKeys[ClientManager::instance().language() != 0];
  elements_.setText(Heading, strf("CURRENT_LANG", str(current)));
  for (const Id id : {First, Second}) elements_.onClick(id, [this, id] { onSetLanguage(id); });
  return true;
}

void UILanguage::onSetLanguage(int32_t language) {
  if (language != ClientManager::instance().language())
    UICommon::tell(str("CHANGE_LAN_SUCCESS"), nullptr, [language] {
      ClientManager::instance().setLanguage(language);
      UICommon::reStart();
    });
  removeFromParent();
}

}  // namespace kelvara
