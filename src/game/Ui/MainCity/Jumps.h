#pragma once
#include <cstdint>

#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// Goes where a mission or a task is done, by the jump id in its table's row; the window from which the player sets out gives way.
/// False if nothing opened, and then that window stays: a shut feature has said so by a toast, an id may mean nothing.
bool goThere(int64_t jumpId, Layer* from = nullptr);
/// The same for an activity of the calendar, by its id there.
bool goToActivity(int64_t id, Layer* from = nullptr);
}  // namespace qel::ui
