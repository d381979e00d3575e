// Daily instances, and where stamina comes from.
#include "standin/Bottle.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
// Runs the daily instances and answers two requests about stamina. For each type of instance a row
// holds today's fights and the last stage cleared; openStage judges by it which stages may be
// entered, and count enforces the daily limit. PKActRisk fights and, if won, records progress and
// pays out, while AutoActRiskCombat gives the pack of a cleared stage without a fight. Midnight
// resets the counts but leaves the progress.
constexpr int64_t kPerDay = 3;

/// By type: how often he fought today, and the last stage that he cleared.
struct Instances {
  Rows types{"actTypeRiskId"};
  KEPT(types)
  explicit Instances(const Player& me) {
    // One pair for each type from 1 to 4, in order: fights today, last stage cleared. They apply
    // only to a player with a past; others start at 0.
    const std::pair<int64_t, int64_t> past[] = {{0, 10003}, {0, 0}, {1, lastOf(3)}, {3, 40001}};
    for (int64_t type = 1; auto [num, last] : past)
      types.add({{"actTypeRiskId", type++}, {"num", me.hasPast() ? num : 0}, {"curActRiskId", me.hasPast() ? last : 0}});
  }
  void renew() {
    for (auto& [id, type] : types) type.set("num", 0);
  }
  static int64_t lastOf(int64_t type) {
    int64_t last = 0;
    for (Row stage : tables.requireConfig("config/Data/battle/ActRisk"))
      if (stage.num("actTypeRiskId") == type) last = std::max(last, stage.num("id"));
    return last;
  }
};

/// What the stage's conditions do to the hero whom the player has chosen.
Value weakened(Value enemy, const Row& stage, const Value& npcHeroId) {
  const std::pair<const char*, const char*> values[] = {
      {"EFF_DEFENSE_DEC_PER", "viewSkill"},
      {"EFF_ATTACK_DEC_PER", "viewPower"},
      {"EFF_STRENGTH_DEC_PER", "viewIntel"},
      {"EFF_AGILITY_DEC_PER", "viewStrategy"}};
  Value units = Value::list();
  for (Value unit : enemy["units"].items()) {
    if (unit["npcHeroId"] == npcHeroId)
      for (const auto id : stage.ids("weakenIds")) {
        const Row condition = tables.takeConfig("config/Data/battle/ActRiskWeakenCondition", id);
        if (condition.text("effKey") == "EFF_SILENCE") unit.set("skillIds", Value::list());
        // Whole-number percentages, rounded down, each acting on what the one before left. Two
        // conditions of 30 turn 255 into 178 and then 124.
        for (auto [key, name] : values)
          if (condition.text("effKey") == key) unit.set(name, unit[name].num() * (100 - condition.num("effValue")) / 100);
      }
    units.push(unit);
  }
  enemy.set("units", units);
  return enemy;
}

/// Stages follow one another: those that he has cleared are open, and the next one.
Row openStage(const Value& type, const Value& id) {
  const Row stage = tables.takeConfig("config/Data/battle/ActRisk", id);
  // Stage ids start just above 10000 times the type, which serves as the floor when nothing is
  // cleared. For type 1 that opens 10001, while 10002 is refused.
  const auto kind = type["actTypeRiskId"].num(), last = std::max(type["curActRiskId"].num(), 10000 * kind);
  if (stage.num("actTypeRiskId") != kind || stage.num("id") > last + 1) throw Refusal("通关前置关卡后解锁");
  return stage;
}

/// Counts a fight of today.
void count(Value& type) {
  if (type["num"].num() >= kPerDay) throw Refusal("今日挑战次数已用完！");
  raise(type, "num", 1);
}

const Area instances([] {
  atMidnight(&Instances::renew);
  on("GetActRiskView", [](Player& me, const Value&) {
    Value types = Value::list();
    for (Value type : me.of<Instances>().types.list().items()) {
      type.set("maxPkNum", kPerDay);
      types.push(type);
    }
    return Value{{"typeRisks", types}};
  });
  on("PKActRisk", [](Player& me, const Value& ask) {
    auto& type = me.of<Instances>().types[ask["actTypeRiskId"]];
    const Row stage = openStage(type, ask["actRiskId"]);
    // Checked before the fight, because count runs only after a victory. A lost fight uses up none
    // of the day's three.
    if (type["num"].num() >= kPerDay) throw Refusal("今日挑战次数已用完！");
    const auto [record, won] = fightNpc(me, weakened(npcLineUp(stage.num("npcId")), stage, ask["npcHeroId"]));
    if (won) {
      count(type);
      // The larger id is kept, so that repeating an early stage doesn't undo progress.
      type.set("curActRiskId", std::max(type["curActRiskId"].num(), ask["actRiskId"].num()));
      me.open(stage.num("dropPackId"));
      me.gain("honor", 100);
    }
    return Value{{"combatId", keepFight(me.world, record, 107)}, {"suc", won}, {"actRiskId", type["curActRiskId"]}};
  });
  on("AutoActRiskCombat", [](Player& me, const Value& ask) {
    auto& type = me.of<Instances>().types[ask["actTypeRiskId"]];
    const Row stage = openStage(type, ask["actRiskId"]);
    // openStage also lets the next stage through, which he has not yet beaten. With 10003 cleared
    // it accepts 10004, and this line refuses it.
    if (stage.num("id") > type["curActRiskId"].num()) throw Refusal("通关前置关卡后解锁");
    // Counts before the pack is opened, so that a refusal at the limit gives nothing.
    count(type);
    me.open(stage.num("dropPackId"));
  });
});

const Area stamina([] {
  on("GetRiskBuyHpData", [](Player& me, const Value&) {
    Value bought = Value::list();
    // Asks the shop's own handler, so both views show the same purchases; only the field names
    // differ here.
    const Value shop = handlers()["GetUserShopItem"](me, {}).body;
    for (auto& item : shop["items"].items()) bought.push({{"shopItemId", item["shopId"]}, {"buyNum", item["num"]}});
    Value view{{"myGiftNum", me.of<Bottle>().stamina}};
    if (bought.size()) view.set("buyItemList", bought);
    return view;
  });
  on("GainHp", [](Player& me, const Value&) {
    auto& bottle = me.of<Bottle>();
    if (bottle.stamina < 30) throw Refusal("体力瓶未满，不可使用");
    bottle.stamina = -1;
    me.gain("hpPoint", 30);
  });
});
}  // namespace
