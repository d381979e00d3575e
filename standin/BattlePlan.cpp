// What happens in a battle at set times, and the national armies.
#include <algorithm>

#include "Battle.h"
#include "Crowd.h"
#include "Realm.h"
#include "WarDay.h"
#include "engine/Clock.h"

/// What is to be seen in each battle. 1 is the player's side, 2 the other; but fortresses are taken by the attackers (1), the defenders (2)
/// or the stronger ones (0). Without the player those come to hold the most.
const std::vector<Battle::Planned> Battle::kPlan{
    {4, &Battle::chat, 1, 0},     {6, &Battle::rally, 1, 9},     {8, &Battle::rally, 2, 6},       {10, &Battle::chat, 2, 1},
    {12, &Battle::take, 10, 1},   {13, &Battle::take, 8, 2},     {15, &Battle::chat, 1, 2},       {17, &Battle::kills, 3, 3},
    {18, &Battle::joins, 1, 0},   {20, &Battle::cast, 3, 7},     {24, &Battle::drop, 10, 1},      {26, &Battle::kills, 4, 7},
    {28, &Battle::besiege, 3, 3}, {30, &Battle::besiege, 4, 3},  {32, &Battle::kills, 50, 50},    {35, &Battle::cast, 4, 8},
    {38, &Battle::calls, 1, 15},  {40, &Battle::drop, 14, 1},    {44, &Battle::kills, 1, 0},      {48, &Battle::kills, 100, 100},
    {50, &Battle::cast, 5, 5},    {54, &Battle::refills, 10, 2}, {56, &Battle::calls, 2, 12},     {60, &Battle::cast, 2, 4},
    {62, &Battle::besiege, 7, 2}, {64, &Battle::kills, 2, 9},    {72, &Battle::kills, 150, 150},  {76, &Battle::cast, 1, 1},
    {80, &Battle::take, 8, 1},    {84, &Battle::drop, 8, 1},     {88, &Battle::kills, 200, 200},  {92, &Battle::cast, 7, 6},
    {96, &Battle::chat, 1, 3},    {100, &Battle::take, 9, 1},    {104, &Battle::kills, 250, 250}, {108, &Battle::cast, 6, 2},
    {120, &Battle::take, 10, 2},  {126, &Battle::cast, 10, 3},   {132, &Battle::kills, 300, 300}, {140, &Battle::chat, 2, 4},
    {150, &Battle::take, 10, 0},
};

void Battle::take(int64_t fortress, int64_t who) {
  const Side whose = who ? Side(who) : powers_[Attack] > powers_[Defence] ? Attack : Defence;
  Fortress& f = fortresses_.at(fortress);
  const Unit* const he = himself();
  if (f.side == whose || f.his || (he && he->at == fortress && he->side != whose)) return;  // what he has taken or guards stays his
  const auto able = ready(whose);
  if (able.empty()) return;
  Unit& taker = units_.at(able[0]);
  if (taker.at != fortress) {  // somebody is there when it falls, who has lost men
    turnsUp(taker, fortress, 20);
    taker.army = std::min<int64_t>(taker.army, 60);
    const Value told{{"userId", taker.id()}, {"armyPercent", taker.army}};
    tell("FortressHpMsg", {{"fortressId", fortress}, {"hp", 0}, {"maxHp", f.maxHp}, {"group", f.side}, {"users", Value::list({told})}});
  }
  holds(f, whose);
}

void Battle::besiege(int64_t fortress, int64_t count) {
  const Unit* const he = himself();
  if (fortresses_.at(fortress).side == Attack || (he && he->at == fortress && he->side == Defence)) return;  // what he guards is left to him
  for (int64_t n = 0; n < count; n++)
    if (Unit& unit = somebody(Attack, fortress + n); unit.at != fortress) turnsUp(unit, fortress, 40);
}

/// A latecomer enters.
void Battle::joins(int64_t side, int64_t nth) {
  const Side whose = sideOf(side);
  Value person = stranger(6400 + nth);
  person.set("countryId", countries_[whose]);
  add(person, whose, 1, camp(whose));
  tell("WarUnit", unitOf(units_.at(person["userId"].num())));
}

/// Food comes to a fortress.
void Battle::drop(int64_t fortress, int64_t nth) {
  Fortress& f = fortresses_.at(fortress == 14 ? camp(hisSide()) : fortress);
  unload(somebody(f.side == None ? hisSide() : f.side, nth), f, 50);
}

/// Somebody fills up his troops there.
void Battle::refills(int64_t fortress, int64_t nth) {
  Fortress& f = fortresses_.at(fortress);
  fillUp(somebody(f.side == None ? hisSide() : f.side, nth), f);
}

