// What the server's pushes do to the running war.
#include <cmath>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
using namespace GVG;
namespace ent = config::EntityName;

// Rounds up, so 1200 ms reads 2 and a time still ahead never reads 0.
std::string secondsTo(const Value& time) { return std::to_string(int64_t(std::ceil(double(Tools->getDuringTime(time.num())) / 1000))); }
std::string countryOf(const Value& id) { return Tools->takeConfig("config/Data/main/Country", id).text("name") + "国"; }
int64_t effectOf(const Value& skillId) { return Tools->takeConfig("config/Data/battle/WarSkill", skillId).num("eff"); }
const char* sideOf(int64_t group) { return group == GroupType::ATTACK ? "攻方" : "守方"; }
// Both skills set the one speedBuff of the player's soldier, so they also share speedEnd_.
bool speedsUp(int64_t skillId) { return skillId == ent::gvgMoveSkillId || skillId == ent::gvgQiXiSkillId; }
}  // namespace

// Finds the handler by message number in a table of member functions that is built on the first
// call. A number that is not in it is ignored. A new push needs its entry here as well as its
// method.
void CGVGCommander::DoMsg(const Value& body) {
  using Do = void (CGVGCommander::*)(const Value&);
  static const std::map<int64_t, Do> handlers{
      {10378, &CGVGCommander::doComeInWarUnit},  {10380, &CGVGCommander::doMove},
      {10384, &CGVGCommander::doMoveArrive},     {10386, &CGVGCommander::doFortressLostHp},
      {10388, &CGVGCommander::doFortressChange}, {10390, &CGVGCommander::doTransFood},
      {10392, &CGVGCommander::doAddArmy},        {10406, &CGVGCommander::doArriveException},
      {10408, &CGVGCommander::doContinueWin},    {10410, &CGVGCommander::doWinTotal},
      {10412, &CGVGCommander::doWinAvenge},      {10414, &CGVGCommander::doFinalWin},
      {10416, &CGVGCommander::doFortressFood},   {10418, &CGVGCommander::doCallArmy},
      {10420, &CGVGCommander::doArmyArrive},     {10426, &CGVGCommander::doSpringFire},
      {10428, &CGVGCommander::doSpringEffect},   {10430, &CGVGCommander::doDefenseSkill},
      {10432, &CGVGCommander::doWarBuffMsg},     {10434, &CGVGCommander::doInspiredSkill},
      {10436, &CGVGCommander::doCallSoulSkill},  {10546, &CGVGCommander::doTowerAutoAttack},
      {10550, &CGVGCommander::doWarCombat},      {10596, &CGVGCommander::doContinueWinMany},
      {10630, &CGVGCommander::doMeetPoint}};
  if (const auto handler = handlers.find(body["MSGID"].num()); handler != handlers.end()) (this->*handler->second)(body);
}

// Goes through all fortresses and both camps, since the caller gives only the user and not where
// he stands or on which side.
void CGVGCommander::deleteSoldier(int64_t userId) {
  for (auto& [id, fortress] : fortresses_) {
    fortress->removeSoldier(userId);
    fortress->clearSoldierPos(userId);
  }
  attCamp_.deleteSoldier(userId);
  defCamp_.deleteSoldier(userId);
}

/// True if the player's own soldier was among them.
bool CGVGCommander::updateSoldiersData(const Value& units) {
  // Soldiers unknown here are skipped, so a push may name some that this client no longer has.
  bool mine = false;
  for (auto& unit : units.items())
    if (const auto soldier = getSoldierByUserid(unit["userId"].num())) {
      soldier->fill(unit);
      // Gathered with |=, so that a stranger later in the list does not undo the find.
      mine |= soldier->isMe();
    }
  return mine;
}

// Units and marches

void CGVGCommander::doComeInWarUnit(const Value& body) {
  // Taken out first, so that a unit which comes in again is not held twice, even when it returns
  // on the other side.
  deleteSoldier(body["userId"].num());
  (body["group"].num() == GroupType::ATTACK ? attCamp_ : defCamp_).addUnit(body);
  // The fortress is given only the user id; the unit's data went to the camp.
  if (const auto fortress = getFortressById(body["fortressId"].num())) fortress->addSoldier(body["userId"].num());
}

