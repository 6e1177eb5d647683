#include "screens/guild/GuildLayer.h"

#include "model/GuildRules.h"
#include "model/Player.h"
#include "net/messages/GuildMessages.h"
#include "screens/Openers.h"
#include "screens/guild/GuildApplyLayer.h"
#include "screens/guild/GuildInfoLayer.h"
#include "screens/guild/GuildInstanceMainLayer.h"
#include "screens/guild/GuildMemberLayer.h"
#include "screens/guild/GuildShopLayer.h"
#include "screens/guild/GuildWelfareLayer.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr auto kFrame =
    group({}).z(-1).holding(picture("UI/BackGround/common.jpg", {320, 447}), sideFrames(848));
constexpr int kPageZ = 1;  // their popups cover the title

// clang-format off
constexpr struct {
  const char* titleKey;
  bool laidOutWhenShown;
} kPages[GuildPage::kCount] = {
    {"tlt_guild",        true},
    {"tlt_guildmember",  false},
    {"tlt_guildapply",   false},
    {"tlt_guildwelfare", false},
    {"tlt_guildStr",     true},
    {"tlt_guildinst",    true},
};
// clang-format on

enum Slide { Idle, In, Out };

GuildManager& own() { return GuildManager::instance(); }

}  // namespace

bool GuildLayer::init() {
  elements_.build(this, kFrame);
  addInfoPage();
  auto* members = addPage<GuildMemberLayer>(GuildPage::Members);
  members->setOnOfficeCallback(std::bind_front(&GuildLayer::onSignalOffice, this));
  members->setOnKickCallback(std::bind_front(&GuildLayer::onSignalKick, this));
  addPage<GuildApplyLayer>(GuildPage::Applicants)
      ->setOnAgreeCallback(std::bind_front(&GuildLayer::onFuncApply, this));
  addPage<GuildWelfareLayer>(GuildPage::Welfare)
      ->setOnContributeCallback(std::bind_front(&GuildLayer::onSignalContribute, this));
  addPage<GuildShopLayer>(GuildPage::Shop);
  addPage<GuildInstanceMainLayer>(GuildPage::Instance);
  return true;
}

template <class Page>
Page* GuildLayer::addPage(GuildPage::Id id) {
  Page* page = make<Page>();
  addChild(page, kPageZ);
  pages_[id] = page;
  return page;
}

void GuildLayer::addInfoPage() {
  addPage<GuildInfoLayer>(GuildPage::Info)
      ->setCallbacks({
          .onPage = [this](GuildPage::Id page) { slideTo(page); },
          .onFlag =
              [this](int32_t cardId) {
                change<MessageGuildSetFlag>(cardId, &MessageReturnGuildSetFlag::flag, &Guild::flag);
              },
          .onNotice =
              [this](const std::string& text) {
                change<MessageGuildSetNotice>(text, &MessageReturnGuildSetNotice::notice,
                                              &Guild::notice);
              },
          .onDecl =
              [this](const std::string& text) {
                change<MessageGuildSetDecl>(text, &MessageReturnGuildSetDecl::declaration,
                                            &Guild::declaration);
              },
          .onExit = [this] { onSignalExit(); },
          .onRename = [this] { onSignalRename(); },
      });
}

void GuildLayer::onEnter() {
  ReturnLayer::onEnter();
  if (slideState_ != Idle) scheduleUpdate();  // leaving may have ended the timer
  pageLayer();
}

void GuildLayer::onReturn() {
  if (!pages_[GuildPage::Info]->isVisible()) return slideTo(GuildPage::Info);
  UICommon::enterLayer(LayerId::Guild, LayerId::Main);
}

void GuildLayer::layout(std::initializer_list<GuildPage::Id> pages) {
  if (!isOnStage()) return;
  for (const GuildPage::Id page : pages) pages_[page]->layout();
}

void GuildLayer::slideTo(GuildPage::Id page) {
  current_ = page;
  slideState_ = Idle;  // otherwise a slide in progress would not start again
  StartAnimateOut();
  slideState_ = Out;
  scheduleUpdate();
}

void GuildLayer::update(float dt) {
  if (slideState_ == Out) {
    if (!UpdateAnimateOut(dt)) slideState_ = In;
  } else if (!UpdateAnimateIn(dt)) {
    slideState_ = Idle;
    unscheduleUpdate();
    pageLayer();
  }
}

void GuildLayer::pageLayer() {
  for (GuildPage* page : pages_) page->setVisible(page == pages_[current_]);
  setTitle(kPages[current_].titleKey);
  if (kPages[current_].laidOutWhenShown) pages_[current_]->layout();
}

template <class Request, class T>
void GuildLayer::change(const T& value, T Request::Reply::* confirmed, T Guild::* field) {
  send(Request{value}, this, [=, this](auto& reply) {
    own().guild.*field = reply.*confirmed;
    layout({GuildPage::Info});
  });
}

template <class Request>
void GuildLayer::leaveAfter(const char* question) {
  UICommon::ask(str(question), this, [this] {
    send(Request{}, this,
         onCode(0, [] { UICommon::enterLayer(LayerId::Guild, LayerId::GuildOpen); }));
  });
}

void GuildLayer::onSignalExit() {
  if (own().GetSelfOffice() != Guild::Chairman)
    leaveAfter<MessageGuildExit>("GUILD_EXIT_CONFIRM");
  else if (own().members.size() < 2)
    leaveAfter<MessageGuildDismiss>("GUILD_DISMISS_CONFIRM");
  else
    UICommon::tell(str("GUILD_CHAIRMAN_EXIT"));
}

void GuildLayer::onSignalRename() {
  const auto renamed = [this](const std::string&) { layout({GuildPage::Info}); };
  rename_.open(this, openers::guildRename(renamed), kPageZ);
}

void GuildLayer::onSignalOffice(int32_t roleId, int32_t office) {
  send(MessageGuildSetOffice{roleId, office}, this, [this](auto& reply) {
    own().guild = reply.guild;
    layout({GuildPage::Members, GuildPage::Info, GuildPage::Applicants});
  });
}

void GuildLayer::onSignalKick(int32_t roleId) {
  send(MessageGuildKickPlayer{roleId}, this, [this](auto& reply) {
    removeMember(own().guild, own().members, reply.roleId);
    layout({GuildPage::Members, GuildPage::Info});
  });
}

void GuildLayer::onFuncApply(int32_t roleId, bool accept) {
  send(MessageGuildApplyDispose{roleId, accept}, this, [this](auto& reply) { onWebApply(reply); });
}

void GuildLayer::onWebApply(const MessageReturnGuildApplyDispose& reply) {
  if (removeApply(own().applies, reply.roleId)) layout({GuildPage::Applicants});
  if (!reply.accept) return;
  addMember(own().guild, own().members, reply.member);
  layout({GuildPage::Members});
}

void GuildLayer::onSignalContribute(int32_t welfareId, int32_t units) {
  send(MessageGuildContribute{.units = units, .welfare = welfareId}, this,
       [this](auto& reply) { onWebContribute(reply); });
}

void GuildLayer::onWebContribute(const MessageReturnGuildContribute& reply) {
  own().guild = reply.guild;
  if (GuildMember* self = own().GetSelfMember())
    addContribution(*self, reply.contribution, reply.contributeTimes);
  player().gold -= reply.gold;
  layout({GuildPage::Welfare, GuildPage::Info, GuildPage::Members});
}

}  // namespace kelvara
