#pragma once
#include <memory>

#include "game/Ui/Comm/Fights.h"

namespace qel::ui {
// The windows in which the player lines up his troop against an enemy, and starts the fight.
std::unique_ptr<Layer> beforeStage(const StageFight& stage);
/// `floor` is the one to be fought for.
std::unique_ptr<Layer> beforeFloor(int64_t floor, bool everWon);
std::unique_ptr<Layer> beforeInstance(const InstanceFight& stage);
/// `riskId` is the challenger's row of armpiecerisk, `star` his grade.
std::unique_ptr<Layer> beforePiece(const PieceFight& piece, int64_t riskId, int64_t star);
}  // namespace qel::ui
