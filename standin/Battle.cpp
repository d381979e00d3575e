/*
 * Runs one battle over fifteen linked fortresses, with the player among units that move by chance
 * and by a plan. Whoever calls step drives it: arrivals lead to duels and occupation, then come
 * planned events, new marches and the effects that happen once a second, until a camp falls or the
 * time is up and finish hands the outcome to WarDay. The player's own requests pass through own,
 * which refuses watchers and the dead. A unit's place is kept both in the unit and in the
 * fortress's list of users, so places change through stand alone. Messages go out only after told
 * has given the whole picture.
 */
#include "Battle.h"

#include <algorithm>

#include "Crowd.h"
#include "Government.h"
#include "KeptFights.h"
#include "WarDay.h"
#include "engine/Clock.h"
#include "game/Logic/Constants.h"

namespace {
constexpr int64_t kRevival = 10000, kRest = 5000, kPeople = 60;
constexpr int64_t kPlain = 9, kWest = 8, kEast = 10, kEastGate = 6, kTower = 7, kStore = 3;

int64_t distance(int64_t a, int64_t b) {
  const auto& net = tables.requireConfig("config/Data/battle/WarFortressNet");
  const auto key = [](int64_t x, int64_t y) { return std::to_string(x) + "_" + std::to_string(y); };
  // A road is listed once, under either order of its ends. Without a road the distance comes to 0,
  // which roads and move take as a no.
  const Row there = net[key(a, b)];
  return (there ? there : net[key(b, a)]).num("distance");
}
std::vector<int64_t> roads(int64_t from) {
  std::vector<int64_t> ends;
  for (int64_t to = 1; to <= 15; to++)
    if (distance(from, to)) ends.push_back(to);
  return ends;
}
Row troopRow(int64_t troop) { return tables.takeConfig("config/Data/battle/WarTroopConf", troop); }
}  // namespace

Battle::Battle(Player& me, const Part& part, int64_t end) : me_(me), part_(part), begin_(deviceTime()), end_(end) {
  for (const Row fortress : tables.requireConfig("config/Data/battle/WarFortress")) {
    const int64_t id = fortress.num("Id"), food = fortress.num("foodMax");
    // Stores begin at two fifths: with a foodMax of 1000 there are 400.
    fortresses_[id] = {id, fortress.num("initHp"), fortress.num("hp"), food * 4 / 10, food, Side(fortress.num("groupId")), {}};
  }
  auto& day = me.of<WarDay>();
  for (const Side side : {Attack, Defence}) {
    const WarCamp* camp = day.camp(part.cityId, side);
    countries_[side] = camp ? camp->side["countryId"].num() : side == Attack ? 2 : 1;
    int64_t number = 0;
    const auto enter = [&](Value person) {
      // The player is left out here because addHim adds him last, and an id that is already in
      // would replace its unit. Neither uses up a number.
      if (person["userId"] == me.user["userId"] || units_.contains(person["userId"].num())) return;
      const Value known = me.world.of<Crowd>().find(person["userId"]);
      for (auto field : {"icon", "usrLv"}) person.set(field, (known.isNothing() ? stranger(person["userId"].num()) : known)[field]);
      // Numbers 0, 9 and 18 get the ranks 1, 19 and 37.
      if (number % 9 == 0) person.set("yesterdayRankId", number * 2 + 1);
      // Many besiege the east stronghold from the beginning, and some hold the west gate.
      const int64_t at = side == Attack ? (number < 13 ? kEast : std::array{14, 11, 12, 13}[size_t(number % 4)])
                         : number < 7   ? 5
                                        : std::array{2, 6, 7, 4, 3}[size_t(number % 5)];
      add(person, side, person["troopType"].num(), at);
      number++;
    };
    if (camp)
      for (auto& [id, user] : camp->users) enter(user);
    // n goes on even when enter turns an id down, so the loop still reaches kPeople; a camp that
    // has as many already gets no strangers.
    for (int64_t n = 0; number < kPeople; n++) {
      Value more = stranger(6000 + n + side * 100);
      more.set("countryId", countries_[side]);
      enter(more);
    }
    powers_[side] = camp ? camp->told()["totalPower"].num() : 0;
  }
  addHim();
}

