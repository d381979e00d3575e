// What goes on around a base in the gold mine: others who dig there, brigands, attacks.
#include <set>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/GoldRecords.h"

using namespace gold;

namespace {
constexpr int64_t kNameless = 20000, kInArea = 1000;  // ids of those who dig in mines and are met nowhere else

int64_t nameless(int64_t area, int64_t n) { return kNameless + area * kInArea + n; }

/// The mine that one of the crowd digs in, or 0. Each guild has people in all mines of its country.
int64_t usualMine(const Value& who) {
  constexpr int64_t kNext = 3;  // so that mates are spread
  std::vector<int64_t> mines{0};
  for (const Row area : tables.requireConfig("config/Data/main/OreArea"))
    if (area.num("oreType") != kNewcomers && isAt(area, who["countryId"])) mines.push_back(area.num("Id"));
  return mines[size_t(who["userId"].num() / kNext) % mines.size()];
}

/// Whether the calendar of activities has brigands raid the mines today.
bool isRaidDay() {
  constexpr int64_t kRaid = 1001;
  return tables.takeConfig("config/Data/main/operationactivities", kRaid).ids("time").at(size_t(weekday()) - 1) != 0;
}
}  // namespace

Value GoldField::person(Player& me, int64_t userId) {
  Value who = me.world.of<Crowd>().people.get(userId);
  const Row mine = areaRow((userId - kNameless) / kInArea);
  if (!who.isNothing() || !mine) return who;
  who = stranger(userId);
  who.set("countryId", mine[userId % 2 ? ColumnName("countryId1") : ColumnName("countryId2")]);
  who.set("lastLoginTime", deviceTime() + (mineOf(me, userId) ? kMinute : -kMinute));
  return who;
}

Value GoldField::named(Player& me, const Value& userName) {
  Value who = me.world.of<Crowd>().find({}, userName);
  if (!who.isNothing()) return who;
  for (const Row area : tables.requireConfig("config/Data/main/OreArea"))
    for (int64_t n = 0; n < kInArea; n++)  // of two with one name, whoever digs now
      if (const int64_t id = nameless(area.num("Id"), n); playerName(id) == userName.text() && (who.isNothing() || mineOf(me, id))) who = person(me, id);
  return who;
}

Value::List GoldField::crowdIn(Player& me, int64_t area) {
  Value::List all;
  for (auto& [id, who] : me.world.of<Crowd>().people)
    if (usualMine(who) == area) all.push_back(who);
  return all;
}

int64_t GoldField::mineOf(Player& me, int64_t userId) {
  for (auto& player : me.world.players())
    if (player.user["userId"].num() == userId) return player.user["goldId"].num();
  const auto& field = me.of<GoldField>();
  const int64_t usual = usualMine(me.world.of<Crowd>().people.get(userId));
  for (const GoldArea* known : {static_cast<const GoldArea*>(&field), &field.aside}) {
    if (!known->users.get(userId).isNothing()) return known->area;
    if (known->area == usual) return 0;  // he has left
  }
  return usual;
}

int64_t GoldField::peopleIn(Player& me, int64_t area) {
  constexpr int64_t kFull = 10;  // for those who may only look
  const Row row = areaRow(area);
  if (row.num("oreType") == kNewcomers) return 0;
  if (area == kFull && !isAt(row, me.user["countryId"]) && me.user["goldId"].num() != area) return row.num("maxNum");
  const int64_t strangers = row.num("oreType") == kLarge ? 36 : 6;
  return int64_t(crowdIn(me, area).size()) + strangers;
}

/// Who comes next: one of those who have left, once there are some, or somebody new.
Value GoldField::newcomer(Player& me) const {
  constexpr size_t kAway = 3;
  auto away = crowdIn(me, area);
  std::erase_if(away, [&](auto& who) { return !users.get(who["userId"].num()).isNothing(); });
  if (away.size() > kAway) return away[size_t(me.world.chance(0, int64_t(away.size()) - 1))];
  int64_t id = nameless(area, me.world.chance(0, kInArea / 2));
  while (!users.get(id).isNothing()) id++;
  return person(me, id);
}

