#include "screens/main/NoticeQueue.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "base/Lookup.h"
#include "base/Settings.h"
#include "base/StringEx.h"
#include "config/Tables.h"
#include "ui/kit/LabelRichText.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

using Line = std::optional<std::string>;

bool isUrgent(const Notice& notice) {
  return notice.kind == NoticeKind::Alert || notice.kind == NoticeKind::Announcement;
}

/// Fills a template with the player's name, `between`, and the name of the prize.
template <class Config, class... Between>
Line aboutPrize(const char* key, const Notice& notice, const Config* prize, Between... between) {
  if (!prize) return {};
  return strf(key, withoutMarkup(notice.name), between..., prize->name);
}

Line aboutCard(const char* key, const Notice& notice) {
  const Card& card = notice.card;
  return aboutPrize(key, notice, configOf(card), card.id, card.level, card.stars, 0);
}

Line aboutInscription(const char* key, const Notice& notice) {
  return aboutPrize(key, notice, tables().getInscriptionConfig(notice.inscription));
}

Line aboutRune(const char* key, const Notice& notice) {
  return aboutPrize(key, notice, tables().getRuneConfig(notice.rune));
}

Line aboutSkin(const char* key, const Notice& notice) {
  return aboutPrize(key, notice, tables().getSkinConfig(notice.skin));
}

Line aboutNumber(const char* key, const Notice& notice) {
  return strf(key, withoutMarkup(notice.name), notice.number);
}

/// In one line. What has no markup of its own is coloured.
std::string announcement(std::string text) {
  constexpr const char *kOpen = "{qx color='255051000'}", *kClose = "{/qx}";
  std::erase(text, '\r');
  std::ranges::replace(text, '\n', ' ');
  text = StringEx::replace_all(text, "<", "‹");  // it would begin a tag
  // Sections can't be nested, so the coloured one is closed before each section of the text and
  // opened again after it.
  text = StringEx::replace_all(text, kClose, kOpen);
  text = StringEx::replace_all(text, "{qx", "{/qx}{qx");
  return kOpen + text + kClose;
}

struct LineRow {
  int32_t kind;
  const char* key;
  Line (*fill)(const char* key, const Notice& notice);
};

constexpr LineRow kLines[] = {
    {NoticeKind::CardDrawn, "PLAYER_GET_RARE_CARD", aboutCard},
    {NoticeKind::CardComposed, "PLAYER_COMPOSE_RARE_CARD", aboutCard},
    {NoticeKind::CardFromSlot, "PLAYER_GET_RARE_CARD_SLOT", aboutCard},
    {NoticeKind::InscriptionFromSlot, "PLAYER_GET_RARE_INSCIPTION_SLOT", aboutInscription},
    {NoticeKind::CardFromBox, "PLAYER_GET_RARE_CARD_RANDOMBOX", aboutCard},
    {NoticeKind::InscriptionFromBox, "PLAYER_GET_RARE_INSCIPTION_RANDOMBOX", aboutInscription},
    {NoticeKind::ArenaTopTen, "NOTICE_DAILY_RANK_TOP10", aboutNumber},
    {NoticeKind::RareCard2, "PLAYER_GET_RARE_CARD2", aboutCard},
    {NoticeKind::RareCard1, "PLAYER_GET_RARE_CARD1", aboutCard},
    {NoticeKind::RuneFromSlot, "PLAYER_GET_RUNE_SLOT", aboutRune},
    {NoticeKind::RuneFromBox, "PLAYER_GET_RARE_RUNE_RANDOMBOX", aboutRune},
    {NoticeKind::SkinFromBox, "PLAYER_GET_RARE_SKIN_RANDOMBOX", aboutSkin},
    {NoticeKind::FestivalMoneyFromBox, "PLAYER_GET_FESTIVALMONEY_RANDOMBOX", aboutNumber},
};

}  // namespace

void NoticeQueue::load() {
  const std::string time = Settings::instance().get(stored::kTipTime);
  if (!time.empty()) lastShown_.setTime_Str(time);
  newest_ = std::max(newest_, lastShown_.getTime_t());
}

bool NoticeQueue::add(const Notice& notice) {
  const int64_t time = notice.time.getTime_t();
  if (time <= newest_) return false;
  newest_ = time;
  waiting_.insert(isUrgent(notice) ? waiting_.begin() : waiting_.end(), notice);
  return true;
}

void NoticeQueue::countAsShown(const Notice& notice) {
  // An urgent notice may have been shown before older ones.
  if (notice.time.getTime_t() <= lastShown_.getTime_t()) return;
  lastShown_ = notice.time;
  Settings::instance().set(stored::kTipTime, lastShown_.toString());
  Settings::instance().flush();
}

void NoticeQueue::nextNotice() {
  countAsShown(current_);
  isPending_ = !waiting_.empty();
  if (!isPending_) return;
  current_ = std::move(waiting_.front());
  waiting_.pop_front();
}

bool NoticeQueue::setNotice(const Notice& notice) {
  const int64_t time = notice.time.getTime_t();
  if (time == current_.time.getTime_t()) return false;
  newest_ = std::max(newest_, time);
  current_ = notice;
  isPending_ = true;
  return true;
}

std::optional<std::string> noticeLine(const Notice& notice) {
  if (isUrgent(notice)) return announcement(notice.text2);
  const LineRow* row = findBy(kLines, &LineRow::kind, notice.kind);
  return row ? row->fill(row->key, notice) : Line();
}

std::optional<Card> linkedCard(std::string_view link) {
  if (link.starts_with('+')) link.remove_prefix(1);
  int64_t value = 0;
  std::from_chars(link.data(), link.data() + link.size(), value);
  const int64_t id = value / 10'000'000;
  Card card;
  if (!std::in_range<int32_t>(id) || !card.makeInfo(id, value / 10'000 % 1000, value / 10 % 1000))
    return {};
  return card;
}

}  // namespace kelvara
