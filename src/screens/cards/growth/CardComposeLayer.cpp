#include "screens/cards/growth/CardComposeLayer.h"

#include "base/Lookup.h"
#include "engine/Action.h"
#include "model/CardRules.h"
#include "model/GrowthRules.h"
#include "model/Player.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardOffers.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

enum OwnId { SonSlot = GrowthScreen::OwnIds, SelectSon, Before, Preview, After };

constexpr GrowthKind kCompose{.layerId = LayerId::CardCompose,
                              .titleKey = "tlt_shengxing",
                              .motherPlace = {160, 600},
                              .armature = "sx",
                              .armaturePlace = {325, 490},
                              .sound = "sound/Compose.mp3",
                              .isComplete = hasAllStars,
                              .completeKey = "E_CARD_MAX_STARS"};

constexpr Point kSonPlace{480, 600}, kFoot{0.5f, 0};
constexpr float kStarsY = 350, kStarStep = 30, kSkillsY = 275, kSkillStep = 90;
constexpr int kMostSkills = 3;  // beside each other: more of them shrink

constexpr auto kScreen =
    table(picture("UI/Common/img_arrow02.png", {315, 600}),
          picture("UI/Common/img_arrow03.png", {325, kStarsY}),
          picture("UI/Common/img_arrow03.png", {325, kSkillsY}),
          picture("UI/Enhance/img_stare_bg.png", {180, 345}),
          picture("UI/Enhance/img_stare_bg.png", {500, 345}),
          cardSlot(GrowthScreen::MotherSlot, {160, 480}, kFoot),
          cardSlot(SonSlot, {480, 480}, kFoot), selectMotherButton({160, 405}).anchor(kFoot),
          button(SelectSon, "SELECT_SONCARDCOMPOOSE", {480, 405}).textSize(25).anchor(kFoot),
          button(GrowthScreen::Grow, "COMPOSE_STAR", {500, 180}), group(Before, {160, 0}),
          group(Preview, {}).holding(group(After, {480, 0}), kGoldLine));

/// The x of item `index` in a row of `count` that is centred on 0.
float centred(int64_t index, int64_t count, float step) {
  return step * static_cast<float>(2 * index + 1 - count) / 2;
}

}  // namespace

CardComposeLayer::CardComposeLayer()
    : GrowthScreen(kCompose, kScreen),
      son_(pickerRecord(CardSelectInfo::PickOne, kCompose.layerId)) {}

bool CardComposeLayer::init() {
  for (const int button : {SonSlot, SelectSon})
    elements_.onClick(button, [this] { onSelectSonCard(); });
  return true;
}

void CardComposeLayer::onExit() {
  sonIcon_.close();
  GrowthScreen::onExit();
}

const Card* CardComposeLayer::son() const {
  const Card* card = findIn(role().cards, valueOr(findAt(son_->selected, 0)));
  const bool fits = card && mother() && card != mother() && card->id == mother()->id;
  return fits && isSpare(role(), *card) ? card : nullptr;
}

std::set<int64_t> CardComposeLayer::motherCandidates() const { return starUpMothers(role()); }

void CardComposeLayer::show(const Card* mother) {
  for (const int button : {+SelectMother, +SelectSon, +Grow})
    Overlays::addTutorialListener(elements_.button(button));
  sonIcon_.close();
  if (!son()) son_->selected.clear();
  elements_.setVisible(MotherSlot, !mother);
  elements_.setVisible(SonSlot, !son());
  elements_.setVisible(Before, mother);
  elements_.setVisible(Preview, son());
  elements_.setEnabled(SelectSon, mother);
  elements_.setEnabled(Grow, son());

  if (mother) showStarsAndSkills(Before, *mother, mother->stars, kWhite);
  if (!son()) return;
  showCard(sonIcon_, *son(), kSonPlace, [this] { onSonClicked(); });
  showStarsAndSkills(After, *mother, starsAfter(*mother, *son()), kGrown);
  elements_.setText(Gold, starUpGold(*mother, *son()));
}