/// Everybody is here who he is elsewhere, too. Whom older games have let in from other countries leaves.
void GoldField::recognize(Player& me) {
  std::vector<int64_t> strays;
  for (auto& [id, user] : users) {
    if (user["userType"].num() != kPlayer || user["userId"] == me.user["userId"]) continue;
    const Value who = person(me, id);
    if (isAt(areaRow(area), who["countryId"])) setAll(user, cardOf(who));
    else strays.push_back(id);
  }
  for (const int64_t id : strays) drop(me, id);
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
  if (row.num("oreType") == kNewcomers) return;  // the guide brings its own people
  // Beside the first free point stand three of different guilds, if possible of his country and of no higher level than his; a protected
  // point behind them.
  const int64_t step = home_ == 11515 ? -1 : 1;
  auto people = crowdIn(me, area);
  std::ranges::stable_sort(people, {}, [&](auto& who) {
    return std::tuple(who["usrLv"].num() > me.user["usrLv"].num(), !(who["countryId"] == me.user["countryId"]), !who["guildId"].num());
  });
  std::set<int64_t> guilds;
  for (auto& who : people)
    if (guilds.size() < 3 && guilds.insert(who["guildId"].num()).second) add(contestant(who, home_ + int64_t(guilds.size()) * step));
  protected_[home_ + 100 * step] = deviceTime() + 5 * kMinute;
  const int64_t chosen = me.choice("mineCrowd").num(), count = chosen ? chosen : peopleIn(me, area);
  for (int64_t n = 0; int64_t(users.size()) < count; n++) {
    const Value who = n < int64_t(people.size()) ? people[size_t(n)] : person(me, nameless(area, n));
    if (!users.get(who["userId"].num()).isNothing()) continue;
    int64_t point = freePoint(me);
    if (!point || (chosen && n % 3 == 0))
      for (auto& [open, mine] : points_)
        if (!mine && open != home_ && (open * 7 + n) % 5 == 0 && !holder(open)) point = open;
    if (!point) break;
    Value user = contestant(who, point);
    user.set("heartNum", n % 4);
    user.set("goldNum", 1000 + n * 37);
    user.set("yesterdayRankId", n * 2);
    if (n % 9 == 0) user.set("protectTime", deviceTime() + 3 * kMinute);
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

/// A brigand is announced, camps, and moves on. Raiders have the name of their line-ups.
void GoldField::brigand(Player& me, int64_t id, int64_t near) {
  const int64_t point = freePoint(me, near);
  if (!point || !users.get(id).isNothing()) return;
  // One whom he can expect to beat; the first row is the strongest of all.
  int64_t kind = 1;
  constexpr int64_t kWeakest = 5;
  while (kind < kWeakest && 2 * campPower(kind) > personOf(me)["power"].num()) kind++;
  const Value troop = npcLineUp(campRow(kind).num("npcId")), name = id == kRaider || id == kNearRaider ? troop["teamName"] : Value("贼寇");
  Value thief = contestant({{"userId", id}, {"userName", name}, {"usrLv", kind}, {"power", troop["teamPower"]}, {"icon", "5"}}, point, kThief);
  thief.set("maxHeartNum", kVictories);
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
  user.set("nextStsTime", deviceTime() + brigandRules().num("liveSeconds") * kSecond);
  tell(me, "GoldUser", told(id.num()));
}

/// A neighbour marches on his base; seldom while he isn't there, and then he is called.
void GoldField::attackOn(Player& me) {
  const AtBase there(*this, me);
  const Value& own = users.get(me.user["userId"].num());
  std::vector<int64_t> rivals;
  for (auto& [id, user] : users) {
    if (own.isNothing()) break;
    const bool rival = user["userType"].num() == kPlayer && id != own["userId"].num() && (!user["guildId"].num() || user["guildId"] != own["guildId"]);
    if (rival && isHome(armies.get(id * 10 + 1)) && apart(user["pointId"].num(), own["pointId"].num()) <= 6) rivals.push_back(id);
  }
  if (!rivals.empty()) {
    send(me, rivals[size_t(me.world.chance(0, std::ssize(rivals) - 1))] * 10 + 1, own["pointId"].num(), 20 * kSecond);
    if (!inside_) me.push("NotifyEvent", {{"notifyType", "GoldAlarm"}});
  }
  attackIn(me, inside_ ? 90 * kSecond : 15 * kMinute);
}
void GoldField::attackIn(Player& me, int64_t ms) {
  me.later(ms, [](Player& me) { me.of<GoldField>().attackOn(me); }, "gold attack");
}

/// Somebody of another country marches on the camp of his.
void GoldField::attackOnCamp(Player& me) {
  const Value& country = me.user["countryId"];
  for (auto& [id, camp] : users) {
    if (camp["userType"].num() != kArmy || camp["countryId"] != country) continue;
    for (auto& [rival, user] : users) {
      if (user["userType"].num() != kPlayer || user["countryId"] == country || !isHome(armies.get(rival * 10 + 2))) continue;
      send(me, rival * 10 + 2, camp["pointId"].num(), kMinute);
      if (!inside_) me.push("AtkCountryArmyAlarm", {{"goldMineId", area}});
      return;
    }
  }
}

/// One or two of his guild send an army to whom he has called them.
void GoldField::answerCall(Player& me, int64_t userId) {
  const int64_t to = users.get(userId)["pointId"].num();
  int64_t come = me.world.chance(1, 2);
  for (auto& [id, user] : users) {
    const bool mate = user["userType"].num() == kPlayer && id != userId && id != me.user["userId"].num() && user["guildId"] == me.user["guildId"];
    if (!to || !come || !mate || !isHome(armies.get(id * 10 + 2))) continue;
    send(me, id * 10 + 2, to, int64_t(10 + 4 * apart(user["pointId"].num(), to)) * kSecond);
    come--;
  }
}

/// Every second something small happens among the others.
void GoldField::live(Player& me) {
  me.later(kSecond, [](Player& me) { me.of<GoldField>().live(me); }, "gold field");
  const int64_t step = ++steps_, own = me.user["userId"].num();
  showHim(me);
  if (me.choice("quiet").truthy() && step > 3) return;
  const auto come = [&](int64_t usual, int64_t raider, int64_t near) {
    brigand(me, usual, near);
    if (isRaidDay()) brigand(me, raider, near);
  };
  if (step % 600 == 3) come(kBrigand, kRaider, home_);
  if (step % 600 == 303 && hasBase(me)) come(kNearBrigand, kNearRaider, users[own]["pointId"].num());
  std::vector<int64_t> others;
  for (auto& [id, user] : users)
    if (user["userType"].num() == kPlayer && id != own) others.push_back(id);
  if (step % 5 == 0 && int64_t(others.size()) < peopleIn(me, area))
    if (const int64_t point = freePoint(me)) settle(me, contestant(newcomer(me), point));
  if (others.size() < 5) return;
  const auto one = [&] { return others[size_t(me.world.chance(0, int64_t(others.size()) - 1))]; };
  const int64_t who = one(), other = one();
  if (step % 600 == 300) attackOnCamp(me);
  if (const Value army = armies.get(who * 10 + 2); step % 3 == 0 && army["flag"].num()) {
    goBack(me, who * 10 + 2);  // he has guarded somebody for long enough
  } else if (step % 3 == 0 && who != other && isHome(army)) {
    const auto charm = std::find_if(buffs_.begin(), buffs_.end(), [](auto& buff) { return buff.second["resId"].num() > 0; });
    const int64_t from = users[who]["pointId"].num(), to = step % 9 || charm == buffs_.end() ? users[other]["pointId"].num() : charm->first;
    send(me, who * 10 + 2, to, int64_t(10 + 4 * apart(from, to)) * kSecond);
  }
  const bool awaited = std::any_of(armies.begin(), armies.end(), [&](auto& army) {  // his army is on its way there
    return army.second["userId"].num() == own && army.second["status"].num() == kMarching && army.second["pointId"] == users[who]["pointId"];
  });
  if (step % 20 == 8 && !awaited)
    if (const int64_t point = freePoint(me)) {
      users[who].set("pointId", point);
      tell(me, "BuildBaseMsg", {{"goldUser", told(who)}});
    }
  if (step % 40 == 15 && !awaited) return drop(me, who);
  if (step % 45 == 30) armies.remove(who * 10 + 3), tell(me, "DelUserArmyMsg", {{"userId", who}, {"armyId", who * 10 + 3}});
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
          {"vip", person(me, who)["vipLv"]}});
}