void Battle::addHim() {
  Value himself = personOf(me_);
  himself.set("userId", me_.user["userId"]);
  const auto offices = officesOf(me_);  // each has its skill
  if (!offices.empty()) himself.set("officeIds", Value::list({offices.begin(), offices.end()}));
  if (governs(me_.user["userName"])) himself.set("cityOfficeId", kGovernor);
  if (part_.watches) himself.set("isWatch", 1);
  add(himself, part_.side, part_.troop, camp(part_.side));
}

void Battle::comesAs(const Part& part) {
  if (part.watches && part_.watches) return;  // from where he watched before
  const bool stays = part.watches == part_.watches && part.side == part_.side;
  part_ = part;
  // With the same side and role he keeps his place, army and wins; only the troop changes.
  if (stays) return void(himself()->troop = part.troop);
  // He must leave his fortress's list first, since add writes a new unit over the old one and
  // would otherwise leave the id listed there.
  stand(*himself(), 0);
  addHim();
}

// Telling

void Battle::tell(const char* name, const Value& body) {
  if (present_) me_.push(name, body);
}

Value Battle::unitOf(const Unit& unit) const {
  Value told;
  for (const char* field :
       {"userId", "userName", "guildName", "icon", "countryId", "power", "officeIds", "cityOfficeId", "yesterdayRankId", "isWatch", "isDel"})
    if (unit.who.has(field)) told.set(field, unit.who[field]);
  const std::pair<const char*, int64_t> always[] = {
      {"group", unit.side}, {"troopType", unit.troop}, {"armyPercent", unit.army},    {"tiNeng", 100},
      {"food", unit.food},  {"totalWin", unit.wins},   {"totalFood", unit.totalFood}, {"totalOccupy", unit.totalOccupy}};
  for (auto [name, value] : always) told.set(name, value);
  const int64_t now = deviceTime();
  const std::pair<const char*, int64_t> times[] = {
      {"moveCd", unit.rested}, {"reliveCd", unit.alive}, {"resumeArmyCd", unit.resumes}, {"itemCd", unit.itemCd}, {"skillCd", unit.skillCd}};
  // Times that have passed are left out, so a missing field means that nothing has to be waited
  // for.
  for (auto [name, time] : times)
    if (time > now) told.set(name, time);
  // A unit is told either as standing somewhere or as marching, never as both.
  if (unit.at) told.set("fortressId", unit.at);
  else
    for (auto [name, value] : {std::pair{"moveFromId", unit.from}, {"moveToId", unit.to}, {"moveStartDttm", unit.started}, {"moveEndDttm", unit.arrives}})
      told.set(name, value);
  return told;
}

Value Battle::told() {
  present_ = true;
  Value camps[3], list = Value::list();
  for (const Side side : {Attack, Defence}) {
    Value units = Value::list(), leaders = Value::list();
    for (auto& [id, unit] : units_) {
      if (unit.side != side) continue;
      units.push(unitOf(unit));
      // The leaders are simply the first four of the side in the order of units_.
      if (leaders.size() < 4) leaders.push(id);
    }
    camps[side] = {{"group", side}, {"countryId", countries_[side]}, {"units", units}, {"leaderList", leaders}};
    // The cooldown for calling a meeting is the player's, so it goes to his side alone.
    if (side == hisSide() && meetCd_) camps[side].set("coldTime", meetCd_);
    if (armyHere_[side]) camps[side].set("npcExptime", end_);
    if (const auto meet = meets_.find(side); meet != meets_.end()) camps[side].set("meets", Value::list({meet->second}));
  }
  for (auto& [id, f] : fortresses_) {
    Value users = Value::list();
    for (const int64_t user : f.users) users.push(user);
    list.push({{"id", id},
               {"group", f.side},
               {"hp", f.hp},
               {"maxHp", f.maxHp},
               {"food", f.food},
               {"maxFood", f.maxFood},
               {"userIds", users},
               {"records", f.records}});
  }
  return {{"cityId", part_.cityId}, {"endTime", end_}, {"group", part_.side}, {"fortressList", list}, {"attCamp", camps[Attack]}, {"defCamp", camps[Defence]}};
}

// Units

void Battle::add(const Value& person, Side side, int64_t troop, int64_t at) {
  // The new unit stands nowhere yet, so stand has no old place to clear; a troop below 1 counts as
  // 1.
  Unit& unit = units_[person["userId"].num()] = {person, side, std::max<int64_t>(1, troop)};
  stand(unit, at);
}

Battle::Unit* Battle::himself() {
  const auto unit = units_.find(me_.user["userId"].num());
  return unit == units_.end() ? nullptr : &unit->second;
}

