#include <gtest/gtest.h>

#include "base/Notifications.h"

namespace kelvara {
namespace {

TEST(Notifications, ReachTheirListeners) {
  Notifications notifications;
  std::string heard;
  const int first = 0, second = 0;
  const auto hear = [&](const char* who) {
    return [&heard, who](const Notifications::Details& details) {
      heard += who + (details.empty() ? "" : details.at("id")) + " ";
    };
  };
  notifications.listen(&first, "gold", hear("a"));
  notifications.listen(&first, "level", hear("b"));
  notifications.listen(&second, "gold", hear("c"));
  notifications.post("gold", {{"id", "7"}});
  notifications.forget(&first, "gold");
  notifications.post("gold");
  notifications.post("level");
  notifications.forget(&first);
  notifications.post("level");
  EXPECT_EQ(heard, "a7 c7 c b ");
}

TEST(Notifications, ListenersComeAndGoMeanwhile) {
  Notifications notifications;
  std::string heard;
  const int first = 0, second = 0, late = 0;
  notifications.listen(&first, "x", [&, own = std::string(100, 'x')](auto&) {
    notifications.forget(&first);
    notifications.forget(&second);
    for (int i = 0; i < 100; ++i) notifications.listen(&late, "x", [&](auto&) { heard += "l"; });
    notifications.post("y");
    heard += own.substr(0, 1);  // still valid, though its entry is gone and the list has moved
  });
  notifications.listen(&second, "x", [&](auto&) { heard += "never"; });
  notifications.listen(nullptr, "y", [&](auto&) { heard += "y"; });
  notifications.post("x");
  EXPECT_EQ(heard, "yx") << "a listener added meanwhile is first called for the next post";
  notifications.post("x");
  EXPECT_EQ(heard, "yx" + std::string(100, 'l'));
}

}  // namespace
}  // namespace kelvara
