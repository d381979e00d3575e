// Technologies: one is studied at a time.
#include "engine/Clock.h"
#include "game/Data/BuilderQueries.h"
#include "standin/Deeds.h"
#include "standin/Requests.h"

namespace {
constexpr auto kStudy = "study";

Value* studied(Player& me) {
  for (auto& [id, tech] : me.techs)
    if (tech.has("finishTime")) return &tech;
  return nullptr;
}

void end(Player& me, Value& tech, bool learned) {
  me.stop(kStudy);
  tech.remove("finishTime");
  if (!learned) return;
  raise(tech, "level", 1);
  me.of<Deeds>().count("Tech");
}

void endInTime(Player& me, const Value& tech) {
  me.later(tech["finishTime"].num() - deviceTime(), [id = tech["entId"]](Player& me) {
    end(me, me.techs[id], true);
    me.push("UserTech", me.techs[id]);
  }, kStudy);
}

/// The one under study, which must be what was asked for.
Value& studied(Player& me, const Value& ask) {
  auto& tech = me.techs[ask["entId"]];
  if (!tech.has("finishTime")) throw Refusal(1000);
  return tech;
}

const Area academy([] {
  atBegin([](Player& me) {
    if (const auto tech = studied(me)) endInTime(me, *tech);
  });
  on("GetTechList", [](Player& me, const Value&) { return Value{{"utList", me.techs.list()}}; });
  on("LvTech", [](Player& me, const Value& ask) {
    const auto id = ask["entId"].num();
    if (studied(me)) throw Refusal("已有科技正在研究！");
    auto& tech = me.techs.get(id).isNothing() ? me.techs.add({{"entId", id}, {"level", 0}}) : me.techs[id];
    const auto level = tech["level"].num() + 1;
    const int64_t seconds = me.payLevel(id, level).value_or(5);
    tech.set("finishTime", deviceTime() + seconds * 1000);
    endInTime(me, tech);
    return Value{{"tech", tech}};
  });
  on("FastLvTech", [](Player& me, const Value& ask) {
    constexpr int kFree = 3;  // noble level
    auto& tech = studied(me, ask);
    if (me.user["vipLv"].num() < kFree) me.pay(ent::yuanbao, BuilderQueries::fastBuildCost(2, double(tech["finishTime"].num() - deviceTime()) / 1000));
    end(me, tech, true);
    return Value{{"tech", tech}};
  });
  on("CancelLvTech", [](Player& me, const Value& ask) {
    auto& tech = studied(me, ask);
    for (auto& cost : tables.takeCosts(ask["entId"].num(), tech["level"].num() + 1))
      if (cost.num("needEntId") != ent::shijian) me.gain(cost["needEntId"], cost.num("needEntNum") / 3);
    end(me, tech, false);
    return Value{{"tech", tech}};
  });
});
}  // namespace