/// He, as one who may act.
Battle::Unit& Battle::own() {
  Unit* const unit = himself();
  if (!unit || part_.watches) throw Refusal("您正在观战");
  if (unit->alive > deviceTime()) throw Refusal("您的部队已阵亡");
  return *unit;
}

/// One of a side who stands somewhere alive, another one for each number.
Battle::Unit& Battle::somebody(Side side, int64_t nth) {
  std::vector<Unit*> all;
  for (auto& [id, unit] : units_)
    if (unit.side == side && unit.at && &unit != himself() && unit.alive <= deviceTime() && unit.troop <= 3) all.push_back(&unit);
  if (all.empty()) return units_.begin()->second;
  return *all[size_t(nth * 7) % all.size()];
}

// Fortress 0 means nowhere, for those on the march or leaving the war. Newcomers go to the end of
// the list, which is also the order in which others fight them.
void Battle::stand(Unit& unit, int64_t fortress) {
  if (unit.at) std::erase(fortresses_.at(unit.at).users, unit.id());
  unit.at = fortress;
  if (fortress) fortresses_.at(fortress).users.push_back(unit.id());
}

void Battle::setOut(Unit& unit, int64_t to) {
  const auto terrain = [](int64_t id) { return tables.takeConfig("config/Data/battle/WarFortress", id).num("terrianId"); };
  const int64_t slope =
      tables.takeConfig("config/Data/battle/WarTerrianRela", std::to_string(terrain(unit.at)) + "_" + std::to_string(terrain(to))).num("speedEff");
  const int64_t load = unit.food ? troopRow(unit.troop).num("fullfoodSpeedEff") : 0;
  const int64_t disguise = &unit == himself() ? me_.disguise("GVG_SPEED") : 0;
  double speed = troopRow(unit.troop).real("moveSpeed");
  // The percentages multiply instead of adding up: -20 and +10 leave 0.8 * 1.1 = 0.88 of the
  // speed.
  for (const int64_t more : {slope, load, disguise, aid(unit, {ent::gvgMoveSkillId, ent::gvgQiXiSkillId})}) speed *= double(100 + more) / 100;
  unit.from = unit.at;
  unit.to = to;
  unit.started = deviceTime();
  // A distance of 100 at speed 5 takes 20 seconds, 20000 here. This has to be worked out before
  // stand sets unit.at to 0.
  unit.arrives = unit.started + int64_t(double(distance(unit.at, to)) / speed * 1000);
  stand(unit, 0);
  unit.moves++;
  tell("MoveMsg", {{"userId", unit.id()}, {"from", unit.from}, {"to", to}, {"moveEndDttm", unit.arrives}});
}

/// Whether somebody goes on who finds the player where he is going: a few do, as long as they aren't stronger than what is left of him.
bool Battle::dares(const Unit& unit) {
  const Unit* const he = himself();
  if (!he || &unit == he || he->at != unit.to || he->side == unit.side) return true;
  // Power is weighed by the army left: 1000 at 50 percent is 50000 and stays below 800 at 100
  // percent, 80000. Even then just one in four goes on.
  return unit.who["power"].num() * unit.army < he->who["power"].num() * he->army && me_.world.chance(1, 4) == 1;
}

/// The duels come first: whoever wins them drives the others out.
void Battle::comesTo(Unit& unit) {
  Fortress& f = fortresses_.at(unit.to);
  if (!dares(unit)) return turnsUp(unit, unit.from);
  // After a lost fight the unit has already been moved by falls and may even be erased from
  // units_, so it must not be touched again.
  if (!fights(unit, f)) return;
  // The player fights a few guards at most, so others of that side can still be standing here.
  driveOut(f, other(unit.side));
  stand(unit, f.id);
  unit.rested = deviceTime() + kRest;
  Value body{{"userId", unit.id()}, {"fortressId", f.id}, {"fromId", unit.from}, {"moveCd", unit.rested}};
  // Carts, troop 3, load by arriving at 4 or 13 while their own side holds it. The fortress's food
  // doesn't go down for it.
  if (unit.troop == 3 && f.side == unit.side && (f.id == 4 || f.id == 13)) {
    unit.food = troopRow(unit.troop).num("foodConvey");
    body.set("food", unit.food);
    body.set("fortressFood", f.food);
  }
  tell("ArriveMsg", body);
}

