// The armies of the gold mine: marches, battles, guards and spoils.
#include "engine/Clock.h"
#include "game/Data/GoldMineRules.h"
#include "standin/Deeds.h"
#include "standin/GoldField.h"
#include "standin/GoldNews.h"
#include "standin/GoldRecords.h"
#include "standin/KeptFights.h"

using namespace gold;

namespace {
// Moves armies between the points of the mine and settles what happens where they arrive. `march`
// checks and pays, `send` sets out, and `goOn` handles the one event that `nextDue` finds
// earliest. `arrive` takes a charm, calls `meet` or fills up at a granary, and an army still
// marching after that is turned round by `goBack` until `returned` lets it rest. An army on guard
// is at rest with `flag` set and `armyUserId` naming whom it guards. Changes to either go through
// `tell`, so that what is shown keeps up with the rows.
constexpr int64_t kPaidDefences = 10;  // a day

bool isGranary(int64_t point) { return tables.takeConfig("config/Data/main/OrePoint", point).num("pointType") == kGranary; }

// Both points come by value, because `goBack` passes the army's own `pointId`, which is
// overwritten here. Clearing the two `fast` fields starts a new count of speed-ups.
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
  // The time is read only for the state it belongs to, so an old `endime` on a resting army makes
  // nothing due.
  return status == kMarching ? army["endime"].num() : status == kHurt ? army["zhongShangTime"].num() : 0;
}

/// What it adds for him now, in percent.
int64_t charmed(const Value& user, int64_t charm) { return charmEnd(user, charm) > deviceTime() ? charmPercent(charm) : 0; }

/// A line-up as one of the three armies that somebody sends.
Value asArmy(const Value& side, const Value& army) {
  // By `armyType` 1 to 3, and a type out of range takes the nearest: type 2 sends 70, type 5
  // counts as 3 and sends 30.
  constexpr int64_t kShares[] = {100, 70, 30};
  return withShare(side, kShares[std::clamp<int64_t>(army["armyType"].num(), 1, 3) - 1], army["armyPercent"].num());
}
}  // namespace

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
  if (army["status"].num() == kHurt) throw Refusal("该部队重伤未愈，无法出征！");
  if (!isHome(army)) throw Refusal("该部队不在基地，无法出征！");
  requireTroop(me);
  // A point is worth marching to if somebody holds it, if it is a granary, or if a charm lies
  // there. All refusals come before the orders are paid.
  if (!holder(target) && !isGranary(target) && buffs_.get(target).isNothing()) throw Refusal("目标已离开！");
  const bool chest = users.get(holder(target))["sts"].num() == kChest;
  me.pay("actionPoint", chest ? settings().num("armyOutCost") : marchCost(me, target));
  const double speed = double(100 + (army["armyType"].num() == 3 ? settings().num("threeSpeed") : 0) + me.disguise("GOLD_MINE_SPEED"));
  // Distance counts to the power of 0.8, so far points take less than their share: 32 counts as
  // 16. With a speed of 125 and a charm of 20 percent, that is 16 × 80 / 125 = 10.24 times
  // `armyOutParm`. The way to a granary takes a quarter.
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
  // 0 stands for nothing due, so `add` passes over times of 0 and keeps the smallest of the
  // others.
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
    // Finds the event by its exact time and returns after one. Others due at the same moment need
    // another call.
    if (busyUntil(army) != now) continue;
    if (army["status"].num() == kHurt) return heal(me, army);
    // An army bound for its owner's own point is on its way home; any other has reached a target.
    return army["pointId"] == users[army["userId"]]["pointId"] ? returned(me, id) : arrive(me, id);
  }
  // No army matched, so the time belongs to a user. It is removed before `change`, or the same
  // event would be due again.
  Value& user = *users.first("nextStsTime");
  user.remove("nextStsTime");
  change(me, user);
}

