#pragma once

#include <array>

#include "net/ErrorKeys.h"
#include "screens/rankings/KeptReply.h"
#include "screens/rankings/Ranking.h"
#include "ui/kit/Send.h"

// A ranking screen is a `RankingKind`, and a class whose constructor passes it on:
//
//   constexpr RankingKind kSmash{
//       .place = {LayerId::SmashRank, LayerId::Smash},
//       .tab = {"tlt_rank", fetchRanking<MessageSmashRank>},
//       .columns = {kServerColumns, progressText},
//       .ruleLayer = LayerId::SmashRankRule};
//   SmashRankLayer::SmashRankLayer() : RankingLayer(kSmash) {}

namespace kelvara {

using RankingReceiver = std::function<void(Ranking)>;

template <class Request>
void fetchRanking(Node* page, const RankingReceiver& then) {
  send(Request{}, page, [then](auto& reply) { then(rankingOf(reply)); });
}

/// The same, but if the event is over, the player is told so and returns to the main screen.
template <class Request>
void fetchEventRanking(Node* page, const RankingReceiver& then) {
  send(Request{}, page, onCode("E_EVENT_CLOSE"_code, leaveClosedEvent),
       [then](auto& reply) { then(rankingOf(reply)); });
}

struct RankingTab {
  const char* titleKey = "";
  void (*fetch)(Node* page, const RankingReceiver& then) = nullptr;
  int keptSeconds = 0;       // how long a reply is shown again without a request
  const char* nameKey = "";  // on the button that leads to it
};

struct RankingKind {
  PaperPlace place = {};
  RankingTab tab;
  RankingTab secondTab = {};  // if set, adds the corner button that switches between the two
  RankColumns columns;
  int ruleLayer = LayerId::None;  // if set, adds the corner button that opens it
};

/// Fetches a ranking whenever it is shown, unless the last reply may still be used. A screen keeps
/// its rows until the next reply; a page drops them on exit.
class RankingLayer : public PaperPage {
 public:
  /// `kind` must outlive the layer.
  explicit RankingLayer(const RankingKind& kind) : PaperPage(kind.place), kind_(kind) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 protected:
  /// Whether to send a request now that the tab is shown.
  virtual bool renew();
  /// Called with each reply before it is shown.
  virtual void onRanking(const Ranking&) {}
  const Ranking& ranking() const { return kept_[shown_].reply; }

 private:
  void showTab(int index);
  void updatePlayers();
  const RankingTab& tab(int index) const { return index == 0 ? kind_.tab : kind_.secondTab; }

  const RankingKind& kind_;
  int shown_ = 0;
  std::array<KeptReply<Ranking>, 2> kept_;
  PopupSlot<Node> lineup_;
};

}  // namespace kelvara