/// To their camp.
void Battle::driveOut(Fortress& f, Side side) {
  // Goes through a copy because stand changes f.users. If the fortress is that side's own camp,
  // they end up in it again.
  for (const int64_t id : std::vector<int64_t>(f.users))
    if (units_.at(id).side == side) stand(units_.at(id), camp(side));
}

/// He stands there without a march, and rests for so many seconds.
void Battle::turnsUp(Unit& unit, int64_t fortress, int64_t rest) {
  driveOut(fortresses_.at(fortress), other(unit.side));
  // A unit that turns back on the march stands nowhere, so the place it set out from is told
  // instead.
  const int64_t from = unit.at ? unit.at : unit.from;
  stand(unit, fortress);
  unit.rested = deviceTime() + rest * kSecond;
  tell("ArriveExceptionMsg", {{"userId", unit.id()}, {"fortressId", fortress}, {"fromId", from}, {"moveCd", unit.rested}});
}

/// Those of a side who stand somewhere alive, without the player; the weakest first.
std::vector<int64_t> Battle::ready(Side side) {
  std::vector<int64_t> all;
  for (auto& [id, unit] : units_)
    if (unit.side == side && unit.at && &unit != himself() && unit.alive <= deviceTime() && unit.troop <= 3) all.push_back(id);
  std::stable_sort(all.begin(), all.end(), [&](int64_t a, int64_t b) { return units_.at(a).who["power"].num() < units_.at(b).who["power"].num(); });
  return all;
}

/// Whom he meets there, the weakest first: those who stand there, and where his way leads, some more. The gate has the strongest.
std::vector<int64_t> Battle::guards(const Fortress& f) {
  std::vector<int64_t> all = ready(other(hisSide())), foes;
  if (f.id == kEastGate) std::reverse(all.begin(), all.end());
  // The west and east gates have up to three foes, other places two. The minimum matters only when
  // he attacks a place his side doesn't hold: three at those gates, one at the plain, none
  // elsewhere.
  const size_t most = f.id == kWest || f.id == kEastGate ? 3 : 2, least = hisSide() != Attack || f.side == Attack ? 0 : most == 3 ? most : f.id == kPlain;
  for (const int64_t id : all)
    if (units_.at(id).at == f.id && foes.size() < most && f.id != kEastGate) foes.push_back(id);
  // Fills up to the minimum with defenders from elsewhere, who are moved here at once. At the east
  // gate nobody was taken above, so the list, turned round, gives the three strongest wherever
  // they stand.
  for (const int64_t id : all) {
    if (foes.size() >= least) break;
    if (units_.at(id).at == f.id && f.id != kEastGate) continue;
    turnsUp(units_.at(id), f.id);
    foes.push_back(id);
  }
  return foes;
}

/// The player's duels are fought; among the others chance decides, and who has beaten some gets tired. Tells how it went.
Value Battle::duel(Unit& atk, Unit& def) {
  const bool his = &atk == himself() || &def == himself();
  std::string id = "C0";
  bool won = false;
  int64_t left = 0;
  if (his) {
    const auto line = [&](const Unit& unit) {
      return withShare(&unit == himself() ? troopOf(me_) : lineUp(unit.who), 100 + aid(unit, {ent::gvgGuWuSkillId}), unit.army);
    };
    // A number drawn by chance goes into the fight, so the same two lines can meet with another
    // result.
    const Value record = fight(line(atk), line(def), unsigned(me_.world.chance(0, 1'000'000)));
    won = record["winType"].num() == 1;
    const Value& side = record[won ? "attacker" : "defender"];
    // The share that survives is taken from what the unit came with: 80 percent with 300 of 600
    // left makes 40. The lower bound of 1 keeps an empty side from dividing by zero.
    left = (won ? atk : def).army * side["remainArmyNum"].num() / std::max<int64_t>(1, side["initArmyNum"].num());
    id = keepFight(me_.world, record, qel::combatType::GVG_REPLAY);
  } else {
    // A fresh attacker wins 62 times in 100, one with two wins in a row 38 times, before the
    // skills of both are counted.
    won = me_.world.chance(1, 100) <= 62 - 12 * atk.row + aid(atk, {ent::gvgGuWuSkillId}) - aid(def, {ent::gvgGuWuSkillId});
    left = std::max<int64_t>(12, (won ? atk : def).army - me_.world.chance(8, 24));
  }
  Unit &winner = won ? atk : def, &loser = won ? def : atk;
  // The loser's skill can cost the winner more of his army but leaves him at least 1 percent.
  winner.army = std::max<int64_t>(1, left - aid(loser, {ent::gvgSiZhanSkillId}));
  winner.wins++, winner.row++, kills_[winner.side]++;
  loser.army = 0;
  // The winner's old defeat is forgotten whoever he beats now, so it can be avenged only in his
  // very next win.
  const bool avenges = std::exchange(winner.beatenBy, 0) == loser.id();
  winner.avenged += avenges;
  if (!me_.hasPast()) {  // the starter's come at set times
    constexpr int64_t kEach = 50;
    if (kills_[winner.side] % kEach == 0) announce("WinTotalMsg", winner, {{"win", kills_[winner.side]}});
    if (avenges) announce("WinAvengeMsg", winner, {{"defCountryId", loser.who["countryId"]}, {"defUserName", loser.who["userName"]}});
  }
  loser.beatenBy = winner.id();
  if (&winner == himself()) me_.of<WarDay>().killsInARow = std::max(me_.of<WarDay>().killsInARow, winner.row);
  Value told{{"winUserId", winner.id()}, {"combatId", id}};
  // Makes names such as atkUserId and defArmyPercent. The army is the one right after the duel,
  // before falls restores the loser's.
  for (const auto& [which, unit] : {std::pair("atk", &atk), {"def", &def}})
    for (const auto& [field, value] :
         {std::pair<const char*, Value>("UserId", unit->id()),
          {"UserName", unit->who["userName"]},
          {"CountryId", unit->who["countryId"]},
          {"Icon", unit->who["icon"]},
          {"ArmyPercent", unit->army}})
      told.set(std::string(which) + field, value);
  return told;
}

