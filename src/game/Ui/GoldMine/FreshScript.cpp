// The guide's script of the gold mine: what the server would send if this were a contest.
#include "engine/Log.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
namespace {
using namespace GOLD;
// Times are in milliseconds, so a march of 5000 lasts five seconds.
constexpr int64_t kHome = 20907, kCamp = 21007, kThief = 111111, kThiefNpc = 620, kMinutes30 = 1800000, kMarch = 5000, kLongAgo = 1480646454582;

Value army(int64_t id, int64_t userId, int64_t type, int64_t pos, int64_t status = ARMY_STATUS::REST) {
  return {{"id", id},           {"userId", userId}, {"armyType", type}, {"pos", pos},    {"status", status},   {"flag", 0},
          {"armyPercent", 100}, {"atkType", 0},     {"fastNum", 0},     {"fastTime", 0}, {"zhongShangTime", 0}};
}

/// One of the player's three on its way.
Value marching(int64_t type, int64_t from, int64_t to) {
  // The id follows from the type, 10001 to 10003, so this message speaks of the same armies that
  // settle() created. The thief's army has 10004 and can't collide with them.
  Value told = army(10000 + type, KingData->BaseInfoData->userId, type, 1, ARMY_STATUS::MARCH);
  // The clock is read once, which keeps start and end exactly kMarch apart.
  const int64_t now = Tools->getTime();
  for (auto& [field, value] :
       std::initializer_list<std::pair<const char*, int64_t>>{{"sourcePointid", from}, {"pointId", to}, {"startTime", now}, {"endime", now + kMarch}})
    told.set(field, value);
  return told;
}

/// A base with its armies, as "BuildBaseMsg" brings it.
Value base(int64_t userId, const std::string& name, int64_t pointId, Value armies) {
  // Level, icon and country are borrowed from the player, so each scripted base belongs to his
  // country. Callers override single fields with set() afterwards.
  const auto& me = *KingData->BaseInfoData;
  return {
      {"userId", userId},
      {"userName", name},
      {"userType", USER_TYPE::PLAYER},
      {"userLv", int64_t(me.usrLv)},
      {"icon", me.icon.text()},
      {"countryId", int64_t(me.countryId)},
      {"guildId", 0},
      {"guildName", ""},
      {"pointId", pointId},
      {"power", 1000},
      {"goldNum", 0},
      {"heartNum", 0},
      {"maxHeartNum", 4},
      {"killNum", 0},
      {"reliveNum", 0},
      {"maxReliveNum", 3},
      {"startTime", kLongAgo},
      {"armyList", std::move(armies)}};
}

void build(const Value& user) { goldMineWar->doBuildBaseRes({{"goldUser", user}, {"moveNum", 0}}); }
// Serves both the start of the way home and the arrival: an army from marching() carries MARCH
// with its times, one from army() is at REST.
void tellArmy(const Value& army) { goldMineWar->doArmyBackArrive({{"army", army}}); }

void settle() {
  Value armies = Value::list(), me;
  for (int64_t type = 1; type <= 3; type++) armies.push(army(10000 + type, KingData->BaseInfoData->userId, type, type));
  me = base(KingData->BaseInfoData->userId, KingData->BaseInfoData->userName, kHome, armies);
  me.set("moveCityCD", kLongAgo);
  me.set("protectTime", kLongAgo + 60002);
  build(me);
}

// Starts from an ordinary base and replaces the fields that make it a brigand, so the player's
// level and icon give way to 5 and "1". The camp is due to change its state 30 minutes from now.
void thiefAppears() {
  Value thief = base(kThief, "流寇", kCamp, Value::list({army(10004, kThief, 1, 1)}));
  for (auto& [field, value] : std::initializer_list<std::pair<const char*, int64_t>>{
           {"userType", USER_TYPE::BRIGAND},
           {"userLv", 5},
           {"goldNpcId", kThiefNpc},
           {"power", 1},
           {"sts", BRIGAND_STS::CAMP},
           {"nextStsTime", Tools->getTime() + kMinutes30},
           {"maxReliveNum", 0},
           {"moveCityCD", 0},
           {"startTime", 0}})
    thief.set(field, value);
  thief.set("icon", "1");
  build(thief);
}

// Turns the camp into a chest under the same user id, asks the server for the guide's item, lets
// the guide go on, and only then sends army 1 home.
void thiefIsBeaten() {
  goldMineWar->doUpdatePlayer(
      {{"userId", kThief},
       {"userName", "流寇"},
       {"userLv", 5},
       {"userType", USER_TYPE::BRIGAND},
       {"sts", BRIGAND_STS::CHEST},
       {"nextStsTime", Tools->getTime() + kMinutes30}});
  messageManager->sendProtocol("GainGuideItem", {{"type", 1}});
  eventManager->sendEvent("unLockStep");
  tellArmy(marching(1, kCamp, kHome));
}

void thiefLeaves() {
  goldMineWar->doDelUser({{"userId", kThief}});
  goldMap->clearRange();
  eventManager->sendEvent("guideNextStep");
  tellArmy(marching(3, kCamp, kHome));
}

// Steps 3 to 5 are the round trip of army 1 (out, victory and way back, rest at home), steps 6 to
// 8 that of army 3. A step outside 1 to 8 does nothing.
void play(int step) {
  const int64_t me = KingData->BaseInfoData->userId;
  switch (step) {
    case 1: return settle();
    case 2: return thiefAppears();
    case 3: return goldMineWar->doArmyOutRes({{"army", marching(1, kHome, kCamp)}});
    case 4: return thiefIsBeaten();
    case 5: return tellArmy(army(10001, me, 1, 1));
    case 6: return goldMineWar->doArmyOutRes({{"army", marching(3, kHome, kCamp)}});
    case 7: return thiefLeaves();
    case 8: return tellArmy(army(10003, me, 3, 1));
  }
}
}  // namespace

void CGoldMineLayer::buildFresh() {
  if (!goldMineWar) return;
  const std::tuple<int64_t, const char*, int64_t> lords[] = {{20001, "张燕", 20710}, {20002, "韩遂", 21009}, {20003, "严白虎", 21110}};
  // Each lord has a single army of type 1 that shares his user id.
  for (auto& [id, name, point] : lords) build(base(id, name, point, Value::list({army(id, id, 1, 1)})));
}

// Plays the given step, or else the one whose turn it is, starting with 1. With advance the count
// moves to the step after the one played: a count of 4 plays 4 and becomes 5. Without it the count
// stays, so a step can be played out of turn.
void CGoldMineLayer::testFresh(std::optional<int> step, bool advance) {
  const int turn = countStep_.value_or(1), now = step.value_or(turn);
  if (now > 1 && !(goldMineWar && goldMineWar->getPlayerMe())) cclog("the guide's script has come to step %d without a base", now);
  if (goldMineWar) play(now);
  countStep_ = advance ? now + 1 : turn;
}

void CGoldMineLayer::onArmyArrived(int64_t armyType) {
  if (!BFreshGuide || !countStep_) return;
  // From a count of 5 on, army 1 can only be coming home, which is step 5. It is played without
  // moving the count: if that is already 7 because army 3 has set out, the arrival of army 3 still
  // finds step 7.
  if (armyType == 1 && *countStep_ >= 5) testFresh(5, false);
  else testFresh();
}
}  // namespace qel::ui
