/*
 * Numbers the records of fights, keeps them for a while and answers "GetCombat" with them.
 * keepFight holds a record in memory among the latest; keepReported also copies it to those that
 * outlive the program. fightNpc only fights: its record can't be watched until the caller hands it
 * to one of these two.
 */
#include "KeptFights.h"

#include "Requests.h"
#include "StagedFights.h"
#include "engine/Clock.h"

namespace {
/// Fights to be watched: those that were just fought, and those that a report names, which last for some days.
struct Fights {
  static constexpr size_t kLatest = 50;
  static constexpr int64_t kDays = 3, kDay = 86400000;
  struct Reported {
    Value record;
    int64_t end = 0;
    KEPT(record, end)
  };

  // Kept along with the reports, or after a restart new fights would get the numbers of old ones
  // that can still be watched.
  int64_t last = 0;
  std::map<int64_t, Value> latest;  // lost with the program
  std::map<int64_t, Reported> reported;
  KEPT(last, reported)

  std::string add(Value record, int64_t type) {
    const auto id = "C" + std::to_string(++last);
    record.set("combatId", id), record.set("combatType", type);
    latest[last] = std::move(record);
    // The map is sorted by number, so its first is the oldest: the 51st fight pushes out the 1st.
    if (latest.size() > kLatest) latest.erase(latest.begin());
    return id;
  }
  // Has to come right after add, because it copies the fight numbered `last`.
  void report() {
    std::erase_if(reported, [](auto& old) { return old.second.end < deviceTime(); });
    reported[last] = {latest[last], deviceTime() + kDays * kDay};
  }
};

// "C12" gives 12. Text without digits gives 0, which no fight has, as they count from 1.
int64_t numberOf(const Value& combatId) { return std::atoll(combatId.text().substr(0, 20).erase(0, 1).c_str()); }

const Area combats([] {
  on("GetCombat", [](Player& me, const Value& ask) {
    // Some are shown that nobody has fought.
    if (Value shown = shownFight(ask["combatId"].text(), troopOf(me)); !shown.isNothing()) return shown;
    const auto& fights = me.world.of<Fights>();
    const auto id = numberOf(ask["combatId"]);
    if (const auto fight = fights.latest.find(id); fight != fights.latest.end()) return fight->second;
    const auto fight = fights.reported.find(id);
    // The end is checked here too, since old reports are erased only when a new one is added.
    if (fight == fights.reported.end() || fight->second.end < deviceTime()) throw Refusal("战报已过期");
    return fight->second.record;
  });
});

/// The troop with an NPC hero on the place that its formation has for him.
Value joined(const Player& me, Value troop, int64_t helper) {
  constexpr int kHelper = 2;
  const auto places = tables.takeConfig("config/Data/battle/Formation", me.troop["formationId"]).ids("positionConf");
  const auto place = std::find(places.begin(), places.end(), kHelper);
  // A formation without such a place leaves the helper out, and the troop fights as it is.
  if (place == places.end()) return troop;
  Value units = troop["units"];
  // Places count from 1: with a positionConf of 1, 1, 2 he stands on 3.
  const Value& friendly = units.push(npcUnit(helper, int(place - places.begin()) + 1));
  troop.set("teamPower", troop["teamPower"].num() + friendly["fightPower"].num());
  troop.set("units", units);
  return troop;
}
}  // namespace

std::string keepFight(World& world, Value record, int64_t type) { return world.of<Fights>().add(std::move(record), type); }

std::string keepReported(World& world, Value record, int64_t type) {
  const auto id = keepFight(world, std::move(record), type);
  world.of<Fights>().report();
  return id;
}

bool isKept(World& world, const Value& combatId) {
  const auto& fights = world.of<Fights>().reported;
  const auto fight = fights.find(numberOf(combatId));
  return fight != fights.end() && fight->second.end >= deviceTime();
}

Value troopOf(const Player& me) { return lineUp(me.user, me.troop, me.heroes.list()); }

void requireTroop(const Player& me) {
  if (!troopOf(me)["units"].size()) throw Refusal("请先上阵武将");
}

Fought fightNpc(Player& me, const Value& enemy, int64_t helper) {
  requireTroop(me);
  Value mine = troopOf(me);
  if (helper) mine = joined(me, mine, helper);
  Value record = fight(mine, enemy, unsigned(me.world.chance(0, 1'000'000)));
  // Read before the record is moved into the result.
  const bool won = record["winType"].num() == 1;
  return {std::move(record), won};
}
