#include "base/Notifications.h"

namespace kelvara {

namespace {

/// While `post` walks over the entries, none is erased: they only lose their listeners.
template <class Entries, class Test>
void silence(Entries& entries, bool posting, Test test) {
  if (!posting) {
    std::erase_if(entries, test);
    return;
  }
  for (auto& entry : entries)
    if (test(entry)) entry.listener = nullptr;
}

}  // namespace

void Notifications::listen(const void* owner, std::string_view name, Listener listener) {
  entries_.push_back({owner, std::string(name), std::move(listener)});
}

void Notifications::forget(const void* owner, std::string_view name) {
  silence(entries_, posting_ > 0,
          [&](const Entry& entry) { return entry.owner == owner && entry.name == name; });
}

void Notifications::forget(const void* owner) {
  silence(entries_, posting_ > 0, [&](const Entry& entry) { return entry.owner == owner; });
}

void Notifications::post(std::string_view name, const Details& details) {
  ++posting_;
  for (size_t i = 0, count = entries_.size(); i < count; ++i) {
    if (entries_[i].name != name || !entries_[i].listener) continue;
    const Listener listener = entries_[i].listener;  // a copy: the entry may be silenced or move
    listener(details);
  }
  if (--posting_ == 0) std::erase_if(entries_, [](const Entry& entry) { return !entry.listener; });
}

}  // namespace kelvara
