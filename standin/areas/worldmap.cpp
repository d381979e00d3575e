// The world map: who holds which city, gold mines from afar, fiefs and their holders, the development of cities.
#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/KeptFights.h"
#include "standin/Paper.h"
#include "standin/Realm.h"
#include "standin/WarDay.h"

namespace {
constexpr int64_t kJianye = 3, kXiangyang = 20, kMinute = 60000, kFightForFief = 105;

/// The fiefs of a city: the first and how many.
std::pair<int64_t, int64_t> fiefsOf(int64_t cityId) {
  // The ranges follow on one another and end at 99: a city of type 2 has the fiefs 23 to 38. Other
  // code relies on numbers below 100 when it packs a city and a fief into one number.
  static const std::pair<int64_t, int64_t> kinds[] = {{1, 22}, {23, 16}, {39, 18}, {57, 22}, {79, 21}};
  // A type outside 1 to 5 is taken as the nearest of these, so the index stays within the table.
  return kinds[size_t(std::clamp<int64_t>(cityRow(cityId).num("type"), 1, 5) - 1)];
}

/// What a player sees and does among the fiefs. The starter's own lies in 建邺; around it are some to take, to win and to lose.
struct Fiefs {
  // Somebody with a past starts with ten whole quarters behind him, 150 minutes, and so may have
  // silver to collect at once.
  explicit Fiefs(const Player& me) : since(deviceTime() - (me.hasPast() ? 10 * kQuarter : 0)) {}
  static constexpr int64_t kQuarter = 15 * kMinute;
  // Numbers of fiefs with a part to play. isFree names kOwn, kRicher and kPoorer in kJianye and
  // kElsewhere in kXiangyang; kWeak, kStrong and kCrowded change the level or the number of the
  // holders in kJianye.
  static constexpr int64_t kOwn = 13, kRicher = 8, kPoorer = 20, kWeak = 16, kStrong = 2, kCrowded = 4, kElsewhere = 60;
  static constexpr int64_t kFree = 3;
  static constexpr int64_t kPlain = 22;  // there is room for everybody
  static constexpr size_t kShown = 4;

  // Both count down. The number of prices is also the number of paid attempts, so a longer list in
  // the table gives more of them from the next renewal.
  int64_t free = kFree, paid = int64_t(prices().size());  // how often he may still attack today
  // place isn't kept: after a restart it is 0, which matches no fief, and view begins with the
  // first page again.
  int64_t from = 0, place = 0;  // the first of the crowd that he saw last, and where
  int64_t since;     // what he has is paid from then on
  Value::List reports;
  KEPT(free, paid, from, since, reports)
  /// The last ten are told.
  void report(Value battle) {
    constexpr size_t kMost = 10;
    reports.push_back(std::move(battle));
    if (reports.size() > kMost) reports.erase(reports.begin(), reports.end() - kMost);
  }
  void renew() { free = kFree, paid = int64_t(prices().size()); }
  static std::vector<int64_t> prices() { return tables.takeConfig("config/Data/main/SysPara", "FIEF_ENTER_COST").ids("paraValue"); }

  /// Whether no others come there.
  static bool isFree(int64_t cityId, int64_t fiefId) {
    return cityId == kJianye ? fiefId == kRicher || fiefId == kPoorer || fiefId == kOwn : cityId == kXiangyang && fiefId == kElsewhere;
  }
  static bool isHis(const Player& me, int64_t cityId, int64_t fiefId) { return me.user["cityId"].num() == cityId && me.user["fiefId"].num() == fiefId; }

