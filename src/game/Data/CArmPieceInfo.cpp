/*
 * Derives a piece's bonuses, the cost of its next level and its worth as material from two tables,
 * afresh after each parse.
 */
#include "game/Data/CArmPieceInfo.h"

#include "game/Tools/Tools.h"

namespace data {
void CArmPieceInfo::onParsed(int) {
  config = {};
  totalExp = 0;
  config.item = qel::Tools->takeConfig("config/Data/main/armpiece", entId);
  if (!config.item) return;
  const auto& levels = qel::Tools->requireConfig("config/Data/main/armpiecelevel");
  // A level's key is the growth id and the level: "3_5" for growth 3 at level 5.
  const auto at = [&, kind = config.item.text("growId") + "_"](int64_t level) { return levels[kind + std::to_string(level)]; };
  auto& goe = config.goe;
  goe.row = at(level);
  if (!goe.row) return;

  const auto first = at(0).groups("addValue");
  for (auto& value : goe.row.groups("addValue")) {
    if (value.size() < 3) continue;
    auto& bonus = goe.values.emplace_back(Bonus{value[0].text(), value[2].text(), value[1].real()});
    if (const auto i = goe.values.size() - 1; i < first.size() && first[i].size() > 1) bonus.base = first[i][1].real();
    bonus.add2 = bonus.add - bonus.base;
  }
  goe.lvNeedExp = at(level + 1).num("needExp");
  totalExp = exp;
  // Level 0 counts too: costs of 0, 100 and 200 and 30 `exp` at level 2 make 330.
  for (int64_t reached = 0; reached <= level; reached++) totalExp += at(reached).num("needExp");
}
}  // namespace data
