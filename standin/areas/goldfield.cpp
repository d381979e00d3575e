// The gold mine's map: who stands where, marches, brigands and charms.
#include "standin/GoldField.h"

#include <cmath>
#include <set>

#include "engine/Clock.h"
#include "game/Data/GoldMineRules.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/GoldNews.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond, kBrigand = 900001, kNearBrigand = 900002, kCamps = 910000;
enum { kMine = 1, kCollect, kBuff, kGround, kWall, kGranary, kTower, kYard };  // `pointType` of OrePoint
enum { kRest = 1, kMarching, kHurt };
enum { kMoreGold = 1, kRecruits, kFaster, kStronger };  // charms
enum { kPlayer, kThief, kArmy };
constexpr int64_t kChest = 3;  // the `sts` of a brigand who has fled
constexpr int64_t kMostArmies = 9;
constexpr int64_t kPaidDefences = 10;  // a day

Row settings() { return tables.takeConfig("config/Data/main/GoldMineConfig", 1); }
Row brigandRules() { return tables.takeConfig("config/Data/battle/GoldBrigandConfig", 1); }
Row campRow(int64_t kind) { return tables.takeConfig("config/Data/battle/GoldBrigandNpc", kind); }
int64_t campPower(int64_t kind) { return npcLineUp(campRow(kind).num("npcId"))["teamPower"].num(); }
Row areaRow(int64_t area) { return tables.takeConfig("config/Data/main/OreArea", area); }
int64_t x(int64_t point) { return point / 100 % 100; }
int64_t y(int64_t point) { return point % 100; }
bool isGranary(int64_t point) { return tables.takeConfig("config/Data/main/OrePoint", point).num("pointType") == kGranary; }
double apart(int64_t a, int64_t b) { return std::hypot(double(x(a) - x(b)), double(y(a) - y(b))); }

Value armyOf(int64_t userId, int64_t pos, int64_t type, bool outer) {
  return {{"id", userId * 10 + pos}, {"userId", userId}, {"pos", pos},   {"armyType", type}, {"armyPercent", 100}, {"atkType", outer},
          {"status", kRest},         {"flag", 0},        {"fastNum", 0}, {"fastTime", 0},    {"zhongShangTime", 0}};
}

void hurt(Value& army, int64_t seconds) {
  army.set("status", kHurt);
  army.set("armyPercent", 0);
  army.set("zhongShangTime", deviceTime() + seconds * kSecond);
}

void setOut(Value& army, Value from, Value to, int64_t ms) {
  army.set("status", kMarching);
  army.set("sourcePointid", std::move(from));
  army.set("pointId", std::move(to));
  army.set("startTime", deviceTime());
  army.set("endime", deviceTime() + ms);
  army.set("fastNum", 0);
  army.set("fastTime", 0);
}

/// Until when an army marches or is badly hurt, or 0.
int64_t busyUntil(const Value& army) {
  const int64_t status = army["status"].num();
  return status == kMarching ? army["endime"].num() : status == kHurt ? army["zhongShangTime"].num() : 0;
}

/// What everybody sees of somebody.
Value cardOf(const Value& person) {
  Value card{{"userLv", person["usrLv"]}, {"guildId", person["guildId"].num()}, {"guildName", person["guildName"].text()}};
  for (auto field : {"userId", "userName", "icon", "countryId", "power"}) card.set(field, person[field]);
  return card;
}

/// Somebody as the contest knows him.
Value contestant(const Value& person, int64_t point, int type = kPlayer) {
  Value user{{"userType", type}, {"pointId", point},          {"heartNum", 0},    {"maxHeartNum", 4}, {"reliveNum", 0}, {"maxReliveNum", 3}, {"killNum", 0},
             {"goldNum", 0},     {"startTime", deviceTime()}, {"protectTime", 0}, {"moveCityCD", 0}};
  setAll(user, cardOf(person));
  return user;
}

/// Whose armies guard each other's bases; a country's camp is friends with all its players.
bool friends(const Value& one, const Value& other) {
  if (other["userType"].num() == kArmy) return one["countryId"] == other["countryId"];
  return one["guildId"].num() && one["guildId"] == other["guildId"];
}

/// Until when somebody has a charm, or 0.
int64_t charmEnd(const Value& user, int64_t charm) {
  int64_t end = 0;
  for (auto& one : user["buffList"].items())
    if (one["id"].num() == charm) end = std::max(end, one["endTime"].num());
  return end;
}
int64_t charmPercent(int64_t charm) { return tables.takeConfig("config/Data/main/GoldBuff", charm).num("percent"); }
/// What it adds for him now, in percent.
int64_t charmed(const Value& user, int64_t charm) { return charmEnd(user, charm) > deviceTime() ? charmPercent(charm) : 0; }

/// A line-up as one of the three armies that somebody sends.
Value asArmy(const Value& side, const Value& army) {
  constexpr int64_t kShares[] = {100, 70, 30};
  return withShare(side, kShares[std::clamp<int64_t>(army["armyType"].num(), 1, 3) - 1], army["armyPercent"].num());
}

