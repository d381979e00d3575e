#pragma once

/// Frames a second.
inline constexpr int CC_ANIMATION_INTERVAL = 45;
