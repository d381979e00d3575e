// Fights to be watched.
#include "standin/Fights.h"
#include "standin/Requests.h"

namespace {
const Area fights([] {
  on("GetCombat", [](Player& me, const Value& ask) {
    const auto& kept = me.world.of<Fights>().kept;
    const auto fight = kept.find(ask["combatId"].text());
    if (fight == kept.end()) throw Refusal("战报已过期");
    return fight->second;
  });
});
}  // namespace
