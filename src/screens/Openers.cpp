#include "ui/widgets/Openers.h"

#include "app/UIDeleteAccount.h"
#include "base/Log.h"

namespace kelvara::openers {

namespace {

Node* missing(const char* what) {
  log("Not there yet: {}", what);
  return nullptr;
}

}  // namespace

Node* cardDetail(const Card&) { return missing("card detail"); }

Node* strategyDetail(const Strategy&) { return missing("strategy detail"); }

Node* inscriptionDetail(int32_t) { return missing("inscription detail"); }

Node* runeDetail(int32_t) { return missing("rune detail"); }

Node* skinDetail(int32_t) { return missing("skin detail"); }

Node* cardCatalogue(std::function<void(int)>) { return missing("card catalogue"); }

Node* dropSources(int, int32_t, bool, std::function<void()>) { return missing("drop sources"); }

Node* lineup(const BattlePlayerInfo&) { return missing("lineup"); }

Node* playerPanel() { return missing("player panel"); }

Node* loginCalendar(std::function<void()>) { return missing("login calendar"); }

Node* giftCode() { return missing("gift code"); }

Node* deleteAccount() { return UIDeleteAccount::create(); }

void setEventPage(int) { missing("event hub"); }

}  // namespace kelvara::openers