const Area goldfield([] {
  atTime([](Player& me) { return me.find<GoldField>() ? me.find<GoldField>()->nextDue() : 0; }, [](Player& me) { me.of<GoldField>().goOn(me); });
  atTime([](Player& me) { return me.find<GoldField>() ? me.find<GoldField>()->aside.nextDue() : 0; }, [](Player& me) {
    const GoldField::AtBase there(me.of<GoldField>(), me);
    me.of<GoldField>().goOn(me);
  });
  const auto field = [](auto act) { return [=](Player& me, const Value& ask) { return act(me.of<GoldField>(), me, ask); }; };
  on("EnterGoldMine", field([](GoldField& mine, Player& me, const Value& ask) {
    const int64_t asked = ask["goldMineId"].num();
    return mine.enter(me, asked != 1 ? asked : me.user["countryId"].num() == 3 ? 3 : 2);  // the testers' lobby asks for 1
  }));
  on("ExitGoldMine", field([](GoldField& mine, Player& me, const Value&) { mine.leave(me); }));
  on("BuildBase", field([](GoldField& mine, Player& me, const Value& ask) { mine.build(me, ask["pointId"].num()); }));
  on("ClearMoveCityCD", field([](GoldField& mine, Player& me, const Value&) { mine.endCoolDown(me); }));
  on("ArmyOut", field([](GoldField& mine, Player& me, const Value& ask) { mine.march(me, ask["pos"].num(), ask["targetPointId"].num()); }));
  on("FastArmyOut", field([](GoldField& mine, Player& me, const Value& ask) {
    if (ask["type"].num() == 1) return mine.hurry(me, ask["pos"].num());
    me.pay("cash", settings().num("fiexdCash"));
    mine.comeHome(me, ask["pos"].num(), true);
  }));
  on("CancelArmyOut", field([](GoldField& mine, Player& me, const Value& ask) { mine.comeHome(me, ask["pos"].num(), false); }));
  on("RecallArmy", field([](GoldField& mine, Player& me, const Value& ask) { mine.recall(me, ask["myPos"].num()); }));
  on("GetGoldArmy", field([](GoldField& mine, Player& me, const Value& ask) { mine.report(me, ask["myPos"].num()); }));
  on("ChangeArmyPos", field([](GoldField& mine, Player& me, const Value& ask) { mine.order(me, ask["posList"]); }));
  on("CheckUserInGold", field([](GoldField& mine, Player&, const Value& ask) {
    const int64_t area = ask["goldMineId"].num();
    const bool here = areaRow(area) && (area != mine.area || !mine.users.get(ask["userId"].num()).isNothing());
    return Value{{"isIn", here}, {"goldMineId", ask["goldMineId"]}, {"userId", ask["userId"]}};
  }));
  on("GetOtherTroop", [](Player& me, const Value& ask) {
    Value heroes = Value::list();
    const Value known = GoldField::person(me, ask["userId"].num() - 2001);
    for (auto& hero : known["heroList"].items()) heroes.push(hero["sysHeroId"]);
    return Value{{"heroIds", heroes}};
  });
  on("LookGoldMine", [](Player& me, const Value&) {
    const auto phase = me.of<GoldNews>().phase();
    return Value{{"goldArriveTime", phase.end}, {"goldStatus", phase.status}};
  });
  atLogin([](Player& me) {
    auto& mine = me.of<GoldField>();
    mine.leave(me);  // his link may have ended there
    mine.dig(me);
  });
  atMidnight(&GoldField::renew);
});
}  // namespace

Value GoldField::person(Player& me, int64_t n) {
  Value one = me.world.of<Crowd>().people.get(2001 + n % 120);
  if (n < 120) return one;
  one.set("userId", 2001 + n);
  one.set("power", lineUp(one)["teamPower"]);
  return one;
}
Value GoldField::newcomer(Player& me, int64_t n) const {
  for (int64_t next = n; next < n + 120; next++)
    if (users.get(2001 + next % 120).isNothing()) return person(me, next % 120);
  return person(me, n);
}
int64_t GoldField::peopleIn(int64_t area) { return area <= 3 ? 60 : area <= 9 ? 20 : area == 10 ? areaRow(area).num("maxNum") : 0; }
bool GoldField::wide() const { return areaRow(area).num("oreType") == 1; }

void GoldField::tell(Player& me, const std::string& name, const Value& body) const {
  if (inside_) me.push(name, body);
}

Value GoldField::told(int64_t userId) const {
  Value user = users.get(userId), list = Value::list();
  for (int64_t pos = 1; pos <= kMostArmies; pos++)
    if (const Value& army = armies.get(userId * 10 + pos); !army.isNothing()) list.push(army);
  for (auto& [id, army] : armies)
    if (army["flag"].num() && army["armyUserId"].num() == userId) list.push(army);
  user.set("armyList", list);
  return user;
}

void GoldField::add(Value user) {
  const Value& added = users.add(std::move(user));
  const int64_t kind = added["userType"].num(), id = added["userId"].num();
  const int64_t count = kind == kPlayer  ? 3
                        : kind == kThief ? kMostArmies
                                         : 6,
                outer = kind == kPlayer  ? 0
                        : kind == kThief ? std::min<int64_t>(4, campRow(added["goldNpcId"].num()).num("atkArmyNum"))
                                         : 3;  // the outer ones fight first
  for (int64_t pos = 1; pos <= count; pos++) armies.add(armyOf(id, pos, (pos - 1) % 3 + 1, pos <= outer));
}

int64_t GoldField::holder(int64_t point) const {
  for (auto& [id, user] : users)
    if (user["pointId"].num() == point) return id;
  return 0;
}

