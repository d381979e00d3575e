/*
 * Repeats a fight with the side that is to lose made weaker each time, until it ends as wanted.
 * After 21 fights the last record is returned, whatever its outcome.
 */
#include "DecidedFight.h"

#include "KeptFights.h"

Value decidedFight(Player& me, int64_t npcId, bool won) { return decidedFight(me, npcLineUp(npcId), won, unsigned(npcId)); }

Value decidedFight(Player& me, Value theirs, bool won, unsigned seed) {
  Value mine = troopOf(me);
  Value& weaker = won ? theirs : mine;
  for (int tries = 0;; tries++) {
    Value record = fight(mine, theirs, seed + unsigned(tries));
    if ((record["winType"].num() == 1) == won || tries == 20) return record;
    Value units = Value::list();
    for (Value unit : weaker["units"].items()) {
      // Shrinks by about a third: 100, 71, 50, 36. The added 1 keeps a value from reaching 0.
      for (auto name : {"viewLead", "viewPower", "viewStrategy"}) unit.set(name, unit[name].num() * 7 / 10 + 1);
      units.push(unit);
    }
    weaker.set("units", units);
  }
}