// Soldier and fortress each take their part of the message, and if one is unknown here the other
// still gets its own. The roads come last because refreshMoveLinesAndTips reads the state that the
// soldier has just taken over.
void CGVGCommander::doMove(const Value& body) {
  const auto soldier = getSoldierByUserid(body["userId"].num());
  if (soldier) soldier->doMove(body);
  if (const auto fortress = getFortressById(body["from"].num())) fortress->doMove(body);
  if (soldier && soldier->isMe()) refreshMoveLinesAndTips();
}

void CGVGCommander::doMoveArrive(const Value& body) {
  const auto soldier = getSoldierByUserid(body["userId"].num());
  if (soldier) soldier->doMoveArrive(body);
  if (const auto fortress = getFortressById(body["fortressId"].num())) fortress->doMoveArrive(body);
  // From here on it is about the player's own display; the arrival of anyone else ends here.
  if (!soldier || !soldier->isMe()) return;
  refreshMoveLinesAndTips();
  // No cooldown row appears when the server sends no time for one.
  if (body["moveCd"].num() > 0) combat().doMoveCd(body["moveCd"].num());
  updateFortressMenu();
}

// Corrects a unit to the fortress that the server names. It may stand anywhere on this client, so
// it is taken out of every other fortress first; otherwise it could be seen in two places.
void CGVGCommander::doArriveException(const Value& body) {
  const int64_t userId = body["userId"].num(), at = body["fortressId"].num();
  for (auto& [id, fortress] : fortresses_)
    if (id != at) fortress->removeSoldier(userId);
  if (const auto fortress = getFortressById(at)) fortress->doMoveArrive(body);
  const auto soldier = getSoldierByUserid(userId);
  if (!soldier) return;
  soldier->doMoveArrive(body);
  if (soldier->isMe()) refreshMoveLinesAndTips();
}

// Fortresses and food

void CGVGCommander::doFortressLostHp(const Value& body) {
  if (const auto fortress = getFortressById(body["fortressId"].num())) fortress->doLostHp(body);
}

void CGVGCommander::doFortressChange(const Value& body) {
  const auto fortress = getFortressById(body["fortressId"].num());
  if (!fortress) return;
  fortress->doChange(body);
  // A road needs an end in the hands of the player's group, so a change of the fortress can open
  // or close roads although he has not moved.
  refreshMoveLinesAndTips();
  updateFortressMenu();
}

void CGVGCommander::doFortressFood(const Value& body) {
  if (const auto fortress = getFortressById(body["fortressId"].num())) fortress->setFood(body["newFood"]);
}

void CGVGCommander::doSpringFire(const Value& body) {
  if (const auto fortress = getFortressById(body["fortressId"].num())) fortress->doSpringEffect(body["endTime"]);
}

void CGVGCommander::doSpringEffect(const Value& body) {
  // The bar is redrawn only if the player's own soldier was among the units.
  if (updateSoldiersData(body["units"])) combat().refreshMeHP();
}

// The fortress gets its new stock even if the soldier who unloaded is unknown here. The banner and
// the tip need him and are left out then.
void CGVGCommander::doTransFood(const Value& body) {
  const auto soldier = getSoldierByUserid(body["userId"].num());
  if (soldier) soldier->doTransFoodMsg(body);
  if (const auto fortress = getFortressById(body["fId"].num())) fortress->setFood(body["fFood"]);
  if (!soldier) return;
  const int64_t id = body["fId"].num();
  // The barrier and the mountain pass have banners of their own; a first delivery to any other
  // fortress gets the one of the house.
  if (body["first"].num() == 1)
    showBanner(id == ent::fortressBarrierId     ? BroadCastType::firstFood_BiLei
               : id == ent::fortressMountPassId ? BroadCastType::firstFood_GuanAi
                                                : BroadCastType::firstFood_house,
               {{"countryId", soldier->data->countryId.value()}, {"userName", soldier->data->userName.text()}});
  if (soldier->isMe()) showTips("卸粮成功！");
}

void CGVGCommander::doAddArmy(const Value& body) {
  if (const auto fortress = getFortressById(body["fId"].num())) fortress->setFood(body["fFood"]);
  // The stock of the fortress changes for everybody, but the bar, the tip and the button concern
  // only the player who was refilled.
  if (!updateSoldiersData(Value::list({body["unit"]}))) return;
  combat().refreshMeHP();
  showTips("补兵成功！");
  // Comes after the soldier's update, because the button counts down to the refill time held in
  // his data.
  combat().refreshFoodBtns();
}