void GoldField::arrive(Player& me, int64_t id) {
  Value& army = armies[id];
  const int64_t owner = army["userId"].num(), target = army["pointId"].num(), there = holder(target);
  Value arrival = Value::table();
  // A charm on the point comes before whoever holds it. Once taken, its `resId` is 0, so the next
  // army finds none.
  if (const Value& charm = buffs_.get(target); charm["resId"].num()) {
    const Row row = tables.takeConfig("config/Data/main/GoldBuff", charm["resId"].num());
    Value list = users[owner]["buffList"].isList() ? users[owner]["buffList"] : Value::list();
    list.push(Value{{"id", charm["resId"]}, {"endTime", deviceTime() + row.num("remainSeconds") * kSecond}});
    users[owner].set("buffList", list);
    // This charm works at once, on all the owner's armies, even those on the march.
    if (charm["resId"].num() == kRecruits) recruit(owner, row.num("percent"), true);
    buffs_[target].set("resId", 0);
    arrival.set("buff", buffs_[target]);
    if (owner == me.user["userId"].num()) me.of<GoldNews>().count(me, 4);
  } else if (there) {
    meet(me, army, there);
    // `meet` may have removed the base, so it is looked up again before it is told.
    if (!users.get(there).isNothing()) arrival.set("to", told(there));
  } else if (isGranary(target)) {
    army.set("armyPercent", 100);
  }
  arrival.set("src", told(owner));
  tell(me, "ArmyOutArriveMsg", arrival);
  // An army that stays as a guard or was hurt no longer has this status; only the others turn
  // back.
  if (army["status"].num() == kMarching) goBack(me, id);
}

/// Whether an army beats who defends a base: whoever guards it, else its owner. What concerns the player is fought and reported; any other attack
/// succeeds.
bool GoldField::wins(Player& me, const Value& army, const Value& base, const Value* guard) {
  const Value &own = users[army["userId"]], &foe = guard ? users[(*guard)["userId"]] : base, &player = me.user["userId"];
  const bool mine = own["userId"] == player, his = base["userId"] == player;
  if (!mine && !his && !(foe["userId"] == player)) return true;
  const auto troop = [&](const Value& user) {
    // Only the player has a real troop. Anybody else's is made up from his name, icon and level.
    const Value side = user["userId"] == player
                           ? troopOf(me)
                           : lineUp({{"userId", user["userId"]}, {"userName", user["userName"]}, {"icon", user["icon"]}, {"usrLv", user["userLv"]}});
    return withShare(side, 100 + charmed(user, kStronger));
  };
  const Row camp = campRow(base["goldNpcId"].num());
  // A guard stands in for the base; without one, a camp's own line-up defends, and only then the
  // owner's troop.
  const Value theirs = guard ? asArmy(troop(foe), *guard) : camp ? npcLineUp(camp.num("npcId")) : troop(base);
  const Value fought = fight(asArmy(troop(own), army), theirs, unsigned(me.world.chance(0, 1'000'000)));
  const bool won = fought["winType"].num() == 1;
  Value defends = GoldNews::side(foe, guard ? (*guard)["armyType"].num() : 1), prize = Value::table();
  if (guard) {
    defends.set("isXieFang", 1);
  } else if (mine) {
    prize = spoils(own, base);
  } else {
    if (!won) me.of<Deeds>().count("GoldDefence");
    // Only a base that held adds to the day's count. The tenth such defence still has a prize, the
    // eleventh has none.
    if (me.of<Deeds>().today("GoldDefence") <= kPaidDefences) prize = GoldNews::spoils();
  }
  if (base["userType"].num() != kThief) me.of<GoldNews>().battle(me, area, GoldNews::side(own, army["armyType"].num()), defends, fought, prize);
  return won;
}

