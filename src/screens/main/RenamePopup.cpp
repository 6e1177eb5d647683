#include "screens/main/RenamePopup.h"

#include "app/LoginRules.h"
#include "config/RandomName.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/AccountMessages.h"
#include "net/messages/GuildMessages.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

struct RenamePopup::Subject {
  using Done = std::function<void(const std::string& name, int32_t money)>;

  std::span<const Element> table;
  int32_t CommonConfig::* price;
  void (*request)(const std::string& name, Node* receiver, Done done);
  std::string& (*name)();
};

namespace {

enum Id { Price, Input, RandomButton, Confirm, Cancel };

template <class... More>
constexpr auto popupWithInputAt(float x, const More&... more) {
  return panel("UI/Common/img_cmnBgM.png", kCentre)
      .holding(title("tlt_rename", {255, 355}), richText(Price, 24, {100, 180}, {400, 24}),
               picture("UI/StartMenu/InputBakShort.png", {x, 260}).scale(0.75f),
               editBox(Input, "UI/Common/input_bg2.png", {x, 260}, {220, 40})
                   .textSize(28)
                   .colour(kBlack)
                   .maxLength(24),
               confirmPair(Confirm, Cancel, 72), more...);
}

constexpr auto kRolePopup =
    popupWithInputAt(180, button(RandomButton, "RANDOM", {390, 260})
                              .look("UI/Common/btn_h58S_grn.png", "UI/Common/btn_h58SG.png"));
constexpr auto kGuildPopup = popupWithInputAt(250);

/// Takes touches before the player's panel, which opens the popup for the player's own name.
constexpr int kBand = -551;

template <class Message>
void request(const std::string& name, Node* receiver, RenamePopup::Subject::Done done) {
  send(Message{name}, receiver, [done](auto& reply) { done(reply.name, reply.money); });
}

constexpr RenamePopup::Subject kRole{kRolePopup, &CommonConfig::PlayerRenameMoney,
                                     request<MessagePlayerRename>,
                                     []() -> std::string& { return player().name; }};
constexpr RenamePopup::Subject kGuild{
    kGuildPopup, &CommonConfig::GuildRenameMoney, request<MessageGuildRename>,
    []() -> std::string& { return GuildManager::instance().guild.name; }};

}  // namespace

bool RenamePopup::init(const Subject& subject, Callback renamed) {
  if (!ModalLayer::init(subject.table, kBand)) return false;
  subject_ = &subject;
  callback_ = std::move(renamed);
  elements_.setText(Price, strf("MONEY_RENAME_DESC", common().*subject.price));
  elements_.onClick(Confirm, [this] { onBtnConfirm(); });
  elements_.onClick(Cancel, [this] { removeFromParent(); });
  return true;
}

void RenamePopup::onBtnConfirm() {
  const std::string name = elements_.text(Input);
  const int32_t price = common().*subject_->price;
  if (const int error = roleNameError(name)) return UICommon::showMessageError(error);
  if (!UICommon::checkMoney(price)) return;
  const auto answered = [this, name](MessageReturnType answer) {
    if (answer == MessageReturnType::Confirm)
      subject_->request(name, this, std::bind_front(&RenamePopup::onRenamed, this));
  };
  UICommon::showMessage(MessageType::ConfirmCancel, strf("E_MONEY_RENAME", price), this, answered,
                        str("MESSAGEBOX_TIP_WORD"));
}

void RenamePopup::onRenamed(const std::string& name, int32_t money) {
  subject_->name() = name;
  player().money = money;
  if (callback_ && parent()) callback_(name);  // without a parent its opener is gone
  removeFromParent();
}

bool UIRoleRename::init(Callback renamed) {
  if (!RenamePopup::init(kRole, std::move(renamed))) return false;
  RandomName::instance().load();
  elements_.onClick(RandomButton,
                    [this] { elements_.setText(Input, RandomName::instance().getRandomName()); });
  return true;
}

bool UIGuildRename::init(Callback renamed) { return RenamePopup::init(kGuild, std::move(renamed)); }

}  // namespace kelvara