  /// Who holds the fief: those of whom rankings and cards tell it, then others. The richer it is, the stronger are these.
  static Value::List holders(Player& me, int64_t cityId, int64_t fiefId) {
    Value::List all;
    // These come first, so they are what the list of fiefs names and what the first page shows.
    for (auto& [id, who] : me.world.of<Crowd>().people)
      if (who["fiefCityId"].num() == cityId && who["fiefId"].num() == fiefId) all.push_back(who);
    // An empty list is a valid answer here, and challenge takes it as a fief to be had without a
    // fight.
    if (me.hasPast() && isFree(cityId, fiefId)) return all;
    // Each fief has ten ids of its own, the same at each request: city 3 and fief 16 begin at
    // 500000 + 3000 + 160 = 503160. At most eight are used, so neighbours don't overlap.
    const int64_t color = tables.takeConfig("config/Data/battle/Fief", fiefId).num("color"), first = 500000 + cityId * 1000 + fiefId * 10;
    const bool capital = me.hasPast() && cityId == kJianye;
    // A higher color means weaker holders: color 1 gives level 77, and from color 10 on it stays
    // at 5.
    const int64_t level = capital && fiefId == kStrong ? 100 : capital && fiefId == kWeak ? 5 : std::max<int64_t>(5, 85 - 8 * color);
    // Strangers only fill up to this number: one to three, or eight in the crowded fief, which
    // makes two pages. If the crowd has as many already, none are added.
    const size_t most = capital && fiefId == kCrowded ? 2 * kShown : size_t(1 + fiefId % 3);
    for (int64_t n = 0; all.size() < most; n++) {
      all.push_back(stranger(first + n, level));
      all.back().set("countryId", me.of<Realm>().cities[cityId]["countryId"]);
    }
    return all;
  }
  static Value told(const Value& who) {
    Value heroes = Value::list();
    for (auto& hero : who["heroList"].items()) heroes.push(hero["sysHeroId"]);
    return {{"userId", who["userId"]},       {"name", who["userName"]}, {"guildName", who["guildName"].text()}, {"power", who["power"]}, {"icon", who["icon"]},
            {"countryId", who["countryId"]}, {"heroIds", heroes}};
  }
  static Value himself(const Player& me) {
    Value who = personOf(me), heroes = Value::list();
    // A place in the troop whose id belongs to no hero is left out.
    for (auto& id : me.troop["heroIds"].items())
      if (const auto& hero = me.heroes.get(id.num()); !hero.isNothing()) heroes.push(hero);
    who.set("heroList", heroes);
    return told(who);
  }
  /// What the fief has earned him by now, in whole quarters of an hour.
  int64_t earned(const Player& me) const {
    const Row fief = tables.takeConfig("config/Data/battle/Fief", me.user["fiefId"]);
    // The first division drops the unfinished quarter before anything is multiplied: 40 minutes
    // count as 2, and with silver 100 and a rate of 50 that earns 2 * 100 * 50 / 100 = 100. The
    // rate is that of the fief he holds now, so this must run before fiefId changes.
    return (deviceTime() - since) / kQuarter * fief.num("silver") * fief.num("myselfSilverRate") / 100;
  }
  /// Calls him as soon as there is something.
  void call(Player& me) const {
    // If the quarter ended long ago the difference is negative, and half a minute is taken
    // instead.
    me.later(std::max(kMinute / 2, since + kQuarter - deviceTime()), [](Player& me) { me.push("FiefResMsg"); }, "fief");
  }
  Value view(Player& me, int64_t cityId, int64_t fiefId) {
    Value body{{"cityId", cityId}, {"fiefId", fiefId}, {"freeNum", free}, {"totalFreeNum", kFree}, {"num", paid}, {"totalNum", prices().size()}};
    const auto all = holders(me, cityId, fiefId);
    // With fiefs below 100 this number is different for each pair of city and fief.
    const int64_t before = std::exchange(place, cityId * 100 + fiefId);
    // Looking at the same fief again turns the page: with eight holders he sees 0 to 3, then 4 to
    // 7, then 0 to 3. Another fief, or one with four holders or fewer, begins at 0.
    from = all.size() > kShown && !from && place == before ? kShown : 0;
    Value users = Value::list();
    if (isHis(me, cityId, fiefId)) users.push(himself(me));
    else
      for (size_t i = size_t(from); i < std::min(all.size(), size_t(from) + kShown); i++) users.push(told(all[i]));
    if (users.size()) body.set("users", users);
    return body;
  }
};

/// Takes a fief, by a fight if somebody holds it.
Value challenge(Player& me, const Value& ask) {
  auto& fiefs = me.of<Fiefs>();
  const int64_t cityId = ask["cityId"].num(), fiefId = ask["fiefId"].num(), from = me.user["fiefId"].num();
  if (!me.of<WarDay>().fiefs().open) throw Refusal("国战交战期间封地关闭！");
  const auto holders = Fiefs::holders(me, cityId, fiefId);
  // The checks stand before the attempt is counted, so that a refusal costs him nothing.
  if (!holders.empty()) requireTroop(me);
  if (fiefs.free > 0) {
    fiefs.free--;
  } else {
    if (fiefs.paid <= 0) throw Refusal("今日挑战次数已用完！");
    // The prices are used from the front as paid falls: of five, paid 5 takes index 0 and paid 1
    // takes index 4. It is counted down after paying, so a payment that throws leaves the attempt.
    me.pay(ent::yuanbao, Fiefs::prices().at(Fiefs::prices().size() - size_t(fiefs.paid)));
    fiefs.paid--;
  }
  Value reply = Value::table();
  bool won = holders.empty();
  if (!won) {
    // pos counts from 1 on the page that view showed: from 4 and pos 2 give index 5. A missing or
    // too small pos means the first, one too large the last holder.
    const Value& foe = holders[std::min(holders.size() - 1, size_t(fiefs.from + std::max<int64_t>(1, ask["pos"].num()) - 1))];
    const Value fought = fight(troopOf(me), lineUp(foe), unsigned(fiefId));
    won = fought["winType"].num() == 1;
    // One of the crowd who is beaten moves for good, and holders no longer finds him here.
    // Strangers aren't among the crowd, so nothing is changed for them.
    if (Value* known = me.world.of<Crowd>().people.find("userId", foe["userId"]); won && known) known->set("fiefId", Fiefs::kPlain);
    reply.set("combatId", keepReported(me.world, fought, kFightForFief));
    fiefs.report(
        {{"isAtk", 1},
         {"isWin", won},
         {"fromFiefId", from},
         {"toFiefId", won ? fiefId : from},
         {"icon", foe["icon"]},
         {"lv", foe["usrLv"]},
         {"countryId", foe["countryId"]},
         {"userName", foe["userName"]},
         {"combatPower", foe["power"]},
         {"time", deviceTime()},
         {"combatId", reply["combatId"]}});
  }
  if (won) {
    // This must precede the new fiefId, since earned takes its rate from it. The unfinished
    // quarter is lost when since is set below.
    me.gain("silver", fiefs.earned(me));  // by the one that he leaves
    me.user.set("cityId", cityId);
    me.user.set("fiefId", fiefId);
    fiefs.since = deviceTime();
    fiefs.call(me);
    reply.set("my", Fiefs::himself(me));
    reply.set("enter", 1);
  }
  // Read back from the player, so after a defeat these still name his old fief.
  reply.set("cityId", me.user["cityId"]);
  reply.set("fiefId", me.user["fiefId"]);
  return reply;
}

/// Everybody has a plain fief in the capital of his country until he wins a better one.
void settle(Player& me) {
  // Without a capital he stays as he was, and the next login tries again if he still has no fief.
  if (const int64_t capital = capitalOf(me.user["countryId"])) me.user.set("cityId", capital), me.user.set("fiefId", Fiefs::kPlain);
  me.of<Fiefs>().since = deviceTime();
}

/// Somebody who is weaker tries to take the player's fief.
void attack(Player& me) {
  if (!me.of<WarDay>().fiefs().open) return;
  const int64_t fiefId = me.user["fiefId"].num();
  // A third of the player's level, but at least 5: level 60 meets a foe of level 20. Here the foe
  // is the first side, so winType 1 means that the player has lost.
  const Value foe = stranger(590000 + me.world.chance(1, 999), std::max<int64_t>(5, me.user["usrLv"].num() / 3)), record = fight(lineUp(foe), troopOf(me), 1);
  if (record["winType"].num() == 1) return;  // he has thought better of it
  me.of<Fiefs>().report(
      {{"isAtk", 0},
       {"isWin", 1},
       {"fromFiefId", fiefId},
       {"toFiefId", fiefId},
       {"icon", foe["icon"]},
       {"lv", foe["usrLv"]},
       {"countryId", 0},
       {"userName", foe["userName"]},
       {"combatPower", foe["power"]},
       {"time", deviceTime()},
       {"combatId", keepReported(me.world, record, kFightForFief)}});
  me.push("NotifyEvent", {{"notifyType", "FiefAtk"}});
}

/// Cities that are developed: their levels and those of their eight buildings. An upgrade takes some seconds, whatever the tables say.
struct Development {
  static constexpr int64_t kTime = 20000;
  Rows cities{"cityId"}, works{"cityId"};  // a work is the building that a city raises, and its `endTime`
  KEPT(cities, works)

