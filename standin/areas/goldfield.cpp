// The gold mine's map: who stands where, and what his base digs.
#include "standin/GoldField.h"

#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/GoldNews.h"
#include "standin/GoldRecords.h"
#include "standin/Requests.h"

using namespace gold;

namespace {
// The id joins owner and position, so position 3 of user 42 is 423. Positions have to stay below
// 10, or ids of different users would collide.
Value armyOf(int64_t userId, int64_t pos, int64_t type, bool outer) {
  return {{"id", userId * 10 + pos}, {"userId", userId}, {"pos", pos},   {"armyType", type}, {"armyPercent", 100}, {"atkType", outer},
          {"status", kRest},         {"flag", 0},        {"fastNum", 0}, {"fastTime", 0},    {"zhongShangTime", 0}};
}

const Area goldfield([] {
  // find keeps the clock from creating a field for a player who has none; 0 is passed on in that
  // case.
  atTime([](Player& me) { return me.find<GoldField>() ? me.find<GoldField>()->nextDue() : 0; }, [](Player& me) { me.of<GoldField>().goOn(me); });
  atTime([](Player& me) { return me.find<GoldField>() ? me.find<GoldField>()->aside.nextDue() : 0; }, [](Player& me) {
    // The second clock belongs to the area put aside. AtBase makes the area with his base the
    // current one while it is in scope, so goOn works on that.
    const GoldField::AtBase there(me.of<GoldField>(), me);
    me.of<GoldField>().goOn(me);
  });
  // Adapts an action on the field to the form that on() expects, fetching the player's GoldField
  // at each call.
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
    // Any type but 1 brings the army home at once for cash. The payment comes first, so an
    // exception from it leaves the army where it is.
    me.pay("cash", settings().num("fiexdCash"));
    mine.comeHome(me, ask["pos"].num(), true);
  }));
  on("CancelArmyOut", field([](GoldField& mine, Player& me, const Value& ask) { mine.comeHome(me, ask["pos"].num(), false); }));
  on("RecallArmy", field([](GoldField& mine, Player& me, const Value& ask) { mine.recall(me, ask["myPos"].num()); }));
  on("GetGoldArmy", field([](GoldField& mine, Player& me, const Value& ask) { mine.report(me, ask["myPos"].num()); }));
  on("ChangeArmyPos", field([](GoldField& mine, Player& me, const Value& ask) { mine.order(me, ask["posList"]); }));
  on("CheckUserInGold", [](Player& me, const Value& ask) {
    const int64_t area = ask["goldMineId"].num();
    // Asking for area 0 must not count as being in, even if mineOf gives 0 for that user.
    return Value{{"isIn", area && GoldField::mineOf(me, ask["userId"].num()) == area}, {"goldMineId", area}, {"userId", ask["userId"]}};
  });
  on("GetOtherTroop", [](Player& me, const Value& ask) {
    Value heroes = Value::list();
    const Value known = GoldField::person(me, ask["userId"].num());
    for (auto& hero : known["heroList"].items()) heroes.push(hero["sysHeroId"]);
    return Value{{"heroIds", heroes}};
  });
  on("LookGoldMine", [](Player& me, const Value&) {
    const auto phase = me.of<GoldNews>().phase();
    // The time is an end or a beginning, depending on the status sent with it.
    return Value{{"goldArriveTime", phase.end}, {"goldStatus", phase.status}};
  });
  atLogin([](Player& me) {
    auto& mine = me.of<GoldField>();
    mine.leave(me);  // his link may have ended there
    // One call makes up for the whole time he was away, then dig sets its own next call.
    mine.dig(me);
    if (me.user["goldId"].num()) mine.attackIn(me);
  });
  atMidnight(&GoldField::renew);
});
}  // namespace

bool GoldField::wide() const { return areaRow(area).num("oreType") == kLarge; }

void GoldField::tell(Player& me, const std::string& name, const Value& body) const {
  // Nothing is lost while he is outside: enter sends people, points and buffs in full when he
  // comes back.
  if (inside_) me.push(name, body);
}

// The list holds the user's own armies and also those of others that are flagged as being with
// him. Who wants his own alone has to check userId, as drop does.
Value GoldField::told(int64_t userId) const {
  Value user = users.get(userId), list = Value::list();
  for (auto& [id, army] : armies)
    if (army["userId"].num() == userId || (army["flag"].num() && army["armyUserId"].num() == userId)) list.push(army);
  user.set("armyList", list);
  return user;
}