// The arrow tower

void CGVGCommander::doTowerAutoAttack(const Value& body) {
  if (const auto tower = getFortressById(body["towerId"].num())) tower->playAttackAnimi();
  for (auto& shot : body["units"].items()) {
    const Value& unit = shot["unit"];
    const auto soldier = getSoldierByUserid(unit["userId"].num());
    if (!soldier) continue;
    // Noted now, because loserMoves may delete the soldier before the answer is needed.
    const bool mine = soldier->isMe();
    soldier->fill(unit);
    if (unit.has("reliveCd")) {  // it killed him
      // He leaves the fortress where he was hit before loserMoves adds him where the server has
      // put him. The other way round he would vanish if both were the same one.
      if (const auto fortress = getFortressById(shot["fortressId"].num())) fortress->removeSoldier(unit["userId"].num());
      soldier->refresh();
      loserMoves(unit);
      if (mine) doMeDead(DeadType::TOWER);
    } else if (mine) {
      combat().refreshMeHP();
    }
  }
}

// Duels

void CGVGCommander::doWarCombat(const Value& body) {
  // Records and defenders belong together by index. The shorter list sets the count, so an uneven
  // message is not read past its end.
  const size_t count = std::min(body["records"].size(), body["defUnits"].size());
  if (count == 0) return;
  // An attacker who meets several defenders has beaten all but the last, and only that last duel
  // can go either way. Of 3 records, 0 and 1 go to doContinueWinCombats and 2 goes to doOneCombat.
  if (count > 1) doContinueWinCombats(body, count - 1);
  doOneCombat(body["fortressId"], body["atkUnit"], body["defUnits"].at(count - 1), body["records"].at(count - 1));
}

/// The attacker beats the first of them in a row.
void CGVGCommander::doContinueWinCombats(const Value& body, size_t count) {
  const int64_t winner = body["atkUnit"]["userId"].num();
  updateSoldiersData(Value::list({body["atkUnit"]}));
  const auto fortress = getFortressById(body["fortressId"].num());
  for (size_t i = 0; i < count; i++) {
    const Value &unit = body["defUnits"].at(i), &record = body["records"].at(i);
    const int64_t loser = unit["userId"].num();
    updateSoldiersData(Value::list({unit}));
    if (fortress) fortress->addFight(record);
    loserMoves(unit);
    // Ids and record are captured as copies, because this may run when the blinking is over and
    // the message is gone.
    const auto end = [=, this] { loserEnds(loser, winner, record); };
    // Looked up after loserMoves, which may have deleted him. A soldier who is missing or out of
    // sight does not blink, and his end follows at once.
    const auto soldier = getSoldierByUserid(loser);
    soldier && soldier->isVisible() ? soldier->blink(0, 1.2f, 5, end) : end();
  }
}

// Plays the duel that can go either way. A beaten defender blinks where he is, while a beaten
// attacker first gets a place at the fortress and blinks there. Each branch either calls end or
// hands it to the blinking, so the result is still told when there is nothing to animate.
void CGVGCommander::doOneCombat(const Value& fortressId, const Value& attacker, const Value& defender, const Value& record) {
  updateSoldiersData(Value::list({attacker, defender}));
  // Any winner other than the attacker counts as a win of the defender.
  const bool attackerWon = record["winUserId"].num() == attacker["userId"].num();
  const int64_t loser = (attackerWon ? defender : attacker)["userId"].num(), winner = (attackerWon ? attacker : defender)["userId"].num();
  const auto fortress = getFortressById(fortressId.num());
  if (fortress) fortress->addFight(record);
  loserMoves(attackerWon ? defender : attacker);
  const auto end = [=, this] { loserEnds(loser, winner, record); };
  const auto soldier = getSoldierByUserid(loser);
  if (!soldier) return end();
  if (attackerWon) return soldier->isVisible() ? soldier->blink(0, 1.2f, 5, end) : end();
  // Without the fortress, or if it gives him no place, the animation is left out.
  if (!fortress || !fortress->setSoldierPos(loser)) return end();
  soldier->blink(1, 1, 4, [=] {
    // The place was taken only for the blinking and is given back before loserEnds refreshes him.
    fortress->clearSoldierPos(loser);
    end();
  });
}

