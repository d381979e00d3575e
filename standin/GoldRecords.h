#pragma once
#include <cmath>

#include "Fight.h"
#include "Player.h"
#include "engine/Clock.h"

/// The records of the gold mine's map and the tables behind them, for the files that `GoldField` is written in.
namespace gold {
constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond;
constexpr int64_t kBrigand = 900010, kNearBrigand = 900020, kRaider = 900030, kNearRaider = 900040, kCamps = 910000;  // an army has ten times that id and more
enum { kLarge = 1, kSmall, kNewcomers };  // `oreType` of an area
enum { kMine = 1, kCollect, kBuff, kGround, kWall, kGranary, kTower, kYard };  // `pointType` of OrePoint
enum { kRest = 1, kMarching, kHurt };
enum { kMoreGold = 1, kRecruits, kFaster, kStronger };  // charms
enum { kPlayer, kThief, kArmy };
constexpr int64_t kChest = 3;  // the `sts` of a brigand who has fled
constexpr int64_t kVictories = 3;  // over a brigand, until he does

inline Row settings() { return tables.takeConfig("config/Data/main/GoldMineConfig", 1); }
inline Row brigandRules() { return tables.takeConfig("config/Data/battle/GoldBrigandConfig", 1); }
inline Row campRow(int64_t kind) { return tables.takeConfig("config/Data/battle/GoldBrigandNpc", kind); }
inline int64_t campPower(int64_t kind) { return npcLineUp(campRow(kind).num("npcId"))["teamPower"].num(); }
inline Row areaRow(int64_t area) { return tables.takeConfig("config/Data/main/OreArea", area); }
/// Whether an area lies at a country's border.
inline bool isAt(const Row& area, const Value& country) { return area["countryId1"] == country || area["countryId2"] == country; }
inline double apart(int64_t a, int64_t b) { return std::hypot(double(a / 100 % 100 - b / 100 % 100), double(a % 100 - b % 100)); }

/// Whether an army waits in its own base.
inline bool isHome(const Value& army) { return army["status"].num() == kRest && !army["flag"].num(); }

inline void hurt(Value& army, int64_t seconds) {
  army.set("status", kHurt);
  army.set("armyPercent", 0);
  army.set("zhongShangTime", deviceTime() + seconds * kSecond);
}

/// What everybody sees of somebody.
inline Value cardOf(const Value& person) {
  Value card{{"userLv", person["usrLv"]}, {"guildId", person["guildId"].num()}, {"guildName", person["guildName"].text()}};
  for (auto field : {"userId", "userName", "icon", "countryId", "power"}) card.set(field, person[field]);
  return card;
}

/// Somebody as the contest knows him.
inline Value contestant(const Value& person, int64_t point, int type = kPlayer) {
  Value user{{"userType", type}, {"pointId", point},          {"heartNum", 0},    {"maxHeartNum", 4}, {"reliveNum", 0}, {"maxReliveNum", 3}, {"killNum", 0},
             {"goldNum", 0},     {"startTime", deviceTime()}, {"protectTime", 0}, {"moveCityCD", 0}};
  setAll(user, cardOf(person));
  return user;
}

/// Whose armies guard each other's bases; a country's camp is friends with all its players.
inline bool friends(const Value& one, const Value& other) {
  if (other["userType"].num() == kArmy) return one["countryId"] == other["countryId"];
  return one["guildId"].num() && one["guildId"] == other["guildId"];
}

/// Until when somebody has a charm, or 0.
inline int64_t charmEnd(const Value& user, int64_t charm) {
  int64_t end = 0;
  for (auto& one : user["buffList"].items())
    if (one["id"].num() == charm) end = std::max(end, one["endTime"].num());
  return end;
}
inline int64_t charmPercent(int64_t charm) { return tables.takeConfig("config/Data/main/GoldBuff", charm).num("percent"); }
}  // namespace gold
