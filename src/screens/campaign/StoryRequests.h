#pragma once

#include <cstdint>
#include <functional>

// Requests shared by the screens of the story and of the weekday events.

namespace kelvara {

class Node;

/// Fetches today's chances, then runs `show` if the screen is still on stage. It also runs after a
/// refusal, which is not reported. Nothing happens while another request is pending.
void updateProcess(Node* screen, const std::function<void()>& show);

/// The same for the VIP stages, but a refusal is shown, and `show` doesn't run after it.
void updateVipProgress(Node* screen, const std::function<void()>& show);

/// Explores a level `count` times, or once for 0, and gives the player the rewards.
void explore(Node* screen, int32_t level, int32_t count, const std::function<void()>& then = [] {});

}  // namespace kelvara
