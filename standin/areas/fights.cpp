// The records of fights, whatever they were fought for.
#include "standin/Fights.h"

#include "standin/Requests.h"

namespace {
struct Fights {
  std::map<std::string, Value> records;
};

const Area fights([] {
  on("GetCombat", [](Player& me, const Value& ask) -> Value {
    const auto& records = me.world.of<Fights>().records;
    const auto record = records.find(ask["combatId"].text());
    if (record == records.end()) throw Refusal("战斗记录已过期");
    return record->second;
  });
});
}  // namespace

std::string keepFight(World& world, Value record, int type) {
  auto& records = world.of<Fights>().records;
  const std::string id = "C_" + std::to_string(records.size() + 1);
  record.set("combatId", id);
  record.set("combatType", type);
  records[id] = std::move(record);
  return id;
}

Value decidedFight(Player& me, int64_t npcId, bool won) {
  Value mine = lineUp(me.user, me.troop, me.heroes.list()), theirs = npcLineUp(npcId);
  Value& weaker = won ? theirs : mine;
  for (int tries = 0;; tries++) {
    Value record = fight(mine, theirs, unsigned(npcId + tries));
    if ((record["winType"].num() == 1) == won || tries == 20) return record;
    Value units = Value::list();
    for (Value unit : weaker["units"].items()) {
      for (auto name : {"viewLead", "viewPower", "viewStrategy"}) unit.set(name, unit[name].num() * 7 / 10 + 1);
      units.push(unit);
    }
    weaker.set("units", units);
  }
}