void CardComposeLayer::showStarsAndSkills(int group, const Card& card, int32_t stars,
                                          Colour colour) {
  Node* rows = Node::create();
  elements_.put(group, rows);
  const CardConfig* config = configOf(card);
  if (!config) return;
  for (int32_t i = 0; i < config->maxStar; ++i)
    attach(rows, sprite(i < stars ? kStarFile : "UI/Enhance/img_stare01_bg.png"),
           {centred(i, config->maxStar, kStarStep), kStarsY});

  const auto skills = namedSkills(config->getSkills(stars));
  Node* names = attach(rows, Node::create(), {0, kSkillsY});
  if (skills.size() > kMostSkills) names->setScale(kMostSkills / static_cast<float>(skills.size()));
  for (int i = 0; i < std::ssize(skills); ++i) {
    const Point place{centred(i, std::ssize(skills), kSkillStep), 0};
    attach(names, sprite("UI/Card/img_writing_bg.png"), place);
    Label* name = attach(names, iconLabel(skills[i]->name, 20, colour), place);
    fitted(name, {kSkillStep - 6, 44});
  }
}

void CardComposeLayer::onSelectSonCard() {
  if (!mother()) return;
  clearOffer(*son_);
  std::set<int64_t> uids;
  client().getSameCards(mother()->id, uids);
  uids.erase(mother()->uid);
  for (const int64_t uid : uids) offerToUseUp(*son_, role(), role().cards.at(uid));
  UICommon::enterLayer(kCompose.layerId, LayerId::CardSelect, son_);
}

void CardComposeLayer::onSonClicked() {
  showDetail(cardDetail<CardEnhanceDetailLayer>(*son()), [this](int result) {
    if (result == DetailResult::Change) onSelectSonCard();
    if (result != DetailResult::Remove) return;
    son_->selected.clear();
    refresh();
  });
}

void CardComposeLayer::grow() {
  if (!son() || !configOf(*mother())) return;
  if (starUpClashes(*mother(), *son())) return UICommon::tell(str("CARDCOMPOSE_CONFLICT"));
  if (starsAfter(*mother(), *son()) == mother()->stars + son()->stars) return askAboutLevel();
  UICommon::ask(str("CARDCOMPOSE_COMFIRM1"), this, [this] { askAboutLevel(); });
}

void CardComposeLayer::askAboutLevel() {
  if (!son() || son()->level <= 1) return sendCompose();
  UICommon::ask(str("CARDCOMPOSE_COMFIRM2"), this, [this] { sendCompose(); });
}

void CardComposeLayer::sendCompose() {
  if (!son()) return;
  send(MessageCardCompose{.mother = mother()->uid, .son = son()->uid}, this,
       [this](auto& reply) { onWebCompose(reply); });
}

void CardComposeLayer::onWebCompose(const MessageReturnCardCompose& reply) {
  player().gold = reply.gold;
  role().cards[reply.card.uid] = reply.card;
  useUpCards({&reply.son, 1});
  son_->selected.clear();
  if (sonIcon_.get() && startSuccessAnimation({SelectSon})) playSuccess();
}

void CardComposeLayer::playSuccess() {
  sonIcon_.get()->runAction(
      Sequence::create(ScaleTo::create(1, 0.1f), Call::create([this] { sonIcon_.close(); })));
  Action* shake = Sequence::create(MoveBy::create(0.05f, {0, 10}), MoveBy::create(0.05f, {0, -10}));
  motherIcon()->runAction(Sequence::create(Delay::create(0.5f), ScaleTo::create(0.8f, 0.6f),
                                           Repeat::create(shake, 5),
                                           ScaleTo::create(0.8f, kCardScale)));
  playArmature([this] {
    elements_.setVisible(Preview, false);
    showMother(*mother());
    showStarsAndSkills(Before, *mother(), mother()->stars, kWhite);
    endSuccessAnimation();
  });
}

}  // namespace kelvara
