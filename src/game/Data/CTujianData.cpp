/*
 * Rebuilds the atlas views from the collected ids, filing each entry under "All" and under its
 * quality, so quality 4 goes to "Purple".
 */
#include "game/Data/CTujianData.h"

#include "game/Tools/Tools.h"

namespace data {
void CTujianData::onParsed(int) {
  static constexpr const char* kNames[] = {"Green", "Blue", "Purple", "Orange", "Red", "Gold"};  // quality 2 to 7
  // Both views are emptied, though only the one for `type` is filled; the six quality keys exist
  // even when nothing was collected.
  hero = equip = {{"All", {}}};
  for (auto name : kNames) hero[name], equip[name];
  auto& view = type == 1 ? hero : equip;
  for (auto& group : infoList) {
    if (group->color < 2 || group->color > 7) continue;
    for (auto id : group->endIdList) {
      const auto row = type == 1 ? qel::Tools->takeConfig("config/Data/hero/SysHero", id) : qel::Tools->getItemConfig(id);
      if (!row) continue;
      view["All"][id] = view[kNames[group->color - 2]][id] =
          type == 1 ? Entry{row.text("picPath") + ".png", row.text("name"), row.num("evaluate")}
                    : Entry{row.text("iconPath") + ".png", row.text("itemName"), row.num("color")};
    }
  }
}
}  // namespace data
