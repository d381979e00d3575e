// Fights to be watched.
#include "standin/Fights.h"
#include "standin/Requests.h"

namespace {
// Hands out a kept fight by its `combatId`, and refuses the request when none is kept under that
// id.
const Area fights([] {
  on("GetCombat", [](Player& me, const Value& ask) {
    const auto& kept = me.world.of<Fights>().kept;
    const auto fought = kept.find(ask["combatId"].toText());
    if (fought == kept.end()) throw Refusal("战报已不存在！");
    return fought->second;
  });
});
}  // namespace
