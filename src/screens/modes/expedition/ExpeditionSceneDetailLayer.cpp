#include "screens/modes/expedition/ExpeditionSceneDetailLayer.h"

#include "config/EnemyLineup.h"
#include "model/Player.h"
#include "net/messages/TowerMessages.h"
#include "screens/Openers.h"
#include "screens/deck/DeckChoices.h"
#include "screens/modes/expedition/ExpeditionDeckNode.h"
#include "screens/modes/expedition/ExpeditionRules.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Screens.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Back, Load, Recover, Lineup, Fight, DeckPlace, Name, Stars, Cost, Countries };

constexpr auto kPopup =
    table(picture(kMaskFile, kCentre), picture("UI/Scene/img_msnBg.png", kCentre),
          backButton(Back).at({22, 732}), cornerButton(Load, "LOAD_DECK").at({618, 763.5f}),
          button(Recover, "", {473, 199}).look("UI/Common/btn_h58XL.png").size({270, 54}),
          button(Lineup, "EXPEDITION_ENEMY_LINEUP", {404, 139}).look("UI/Common/btn_h58XS.png"),
          button(Fight, "FIGHT", {542, 139})
              .look("UI/Common/btn_h58S_yellow.png")
              .size({133, 58})
              .spends(),
          group(DeckPlace, {}));

constexpr Element line(const char* key, Point place) {
  return text(key, 24, place).anchor({0, 0.5f});
}

constexpr auto kLevel =
    table(text(Name, 45, {320, 825}).colour(kGold).fit({600, 0}),
          line("EXPEDITION_STAR", {68, 695}).fit({126, 0}), group(Stars, {215, 695}),
          line("EXPEDITION_PP_COST", {400, 695}).fit({104, 0}),
          line("", {510, 695}).colour(kAmber).id(Cost),
          line("EXPEDITION_COUNTRY", {68, 650}).fit({126, 0}),
          line("", {200, 650}).colour(kAmber).id(Countries).fit({420, 0}));

constexpr Element star(int index) {
  return picture("UI/Scene/icn_msnStr.png", {40 * static_cast<float>(index), 0});
}

std::string namesOf(const std::vector<int32_t>& countries) {
  std::string names;
  for (const int32_t country : countries)
    names +=
        (names.empty() ? "" : ", ") + str(fmt::format("BOSS_SPECIAL_FORCE_{}", country).c_str());
  return names;
}

}  // namespace

bool ExpeditionSceneDetailLayer::init() {
  setVisible(false);
  setTouchPriority(touch::kStage + 1);
  setTouchEnabled(true);
  elements_.setBand(touch::kStage);
  elements_.build(this, kPopup);
  deck_ = make<ExpeditionDeckNode>();
  elements_.put(DeckPlace, deck_);

  elements_.onClick(Back, [this] { onReturn(); });
  elements_.onClick(Load, [this] { onLoadDeck(); });
  elements_.onClick(Recover, [this] { onBtnRecover(); });
  // No links to where a card drops: the deck's edits would be lost on the way.
  elements_.onClick(Lineup,
                    [this] { popup_.open(this, openers::lineup(lineupOf(*level_), false)); });
  elements_.onClick(Fight, [this] { onFight(); });
  return true;
}

bool ExpeditionSceneDetailLayer::prepareToLeave(const ScreenRow& next) {
  if (!(next.flags & kEndsDeckEditing) || !isVisible() || deck_->isRefused()) return true;
  if (!deck_->deck().differsFrom(storedDeck())) return true;
  afterSaving([to = next.id] { UICommon::enterLayer(LayerId::None, to); });
  return false;
}

void ExpeditionSceneDetailLayer::showWithLevelInfo(const ExpeditionLevelInfo& level) {
  level_ = &level;
  client().battle.expeditionLevel = level.id;
  deck_->setDeckInfo(storedDeck());
  deck_->setCountryFilter(countriesOf(level));
  showLevel();
  refresh();
  setVisible(true);
}

void ExpeditionSceneDetailLayer::showLevel() {
  levelElements_.clear();
  levelElements_.build(deck_->content(), kLevel);
  levelElements_.setText(Name, level_->name);
  for (int index = 0; index < level_->star; ++index)
    levelElements_.build(levelElements_[Stars], star(index));
  levelElements_.setText(Cost, level_->pp);
  levelElements_.setText(Countries, namesOf(countriesOf(*level_)));
}

void ExpeditionSceneDetailLayer::refresh() {
  deck_->refreshUI();
  const auto offered = std::ssize(ExpeditionManager::instance().recoverPrices);
  elements_.setText(Recover, str("EXPEDITION_RECOVER", offered - role().expedition.heals));
}

void ExpeditionSceneDetailLayer::onFight() {
  if (const char* refusal = whyNoFight(role(), *level_, deck_->deck().toDeck()))
    return UICommon::tell(str(refusal));
  afterSaving([] { startBattle(BattleType::Expedition); });
}

void ExpeditionSceneDetailLayer::onReturn() {
  // A refused deck doesn't keep the player here, but is sent again, since nothing else saves it.
  if (deck_->isRefused()) setVisible(false);
  afterSaving([this] { setVisible(false); });
}

void ExpeditionSceneDetailLayer::afterSaving(std::function<void()> then) {
  if (!deck_->deck().differsFrom(storedDeck())) return then();
  // The request replaces all three decks, so the other two are sent as they are stored, except for
  // `extraWord`, which is the server's own.
  MessageUpdateExpeditionDeck request{role().expedition.decks};
  request.decks.at(client().battle.expeditionScene) = deck_->deck().toDeck();
  for (Deck& deck : request.decks) deck.extraWord = -1;
  send(request, this,
       onCode(0,
              [this, saved = deck_->deck(), then = std::move(then)] {
                saved.commit(storedDeck());
                if (isOnStage()) then();
              }),
       onRefusal([this] { deck_->setRefused(); }));
}

void ExpeditionSceneDetailLayer::onBtnRecover() {
  if (const char* refusal = whyNoRecover(role(), deck_->deck().toDeck()))
    return UICommon::tell(str(refusal));
  const ExpeditionInfo& info = role().expedition;
  UICommon::ask(strf("EXPEDITION_RECOVER_HINT", *recoverPrice(info), info.heals + 1), this,
                [this] { onConfirmRecover(); });
}

void ExpeditionSceneDetailLayer::onConfirmRecover() {
  MessageExpeditionRecover request{deck_->deck().toDeck().cards};
  std::erase_if(request.cards, [](int64_t uid) { return uid <= 0; });
  send(request, this, [this](auto& reply) {
    player() = reply.base;
    role().expedition = reply.info;
    if (isOnStage()) refresh();
  });
}

void ExpeditionSceneDetailLayer::onLoadDeck() {
  chooseDeck(this, popup_, [this](int index) {
    deck_->setTempDeckInfo(role().decks.decks[index]);
    refresh();
  });
}

Deck& ExpeditionSceneDetailLayer::storedDeck() const {
  return role().expedition.decks.at(client().battle.expeditionScene);
}

}  // namespace kelvara
