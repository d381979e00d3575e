// What goes on around a base in the gold mine: others who dig there, brigands, attacks.
#include <set>

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/GoldRecords.h"

using namespace gold;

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