/// Has everybody read of a feat.
void Battle::announce(const char* feat, const Unit& winner, Value more) {
  more.set("countryId", winner.who["countryId"]), more.set("userName", winner.who["userName"]);
  tell(feat, more);
}

/// Against each of the other side who stands there, in turn.
bool Battle::fights(Unit& comer, Fortress& f) {
  const bool his = &comer == himself();
  // A copy, since falls takes the beaten out of f.users while the loop runs.
  std::vector<int64_t> foes = his ? guards(f) : f.users;
  std::erase_if(foes, [&](int64_t id) { return units_.at(id).side == comer.side; });
  if (foes.empty()) return true;

  Value losers = Value::list(), records = Value::list();
  bool won = true;
  for (const int64_t id : foes) {
    Unit& foe = units_.at(id);
    const Value record = duel(comer, foe);
    won = record["winUserId"].num() == comer.id();
    Unit &winner = won ? comer : foe, &loser = won ? foe : comer;
    // Both rows have to be read before falls sets the loser's to 0. A row of exactly 3 is
    // announced as ended but not yet counted in ended.
    winner.ended += loser.row > 3;
    if (loser.row >= 3) announce("FinalWinMsg", winner, {{"defCountryId", loser.who["countryId"]}, {"defUserName", loser.who["userName"]}, {"num", loser.row}});
    if (winner.row >= 3) announce("ContinueWinMsg", winner, {{"win", winner.row}});
    // The first to fall in a fight without the player leaves the war for certain, later ones once
    // in twenty times. The player and his opponents always stay.
    const bool leaves = !his && &foe != himself() && (!hasLeft_ || me_.world.chance(1, 20) == 1);
    hasLeft_ |= leaves;
    falls(loser, leaves);
    records.push(record);
    // Told after falls, so a beaten foe already appears at his altar with his time of revival.
    losers.push(unitOf(foe));
    f.records.push(record);
    // Just the latest 50 duels are kept for a fortress.
    if (f.records.size() > 50) f.records = Value::list(Value::List(f.records.items().end() - 50, f.records.items().end()));
    if (!won) break;
  }
  tell("ContinueCombatMsg", {{"fortressId", f.id}, {"atkUnit", unitOf(comer)}, {"defUnits", losers}, {"records", records}});
  // Erased only now, because the loop and the message above still refer to these units. The comer
  // can be among them.
  std::erase_if(units_, [](auto& unit) { return unit.second.who["isDel"].truthy(); });
  return won;
}

/// To his altar, or out of the war.
void Battle::falls(Unit& unit, bool leaves) {
  stand(unit, leaves ? 0 : altar(unit.side));
  unit.alive = deviceTime() + kRevival;
  // The army is full again at once, but own, wander and ready pass over him until the revival
  // time.
  unit.army = 100, unit.row = 0, unit.food = 0, unit.deaths++;
  if (leaves) unit.who.set("isDel", 1);
}

