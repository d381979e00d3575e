// Heroes and the troop.
#include "standin/Requests.h"

namespace {
/// The formations that he has learnt in the academy.
Value formationsOf(const Player& me) {
  Value ids = Value::list();
  for (int64_t n = 1; n <= 5; ++n)
    if (me.techs.get(10901080 + n)["level"].num() > 0) ids.push(11300001 + 1000 * n);
  return ids;
}

const Area heroes([] {
  on("GetHeroList", [](Player& me, const Value&) { return Value{{"heroList", me.heroes.list()}}; });
  on("GetTroop", [](Player& me, const Value&) { return Value{{"troop", me.troop}, {"formationIds", formationsOf(me)}}; });
  on("UpdatTroop", [](Player& me, const Value& ask) {
    me.troop = ask["troop"];
    return Value{{"troop", me.troop}};
  });
});
}  // namespace