/// An army reaches somebody's base: a friend's it guards, others it fights; whoever guards one fights first. A brigand leaves a chest that is
/// fetched, a camp is rebuilt.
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
  Value* guard = nullptr;
  // Takes the first guard in the order of the armies, so each arrival fights one guard at most.
  for (auto& [id, each] : armies)
    if (!guard && each["flag"].num() && each["armyUserId"].num() == userId) guard = &each;
  constexpr int64_t kCampHurts = 30;
  // Strangers never take an unguarded camp: they are hurt without a fight.
  if (country && !mine && !guard) return hurt(army, kCampHurts);
  if (country && other["sts"].num()) return;  // nobody is there yet
  const Row camp = campRow(other["goldNpcId"].num());
  if (thief && other["sts"].num() == kChest) {
    // Somebody else's army leaves the chest alone and, still marching, is sent home by `arrive`.
    if (!mine) return;
    loot(me, "贼寇宝藏", {camp.num("overDropId")});
    // `other` is gone after this, so nothing may follow.
    return drop(me, userId);
  }

  Value& foe = guard ? users[(*guard)["userId"]] : other;
  const bool won = wins(me, army, other, guard);
  // Only after `wins`, whose spoils depend on the row of victories that the loser had until now.
  raise(won ? own : foe, "killNum", 1);  // in a row
  (won ? foe : own).set("killNum", 0);
  if (mine) news.count(me, 3);
  if (mine && won) news.count(me, 5);
  // The insertion is tested last, so only the player's attacks on brigands are remembered. A lost
  // attack uses up the first one as well.
  const bool first = thief && mine && attacked_.insert(userId).second;
  if (!won) {
    if (first) loot(me, "首次讨伐" + other["userName"].text(), {camp.num("firstAtkDropId")});
    return hurt(army, country ? kCampHurts : settings().num("armyHurtTime"));
  }
  // Each victory costs 20 percent, down to 20: 100 becomes 80, and 30 becomes 20.
  army.set("armyPercent", std::max<int64_t>(20, army["armyPercent"].num() - 20));
  if (guard) {
    // Before `hurt`, while the army still names the base whose guard it was. The base itself takes
    // no harm from this fight.
    relieve(me, *guard);
    hurt(*guard, settings().num("armyHurtTime"));
    return tell(me, "GoldArmyInfo", *guard);
  }
  // What strangers do among themselves costs no health, and a base falls only to him.
  const bool helps = friends(own, users.get(me.user["userId"].num()));
  // `heartNum` counts the hits taken, up to `maxHeartNum`. The negated condition counts as 1 when
  // somebody else attacks an ordinary base: with a maximum of 3, such attacks stop at 2, so the
  // last hit is left to the player.
  if ((mine || his || thief || helps) && other["heartNum"].num() < other["maxHeartNum"].num() - !(mine || thief)) raise(other, "heartNum", 1);
  const bool last = other["heartNum"].num() >= other["maxHeartNum"].num();
  if (!thief) {
    if (!last || !mine) return;
    news.count(me, 7);
    if (!country) return drop(me, userId);
    // A camp isn't dropped like a base: it starts again without hits and can't be fought until
    // `nextStsTime` comes due in `goOn`.
    other.set("heartNum", 0);
    other.set("sts", 1);
    other.set("nextStsTime", deviceTime() + brigandRules().num("rebuildSeconds") * kSecond);
    return;
  }
  if (mine)
    loot(me, "讨伐" + other["userName"].text() + "胜利",
         {first ? camp.num("firstAtkDropId") : 0, camp.num("allDropId"), camp.num("winAtkDropId"), last ? camp.num("lastAtkDropId") : 0});
  // Each victory hurts its share of the armies, the outer ones first, for longer than he stays.
  std::vector<Value*> fit;
  for (auto& [id, each] : armies)
    if (each["userId"].num() == userId && each["status"].num() == kRest) fit.push_back(&each);
  const auto left = size_t(other["maxHeartNum"].num() - other["heartNum"].num());
  // Keeps `left` parts of `left` + 1. Five armies with four hits to go lose one; with none to go,
  // all five are hurt.
  fit.resize(fit.size() - fit.size() * left / (left + 1));
  for (Value* each : fit) hurt(*each, brigandRules().num("liveSeconds"));
  if (!last) return;
  other.set("sts", kChest);
  other.set("nextStsTime", deviceTime() + brigandRules().num("giftSeconds") * kSecond);
}

/// What the window of a base names for a victory over it: gold and experience, more for who ends a row of victories, if it digs.
Value GoldField::spoils(const Value& own, const Value& other) const {
  const auto point = points_.find(other["pointId"].num());
  // A base whose point isn't in use yields nothing, so the caller gets an empty table.
  if (point == points_.end() || !point->second) return Value::table();
  const int64_t row = std::min(other["killNum"].num(), settings().num("maxKillNum")), higher = other["userLv"].num() - own["userLv"].num();
  // The row is capped before this. With a `minKillNum` of 3, ending a row of five pays three times
  // `rwdX` on top.
  const int64_t extra = row >= settings().num("minKillNum") ? (row - 2) * settings().num("rwdX") : 0;
  const Row levels = tables.takeConfig("config/Data/main/GoldExp", other["userLv"]);
  // A loser of higher level uses the other column, and one from the same country brings half.
  // These are whole-number divisions from left to right, so changing their order can change the
  // result.
  const int64_t exp = levels.num(higher > 0 ? ColumnName("baseExpHigh") : ColumnName("baseExpLow")) * (100 + qel::gold::levelBonus(higher)) / 100 /
                      (own["countryId"] == other["countryId"] ? 2 : 1);
  return {{"goldNum", settings().num("baseWinRwd") + extra}, {"usrExp", exp}, {"heroExp", 5 * exp}};
}

/// Gives him what these packs hold, and tells him so.
void GoldField::loot(Player& me, const std::string& deed, const std::vector<int64_t>& packs) {
  // Empty until the first item, which is how that one gets the introducing words and the others a
  // mere comma. Packs numbered 0 are passed over, so callers can put 0 for one that isn't due.
  std::string words;
  for (const int64_t pack : packs)
    if (pack)
      for (auto& got : me.open(pack).items())
        words += (words.empty() ? "，获得" : "、") + tables.getItemConfig(got["entId"].num()).text("itemName") + "×" + got["num"].toText();
  me.push("ChatContextRes", {{"channelType", "system"}, {"fromUserId", 0}, {"context", deed + words + "。"}});
}

