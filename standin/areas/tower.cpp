// The tower. The starter's climbs go as told in the row of fights below.
#include <algorithm>

#include "standin/Activities.h"
#include "standin/DecidedFight.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
constexpr int kTower = 40;  // type of its fights
constexpr int64_t kLives = 3;

// The state of a climb and of the day. Enter sets the floor to 1 and gives lives, PkCombat moves
// up or costs a life, FastCombat skips to the best floor, and Exit clears floor and lives. The
// best floor outlasts all of this and is mirrored in the user's towerStageId.
struct Tower {
  int64_t best, useFree = 0, useItem = 0, current = 0, lives = 0;
  bool climbing = false, lost = false;
  KEPT(best, useFree, useItem, current, lives, climbing, lost)
  explicit Tower(Player& me) : best(me.user["towerStageId"].num()) {}
  // Only the day's entries are given back; a climb that goes on over midnight keeps its floor and
  // lives.
  void renew() { useFree = useItem = 0; }

  Value told(const Player& me) const {
    return {{"curStageId", current},       {"topStageId", best}, {"totalFree", 1},      {"useFree", useFree},
            {"totalItem", tokensADay(me)}, {"useItem", useItem}, {"reliveTimes", lives}};
  }
};

bool isTold(const Player& me) { return me.hasPast(); }
// A floor without a row gives an empty one, by which PkCombat notices that there is nothing more
// to climb.
Row floorRow(int64_t floor) { return tables.takeConfig("config/Data/main/Tower", floor); }

// Experience is given in either case. Without things the pack stays closed and the item list is
// empty.
Value reward(Player& me, int64_t floor, bool things = true) {
  const int64_t exp = me.gainExperience(floorRow(floor).num("userExp"));
  return {{"usrExp", exp}, {"items", things ? me.open(floorRow(floor).num("dropPackEntId")) : Value::list()}};
}

const Area tower([] {
  atMidnight(&Tower::renew);
  on("ShowTower", [](Player& me, const Value&) {
    const auto& mine = me.of<Tower>();
    return Value{{"tower", mine.told(me)}, {"joinStatus", int(mine.climbing)}};
  });
  on("Enter", [](Player& me, const Value&) {
    auto& mine = me.of<Tower>();
    // The first entry of the day is free. Later ones cost one token more each time: 1, then 2,
    // then 3, up to the daily limit.
    if (mine.useFree == 0) {
      mine.useFree = 1;
    } else {
      if (mine.useItem >= tokensADay(me)) throw Refusal("今日挑战次数已用尽,请明天再来");
      // The price uses useItem before it is raised, and the count rises only after the payment.
      me.pay(ent::zhenwuling, mine.useItem + 1);
      mine.useItem++;
    }
    mine.climbing = true;
    mine.current = 1;
    // A paid climb of a told player has one life, so his first defeat ends it. All other climbs
    // have kLives.
    mine.lives = mine.useItem && isTold(me) ? 1 : kLives;  // so that a lost climb is seen, too
    return Value{{"tower", mine.told(me)}};
  });
  on("PkCombat", [](Player& me, const Value&) {
    auto& mine = me.of<Tower>();
    requireTroop(me);
    const Row floor = floorRow(mine.current);
    if (!mine.climbing || !floor || mine.lives < 1) throw Refusal("本次挑战已结束");
    // Floors below 149 are won. From 149 on, a free climb loses its first fight, which sets lost,
    // and wins the later ones; thanks to short-circuiting nothing else sets it. A paid climb wins
    // 149 and loses from 150 on.
    const bool wins = mine.current < 149 || (mine.useItem == 0 && std::exchange(mine.lost, true)) || (mine.useItem > 0 && mine.current < 150);
    // The result decided above counts only for told players; for others the fight against the
    // floor's lineup decides.
    const auto [record, won] = isTold(me) ? Fought{decidedFight(me, floor.num("npcId"), wins), wins} : fightNpc(me, npcLineUp(floor.num("npcId")));
    Value reply{{"combatId", keepFight(me.world, record, kTower)}};
    if (won) {
      // The reward belongs to the floor just won, so it has to come before current is raised.
      reply.set("rwd", reward(me, mine.current));
      // Winning a lower floor again must not lower the best one.
      mine.best = std::max(mine.best, mine.current);
      mine.current++;
      me.user.set("towerStageId", mine.best);
    } else {
      mine.lives--;
    }
    reply.set("tower", mine.told(me));
    return reply;
  });
  on("FastCombat", [](Player& me, const Value&) {
    auto& mine = me.of<Tower>();
    // Only floors below the best one may be skipped, so the best floor itself has to be fought
    // again.
    if (!mine.climbing || mine.current >= mine.best) throw Refusal("当前层数无需清剿");
    int64_t exp = 0;
    std::map<int64_t, int64_t> things;
    // With best 10 and current 1 the floors 1 to 9 are rewarded, and the climb goes on at 10.
    for (; mine.current < mine.best; mine.current++) {
      const Value one = reward(me, mine.current, !isTold(me) || mine.current % 50 == 0);  // the starter's are few, so that they can be read
      exp += one["usrExp"].num();
      // Adds up equal items from different floors, so the answer has one row for each item.
      for (auto& item : one["items"].items()) things[item["entId"].num()] += item["num"].num();
    }
    Value items = Value::list();
    for (auto [id, num] : things) items.push({{"entId", id}, {"num", num}});
    return Value{{"tower", mine.told(me)}, {"rwd", {{"usrExp", exp}, {"items", items}}}};
  });
  on("Exit", [](Player& me, const Value&) {
    auto& mine = me.of<Tower>();
    mine.climbing = false;
    // With no lives and climbing off, PkCombat and FastCombat refuse until the next Enter.
    mine.current = mine.lives = 0;
    return Value{{"tower", mine.told(me)}};
  });
  on("GetFriends", [](Player&, const Value&) {
    Value list = Value::list();
    const std::vector<std::pair<const char*, int>> friends{
        {"赵子龙", 147}, {"周公瑾", 148}, {"诸葛孔明", 148}, {"关云长", 148}, {"张文远", 149}, {"吕奉先", 150}, {"甘兴霸", 150}};
    for (int i = 0; auto& [name, floor] : friends) {
      list.push({{"userName", name}, {"towerId", floor}, {"icon", std::to_string(i % 4 + 1)}, {"countryId", i % 3 + 1}, {"vipLv", i}});
      ++i;
    }
    return Value{{"friendList", list}};
  });
});
}  // namespace
