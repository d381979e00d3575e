#pragma once
#include <cstdint>
#include <optional>

namespace qel {
/// True while the new-player guide leads the player.
inline bool BFreshGuide = false;
/// The guide's chapter, nothing before it begins.
inline std::optional<int64_t> FreshGuideID;
/// The chapter that the world map plays when it opens, 0 for none.
inline int TutorialGuideID = 0;
}  // namespace qel
