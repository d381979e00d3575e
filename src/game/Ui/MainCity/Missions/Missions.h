#pragma once
#include <memory>
#include <vector>

#include "game/Data/CUserMissionList.h"
#include "game/Tools/Table.h"

namespace qel::ui {
/// A mission of the player with its row of the table.
struct Mission {
  std::shared_ptr<data::CUserMissionInfo> info;
  Row row;
  bool finished() const { return info->status == 1; }
};
/// All that the table knows, as screens list them: completed ones first, then by section and number.
std::vector<Mission> missionsInOrder();
}  // namespace qel::ui
