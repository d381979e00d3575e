// Technologies: one is studied at a time.
#include "engine/Clock.h"
#include "game/Data/BuilderQueries.h"
#include "standin/Deeds.h"
#include "standin/Requests.h"

namespace {
// Runs the study of technologies, where a `finishTime` in a row marks the one under study. LvTech
// refuses while such a row exists, then pays and sets the time in milliseconds. The study ends by
// the clock, by FastLvTech or by CancelLvTech, and the level rises only through learn, so a
// cancelled study leaves it as it was.
Value* studied(Player& me) {
  for (auto& [id, tech] : me.techs)
    if (tech.has("finishTime")) return &tech;
  return nullptr;
}

/// The one under study, which must be what was asked for.
Value& studied(Player& me, const Value& ask) {
  auto& tech = me.techs[ask["entId"]];
  if (!tech.has("finishTime")) throw Refusal(1000);
  return tech;
}

void learn(Player& me, Value& tech) {
  raise(tech, "level", 1);
  me.of<Deeds>().count("Tech");
}

const Area academy([] {
  atTime(&Player::techs, "finishTime", [](Player& me, Value& tech) {
    learn(me, tech);
    me.reckonHeroes();
    me.push("UserTech", tech);
  });
  on("GetTechList", [](Player& me, const Value&) { return Value{{"utList", me.techs.list()}}; });
  on("LvTech", [](Player& me, const Value& ask) {
    const auto id = ask["entId"].num();
    if (studied(me)) throw Refusal("已有科技正在研究！");
    auto& tech = me.techs.get(id).isNothing() ? me.techs.add({{"entId", id}, {"level", 0}}) : me.techs[id];
    // The row keeps the old level until learn raises it, so CancelLvTech finds the level to refund
    // by the same sum.
    const auto level = tech["level"].num() + 1;
    const int64_t seconds = me.payLevel(id, level).value_or(5);
    tech.set("finishTime", deviceTime() + seconds * 1000);
    return Value{{"tech", tech}};
  });
  on("FastLvTech", [](Player& me, const Value& ask) {
    constexpr int kFree = 3;  // noble level
    auto& tech = studied(me, ask);
    // Below noble level 3 the time that is left, turned from milliseconds to seconds, is paid for
    // in ingots, so `finishTime` must still be in the row here.
    if (me.user["vipLv"].num() < kFree) me.pay(ent::yuanbao, BuilderQueries::fastBuildCost(2, double(tech["finishTime"].num() - deviceTime()) / 1000));
    tech.remove("finishTime");
    learn(me, tech);
    return Value{{"tech", tech}};
  });
  on("CancelLvTech", [](Player& me, const Value& ask) {
    auto& tech = studied(me, ask);
    me.refundLevel(ask["entId"].num(), tech["level"].num() + 1);
    tech.remove("finishTime");
    return Value{{"tech", tech}};
  });
});
}  // namespace