/// A point where somebody may settle: beside that one, or on a collection point anywhere.
int64_t GoldField::freePoint(Player& me, int64_t near) const {
  std::set<int64_t> taken{home_};
  for (auto& [id, user] : users) taken.insert(user["pointId"].num());
  std::vector<int64_t> free;
  for (auto& [point, mine] : points_)
    if ((near ? apart(point, near) <= 1.5 : mine > 0) && !taken.count(point)) free.push_back(point);
  return free.empty() ? 0 : free[size_t(me.world.chance(0, int64_t(free.size()) - 1))];
}

/// Goes to another area. The one with his base is put aside whole until he comes back.
void GoldField::turnTo(Player& me, int64_t asked) {
  GoldArea& here = *this;
  if (asked == aside.area) return void(here = std::exchange(aside, {}));
  if (hasBase(me)) aside = std::move(here);
  here = {};
  area = asked;
  fill(me);
  if (me.user["goldId"].num() != area) return;
  add(contestant(personOf(me), home_));  // his base, of which an older game knows no more
  dig(me);
}

/// Puts people, charms and camps on the map. Around the first view stand some whom a player wants to meet.
void GoldField::fill(Player& me) {
  const int64_t own = me.user["countryId"].num();
  const Row row = areaRow(area);
  home_ = wide() ? own == row.num("countryId2") ? 11515 : 11010 : 20807;
  for (const Row point : tables.requireConfig("config/Data/main/OrePoint")) {
    if (point.num("oreAreaType") != (wide() ? 1 : 2)) continue;
    const int64_t id = point.num("Id"), kind = point.num("pointType");
    if (kind == kCollect || kind == kGround) points_[id] = kind == kCollect ? point.num("resId") : 0;
    if (kind == kBuff) buffs_.add({{"pointId", id}, {"resId", int64_t(buffs_.size() + 1) % 5}});
  }
  if (row.num("oreType") == 3) return;  // the guide brings its own people
  // Three in a row of different guilds beside the first free point, others in each area, none of a higher level than his; a protected point
  // behind them.
  const int64_t step = home_ == 11515 ? -1 : 1;
  int64_t equal = 0;
  while (equal < 108 && person(me, equal)["usrLv"].num() >= me.user["usrLv"].num()) equal++;
  for (int64_t i = 1; i <= 3; i++) add(contestant(person(me, equal + i * 3 + 1 - area % 3), home_ + i * step));
  protected_[home_ + 100 * step] = deviceTime() + 5 * kMinute;
  const int64_t chosen = me.choice("mineCrowd").num(), count = chosen ? chosen : peopleIn(area);
  for (int64_t n = whoIsIn(area, 0); int64_t(users.size()) < count; n++) {
    if (!users.get(2001 + n).isNothing()) continue;
    int64_t point = freePoint(me);
    if (!point || (chosen && n % 3 == 0))
      for (auto& [open, mine] : points_)
        if (!mine && open != home_ && (open * 7 + n) % 5 == 0 && !holder(open)) point = open;
    if (!point) break;
    Value user = contestant(newcomer(me, n), point);
    user.set("heartNum", n % 4);
    user.set("goldNum", 1000 + n * 37);
    user.set("yesterdayRankId", n * 2);
    if (n % 9 == 0) user.set("protectTime", deviceTime() + 3 * kMinute);
    if (row.num("oreType") == 2 && n % 4) user.set("countryId", row.num("countryId1"));
    add(user);
  }
  if (wide())
    for (int64_t side = 1; side <= 2; side++) {
      const int64_t id = kCamps + side, country = row.num("countryId" + std::to_string(side));
      constexpr int64_t kKind = 6;
      Value camp = contestant({{"userId", id}, {"userName", "国家军队"}, {"countryId", country}, {"usrLv", 60}, {"power", campPower(kKind)}, {"icon", "4"}},
                              side == 1 ? 10909 : 11616, kArmy);
      camp.set("goldNpcId", kKind);
      camp.set("maxHeartNum", 20);
      camp.set("heartNum", side == 1 ? 5 : 14);
      if (country != own) {  // it is being rebuilt
        camp.set("sts", 1);
        camp.set("nextStsTime", deviceTime() + 30 * kSecond);
      }
      add(camp);
    }
  if (!chosen) return;
  const int64_t size = row.num("maxX");
  for (auto& [id, user] : users)
    if (user["userType"].num() == kPlayer && id % 3)
      send(me, id * 10 + 1, (wide() ? 10000 : 20000) + (1 + id * 37 % size) * 100 + 1 + id * 11 % size, 20 * kMinute);
}

