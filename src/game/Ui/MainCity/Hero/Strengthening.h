#pragma once
#include "game/Data/CTreasure.h"
#include "game/Ui/Comm/Shortage.h"
#include "game/Ui/UiBase/Layer.h"
#include "layouts/parts/costLine.h"

/// Raising the level of the equipment that heroes wear, as hero screen and smithy do it.
namespace qel::ui {
/// What it costs to bring a piece to that level: copper, then material. Empty if there is no such level.
std::vector<Need> strengthenCost(const data::CTreasure& piece, int64_t level);
void showCost(const std::vector<config::parts::costLine>& lines, const std::vector<Need>& cost);

/// Asks for one level more or ten, and shows where to get what is short. `from` is the class name of the screen that asks.
void strengthen(Layer& screen, const std::vector<Ref<Button>>& buttons, int64_t heroId, int pos, int levels, const std::vector<Need>& cost, const char* from);
}  // namespace qel::ui
