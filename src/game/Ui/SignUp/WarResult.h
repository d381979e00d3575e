#pragma once
#include "game/Tools/Hook.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// Opens the result of a city's war over a screen; `body` is the server's record of it.
inline Hook<void(Layer& over, const Value& body, int64_t cityId)> showWarResult{"war result"};
}  // namespace qel::ui
