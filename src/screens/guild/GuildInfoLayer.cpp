#include "screens/guild/GuildInfoLayer.h"

#include "engine/EditBox.h"
#include "model/GuildRules.h"
#include "screens/Openers.h"
#include "screens/guild/GuildParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

struct GuildInfoLayer::Writing {
  int frame, box, send;
  const char *tipKey, *sendKey;
  int mostCharacters;
  std::string Guild::* stored;
  TextCallback Callbacks::* callback;
};

namespace {

// The buttons to the other pages have the ids of `GuildPage`.
// clang-format off
enum Part {
  Exit = GuildPage::kCount, Rename, Area, Name, Level, Chairman, MemberCount, Money, Flag, ChangeFlag,
  Badge, NoticeFrame, NoticeBox, SendNotice, DeclFrame, DeclBox, SendDecl
};

using Writing = GuildInfoLayer::Writing;
constexpr Writing
    kNotice{NoticeFrame, NoticeBox, SendNotice, "GUILD_NOTICE_TIP", "GUILD_NOTICE", 25,
            &Guild::notice, &GuildInfoLayer::Callbacks::onNotice},
    kDecl{DeclFrame, DeclBox, SendDecl, "GUILD_DECL_TIP", "GUILD_MODIFY_DECL", 15,
          &Guild::declaration, &GuildInfoLayer::Callbacks::onDecl};
// clang-format on

constexpr auto writingBox(const Writing& writing, float y) {
  return frame("UI/Common/img_cntBg9.png", {12, y}, {585, 206})
      .anchor({0, 0})
      .id(writing.frame)
      .holding(text(writing.tipKey, 24, {43, 162}).anchor({0, 0}).wrap({300, 31}),
               editBox(writing.box, "UI/Common/input_bg.png", {28, 65}, {535, 87})
                   .anchor({0, 0})
                   .colour(kBrown)
                   .maxLength(writing.mostCharacters),
               guildActionButton(writing.send, writing.sendKey, {292, 35}).inList().disabled());
}

constexpr Element line(int id, float y) {
  return text(id, 20, {199, y}).anchor({0, 0}).shadow(kBlack).fit({225, 0});
}

constexpr auto kCard =
    picture("UI/Common/img_paper588X243.png", {12, 435})
        .anchor({0, 0})
        .holding(guildActionButton(ChangeFlag, "GUILD_MODIFY_FLAG", {97, 45}).inList(),
                 group(Flag, {53, 80}),
                 guildPageButton(GuildPage::Members, "MEMBER_MANAGER", {490, 165}).inList(),
                 guildPageButton(GuildPage::Applicants, "GUILD_APPLY", {490, 105}).inList(),
                 guildActionButton(Rename, "GUILD_RENAME", {490, 45}).inList(),
                 picture("UI/Common/img_tltBak190x50.png", {294, 222}),
                 text(Name, 28, {294, 222}).colour(kGold).shadow(kBlack).fit({182, 0}),
                 line(Level, 165), line(Chairman, 135), line(MemberCount, 105), line(Money, 75),
                 picture(kDotFile, {528, 106}).anchor({0, 0}).scale(0.8f).id(Badge));

constexpr auto kPage = table(guildPageButton(GuildPage::Welfare, "GUILD_WELFARE", {110, 710}),
                             guildPageButton(GuildPage::Shop, "GUILD_SHOP", {250, 710}),
                             guildPageButton(GuildPage::Instance, "GUILD_INSTANCE", {390, 710}),
                             guildActionButton(Exit, "GUILD_EXIT", {530, 710}),
                             list(Area, {16, 140}, {604, 542})
                                 .holding(kCard, writingBox(kNotice, 218), writingBox(kDecl, -1)));

constexpr float kContentHeight = 690;
constexpr Point kOpeningOffset{0, -145};

void report(const auto& callback, const auto&... arguments) {
  if (callback) callback(arguments...);
}

}  // namespace

bool GuildInfoLayer::init() {
  elements_.build(this, kPage);
  elements_.list(Area)->setContentHeight(kContentHeight);
  elements_.list(Area)->setContentOffset(kOpeningOffset);
  for (const Id page : {Members, Applicants, Welfare, Shop, Instance})
    elements_.onClick(page, [this, page] { report(callbacks_.onPage, page); });
  elements_.onClick(Exit, [this] { report(callbacks_.onExit); });
  elements_.onClick(Rename, [this] { report(callbacks_.onRename); });
  elements_.onClick(ChangeFlag, [this] { onBtnFlag(); });
  for (const Writing* writing : {&kNotice, &kDecl}) {
    elements_.get<EditBox>(writing->box)->onEditingEnded([this, writing] { onEdited(*writing); });
    elements_.onClick(writing->send, [this, writing] { onBtnSend(*writing); });
  }
  return true;
}

void GuildInfoLayer::onEnter() {
  GuildPage::onEnter();
  for (const Part send : {SendNotice, SendDecl}) elements_.setEnabled(send, false);
  layout();
}

void GuildInfoLayer::layout() {
  GuildManager& own = GuildManager::instance();
  const Guild& guild = own.guild;
  elements_.setText(Name, guild.name);
  elements_.setText(Level, str("GUILD_LEVEL") + std::to_string(guild.level));
  elements_.setText(MemberCount, str("GUILD_MEMBER_NUM") + std::to_string(guild.memberCount));
  elements_.setText(Money, str("GUILD_MONEY_TIP") + std::to_string(guild.money));
  if (const GuildMember* chairman = own.GetChairman())
    elements_.setText(Chairman, str("GUILD_CHAIRMAN_TIP") + chairman->name);
  for (const Writing& writing : {kNotice, kDecl}) showStored(writing);
  Node* flag = guildHead(guild.flag);
  flag->setAnchorPoint(0, 0);
  elements_.put(Flag, flag);
  showOffice(isOfficer(own.GetSelfOffice()));
}

void GuildInfoLayer::showStored(const Writing& writing) {
  const std::string& stored = GuildManager::instance().guild.*writing.stored;
  // What an officer has written stays until the server has accepted it.
  if (isOfficer(GuildManager::instance().GetSelfOffice()) &&
      elements_.button(writing.send)->isEnabled() && elements_.text(writing.box) != stored)
    return;
  elements_.setText(writing.box, stored);
  elements_.setEnabled(writing.send, false);
}

void GuildInfoLayer::showOffice(bool isOfficer) {
  for (const Part control : {ChangeFlag, NoticeBox}) elements_.setEnabled(control, isOfficer);
  for (const Part part : {SendNotice, DeclFrame}) elements_.setVisible(part, isOfficer);
  elements_.setVisible(Badge, isOfficer && !GuildManager::instance().applies.empty());
  elements_.list(Area)->setTouchEnabled(isOfficer);
  if (!isOfficer) elements_.list(Area)->setContentOffset(kOpeningOffset);
}

void GuildInfoLayer::onBtnFlag() {
  picker_.open(this, openers::cardCatalogue([this](int id) { report(callbacks_.onFlag, id); }));
}

void GuildInfoLayer::onEdited(const Writing& writing) {
  const std::string& stored = GuildManager::instance().guild.*writing.stored;
  elements_.setEnabled(writing.send, elements_.text(writing.box) != stored);
}

void GuildInfoLayer::onBtnSend(const Writing& writing) {
  const std::string text = elements_.text(writing.box);
  if (const int error = guildTextError(text, writing.mostCharacters))
    return UICommon::showMessageError(error);
  report(callbacks_.*writing.callback, text);
}

}  // namespace kelvara
