#pragma once
#include <functional>

/// The fight of a request that was accepted while another one is on the screen.
namespace qel::sparring {
/// Has it begin at once, or when the player has left the fight, the result or the loading scene that he sees.
void begin(std::function<void()> fight);
/// Nothing waits any more: the link is lost or the player logs out.
void forget();
}  // namespace qel::sparring