/// Who was beaten stands where the server says, normally at his altar, or has left.
void CGVGCommander::loserMoves(const Value& unit) {
  // Reads the soldier's own data and not the unit, so callers must have filled him from the
  // message before.
  const int64_t userId = unit["userId"].num();
  const auto soldier = getSoldierByUserid(userId);
  if (!soldier) return;
  if (soldier->data->isDel) return deleteSoldier(userId);
  if (const auto fortress = getFortressById(soldier->data->fortressId)) fortress->addSoldier(userId);
}

// Comes after the blinking where there is any, so the death window does not cover the duel. If the
// player is neither winner nor loser, only the loser's look is refreshed.
void CGVGCommander::loserEnds(int64_t loserId, int64_t winnerId, const Value& record) {
  if (const auto loser = getSoldierByUserid(loserId)) loser->refresh();
  const int64_t me = KingData->BaseInfoData->userId;
  if (winnerId == me) combat().refreshMeCombat();
  else if (loserId == me) doMeDead(DeadType::PLAYER, winnerId, record);
}

// Common end of a death by the tower and by a player. The roads go first, since a dead soldier has
// none; refreshMeCombat then starts the countdown to the revival, for which his data must already
// show him dead.
void CGVGCommander::doMeDead(int type, int64_t winUserId, const Value& record) {
  refreshMoveLinesAndTips();
  combat().showMeDead({{"type", type}, {"winUserId", winUserId}, {"record", record}});
  combat().refreshMeCombat();
}

// Feats

void CGVGCommander::showBanner(int type, const Value& body) {
  // The type is set on a copy, as the caller's body is const.
  Value banner = body;
  banner.set("type", type);
  combat().showBroadCast(banner);
}

void CGVGCommander::doContinueWin(const Value& body) {
  showBanner(BroadCastType::KILL3TO10, {{"countryId", body["countryId"]}, {"userName", body["userName"]}, {"winNum", body["win"]}});
}

void CGVGCommander::doContinueWinMany(const Value& body) {
  constexpr int64_t kMost = 100;
  const int64_t last = body["endWin"].num();
  // Only the last 100 wins of a long row are told: start 1 and endWin 250 give 151 to 250. A start
  // beyond endWin shows nothing.
  for (int64_t win = std::max(body["start"].num(), last - kMost + 1); win <= last; win++)
    doContinueWin({{"countryId", body["countryId"]}, {"userName", body["userName"]}, {"win", win}});
}

void CGVGCommander::doWinTotal(const Value& body) {
  // Totals for which ofKills has no type pass without a banner.
  if (const auto type = BroadCastType::ofKills(int(body["win"].num())))
    showBanner(*type, {{"countryId", body["countryId"]}, {"userName", body["userName"]}, {"winNum", body["win"]}});
}

void CGVGCommander::doWinAvenge(const Value& body) {
  showBanner(BroadCastType::revenge,
             {{"winCountryId", body["countryId"]},
              {"winUserName", body["userName"]},
              {"loserCountryId", body["defCountryId"]},
              {"loserUserName", body["defUserName"]}});
}

void CGVGCommander::doFinalWin(const Value& body) {
  // Both sides need a country; a zero on either drops the banner.
  if (!body["countryId"].num() || !body["defCountryId"].num()) return;
  showBanner(BroadCastType::end_kill,
             {{"winCountryId", body["countryId"]},
              {"winUserName", body["userName"]},
              {"loserCountryId", body["defCountryId"]},
              {"loserUserName", body["defUserName"]},
              {"winNum", body["num"]}});
}

// The national army

void CGVGCommander::doCallArmy(const Value& body) {
  const int64_t side = body["groupId"].num();
  showTips(std::string(sideOf(side)) + "国家军队已从" + Tools->takeConfig("config/Data/battle/WarCity", body["cityId"]).text("cityName") + "出发，预计" +
           secondsTo(body["arriveTime"]) + "秒后抵达战场！");
  // Both sides read the tip, but only an army of the player's own group drives his button.
  if (isMyGroup(side)) combat().refreshCallArmy(body);
}

