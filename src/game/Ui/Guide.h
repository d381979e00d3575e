#pragma once

namespace qel {
/// True while the new-player guide leads the player.
inline bool BFreshGuide = false;
}  // namespace qel
