#include "screens/main/ChatLayer.h"

#include "base/Clock.h"
#include "config/Tables.h"
#include "config/WordFilter.h"
#include "model/Player.h"
#include "net/messages/MailMessages.h"
#include "screens/main/LargePanel.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/LabelRichText.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {

namespace {

enum Id { Back, Input, Send, Lines, Row, Head, Caption, Bubble, Words };

constexpr auto kPopup = table(
    largePanel(
        "tlt_chat", Back, "BACK",
        frame(kBoxFile, {320, 80}, {570, 100})
            .holding(editBox(Input, "UI/Common/input_bg.png", {210, 50}, {380, 40})
                         .colour(kBrown)
                         .maxLength(20),
                     button(Send, "CHAT_SEND", {480, 50}).look("UI/Common/btn_h57L_yellow.png"))),
    list(Lines, {18, 200}, {604, 600}, {.cell = {604, 120}}).noBounce());

/// Caption and bubble start at `x`, beside the head, or end there if `side` is 1.
constexpr auto lineBy(float headX, float x, float side, const char* bubble) {
  return table(group(Head, {headX, 60}),
               richText(Caption, 22, {x, 82}, {300, 22}).font("").anchor({side, 0}),
               frame(bubble, {x, 43})
                   .id(Bubble)
                   .anchor({side, 0.5f})
                   .holding(text(Words, 22, {})
                                .font("")
                                .anchor({0, 0.5f})
                                .fit({440, 48})
                                .colour({54, 37, 11})
                                .shadow(kShadow, 0)));
}
constexpr auto kOwnLine = lineBy(540, 480, 1, "UI/Chat/chat_board_1.png");
constexpr auto kOtherLine = lineBy(60, 120, 0, "UI/Chat/chat_board_2.png");
constexpr auto kCell = table(group(Row, {0, 0}));

// Around the words in their bubble; the wide margin is on the side of the head.
constexpr float kNarrowMargin = 10, kWideMargin = 30, kMarginsAboveAndBelow = 25;
constexpr int64_t kSendPause = 5;  // seconds

void showLine(Elements& row, const ChatMessage& line) {
  const bool own = line.playerId == player().playerId;
  row.build(row[Row], own ? kOwnLine : kOtherLine);
  if (Node* head = CardSpriteMini::create(line.icon, CardSpriteMini::PlainBorder)) {
    head->setTouchEnabled(false);
    row.put(Head, head);
  }
  row.setText(Caption, strf("CHAT_NAME_TIME", withoutMarkup(line.name), line.time));
  std::string words = line.text;
  WordFilter::instance().filterWord(words);
  row.setText(Words, words);
  const auto [width, height] = row[Words]->contentSize();
  const Size bubble{width + kNarrowMargin + kWideMargin, height + kMarginsAboveAndBelow};
  row[Words]->setPosition(own ? kNarrowMargin : kWideMargin, bubble.height / 2);
  row.get<NineSlice>(Bubble)->setPreferredSize(bubble);
}

/// The line is sent as it was typed; each reader's device masks the blocked words.
ChatMessage lineToSend(const std::string& text) {
  std::string masked = text;
  return {.name = player().name,
          .playerId = player().playerId,
          .icon = player().headIcon,
          .text = text,
          .filtered = WordFilter::instance().filterWord(masked) ? -1 : 0};
}

}  // namespace

bool ChatLayer::init() {
  elements_.build(this, kPopup);
  elements_.onClick(Back, [this] { removeFromParent(); });
  elements_.onClick(Send, [this] { onBtnSend(); });
  return true;
}

void ChatLayer::onEnter() {
  ShieldedLayer::onEnter();
  request({});
}

void ChatLayer::onBtnSend() {
  const std::string text = elements_.text(Input);
  if (text.empty()) return;
  const int32_t level = common().ChatLevelLimit;
  if (player().vipLevel == 0 && player().level < level)
    return UICommon::tell(str("CHAT_LEVEL_LIMIT", level));
  const int64_t now = Clock::instance().seconds();
  if (now < lastSend_ + kSendPause) return UICommon::tell(str("CHAT_TOO_FAST"));
  lastSend_ = now;
  request({MessageChatRequest::Send, lineToSend(text)});
}

void ChatLayer::request(const MessageChatRequest& message) {
  send(message, this, [this](auto& reply) {
    elements_.setText(Input, "");
    updateChatList(reply.lines);
  });
}

void ChatLayer::updateChatList(const std::vector<ChatMessage>& lines) {
  client().notices.lastChatId = lines.empty() ? -1 : lines.back().serial;
  elements_.fill(Lines, lines, kCell, showLine);
  elements_.list(Lines)->setContentOffset({0, 0});  // to the newest
}

}  // namespace kelvara