// Time goes on

bool Battle::step() {
  if (over_) return false;
  const int64_t now = deviceTime(), second = (now - begin_) / kSecond;
  // The ids are gathered first because a fight can erase units. For the same reason each is looked
  // up again before it arrives.
  std::vector<int64_t> there;
  for (auto& [id, unit] : units_)
    if (!unit.at && unit.arrives <= now) there.push_back(id);
  for (const int64_t id : there)
    if (units_.contains(id)) comesTo(units_.at(id));
  // Steps that are due run in their order, also several at once after a long pause. The loop stops
  // at the first that isn't due, so kPlan must be sorted by time.
  for (; planned_ < kPlan.size() && kPlan[planned_].second <= second; planned_++) (this->*kPlan[planned_].act)(kPlan[planned_].a, kPlan[planned_].b);
  for (const Side side : {Attack, Defence})
    if (armyDue_[side] && armyDue_[side] <= now && !armyHere_[side]) armyArrives(side);
  wander();
  // However often step is called, this part runs once for a second; seconds that were skipped are
  // not made up for.
  if (second != std::exchange(second_, second)) {
    sieges();
    if (second % 2 == 0) towerShoots();
    if (second % 5 == 0) heals();
    // This falls on the seconds 7, 22, 37 and so on.
    if (second % 15 == 7)
      for (auto& [id, f] : fortresses_)
        if (f.maxFood) tell("FoodAutoMsg", {{"fortressId", id}, {"newFood", f.food = std::min(f.maxFood, f.food + 100)}});
  }
  if (now >= end_) end();
  return !over_;
}

void Battle::end() {
  if (over_) return;
  for (auto& [id, f] : fortresses_)
    if (f.side == None) f.side = powers_[Attack] > powers_[Defence] ? Attack : Defence, f.food = 0;  // what lies there is nobody's
  finish(held(Attack) > held(Defence) ? Attack : Defence);
}

/// Some set out for a place next to theirs, where one of both is their own.
void Battle::wander() {
  const int64_t now = deviceTime();
  for (int tries = 0; tries < 2; tries++) {
    const auto nth = me_.world.chance(0, int64_t(units_.size()) - 1);
    Unit& unit = std::next(units_.begin(), nth)->second;
    // Those already marching, the dead, the resting and the player are passed over; such a try is
    // lost, so a step may send nobody.
    if (!unit.at || &unit == himself() || unit.alive > now || unit.rested > now) continue;
    const auto ends = roads(unit.at);
    const int64_t to = ends[size_t(me_.world.chance(0, int64_t(ends.size()) - 1))];
    const bool own = fortresses_.at(unit.at).side == unit.side || fortresses_.at(to).side == unit.side;
    const bool altar = to == 1 || to == 15, hisGoal = to == kPlain && hisSide() == Attack;  // that one is left to him
    // Two may be on the same road in the same direction; a third stays.
    const auto crowded =
        std::count_if(units_.begin(), units_.end(), [&](auto& other) { return !other.second.at && other.second.from == unit.at && other.second.to == to; }) > 1;
    if (own && !altar && !hisGoal && !crowded) setOut(unit, to);
  }
}

void Battle::sieges() {
  for (auto& [id, f] : fortresses_) {
    int64_t harm = 0;
    Side besieger = None;  // driven out defenders may stand in their camp meanwhile
    Value users = Value::list();
    bool his = false;
    // Adding 50 rounds to the nearest: a harm of 15 with 10 percent more is 16.5 and becomes 17.
    const auto aided = [](const Unit& unit, int64_t harm) { return (harm * (100 + aid(unit, {ent::gvgAttackSkillId, ent::gvgQiangGongSkillId})) + 50) / 100; };
    for (const int64_t userId : f.users) {
      Unit& unit = units_.at(userId);
      if (unit.side == f.side) continue;
      const int64_t own = aided(unit, troopRow(unit.troop).num("hpHarm"));
      harm += own;
      // One value is enough, since whoever enters a fortress drives the other side out.
      besieger = unit.side;
      unit.totalOccupy += own;
      users.push({{"userId", userId}, {"totalOccupy", unit.totalOccupy}, {"lastOccupyTime", deviceTime()}});
      his |= &unit == himself();
    }
    if (!harm) continue;
    constexpr int64_t kSiege = 10;  // seconds that he needs
    // With him there, an initHp of 3000 loses at least 300 a second, more with his skills.
    if (his) harm = std::max<int64_t>(harm, aided(*himself(), tables.takeConfig("config/Data/battle/WarFortress", id).num("initHp") / kSiege));
    // Without him the hp stops at 1, so the branch for a capture below is reached only where he
    // besieges.
    f.hp = his ? f.hp - harm : std::max<int64_t>(1, f.hp - harm);  // the others' captures come at set times
    tell("FortressHpMsg", {{"fortressId", id}, {"hp", std::max<int64_t>(0, f.hp)}, {"maxHp", f.maxHp}, {"group", f.side}, {"users", users}});
    if (f.hp <= 0) {
      // Counted before holds changes the side; everybody of the besiegers who stands here gets the
      // capture.
      for (const int64_t userId : f.users) units_.at(userId).taken += units_.at(userId).side == besieger;
      f.his |= his;
      holds(f, besieger);
    }
    // Taking a camp has ended the war in holds, so the other fortresses must not go on.
    if (over_) return;
  }
}