// Puts a user on the map together with a new set of armies. Someone already there must go through
// users.add alone, as build does for a move within the area.
void GoldField::add(Value user) {
  const Value& added = users.add(std::move(user));
  const int64_t kind = added["userType"].num();
  const Row camp = campRow(added["goldNpcId"].num());
  const auto [count, outer] =
      kind == kPlayer  ? std::pair<int64_t, int64_t>(3, 0)
      : kind == kThief ? std::pair(camp.num("armyNum"), camp.num("atkArmyNum"))
                       : std::pair<int64_t, int64_t>(6, 3);  // the outer ones fight first
  // The three army types take turns, and the first ones up to outer get atkType set. For a user
  // who is neither player nor thief that makes types 1 2 3 1 2 3, with positions 1 to 3 outside.
  for (int64_t pos = 1; pos <= count; pos++) armies.add(armyOf(added["userId"].num(), pos, (pos - 1) % 3 + 1, pos <= outer));
}

// Gives 0 for a free point, which callers use as false.
int64_t GoldField::holder(int64_t point) const {
  for (auto& [id, user] : users)
    if (user["pointId"].num() == point) return id;
  return 0;
}

/// A point where somebody may settle: beside that one, or on a collection point anywhere.
int64_t GoldField::freePoint(Player& me, int64_t near) const {
  // The player's home point counts as taken even while nobody stands there, because turnTo may put
  // his base on it.
  std::set<int64_t> taken{home_};
  for (auto& [id, user] : users) taken.insert(user["pointId"].num());
  std::vector<int64_t> free;
  for (auto& [point, mine] : points_)
    if ((near ? apart(point, near) <= 1.5 : mine > 0) && !taken.count(point)) free.push_back(point);
  // Without a free point the answer is 0; this check also keeps chance from being asked for a
  // range up to -1.
  return free.empty() ? 0 : free[size_t(me.world.chance(0, int64_t(free.size()) - 1))];
}

/// Goes to another area. The one with his base is put aside whole until he comes back.
void GoldField::turnTo(Player& me, int64_t asked) {
  // Assigning through this reference replaces the area's own data and leaves the rest of
  // GoldField, such as aside, alone.
  GoldArea& here = *this;
  // On the way back to his base the area just visited is dropped, since it cannot be the one with
  // the base.
  if (asked == aside.area) return void(here = std::exchange(aside, {}));
  // An area without his base is not kept and is filled anew on the next visit. The move has to
  // come before the reset, or the base would be wiped with it.
  if (hasBase(me)) aside = std::move(here);
  here = {};
  area = asked;
  fill(me);
  if (me.user["goldId"].num() != area) return;
  add(contestant(personOf(me), home_));  // his base, of which an older game knows no more
  dig(me);
}

Value GoldField::enter(Player& me, int64_t asked) {
  if (!areaRow(asked)) throw Refusal("该金矿尚未开放");
  auto& news = me.of<GoldNews>();
  // Entering the same area again leaves its people and armies as they were.
  if (asked != area) turnTo(me, asked);
  showHim(me);
  recognize(me);
  endGuards(me);
  inside_ = true;
  // Must run before the reply is put together, as it may start a contest and so change the contest
  // state sent as sts.
  news.enter(area);
  struct Tiles {
    Value::List own, around;
  };
  // Both maps are keyed by resId and thus sorted by it. The numbering of the granaries below
  // depends on that order.
  std::map<int64_t, Tiles> mines, granaries;
  for (const Row row : tables.requireConfig("config/Data/main/OrePoint")) {
    if (row.num("oreAreaType") != (wide() ? 1 : 2)) continue;
    const int64_t id = row.num("Id"), kind = row.num("pointType"), source = row.num("resId");
    if (kind == kMine) mines[source].own.push_back(id);
    if (kind == kGranary) granaries[source].own.push_back(id);
    if (kind == kWall || kind == kTower || kind == kYard)
      granaries[source].around.push_back(Value{{"pointId", id}, {"type", kind == kWall ? 1 : kind == kYard ? 2 : 3}});
    if (kind != kCollect) continue;
    // A userId of 0 marks the point as free. The protection time is added just for points that
    // have one.
    Value& point = mines[source].around.emplace_back(Value{{"pointId", id}, {"userId", holder(id)}});
    if (const auto end = protected_.find(id); end != protected_.end()) point.set("caiJiProtectTime", end->second);
  }
  Value people = Value::list(), points = Value::list();
  for (auto& [id, user] : users) people.push(told(id));
  for (auto& [id, mine] : mines) points.push(Value{{"goldId", id}, {"pointIds", Value::list(mine.own)}, {"points", Value::list(mine.around)}});
  // buildNum is 1 when his base stands in another area, the one put aside.
  Value body{{"goldMineId", area},  {"sts", news.contest},  {"buildNum", int64_t(aside.area > 0)}, {"moveNum", moves_},
             {"goldUsers", people}, {"goldPoints", points}, {"buffPoints", buffs_.list()}};
  if (!users.get(me.user["userId"].num()).isNothing()) body.set("enter", 1);
  const Row row = areaRow(area);
  int64_t side = 0;
  for (auto& [id, granary] : granaries) {
    // The granary with the lowest resId becomes foodP1 and belongs to countryId1, the next one to
    // countryId2. isInHisWalls ties resId 1001 to countryId1 in the same way, so the two must
    // agree.
    const std::string number = std::to_string(++side);
    body.set("foodP" + number, Value{{"countryId", side == 1 ? row.num("countryId1") : row.num("countryId2")},
                                     {"pointIds", Value::list(granary.own)},
                                     {"pList", Value::list(granary.around)}});
  }
  if (wide()) {
    body.set("failCountryId", row.num("countryId2"));
    body.set("failNum", 11);
  }
  if (row.num("oreType") != kNewcomers) me.later(kSecond, [](Player& me) { me.of<GoldField>().live(me); }, "gold field");
  // He is attacked here only if his base is in this area, which is what enter says.
  if (body["enter"].truthy()) attackIn(me);
  return body;
}

