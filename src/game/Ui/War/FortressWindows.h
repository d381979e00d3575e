#pragma once
#include "engine/Node.h"
#include "game/Data/CCityWarData.h"
#include "game/Ui/War/CGVGFortress.h"
#include "layouts/parts/fortressHead.h"
#include "layouts/parts/fortressTitle.h"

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

/// Those of its men whom this client knows.
std::vector<const CGVGSoldier*> soldiersIn(const CGVGFortress& fortress);
/// Fills the parts that show a fortress at the head of its windows.
void showFortress(const config::parts::fortressTitle& title, const config::parts::fortressHead& ui, const CGVGFortress& fortress);
}  // namespace qel::ui
