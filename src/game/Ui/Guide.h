#pragma once
#include <cstdint>
#include <functional>
#include <optional>

#include "game/Tools/Hook.h"
#include "game/Tools/UserEventManager.h"

class Node;

namespace qel {
/// True while the new-player guide leads the player.
inline bool BFreshGuide = false;
/// The guide's chapter, nothing before it begins.
inline std::optional<int64_t> FreshGuideID;
/// The step with which the guide goes on in the next scene, 0 for none.
inline int TutorialGuideID = 0;

/// What screens and scenes tell the guide. It lights their controls by name and touches these itself.
namespace guide {
/// The player has done, or a screen has shown, what the guide may wait for. Silent while no guide runs.
inline void done() {
  if (BFreshGuide) eventManager->sendEvent("guideNextStep");
}
/// Said twice by a screen that asks for its data: once it is open, and with its first data. The guide goes on after the second.
inline void ready() {
  if (BFreshGuide) eventManager->sendEvent("guideNextStep", Value::list({2}));
}
/// Starts or resumes the guide where a chapter is due: city, world map and gold mine call it on each entry with the node over which
/// it lies, the city after a campaign fight, too.
inline Hook<void(Node& over)> check{"the guide"};
/// Tells the story that stands before or after a fight for a campaign stage, then calls `then`; at once where there is none.
inline Hook<void(Node& over, int64_t stageId, bool after, std::function<void()> then)> story{
    "the stories of fights", [](Node&, int64_t, bool, std::function<void()> then) { then(); }};
}  // namespace guide
}  // namespace qel