void GoldField::leave(Player& me) {
  inside_ = false;
  // find is enough here: without news there is nothing to leave.
  if (auto* news = me.find<GoldNews>()) news->leave();
}

/// Whether both are players who dig side by side in the same mine and are no friends.
bool GoldField::clashes(const Value& own, const Value& other) const {
  const int64_t point = own["pointId"].num(), there = other["pointId"].num();
  const auto mine = points_.find(point), his = points_.find(there);
  // The test that mine->second is not 0 matters, since points that belong to no mine would
  // otherwise count as sharing one. Friends and users who are not players do not clash.
  return there != point && mine != points_.end() && his != points_.end() && mine->second && mine->second == his->second && apart(point, there) == 1 &&
         other["userType"].num() == kPlayer && !friends(own, other);
}

/// His workers bring what his place yields, also for the time since he was here.
void GoldField::dig(Player& me) {
  constexpr int64_t kAnHour = 60;
  const AtBase there(*this, me);
  if (!hasBase(me)) return;
  const Value& own = users[me.user["userId"]];
  // Whole minutes since the last call. The minutes under the charm are clamped between none and
  // all of them, so a charm that ran out before dug_ adds nothing and one lasting beyond now adds
  // no future minutes.
  const int64_t minutes = (deviceTime() - dug_) / kMinute, charmed = std::clamp<int64_t>((charmEnd(own, kMoreGold) - dug_) / kMinute, 0, minutes);
  int64_t yield = tables.takeConfig("config/Data/main/OrePoint", own["pointId"]).num("des");
  // One clashing neighbour is enough for the deduction, and further ones do not add to it.
  if (std::any_of(users.begin(), users.end(), [&](auto& user) { return clashes(own, user.second); }))
    yield = yield * (100 - areaRow(area).num("clashDebuff")) / 100;
  // The yield is per hour, so the sum is in sixtieths of gold. A yield of 500 for 7 minutes, 4 of
  // them with a 50 percent charm, gives 3500 + 1000 = 4500, which is 75 gold. Without the charm it
  // is 58 gold, and the 20 left over go into the next call.
  const int64_t sum = yieldLeft_ + yield * minutes + yield * charmed * charmPercent(kMoreGold) / 100, gold = sum / kAnHour;
  yieldLeft_ = sum % kAnHour;
  // Moves on by whole minutes, so a minute already begun is paid next time.
  dug_ += minutes * kMinute;
  // The check also guards the division below: with 0 minutes the sum is just the remainder, which
  // is under 60, so gold is 0. If 600 minutes brought 5000 gold and byNow gives 120, then 1000
  // count as today's.
  if (gold) {
    me.gain("goldMine", gold);
    me.of<GoldNews>().count(me, 1, gold * std::min(minutes, byNow(24 * kAnHour)) / minutes);  // what was dug today
  }
  me.later(dug_ + kMinute - deviceTime(), [](Player& me) { me.of<GoldField>().dig(me); }, "dig");
}

void GoldField::settle(Player& me, const Value& user) {
  // Comes before the message, because told needs the user and his armies in place.
  add(user);
  tell(me, "BuildBaseMsg", {{"goldUser", told(user["userId"].num())}});
}

void GoldField::drop(Player& me, int64_t userId) {
  const Value there = told(userId);
  for (auto& army : there["armyList"].items()) {
    // told also lists armies of others that stand with him; those are not his to remove. It builds
    // a list of its own, so armies can shrink during the loop.
    if (army["userId"].num() != userId) continue;
    relieve(me, armies[army["id"]]);
    armies.remove(army["id"]);
  }
  users.remove(userId);
  attacked_.erase(userId);
  tell(me, "DelGoldUserMsg", {{"userId", userId}});
  endGuards(me);
}

