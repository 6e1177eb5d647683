#include "screens/main/NoticeTicker.h"

#include <cmath>

#include "base/Notifications.h"
#include "config/Tables.h"
#include "config/TextStrings.h"
#include "net/WebClient.h"
#include "net/messages/MailMessages.h"
#include "screens/Openers.h"
#include "ui/kit/LabelRichText.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Window, Line };

constexpr float kStartX = 596, kTextSize = 24;
constexpr auto kTicker =
    table(picture("UI/MainMenu/NoticeBak.png", {320, 119}),
          list(Window, {0, 105}, {640, 40}).holding(group(Line, {kStartX, 4})));

constexpr float kStep = 0.01f, kPollStep = 5;  // seconds
constexpr int kCardZ = 10;

}  // namespace

bool NoticeTicker::init() {
  elements_.build(this, kTicker);
  elements_[Window]->setTouchEnabled(false);
  schedule(&NoticeTicker::exec, kStep);
  return true;
}

void NoticeTicker::onEnter() {
  ScreenLayer::onEnter();
  Notifications::instance().listen(this, "ResetNotice", [this](auto&) { mayPoll_ = true; });
  queue_.load();
  schedule(&NoticeTicker::execNotice, kPollStep);
}

void NoticeTicker::onExit() {
  Notifications::instance().forget(this);
  card_.close();
  ScreenLayer::onExit();
}

void NoticeTicker::setNotice(const Notice& notice) {
  if (queue_.setNotice(notice) && endX_ == 0) updateTips();
}

void NoticeTicker::exec(float) {
  if (!isShown()) return;  // or notices would scroll past unseen
  if (endX_ == 0) return updateTips();
  Node* line = elements_[Line];
  const float x = line->position().x - 1;
  line->setPositionX(x < endX_ ? x + kStartX - endX_ : x);
  if (x < endX_) updateTips();
}

void NoticeTicker::updateTips() {
  const Notice* notice = queue_.pending();
  const std::string text = notice ? noticeLine(*notice).value_or("") : tables().getTip();
  if (!text.empty()) setTip(text);
  queue_.nextNotice();
}

void NoticeTicker::setTip(const std::string& text) {
  // Wide enough for one line: no letter is wider than `kTextSize` for each of its bytes.
  const float most = kTextSize * static_cast<float>(text.size());
  auto* label =
      LabelRichText::create(text, TextStrings::getFontName(), kTextSize, {most, kTextSize});
  label->setAnchorPoint(0, 0);
  label->setCallback([this](const std::string& link) { onClickTips(link); });
  elements_.put(Line, label);
  elements_[Line]->setPositionX(kStartX);
  endX_ = -1 - std::trunc(label->contentSize().width);
}

void NoticeTicker::onClickTips(const std::string& link) {
  if (const std::optional<Card> card = linkedCard(link))
    card_.open(LoginScene::getLoginScene(), openers::cardDetail(*card), kCardZ);
}

void NoticeTicker::execNotice(float dt) {
  if (sincePoll_ < kPollPause) {
    sincePoll_ += dt;
    return;
  }
  if (!mayPoll_) return;
  mayPoll_ = false;
  sincePoll_ = 0;
  WebClient::instance().sendBackGround(
      MessageGetNotice{}, [ticker = RetainRef<NoticeTicker>(this)](const Response& response) {
        const auto* reply = response.as<MessageReturnGetNotice>();
        if (reply && response.result == 0) ticker->receive(reply->notices);
      });
}

void NoticeTicker::receive(const std::vector<Notice>& notices) {
  for (const Notice& notice : notices)
    if (queue_.add(notice) && notice.kind == NoticeKind::Alert)
      UICommon::tell(notice.text2, this, [this, notice] { queue_.countAsShown(notice); });
  if (!queue_.pending()) queue_.nextNotice();
}

}  // namespace kelvara
