#include "screens/rankings/PaperPage.h"

#include "ui/kit/Texts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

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