Value GoldField::enter(Player& me, int64_t asked) {
  if (!areaRow(asked)) throw Refusal("该金矿尚未开放");
  auto& news = me.of<GoldNews>();
  if (asked != area) turnTo(me, asked);
  showHim(me);
  endGuards(me);
  inside_ = true;
  news.enter(area);
  struct Tiles {
    Value::List own, around;
  };
  std::map<int64_t, Tiles> mines, granaries;
  for (const Row row : tables.requireConfig("config/Data/main/OrePoint")) {
    if (row.num("oreAreaType") != (wide() ? 1 : 2)) continue;
    const int64_t id = row.num("Id"), kind = row.num("pointType"), source = row.num("resId");
    if (kind == kMine) mines[source].own.push_back(id);
    if (kind == kGranary) granaries[source].own.push_back(id);
    if (kind == kWall || kind == kTower || kind == kYard)
      granaries[source].around.push_back(Value{{"pointId", id}, {"type", kind == kWall ? 1 : kind == kYard ? 2 : 3}});
    if (kind != kCollect) continue;
    Value& point = mines[source].around.emplace_back(Value{{"pointId", id}, {"userId", holder(id)}});
    if (const auto end = protected_.find(id); end != protected_.end()) point.set("caiJiProtectTime", end->second);
  }
  Value people = Value::list(), points = Value::list();
  for (auto& [id, user] : users) people.push(told(id));
  for (auto& [id, mine] : mines) points.push(Value{{"goldId", id}, {"pointIds", Value::list(mine.own)}, {"points", Value::list(mine.around)}});
  Value body{{"goldMineId", area},  {"sts", news.contest},  {"buildNum", moves_},         {"moveNum", moves_},
             {"goldUsers", people}, {"goldPoints", points}, {"buffPoints", buffs_.list()}};
  if (!users.get(me.user["userId"].num()).isNothing()) body.set("enter", 1);
  const Row row = areaRow(area);
  int64_t side = 0;
  for (auto& [id, granary] : granaries) {
    const std::string number = std::to_string(++side);
    body.set("foodP" + number, Value{{"countryId", side == 1 ? row.num("countryId1") : row.num("countryId2")},
                                     {"pointIds", Value::list(granary.own)},
                                     {"pList", Value::list(granary.around)}});
  }
  if (wide()) {
    body.set("failCountryId", row.num("countryId2"));
    body.set("failNum", 11);
  }
  if (row.num("oreType") != 3) me.later(kSecond, [](Player& me) { me.of<GoldField>().live(me); }, "gold field");
  if (body["enter"].truthy()) me.later(40 * kSecond, [](Player& me) { me.of<GoldField>().attackOn(me); }, "gold attack");
  return body;
}

void GoldField::leave(Player& me) {
  inside_ = false;
  if (auto* news = me.find<GoldNews>()) news->leave();
}

/// Whether both dig side by side in the same mine and are no friends.
bool GoldField::clashes(const Value& own, const Value& other) const {
  const int64_t point = own["pointId"].num(), there = other["pointId"].num();
  const auto mine = points_.find(point), his = points_.find(there);
  return there != point && mine != points_.end() && his != points_.end() && mine->second && mine->second == his->second && apart(point, there) < 2 &&
         !friends(own, other);
}

/// His workers bring what his place yields, also for the time since he was here.
void GoldField::dig(Player& me) {
  constexpr int64_t kAnHour = 60;
  const AtBase there(*this, me);
  if (!hasBase(me)) return;
  const Value& own = users[me.user["userId"]];
  const int64_t minutes = (deviceTime() - dug_) / kMinute, charmed = std::clamp<int64_t>((charmEnd(own, kMoreGold) - dug_) / kMinute, 0, minutes);
  int64_t yield = tables.takeConfig("config/Data/main/OrePoint", own["pointId"]).num("des");
  if (std::any_of(users.begin(), users.end(), [&](auto& user) { return clashes(own, user.second); }))
    yield = yield * (100 - areaRow(area).num("clashDebuff")) / 100;
  const int64_t sum = yieldLeft_ + yield * minutes + yield * charmed * charmPercent(kMoreGold) / 100, gold = sum / kAnHour;
  yieldLeft_ = sum % kAnHour;
  dug_ += minutes * kMinute;
  if (gold) {
    me.gain("goldMine", gold);
    me.of<GoldNews>().count(me, 1, gold);
  }
  me.later(dug_ + kMinute - deviceTime(), [](Player& me) { me.of<GoldField>().dig(me); }, "dig");
}

void GoldField::settle(Player& me, const Value& user) {
  add(user);
  tell(me, "BuildBaseMsg", {{"goldUser", told(user["userId"].num())}});
}

void GoldField::drop(Player& me, int64_t userId) {
  users.remove(userId);
  attacked_.erase(userId);
  for (int64_t pos = 1; pos <= kMostArmies; pos++) armies.remove(userId * 10 + pos);
  tell(me, "DelGoldUserMsg", {{"userId", userId}});
  endGuards(me);
}

void GoldField::build(Player& me, int64_t point) {
  if (!points_.count(point) || holder(point)) throw Refusal("此处不可筑城！");
  const Row row = areaRow(area);
  if (row.num("oreType") == 2 && row.num("countryId1") != me.user["countryId"].num()) throw Refusal("非本国边境金矿，不可筑城采集！");
  const Value& id = me.user["userId"];
  dig(me);  // what the last place has brought
  if (users.get(id.num()).isNothing()) {
    settle(me, contestant(personOf(me), point));
    aside = {};
    dug_ = deviceTime();
    dig(me);
    me.user.set("goldId", area);
    me.later(15 * kSecond, [](Player& me) {
      auto& field = me.of<GoldField>();
      if (field.hasBase(me)) field.brigand(me, kNearBrigand, field.users[me.user["userId"]]["pointId"].num());
    }, "near brigand");
    me.later(40 * kSecond, [](Player& me) { me.of<GoldField>().attackOn(me); }, "gold attack");
    return;
  }
  Value& own = users[id];
  if (own["moveCityCD"].num() > deviceTime()) throw Refusal("迁城冷却中！");
  me.pay(ent::qianchengling, 1);
  const auto rests = settings().ids("moveCityCD");
  own.set("pointId", point);
  own.set("moveCityCD", deviceTime() + rests[size_t(std::min(moves_, int64_t(rests.size()) - 1))] * kSecond);
  moves_++;
  tell(me, "BuildBaseMsg", {{"goldUser", told(id.num())}, {"moveNum", moves_}});
  me.of<GoldNews>().count(me, 6);
}