  Value& city(Player& me, const Value& id) {
    const Value& state = me.of<Realm>().cities[id];
    if (cities.get(id.num()).isNothing()) {
      Value builds = Value::list();
      // The remainder spreads the first levels over the eight buildings: 1, 2, 3, 1, 2, 3, 1, 2.
      for (int64_t build = 10201101; build <= 10201108; build++) builds.push({{"buildId", build}, {"lv", 1 + build % 3}});
      cities.add({{"cityId", id},
                  {"maxDefense", 250},
                  {"cityLv", 3},
                  {"ore", 60000},
                  {"buildGrade", 35},
                  {"maxBuildGrade", 35},
                  {"rangeValue", 300},
                  {"maxRangeVal", 2000},
                  {"builds", builds}});
    }
    Value& city = cities[id];
    // Copied at each call, so a change made to these three fields here would be overwritten by the
    // next one.
    for (auto field : {"countryId", "guildName", "defense"}) city.set(field, state[field]);  // as a war or a vote has left it
    return city;
  }
  /// Changes its buildings.
  template <class Change> void build(Player& me, const Value& id, Change change) {
    // Changes are made to copies and stored together after the loop. If change throws, the
    // buildings stay as they were. The city is looked up again for storing because change may have
    // altered its other fields, such as ore.
    Value builds = Value::list();
    for (Value one : city(me, id)["builds"].items()) change(one), builds.push(one);
    city(me, id).set("builds", builds);
  }
  Value tell(Player& me, const Value& id) {
    // The city itself goes out as a push; the reply carries just its id.
    me.push("GetCityListRes", {{"citys", Value::list({city(me, id)})}});
    return {{"cityId", id}};
  }
};

Value improve(Player& me, const Value& ask) {
  auto& development = me.of<Development>();
  const Value id = ask["cityId"];
  // A pass that changes nothing: it refuses if one of the buildings is already being raised,
  // before ore is spent.
  development.build(me, id, [&](Value& one) {
    if (one.has("endTime")) throw Refusal("不能同时升级多个建筑");
  });
  development.build(me, id, [&](Value& one) {
    if (!(one["buildId"] == ask["buildId"])) return;
    // The key joins the building and its next level, as in 10201101_2 for one at level 1. No such
    // row means that it can't be raised further.
    const Row next = tables.takeConfig("config/Data/battle/CityBuildingLv", one["buildId"].toText() + "_" + std::to_string(one["lv"].num() + 1));
    if (!next) throw Refusal(1093);
    if (development.city(me, id)["ore"].num() < next.num("needOre")) throw Refusal(1452);
    raise(development.city(me, id), "ore", -next.num("needOre"));
    one.set("endTime", deviceTime() + Development::kTime);
  });
  // The building's endTime marks which one is raised; this entry is what the hook below waits for.
  development.works.add({{"cityId", id}, {"endTime", deviceTime() + Development::kTime}});
  return development.tell(me, id);
}

const Area worldmap([] {
  atMidnight(&Fiefs::renew);
  atTime(&Development::cities, "endTime", [](Player& me, Value& city) {
    raise(city, "cityLv", 1);
    me.of<Paper>().tell(Paper::CityRaised, {{"city", cityRow(city["cityId"].num())["cityName"]}, {"country", countryName(city["countryId"].num())}});
  });
  atTime(&Development::works, "endTime", [](Player& me, Value& work) {
    me.of<Development>().build(me, work["cityId"], [](Value& one) {
      // The work names just the city, so the building is found by its endTime. Removing that lets
      // improve start the next one.
      if (one.has("endTime")) one.remove("endTime"), raise(one, "lv", 1);
    });
  });
  atBegin([](Player& me) {
    if (!me.hasPast()) return;
    me.user.set("cityId", kJianye);
    me.user.set("fiefId", Fiefs::kOwn);
  });
  redPoint(Calls::Fief, [](Player& me) { return me.of<Fiefs>().earned(me) > 0; });
  atLogin([](Player& me) {
    // First, because settle sets since, from which call reckons its delay.
    if (!me.user["fiefId"].num()) settle(me);
    me.of<Fiefs>().call(me);
    nowAndThen(me, "fief attack", attack);
  });
  on("GetGlobalCity", [](Player& me, const Value&) { return me.of<Realm>().told(me); });
  on("GetGoldMine", [](Player& me, const Value&) {
    Value mines = Value::list();
    for (const Row area : tables.requireConfig("config/Data/main/OreArea")) {
      const int64_t id = area.num("Id"), most = area.num("maxNum");
      mines.push({{"goldMineId", id}, {"curPersonNum", GoldField::peopleIn(me, id)}, {"maxPersonNum", most}});
    }
    Value body{{"mines", mines}};
    if (me.user["goldId"].num()) body.set("myGoldMineId", me.user["goldId"]);
    return body;
  });
  on("GetCityFiefList", [](Player& me, const Value& ask) {
    Value fiefs = Value::list();
    const int64_t cityId = ask["cityId"].num();
    const auto [first, count] = fiefsOf(cityId);
    for (int64_t id = first; id < first + count; id++) {
      Value fief{{"fiefId", id}};
      // Asked before holders, which knows nothing of the player and would name somebody else in
      // his own fief.
      if (Fiefs::isHis(me, cityId, id)) fief.set("userName", me.user["userName"]);
      else if (const auto all = Fiefs::holders(me, cityId, id); !all.empty()) fief.set("userName", all[0]["userName"]);
      fiefs.push(fief);
    }
    return Value{{"fiefs", fiefs}};
  });
  on("ShowFiefs", [](Player& me, const Value& ask) {
    const auto& mine = me.of<Fiefs>();
    Value ids = Value::list();
    const auto [first, count] = fiefsOf(ask["cityId"].num());
    for (int64_t id = first; id < first + count; id++) ids.push(id);
    Value body{{"cityId", ask["cityId"]}, {"fiefIds", ids}, {"totalFreeNum", Fiefs::kFree}, {"freeNum", mine.free}, {"totalNum", Fiefs::prices().size()},
               {"num", mine.paid}};
    if (ask["cityId"].num() != kJianye) return body;
    const Value& state = me.of<Realm>().cities[kJianye];
    body.set("yesterdayCountryId", state["countryId"]);
    body.set("yesterdaySilver", 86400);
    body.set("yesterdayGuildname", state["guildName"]);
    return body;
  });
  on("GetFief", [](Player& me, const Value& ask) { return me.of<Fiefs>().view(me, ask["cityId"].num(), ask["fiefId"].num()); });
  on("PkFief", challenge);
  on("GainFiefResource", [](Player& me, const Value&) {
    auto& fiefs = me.of<Fiefs>();
    const int64_t silver = fiefs.earned(me);
    if (!silver) throw Refusal("当前没有封地资源可领取！");
    // Moves on by whole quarters only, so the rest isn't lost: after 40 minutes since becomes ten
    // minutes ago, and the next silver is due in five.
    fiefs.since = deviceTime() - (deviceTime() - fiefs.since) % Fiefs::kQuarter;
    fiefs.call(me);
    me.gain("silver", silver);
    return Value{{"silver", silver}};
  });
  on("GetFiefPkReports", [](Player& me, const Value&) {
    Value reports;
    // A report is told only while its fight is still kept, since it refers to that by combatId.
    for (auto& report : me.of<Fiefs>().reports)
      if (isKept(me.world, report["combatId"])) reports.push(report);
    return answerWith("reports", reports);
  });

  on("EnterCountryCity", [](Player& me, const Value& ask) { return me.of<Development>().tell(me, ask["cityId"]); });
  on("LvCityBuild", improve);
  on("LvCountryCity", [](Player& me, const Value& ask) {
    auto& development = me.of<Development>();
    // No ore is taken for this; the hook on cities raises cityLv and has the paper tell of it.
    development.city(me, ask["cityId"]).set("endTime", deviceTime() + Development::kTime);
    return development.tell(me, ask["cityId"]);
  });
});
}  // namespace
