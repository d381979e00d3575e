#include "KeptFights.h"

#include "Requests.h"
#include "StagedFights.h"

namespace {
struct Kept {
  std::map<std::string, Value> records;
  KEPT(records)
};

const Area combats([] {
  on("GetCombat", [](Player& me, const Value& ask) {
    auto& records = me.world.of<Kept>().records;
    const auto& id = ask["combatId"].text();
    // Fights that nobody has fought yet, to look at.
    if (!records.contains(id))
      if (const Value shown = shownFight(id, troopOf(me)); !shown.isNothing()) records[id] = shown;
    if (!records.contains(id)) throw Refusal("战报已过期");
    return records[id];
  });
});

/// The troop with an NPC hero on the place that its formation has for him.
Value joined(const Player& me, Value troop, int64_t helper) {
  constexpr int kHelper = 2;
  const auto places = tables.takeConfig("config/Data/battle/Formation", me.troop["formationId"]).ids("positionConf");
  Value units = troop["units"];
  const auto place = std::find(places.begin(), places.end(), kHelper);
  if (place != places.end()) units.push(npcUnit(helper, int(place - places.begin()) + 1));
  troop.set("units", units);
  return troop;
}
}  // namespace

std::string keepFight(World& world, Value record, int64_t type) {
  auto& records = world.of<Kept>().records;
  const auto id = "C" + std::to_string(records.size() + 1);
  record.set("combatId", id), record.set("combatType", type);
  records[id] = std::move(record);
  return id;
}

Value troopOf(const Player& me) { return lineUp(me.user, me.troop, me.heroes.list()); }

Fought fightNpc(Player& me, const Value& enemy, int64_t helper) {
  Value mine = troopOf(me);
  if (helper) mine = joined(me, mine, helper);
  Value record = fight(mine, enemy, unsigned(me.world.chance(0, 1'000'000)));
  const bool won = record["winType"].num() == 1;
  return {std::move(record), won};
}
