#pragma once
#include "engine/Node.h"
#include "game/Data/CCityWarData.h"

namespace qel::ui {
/// Hides a window when its mask is touched, so that it can be shown again.
inline void hidesByMask(Node& mask, Node& window) {
  mask.setTouchHandler([&window](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Ended) window.setVisible(false);
    return true;
  });
}

/// What a soldier has done for his side, by his troop: its name, its picture and the number.
struct WarMerit {
  const char *word, *picture;
  int64_t num;
};
WarMerit meritOf(const data::CGVGWarUnitData& unit);
}  // namespace qel::ui
