#include "screens/boss/BossLayer.h"

#include "base/Surroundings.h"
#include "config/SpecialLevelShow.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/BossMessages.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "screens/pvp/OpponentBoard.h"
#include "screens/rankings/PaperPage.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EventClock.h"

namespace kelvara {

/// What differs between the two pages.
struct BossKind {
  using Receiver = std::function<void(const BossStanding&)>;

  const char* titleKey;
  std::span<const Element> page;
  const char* openLevelKey;
  bool hidesBackground = false;
  bool clockNeedsEvent = false;

  const BossConfig* (*event)();  // null when the tables have none
  bool (BossShowInfoManager::*findBoss)(int32_t id, BossShowInfo& info) const;
  std::optional<EventShow> (SpecialLevelShow::*show)() const;
  void (*fetch)(Node* page, const ReplyHandler& refusal, const Receiver& then);

  int32_t fight, testFight;
  HubScreen lastTop10, rule, top10;
};

namespace {

// clang-format off
enum Id {
  ToGuildBoss, Back, LastTop10, Rule, Top10, Shop,
  Clock, Chances, Rank, Points, Figure,
  Portrait, Name, Turns, Special, Favoured, Banned, Damage, HpBar, Hp,
  Lineup, FightTest, Fight, LockBar, LockReason
};
// clang-format on

constexpr int32_t kUsualChances = 10;  // shown until the reply

constexpr Element label(const char* key, float size, Point place) {
  return text(key, size, place).anchor({0, 0});
}

constexpr auto column(const char* titleKey, Element value) {
  const Point plate{value.properties.place.x, 75};
  return table(picture("UI/ActivityMenu/img_titleBg169X40.png", plate),
               title(titleKey, plate).scale(0.5f), value);
}

constexpr auto standingPanel(const char* rankKey, const char* figureKey) {
  return kInfoPanel.holding(column(rankKey, text("PVP_NO_RANK", 24, {100, 25}).id(Rank)),
                            column("tlt_jifeng", text(Points, 24, {296, 25})),
                            column(figureKey, text(Figure, 24, {492, 25})),
                            panelText("", 330).id(Chances).colour(kGold),
                            panelText("", 110).id(Clock).fit({210, 0}).shadow(kBlack));
}

constexpr auto bossPanel(float turnsY, const auto& foot) {
  constexpr Size kBox{270, 50};
  return picture("UI/ActivityMenu/img_paper603X261.png", {320, 215})
      .anchor({0.5f, 0})
      .holding(picture(Portrait, {160, 155}).anchor({0.5f, 0}),
               title(Name, {425, 235}).font("fonts/name.fnt").fit({270, 0}),
               label("BOSS_TURN", 20, {300, turnsY}).colour(kGold),
               label("", 22, {420, turnsY}).id(Turns), richText(Special, 20, {300, 120}, kBox),
               text(Favoured, 20, {300, 120}).anchor({0, 1}).fit(kBox),
               richText(Banned, 20, {300, 20}, kBox), foot);
}

constexpr const char* kBarFile = "UI/ActivityMenu/img_bosHp.png";

constexpr auto kDamageLine =
    table(picture(kBarFile, {80, 30}).anchor({0, 0}),
          label("BOSS_ALL_DAMAGE", 20, {50, 25}).anchor({0.5f, 0}).fit({60, 0}),
          label("", 20, {130, 25}).id(Damage).colour(kGold).shadow(kBlack, 2));

constexpr auto kHpLine = table(picture("UI/ActivityMenu/img_bosHpBg.png", {80, 30})
                                   .anchor({0, 0})
                                   .holding(bar(HpBar, kBarFile, {0, 0}).size({205, 19})),
                               picture("UI/ActivityMenu/icn_bosHp.png", {70, 35}),
                               text(Hp, 20, {100, 37}).anchor(kLeft).fit({185, 0}));

constexpr Element action(Id id, const char* key, float x,
                         const char* file = "UI/Common/btn_h57L_blue.png") {
  return button(id, key, {x, 180}).look(file, "UI/Common/btn_h57LG.png");
}

constexpr auto kActions =
    table(action(Lineup, "LINEUP", 140), action(FightTest, "FIGHT_TEST", 320),
          action(Fight, "FIGHT", 500, "UI/Common/btn_h57L_yellow.png").spends(),
          picture(kLockBarFile, {320, 320})
              .id(LockBar)
              .anchor({0.5f, 0})
              .z(2)
              .hidden()
              .holding(text(LockReason, 28, {300, 30}).colour(kGold)));

constexpr auto kDailyPage =
    table(eventGround("UI/BackGround/boss.jpg"), cornerButton(ToGuildBoss, "GUILD_BOSSEVENT"),
          headerButton(LastTop10, "LASTTOP10", 110), headerButton(Rule, "RULE", 250),
          headerButton(Top10, "TOP10", 390), headerButton(Shop, "BOSS_SHOP", 530),
          standingPanel("tlt_paiming", "tlt_lishigaofeng"), bossPanel(185, kDamageLine), kActions);

constexpr auto kGuildPage =
    table(eventGround("UI/BackGround/guildboss.jpg"), backButton(Back),
          headerButton(LastTop10, "LASTTOP10", 120), headerButton(Rule, "RULE", 320),
          headerButton(Top10, "TOP10", 520), standingPanel("tlt_guildrank", "tlt_guildpoint"),
          bossPanel(190, kHpLine), kActions);

template <class Manager>
const BossConfig* eventOf() {
  const auto& event = Manager::instance().config;
  return event ? &*event : nullptr;
}

template <class Request, auto record>
void fetchStanding(Node* page, const ReplyHandler& refusal, const BossKind::Receiver& then) {
  send(Request{}, page, refusal, [then](auto& reply) {
    role().*record = reply.info;
    then(standingOf(reply.info));
  });
}

constexpr BossKind kDaily{.titleKey = "tlt_mowang",
                          .page = kDailyPage,
                          .openLevelKey = "BOSS_OPEN_LEVEL",
                          .hidesBackground = true,
                          .event = eventOf<BossConfigManager>,
                          .findBoss = &BossShowInfoManager::getBossShowInfo,
                          .show = &SpecialLevelShow::getBossShow,
                          .fetch = fetchStanding<MessageBossGetPlayer, &Role::bossEvent>,
                          .fight = BattleType::Boss,
                          .testFight = BattleType::BossTest,
                          .lastTop10 = HubScreen::DailyBossLastTop10,
                          .rule = HubScreen::DailyBossRule,
                          .top10 = HubScreen::DailyBossTop10};

constexpr BossKind kGuild{.titleKey = "tlt_guildboss",
                          .page = kGuildPage,
                          .openLevelKey = "GUILD_BOSS_OPEN_LEVEL",
                          .clockNeedsEvent = true,
                          .event = eventOf<GuildBossConfigManager>,
                          .findBoss = &BossShowInfoManager::getGuildBossShowInfo,
                          .show = &SpecialLevelShow::getGuildBossShow,
                          .fetch = fetchStanding<MessageGuildBossGetPlayer, &Role::guildBossEvent>,
                          .fight = BattleType::GuildBoss,
                          .testFight = BattleType::GuildBossTest,
                          .lastTop10 = HubScreen::GuildBossLastTop10,
                          .rule = HubScreen::GuildBossRule,
                          .top10 = HubScreen::GuildBossTop10};

}  // namespace

DailyBossLayer::DailyBossLayer() : BossLayer(kDaily) {}
GuildBossLayer::GuildBossLayer() : BossLayer(kGuild) {}

BossLayer::BossLayer(const BossKind& kind) : TitledLayer(kind.titleKey), kind_(kind) {}

bool BossLayer::init() {
  elements_.build(this, kind_.page);
  for (const Id id : {Points, Figure}) elements_.setText(id, "0");
  elements_.setText(Chances, str("BOSS_CHANCE_LEFT", kUsualChances));

  const std::pair<Id, std::function<void()>> buttons[] = {
      {ToGuildBoss, EventHub::openGuildBoss},
      {Back, [this] { returnToHost(); }},
      {LastTop10, [this] { EventHub::open(kind_.lastTop10); }},
      {Rule, [this] { EventHub::open(kind_.rule); }},
      {Top10, [this] { EventHub::open(kind_.top10); }},
      {Shop, [] { EventHub::open(HubScreen::DailyBossShop); }},
      {Lineup, [this] { onClickLineup(); }},
      {FightTest, [this] { onClickFightTest(); }},
      {Fight, [this] { onClickFight(); }}};
  for (const auto& [id, handler] : buttons)
    if (elements_.has(id)) elements_.onClick(id, handler);
  return true;
}

void BossLayer::onEnter() {
  TitledLayer::onEnter();
  if (kind_.hidesBackground) showCommonBackground(false);
  renew();
}

WindowTurn BossLayer::currentWindow() const {
  return (SpecialLevelShow::instance().*kind_.show)().value_or(EventShow{}).window;
}

void BossLayer::renew() {
  window_ = currentWindow();
  fetch(onQuietRefusal([this] { enterEvent(); }));
}

void BossLayer::fetch(const ReplyHandler& refusal) {
  kind_.fetch(this, refusal, [this](const BossStanding& standing) {
    standing_ = standing;
    enterEvent();
  });
}

void BossLayer::onExit() {
  unschedule(&BossLayer::execEvent);
  if (kind_.hidesBackground) showCommonBackground(true);
  TitledLayer::onExit();
}

void BossLayer::enterEvent() {
  if (!isOnStage()) return;
  const BossConfig* event = kind_.event();
  if (event) showBoss(shownBossId(*event));

  const int32_t level = common().OpenBoss;
  const bool tooLow = player().level < level, open = window_.running && !tooLow;
  for (const Id id : {Lineup, FightTest, Fight}) elements_.setEnabled(id, open);
  elements_.setVisible(LockBar, !open);
  elements_.setText(LockReason, tooLow ? str(kind_.openLevelKey, level) : str("EVENT_DISABLE"));

  refresh();
  if (!event && kind_.clockNeedsEvent) return;
  execEvent(0);
  schedule(&BossLayer::execEvent, 1);
}

void BossLayer::showBoss(int32_t id) {
  (BossShowInfoManager::instance().*kind_.findBoss)(id, boss_);
  const bool translated = Surroundings::instance().language() != 0;
  elements_.setPicture(Portrait, fmt::format("UI/ActivityMenu/img_bos{}.png", id));
  elements_.setText(Name, translated ? TextStrings::getName(boss_.name) : boss_.name);
  elements_.setText(Turns, boss_.limitTurn);
  elements_.setText(Special, strf("BOSS_EVENT_SPECIAL_DESC", boss_.effectParam));
  elements_.setText(Favoured, boss_.getEffectDesc());
  const std::string banned = boss_.getAbandonDesc();
  elements_.setText(Banned, banned.empty() ? "" : strf("BOSS_EVENT_ABANDON_DESC", banned));
}

void BossLayer::refresh() {
  const BossConfig* event = kind_.event();
  if (!event || !standing_) return;
  const BossStanding& own = *standing_;
  elements_.setText(Rank, hasRank(own, *event) ? std::to_string(own.rank) : str("PVP_NO_RANK"));
  elements_.setText(Points, own.points);
  elements_.setText(Figure, own.figure);
  elements_.setText(Chances, str("BOSS_CHANCE_LEFT", own.chancesLeft));
  elements_.setText(FightTest, str("BOSS_EVENT_FIGHTTEST", testFightsLeft(own, *event)));
  if (own.totalDamage) elements_.setText(Damage, *own.totalDamage);
  if (const auto& boss = own.guildBoss) {
    elements_.setText(Hp, fmt::format("{} / {}", boss->hp, boss->maxHp));
    elements_.setProgress(HpBar, partLeft(*boss));
  }
}

void BossLayer::execEvent(float) {
  showEventClock(elements_, Clock, window_);
  if (hasBegun(window_, currentWindow())) renew();
}

void BossLayer::onClickLineup() {
  const BossConfig* event = kind_.event();
  BossShowInfo boss;
  if (event && (BossShowInfoManager::instance().*kind_.findBoss)(shownBossId(*event), boss))
    lineup_.open(this, openers::lineup(boss.battle));
}

void BossLayer::refuse(const char* key) {
  std::string text = str(key);
  if (key == std::string_view("E_BOSSEVENT_DECK_ERROR"))
    text += ' ' + strf("BOSS_EVENT_ABANDON_DESC", boss_.getAbandonDesc());
  refuseForToday(text, [this] { renew(); });
}

void BossLayer::onClickFight() {
  if (!standing_) return fetch(onRefusal([] {}));
  if (const char* refusal = fightRefusal(*standing_, client().getPlayerCurrentDeckInfo(), boss_))
    return refuse(refusal);
  fight(kind_.fight);
}

void BossLayer::onClickFightTest() {
  const BossConfig* event = kind_.event();
  if (!event) return;
  if (!standing_) return fetch(onRefusal([] {}));
  if (const char* refusal = testFightRefusal(*standing_, client().getPlayerCurrentDeckInfo(), boss_,
                                             *event, player().money))
    return refuse(refusal);
  const int32_t bought = standing_->testCount;
  UICommon::ask(strf("BOSS_EVENT_FIGHTTEST_HINT", event->testPrices[bought], bought + 1), this,
                [this] { fight(kind_.testFight); });
}

void BossLayer::fight(int32_t battleType) {
  if (const auto& boss = standing_->guildBoss) client().battle.guildBossId = boss->id;
  startBattle(battleType);
}

}  // namespace kelvara
