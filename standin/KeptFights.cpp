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
}  // namespace

std::string keepFight(World& world, Value record, int64_t type) {
  auto& records = world.of<Kept>().records;
  const auto id = "C" + std::to_string(records.size() + 1);
  record.set("combatId", id), record.set("combatType", type);
  records[id] = std::move(record);
  return id;
}

Value troopOf(const Player& me) { return lineUp(me.user, me.troop, me.heroes.list()); }

Fought fightNpc(Player& me, const Value& enemy) {
  Value record = fight(troopOf(me), enemy, unsigned(me.world.chance(0, 1'000'000)));
  const bool won = record["winType"].num() == 1;
  return {std::move(record), won};
}
