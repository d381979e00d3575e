#pragma once
#include <string>

#include "game/Data/GuildRecords.h"
#include "game/Tools/Table.h"

/// How far a technology of the guild is: five steps lead from one level to the next.
namespace qel::ui::tech {
constexpr int kSteps = 5;
Row step(const data::GuildTechInfo& tech, int64_t step);
/// What the points of a level add up to.
int64_t span(const data::GuildTechInfo& tech);
/// All steps are done: it can be raised.
bool isFull(const data::GuildTechInfo& tech);
bool isMaxed(const data::GuildTechInfo& tech);
/// What a step gives, "12%" or "3".
std::string value(const data::GuildTechInfo& tech, int64_t step);
}  // namespace qel::ui::tech
