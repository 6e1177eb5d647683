#include "server/Answers.h"

#include <cstdlib>
#include <map>

#include "base/Log.h"
#include "base/Lookup.h"

namespace kelvara {

namespace {

std::map<int32_t, AnswerRow>& all() {
  static std::map<int32_t, AnswerRow> rows;
  return rows;
}

}  // namespace

Answers::Answers(std::initializer_list<AnswerRow> rows) {
  for (const AnswerRow& row : rows) {
    if (all().emplace(row.typeId, row).second) continue;
    log("request {} has two answers", row.typeId);
    std::abort();
  }
}

const AnswerRow* Answers::find(int32_t typeId) { return findIn(all(), typeId); }

}  // namespace kelvara
