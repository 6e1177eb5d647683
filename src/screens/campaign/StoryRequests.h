#pragma once

#include <cstdint>
#include <functional>

// The requests that more than one screen of the story and the weekday events makes.

namespace kelvara {

class Node;

/// Asks for today's chances. Whatever becomes of that, `show` follows, if the screen is still on
/// stage, and no error is shown.
void updateProcess(Node* screen, const std::function<void()>& show);

/// The same for the VIP stages, but `show` waits for the reply.
void updateVipProgress(Node* screen, const std::function<void()>& show);

/// Gives the player the rewards of `count` explorations of a level.
void explore(Node* screen, int32_t level, int32_t count, const std::function<void()>& then = [] {});

}  // namespace kelvara
