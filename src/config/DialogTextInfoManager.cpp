#include "config/DialogTextInfoManager.h"

#include "base/Lookup.h"
#include "base/Settings.h"
#include "config/XmlTable.h"

namespace kelvara {

namespace {

bool isRemembered(int32_t id) { return id >= 0 && id <= 9999; }

}  // namespace

void DialogSentenceInfo::read(const XmlElement& row) {
  row("icon", icon, "text", text, "dubbing", dubbing);
  isLeft = row.number("side") == 0;
}

void DialogTextInfo::read(const XmlElement& row) {
  id = row.number("id");
  fill(sentences, row.children("sentence"));
}

void DialogTextInfoManager::load(std::string_view path) {
  refill(dialogues_, XmlFile(path).children("DialogText"), "id", keepFirst);
}

const DialogTextInfo* DialogTextInfoManager::getDialogText(int32_t id) const {
  return findIn(dialogues_, id);
}

bool DialogTextInfoManager::isDialogRead(int32_t id) const {
  return isRemembered(id) && id <= Settings::instance().get(stored::kDialogProcess);
}

void DialogTextInfoManager::saveDialogProcess(int32_t id) {
  if (!isRemembered(id)) return;
  Settings::instance().set(stored::kDialogProcess, id);
  Settings::instance().flush();
}

}  // namespace kelvara
