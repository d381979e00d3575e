// What charms and officials' skills change in a battle.
#include <gtest/gtest.h>

#include <numeric>

#include "engine/Clock.h"
#include "standin/Battle.h"
#include "standin/GameServer.h"

namespace {
constexpr int64_t kCamp = 14, kGate = 12, kPlain = 9;

/// How a battle goes for an attacker who marches to the plain: the same each time, but for the skill that he uses before.
struct Course {
  int64_t men = 0, dead = 0, walls = 0;    // of his side at once
  int64_t march = 0, left = 0, siege = 0;  // how long it takes, the men that his duel there leaves him, what his siege then does in a second
  int64_t foes = 0;                        // the men of the other side after a while

  explicit Course(int64_t skill) {
    GameServer server;
    Player me(server, {{"as", "starter"}, {"userId", 7}});
    for (auto& [id, hero] : me.heroes) hero.set("level", 10);  // no more than a match for whom he meets
    me.tell();
    for (const int64_t charm : {ent::xingjunfu, ent::qianggongfu}) me.gain(charm);
    const int64_t begin = deviceTime();
    Battle battle(me, {19, Battle::Attack}, begin + Battle::kSeconds * 1000);
    const auto goOnTo = [&](int64_t second) {
      while (deviceTime() < begin + second * 1000) holdClock(deviceTime() + Battle::kStep), battle.step();
    };
    const auto sum = [](const Value& list, auto count) {
      return std::accumulate(list.items().begin(), list.items().end(), int64_t(), [&](int64_t sum, auto& one) { return sum + count(one); });
    };
    const auto menOf = [](const Value& unit) { return unit["armyPercent"].num(); };
    const auto his = [&](const char* field) {
      return sum(battle.told()["attCamp"]["units"], [&](auto& unit) { return unit["userId"].num() == 7 ? unit[field].num() : 0; });
    };
    const auto plain = [&] { return battle.told()["fortressList"].at(kPlain - 1)["hp"].num(); };

    battle.move(kCamp, kGate);
    goOnTo(31);  // when no official's skill holds
    if (skill) battle.useSkill(skill);
    const Value told = battle.told();
    men = sum(told["attCamp"]["units"], menOf);
    dead = sum(told["attCamp"]["units"], [](auto& unit) { return unit.has("reliveCd"); });
    walls = sum(told["fortressList"], [](auto& one) { return one["group"].num() == Battle::Attack ? one["hp"].num() : 0; });
    battle.move(kGate, kPlain);
    march = his("moveEndDttm") - deviceTime();
    goOnTo(34);
    left = his("armyPercent"), siege = plain();
    goOnTo(35);
    siege -= plain();
    goOnTo(50);
    foes = sum(battle.told()["defCamp"]["units"], menOf);
  }
};

TEST(WarSkillTest, EachChangesWhatItNames) {
  const struct {
    int64_t Course::* what;
    double least, most;  // of what it is without
  } changes[] = {
      {},
      {&Course::men, 1.001, 2},
      {&Course::foes, .5, .999},
      {&Course::siege, 1.5, 1.5},
      {&Course::march, .666, .667},
      {&Course::left, 1.01, 2},
      {&Course::dead, 0, 0},
      {&Course::walls, 1.001, 1.03},
      {&Course::march, .5, .5},
      {&Course::siege, 2, 2},
      {&Course::dead, 0, 0}};
  holdClock(1700000000000);
  const Course without(0);
  for (const Row row : tables.requireConfig("config/Data/battle/WarSkill")) {
    const auto& [what, least, most] = changes[row.num("id")];
    ASSERT_GT(without.*what, 0);
    const double share = double(Course(row.num("id")).*what) / double(without.*what);
    EXPECT_TRUE(share >= least && share <= most) << row.text("des") << " " << share;
  }
  releaseClock();
}
}  // namespace