/// Feats: 1 revenge, 2 the end of a row of `num`, 3 a row of three, 4 a row from four to `num`, else as many kills in all. All but the
/// starter read only of those that were done.
void Battle::kills(int64_t kind, int64_t num) {
  if (!me_.hasPast()) return;
  const Unit &winner = somebody(hisSide(), 3), &loser = somebody(other(hisSide()), kind);
  Value body = Value::table();
  if (kind <= 2) {
    body.set("defCountryId", loser.who["countryId"]);
    body.set("defUserName", loser.who["userName"]);
  }
  if (kind == 2) body.set("num", num);
  if (kind == 4) body.set("start", 4), body.set("endWin", num);
  if (kind == 3 || kind > 4) body.set("win", num);
  constexpr const char* kFeats[] = {"WinTotalMsg", "WinAvengeMsg", "FinalWinMsg", "ContinueWinMsg", "ContinueWinManyMsg"};
  announce(kFeats[kind > 4 ? 0 : kind], winner, body);
}

void Battle::rally(int64_t side, int64_t fortress) {
  const Side whose = sideOf(side);
  meets_[whose] = {{"fortressId", fortress}, {"endTime", deviceTime() + 30 * kSecond}};
  tell("MeetPointMsg", {{"userId", somebody(whose, 1).id()}, {"coldTime", deviceTime() + 60 * kSecond}, {"meet", meets_[whose]}});
}

void Battle::chat(int64_t side, int64_t line) {
  static const char* const lines[] = {"随我先取中央平原！", "守住西部要塞，不可后退！", "", "粮草已到，速来补兵！", "城在人在！", "得令！"};
  const Side whose = sideOf(side);
  const Unit& unit = somebody(whose, line + second_);
  Value body{{"channelType", whose == Attack ? "c_war_atk" : "c_war_def"},
             {"channelId", std::to_string(part_.cityId)},
             {"fromUserId", unit.id()},
             {"fromUserName", unit.who["userName"]},
             {"icon", unit.who["icon"]},
             {"country", unit.who["countryId"]},
             {"context", lines[line]}};
  if (line == 2) body.set("voice", Value{{"voiceId", "drum"}, {"seconds", 1}});
  tell("ChatContextRes", body);
}

// National armies

/// The officials of a side call its national armies, but where that is up to him.
void Battle::calls(int64_t side, int64_t after) {
  const Side whose = sideOf(side);
  const bool upToHim = side == 1 && !part_.watches && isOfficer(me_);
  if (!armyDue_[whose] && !upToHim && armies(whose).size()) send(whose, after);
}

/// The national armies of a side: those that it was given before the battle, {npcId, name, num, power}, or any three.
Value Battle::armies(Side side) const {
  if (const WarCamp* camp = part_.cityId == WarDay::kPass ? nullptr : me_.of<WarDay>().camp(part_.cityId, side)) return camp->armys.list();
  return Value::list({{{"npcId", 1}, {"name", "国家军队"}, {"num", 3}, {"power", 45000}}});
}

/// They set out.
void Battle::send(Side side, int64_t after) {
  armyDue_[side] = deviceTime() + after * kSecond;
  auto from = me_.of<Realm>().citiesOf(countries_[side]);
  if (from.size() > 1) std::erase(from, part_.cityId);
  tell("CallArmyMsg", {{"groupId", side}, {"cityId", from.empty() ? part_.cityId : from[0]}, {"arriveTime", armyDue_[side]}});
}

void Battle::armyArrives(Side side) {
  Value units = Value::list();
  for (const Value all = armies(side); auto& army : all.items())
    for (int64_t n = 0; n < army["num"].num(); n++) {
      const int64_t id = 7000 + side * 10 + int64_t(units.size()) * 100;
      add({{"userId", id},
           {"userName", army["name"]},
           {"icon", std::to_string(1 + units.size() % 6)},
           {"countryId", countries_[side]},
           {"usrLv", army["power"].num() / kPowerOfLevel},
           {"power", army["power"]}},
          side, 5, camp(side));
      units.push(unitOf(units_.at(id)));
    }
  armyHere_[side] = true;
  tell("ArmyArriveMsg", {{"units", units}, {"liveTime", end_}});
}

void Battle::callArmy() {
  own();
  if (armyDue_[hisSide()]) throw Refusal("国家军队已经出征");
  if (!armies(hisSide()).size()) throw Refusal("尚未配置国家军队");
  send(hisSide(), 10);
}