void GoldField::goBack(Player& me, int64_t id) {
  Value& army = armies[id];
  // The way back takes as long as the way out would have without speed-ups. A march of ten minutes
  // cut to five has five in `fastTime`, and goes home in ten.
  const int64_t ms = std::max<int64_t>(kSecond, army["endime"].num() + army["fastTime"].num() - army["startTime"].num());
  relieve(me, army);
  setOut(army, army["pointId"], users[army["userId"]]["pointId"], ms);
  tell(me, "ArmyOutBack", {{"army", army}});
}

/// An army guards nobody any more.
void GoldField::relieve(Player& me, Value& army) {
  // Told before the fields are cleared, because the message names whom the army guarded.
  if (army["flag"].num()) tell(me, "DelUserArmyMsg", {{"userId", army["armyUserId"]}, {"armyId", army["id"]}});
  army.set("flag", 0);
  army.set("armyUserId", 0);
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
  // The price goes by the speed-ups of this march: 5 for the first, 10 for the second, and 70 from
  // the ninth on.
  me.pay("cash", kCosts[std::min<int64_t>(8, army["fastNum"].num())]);
  raise(army, "fastNum", 1);
  // What was cut off is kept, so that `goBack` and `comeHome` can still work out the full length
  // of the march.
  raise(army, "fastTime", gained);
  raise(army, "endime", -gained);
  tell(me, "FastArmyOutMsg", {{"armyId", army["id"]}});
}

void GoldField::comeHome(Player& me, int64_t pos, bool atOnce) {
  Value& army = armyAt(me, pos);
  // Time skipped by speed-ups counts as marched: one minute after setting out with ten skipped
  // makes eleven, too many to turn round.
  const int64_t id = army["id"].num(), gone = deviceTime() + army["fastTime"].num() - army["startTime"].num();
  if (army["status"].num() != kMarching) throw Refusal("该部队没有在行军！");
  // At once works in either direction, so it comes before the refusals for an army that is already
  // returning or too far gone.
  if (atOnce) return returned(me, id);
  if (army["pointId"] == users[me.user["userId"]]["pointId"]) throw Refusal("部队正在返回！");
  if (gone > 2 * kMinute) throw Refusal("部队已行军超过2分钟，不可撤回！");
  const int64_t left = army["endime"].num() - deviceTime();
  // Rounded up: half of 5 orders gives back 3. It must stand before `pointId` changes, since the
  // cost depends on the target.
  me.gain("actionPoint", (marchCost(me, army["pointId"].num()) * settings().num("backCosPercent") + 99) / 100);
  army.set("sourcePointid", army["pointId"]);
  army.set("pointId", users[me.user["userId"]]["pointId"]);
  // Turns the march round where it stands: after one minute of ten, it looks as if it had begun
  // nine minutes ago and ends in one.
  army.set("startTime", deviceTime() - left);
  army.set("endime", deviceTime() + gone);
  // `gone` already includes the skipped time, so keeping it here would count it twice.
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
    // An id of 0 leaves its place empty but still counts, so the armies after it keep their
    // positions.
    if (id.num()) armies[id].set("pos", pos);
  }
  tellArmies(me);
}

/// Adds men to somebody's armies in his base, or to all of them; a badly hurt one has them when it is back. False if none was short of any.
bool GoldField::recruit(int64_t userId, int64_t percent, bool all) {
  bool any = false;
  for (auto& [id, army] : armies) {
    if (army["userId"].num() != userId || (!all && (army["status"].num() == kMarching || army["flag"].num()))) continue;
    // Full armies are passed over, so `any` becomes true only when some army really gained men.
    if (army["armyPercent"].num() >= 100) continue;
    army.set("armyPercent", std::min<int64_t>(100, army["armyPercent"].num() + percent));
    any = true;
  }
  return any;
}

void GoldField::levy(Player& me, int64_t percent) {
  // Named, so that it lasts until the end of the levy and not just for this line.
  const AtBase there(*this, me);
  if (!recruit(me.user["userId"].num(), percent, false)) throw Refusal("据点中没有需要恢复兵力的部队！");
  tellArmies(me);
}

void GoldField::tellArmies(Player& me) const { tell(me, "GoldUser", {{"userId", me.user["userId"]}, {"armyList", told(me.user["userId"].num())["armyList"]}}); }
