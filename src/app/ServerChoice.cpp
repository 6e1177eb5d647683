#include "app/ServerChoice.h"

#include "app/Forms.h"
#include "app/UpdateManager.h"
#include "base/Lookup.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Number, Name, State, Select, Panel, Rows, Row, LastHeading, AllHeading };

constexpr float kRowHeight = 50;
constexpr int kRowsInSight = 4;

constexpr auto labels(float left, float y) {
  return table(text(Number, 24, {left, y}).anchor({0, 0.5f}).fit({88, 0}),
               text(Name, 24, {left + 147.5f, y}).fit({112, 44}).centred(),
               text(State, 24, {left + 295, y}).anchor({1, 0.5f}).fit({88, 0}));
}

// clang-format off
constexpr auto kLine = picture("UI/StartMenu/btn_lgn.png", {}).holding(
    picture("UI/StartMenu/img_svrSdw.png", {150, 33.5f}),
    textButton(Select, "CLICK_SELECT_SERVER", {345, 33.5f}).fit({100, 0}).textSize(24),
    text(Number, 24, {0, 32.5f}).anchor({0, 0.5f}).fit({88, 0}),
    text(Name, 24, {0, 32.5f}).anchor({0, 0.5f}).fit({170, 44}));
constexpr float kLineMiddle = 147, kLineGap = 10;

constexpr auto kList = panel("UI/StartMenu/img_svrLstBg.png", {320, 274}).anchor({0.5f, 0}).id(Panel).holding(
    title("tlt_LastSign", {}).scale(0.8f).id(LastHeading),
    title("tlt_Optional_Server", {}).scale(0.8f).id(AllHeading),
    labels(40, 280),
    list(Rows, {27.5f, 1}, {320, kRowsInSight * kRowHeight}, {.cell = {320, kRowHeight}}));

constexpr auto kRow = choiceRow(Row, {160, 25}, {320, kRowHeight}).holding(labels(12.5f, 25));
// clang-format on

struct StateLook {
  int32_t state;
  const char* key;
  Colour colour;
};
constexpr StateLook kStates[] = {
    {ServerState::Normal, "SERVER_NORMAL", {255, 208, 17}},
    {ServerState::Busy, "SERVER_BUSY", {223, 25, 22}},
    {ServerState::Recommended, "SERVER_RECOMMEND", {89, 255, 22}},
};
constexpr StateLook kClosed{-1, "SERVER_CLOSE", {127, 127, 127}};

const StateLook& lookOf(const Server& server) {
  const StateLook* look = findBy(kStates, &StateLook::state, server.state);
  return look ? *look : kClosed;
}

void showLabel(Elements& elements, Id id, const Server& server, std::string_view text) {
  elements.setText(id, text);
  elements.setColour(id, lookOf(server).colour);
}

void showName(Elements& elements, const Server& server) {
  showLabel(elements, Number, server, str("SERVER_ID", server.id));
  showLabel(elements, Name, server, server.name);
}

void showNameAndState(Elements& elements, const Server& server) {
  showName(elements, server);
  showLabel(elements, State, server, str(lookOf(server).key));
}

}  // namespace

bool ServerLine::init(const Server& server, std::function<void()> select) {
  Elements elements(kLoginBand);
  elements.build(this, kLine);
  elements.onClick(Select, std::move(select));
  showName(elements, server);
  const float number = elements[Number]->contentSize().width + kLineGap;
  const float left = kLineMiddle - (number + elements[Name]->contentSize().width) / 2;
  elements[Number]->setPositionX(left);
  elements[Name]->setPositionX(left + number);
  return true;
}

bool ServerList::init(std::function<void(const Server&)> chosen) {
  const Server& last = ClientManager::instance().server;
  elements_.setBand(kLoginListBand - 2);  // before the list of accounts, which may open below it
  elements_.build(this, kList);
  const Size size = elements_[Panel]->contentSize();
  elements_[LastHeading]->setPosition(size.width / 2, size.height * 0.92f);
  elements_[AllHeading]->setPosition(size.width / 2, size.height * 0.65f);
  showNameAndState(elements_, last);

  const std::vector<Server>& servers = UpdateManager::instance().servers();
  const std::vector<Server> fromTop(servers.rbegin(), servers.rend());
  elements_.fill(Rows, fromTop, kRow, [=, this](Elements& row, const Server& server) {
    showNameAndState(row, server);
    onChoice(row, Row, [=, this] {
      chosen(server);
      removeFromParent();
    });
  });
  const auto row = std::ranges::find(fromTop, last.id, &Server::id) - fromTop.begin();
  elements_.list(Rows)->scrollTo(static_cast<float>(row) * kRowHeight);
  return true;
}

}  // namespace kelvara
