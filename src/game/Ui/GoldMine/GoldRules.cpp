/*
 * Answers questions about the open area from GoldMineWarData and the config tables, and keeps no
 * state of its own. The answers build on each other: myArmy starts from me, marchCost from
 * contestRuns, and readiness, state and end time of an army all rest on isSeriousInjury.
 */
#include "game/Ui/GoldMine/GoldRules.h"

#include "engine/Format.h"
#include "game/Data/CDataCenter.h"
#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/GoldConstants.h"

namespace qel::gold {
bool isInside() { return GoldMineWarData->goldMineId != 0; }
User user(int64_t userId) { return GoldMineWarData->goldUsers.get(userId); }
User me() { return user(dataCenter->getMyUserId()); }
bool clashes(int64_t guildId, const User& neighbour) {
  // Two players without a guild clash too, as a guildId of 0 matches nobody.
  return neighbour && neighbour->userType == GOLD::USER_TYPE::PLAYER && (!guildId || neighbour->guildId != guildId);
}

std::shared_ptr<Army> myArmy(int64_t armyType) {
  const User own = me();
  if (own)
    for (auto& [id, army] : own->armyList)
      if (army->userId == own->userId && army->armyType == armyType) return army;
  return nullptr;
}

// An sts of 0 means that the contest runs, but only once it has been given.
bool contestRuns() { return isInside() && GoldMineWarData->sts.given() && GoldMineWarData->sts == 0; }
Row getGoldMineConfig() { return Tools->takeConfig("config/Data/main/GoldMineConfig", 1); }
std::string marchCost() {
  const int64_t cost = getGoldMineConfig().num("armyOutCost");
  // Half is rounded up: 5 becomes 3, 4 becomes 2.
  return std::to_string(contestRuns() ? (cost + 1) / 2 : cost);
}

std::string areaName(int64_t goldMineId) { return Tools->takeConfig("config/Data/main/OreArea", goldMineId).text("name"); }
std::string countryWord(int64_t countryId) {
  constexpr const char* words[] = {"", "吴", "魏", "蜀", "吕", "袁"};
  // An id outside 1 to 5 falls back to the empty first entry.
  return words[countryId >= 1 && countryId <= 5 ? countryId : 0];
}
Color countryColor(int64_t countryId) {
  constexpr Color colors[] = {{255, 255, 255}, {235, 36, 21}, {29, 151, 255}, {70, 230, 27}, {161, 74, 251}, {255, 192, 0}};
  return colors[countryId >= 1 && countryId <= 5 ? countryId : 0];
}

std::string amount(int64_t number) {
  if (number <= 10000) return std::to_string(number);
  // 123456 gives 12 and 3456 / 100 = 34, so "12.34". 120000 gives "12.00", which loses its zeros
  // and then its point. The point also stops the loop before it reaches zeros of the whole part.
  std::string text = format("%d.%02d", int(number / 10000), int(number % 10000 / 100));
  while (text.back() == '0') text.pop_back();
  if (text.back() == '.') text.pop_back();
  return text + "万";
}

const char* typePicture(int64_t armyType) { return armyType == 1 ? "G_armyType_zhu.png" : armyType == 2 ? "G_armyType_fu.png" : "G_armyType_bei.png"; }
// Multiplied before it is divided, to lose less: 1005 * 7 / 10 is 703, while 1005 / 10 * 7 would
// be 700.
int64_t typePower(int64_t armyType, int64_t power) { return armyType == 2 ? power * 7 / 10 : armyType == 3 ? power * 3 / 10 : power; }

// Where an end time is known the clock decides, and the status counts only without one.
bool isSeriousInjury(const Army& army) { return army.zhongShangTime ? Tools->getDuringTime(army.zhongShangTime) > 0 : army.status == GOLD::ARMY_STATUS::HURT; }
bool isReady(const Army& army) { return (army.status == GOLD::ARMY_STATUS::REST || army.status == GOLD::ARMY_STATUS::HURT) && !isSeriousInjury(army); }
State stateOf(const Army& army) {
  // Asked before the injury, so busyUntil gives the end of the march for an army that is on its
  // way.
  if (army.status == GOLD::ARMY_STATUS::MARCH) return State::Marches;
  if (isSeriousInjury(army)) return State::Hurt;
  return army.flag == 1 ? State::Guards : State::Waits;
}
const char* statePicture(State state) {
  // Has to keep the order of State, whose value is the index.
  constexpr const char* pictures[] = {"G_army_state_wait.png", "G_army_state_defence.png", "G_army_state_walk.png", "G_army_state_hurt.png"};
  return pictures[int(state)];
}
int64_t busyUntil(const Army& army) {
  const State state = stateOf(army);
  return state == State::Marches ? int64_t(army.endime) : state == State::Hurt ? int64_t(army.zhongShangTime) : 0;
}
}  // namespace qel::gold
