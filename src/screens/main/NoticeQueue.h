#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <string_view>

#include "model/SocialRecords.h"

namespace kelvara {

/// The server's notices, queued for the ticker. They are told apart by their times alone. The time
/// of the newest one shown is stored, so that none comes again after a restart.
class NoticeQueue {
 public:
  /// Reads the stored time, if there is one.
  void load();
  /// False for a notice that isn't newer than all before it.
  bool add(const Notice& notice);
  /// The notice won't come again after a restart.
  void countAsShown(const Notice& notice);
  /// Counts the current notice as shown and makes the next one, if any, pending.
  void nextNotice();
  /// Makes `notice` pending at once. False when it is the current one.
  bool setNotice(const Notice& notice);

  /// The notice that waits to become the next line, or null.
  const Notice* pending() const { return isPending_ ? &current_ : nullptr; }

 private:
  std::deque<Notice> waiting_;
  Notice current_;
  bool isPending_ = false;
  DateTime lastShown_;  // the newest one, since urgent notices overtake others
  int64_t newest_ = 0;  // of all that were queued or shown, in seconds
};

/// The rich text of a notice. Nothing for an unknown kind, or a prize that the tables lack.
std::optional<std::string> noticeLine(const Notice& notice);

/// The card behind a link in such a line: its id, three digits each for level and stars, and a last
/// digit that is ignored. Nothing for an unknown card, or if the link doesn't start with a number.
std::optional<Card> linkedCard(std::string_view link);

}  // namespace kelvara