void GoldField::endCoolDown(Player& me) {
  Value& own = users[me.user["userId"]];
  const double left = double(own["moveCityCD"].num() - deviceTime()) / kSecond;
  const size_t rank = size_t(std::clamp<int64_t>(moves_, 1, 5) - 1);
  if (left > 0) me.pay("cash", int64_t(left / double(settings().ids("moveCityCD")[rank]) * double(settings().ids("moveCostNum")[rank])));
  own.set("moveCityCD", 0);
  tell(me, "GoldUser", {{"userId", me.user["userId"]}, {"moveCityCD", 0}});
}

void GoldField::renew(Player& me) {
  const AtBase there(*this, me);
  moves_ = 0;
  if (!hasBase(me)) return;
  const Value anew{{"userId", me.user["userId"]}, {"moveCityCD", 0}, {"heartNum", 0}};  // the price of a cool-down follows from the count
  setAll(users[me.user["userId"]], anew);
  tell(me, "GoldUser", anew);
}

// Armies

Value& GoldField::armyAt(Player& me, int64_t pos) {
  for (auto& [id, army] : armies)
    if (army["userId"] == me.user["userId"] && army["pos"].num() == pos) return army;
  throw Refusal("部队不存在！");
}

/// The orders that it takes, of which some come back if he calls the army back; help for friends and the way to a granary are free.
int64_t GoldField::marchCost(Player& me, int64_t target) const {
  const Value& there = users.get(holder(target));
  if (there["userType"].num() == kThief) return settings().num("npcArmyOutCost");
  if (isGranary(target) || friends(users.get(me.user["userId"].num()), there)) return 0;
  return settings().num("armyOutCost") / (me.of<GoldNews>().contest == 0 ? 2 : 1);
}

void GoldField::march(Player& me, int64_t pos, int64_t target) {
  Value& army = armyAt(me, pos);
  if (army["status"].num() != kRest || army["flag"].num()) throw Refusal("该部队不在基地，无法出征！");
  requireTroop(me);
  if (!holder(target) && !isGranary(target) && buffs_.get(target).isNothing()) throw Refusal("目标已离开！");
  const bool chest = users.get(holder(target))["sts"].num() == kChest;
  me.pay("actionPoint", chest ? settings().num("armyOutCost") : marchCost(me, target));
  const double speed = double(100 + (army["armyType"].num() == 3 ? settings().num("threeSpeed") : 0) + me.disguise("GOLD_MINE_SPEED"));
  const double seconds = std::pow(apart(users[me.user["userId"]]["pointId"].num(), target), 0.8) * double(settings().num("armyOutParm")) *
                         double(100 - charmed(users[me.user["userId"]], kFaster)) / speed / (isGranary(target) ? 4 : 1);
  send(me, army["id"].num(), target, int64_t(seconds * kSecond));
}

void GoldField::send(Player& me, int64_t id, int64_t to, int64_t ms) {
  Value& army = armies[id];
  setOut(army, users[army["userId"]]["pointId"], to, ms);
  tell(me, "ArmyOutMsg", {{"army", army}});
}

int64_t GoldArea::nextDue() const {
  if (!area) return 0;  // in older games a base may have been left in no area at all
  int64_t next = 0;
  const auto add = [&](int64_t time) {
    if (time && (!next || time < next)) next = time;
  };
  for (auto& [id, army] : armies) add(busyUntil(army));
  for (auto& [id, user] : users) add(user["nextStsTime"].num());
  return next;
}

void GoldField::goOn(Player& me) {
  const int64_t now = nextDue();
  for (auto& [id, army] : armies) {
    if (busyUntil(army) != now) continue;
    if (army["status"].num() == kHurt) return heal(me, army);
    return army["pointId"] == users[army["userId"]]["pointId"] ? returned(me, id) : arrive(me, id);
  }
  Value& user = *users.first("nextStsTime");
  user.remove("nextStsTime");
  change(me, user);
}

void GoldField::arrive(Player& me, int64_t id) {
  Value& army = armies[id];
  const int64_t owner = army["userId"].num(), target = army["pointId"].num(), there = holder(target);
  Value arrival = Value::table();
  if (const Value& charm = buffs_.get(target); charm["resId"].num()) {
    const Row row = tables.takeConfig("config/Data/main/GoldBuff", charm["resId"].num());
    Value list = users[owner]["buffList"].isList() ? users[owner]["buffList"] : Value::list();
    list.push(Value{{"id", charm["resId"]}, {"endTime", deviceTime() + row.num("remainSeconds") * kSecond}});
    users[owner].set("buffList", list);
    if (charm["resId"].num() == kRecruits) recruit(owner, row.num("percent"), true);
    buffs_[target].set("resId", 0);
    arrival.set("buff", buffs_[target]);
    if (owner == me.user["userId"].num()) me.of<GoldNews>().count(me, 4);
  } else if (there) {
    meet(me, army, there);
    if (!users.get(there).isNothing()) arrival.set("to", told(there));
  } else if (isGranary(target)) {
    army.set("armyPercent", 100);
  }
  arrival.set("src", told(owner));
  tell(me, "ArmyOutArriveMsg", arrival);
  if (army["status"].num() == kMarching) goBack(me, id);
}

