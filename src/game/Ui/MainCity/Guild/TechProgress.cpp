/*
 * Works out a guild technology's progress from the config rows for its level and steps, keeping no
 * state of its own.
 */
#include "game/Ui/MainCity/Guild/TechProgress.h"

#include "game/Data/CDataCenter.h"

namespace qel::ui::tech {
Row step(const data::GuildTechInfo& tech, int64_t step) { return dataCenter->takeGuildTechConfig(tech.entId, tech.level, int(step)); }
// If step 1 starts at 100 and step 5 ends at 600, the level spans 500 points.
int64_t span(const data::GuildTechInfo& tech) { return step(tech, kSteps).num("maxExp") - step(tech, 1).num("minExp"); }
// Being on the fifth step isn't enough: the points must also equal the whole span.
bool isFull(const data::GuildTechInfo& tech) { return tech.curProgress == kSteps && tech.techPoint == span(tech); }
bool isMaxed(const data::GuildTechInfo& tech) { return tech.level >= Tools->takeConfig("config/Data/main/Technology", tech.entId).num("maxLevel"); }

std::string value(const data::GuildTechInfo& tech, int64_t number) {
  const Row row = step(tech, number);
  return step(tech, 1).text("effTypeId") == "BUILD_SPEED" ? row["para2"].toText() : row["para1"].toText() + "%";
}
}  // namespace qel::ui::tech
