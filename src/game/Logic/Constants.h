#pragma once
#include <map>
#include <optional>
#include <string>

/// Names that several parts of the game share.
namespace qel {
// clang-format off
/// Where the main city goes on once another screen has closed: SOURCE_2_TARGET.
namespace AutoSwithType {
enum : int {
  NONE, TOWER_2_HERO, TOWER_2_SMITH, BATTLE_2_HERO, BATTLE_2_SMITH, BATTLE_2_SCHOOL, BATTLE_2_DRILL, BATTLE_2_PUB,
  BATTLE_2_FORMATION, PUB_HERO, ACTIVE_HERO, MISSION_HERO, TOWER_2_SCHOOL, TOWER_2_DRILL, TOWER_2_PUB, TOWER_2_FORMATION,
};
}

/// The kind of a combat, which picks its result window.
namespace combatType {
enum : int {
  GREATE_WAR = 1, TOWER = 40, GVG_REPLAY = 50, RISK = 80, AREAN = 90, GOLD_MINE = 98, FIEF = 105, InstanceWar = 107, ARMPIECE = 108,
};
}

/// The classes of bag items.
enum class ItemType { consumes, equip, fragment, gem, heroFragment };

/// The real-time country war.
namespace GVG {
namespace GroupType { enum : int { MID, ATTACK, DEFFENSE }; }
namespace TroopType {
enum : int { XIAN_ZHEN_YING = 1, QI_XIE_YING, ZI_ZHONG_YING, YUAN_JUN, GUO_JIA_JUN_DUI };  // the last is the national army
}
namespace DeadType { enum : int { PLAYER = 1, TOWER }; }
namespace BroadCastType {
enum : int {
  KILL3TO10 = 1, KILL50, KILL100, KILL150, KILL200, KILL250, KILL300, revenge, end_kill, firstFood_house, firstFood_GuanAi,
  firstFood_BiLei, firstReach,
};
/// The banner of so many wins in all, or nothing.
inline std::optional<int> ofKills(int count) {
  return count >= 50 && count <= 300 && count % 50 == 0 ? std::optional(KILL50 + count / 50 - 1) : std::nullopt;
}
}  // namespace BroadCastType
/// Drawing order of the war scene's layers.
namespace ZORDER { enum : int { COMBAT_MAP = -1, FORTRESS_INFO = 2, BE_KILLED, BROADCAST_MSG }; }
inline constexpr int COUNT_DOWN_INTERVAL_TIME = 2, COUNT_DOWN_INTERVAL_PROGRESS = 5, MY_MOVE_INTERVAL = 1;  // frames
// clang-format on
inline constexpr int NOT_NPC_MAX_COUNTRY_ID = 5;  // countries above are held by the computer
}  // namespace GVG

inline constexpr int FRAME_COUNT_PER_SECOND = 30;  // what the war scene takes for a second

namespace MSG_CMD_NUM {
enum : int { RiskCombat = 10399 };
}

namespace LoginType {
enum : int { PELMO = 1 };
}
/// What the next loading scene does.
namespace ToLoadingType {
enum : int { RECONNECT = 1, SWITCH_ACCOUNT, PELMO_SWITCH_ACCOUNT };
}
/// What the login scene opens first.
namespace EnterLoginSceneType {
enum : int { START_LOGIN = 1, START_SELECT };
}

/// Editions of the application by name: the iOS bundle and the Android package of each.
inline const std::map<std::string, std::string> iosBundleId, androidPackName;
}  // namespace qel

// Keys of the device's storage.
inline constexpr char LOCAL_IF_NOT_BE_PUSHED_KEY[] = "local_if_not_be_pushed_key";  // "yes": no push notifications
inline constexpr char UD_JUMP_FIGHT_ANIMI_RISK[] = "ud_jump_fight_animi_risk";      // "yes": campaign combats show their result at once
inline constexpr char UD_JUMP_FIGHT_ANIMI_TOWER[] = "ud_jump_fight_animi_tower";
inline constexpr char UD_SHOW_NPC_ANIMI_RISK[] = "ud_show_npc_animi_risk";          // + "_" user "_" chapter, "no": shown before