/// An army reaches somebody's base: a friend's it guards, others it fights. A brigand leaves a chest that is fetched, a camp is rebuilt.
void GoldField::meet(Player& me, Value& army, int64_t userId) {
  Value &own = users[army["userId"]], &other = users[userId];
  const bool mine = own["userId"] == me.user["userId"], his = other["userId"] == me.user["userId"];
  const bool thief = other["userType"].num() == kThief, country = other["userType"].num() == kArmy;
  auto& news = me.of<GoldNews>();
  if (friends(own, other)) {
    army.set("status", kRest);
    army.set("flag", 1);
    army.set("armyUserId", userId);
    if (mine) news.count(me, 2);
    return;
  }
  constexpr int64_t kCampHurts = 30;
  if (country && !mine) return hurt(army, kCampHurts);
  if (country && other["sts"].num()) return;  // nobody is there yet
  const Row camp = campRow(other["goldNpcId"].num());
  if (thief && other["sts"].num() == kChest) {
    if (mine) loot(me, "贼寇宝藏", {camp.num("overDropId")});
    return drop(me, userId);
  }

  const auto troop = [&](const Value& user) {
    const Value side = user["userId"] == me.user["userId"]
                           ? troopOf(me)
                           : lineUp({{"userId", user["userId"]}, {"userName", user["userName"]}, {"icon", user["icon"]}, {"usrLv", user["userLv"]}});
    return withShare(side, 100 + charmed(user, kStronger));
  };
  bool won = true;
  if (mine || his) {
    const Value fought = fight(asArmy(troop(own), army), camp ? npcLineUp(camp.num("npcId")) : troop(other), unsigned(me.world.chance(0, 1'000'000)));
    won = fought["winType"].num() == 1;
    if (his && !won) me.of<Deeds>().count("GoldDefence");
    const Value prize = mine ? spoils(own, other) : me.of<Deeds>().today("GoldDefence") <= kPaidDefences ? GoldNews::spoils() : Value::table();
    if (!thief) news.battle(me, area, GoldNews::side(own, army["armyType"].num()), GoldNews::side(other), fought, prize);
  }
  raise(won ? own : other, "killNum", 1);  // in a row
  (won ? other : own).set("killNum", 0);
  if (mine) news.count(me, 3);
  if (mine && won) news.count(me, 5);
  const bool first = thief && mine && attacked_.insert(userId).second;
  if (!won) {
    if (first) loot(me, "首次讨伐" + other["userName"].text(), {camp.num("firstAtkDropId")});
    return hurt(army, country ? kCampHurts : settings().num("armyHurtTime"));
  }
  if (other["heartNum"].num() < other["maxHeartNum"].num() - his) raise(other, "heartNum", 1);  // his own base holds out
  army.set("armyPercent", std::max<int64_t>(20, army["armyPercent"].num() - 20));
  const bool last = other["heartNum"].num() >= other["maxHeartNum"].num();
  if (!thief) {
    if (!last || !mine) return;
    news.count(me, 7);
    if (!country) return drop(me, userId);
    other.set("heartNum", 0);
    other.set("sts", 1);
    other.set("nextStsTime", deviceTime() + brigandRules().num("rebuildSeconds") * kSecond);
    return;
  }
  if (mine)
    loot(me, "讨伐" + other["userName"].text() + "胜利",
         {first ? camp.num("firstAtkDropId") : 0, camp.num("allDropId"), camp.num("winAtkDropId"), last ? camp.num("lastAtkDropId") : 0});
  hurt(armies[userId * 10 + std::min(kMostArmies, other["heartNum"].num())], 90);
  if (!last) return;
  other.set("sts", kChest);
  other.set("nextStsTime", deviceTime() + brigandRules().num("giftSeconds") * kSecond);
}

/// What the window of a base names for a victory over it: gold and experience, more for who ends a row of victories, if it digs.
Value GoldField::spoils(const Value& own, const Value& other) const {
  const auto point = points_.find(other["pointId"].num());
  if (point == points_.end() || !point->second) return Value::table();
  const int64_t row = std::min(other["killNum"].num(), settings().num("maxKillNum")), higher = other["userLv"].num() - own["userLv"].num();
  const int64_t extra = row >= settings().num("minKillNum") ? (row - 2) * settings().num("rwdX") : 0;
  const Row levels = tables.takeConfig("config/Data/main/GoldExp", other["userLv"]);
  const int64_t exp = levels.num(higher > 0 ? ColumnName("baseExpHigh") : ColumnName("baseExpLow")) * (100 + qel::gold::levelBonus(higher)) / 100 /
                      (own["countryId"] == other["countryId"] ? 2 : 1);
  return {{"goldNum", settings().num("baseWinRwd") + extra}, {"usrExp", exp}, {"heroExp", 5 * exp}};
}

/// Gives him what these packs hold, and tells him so.
void GoldField::loot(Player& me, const std::string& deed, const std::vector<int64_t>& packs) {
  std::string words;
  for (const int64_t pack : packs)
    if (pack)
      for (auto& got : me.open(pack).items())
        words += (words.empty() ? "，获得" : "、") + tables.getItemConfig(got["entId"].num()).text("itemName") + "×" + got["num"].toText();
  me.push("ChatContextRes", {{"channelType", "system"}, {"fromUserId", 0}, {"context", "" + deed + words + "。"}});
}

