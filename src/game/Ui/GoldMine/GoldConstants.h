#pragma once

/// What the gold-mine contest's map is made of.
namespace qel {
// clang-format off
namespace GOLD {
namespace MAP_LAYER { enum : int { BKG = 1, FRAME, COLLECT, BUILDING, ARMY }; }
/// Tiles of the map files. A frame lies around a point: a clash or a hostile range, an enemy, nobody, a friend.
namespace MAP_GID {
enum : int {
  THIEF_BUILDING_1 = 1, THIEF_BUILDING_2 = 2, BASE_BUILDING = 5, FRAME_CONFLICT = 12, FRAME_ENEMY, FRAME_EMPTY, FRAME_FRIEND,
  COUNTRY_BUILDING_ENEMY = 30, COUNTRY_BUILDING_FRIEND = 35,
};
}
/// Drawing order of what is added to the map.
namespace MAP_ZORDER { enum : int { CLICK_MASK = 10, DRAW_NODE = 900, PLATES = 920, CLASH = 950, TROOP = 1000, TROOPUI, CHEST }; }
/// What stands on a point; the last three are parts of a granary.
namespace TILE_TYPE {
enum : int { EMPTY, PLAYER_BASE, MINE, COLLECT, BUFF, PLAYER_TROOP, FOOD, FOOD_ARROW_TOWER, FOOD_EMPTY, FOOD_WALL };
}
/// `userType` of a contest user.
namespace USER_TYPE { enum : int { PLAYER, BRIGAND, COUNTRY_ARMY }; }
/// `status` of an army.
namespace ARMY_STATUS { enum : int { REST = 1, MARCH, HURT }; }
/// `sts` of a brigand.
namespace BRIGAND_STS { enum : int { CAMP, ARRIVING, CHEST = 3 }; }
/// `oreType` of an area: shared by two countries, of one country, and that of the new-player guide.
namespace ORE_TYPE { enum : int { LARGE = 1, SMALL, FRESH }; }
/// `sts` of the contest record.
namespace CONTEST { enum : int { CLOSED = -1, RUNS, OVER }; }
}  // namespace GOLD

namespace goldConstant {
/// Where an army marches to.
namespace TroopMoveToType { enum : int { BUFF = 1, ENEMY, FRIEND, FOOD, HOME, OTHER }; }
}  // namespace goldConstant
// clang-format on
}  // namespace qel