/// Whether a point lies within the walls of his country's granary.
bool GoldField::isInHisWalls(const Player& me, int64_t point) const {
  constexpr int64_t kFirst = 1001;
  const Row ground = tables.takeConfig("config/Data/main/OrePoint", point);
  const auto holder = ground.num("resId") == kFirst ? ColumnName("countryId1") : ColumnName("countryId2");
  // Holds in wide areas and for yards alone. The country comes from the granary the yard belongs
  // to, found by resId.
  return wide() && ground.num("pointType") == kYard && areaRow(area)[holder] == me.user["countryId"];
}

/// Builds his base there, or moves it, also from another area: that counts as well, and is paid in ingots.
void GoldField::build(Player& me, int64_t point) {
  if ((!points_.count(point) && !isInHisWalls(me, point)) || holder(point)) throw Refusal("此处不可筑城！");
  const Row row = areaRow(area);
  if (row.num("oreType") == kSmall && !isAt(row, me.user["countryId"])) throw Refusal("非本国边境金矿，不可筑城采集！");
  dig(me);  // what the last place has brought
  // here means a base in this area, while the AtBase check below finds one in any area. Three
  // cases follow: a move within the area costs an item, a move from elsewhere costs cash, and a
  // first base is free and leaves moves at 0.
  const bool here = hasBase(me);
  Value own = contestant(personOf(me), point);
  int64_t moves = 0;
  if (const AtBase there(*this, me); hasBase(me)) own = users[me.user["userId"]], moves = moves_ + 1;
  // Checked before the payment, so a refused move costs nothing.
  if (own["moveCityCD"].num() > deviceTime()) throw Refusal("迁城冷却中！");
  if (here) me.pay(ent::qianchengling, 1);
  else if (moves) me.pay("cash", settings().num("changePointCost"));
  own.set("pointId", point);
  if (moves) {
    const auto rests = settings().ids("moveCityCD");
    // The rest grows with the day's moves and stays at the last entry: with five entries, move 1
    // uses the first and move 7 the fifth.
    own.set("moveCityCD", deviceTime() + rests[size_t(std::min(moves, int64_t(rests.size())) - 1)] * kSecond);
    me.of<GoldNews>().count(me, 6);
  }
  moves_ = moves;
  if (here) {
    // His armies stay as they are when he moves within the area.
    users.add(own);
  } else {
    add(own);
    // The old base goes with the area put aside. This must precede dig, which would otherwise work
    // on that area, and dug_ is set to now so that the new place does not pay for earlier time.
    aside = {};
    dug_ = deviceTime();
    dig(me);
    me.user.set("goldId", area);
    me.later(15 * kSecond, [](Player& me) {
      auto& field = me.of<GoldField>();
      // In these 15 seconds he may have moved or gone to another area, so base and point are read
      // afresh.
      if (field.hasBase(me)) field.brigand(me, kNearBrigand, field.users[me.user["userId"]]["pointId"].num());
    }, "near brigand");
    attackIn(me);
  }
  tell(me, "BuildBaseMsg", {{"goldUser", told(own["userId"].num())}, {"moveNum", moves_}});
}

void GoldField::endCoolDown(Player& me) {
  Value& own = users[me.user["userId"]];
  const double left = double(own["moveCityCD"].num() - deviceTime()) / kSecond;
  const size_t rank = size_t(std::clamp<int64_t>(moves_, 1, 5) - 1);
  // The price is the share of the cool-down still left: 150 of 600 seconds at a full price of 60
  // cost 15, with fractions cut off. When nothing is left, nothing is paid.
  if (left > 0) me.pay("cash", int64_t(left / double(settings().ids("moveCityCD")[rank]) * double(settings().ids("moveCostNum")[rank])));
  own.set("moveCityCD", 0);
  tell(me, "GoldUser", {{"userId", me.user["userId"]}, {"moveCityCD", 0}});
}

void GoldField::renew(Player& me) {
  const AtBase there(*this, me);
  // Set back before the check for a base, so the count starts afresh for a player without one too.
  moves_ = 0;
  if (!hasBase(me)) return;
  const Value anew{{"userId", me.user["userId"]}, {"moveCityCD", 0}, {"heartNum", 0}};  // the price of a cool-down follows from the count
  setAll(users[me.user["userId"]], anew);
  tell(me, "GoldUser", anew);
}

/// His base shows who he is now.
void GoldField::showHim(Player& me) {
  if (!hasBase(me)) return;
  Value& own = users[me.user["userId"]];
  // The former state is kept for comparison, so a message goes out only when the card has changed
  // something.
  const Value before = own, card = cardOf(personOf(me));
  setAll(own, card);
  if (!(own == before)) tell(me, "GoldUser", card);
}
