#include "engine/Pool.h"

#include <vector>

namespace kelvara {

namespace {
/// Never destroyed: static objects may still call `releaseLater` when the program ends.
std::vector<Ref*>& pool() {
  static auto& objects = *new std::vector<Ref*>;
  return objects;
}
}  // namespace

void releaseLater(Ref* object) { pool().push_back(object); }

void releasePooled() {
  // By index: destructors may add more.
  for (size_t i = 0; i < pool().size(); ++i) pool()[i]->release();
  pool().clear();
}

}  // namespace kelvara