void Battle::holds(Fortress& f, Side side) {
  f.side = side;
  // The new holder starts with half the hp, so the place is easier to win back.
  f.hp = f.maxHp / 2;
  tell("FortressChangeMsg", {{"fortressId", f.id}, {"hp", f.hp}, {"maxHp", f.maxHp}, {"group", side}, {"food", f.food}});
  if (f.id == kPlain) tell("SpringFireMsg", {{"fortressId", f.id}, {"endTime", deviceTime() + 30 * kSecond}});
  if (f.id == camp(other(side))) finish(side);
}

void Battle::towerShoots() {
  Fortress& tower = fortresses_.at(kTower);
  // The copy is needed because falls changes tower.users. The return inside makes it one target a
  // shot, the foe who came first.
  for (const int64_t id : std::vector<int64_t>(tower.users)) {
    Unit& unit = units_.at(id);
    if (unit.side == tower.side) continue;
    constexpr int64_t kWounded = 30;  // the next shot kills
    const bool dead = unit.army <= kWounded;
    // A full army goes from 100 to 40, then to 15, and the third shot kills.
    unit.army = std::max<int64_t>(kWounded / 2, unit.army - 60);
    if (dead) falls(unit, false);
    // Built after falls, so a dead unit is told with its restored army, its altar and its revival
    // time.
    Value told{{"userId", id}, {"armyPercent", unit.army}};
    if (dead) {
      told.set("reliveCd", unit.alive);
      told.set("fortressId", unit.at);
      told.set("food", unit.food);
    }
    return tell("TowerAutoMsg", {{"towerId", kTower}, {"units", Value::list({{{"fortressId", kTower}, {"unit", told}}})}});
  }
}

void Battle::heals() {
  Value healed = Value::list();
  for (const int64_t id : fortresses_.at(kPlain).users) {
    Unit& unit = units_.at(id);
    // Only units of the side that holds the plain recover, by 10 percent a time and never above
    // 100.
    if (unit.side == fortresses_.at(kPlain).side && unit.army < 100)
      healed.push({{"userId", id}, {"armyPercent", unit.army = std::min<int64_t>(100, unit.army + 10)}});
  }
  if (healed.size()) tell("SpringEffectMsg", {{"units", healed}});
}

int64_t Battle::held(Side side) const {
  return std::count_if(fortresses_.begin(), fortresses_.end(), [side](auto& f) { return f.second.side == side; });
}