void GoldField::goBack(Player& me, int64_t id) {
  Value& army = armies[id];
  const int64_t ms = std::max<int64_t>(kSecond, army["endime"].num() + army["fastTime"].num() - army["startTime"].num());
  if (army["flag"].num()) tell(me, "DelUserArmyMsg", {{"userId", army["armyUserId"]}, {"armyId", id}});
  army.set("flag", 0);
  army.set("armyUserId", 0);
  setOut(army, army["pointId"], users[army["userId"]]["pointId"], ms);
  tell(me, "ArmyOutBack", {{"army", army}});
}

/// Whoever guards a base that is gone, or is no friend's any more, is home at once.
void GoldField::endGuards(Player& me) {
  for (auto& [id, army] : armies)
    if (army["flag"].num() && !friends(users.get(army["userId"].num()), users.get(army["armyUserId"].num()))) goBack(me, id), returned(me, id);
}

void GoldField::returned(Player& me, int64_t id) {
  Value& army = armies[id];
  army.set("status", kRest);
  tell(me, "ArmyOutBackArriveMsg", {{"army", army}});
}

void GoldField::hurry(Player& me, int64_t pos) {
  Value& army = armyAt(me, pos);
  const int64_t left = army["endime"].num() - deviceTime(), gained = settings().num("xMinute") * kMinute;
  if (army["status"].num() != kMarching || left < settings().num("fastRemainTime") * kSecond) throw Refusal("剩余行军时间不足5分钟，不可加速！");
  constexpr int64_t kCosts[] = {5, 10, 15, 20, 30, 40, 50, 60, 70};
  me.pay("cash", kCosts[std::min<int64_t>(8, army["fastNum"].num())]);
  raise(army, "fastNum", 1);
  raise(army, "fastTime", gained);
  raise(army, "endime", -gained);
  tell(me, "FastArmyOutMsg", {{"armyId", army["id"]}});
}

void GoldField::comeHome(Player& me, int64_t pos, bool atOnce) {
  Value& army = armyAt(me, pos);
  const int64_t id = army["id"].num(), gone = deviceTime() + army["fastTime"].num() - army["startTime"].num();
  if (army["status"].num() != kMarching) throw Refusal("该部队没有在行军！");
  if (atOnce) return returned(me, id);
  if (army["pointId"] == users[me.user["userId"]]["pointId"]) throw Refusal("部队正在返回！");
  if (gone > 2 * kMinute) throw Refusal("部队已行军超过2分钟，不可撤回！");
  const int64_t left = army["endime"].num() - deviceTime();
  me.gain("actionPoint", (marchCost(me, army["pointId"].num()) * settings().num("backCosPercent") + 99) / 100);
  army.set("sourcePointid", army["pointId"]);
  army.set("pointId", users[me.user["userId"]]["pointId"]);
  army.set("startTime", deviceTime() - left);
  army.set("endime", deviceTime() + gone);
  army.set("fastTime", 0);
  tell(me, "ArmyOutBack", {{"army", army}});
}

void GoldField::recall(Player& me, int64_t pos) {
  Value& army = armyAt(me, pos);
  if (!army["flag"].num()) throw Refusal("该部队没有驻守！");
  goBack(me, army["id"].num());
}

void GoldField::heal(Player& me, Value& army) {
  army.set("status", kRest);
  army.set("armyPercent", std::min<int64_t>(100, army["armyPercent"].num() + 50));  // beside the men that he has raised meanwhile
  army.set("zhongShangTime", 0);
  tell(me, "GoldArmyInfo", army);
}

void GoldField::order(Player& me, const Value& ids) {
  int64_t pos = 0;
  for (auto& id : ids.items()) {
    pos++;
    if (id.num()) armies[id].set("pos", pos);
  }
  tellArmies(me);
}

/// Adds men to somebody's armies in his base, or to all of them; a badly hurt one has them when it is back. False if there was none.
bool GoldField::recruit(int64_t userId, int64_t percent, bool all) {
  bool any = false;
  for (auto& [id, army] : armies) {
    if (army["userId"].num() != userId || (!all && (army["status"].num() == kMarching || army["flag"].num()))) continue;
    army.set("armyPercent", std::min<int64_t>(100, army["armyPercent"].num() + percent));
    any = true;
  }
  return any;
}

void GoldField::levy(Player& me, int64_t percent) {
  const AtBase there(*this, me);
  if (!recruit(me.user["userId"].num(), percent, false)) throw Refusal("您没有部队在据点中，无法使用该道具！");
  tellArmies(me);
}

void GoldField::tellArmies(Player& me) const { tell(me, "GoldUser", {{"userId", me.user["userId"]}, {"armyList", told(me.user["userId"].num())["armyList"]}}); }

// What goes on around him

/// A brigand is announced, camps with hurt armies, and moves on.
void GoldField::brigand(Player& me, int64_t id, int64_t near) {
  const int64_t point = freePoint(me, near);
  if (!point || !users.get(id).isNothing()) return;
  // One whom he can expect to beat; the first row is the strongest of all.
  int64_t kind = 1;
  constexpr int64_t kWeakest = 5;
  while (kind < kWeakest && 2 * campPower(kind) > personOf(me)["power"].num()) kind++;
  Value thief = contestant({{"userId", id}, {"userName", "贼寇"}, {"usrLv", kind}, {"power", campPower(kind)}, {"icon", "5"}}, point, kThief);
  thief.set("goldNpcId", kind);
  thief.set("sts", 1);
  thief.set("nextStsTime", deviceTime() + 15 * kSecond);
  settle(me, thief);
}