void CGVGCommander::doArmyArrive(const Value& body) {
  const auto& units = body["units"].items();
  // Each unit comes in like a single one, so it is put into its camp and its fortress and replaces
  // an older entry of the same user.
  for (auto& unit : units) doComeInWarUnit(unit);
  // The side is read from the first unit, and an empty list counts as the attackers'.
  const int64_t side = units.empty() ? int64_t(GroupType::ATTACK) : units[0]["group"].num();
  showTips(std::string(sideOf(side)) + "国家军队抵达战场！");
  if (isMyGroup(side)) combat().refreshArmyArrive(body);
}

// Skills

/// Whose skill it is: "吴国大将军孙权".
std::string CGVGCommander::caster(const Value& body) const {
  // If the caster is unknown here, the text ends after the office.
  const auto soldier = getSoldierByUserid(body["userId"].num());
  return countryOf(body["countryId"]) + Tools->takeConfig("config/Data/battle/WarOffSkill", body["officeId"]).text("name") +
         (soldier ? soldier->data->userName.text() : "");
}

void CGVGCommander::showSkillCD(const Value& body) {
  // The rings show the player's own cooldowns, so skills cast by others leave them alone.
  if (body["userId"].num() == KingData->BaseInfoData->userId) combat().showSkillCD(body);
}

void CGVGCommander::doWarBuffMsg(const Value& body) {
  const int64_t skill = body["skillId"].num(), effect = effectOf(body["skillId"]);
  const std::string percent = std::to_string(effect) + "%", lasts = "，持续" + secondsTo(body["moveEffDttm"]) + "秒！";
  const int64_t end = body["moveEffDttm"].num();
  // speedEnd_ marks the latest speed buff. If one ends at 1000 and a newer one at 5000, the
  // callback at 1000 finds 5000 here and leaves the bonus in place.
  if (speedsUp(skill)) updateSpeedBuff(effect), speedEnd_ = end;
  if (skill == ent::gvgSiZhanSkillId) showTips(caster(body) + "释放了【死战】,  死亡后对敌人额外造成" + percent + "兵力损耗！");
  if (skill == ent::gvgQiangGongSkillId) showTips(caster(body) + "释放了【强攻】,  全体成员攻城伤害提高" + percent + lasts);
  if (skill == ent::gvgQiXiSkillId) showTips(caster(body) + "释放了【奇袭】,  全体成员移动速度提高" + percent + lasts);
  if (skill == ent::gvgGuWuSkillId) showTips(caster(body) + "释放了【鼓舞】,  全体成员全属性提高" + percent + lasts);
  // The callback goes through GVGCommander and captures no this, since the commander that started
  // the buff may be gone by then.
  combat().showBuff(skill, end, [skill, end] {
    if (speedsUp(skill) && GVGCommander && GVGCommander->speedEnd_ == end) GVGCommander->updateSpeedBuff(0);  // perhaps of a newer battle
  });
  showSkillCD(body);
}

void CGVGCommander::doDefenseSkill(const Value& body) {
  showTips(caster(body) + "释放了【坚守】,  所有" + countryOf(body["countryId"]) + "据点城防加固！");
  // The server sends the new strength of each fortress, so it is set and not added.
  for (auto& item : body["fList"].items())
    if (const auto fortress = getFortressById(item["id"].num())) fortress->setHp(item["hp"]);
  showSkillCD(body);
}

void CGVGCommander::doInspiredSkill(const Value& body) {
  showTips(caster(body) + "对" + countryOf(body["countryId"]) + "全体将士释放了【振奋】,全体恢复" + std::to_string(effectOf(body["skillId"])) + "%兵力！");
  // The tip names the percentage from the config, while the troops themselves come from the
  // message.
  if (updateSoldiersData(body["users"])) combat().refreshMeHP();
  showSkillCD(body);
}

void CGVGCommander::doCallSoulSkill(const Value& body) {
  showTips(caster(body) + "释放了【招魂】,  全部阵亡将士立刻复活！");
  // The server lists who revives; ids unknown here are skipped.
  for (auto& userId : body["userIds"].items())
    if (const auto soldier = getSoldierByUserid(userId.num())) soldier->reliveRightNow();
  showSkillCD(body);
}
}  // namespace qel::ui