void Battle::finish(Side winner) {
  // Set first, so that step and end do nothing more once a winner is known.
  over_ = true;
  auto& day = me_.of<WarDay>();
  const bool isHis = day.byHand(part_.cityId) || day.ownCamp(part_.cityId);  // else he has signed up elsewhere since
  const Fortress& store = fortresses_.at(kStore);
  // The last value is how many seconds the war has lasted: the full length less what is left.
  WarOutcome outcome{winner, {}, kSeconds - (end_ - deviceTime()) / kSecond};
  outcome.campTaken = fortresses_.at(camp(other(winner))).side == winner;
  // Unless the attackers hold the store, they get silver for the harm done: 750 of 1000 hp left
  // gives them a quarter. The defenders get the rest, so both shares add up to kSilver.
  outcome.silver[Attack] = store.side == Attack ? WarDay::kSilver : WarDay::kSilver * (store.maxHp - store.hp) / store.maxHp;
  outcome.silver[Defence] = WarDay::kSilver - outcome.silver[Attack];
  for (auto& [id, f] : fortresses_)
    if (f.side == Defence) outcome.food[Defence] += f.food;  // what defenders have left, and what attackers got
  for (const Side side : {Attack, Defence}) outcome.fortresses[side] = held(side), outcome.kills[side] = kills_[side];
  for (auto& [id, unit] : units_) {
    // Watchers and troops above 3 don't appear among the fighters, nor does he if this war is no
    // longer his.
    if (unit.who["isWatch"].truthy() || unit.troop > 3 || (&unit == himself() && !isHis)) continue;
    if (unit.side == Attack) outcome.food[Attack] += unit.totalFood;
    outcome.fighters.push_back(
        {{"userId", id},
         {"userName", unit.who["userName"]},
         {"countryId", unit.who["countryId"]},
         {"group", unit.side},
         {"troopType", unit.troop},
         {"win", unit.wins},
         {"hp", unit.totalOccupy},
         {"food", unit.totalFood},
         {"deaths", unit.deaths},
         {"moves", unit.moves},
         {"taken", unit.taken},
         {"ended", unit.ended},
         {"avenged", unit.avenged}});
  }
  // The result is read back from WarDay, so the war must be closed there first.
  day.close(part_.cityId, outcome);
  tell("WarEnterRes", day.result(part_.cityId));
}

// What he asks

void Battle::move(int64_t from, int64_t to) {
  Unit& unit = own();
  // A request that names a place he has already left is refused, as is one for a place without a
  // road.
  if (unit.at != from || !distance(from, to)) throw Refusal("无法移动到该据点");
  if (unit.rested > deviceTime()) throw Refusal("移动冷却中");
  // As for the others in wander, one end of the road must belong to his side.
  if (fortresses_.at(from).side != unit.side && fortresses_.at(to).side != unit.side) throw Refusal("无法移动到该据点");
  setOut(unit, to);
}

void Battle::transFood() {
  Unit& unit = own();
  if (!unit.at || fortresses_.at(unit.at).side != unit.side || !fortresses_.at(unit.at).maxFood) throw Refusal("此处无法卸粮");
  if (!unit.food) throw Refusal("粮车是空的");
  unload(unit, fortresses_.at(unit.at), unit.food);
}

void Battle::unload(Unit& unit, Fortress& f, int64_t food) {
  // What doesn't fit in the store is lost, yet the whole load counts in totalFood.
  f.food = std::min(f.maxFood, f.food + food);
  unit.food = 0;
  unit.totalFood += food;
  // The first delivery to a fortress, by whichever unit, sets fed, so "first" is true once for
  // each.
  tell("TransFoodMsg", {{"userId", unit.id()}, {"fId", f.id}, {"fFood", f.food}, {"totalFood", unit.totalFood}, {"first", !std::exchange(f.fed, true)}});
}

void Battle::resumeArmy() {
  Unit& unit = own();
  if (!unit.at || fortresses_.at(unit.at).side != unit.side || !fortresses_.at(unit.at).maxFood) throw Refusal("此处无法补兵");
  if (unit.resumes > deviceTime()) throw Refusal("补兵冷却中");
  fillUp(unit, fortresses_.at(unit.at));
}

void Battle::fillUp(Unit& unit, Fortress& f) {
  // Each missing percent costs one food: an army of 70 takes 30. If the store has less it drops to
  // 0, and the army is filled all the same.
  f.food = std::max<int64_t>(0, f.food - (100 - unit.army));
  unit.army = 100;
  unit.resumes = deviceTime() + 10 * kSecond;
  tell("ResumeArmyMsg", {{"fId", f.id}, {"fFood", f.food}, {"unit", {{"userId", unit.id()}, {"armyPercent", unit.army}, {"resumeArmyCd", unit.resumes}}}});
}

void Battle::meet(int64_t fortressId) {
  Unit& unit = own();
  if (meetCd_ > deviceTime()) throw Refusal("召集冷却中");
  if (!fortresses_.contains(fortressId)) throw Refusal(1000);
  meetCd_ = deviceTime() + 60 * kSecond;
  // A side has one meeting point, and a new call replaces it. It lasts 30 seconds, while the next
  // call has to wait 60.
  meets_[hisSide()] = {{"fortressId", fortressId}, {"endTime", deviceTime() + 30 * kSecond}};
  tell("MeetPointMsg", {{"userId", unit.id()}, {"coldTime", meetCd_}, {"meet", meets_[hisSide()]}});
}