void GoldField::change(Player& me, Value& user) {
  const Value id = user["userId"];
  if (user["userType"].num() == kThief && user["sts"].num() != 1) return drop(me, id.num());
  user.set("sts", 0);
  if (user["userType"].num() != kThief) return tell(me, "GoldUser", {{"userId", id}, {"sts", 0}});
  user.set("heartNum", 1);
  user.set("nextStsTime", deviceTime() + brigandRules().num("liveSeconds") * kSecond);
  hurt(armies[id.num() * 10 + 1], 90);
  tell(me, "GoldUser", told(id.num()));
}

/// A neighbour marches on his base, if he has one in this area; seldom while he isn't there, and then he is called.
void GoldField::attackOn(Player& me) {
  const Value& own = users.get(me.user["userId"].num());
  for (auto& [id, user] : users) {
    if (own.isNothing()) break;
    const bool rival = user["userType"].num() == kPlayer && id != own["userId"].num() && (!user["guildId"].num() || user["guildId"] != own["guildId"]);
    if (!rival || armies.get(id * 10 + 1)["status"].num() != kRest || apart(user["pointId"].num(), own["pointId"].num()) > 6) continue;
    send(me, id * 10 + 1, own["pointId"].num(), 20 * kSecond);
    if (!inside_) me.push("NotifyEvent", {{"notifyType", "GoldAlarm"}});
    break;
  }
  me.later(inside_ ? 90 * kSecond : 15 * kMinute, [](Player& me) { me.of<GoldField>().attackOn(me); }, "gold attack");
}

/// Somebody of another country marches on the camp of his.
void GoldField::attackOnCamp(Player& me) {
  const Value& country = me.user["countryId"];
  for (auto& [id, camp] : users) {
    if (camp["userType"].num() != kArmy || camp["countryId"] != country) continue;
    for (auto& [rival, user] : users) {
      if (user["userType"].num() != kPlayer || user["countryId"] == country || armies.get(rival * 10 + 2)["status"].num() != kRest) continue;
      send(me, rival * 10 + 2, camp["pointId"].num(), kMinute);
      if (!inside_) me.push("AtkCountryArmyAlarm", {{"goldMineId", area}});
      return;
    }
  }
}

/// His base shows who he is now.
void GoldField::showHim(Player& me) {
  if (!hasBase(me)) return;
  Value& own = users[me.user["userId"]];
  const Value before = own, card = cardOf(personOf(me));
  setAll(own, card);
  if (!(own == before)) tell(me, "GoldUser", card);
}

/// Every second something small happens among the others.
void GoldField::live(Player& me) {
  me.later(kSecond, [](Player& me) { me.of<GoldField>().live(me); }, "gold field");
  const int64_t step = ++steps_, own = me.user["userId"].num();
  showHim(me);
  if (me.choice("quiet").truthy() && step > 3) return;
  if (step % 600 == 3) brigand(me, kBrigand, home_);
  if (step % 600 == 303 && hasBase(me)) brigand(me, kNearBrigand, users[own]["pointId"].num());
  std::vector<int64_t> others;
  for (auto& [id, user] : users)
    if (user["userType"].num() == kPlayer && id != own) others.push_back(id);
  if (others.size() < 5) return;
  const auto one = [&] { return others[size_t(me.world.chance(0, int64_t(others.size()) - 1))]; };
  const int64_t who = one(), other = one();
  if (step % 600 == 300) attackOnCamp(me);
  if (step % 3 == 0 && who != other && armies.get(who * 10 + 2)["status"].num() == kRest) {
    const auto charm = std::find_if(buffs_.begin(), buffs_.end(), [](auto& buff) { return buff.second["resId"].num() > 0; });
    const int64_t from = users[who]["pointId"].num(), to = step % 9 || charm == buffs_.end() ? users[other]["pointId"].num() : charm->first;
    send(me, who * 10 + 2, to, int64_t(10 + 4 * apart(from, to)) * kSecond);
  }
  if (step % 20 == 8)
    if (const int64_t point = freePoint(me)) {
      users[who].set("pointId", point);
      tell(me, "BuildBaseMsg", {{"goldUser", told(who)}});
    }
  if (step % 40 == 15) return drop(me, who);
  if (step % 40 == 25)
    if (const int64_t point = freePoint(me)) settle(me, contestant(newcomer(me, 500 + step), point));
  if (step % 45 == 30) armies.remove(who * 10 + 3), tell(me, "DelUserArmyMsg", {{"userId", who}, {"armyId", who * 10 + 3}});
  if (step % 50 == 35) {
    users[who].set("guildId", 101);
    users[who].set("guildName", "桃园结义");
    tell(me, "GoldUser", {{"userId", who}, {"guildId", 101}, {"guildName", "桃园结义"}});
  }
  if (step % 12 == 6) {
    Value& charm = std::next(buffs_.begin(), step / 12 % int64_t(buffs_.size()))->second;
    charm.set("resId", charm["resId"].num() ? 0 : step / 12 % 4 + 1);
    tell(me, "BuffPoint", charm);
  }
  if (step % 300 == 12)
    tell(me, "ChatContextRes",
         {{"channelType", "world"},
          {"fromUserId", who},
          {"fromUserName", users[who]["userName"]},
          {"context", "诸位随我攻打五级金矿！"},
          {"icon", users[who]["icon"]},
          {"country", users[who]["countryId"]},
          {"vip", person(me, who - 2001)["vipLv"]}});
}
